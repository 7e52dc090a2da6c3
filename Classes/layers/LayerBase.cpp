/*
 * Gives full-screen layers their touch blocking, layout, buttons and a chain of three animations.
 * `LoadRootFile` hangs the layout in and starts the first animation, whose end leads to the
 * standing one; the last plays when `AniActionOut` is called. Subclasses follow through the end
 * hooks, and hear of their buttons through `menuItemsCallback`.
 */
#include "layers/LayerBase.h"

#include "core/Constants.h"
#include "engine/input/EventDispatcher.h"
#include "engine/scene/Director.h"
#include "layers/MusicHelper.h"
#include "layers/uiTools.h"

bool LayerBase::init() {
    if (!Layer::init()) return false;
    TouchListener* touches = TouchListener::createFor(this);
    touches->setSwallowTouches(true);
    touches->onTouchCancelled = [this](Touch* touch, Event* event) {
        onTouchCancelled(touch, event);
    };
    getEventDispatcher()->addListener(touches, this);
    return true;
}

void LayerBase::LoadRootFile(const std::string& file) {
    addLayout(file, zok::kDesignSize.middle());
    timeline_ = Timeline::create(file);
    root_->runAction(timeline_.get());
    AniActionIn();
}

void LayerBase::addLayout(const std::string& file, Vec2 place) {
    rootFile_ = file;
    root_ = uiTools::createLayout(file);
    // An empty node stands in for a layout that could not be made, so `root_` can be used from
    // here on.
    if (!root_) root_ = Node::create();

    // The reference keeps the background alive between its two parents. It is added before the
    // root, and so is drawn behind it.
    if (const RefPtr<Node> background = root_->getChildByName("Panel_bg")) {
        root_->removeChild(background.get(), false);
        addChild(background.get());
    }
    const Size window = Director::get().getWinSize();
    // Half the difference between window and design centres the layout: a window 100 higher moves
    // it up by 50.
    root_->setPosition(place.x + (window.width - zok::kDesignSize.width) / 2,
                       place.y + (window.height - zok::kDesignSize.height) / 2);
    root_->setAnchorPoint({0.5f, 0.5f});
    addChild(root_);
}

Widget* LayerBase::findButton(const Node* holder, int number) {
    if (!holder) return nullptr;
    return dynamic_cast<Widget*>(holder->getChildByName("Button_" + std::to_string(number)));
}

void LayerBase::bindButton(const Node* holder, int number) {
    Widget* button = findButton(holder, number);
    if (!button) return;
    // All bound buttons share one handler, which can tell them apart by this tag.
    button->setTag(number);
    button->setTouchHandler(
        [this](Widget* sender, Widget::TouchEvent phase) { menuItemsCallback(sender, phase); });
    // Both lists grow together, so one index fits a button and its place.
    buttons_.emplace_back(button);
    buttonPositions_.push_back(button->getPosition());
}

void LayerBase::playClick() {
    MusicHelper::shared().playEffect("sound/click.mp3", false);
}

void LayerBase::showPress(Widget* button) {
    playClick();
    uiTools::uiButtonPressedEffect(button, nullptr, 0.3f, 0.9f, 0.9f);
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
    // Without a timeline the hooks run at once, the first two even before `LoadRootFile` returns.
    if (!timeline_) return whenOver();
    timeline_->play(animation, true);
    timeline_->setLastFrameCallback([this, whenOver] {
        // Cleared before `whenOver` runs, because that may call `play` again, and clearing later
        // would wipe out the new callback. It also keeps further loops from reporting.
        timeline_->setLastFrameCallback(nullptr);
        whenOver();
    });
}
