#pragma once

// The numbers of the level editor's script language, as far as they mean something to the battle.
namespace zok::script {

enum Precondition { kPlaneNear = 0, kWhenAsked = 1, kNoPrecondition = 2, kPlaneNotNear = 5 };

// Conditions of all other types never hold.
constexpr int kVariableCondition = 2;
enum Comparison { kGreater, kGreaterOrEqual, kEqual, kLessOrEqual, kLess, kNotEqual };

enum Opcode {
    kDialog = 10,
    kSetVariable = 16,
    kPlayMusic = 17,
    kStopMusic = 19,
    kShake = 22,
    kWait = 26,
};
enum SetMode { kAdd, kTake, kDraw };
enum ShakeHalf { kShakeAmplitude, kShakeLength };

// A variable of this kind is 0 at the start of every scene.
constexpr int kLocalKind = 2;

// The variables that act on the battle when they are set.
enum SystemVariable {
    kFreeze = 4,
    kBackdropSpeed = 5,
    kBanner = 7,
    kWarning = 8,
    kVictory = 9,
    kScrollSpeed = 10,  // hundredths of a point a frame
    kNextFrame = 14,
    kShield = 17,
    kHoldFire = 18,
    kBeginWaves = 19,
    kCentrePlane = 22,
    kShowBackdropItem = 23,
    kHideBackdropItem = 24,
    kHalt = 26,
    kSprint = 29,
    kFirstFreeVariable = 30,
};
constexpr int kUsualBackdropSpeed = 99;
enum Banner { kStartBanner = 1, kVictoryBanner = 2 };
constexpr int kDangerWarning = 1;

}  // namespace zok::script
