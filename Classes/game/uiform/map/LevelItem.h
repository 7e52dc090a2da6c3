#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace zok {

// One level on the map: locked, current or passed. A tap on an open one prepares its battle. The
// item gets another number whenever its page is used again.
class LevelItem : public cc::CreateSimpleT<LevelItem, Node> {
public:
    // Fails without the template "or12" of the form "battle".
    bool init() override;

    void setLevelId(int level);
    int getLevelId() const { return levelId_; }
    cc::UIBase* getVisual() const { return visual_; }

    // Opens "gamein" for the level, unless another battle is on its way or a lesson comes first.
    // The sign-in waits until the form has been closed.
    static void prepareBattle(int level);

private:
    void fillBlockInfo();
    void choose();

    int levelId_ = 0;
    cc::UIBase* visual_ = nullptr;
};

}  // namespace zok
