#pragma once

#include "core/EngineNames.h"
#include "nodes/models/AttackMacros.h"

namespace zok {

class Player;

// What a power-up and a jewel have in common: each falls through the window on the battle clock,
// and when the plane touches it, flies to the plane and is granted. The battle layer owns them.
class Drop : public ShapeDelegate {
public:
    // Lets it fall from there, as a child of the battle layer.
    void dropAt(Vec2 position);
    // The fall, at whose end it removes itself.
    virtual void spreadAndMoveToScreen() = 0;

    // It has one box, whatever the index.
    void getShapeAndTrans(int index, b2PolygonShape& shape, b2Transform& transform) override;
    void getAABB(int index, AABB& box) override;
    void onShapeCollide() override;
    // A plane that has died meanwhile gets nothing.
    void onMoveEnded();

protected:
    // `node` is the drop itself.
    explicit Drop(Node& node);
    ~Drop();

    // Half the width and half the height of the box, before the node's scale.
    virtual Size getReach() const = 0;
    virtual void grantTo(Player& plane) = 0;

private:
    Vec2 getScaledReach() const;

    Node& node_;
};

}  // namespace zok
