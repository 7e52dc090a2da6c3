#include "data/StageTables.h"

#include "zokCore/component/Tools.h"

namespace zok {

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
