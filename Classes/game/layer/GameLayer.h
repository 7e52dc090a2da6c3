#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "core/EngineNames.h"
#include "engine/base/Lifetime.h"
#include "engine/scene/Node.h"
#include "game/uiform/battle/LevelDefeat.h"
#include "game/uiform/battle/LevelVictory.h"
#include "game/uiform/modes/BossRules.h"
#include "game/uiform/modes/EndlessRun.h"
#include "game/uiform/ranked/RankedMatch.h"
#include "zokCore/component/CreateT.h"

namespace cc {
class Spine;
}

namespace zok {

class BattleHud;
class LiveStandings;
class Map;
class Player;
class RankedStandings;
class Scene;
struct ScenesM;

// One battle, from the fly-in to its result. It holds backdrop, stage, plane, bullets and effects,
// hands touches to the plane, and decides what follows a victory or a defeat. It goes by the
// battle clock and lives as long as the game scene.
//
// The code stands in three files: the start and the frame, the end and the pauses, the effects.
class GameLayer : public cc::CreateT<GameLayer, Node> {
public:
    enum Depth {
        kBackdropDepth = 0,
        kStageDepth = 1,
        kBeamDepth = 2,
        kPlaneDepth = 4,
        kParticleDepth = 6,
        kSkeletonDepth = 9,
        kPvpAttackDepth = 1000,
        kHurtDepth = 10000,
    };

    // Null outside a battle.
    static GameLayer* getCurrent() { return current_; }
    // The plane of the current battle, dead or alive; null without one.
    static Player* currentPlayer() { return current_ ? current_->player_ : nullptr; }
    // Where a point of the node lies for shots, aims and hits. They are at home in the layer, so it
    // may shake with all of them. Without a battle it is the place on the screen.
    static Vec2 getBattlePoint(const Node& node, Vec2 point = {});
    // Whether a live match is played, as against a recorded one.
    static bool isPvpMode();

    GameLayer();
    ~GameLayer() override;

    // --- what there is. Plane, stage and backdrop are null while "teach" holds the start back,
    // plane and stage also after `destoryGame`.

    Player* getPlayer() const { return player_; }
    Scene* getScene() const { return scene_; }
    Map* getMap() const { return map_; }
    // The plane that the battle began with.
    int getPlaneId() const { return planeId_; }
    // 0 is the trial flight, -1 none.
    int getLevelId() const { return levelId_; }
    BattleHud& hud() const { return *hud_; }
    RankedStandings& ranked() const { return *ranked_; }
    LiveStandings& live() const { return *live_; }

    // --- start

    bool init() override;
    void preloadSceneM();
    void gameBegin();
    void initMap();
    void initGlobelData();
    void initHero();

    // --- while it runs

    void update(float) override;
    // May be called from inside the old stage, which lives to the end of the frame.
    void replaceScene(int index);

    void activeTouchEvent();
    void removeTouchEvent();
    bool onTouchBegan(Touch* touch, Event* event);
    void onTouchMoved(Touch* touch, Event* event);
    void onTouchEnded(Touch* touch, Event* event);

    // Only kept: the lives that count are those of the player's data.
    void setEndlessLife(int lives);
    void showEndlessLifeRemian();
    void showJewelScore(int kind);

    // --- end and revive

    // What a stage script calls. While the plane is dead the victory waits for its revive.
    void declareVictory();
    // The banner two seconds before it, which waits for a revive, too.
    void announceVictory();
    // The battle can no longer be left without its result.
    bool isDecided() const { return ended_ || victoryAnnounced_; }
    // Skeletons in the middle of the screen.
    void announce(const char* skeleton, const char* animation);
    // Runs that end with a result instead of a defeat pass true as well. Does nothing after an end.
    void gameEnd(bool victory);
    // From `gameEnd` until a revive.
    bool hasEnded() const { return ended_; }
    void doGameEndLogic();
    // No revive is left, or the player wants none.
    void acceptDefeat();
    // Of a victory, as soon as nothing can take it back: at the banner, at the end of a stage
    // without one, or at the death that ends an endless run. Does nothing after the first time.
    void storeResult();
    // What the battle has brought, for the form at its end: one of the kinds of `result_`, or an
    // empty one. It is stored when the battle is decided, because many a player ends the game
    // before that form.
    template <class Result>
    static Result getResult() {
        const Result* result = current_ ? std::get_if<Result>(&current_->result_) : nullptr;
        return result ? *result : Result();
    }
    void reviveHero(int planeId, int fireBonus);
    // Whoever leaves the battle calls it first.
    void destoryGame();

