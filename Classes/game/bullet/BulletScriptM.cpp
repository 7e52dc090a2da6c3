/*
 * Reads property scripts, and groups of them, from the weapon data. Fields are consumed strictly
 * in file order and narrowed to the small types of the record.
 */
#include "game/bullet/BulletScriptM.h"

#include "game/bullet/RecordLists.h"

namespace zok {

bool BulletScriptM::initWithBin(DataInputStreamEx* stream) {
    constexpr int kConditionSlots = 2;
    constexpr int kEmptySlot = -1;

    for (int slot = 0; slot < kConditionSlots; ++slot) {
        Condition condition;
        condition.prop = static_cast<int16_t>(stream->readShort());
        condition.op = static_cast<int8_t>(stream->readShort());
        condition.value = cc::Tools::toFloat(stream->readUTF());
        // The file holds both slots in any case, so an empty one is read to its end and only then
        // left out.
        if (condition.prop != kEmptySlot) conditions.push_back(condition);
    }
    // Read only to move on; without it each later field would come from the wrong place.
    stream->readShort();
    prop = static_cast<int16_t>(stream->readShort());
    kind = static_cast<int8_t>(stream->readShort());
    value = cc::Tools::toFloat(stream->readUTF());
    frames = stream->readShort();
    ease = static_cast<int8_t>(stream->readShort());
    stream->readShort();
    return true;
}

bool BulletScriptGroupM::initWithBin(DataInputStreamEx* stream) {
    reservedA = stream->readShort();
    reservedB = stream->readShort();
    scripts = readRecords<BulletScriptM>(stream);
    return true;
}

}  // namespace zok
