#pragma once

#include <map>
#include <vector>

#include "core/EngineNames.h"
#include "engine/scene/Node.h"
#include "game/stage/ScenesM.h"

namespace zok {

class Lair;

inline bool biggerThan(int a, int b) {
    return a > b;
}

// Plays an editor scene. It scrolls down on the battle clock and brings in the objects of each row
// that reaches the window's top: enemies go into the battle layer, and a camera holds the scrolling
// until its enemies are gone and then asks for the next wave. A child of the battle layer, which
// may replace it in the middle of any of its calls. Nothing of it is drawn.
//
// Inside `zok` this class hides the engine's, which is then written `engine::Scene`.
class Scene : public Node {
public:
    // `scenesM` must have been loaded, and outlive the scene.
    static Scene* create(ScenesM* scenesM);
    explicit Scene(ScenesM* scenesM);
    ~Scene() override;
    bool init() override;

    void update(float) override;
    void stopSpeed();
    void resumeSpeed();

    int getSceneId() const { return sceneId_; }
    int getHeight() const { return ScenesM::kHeight; }
    // Points a frame.
    float getSpeed() const { return speed_; }
    void setSpeed(float speed) { speed_ = speed; }
    bool isWaitingCamera() const { return waitingCamera_; }

    // --- the start of a wave

    // In whole points, which all rows are counted by. With the fraction that many phones have, an
    // enemy could come a point later than the camera that waits for it, and so never.
    static int getWindowHeight();
    // Rows that the scene would reach above this y are left out.
    void setEnemyActiveBeginY(int y);
    // Lets all dead objects come again.
    void resetActiveInfo();

    // --- enemies

    // The enemy has died or left.
    void onEnemyDie(int object);
    void onLinkedEnemyAllDie();
    void pauseLair();
    void resumeLair();
    void removeLair(Lair* lair);

    // --- objects, by their index in the editor scene

    bool isBoss(int object) const;
    bool isLair(int object) const;
    bool isScriptObject(int object) const;
    // Whether its stage script runs now.
    bool isObjectDoLogic(int object) const;
    // In the scene's space.
    Vec2 getObjectPosition(int object) const;
    // In the world.
    Rect getObjectActiveBox(int object) const;
    Node* getObject(int tag) const { return getChildByTag(tag); }

private:
    void enterObject(int object);
    // False when the camera has started the next wave.
    bool reachCamera(int camera);
    void applyCameraSettings(int camera);
    void activateEnemy(int index);
    Vec2 getEditorPosition(int object) const;

    ScenesM* scenesM_;
    int sceneId_;
    bool waitingCamera_ = false;
    float speed_ = 1.5f;
    int curCamera_ = 0;
    std::vector<int> linkedActive_;              // enemies that have come and belong to a camera
    std::vector<int> cameraRemaining_;           // those that the current camera still waits for
    std::map<int, std::vector<int>> cameraMap_;  // the enemies of each camera
    size_t activeYIndex_ = 0;                    // the next row
    std::vector<int> activeYs_;                  // the scene's y at each row, highest first
    std::map<int, std::vector<int>> activeMap_;  // the objects of each row
    std::vector<RefPtr<Lair>> lairs_;
};

}  // namespace zok
