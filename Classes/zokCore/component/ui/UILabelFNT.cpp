/*
 * Shows a text or a number in a bitmap font and can count to a number over a fixed number of
 * frames. Starting a count only stores its ends and shows the first number; update then moves it
 * on, plays the sound and calls the callbacks. Setting a text or calling reset ends the count.
 */
#include "zokCore/component/ui/UILabelFNT.h"

#include <algorithm>
#include <cstdlib>

#include "engine/service/Audio.h"
#include "engine/service/Files.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

constexpr int kSoundAtStart = -1;

}  // namespace

UILabelFNT::UILabelFNT(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record) {
    const UIControlValues values(record);
    font_ = values.getString("font");
    frames_ = values.getInt("rollingFrames");
    sound_ = values.getString("rollingSound");
    soundInterval_ = values.getInt("rollingSoundInterval");
    if (!engine::Files::get().exists(sound_)) sound_.clear();

    if (auto* label = engine::Label::createWithBMFont(font_)) {
        label->setBMFontSize(static_cast<float>(values.getInt("fontSize")));
        setLooks(label, values);
        label->setWrap(values.getInt("wrap") == 1);
        const Color4B color = values.getColor("colour");
        label->setColor(color.rgb());
        label->setOpacity(color.a);
        setBaseLabel(label);
    }
    initWithRecord(formName, elementName, record);
    setAnchorType(values.getInt("anchor"));
    setString(values.getString("text"));
}

// --- text

void UILabelFNT::setString(const std::string& text) {
    rolling_ = false;
    // Reads the digits at the start of the untranslated text, from which a later count goes on:
    // "12/30" gives 12, a text without digits 0.
    number_ = static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
    write(text);
}

void UILabelFNT::write(const std::string& text) {
    if (!getBaseLabel()) return;
    // The font is looked up at each write, so a change of language takes effect with the next
    // text.
    getBaseLabel()->setBMFontFile(
        MultiLanguageManager::getInstance().getCurrentLanguageFontPath(font_));
    UILabelBase::setString(text);
}

void UILabelFNT::show(int number) {
    number_ = number;
    write(formatter_ ? formatter_(number) : formatNumber(number));
}

void UILabelFNT::fitContent(Size box) {
    getBaseLabel()->setMaxLineWidth(box.width);
}

// --- counting

void UILabelFNT::setString(int number, bool roll) {
    roll ? setString(number_, number, nullptr) : reset(number);
}

void UILabelFNT::reset(int number) {
    rolling_ = false;
    formatter_ = nullptr;
    show(number);
}

void UILabelFNT::setString(int from, int to, Formatter formatter) {
    formatter_ = std::move(formatter);
    rolling_ = frames_ > 0;
    frame_ = 0;
    from_ = from;
    to_ = to;
    show(rolling_ ? from : to);
}

void UILabelFNT::onEnter() {
    CreateT::onEnter();
    if (frames_ > 0) scheduleUpdate();
}

void UILabelFNT::update(float) {
    if (!rolling_) return;
    ++frame_;
    // In double, as the difference of two ints may not fit into an int.
    const double way = static_cast<double>(to_) - from_;
    // There is nothing to count.
    if (way == 0) frame_ = std::max(frame_, frames_);

    if (frame_ <= frames_) {
        if (way != 0) playSound();
        // From 0 to 10 in 4 frames it shows 2, 5, 7 and 10: fractions are cut off, and the last
        // frame takes the goal itself.
        show(frame_ == frames_ ? to_ : static_cast<int>(from_ + way * frame_ / frames_));
        engine::callHandler(onStep_, static_cast<float>(way / frames_));
    }
    // Unless the function has ended the count or begun another one.
    if (!rolling_ || frame_ < frames_ + framesLater_) return;
    // Cleared before the call, so that the callback can start another count without having it
    // stopped here.
    rolling_ = false;
    engine::callHandler(onFinished_);
}

void UILabelFNT::playSound() const {
    if (sound_.empty() || !SoundManager::getInstance().isSoundCanPlay()) return;
    // Frames count from 1, so an interval of 3 sounds at 3, 6, 9 and so on. The test for more than
    // 0 also keeps the remainder from dividing by 0.
    const bool isTime = soundInterval_ == kSoundAtStart
                            ? frame_ == 1
                            : soundInterval_ > 0 && frame_ % soundInterval_ == 0;
    if (isTime) Audio::get().play(sound_);
}

}  // namespace cc
