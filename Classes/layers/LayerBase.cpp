#include "layers/LayerBase.h"

#include "engine/input/EventDispatcher.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Director.h"

bool LayerBase::init() {
    TouchListener* touches = TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void LayerBase::LoadRootFile(const std::string& file) {
    root_ = engine::createLayout(file);
    if (!root_) root_ = Node::create();
    timeline_ = Timeline::create(file);
    root_->runAction(timeline_);

    if (const RefPtr<Node> background = root_->getChildByName("Panel_bg")) {
        root_->removeChild(background.get(), false);
        addChild(background.get());
    }
    const Size window = Director::get().getWinSize();
    root_->setPosition(window.width / 2, window.height / 2);
    root_->setAnchorPoint({0.5f, 0.5f});
    addChild(root_);
    AniActionIn();
}

void LayerBase::AniActionIn() {
    play("animation0", [this] { AniActionStand(); });
}

void LayerBase::AniActionStand() {
    AniActionInEndLogic();
    play("animation1", [this] { AniActionHoldEndLogic(); });
}

void LayerBase::AniActionOut() {
    play("animation2", [this] { AniActionOutEndLogic(); });
}

void LayerBase::play(const char* animation, const std::function<void()>& whenOver) {
    if (!timeline_) return whenOver();
    timeline_->play(animation, true);
    timeline_->setLastFrameCallback([this, whenOver] {
        timeline_->setLastFrameCallback(nullptr);
        whenOver();
    });
}
