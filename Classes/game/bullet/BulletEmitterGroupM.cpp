/*
 * Fills a group record from a binary stream, whose fields must be read in exactly this order. Each
 * entry names an emitter that is looked up in BulletManager, and becomes either the body or the
 * next gun in subs.
 */
#include "game/bullet/BulletEmitterGroupM.h"

#include "engine/base/Log.h"
#include "game/bullet/BulletManager.h"
#include "game/bullet/RecordLists.h"

namespace zok {

namespace {

bool readFlag(DataInputStreamEx* stream) {
    // Flags are stored as text; anything but exactly "true" counts as false.
    return stream->readUTF() == "true";
}

}  // namespace

bool BulletEmitterGroupM::initWithBin(DataInputStreamEx* stream) {
    stream->skipUTF();  // its name
    groupScripts = readRecords<BulletScriptGroupM>(stream);

    const int entryCount = stream->readShort();
    for (int position = 0; position < entryCount && !stream->ranOut(); ++position) {
        // Three entries get -4, -3 and -2, so later ones have the higher order.
        readEntry(stream, position - entryCount - 1);
    }
    groupDieEffects = readNumberList(stream);
    groupDieSound = stream->readUTF();
    return true;
}

void BulletEmitterGroupM::readEntry(DataInputStreamEx* stream, int z) {
    const std::string name = stream->readUTF();
    Sub entry;
    entry.record = the<BulletManager>().getEmitter(name);
    entry.position.x = static_cast<float>(stream->readShort());
    entry.position.y = static_cast<float>(stream->readShort());
    entry.allowMove = readFlag(stream);
    entry.startsIdle = readFlag(stream);
    const bool isBody = readFlag(stream);
    entry.scripts = readRecords<BulletScriptGroupM>(stream);
    entry.z = z;

    // Checked only after all fields are read, so the stream stands at the next entry. Later guns
    // move down a slot.
    if (!entry.record) return engine::log("There is no emitter \"%s\"", name.c_str());
    if (!isBody) return subs.push_back(std::move(entry));
    // If several entries are marked as body, the last one stays.
    main = entry.record;
    mainX = entry.position.x;
    mainY = entry.position.y;
    mainZ = z;
    mainScripts = std::move(entry.scripts);
}

}  // namespace zok
