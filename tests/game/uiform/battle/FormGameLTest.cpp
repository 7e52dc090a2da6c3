#include "core/startup/RuntimeConfigManager.h"
#include "platform/abManager.h"
#include "tests/support/HostedScene.h"
#include "tests/support/Layouts.h"

namespace {

using FormGameLTest = HostedScene;

TEST_F(FormGameLTest, TheBannerFollowsItsSwitchAndIsClosedEitherWay) {
    the<zok::RuntimeConfigManager>().registerUI();
    Layouts().form("battle_ui").load();
    forms().initUISystem(scene.get());
    for (const int shown : {0, 1}) {
        remoteSwitches().show_banner = shown;
        ASSERT_NE(forms().popUpFormByName("battle_ui", false), nullptr);
        frames(30);
        EXPECT_EQ(called(R"(showBanner("default", 4))"), shown);
        EXPECT_EQ(called("closeBanner"), shown);

        forms().removePopUpFormByName("battle_ui");
        frames(60);
        EXPECT_EQ(called("closeBanner"), shown + 1);
    }
}

}  // namespace
