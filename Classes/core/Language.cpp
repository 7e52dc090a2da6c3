#include "core/Language.h"

#include <iterator>

#include "core/Constants.h"
#include "engine/service/Device.h"
#include "zokCore/component/MultiLanguageManager.h"
#include "zokCore/component/ui/UILabelTTF.h"

namespace zok {

static_assert(std::size(kLanguageTags) == size_t(engine::Language::Other));

const char* deviceLanguageTag() {
    const auto language = size_t(engine::deviceLanguage());
    return kLanguageTags[language < std::size(kLanguageTags) ? language : 0];
}

void speak(const std::string& tag) {
    the<cc::MultiLanguageManager>().changeLanguageByTag(tag);
    // The game's own fonts have only the letters of the first language.
    cc::UILabelTTF::globalUseSystemFont = tag != kLanguageTags[0];
}

}  // namespace zok
