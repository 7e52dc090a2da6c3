/*
 * Writes gun records and groups as flat binary streams. The fields carry no tags, so their order
 * and width are the format, and a change to either shifts all that follows. writeEmitters and
 * writeEmitterGroups write a count and then the items, going down from group to entry to script.
 * Values that may be formulas or fractions mostly go out as text, and a few speeds as whole
 * tenths.
 */
#include "tools/assetc/weapons/WeaponFiles.h"

#include <cmath>

#include "engine/base/Format.h"

namespace assetc {

namespace {

using Out = zok::DataOutputStreamEx;

// The count goes ahead of the items as a short, so a list has to stay within 16 bits.
template <class Item, class Write>
void writeList(Out& out, const std::vector<Item>& items, Write write) {
    out.writeShort(static_cast<int>(items.size()));
    for (const Item& item : items) write(out, item);
}

// The numbers 3 and -5 come out as "3;-5", and an empty list as an empty string.
void writeJoined(Out& out, const std::vector<std::string>& pieces) {
    std::string text;
    for (const std::string& piece : pieces) text += (text.empty() ? "" : ";") + piece;
    out.writeUTF(text);
}

void writeJoined(Out& out, const std::vector<int>& numbers) {
    std::vector<std::string> pieces;
    for (const int number : numbers) pieces.push_back(std::to_string(number));
    writeJoined(out, pieces);
}

void writeDecimal(Out& out, float number) {
    out.writeUTF(engine::formatText("%g", static_cast<double>(number)));
}

// 2.5 becomes 25. Rounding matters here: a product that lands just below a whole number would lose
// a tenth in a plain cast.
void writeTenths(Out& out, float number) {
    out.writeShort(static_cast<int>(std::lround(number * 10)));
}

void writeFlag(Out& out, bool flag) {
    out.writeUTF(std::string(flag ? "true" : "false"));
}

void writeScript(Out& out, const zok::BulletScriptM& script) {
    std::vector<zok::BulletScriptM::Condition> slots = script.conditions;
    // A script has exactly two condition slots in the file. Missing ones are filled with property
    // -1, and conditions after the second are cut off.
    slots.resize(2, {-1, 0, 0});
    for (const auto& condition : slots) {
        out.writeShort(condition.prop);
        out.writeShort(condition.op);
        writeDecimal(out, condition.value);
    }
    // No field of the script stands behind this zero or the one at the end, but both take up their
    // place in the stream.
    out.writeShort(0);
    out.writeShort(script.prop);
    out.writeShort(script.kind);
    writeDecimal(out, script.value);
    out.writeShort(script.frames);
    out.writeShort(script.ease);
    out.writeShort(0);
}

void writeScriptGroup(Out& out, const zok::BulletScriptGroupM& group) {
    out.writeShort(group.reservedA);
    out.writeShort(group.reservedB);
    writeList(out, group.scripts, writeScript);
}

void writeEntry(Out& out, const EmitterGroup::Entry& entry) {
    out.writeUTF(entry.emitter);
    out.writeShort(entry.x);
    out.writeShort(entry.y);
    writeFlag(out, entry.allowsMove);
    writeFlag(out, entry.idle);
    writeFlag(out, entry.isBody);
    writeList(out, entry.scripts, writeScriptGroup);
}

void writeGroup(Out& out, const EmitterGroup& group) {
    out.writeUTF(group.name);
    writeList(out, group.scripts, writeScriptGroup);
    writeList(out, group.entries, writeEntry);
    writeJoined(out, group.deathEffects);
    out.writeUTF(group.deathSound);
}

}  // namespace

// WeaponMaker also compares guns by these bytes, so a field that is left out here would not keep
// two different guns apart.
void writeEmitter(Out& out, const zok::BulletEmitterM& record) {
    out.writeUTF(record.aniFile);
    out.writeShort(record.aniId);
    out.writeShort(record.firstWaveDelay);
    out.writeInt(record.life);
    writeJoined(out, record.reservedList);
    out.writeShort(record.flags);
    out.writeShort(record.bulletKind);
    out.writeUTF(record.bulletImage);
    writeJoined(out, record.bulletDieEffects);
    out.writeShort(record.baseAttack);

    out.writeShort(record.offsetAngle);
    out.writeShort(record.offsetDistance);
    out.writeUTF(record.bulletsPerShotExpr);
    out.writeUTF(record.angleExpr);
    out.writeUTF(record.spreadExpr);
    out.writeShort(record.waveCount);
    out.writeUTF(record.waveDelayExpr);
    out.writeUTF(record.shotsPerWaveExpr);
    out.writeUTF(record.shotDelayExpr);

    out.writeShort(record.bulletImageId);
    out.writeUTF(record.bulletLifeExpr);
    out.writeUTF(record.speedExpr);
    writeTenths(out, record.endSpeed);
    out.writeShort(record.accelX);
    out.writeShort(record.speedStepFrames);
    writeTenths(out, record.speedStep);
    writeDecimal(out, record.scaleX);
    writeDecimal(out, record.scaleY);
    out.writeInt(static_cast<int>(record.color));
    // The list becomes a bit mask: effects 0 and 3 give 1 + 8 = 9, and a duplicate changes
    // nothing. A number must lie between 0 and 30 for the shift to stay a positive int.
    int effects = 0;
    for (const int effect : record.bulletEffects) effects |= 1 << effect;
    out.writeInt(effects);

    out.writeUTF(record.dieSound);
    out.writeShort(record.fireAniId);
    out.writeShort(record.reservedInt);
    out.writeShort(record.muzzleAniId);
    writeJoined(out, record.sounds);
}

// The order must stay as it is, since bursts refer to a record by its position in this list.
void writeEmitters(Out& out, const std::vector<NamedEmitter>& emitters) {
    writeList(out, emitters, [](Out& to, const NamedEmitter& emitter) {
        to.writeUTF(emitter.name);
        writeEmitter(to, emitter.record);
    });
}

void writeEmitterGroups(Out& out, const std::vector<EmitterGroup>& groups) {
    writeList(out, groups, writeGroup);
}

}  // namespace assetc
