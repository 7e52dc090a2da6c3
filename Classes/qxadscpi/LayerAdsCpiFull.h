#pragma once

#include <functional>
#include <vector>

#include "layers/LayerBase.h"

// Offers another game over the whole screen, and perhaps the icons of more below it. Whatever the
// player chooses closes it; all but the close button lead to a store page first.
class LayerAdsCpiFull : public LayerBase {
public:
    using Callback = std::function<void()>;

    // Offers the game whose turn it is, ten times in a run at most. The callback is called when the
    // offer closes, or at once when none is made.
    static void ShowCpiFull(Node* parent, bool showMore, Callback callback);
    // This game, however often.
    static void ShowCpiFull(Node* parent, int appId, bool showMore, Callback callback);
    // Whether the first of the two would make an offer now.
    static bool mayShow();

    static LayerAdsCpiFull* create(int appId, bool showMore);
    // With a layer that shows nothing.
    static Scene* createScene();

    // Gives the next game its turn.
    LayerAdsCpiFull();
    ~LayerAdsCpiFull() override;
    using LayerBase::init;
    bool init(int appId, bool showMore);
    void setCloseCpiFullAdCallFunc(Callback callback) { closeCallback_ = std::move(callback); }

    static void gotoAppStore(int appId);
    void uiExitAction();
    void uiExitActionEnd(Node*) { removeFromParent(); }

    inline static int showFullCount = 0;
    inline static bool isInCpiFull = false;

private:
    enum AdButton { kClose, kInstall };

    static void open(Node* parent, int appId, bool showMore, Callback callback);
    void buildIconRow(const Node* row);
    void menuItemsCallback(Widget* sender, Widget::TouchEvent phase) override;
    void menuItemsIconCallback(Widget* sender, Widget::TouchEvent phase);

    int appId_ = 0;
    bool isOpen_ = false;
    std::vector<RefPtr<Widget>> iconButtons_;  // each has its place in the show list as its tag
    Callback closeCallback_;
};
