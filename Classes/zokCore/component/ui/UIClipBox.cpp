#include "zokCore/component/ui/UIClipBox.h"

#include "engine/draw/ClippingNode.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/ColorLayer.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

namespace {

class Clip : public engine::ClippingNode {
    void onChildRemoved(Node* child) override { UIBase::dropIfElement(child); }
};

}  // namespace

UIClipBox::UIClipBox(const std::string& formName, const std::string& elementName,
                     const UISourceControlData& record)
    : clip_(engine::create<Clip>()) {
    clip_->setStencil(Node::create());
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    clip_->setAlphaThreshold(values.getFloat("alphaThreshold"));
    clip_->setInverted(values.getInt("inverted") == 1);
    clip_->setCascadeColorEnabled(true);
    clip_->setCascadeOpacityEnabled(true);
    addChild(clip_);

    if (values.getUInt("stencilColour") != 0) {
        rectangle_ = ColorLayer::create(values.getColor("stencilColour"));
        clip_->getStencil()->addChild(rectangle_);
        setContentSize(getContentSize());
    }
    const std::string& picture = values.getString("stencilPicture");
    if (Sprite* sprite = picture.empty() ? nullptr : Sprite::create(picture)) {
        clip_->getStencil()->addChild(sprite);
    }
}

void UIClipBox::setContentSize(Size size) {
    CreateT::setContentSize(size);
    if (!rectangle_) return;
    rectangle_->setContentSize(size);
    rectangle_->setPosition(getTouchRect().origin);
}

void UIClipBox::onChildCreateComplete() {
    CreateT::onChildCreateComplete();
    const std::vector<UIBase*> elements = getElements();
    for (UIBase* element : elements) {
        const RefPtr<UIBase> moving(element);
        element->removeFromParentAndCleanup(false);
        recordElement(element);
        clip_->addChild(element, element->getElementZOrder());
    }
}

}  // namespace cc
