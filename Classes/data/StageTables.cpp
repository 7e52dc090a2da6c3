#include "data/StageTables.h"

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
    // The count of the texts is the limit, so the last of them is not used.
    if (found == remote.end() || stage >= int(remote.size())) return at(stage).normalWaveIds;
    return toIntegers(found->second);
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
