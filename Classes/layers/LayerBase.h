#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Layer.h"
#include "engine/widget/Widget.h"

// A full-screen layer of the older screen kit. Nothing below it is touched while it is there.
class LayerBase : public Layer {
public:
    bool init() override;
    bool onTouchBegan(Touch*, Event*) override { return true; }

    // Shows a layout in the middle of the window. It comes, stays and goes by its animations
    // "animation0" to "animation2"; a layout without them is always ready. Its "Panel_bg" becomes
    // the background, which does not move with the rest.
    void LoadRootFile(const std::string& file);
    void AniActionIn();
    void AniActionStand();
    void AniActionOut();

    // How a button answers a finger that comes down on it.
    static void playClick();
    static void showPress(Widget* button);

protected:
    // The layout has come, has stayed for one round, has gone. The animation goes on in a loop.
    virtual void AniActionInEndLogic() {}
    virtual void AniActionHoldEndLogic() {}
    virtual void AniActionOutEndLogic() {}

    virtual void menuCloseCallback(Widget*, Widget::TouchEvent) {}
    // Hears of every touch on a button that was bound.
    virtual void menuItemsCallback(Widget*, Widget::TouchEvent) {}

    // Only hangs the layout in. `place` is where its middle lies in the design, which lies in the
    // middle of the window.
    void addLayout(const std::string& file, Vec2 place);
    // The button "Button_" + number in `holder`. Either may be missing.
    static Widget* findButton(const Node* holder, int number);
    // Appends it to the lists, with the number as its tag.
    void bindButton(const Node* holder, int number);

    std::string rootFile_;
    Node* root_ = nullptr;       // a child, once a layout was loaded
    RefPtr<Timeline> timeline_;  // the root runs it; null for a layout that does not move
    std::vector<RefPtr<Widget>> buttons_;
    std::vector<Vec2> buttonPositions_;  // as they were bound

private:
    void play(const char* animation, const std::function<void()>& whenOver);
};
