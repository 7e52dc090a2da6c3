/*
 * Shows the planes on three pages: beside their advanced looks, in their super forms, and firing
 * through their levels between two wingmen. Each page calls loadWeapons first, since the clips,
 * names and groups come from the tables it fills. The weapons page adds a WeaponShow node, which
 * replaces its groups of guns every 60 frames with those of the next level. It works on copies of
 * the records, because it has to change guns that fire from the plane.
 */
#include <deque>

#include "core/Constants.h"
#include "data/RDAirIDData.h"
#include "data/WingmanTables.h"
#include "engine/text/Label.h"
#include "game/bullet/BulletManager.h"
#include "nodes/models/ParticleLinker.h"
#include "nodes/models/Player.h"
#include "tests/gallery/Page.h"
#include "tests/support/Guns.h"
#include "zokCore/component/baseAniplayer/AniPlayer.h"
#include "zokCore/component/editorData/ParticleDataManager.h"
#include "zokCore/component/extension/particle/Particle.h"

using namespace zok;

namespace gallery {

namespace {

constexpr float kPlaneScale = 0.6f;  // in battle
// The levels count from 0 to the super level, both included.
constexpr int kLevelCount = Player::kSuperLevel + 1;

void loadWeapons() {
    prepareGuns();
    the<RDAirIDData>().init();
    the<RDWingmanIDData>().init();
    the<cc::ParticleDataManager>().initWithFile("Scene/flyer.bin");
    the<ParticlePoolManager>().setFactory(cc::Particle::create);
    // The bullet groups are loaded once; when a page is opened again, its groups are still there
    // and the rest is skipped.
    if (the<BulletManager>().getGroupCount() > 0) return;
    the<ParticleLinker>().initWithFile("particles/links.plist");
    the<BulletManager>().initWithBin("Scene/bulletParticals.bin", "Scene/bulletGroups.bin");
}

// A plane's groups lie one after the other by level, so its group number plus the level finds the
// record.
const BulletEmitterGroupM* groupOf(int plane, int level) {
    return the<BulletManager>().getGroup(the<RDAirIDData>().getGroupID(plane) + level);
}

// Each plane beside its advanced look.
void showPlanes(Node& page) {
    loadWeapons();
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        // Two columns at x 120 and 360, and rows 120 apart from y 800 down. Plane 3 has its middle
        // at 360 and 680.
        const Vec2 middle(120 + 240.0f * float(plane % 2), 800 - 120.0f * float(plane / 2));
        const int advanced = the<RDAirIDData>().getAdvanceData(plane, 1).advanceAnimationId;
        Node* looks[] = {cc::AniPlayer::create(groupOf(plane, 0)->main->aniFile, 0),
                         cc::AniPlayer::create(advanced, 0)};
        for (Node* look : looks) {
            look->setPosition(middle + Vec2(look == looks[0] ? -58 : 52, 0));
            look->setScale(0.8f);
            page.addChild(look);
        }
        addCaption(page, the<RDAirIDData>().getPlaneName(plane), middle - Vec2(0, 58));
    }
}

// Each in its super form; the outer ones bank.
void showSuperForms(Node& page) {
    loadWeapons();
    // Picked by column: the left one plays action 5, the middle one 4 and the right one 6.
    constexpr int kActions[] = {5, 4, 6};
    for (int plane = 0; plane < kPlaneCount; ++plane) {
        const std::string& clip = groupOf(plane, 0)->main->aniFile;
        // The effect comes first and the plane second, at the same place, so the plane is drawn
        // over its effect.
        for (Node* part : {cc::AniPlayer::create("effecting", 2 * plane),
                           cc::AniPlayer::create(clip, kActions[plane % 3])}) {
            part->setPosition(85 + 155.0f * float(plane % 3), 770 - 170.0f * float(plane / 3));
            part->setScale(0.8f);
            page.addChild(part);
        }
    }
}

// One plane after the other goes through its fire levels, between two wingmen that do the same.
class WeaponShow : public Node {
public:
    static constexpr int kFramesEach = 60;

    // The caption is a child of the page and not of this node, so it survives the
    // removeAllChildren in update and only its text changes.
    explicit WeaponShow(Node& page) : page_(page), caption_(addCaption(page, "", {240, 24})) {
        scheduleUpdate();
    }

    void update(float) override {
        // Passes on frames 0, 60, 120 and so on; the frames between them return here.
        if (frame_++ % kFramesEach != 0) return;
        // frame_ has already been counted up, to 1, 61 or 121, and the division still gives 0, 1
        // and 2. The level changes with every step and the plane after a full round of levels, and
        // both start over at their end.
        const int step = frame_ / kFramesEach;
        const int plane = step / kLevelCount % kPlaneCount;
        const int level = step % kLevelCount;
        removeAllChildren();
        // The bullets of the last level are not children of this node, so they are cleared
        // separately.
        the<AttackManager>().clearPlayerBullets();

        addGroup(groupOf(plane, level), kPlanePlace, kPlaneScale);
        const int wingman = the<RDWingmanIDData>().getGroupID(plane % kWingmanCount);
        for (const float x : {90.0f, 390.0f}) {
            // Wingmen go no higher than level 8 here, so they repeat that one while the plane goes
            // on.
            addGroup(the<BulletManager>().getGroup(wingman + std::min(level, 8)), {x, 90},
                     1.5f * kPlaneScale);
        }
        caption_->setString(the<RDAirIDData>().getPlaneName(plane) + ", fire level " +
                            std::to_string(level));
    }

private:
    static constexpr Vec2 kPlanePlace{240, 130};

    void addGroup(const BulletEmitterGroupM* record, Vec2 place, float scale) {
        // Outside a battle no gun finds the plane, so those that fire from it are put there.
        BulletEmitterGroupM& shown = groups_.emplace_back(*record);
        // Changes the copy made above, so the record in the bullet tables stays as it was.
        for (BulletEmitterGroupM::Sub& gun : shown.subs) {
            if (gun.record->bulletKind != BulletEmitterM::kFromPlane) continue;
            // The copy gets the kind 0 in place of kFromPlane, and the group's own copy then
            // points to it. A deque leaves its elements where they are when it grows at the end,
            // so earlier pointers hold.
            guns_.emplace_back(*gun.record).bulletKind = 0;
            gun.record = &guns_.back();
            // Measured from the group and divided by its scale, which multiplies it again. For the
            // wingman at 90, 90 with a scale of 0.9, (150, 40) becomes about (166.7, 44.4); for
            // the plane itself it is zero.
            gun.position = (kPlanePlace - place) / scale;
        }
        auto* group = BulletEmitterGroup::create(&shown, true, false, false);
        group->setBulletEnv(&page_, 3);
        group->setPosition(place);
        group->setScale(scale);
        addChild(group);
    }

    Node& page_;
    engine::Label* caption_;
    int frame_ = 0;
    // Guns and bullets point into these.
    static inline std::deque<BulletEmitterGroupM> groups_;
    static inline std::deque<BulletEmitterM> guns_;
};

void showWeapons(Node& page) {
    loadWeapons();
    page.addChild(engine::autoreleased(new WeaponShow(page)), 4);
}

// The weapons are taken 5 frames before the first change, so the picture shows the first plane at
// level 0 with its bullets well on their way.
const Pages pages{{"planes", 2, showPlanes},
                  {"planes-super", 8, showSuperForms},
                  {"planes-weapons", WeaponShow::kFramesEach - 5, showWeapons}};

}  // namespace

}  // namespace gallery
