#include "data/RunDataManager.h"

namespace zok {

// The tables without a key come first, then the others in the order of their keys.
void RunDataManager::initDatas() {}

}  // namespace zok
