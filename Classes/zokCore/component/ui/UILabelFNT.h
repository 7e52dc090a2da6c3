#pragma once

#include <functional>

#include "zokCore/component/ui/UILabelBase.h"

namespace cc {

// A text in a bitmap font. Where the layout wants it, the label does not jump to a new number but
// counts up or down to it.
class UILabelFNT : public CreateT<UILabelFNT, UILabelBase> {
public:
    using Formatter = std::function<std::string(int number)>;

    UILabelFNT(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);

    void setString(const std::string& text) override;
    // Counts on from the number that is shown.
    void setString(int number) override { setString(number, true); }
    void setString(int number, bool roll);
    // The formatter holds for this count only.
    void setString(int from, int to, Formatter formatter);
    // Shows the number at once, also in the middle of a count.
    void reset(int number);

    // Called in every frame of a count, with what the frame has added.
    void setRollingCallback(std::function<void(float)> callback) { onStep_ = std::move(callback); }
    // Called so many frames after the label has reached its number.
    void setFinishedCallback(std::function<void()> callback, int framesLater = 0) {
        onFinished_ = std::move(callback);
        framesLater_ = framesLater;
    }

    void update(float) override;
    void onEnter() override;

protected:
    void fitContent(Size box) override;

private:
    void write(const std::string& text);
    void show(int number);
    void playSound() const;

    std::string font_;  // of the source language
    int number_ = 0;    // that is shown
    Formatter formatter_;

    bool rolling_ = false;
    int frames_;  // of a count; 0 for a label that does not count
    int frame_ = 0;
    int from_ = 0, to_ = 0;
    std::string sound_;
    int soundInterval_;  // in frames; -1 for one sound at the start
    std::function<void(float)> onStep_;
    std::function<void()> onFinished_;
    int framesLater_ = 0;
};

}  // namespace cc