    // --- pauses

    // Neither once it is decided, nor while the plane explodes: the revive offer or the defeat
    // would come above the pause. The others in a match would not wait.
    bool canBePaused() const;
    // Opens "pause", unless there is another pop-up. False when it does not come.
    static bool popUpPause();
    // The pause form tells when it opens and when it closes.
    void removePauseTime();
    void onPausePopUpClose();
    // The HUD is deaf during the countdown and the plane's explosion.
    static void letHudTakeTouches(bool take);
    // Resumes the battle clock, unless a form, the countdown or a result holds the pause.
    void resumeUnlessHeld();

    // The freeze of a stage script: everything stands still, forms too, until the next touch.
    void pauseAllActions();
    void resumeAllActions();
    // Null outside a freeze.
    ActionManager* getActionManager() override { return frozenActions_.get(); }
    void runActionWhenPaused(Action* action, Node* node);
    void addActionWhenPaused(Action* action, Node* node, bool paused);

    // --- effects

    // Every particle list of that index.
    void addParticleEffect(int index, const Vec2& position);
    void addParticleEffect(const char* file, const Vec2& position);
    // Plays once and removes itself; the caller places it. Null for a missing skeleton.
    cc::Spine* addSpineEffect(const char* name, const char* animation);
    // The same at a place, with something to follow. That follows a missing skeleton too, in the
    // next frame, but never once the layer has gone.
    cc::Spine* playSkeleton(const char* name, const char* animation, int track, Vec2 position,
                            int z, std::function<void()> then);
    void addExtParticleEffect(const std::string& name, const Vec2& position);
    // A gun of its own. Only a negative index, which names the same gun, takes the rotation.
    void addEmitterEffect(int index, const Vec2& position, bool playerSide, int z,
                          int rotationOffset, int sceneObjectId, int attack, float scale);
    // The parent that all bullets of this depth and blending share, whatever their picture.
    Node* getBulletBatchNode(const char* image, int z, bool additive);

    // For 4 x `length` frames.
    void setShakeScreen(int length, int amplitude);
    void setHurtScreen();
    void setMapSpeed(int percent);
    // Only kept: nothing draws a ripple.
    void wave(const Vec2& centre, float strength, int kind, float duration);

    struct Ripple {
        Vec2 centre;
        float strength = 0;
        int kind = 0;
        bool enabled = true;
        bool active = false;
    };
    const Ripple& ripple() const { return ripple_; }

private:
    void waitForTeach();
    void startBattle();
    void readSkies();
    void startMode();
    void buildScene(int index);
    int startingFireBonus() const;
    bool addPlane(int planeId, int fireLevel, float y);
    bool hasLivingPlane() const;
    void clearFieldForBoss();

    void endInVictory();
    void endInDefeat();
    void offerRevive(int revives);
    void playerFlyOutOnWin();
    void leaveTrialFlight();
    void showCountdown();
    void continueAfterPause();

    static constexpr float kPlaneHeight = 200;  // where the fly-in ends
    static GameLayer* current_;

    std::unique_ptr<ScenesM> scenes_;
    Map* map_ = nullptr;
    Scene* scene_ = nullptr;
    Player* player_ = nullptr;
    int endlessLives_ = 2;
    int planeId_ = 0;
    int levelId_ = -1;
    std::unique_ptr<BattleHud> hud_;
    std::unique_ptr<RankedStandings> ranked_;
    std::unique_ptr<LiveStandings> live_;
    RefPtr<TouchListener> touchListener_;

    bool ended_ = false;
    bool scriptsAreOver_ = false;  // after a victory, or when the battle has been left
    bool victoryWaits_ = false;
    bool victoryAnnounced_ = false;
    bool announcementWaits_ = false;
    std::variant<std::monostate, LevelVictory, LevelDefeat, BossLoot, EndlessRun,
                 ranked::MatchResult>
        result_;
    cc::Spine* countdown_ = nullptr;
    std::vector<const void*> frozenTargets_;
    RefPtr<ActionManager> frozenActions_;
    RefPtr<TouchListener> thawListener_;

    std::map<std::pair<int, bool>, Node*> bulletParents_;  // by depth and blending
    ColorLayer* hurtOverlay_ = nullptr;
    Ripple ripple_;

    engine::Lifetime life_;
};

}  // namespace zok
