/*
 * Makes a sprite whose texture rectangle is as large as the control's box, so that the wrap mode
 * decides what is seen beyond the picture. Without the picture the box stays empty.
 */
#include "zokCore/component/ui/UIBGSprite.h"

#include <algorithm>

#include "engine/draw/Sprite.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIBGSprite::UIBGSprite(const std::string& formName, const std::string& elementName,
                       const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    Sprite* sprite = Sprite::create(values.getString("picture"));
    if (!sprite) return;

    const Size box = getContentSize(), picture = sprite->getContentSize();
    // A box 300 wide over a picture 100 wide starts at (100 - 300) / 2 = -100, leaving 100 on both
    // sides to the wrapping.
    sprite->setTextureRect({(picture.width - box.width) / 2, (picture.height - box.height) / 2,
                            box.width, box.height});
    const auto wrap = [&](const char* field) {
        return engine::Wrap(std::clamp(values.getInt(field), 0, 3));
    };
    sprite->setTextureWrap(wrap("wrapX"), wrap("wrapY"), values.getColor("borderColour"));
    addChild(sprite);
}

}  // namespace cc
