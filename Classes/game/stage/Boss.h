#pragma once

#include "game/stage/GameObject.h"

namespace zok {

class BossHpBar;

// The enemy that ends a stage. Its AI runs in every frame, the HUD shows its hit points, and a bomb
// takes only a quarter of them. It dies for three seconds, in slow motion, before it breaks apart.
class Boss : public GameObject {
public:
    static Boss* create(const BulletEmitterGroupM* record, const StageObject& object);
    static Boss* create(const BulletEmitterGroupM* record, int object) {
        return create(record, StageObject(object));
    }
    ~Boss() override;

    bool isBoss() override { return true; }
    // Null when it shows none.
    BossHpBar* getHpBar() const { return hpBar_.get(); }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;

    int getBombCostHp(BulletEmitter* emitter) override;
    void onEmitterHurtBy(BulletEmitter* emitter, int hp, int maxHp) override;

    // --- death, in this order

    void onDie() override;
    // One blast, somewhere on its body.
    void showBossBombAndThrowCoinEffect();
    // Once a second: the frames come faster again.
    void changeFrame(float);
    using GameObject::createDeadEffect;
    virtual void createDeadEffect(cc::AniPlayer* animation, float scale);
    void doDropLogic() override;
    void onDropEffectReady() override;
    void showBossFinalBombEffect();

private:
    Boss(const BulletEmitterGroupM* record, const StageObject& object);

    void showHpBar();
    void countDeath();
    void startBlasts(Node& layer);
    void startSlowMotion();
    void breakApartLater();

    RefPtr<BossHpBar> hpBar_;   // a child of the HUD, which may go first
    Rect deadBox_;              // in the world
    float frameRateStep_ = 20;  // frames a second
};

}  // namespace zok
