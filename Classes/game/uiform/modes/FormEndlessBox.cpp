/*
 * Grants the contents of a box first and shows them later. onInit() rolls the rewards once, and
 * the same list is booked and then displayed, so what the player sees is what he got.
 */
#include "game/uiform/modes/FormEndlessBox.h"

#include "game/uiform/modes/Pictures.h"
#include "zokCore/component/ui/UIFlowLayoutPanel.h"

namespace zok {

FormEndlessBox::FormEndlessBox(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormEndlessBox::onInit(const RDEndlessBoxData::BoxType& type) {
    constexpr float kOpeningSeconds = 3;
    auto& table = the<RDEndlessBoxData>();
    const EndlessBox& box = table.boxes.at(type);
    const auto rewards = table.getRewardData(box.rewardGroups);
    for (const auto& [goods, amount] : rewards) table.setGoodsCount(goods, amount);

    showPicture(this, "or20", box.contentsPicture1);
    showPicture(this, "or19", box.contentsPicture2);
    // The list is captured by copy, since the local one is gone when the three seconds are over.
    after(kOpeningSeconds, [this, rewards] {
        showRewardItem(rewards);
        // Not before: nobody would tell the player again what he got.
        closeOnBackKey();
    });
}

void FormEndlessBox::showRewardItem(const std::vector<EndlessBox::Reward>& rewards) {
    auto* panel = findChildByName<cc::UIFlowLayoutPanel*>("or21");
    // Without the panel or the template nothing is shown, but the goods are granted all the same.
    if (!panel) return;
    for (const auto& [goods, amount] : rewards) {
        UIBase* item = copyTemplate(getFormName(), "or22");
        if (!item) return;
        showPicture(item, "or27", the<RDEndlessBoxData>().fragments.at(goods).goodsIcon);
        item->setText("tb3", amount);
        panel->pushBack(item);
        item->runEnterAction();
    }
}

}  // namespace zok
