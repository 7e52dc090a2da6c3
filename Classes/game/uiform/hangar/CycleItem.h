#pragma once

#include "game/uiform/hangar/GradedBox.h"
#include "game/uiform/hangar/HangarItems.h"

namespace zok {

// A cell of the hangar's grid. It shows the plane, the wingman or the material of its place, as
// the hangar's mode asks; a tap makes that the hangar's choice. Only its red point follows the
// player's data by itself.
class CycleItem : public cc::CreateT<CycleItem, cc::UIBase> {
public:
    explicit CycleItem(int cell);

    void setMode(HangarMode mode) { mode_ = mode; }
    // Draws it anew.
    void setUnlockState();
    void setMarked(bool marked) { show("or117", marked); }
    // One that is not in use is hidden and takes no taps.
    void setInUse(bool inUse);

private:
    void showPlane();
    void showWingman();
    void showMaterial();
    void showPicture(const std::string& frame, bool isGrey);
    void setIcon(Node* icon);

    void freshUpgrade(float);
    void choose();

    int item() const { return listedItems(mode_)[size_t(cell_)]; }

    int cell_;
    HangarMode mode_ = kPlaneMode;
    GradedBox frame_;
    Node* icon_ = nullptr;
    Node* redPoint_ = nullptr;
};

}  // namespace zok
