/*
 * Pops the battle form up with the remote banner switch off and then on, and counts the host's
 * banner calls while the form is open and after it has left.
 */
#include "core/startup/RuntimeConfigManager.h"
#include "engine/draw/View.h"
#include "platform/abManager.h"
#include "tests/support/HostedScene.h"
#include "tests/support/Layouts.h"

namespace {

class FormGameLTest : public HostedScene {
protected:
    FormGameLTest() { engine::Director::get().setView(&view_); }
    // The director keeps a plain pointer to view_, which is destroyed right after this body.
    ~FormGameLTest() override { engine::Director::get().setView(nullptr); }

private:
    engine::View view_{"FormGameLTest", {480, 854}};
};

TEST_F(FormGameLTest, TheBannerFollowsItsSwitchAndIsClosedEitherWay) {
    the<zok::RuntimeConfigManager>().registerUI();
    Layouts().form("battle_ui").load();
    forms().initUISystem(scene.get());
    for (const int shown : {0, 1}) {
        remoteSwitches().show_banner = shown;
        ASSERT_NE(forms().popUpFormByName("battle_ui", false), nullptr);
        frames(30);
        EXPECT_EQ(called(R"(showBanner("default", 4))"), shown);
        // The counts run on over both turns: closings go from 0 to 1 with the switch off, then
        // from 1 to 2 with it on.
        EXPECT_EQ(called("closeBanner"), shown);

        forms().removePopUpFormByName("battle_ui");
        frames(60);
        EXPECT_EQ(called("closeBanner"), shown + 1);
    }
}

}  // namespace
