/*
 * Starts the game and carries it through the platform's events. The Java launcher has the
 * application installed; launch() then fits the design to the screen, starts the second counter
 * and runs the logo scene. Going to the background pauses the sound and leaves a live room, and
 * coming back resumes the sound and tells the forms by an event. The screen measures are shared
 * through uiData and GlobleConfig.
 */
#include "core/startup/GameApplication.h"

#include <jni.h>

#include <algorithm>

#include "cloud/DataServerManager.h"
#include "core/Constants.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/draw/View.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/service/Audio.h"
#include "engine/service/Device.h"
#include "engine/service/Files.h"
#include "extension/io/uiData.h"
#include "extension/io/uiDataTime.h"
#include "fightServer/PVPManager.h"
#include "game/uiform/common/NamedEvents.h"
#include "layers/LayerLogo.h"
#include "layers/uiTools.h"
#include "platform/ADs.h"
#include "player/GameData.h"
#include "zokCore/component/GlobleConfig.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ui/UIDynamicCheckBoxGroup.h"
#include "zokCore/component/ui/UIListView.h"
#include "zokCore/component/zoksdk/ChatSDK.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// How much larger than the design the screen is, in whole design units, when the other side fits.
int getRoom(float side, float otherSide, float design, float otherDesign) {
    // With a design of 720 by 1280 and a screen of 1080 by 2340, the width gives a scale of 1.5.
    // The height then has (2340 - 1920) / 1.5 = 280 units to spare. Asked for the width, the same
    // screen gives a negative number, which becomes 0.
    const float scale = otherSide / otherDesign;
    return std::max(0, int((side - design * scale) / scale));
}

// Wide screens get borders at their sides, tall ones show more of the scene.
void fitDesignToScreen() {
    engine::View& view = *Director::get().getView();
    const Size screen = view.getFrameSize();
    // Tall means narrower in proportion than the design; an equal proportion counts as wide.
    const bool isTall = screen.width / screen.height < kDesignSize.width / kDesignSize.height;
    view.setDesignResolution(kDesignSize, isTall ? engine::ResolutionPolicy::FixedWidth
                                                 : engine::ResolutionPolicy::ShowAll);

    uiData::mobile_Screen_Width = int(screen.width);
    uiData::mobile_Screen_Height = int(screen.height);
    uiData::mobile_NeedUpUI = true;
    uiData::mobile_NeedRightUI = !isTall;
    uiData::mobileOffY =
        getRoom(screen.height, screen.width, kDesignSize.height, kDesignSize.width);
    uiData::mobileOffX =
        getRoom(screen.width, screen.height, kDesignSize.width, kDesignSize.height);

    // Read only after the policy is set, since the policy decides how much of the design space is
    // shown.
    const Size shown = view.getDesignResolution();
    auto& config = the<cc::GlobleConfig>();
    config.designSize = kDesignSize;
    config.designResolutionSize = shown;
    config.halfDesignResolutionSize = {shown.width / 2, shown.height / 2};
    forms().setScreenScale({shown.width / kDesignSize.width, shown.height / kDesignSize.height});
}

// On a thread of its own: it touches nothing but these counters.
void countSecond() {
    uiDataTime::updataTimeSecond();
    uiDataTime::countDown(uiData::inter_intervalTime);
}

// A short note above everything.
void sayThatThereIsNoBrowser() {
    constexpr const char* kNote = "wqui/Node_No_Browser.csb";
    constexpr int kNoteDepth = 10000;
    Scene* scene = Director::get().getRunningScene();
    Node* note = scene ? uiTools::createLayout(kNote) : nullptr;
    engine::Timeline* timeline = note ? uiTools::playTimeLineAni(note, kNote, false) : nullptr;
    // Without a scene, a layout or a timeline nothing is added. The timeline matters because its
    // last frame is what removes the note.
    if (!timeline) return;
    timeline->setLastFrameCallback([note] { note->removeFromParent(); });
    note->setPosition(Director::get().getWinSize().middle());
    scene->addChild(note, kNoteDepth);
}

}  // namespace

GameApplication::GameApplication() {
    // Set in the constructor, so it is in place before launch() runs. Other codes leave livePvp as
    // it was.
    ChatSDK::_onInitResult = [](int code) {
        if (code == ChatSDK::kSuccess) player().livePvp = true;
    };
}

GameApplication::~GameApplication() {
    Audio::get().end();
}

bool GameApplication::launch() {
    Director::get().setAnimationInterval(1 / 60.0);
    cc::UIListView::bListViewContentSizeIsAdapterScreen = true;
    cc::UIDynamicCheckBoxGroup::tipNodeOffsetXInSelect = 20;
    // Comes before the first scene, which would otherwise be laid out with the old measures.
    fitDesignToScreen();
    engine::Clock::everySecond(countSecond);
    engine::Files::get().addSearchPath("wqui");
    engine::setNoBrowserHandler(sayThatThereIsNoBrowser);
    Director::get().runScene(LayerLogo::createScene());
    return true;
}

void GameApplication::enterBackground() {
    Application::enterBackground();
    Audio::get().pauseAll();
    // Before the preload a new player has not agreed to anything yet.
    if (ZokSDK::isInit_) liveRoom().clearPvpDataAndLeaveRoom();
}

void GameApplication::enterForeground() {
    Application::enterForeground();
    ADs::enterForeground();
    cloudSave().look();
    Audio::get().resumeAll();
    sendEvent("BACK_IN_SIGHT");
}

// Nobody steers the plane any more.
void GameApplication::loseFocus() {
    ADs::enterForeground();
}

}  // namespace zok

// The host's launcher asks for the game.
extern "C" JNIEXPORT void JNICALL Java_quorva_host_Launcher_createApplication(JNIEnv*, jclass) {
    // JNI finds this function by its name, which spells the Java package, class and method;
    // renaming either side alone breaks the call.
    engine::deviceLog(engine::LogPriority::Debug, "main", "the game starts");
    engine::Application::install(std::make_unique<zok::GameApplication>());
}
