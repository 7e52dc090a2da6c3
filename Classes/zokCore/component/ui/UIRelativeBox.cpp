/*
 * Places a control at an edge or a corner of its father's rectangle in the world, or of the screen
 * when it has no father. Each side is reckoned by itself and then held on the screen. The place is
 * found anew before every enter action, ahead of the base class's own preparation.
 */
#include "zokCore/component/ui/UIRelativeBox.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

// A side of the box: the centre that puts it into an area, `share` of the way along, and keeps it
// on the screen.
float findCenter(float areaStart, float areaSize, float size, float share, float screenSize) {
    // With an area from 100 that is 200 long, a size of 50 and a share of 1 this is 100 + 25 + 150
    // = 275, so the box ends at 300 with the area.
    const float center = areaStart + size / 2 + share * (areaSize - size);
    // The lower limit is applied last, so a box larger than the screen starts at 0 and overhangs
    // at the other end.
    return std::max(size / 2, std::min(center, screenSize - size / 2));
}

}  // namespace

UIRelativeBox::UIRelativeBox(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    type_ = UIControlValues(record).getInt("placement");
}

void UIRelativeBox::beforeRunEnterAction() {
    reLocate();
    CreateT::beforeRunEnterAction();
}

void UIRelativeBox::reLocate() {
    if (type_ <= kCenter || type_ > kRightCenter) return;
    const Vec2 share = getAnchorShare(type_);
    const Size size = getContentSize(), screen = Director::get().getWinSize();
    const UIBase* father = getFather();
    const Rect area = father ? father->getTouchRectInWorldTransform() : Rect({}, screen);

    const Vec2 center(
        findCenter(area.minX(), area.size.width, size.width, share.x, screen.width),
        findCenter(area.minY(), area.size.height, size.height, share.y, screen.height));
    // The vertical place is turned round here: it is counted from the top of the screen to the
    // upper edge of the box.
    placeAtCenterOf({center.x - size.width / 2, screen.height - center.y - size.height / 2,
                     size.width, size.height});
}

}  // namespace cc
