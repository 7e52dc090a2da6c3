/*
 * Builds the game's record of one gun or body from its phrases. The constructor sets what holds
 * when nothing is said, read() takes in one phrase at a time, and finish() derives the fields that
 * hang on several phrases together and then checks the result, so it has to come after the last
 * read(). Phrases are looked up in tables, first those without a value and then patterns whose "?"
 * are values. mirrorImage() gives a copy turned to the other side.
 */
#include "tools/assetc/weapons/Guns.h"

#include <cmath>

#include "tools/assetc/animations/Clips.h"

namespace assetc {

namespace {

using Record = zok::BulletEmitterM;

// --- phrases without a value

struct Word {
    const char* phrase;
    int number;
};

// A bullet has a single kind: a second phrase from this list replaces the first, while flags and
// effects add up.
constexpr Word kKinds[] = {
    {"missile", Record::kMissile},
    {"homing", Record::kHomingOnPlane},
    {"laser", Record::kLaser},
    {"from the plane", Record::kFromPlane},
    {"locks on", Record::kLockedAtOnce},
    {"waits and locks on", Record::kLockedLater},
    {"drills", Record::kSlowedByHits},
    {"turning laser", Record::kTurningLaser},
    {"bursts at the edge", Record::kBurstingAtEdge},
};
constexpr Word kFlags[] = {
    {"one angle a wave", Record::kAnglePerWave},
    {"glows", Record::kAdditive},
    {"aims", Record::kAim},
    {"piercing", Record::kPiercing},
    {"can be shot down", Record::kShootable},
    {"wears out", Record::kShootableWhileDurable},
};
constexpr Word kEffects[] = {
    {"flickers", Record::kFlicker}, {"spins", Record::kSpin},
    {"pulses", Record::kPulse},     {"shrinks in", Record::kShrinkIn},
    {"grows in", Record::kGrowIn},  {"stretches in", Record::kStretchIn},
    {"fades", Record::kFade},       {"spins fast", Record::kFastSpin},
};

// The optional keeps "no such phrase" apart from a word whose number is 0.
template <size_t count>
std::optional<int> findWord(const Word (&words)[count], Phrase& phrase) {
    for (const Word& word : words) {
        if (phrase.is(word.phrase)) return word.number;
    }
    return {};
}

// --- the others

struct Reading {
    // Holds what a reader in kPhrases works on. Those are lambdas without captures, as they must
    // fit plain function pointers, so everything has to come in through here. The references serve
    // for a single call of Gun::read().
    Gun& gun;
    Record& record;
    const Phrase& phrase;
    Names& names;

