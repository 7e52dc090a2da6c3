#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// "tan_tips2": a question with two buttons. Either closes it, after its answer has run.
class FormMessageBox1 : public cc::CreateSimpleT<FormMessageBox1, cc::UICustomBase> {
public:
    explicit FormMessageBox1(Parameters&& parameters);

    // An answer may be empty.
    void onInit(const std::string& title, const std::string& text, const Task& decline,
                const Task& go);

private:
    void answerWith(const Task& answer);
};

}  // namespace zok
