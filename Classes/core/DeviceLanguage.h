#pragma once

#include <iterator>

#include "core/Constants.h"
#include "engine/service/Device.h"

namespace zok {

// One of `kLanguageTags`; English for a language that the game does not have.
inline const char* deviceLanguageTag() {
    // Both lists have the same order.
    const auto language = size_t(engine::deviceLanguage());
    return kLanguageTags[language < std::size(kLanguageTags) ? language : 0];
}

}  // namespace zok
