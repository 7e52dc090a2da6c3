/*
 * Brings the game up in steps spread over frames. init() shows a black screen with a text and asks
 * for frame updates; update() counts the frames and runs one group of steps in each from 1 to 11.
 * The editors' files come first, then forms, tutorials, tables and pictures. Frame 7 loads the
 * player's records, which the sound and language steps read afterwards. The last step opens the
 * "preload" form and half a second later hands over to the logo state. A step must not move ahead
 * of one whose data it reads.
 */
#include "core/startup/scene/PreloadScene.h"

#include "Static/PoolManager.h"
#include "core/Constants.h"
#include "core/GameState.h"
#include "core/Language.h"
#include "core/ResourcePManager.h"
#include "core/SoundManager.h"
#include "core/Tools.h"
#include "core/startup/RuntimeConfigManager.h"
#include "data/RunDataManager.h"
#include "engine/action/Composites.h"
#include "engine/action/Instants.h"
#include "engine/base/Clock.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/scene/ColorLayer.h"
#include "engine/scene/Director.h"
#include "engine/service/KeyValueStore.h"
#include "engine/text/Label.h"
#include "fightServer/AppId.h"
#include "fightServer/PVEDataManager.h"
#include "fightServer/PVPManager.h"
#include "fightServer/fakePvpManager.h"
#include "game/bullet/BulletManager.h"
#include "game/layer/GameManager.h"
#include "game/map/MapManager.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "game/stage/script/ScriptRunner.h"
#include "nodes/models/HeroParticles.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/ShapeManager.h"
#include "platform/abManager.h"
#include "player/DailyTaskManager.h"
#include "player/ECOManager.h"
#include "player/EndlessManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"
#include "zokCore/component/GameStateManager.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/UIManager.h"
#include "zokCore/component/ai/AIDataManager.h"
#include "zokCore/component/editorData/EditorDataManager.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/editorData/KodoActionCreater.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/editorData/ParticleDataManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"
#include "zokCore/component/extension/particle/Particle.h"
#include "zokCore/component/teach/TeachDataManager.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

namespace {

// --- the steps. Each may rely on those before it, and within a step the order counts too.

void readEditorData() {
    the<cc::EditorDataManager>().initGameDataWithFile("gamedata.bin");
    the<cc::AIDataManager>().initWithFile("AIData.bin");
    the<cc::ParticleDataManager>().initWithFile("Scene/flyer.bin");
    the<cc::SceneCommonDataManager>().initWithFile("Scene/scene.config");
    the<cc::SoundManager>().initWithFile("Scene/music.bin");
    the<cc::ExtendParticleDataManager>().initWithFile("ParticleEx/particle.bin");
    the<cc::MultiLanguageManager>().initWithFile("i18n/i18n.bin");
}

void readBattleContent() {
    the<ScriptRunner>().loadScriptConfig("Scene/questvar.bin");
    the<ParticleLinker>().initWithFile("particles/links.plist");
    HeroParticles::initParticlesWithFile("particles/index.plist");
    the<ShapeManager>().initWithFile("shapes.plist");
    the<ShapeManager>().initBulletImageInfo();
    the<BulletManager>().initWithBin("Scene/bulletParticals.bin", "Scene/bulletGroups.bin");
    the<MapManager>().load("map/maps.bin");
}

// Only the descriptions of forms and controls are read here; the first form opens in showForms(),
// seven frames later.
void readForms() {
    forms().initUIDataWithFile("UI/uiform.bin");
    forms().initUIControlDataWithFile("UI/uicontrol.bin");
}

void readTutorials() {
    the<cc::TeachDataManager>().initWithFile("teachData.bin");
    the<RuntimeConfigManager>().registerTeachType();
}

// Scenes and forms are registered here, in frame 5, well before showForms() asks for a form by its
// name.
void buildTables() {
    remoteSwitches().load();
    the<RuntimeConfigManager>().registerScenes();
    the<RuntimeConfigManager>().registerUI();
    the<RunDataManager>().initDatas();
    battleClock().init();
    the<RunDataManager>().initSingleTables();
}

void readPictures() {
    // Random numbers drawn in the frames before this one do not come from this seed.
    Tools::initRandomSeed();
    for (const char* atlas : {"bullets.plist", "frags.plist", "flag.plist"}) {
        engine::SpriteFrameCache::get().addSpriteFramesWithFile(atlas);
    }
    the<ResourcePManager>().loadResourceConfig("resourceConfig.json");
}

void readActions() {
    the<cc::KodoActionDataManager>().initWithFile("gameaction.bin");
    the<cc::KodoActionCreater>().init();
}

void loadPlayer() {
    // The player's data come first, because the others' counters are masked with their offsets.
    player().load();
    money().loadPaymentPriceInfo();
    escrow().load();
    wingmen().load();
    the<EndlessManager>().load();
    rankedPvp().load();
    liveRoom().load();
}

// What was counted under the first rules of ranked play counts no more.
void renewPvpData() {
    PVEDataManager& ranked = rankedPvp();
    // The version marks that the reset has been done. A record at 0 is cleared once and set to 1,
    // so a later start returns here and keeps what has been counted since.
    if (ranked.pvpVersion() >= 1) return;
    // Lives until the function returns, so it spans all the writes below.
    const KeyValueStore::Hold together;
    ranked.setPvpVersion(1);
    ranked.setPvpTotalCount(0);
    ranked.setPvpWinCount(0);
    ranked.plusPvpStar(0);
    ranked.resetRankReward();
    ranked.resetReceiveReward();
}

void lookForOpponents() {
    const std::string installation = ZokSDK::getConfig(11);
    const auto power = float(player().planeTotalPower());
    // Must come before init() below, which is given the win rate and the rank. Otherwise counts
    // made under the first rules would still be passed on.
    renewPvpData();

    auto& opponents = the<FakePvpManager>();
    opponents.init(kAppId, installation, power, rankedPvp().getPvpWinRate(),
                   float(rankedPvp().pvpRank()), "");
    // Captures nothing and looks up the ranked manager when it is called, so it does not depend on
    // this scene still being there. The records are moved, not copied, on their way.
    opponents.opponentsCallback = [](std::vector<std::string>&& records) {
        rankedPvp().paraData(std::move(records));
    };
}

void adjustSound() {
    SoundManager::setMusicVolume(0.5f);
    SoundManager::setSoundVolume(1);
    // The volumes above are fixed, but the two switches are the player's own settings. This step
    // therefore has to follow loadPlayer(), which ran one frame earlier.
    SoundManager::setMusicCanPlay(player().music());
    SoundManager::setSoundCanPlay(player().sound());
}

void chooseLanguage() {
    player().launchTime = engine::Clock::seconds();
    // A stored tag of fewer than two characters counts as no choice and gives way to the device's;
    // "en" has two and stays. The tag is settled before speak() reads it, so both cases take the
    // same path.
    if (player().language().size() < 2) player().setLanguage(deviceLanguageTag());
    speak(player().language());
}

}  // namespace

