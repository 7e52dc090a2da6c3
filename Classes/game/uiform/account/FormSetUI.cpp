/*
 * Sets up the settings form: sound switches, two language buttons, links to outside pages and the
 * way to the rating form. Leaving it matters too, for the destructor refreshes the other forms and
 * may start the tutorial that leads back to the level.
 */
#include "game/uiform/account/FormSetUI.h"

#include "core/Constants.h"
#include "core/gameStateM.h"
#include "engine/service/Device.h"
#include "engine/service/Settings.h"
#include "game/uiform/account/FormLanguageUI.h"
#include "game/uiform/common/SoundSwitches.h"
#include "game/uiform/common/Tutorials.h"
#include "game/uiform/map/FormNormalUI.h"
#include "player/GameData.h"

namespace zok {

namespace {

constexpr int kSettingsTutorial = 4;
constexpr int kBackToLevelTutorial = 6;

constexpr struct {
    const char* button;
    const char* setting;
} kPages[] = {
    {"bt7", kSocialPageSetting}, {"bt8", kPrivacyPageSetting}, {"bt9", kTermsPageSetting}};

void openPage(const char* setting) {
    engine::openAddress(engine::setting(setting));
}

void teachWayBack() {
    // Only for a player whose last result was in level 2 and who has got no further than that, and
    // only until the tutorial has been taught.
    if (lastResult().level != 2 || player().topLevel() != 2) return;
    if (player().getIsLevelTeached(kBackToLevelTutorial)) return;
    broadcastPosted(FormNormalUI::kShowCurrentLevel);
    showTutorialOnce(kBackToLevelTutorial);
}

}  // namespace

FormSetUI::FormSetUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    initUIStatus();
    showTutorialOnce(kSettingsTutorial);
    player().settingsUnvisited = false;
    closeOnBackKey();
}

FormSetUI::~FormSetUI() {
    forms().callUIRefreshFunctions(true);
    teachWayBack();
}

void FormSetUI::initUIStatus() {
    bindSoundSwitches(this);
    onTapPosted("or9", [] { FormLanguageUI::switchTo("en"); });
    onTapPosted("or8", [] { FormLanguageUI::switchTo("cn"); });

    hide("bt7");
    // The reference stays good after the loop, since kPages lasts as long as the program.
    for (const auto& page : kPages) onTapPosted(page.button, [&page] { openPage(page.setting); });
    // Until the link has been followed, the mark shows on every second day, when intervalDay is
    // odd.
    show("or13", player().isFBLink() && player().intervalDay() % 2 == 1);
    onTapPosted("or11", [this] { followUs(); });
    onTapPosted("bt3", [] { popUp("appraise"); });
}

void FormSetUI::followUs() {
    openPage(kSocialPageSetting);
    hide("or13");
    // Keeps the mark from returning when the form is next opened.
    player().setIsFBLink(false);
}

}  // namespace zok
