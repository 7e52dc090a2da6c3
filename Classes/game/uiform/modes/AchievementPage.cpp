/*
 * Builds the list of achievements and lets the player claim their rewards. build() takes one
 * snapshot of the counters and makes a row for each listed type, with showRow() filling it. A
 * claim plays the medal, stores the completion, pays through the form and fills the row again. The
 * row then either stays, when its next level can be claimed as well, or leaves through slideOut().
 */
#include "game/uiform/modes/AchievementPage.h"

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"
#include "engine/service/KeyValueStore.h"
#include "game/uiform/modes/FormTaskAndAchievementUI.h"
#include "game/uiform/modes/Pictures.h"
#include "player/AchievementManager.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UIListView.h"

namespace zok {

namespace {

AchievementManager& achievements() {
    return the<AchievementManager>();
}

// The translated text carries a place for a number, into which the target goes.
std::string describe(int type, int target) {
    using Texts = cc::MultiLanguageManager;
    const std::string description = achievements().getAchievementDescribtion(type);
    return engine::insertNumber(the<Texts>().getString(description, Texts::kUI, true), target);
}

// The player gets it for reaching this level.
Node* createMedal(int level) {
    // Levels count from 0 and pictures from 1, so level 0 takes "img/cj_001.png".
    return Sprite::create("img/cj_00" + std::to_string(level + 1) + ".png");
}

void showMedal(cc::UIBase* row, int level) {
    constexpr int kMedalTag = 998;
    Node* holder = row->findChildByName("or21");
    Node* medal = createMedal(level);
    if (!holder || !medal) return;
    // showRow() runs again after a claim, and without the tag the new medal would lie over the old
    // one.
    if (Node* old = holder->getChildByTag(kMedalTag)) old->removeFromParent();
    medal->setTag(kMedalTag);
    holder->addChild(medal);
}

// It grows out of its row towards the player.
void awardMedal(cc::UIBase* page, cc::UIBase* row, int level) {
    constexpr float kSeconds = 0.8f, kStart = 0.7f, kEnd = 3;
    constexpr int kAboveRows = 100;
    const Node* holder = row->findChildByName("or21");
    Node* medal = createMedal(level);
    if (!holder || !medal) return;
    // The medal hangs on the page and not on the row, so its place is converted through world
    // space. The row can slide away without taking it along.
    medal->setPosition(page->convertToNodeSpace(holder->convertToWorldSpace({})));
    medal->setScale(kStart);
    page->addChild(medal, kAboveRows);
    medal->runAction(
        Sequence::create({Spawn::create({Ease::out(ScaleTo::create(kSeconds, kEnd), Curve::Sine),
                                         Ease::in(FadeOut::create(kSeconds), Curve::Sine)}),
                          RemoveSelf::create()}));
}

}  // namespace

cc::UIBase* AchievementPage::build() {
    page_ = copyTemplate("quest", "or2");
    list_ = page_ ? page_->findChildByName<cc::UIListView*>("or1") : nullptr;
    if (!list_) return page_;

    counts_ = achievements().getCurAchievementNumber();
    // Two passes over all types put the claimable rows first and keep the order of types within
    // each group.
    for (const bool complete : {true, false}) {
        for (int type = 0; type < int(counts_.size()); ++type) {
            if (achievements().isListed(type) &&
                achievements().isCompleteWithType(type) == complete) {
                list_->pushBackCustomItem(createRow(type));
            }
        }
    }
    list_->forceDoLayout();
    list_->doSetAllChildDetectVisble();
    return page_;
}

cc::UIBase* AchievementPage::createRow(int type) {
    cc::UIBase* row = copyTemplate("qusetlist", "or4");
    if (!row) return nullptr;
    row->runEnterAction();
    showRow(row, type);
    row->onTapPosted("or3", [this, row, type] { claim(row, type); });
    return row;
}

void AchievementPage::showRow(cc::UIBase* row, int type) {
    const int target = achievements().getNumberByThisTaskNeed(type);
    row->setText("tb1", describe(type, target));
    showTaskProgress(row, "tb2", "or5", counts_[size_t(type)], target);
    row->setText("tb3", achievements().getRewardNumber(type));
    showMedal(row, achievements().getLevel(type));

    const bool isComplete = achievements().isCompleteWithType(type);
    row->show("or3", isComplete);
    row->show("or7", !isComplete);
    row->setState("or4", isComplete ? 1 : 0);
}

// Once a claim has left nothing more to take, further taps end at the completeness check, also
// while the row is still sliding out.
void AchievementPage::claim(cc::UIBase* row, int type) {
    // The buttons of a hidden page can still be touched.
    if (!page_->isVisible() || !achievements().isCompleteWithType(type)) return;
    // The level is read before setComplete(), so the medal that flies is the one the row has been
    // showing.
    awardMedal(page_, row, achievements().getLevel(type));
    const KeyValueStore::Hold together;
    achievements().setComplete(type);
    form_->pay(CurrencyFlight::kJewels, achievements().getRewardNumber(type));
    showRow(row, type);
    // A type that is still complete has another level to claim and keeps its row.
    if (!achievements().isCompleteWithType(type)) slideOut(row);
    forms().callUIRefreshFunctions(true);
}

void AchievementPage::slideOut(cc::UIBase* row) {
    constexpr float kSeconds = 0.7f;
    const auto removeCell = [list = list_, row] {
        // The index is looked up only at the removal, because other rows may have left during the
        // slide and shifted it. The list's item is the parent of the row, not the row itself.
        list->removeItem(list->getListView()->getIndex(row->getParent()));
        list->forceDoLayout();
    };
    MoveBy* way = MoveBy::create(kSeconds, Vec2(row->getContentSize().width, 0));
    // The removal is posted instead of done inside the action, which would take the row away while
    // its own action is still running.
    row->runAction(
        Sequence::create({Ease::inOut(way, Curve::Back),
                          CallFunc::create([row, removeCell] { row->postTask(removeCell); })}));
}

}  // namespace zok
