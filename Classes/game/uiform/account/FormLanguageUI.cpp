/*
 * Marks the language in use and lets a button switch to another.
 */
#include "game/uiform/account/FormLanguageUI.h"

#include "core/Constants.h"
#include "core/Language.h"
#include "game/uiform/common/SceneChanges.h"
#include "player/GameData.h"

namespace zok {

FormLanguageUI::FormLanguageUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    for (int i = 0; i < int(std::size(kLanguageTags)); ++i) {
        // Tag 0 has its mark at "or3" and its button at "bt1", and both numbers rise together with
        // the index.
        if (player().language() == kLanguageTags[i]) setState(cc::controlName("or", i + 3), 1);
        onTapPosted(cc::controlName("bt", i + 1), [i] { switchTo(kLanguageTags[i]); });
    }
    closeOnBackKey();
}

void FormLanguageUI::switchTo(const std::string& tag) {
    speak(tag);
    player().setLanguage(tag);
    goThroughLoadingTo(kCoverState);
}

}  // namespace zok
