/*
 * Fills in two texts and ties each button to its answer, both through answerWith().
 */
#include "game/uiform/common/FormMessageBox1.h"

namespace zok {

FormMessageBox1::FormMessageBox1(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormMessageBox1::onInit(const std::string& title, const std::string& text, const Task& decline,
                             const Task& go) {
    setText("tb1", title);
    setText("tb2", text);
    // The tasks are captured by copy, since the references end with this call.
    onTap("bt1", [this, go] { answerWith(go); });
    onTap("bt2", [this, decline] { answerWith(decline); });
}

void FormMessageBox1::answerWith(const Task& answer) {
    if (answer) answer();
    close();
}

}  // namespace zok