    std::string sound() const {
        names.find("sound", phrase.word(0), phrase.place());
        return "sounds/" + phrase.word(0) + ".mp3";
    }
    // `frames` must not be 0, which settleSpeeds() and check() take for "no steps"; the phrase
    // without "every" passes -1 for this reason.
    void setSpeedSteps(int frames) const {
        record.endSpeed = static_cast<float>(phrase.tenths(0)) / 10;
        record.speedStep = static_cast<float>(phrase.tenths(1)) / 10;
        record.speedStepFrames = frames;
    }
    void setHitPoints() const {
        if (!readNumber(phrase.word(0), gun.hitPoints)) phrase.refuse("needs a whole number");
    }
    void setTint() const {
        if (!readColour(phrase.word(0), record.color)) phrase.refuse("needs a colour like #ff8040");
    }
    void setLooks() const {
        // "raven/bank" gives the file "raven"; without a slash the whole word is the file.
        record.aniFile = phrase.word(0).substr(0, phrase.word(0).find('/'));
        record.aniId = findPicture(names, phrase.word(0), phrase.place()).action;
    }
    void addTrail(int x, int y) const {
        // The name is not looked up here; its place is kept with it so that a later step can still
        // point to the phrase.
        gun.trails.push_back({phrase.word(0), x, y, phrase.place()});
    }
    void addBurst(bool forward) const {
        gun.bursts.push_back({phrase.word(0), forward, phrase.place()});
    }
    void addParticleSet() const {
        // Sets are numbered from 1, so the first is stored as the base plus 1. Each further "ends
        // in" appends another effect.
        record.bulletDieEffects.push_back(Record::kParticleEffectBase + names.find("particle set",
                                                                                   phrase.word(0),
                                                                                   phrase.place()));
    }
};

// Brings an angle into the range 0 to 359. In C++ the remainder of a negative number is not
// positive, hence the added turn: -90 gives 270, and 360 gives 0.
uint16_t withinTurn(int degrees) {
    return static_cast<uint16_t>((degrees % 360 + 360) % 360);
}

using R = const Reading&;
// Tried from the top, and the first pattern that fits is used. A repeated phrase overwrites a
// plain field, but adds to trails, bursts and particle sets.
const struct {
    const char* pattern;
    void (*read)(R);
} kPhrases[] = {
    {"fires ?", [](R r) { r.gun.fires = r.phrase.word(0); }},
    {"attack ?", [](R r) { r.record.baseAttack = r.phrase.whole(0, 1); }},
    {"scale ?", [](R r) { r.record.scaleX = r.record.scaleY = r.phrase.real(0); }},
    {"scale ? by ?",
     [](R r) {
         r.record.scaleX = r.phrase.real(0);
         r.record.scaleY = r.phrase.real(1);
     }},
    {"tint ?", [](R r) { r.setTint(); }},
    {"lives ? frames", [](R r) { r.record.bulletLifeExpr = r.phrase.drawn(0, 1); }},

    {"fan of ?", [](R r) { r.record.bulletsPerShotExpr = r.phrase.drawn(0, 0); }},
    {"? degrees", [](R r) { r.record.spreadExpr = r.phrase.drawn(0); }},
    {"ring of ?",
     [](R r) {
         // A ring is a fan over the full turn. "? degrees" writes the same field, so the later of
         // the two phrases counts.
         r.record.bulletsPerShotExpr = r.phrase.drawn(0, 0);
         r.record.spreadExpr = "360";
     }},
    {"angle ?", [](R r) { r.record.angleExpr = r.phrase.drawn(0); }},
    {"turned ?",
     [](R r) { r.record.angleExpr = r.phrase.drawn(0, Phrase::kLeast, 1, r.gun.ahead); }},
    {"starts ? away at ?",
     [](R r) {
         r.record.offsetDistance = r.phrase.whole(0, 0);
         r.record.offsetAngle = withinTurn(r.phrase.whole(1));
     }},
    {"starts on a ring of ?",
     [](R r) {
         r.record.offsetDistance = r.phrase.whole(0, 0);
         r.record.flags |= Record::kRingStart;
     }},
    {"curves left", [](R r) { r.record.offsetAngle = 180; }},

    {"speed ?", [](R r) { r.record.speedExpr = r.phrase.drawn(0, Phrase::kLeast, 10); }},
    {"speeds to ? by ?", [](R r) { r.setSpeedSteps(-1); }},
    {"speeds to ? by ? every ? frames", [](R r) { r.setSpeedSteps(r.phrase.whole(2, 1)); }},

    {"every ? frames", [](R r) { r.record.waveDelayExpr = r.phrase.drawn(0, 1); }},
    {"first after ? frames", [](R r) { r.record.firstWaveDelay = r.phrase.whole(0, 0); }},
    {"? waves", [](R r) { r.gun.waves = r.phrase.whole(0, 0); }},
    {"1 wave", [](R r) { r.gun.waves = 1; }},
    {"burst of ?", [](R r) { r.record.shotsPerWaveExpr = r.phrase.drawn(0, 1); }},
    {"? frames apart", [](R r) { r.record.shotDelayExpr = r.phrase.drawn(0, 1); }},
    {"lasts ? frames", [](R r) { r.gun.lasts = r.phrase.whole(0, 1); }},

    {"trails ?", [](R r) { r.addTrail(0, 0); }},
    {"trails ? at ? ?", [](R r) { r.addTrail(r.phrase.whole(1), r.phrase.whole(2)); }},
    {"sound ?", [](R r) { r.record.sounds = {r.sound()}; }},
    {"sound ? ? times ? frames apart",
     [](R r) {
         r.record.sounds = {r.sound(), std::to_string(r.phrase.whole(1, 1)),
                            std::to_string(r.phrase.whole(2, 0))};
     }},
    {"ends in ?", [](R r) { r.addParticleSet(); }},
    {"bursts into ?", [](R r) { r.addBurst(false); }},
    {"bursts forward into ?", [](R r) { r.addBurst(true); }},
    {"dies with ?", [](R r) { r.record.dieSound = r.sound(); }},

    {"looks ?", [](R r) { r.setLooks(); }},
    {"? hit points", [](R r) { r.setHitPoints(); }},
    {"recoils ?", [](R r) { r.gun.recoil = r.phrase.word(0); }},
    {"flashes ?", [](R r) { r.gun.flash = r.phrase.word(0); }},

    {"at ? ?",
     [](R r) {
         r.gun.x = r.phrase.whole(0);
         r.gun.y = r.phrase.whole(1);
     }},
    {"mirrored", [](R r) { r.gun.mirrored = true; }},
    {"idle", [](R r) { r.gun.idle = true; }},
    {"pins", [](R r) { r.gun.pins = true; }},
};

// --- what follows from all of them

bool isPowerOfTwo(int number) {
    // Taking away 1 flips the lowest set bit and those below it: 64 & 63 is 0, but 96 & 95 is 64.
    return number > 0 && (number & (number - 1)) == 0;
}

void findBulletPicture(Gun& gun, Workshop& workshop, const Place& place) {
    Record& record = gun.record;
    record.bulletImage = "bullets/" + gun.fires + ".png";
    const Picture* picture = workshop.drawings.find(record.bulletImage);
    // A laser needs a picture file of its own, while other bullets use a frame or else a named
    // bullet picture. The choice hangs on the kind, so the phrases must all have been read.
    if (record.firesLaser()) {
        if (picture && picture->isFile() && isPowerOfTwo(picture->width) &&
            isPowerOfTwo(picture->height)) {
            return;
        }
        return workshop.problems.add(place, "a laser needs a file \"" + record.bulletImage +
                                                "\" whose sides are powers of two");
    }
    if (picture && picture->isFrame()) return;
    // The number is stored one higher: a picture numbered 0 is kept as 1.
    record.bulletImageId = workshop.names.find("bullet picture", gun.fires, place) + 1;
}

int findAction(const Gun& gun, const std::string& action, Names& names, const Place& place) {
    // Without "looks" there is no animation to search in; check() reports that case in its own
    // words.
    if (action.empty() || gun.record.aniFile.empty()) return Record::kNoAction;
    return findPicture(names, gun.record.aniFile + "/" + action, place).action;
}

void settleSpeeds(Record& record) {
    // speedExpr holds tenths, endSpeed and speedStep hold whole units: "speed 2.5" is stored as 25
    // and becomes 2.5 again here.
    const float speed = static_cast<float>(Record::getRandomMiddle(record.speedExpr)) / 10;
    if (record.speedStepFrames == 0) record.endSpeed = speed;
    // The step gets its direction here, when both speeds are known: from a speed of 5, "speeds to
    // 2 by 0.1" ends up with a step of -0.1.
    record.speedStep = std::copysign(record.speedStep, record.endSpeed - speed);
}

// A number from the phrases wins even for a laser that stays on, so that check() can refuse more
// than one wave. When none is given, such a laser gets 1 wave and other guns fire endlessly. A gun
// that fires nothing has 0.
int countWaves(const Gun& gun, bool staysOn) {
    if (gun.fires.empty()) return 0;
    return gun.waves.value_or(staysOn ? 1 : Record::kEndless);
}

// Has to run last, because it reads what finish() derives, such as the number of waves and the
// speed step.
void check(const Gun& gun, bool staysOn, Workshop& workshop, const Place& place) {
    const Record& record = gun.record;
    const bool isBody = gun.role == Gun::kBody;
    const bool isEnemy = gun.owner == Gun::kEnemy;
    const bool fires = !gun.fires.empty();
    const bool looks = !record.aniFile.empty();
    const int angle = Record::getRandomMiddle(record.angleExpr);
    const int actions = static_cast<int>(listActions(workshop.names, record.aniFile).size());
    const bool canBeHit =
        record.has(Record::kShootable) || record.has(Record::kShootableWhileDurable);

    // The whole table is worked out before anything is reported, so each condition must cope with
    // faulty input. The texts "-1" and "0" are the constructor's values and stand for "not said".
    // A time and hit points exclude each other because finish() keeps both in `life`. A gun to
    // burst into whose first wave comes after 20 frames must last at least 21; without a delay, 2
    // are enough.
    const std::pair<bool, const char*> faults[] = {
        {!fires && !looks && !isBody, "a gun needs \"fires\" or \"looks\""},
        {isBody && !looks, "a body needs \"looks\""},
        {isBody && isEnemy && gun.hitPoints < 1, "an enemy without hit points cannot be hit"},
        {gun.lasts > 0 && (isBody || gun.hitPoints > 0), "what lasts only so long cannot be hit"},
        {gun.hitPoints > 0 && !looks, "a gun without \"looks\" cannot be hit"},
        {(!gun.recoil.empty() || !gun.flash.empty()) && !looks, "actions need \"looks\""},
        {isBody && angle != gun.ahead && !(isEnemy && angle == 0),
         "a body that is turned shows its picture askew"},
        {gun.owner == Gun::kPlane && !isBody && gun.role != Gun::kEffect && looks,
         "a plane's gun with \"looks\" would show the whole advanced plane"},
        {gun.owner == Gun::kPlane && isBody && !gun.recoil.empty(),
         "a plane that recoils cannot bank"},
        {gun.owner == Gun::kPlane && isBody && actions > 0 &&
             (actions < kPlaneActions || record.aniId != 0),
         "a plane's animation has 8 actions and begins with the first"},
        {gun.owner == Gun::kWingman && isBody && !gun.trails.empty(), "a wingman shows no trails"},
        {!isEnemy && gun.pins, "planes and wingmen must be free to move"},
        {gun.role == Gun::kEffect && gun.lasts <= std::max(record.firstWaveDelay, 1),
         "a gun to burst into needs \"lasts\", for longer than until its first wave"},
        {fires && record.speedExpr == "0" && record.speedStepFrames == 0 &&
             record.bulletLifeExpr == "-1" && !record.firesLaser(),
         "bullets without \"speed\" and \"lives\" would stay for ever"},
        {record.speedStepFrames != 0 && record.speedStep == 0, "steps of 0 never reach the speed"},
        {record.scaleX == 0 || record.scaleY == 0, "bullets of scale 0 cannot be seen"},
        {canBeHit && record.bulletLifeExpr == "-1",
         "bullets without \"lives\" cannot be shot down"},
        {!isEnemy && record.has(Record::kPiercing) && record.baseAttack < 3,
         "piercing bullets deal a third: they need an attack of 3 or more"},
        {!isEnemy && record.firesLaser() && record.baseAttack < 5,
         "a laser deals a fifth in each frame: it needs an attack of 5 or more"},
        {!isEnemy && (record.has(Record::kAim) || record.bulletKind == Record::kHomingOnPlane),
         "only enemies aim at the plane and home on it"},
        {isEnemy && record.bulletKind == Record::kLockedLater,
         "only the player's bullets wait and lock on"},
        {staysOn && (record.waveCount > 1 || record.shotsPerWaveExpr != "1"),
         "this laser stays on, so it is fired once"},
        {record.firesLaser() && !gun.bursts.empty() && !isBody, "a laser cannot burst"},
    };
    for (const auto& [isFault, sentence] : faults) {
        if (isFault) workshop.problems.add(place, sentence);
    }
}

}  // namespace

// Unless phrases say otherwise, a gun fires straight `ahead`, one bullet a wave and a wave every
// 60 frames. finish() and check() compare the bullet's life with the text "-1", and check() the
// speed with "0", so these values can change only together with those tests.
Gun::Gun(Owner owner, Role role, int ahead) : owner(owner), role(role), ahead(ahead) {
    record.aniId = record.fireAniId = record.muzzleAniId = Record::kNoAction;
    record.baseAttack = 1;
    record.bulletsPerShotExpr = record.shotsPerWaveExpr = record.shotDelayExpr = "1";
    record.angleExpr = std::to_string(ahead);
    record.spreadExpr = record.speedExpr = "0";
    record.waveDelayExpr = "60";
    record.bulletLifeExpr = "-1";
    record.scaleX = record.scaleY = 1;
    record.color = Record::kNoTint;
}

void Gun::read(Phrase& phrase, Names& names) {
    if (const auto kind = findWord(kKinds, phrase)) {
        record.bulletKind = *kind;
    } else if (const auto flag = findWord(kFlags, phrase)) {
        record.flags |= *flag;
    } else if (const auto effect = findWord(kEffects, phrase)) {
        record.bulletEffects.push_back(*effect);
    } else {
        for (const auto& known : kPhrases) {
            if (phrase.is(known.pattern)) return known.read({*this, record, phrase, names});
        }
        phrase.refuse("says nothing about a gun");
    }
}

void Gun::finish(Workshop& workshop, const Place& place) {
    // The kind "laser" counts as staying on even with "lives"; other kinds that fire a laser do so
    // when "lives" is missing.
    const bool staysOn = record.bulletKind == Record::kLaser ||
                         (record.firesLaser() && record.bulletLifeExpr == "-1");
    // The bodies of planes and wingmen get 1 hit point whatever their phrases say. This must come
    // before `life`, which then becomes -1 unless "lasts" is given.
    if (role == kBody && owner != kEnemy) hitPoints = 1;
    // The sign tells the two meanings apart: 90 frames are stored as 90, 40 hit points as -40, and
    // 0 means neither.
    record.life = lasts > 0 ? lasts : -hitPoints;
    record.waveCount = countWaves(*this, staysOn);
    record.fireAniId = findAction(*this, recoil, workshop.names, place);
    record.muzzleAniId = findAction(*this, flash, workshop.names, place);
    settleSpeeds(record);
    if (!fires.empty()) findBulletPicture(*this, workshop, place);
    check(*this, staysOn, workshop, place);
}

Gun Gun::mirrorImage() const {
    Gun other = *this;
    other.x = -x;
    // The text from "+" on is carried over unchanged. min() turns npos into the length, so that
    // substr() gives an empty text instead of throwing.
    const size_t range = std::min(record.angleExpr.find('+'), record.angleExpr.size());
    // Left and right change places: 60 becomes 120, 90 stays 90, and 270 gives -90, which is 270
    // again.
    const int angle = withinTurn(180 - Record::getRandomMiddle(record.angleExpr));
    other.record.angleExpr = std::to_string(angle) + record.angleExpr.substr(range);
    // The start angle is mirrored for a gun with a distance and for a missile: "curves left" sets
    // 180, and its image gets 0. For other guns it stays, as an unused 0 would turn into 180.
    if (record.offsetDistance != 0 || record.bulletKind == Record::kMissile) {
        other.record.offsetAngle = withinTurn(180 - record.offsetAngle);
    }
    return other;
}

}  // namespace assetc
