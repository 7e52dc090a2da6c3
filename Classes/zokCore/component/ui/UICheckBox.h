#pragma once

#include <array>

#include "zokCore/component/ui/UITouchable.h"

namespace cc {

// Something that is on or off, with an animation for each of the two and one for a box that cannot
// be used. Its touch-end function hears of a click before the box has changed.
class UICheckBox : public CreateT<UICheckBox, UITouchable> {
public:
    // What the player can do: switch it on and off, or only choose it among others.
    enum CheckMode { kToggle, kRadio };

    UICheckBox(const std::string& formName, const std::string& elementName,
               const UISourceControlData& record);

    bool isChecked() const { return checked_; }
    // Nothing happens to a box that cannot be used.
    void setChecked(bool checked);
    void setCheckedWithoutChangeCallFunc(bool checked);
    // Also when it is in that state already.
    void setCheckedForce(bool checked) { setChecked(checked, false, false); }
    // The second flag means nothing; a silent change is not told to `changed`.
    void setChecked(bool checked, bool, bool silent);
    Delegate<void, UIBase*> changed;

    // Whether the box can be used.
    void setSelect(bool selectable);
    void setCheckMode(CheckMode mode) { mode_ = mode; }
    // Another animation for off (0) or on (1).
    void setAnimationID(const AnimationID& id, int which);

    void setContentSize(Size size) override;
    void setAnchorType(int type) override;
    void onFormReadyLogic() override { adaptAboutMiddle(); }

protected:
    bool onTouchBegan(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    enum Look { kOff, kOn, kDisabled, kLookCount };

    void addPlayer(Look look, AniPlayer* player);
    void centerPlayers();
    void show();

    std::array<AniPlayer*, kLookCount> players_{};
    CheckMode mode_ = kToggle;
    int checkAction_ = -1;
    int uncheckAction_ = -1;
    bool overlay_ = false;  // on lies over off, instead of taking its place
    bool checked_ = false;
    bool selectable_ = true;
};

}  // namespace cc
