#pragma once

#include <filesystem>
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/service/Files.h"
#include "game/bullet/BulletManager.h"
#include "game/stage/Scene.h"
#include "game/stage/StageObject.h"
#include "game/stage/dungeon/DungeonManager.h"
#include "nodes/models/AttackManager.h"
#include "tests/support/Battle.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/stages/SceneObjects.h"

// A battle whose scene holds what the test puts there. The plane holds its fire, and stands at
// (240, 200).
class OwnScene : public Battle {
protected:
    static constexpr int kOwnScene = 1;

    using Object = assetc::SceneObject;
    using Fields = std::initializer_list<std::pair<int, int>>;

    // A rock, which sinks and never shoots, that no camera waits for. It is due when the scene has
    // scrolled so far.
    static Object enemy(int scrolled, Fields fields = {}) {
        using namespace zok::field;
        return with(with(assetc::makeSceneObject(assetc::kEnemyClass, 480 + 60, rowOf(scrolled)),
                         {{kGroup, groupOf("rock")}, {kCamera, -1}}),
                    fields);
    }
    static Object camera(int scrolled, Fields fields = {}) {
        return with(assetc::makeSceneObject(assetc::kCameraClass, 720, rowOf(scrolled)), fields);
    }
    // The first emitter group with that look.
    static int groupOf(const std::string& look) {
        const auto& weapons = the<zok::BulletManager>();
        for (int group = 0; group < weapons.getGroupCount(); ++group) {
            if (weapons.getGroup(group)->main->aniFile == look) return group;
        }
        return -1;
    }

    void stage(const std::vector<Object>& objects, const Sortie& sortie = Sortie::level(5)) {
        startEmpty(sortie);
        plane().pause(1);
        the<zok::AttackManager>().clearPlayerBullets();

        // The file hides that of the sample scene with this number.
        std::filesystem::create_directory(folder_.file("Scene"));
        zok::DataOutputStreamEx out(folder_.file("Scene/abyss.sc"));
        assetc::writeScene(out, "abyss", kOwnScene, objects);
        out.flush();
        engine::Files& files = engine::Files::get();
        const std::vector<std::string> paths = files.searchPaths();
        files.setAssetFolder(folder_.file(""));
        for (const std::string& path : paths) files.addSearchPath(path);
        layer().replaceScene(kOwnScene);
    }

    static zok::Scene& stageScene() { return *layer().getScene(); }

    // The children of the battle layer that are of a class.
    template <class T>
    static std::vector<T*> all() {
        std::vector<T*> found;
        for (const auto& child : layer().getChildren()) {
            if (auto* one = dynamic_cast<T*>(child.get())) found.push_back(one);
        }
        return found;
    }

    static void hit(zok::BulletEmitterGroup& enemy, int damage) {
        Blow blow(damage);
        enemy.getMainEmitter()->attackBy(&blow, false);
    }
    static void kill(zok::BulletEmitterGroup& enemy) { hit(enemy, 1000000); }

private:
    struct Blow final : zok::Attacker {
        explicit Blow(int attack) : damage(attack) {}
        int getAttack() override { return damage; }
        void getShapeAndTrans(int, b2PolygonShape&, b2Transform&) override {}
        void getAABB(int, AABB&) override {}
        bool onAttackedTarget(zok::Attackable*, const Vec2&, const Vec2&) override { return true; }
        int damage;
    };

    static int rowOf(int scrolled) { return 19200 - 854 - scrolled; }
    static Object with(Object object, Fields fields) {
        for (const auto& [field, value] : fields) object[size_t(field)] = value;
        return object;
    }

    TempFolder folder_;
};
