#include "data/StageTables.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "platform/abManager.h"
#include "zokCore/component/Tools.h"

namespace zok {

int RDNormalData::getPower(int stage, int difficulty) const {
    const NormalData& level = at(stage);
    const int powers[] = {level.attack, level.degree, level.mapId};
    return engine::hasIndex(powers, difficulty) ? powers[difficulty] : 0;
}

WaveIds RDNormalData::getNormalWaveID(int stage) const {
    const auto& remote = remoteSwitches().levelConfigs;
    const auto found = remote.find(stage);
    const WaveIds& own = at(stage).normalWaveIds;
    // The count of the texts is the limit, so the last of them is not used.
    if (found == remote.end() || stage >= int(remote.size())) return own;

    // The publisher may name waves that only a newer game has. Each would begin the battle anew, so
    // they are left out, as is what names none: it reads as 0, the trial flight's own. Without the
    // last one, which declares the victory, the level flies its own.
    const auto isUnknown = [](int wave) { return wave == 0 || !the<RDWaveData>().find(wave); };
    WaveIds waves = toIntegers(found->second);
    if (isUnknown(waves.back())) return own;
    waves.erase(std::remove_if(waves.begin(), waves.end(), isUnknown), waves.end());
    return waves;
}

Imapct::Imapct(const SheetRow& row)
    : jumpSeconds(cc::Tools::toFloat(row.text(0))),
      diveSeconds(cc::Tools::toFloat(row.text(1))),
      repeatSeconds(cc::Tools::toFloat(row.text(2))),
      unused(cc::Tools::toFloat(row.text(3))),
      jumpHeight(cc::Tools::toFloat(row.text(4))),
      waitText(row.text(5)) {
    if (!waitText.empty()) waits = toIntegers(waitText);
}

}  // namespace zok