bool PreloadScene::init() {
    if (!BaseScene::init()) return false;
    ColorLayer* black = ColorLayer::create({0, 0, 0, 255});
    // At -2 the layer lies below children of the default order 0. The text is a child of the
    // layer, so it stays behind them as well.
    addChild(black, -2);
    auto* label = engine::Label::createWithTTF({"fonts/ziti_2.ttf", 30, 0}, "PreLoading...");
    const Size window = Director::get().getWinSize();
    label->setPosition(window.middle());
    black->addChild(label);

    // Without this update() would not be called, and none of the loading steps would run.
    scheduleUpdate();
    // From here on the host may report.
    ZokSDK::isInit_ = true;
    return true;
}

// frame_ is compared first and raised afterwards: the first call sees 0 and matches no case, the
// second sees 1. After 11 no case matches either, so updates that still arrive before the scene
// changes do nothing.
void PreloadScene::update(float) {
    // The first frame only shows the scene.
    switch (frame_++) {
        case 1:
            return readEditorData();
        case 2:
            return readBattleContent();
        case 3:
            return readForms();
        case 4:
            return readTutorials();
        case 5:
            return buildTables();
        case 6:
            return readPictures();
        case 7:
            // Three steps share this frame, and their order matters: lookForOpponents() needs the
            // plane's power and the ranked record, both of which come from loadPlayer().
            readActions();
            loadPlayer();
            return lookForOpponents();
        case 8:
            return adjustSound();
        case 9:
            return chooseLanguage();
        case 10:
            the<DailyTaskManager>().initDailyTask();
            the<DailyTaskManager>().initCurrentTaskTypeVec();
            the<DungeonManager>().load();
            return stockBulletPools();
        case 11:
            return showForms();
    }
}

void PreloadScene::showForms() {
    // The UI system is given this scene before the form is run, as the form needs a place to
    // appear in.
    forms().initUISystem(this);
    forms().runWithFormByName("preload", 0);
    the<ParticlePoolManager>().setFactory(cc::Particle::create);
    // The action runs on this scene and waits half a second, so the form can be seen before the
    // logo state takes over.
    runAction(Sequence::create({DelayTime::create(0.5f), CallFunc::create([] {
                                    the<cc::GameStateManager>().setGameState(kLogoState, false,
                                                                             nullptr);
                                })}));
}

}  // namespace zok
