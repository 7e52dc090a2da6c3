/*
 * Registers the framework's tutorial step types first, then those of the game itself.
 */
#include "core/startup/RuntimeConfigManager.h"
#include "game/uiform/common/GameTeachTypes.h"
#include "zokCore/component/teach/DefaultTeachTypes.h"

namespace zok {

void RuntimeConfigManager::registerTeachType() {
    cc::registerUIDefaultTeachType();
    zok::registerUIDefaultTeachType();
}

}  // namespace zok
