/*
 * Reads one weapon record from a binary stream and works out the numbers in its value expressions.
 * Loading keeps those expressions as text; the two static functions parse them whenever a value is
 * asked for, so one record can give a new roll each time.
 */
#include "game/bullet/BulletEmitterM.h"

#include <algorithm>
#include <cstdlib>

#include "game/bullet/RecordLists.h"

namespace zok {

namespace {

// The number that the text begins with, within bounds in which twice a range still fits.
int leadingNumber(const char* text) {
    constexpr long kLargest = 1'000'000'000;
    // strtol skips leading blanks, stops at the first character that does not belong to the number
    // and gives 0 where none begins, so "12+3" yields 12.
    return static_cast<int>(std::clamp(std::strtol(text, nullptr, 10), -kLargest, kLargest));
}

std::string inBulletFolder(const std::string& picture) {
    constexpr char kFolder[] = "bullets/";
    // An empty name stays empty instead of turning into the bare folder, and a name that already
    // holds the folder gets no second one.
    const bool isComplete = picture.empty() || picture.find(kFolder) != std::string::npos;
    return isComplete ? picture : kFolder + picture;
}

float readTenths(DataInputStreamEx* stream) {
    // A stored 25 becomes 2.5.
    return static_cast<float>(stream->readShort()) / 10;
}

std::vector<int> effectsOf(int bits) {
    std::vector<int> effects;
    for (int effect = 0; effect < BulletEmitterM::kEffectCount; ++effect) {
        // Bits 0x5 give the list 0, 2; bits from kEffectCount on are dropped.
        if (bits >> effect & 1) effects.push_back(effect);
    }
    return effects;
}

}  // namespace

int BulletEmitterM::getRandomMiddle(const std::string& expression) {
    // The C library would take the plus for a sign.
    const size_t start = expression.find_first_not_of(' ');
    // So "+3" has the middle 0, not 3, and so has a blank text.
    if (start == std::string::npos || expression[start] == '+') return 0;
    return leadingNumber(expression.c_str());
}

float BulletEmitterM::getRandomValue(float base, const std::string& expression) {
    const size_t plus = expression.find('+');
    if (plus == std::string::npos) return base;
    const int range = leadingNumber(expression.c_str() + plus + 1);
    // For base 12 and "12+3" the roll runs from 0 to 5 and the result from 9 to 14.
    return base - static_cast<float>(range) + static_cast<float>(Tools::nextValue(2 * range, 0));
}

bool BulletEmitterM::initWithBin(DataInputStreamEx* stream) {
    aniFile = stream->readUTF();
    aniId = stream->readShort();
    // The name comes before the id in the stream, so it has to be read even when there is no
    // action to use it for.
    if (aniId == kNoAction) aniFile.clear();
    firstWaveDelay = stream->readShort();
    life = stream->readInt();
    reservedList = readNumberList(stream);
    flags = stream->readShort();
    bulletKind = stream->readShort();
    bulletImage = inBulletFolder(stream->readUTF());
    bulletDieEffects = readNumberList(stream);
    baseAttack = stream->readShort();

    offsetAngle = static_cast<uint16_t>(stream->readShort());
    offsetDistance = stream->readShort();
    bulletsPerShotExpr = stream->readUTF();
    angleExpr = stream->readUTF();
    spreadExpr = stream->readUTF();
    waveCount = stream->readShort();
    waveDelayExpr = stream->readUTF();
    shotsPerWaveExpr = stream->readUTF();
    shotDelayExpr = stream->readUTF();

    bulletImageId = stream->readShort();
    bulletLifeExpr = stream->readUTF();
    speedExpr = stream->readUTF();
    endSpeed = readTenths(stream);
    accelX = stream->readShort();
    speedStepFrames = stream->readShort();
    speedStep = readTenths(stream);
    scaleX = cc::Tools::toFloat(stream->readUTF());
    scaleY = cc::Tools::toFloat(stream->readUTF());
    color = static_cast<uint32_t>(stream->readInt());
    bulletEffects = effectsOf(stream->readInt());

    dieSound = stream->readUTF();
    fireAniId = stream->readShort();
    reservedInt = stream->readShort();
    muzzleAniId = stream->readShort();
    sounds = Tools::componentsSeparatedByString(stream->readUTF(), ";");
    // This says nothing about the data: whether it sufficed shows in the stream's ranOut, which
    // the caller has to ask.
    return true;
}

}  // namespace zok
