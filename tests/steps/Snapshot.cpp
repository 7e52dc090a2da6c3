/*
 * Takes the player's progress from the key-value store, along with state that the managers and the
 * player hold in memory, and puts both back. bringBack() first corrects the balances and star
 * rewards through their managers, then rewrites the store and has the managers load from it. The
 * battle and menu state come last, over whatever loading has left in the player.
 */
#include "tests/steps/Snapshot.h"

#include "core/Language.h"
#include "data/RDStarRewardData.h"
#include "engine/scene/Node.h"
#include "engine/service/Files.h"
#include "engine/service/KeyValueStore.h"
#include "engine/service/StoreCopy.h"
#include "fightServer/PVEDataManager.h"
#include "player/ECOManager.h"
#include "player/EndlessManager.h"
#include "player/Escrow.h"
#include "player/GameData.h"
#include "player/WingmanManager.h"

using engine::KeyValueStore;

namespace {

// The values are read from a copy on disk, hence the flush. A copy that can't be read counts as an
// empty store.
engine::StoredValues readStore() {
    KeyValueStore::get().flush();
    const engine::StoreCopy copy(engine::Files::get().writablePath() + "progress.db.copy");
    return copy.read().value_or(engine::StoreState()).values;
}

void writeStore(const engine::StoredValues& values) {
    KeyValueStore& store = KeyValueStore::get();
    // Keys that have appeared since would otherwise survive. The loop runs over a copy, so
    // removing doesn't disturb it.
    for (const auto& [key, value] : readStore()) {
        if (!values.count(key)) store.remove(key);
    }
    for (const auto& [key, value] : values) {
        value.isString() ? store.setString(key, value.asString())
        : value.isInt()  ? store.setInt(key, value.asInt())
                         : store.setDouble(key, value.asDouble());
    }
}

}  // namespace

Snapshot::Snapshot()
    : values_(readStore()),
      battleRun_(player()),
      menuState_(player()),
      coins_(money().getCoin()),
      jewels_(money().getJewel()),
      starRewards_(the<zok::RDStarRewardData>().getTakenText()) {}

void Snapshot::bringBack() const {
    // These keep what they have read, and count what changes. The counters come back after them.
    money().settleAllTemp();
    money().plusCoin(coins_ - money().getCoin());
    money().plusJewel(jewels_ - money().getJewel());
    the<zok::RDStarRewardData>().setTakenText(starRewards_);

    // Kept before the load, to switch the language only if it differs.
    const std::string language = player().language();
    writeStore(values_);
    player().load();
    if (player().language() != language) zok::speak(player().language());
    zok::escrow().load();
    wingmen().load();
    the<zok::EndlessManager>().load();
    rankedPvp().load();
    // Assigns just this base part of the player.
    static_cast<zok::BattleRun&>(player()) = battleRun_;
    static_cast<zok::MenuState&>(player()) = menuState_;
}
