#pragma once

#include "game/stage/GameObject.h"
#include "game/stage/ImpactBehavior.h"

namespace zok {

// The ordinary enemy, which the scene or a lair brings in. It has no AI running, but may throw
// itself at the plane once a script has raised its trigger, and leaves jewels.
class Monster : public GameObject {
public:
    static Monster* create(const BulletEmitterGroupM* record, const StageObject& object);
    static Monster* create(const BulletEmitterGroupM* record, int object) {
        return create(record, StageObject(object));
    }

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    using Node::setPosition;
    void setPosition(Vec2 position) override;
    void setPosition3D(Vec3 position) override { setPosition(position.x, position.y); }

    void onEmitterHurtBy(BulletEmitter* emitter, int hp, int maxHp) override;
    void doDropLogic() override;

    // A bar that follows below it, outside its own node; the game gives no monster one.
    RefPtr<Node> hpBar;
    void updateHpBarPos();
    void hideHpBar(float);

private:
    Monster(const BulletEmitterGroupM* record, const StageObject& object)
        : GameObject(record, object), impact_(this) {}

    // Null for an object that has no place in the table.
    bool* findTrigger() const;

    ImpactBehavior impact_;
};

}  // namespace zok
