/*
 * Shows the news page in a web view over the form. Closing works from both sides: the web view's
 * own closing closes the form, and "or3" closes both.
 */
#include "game/uiform/account/FormWebShowUI.h"

#include "engine/draw/View.h"
#include "engine/scene/Director.h"
#include "engine/service/Settings.h"
#include "player/GameData.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

namespace zok {

FormWebShowUI::FormWebShowUI(Parameters&& parameters) {
    initWith(std::move(parameters));
    hide("or3");
    ZokSDK::onWebViewCloseResult_ = whileAlive([this] { close(); });
    showPage();
    // Only now does it count as seen.
    after(0.5f, [this] {
        show("or3");
        player().setWebviewShow(false);
    });
    onTap("or3", [this] {
        // The mark is cleared at the moment "or3" appears, half a second after opening.
        if (!player().webviewShow()) ZokSDK::closeWebView();
        close();
    });
}

void FormWebShowUI::showPage() {
    const Size screen = Director::get().getView()->getFrameSize();
    // A tenth of the screen stays free on each side: 1000 wide gives a page 800 wide, starting at
    // 100.
    ZokSDK::showWebView(engine::setting("newsPage"), int(screen.width * 0.1f),
                        int(screen.height * 0.1f), int(screen.width * 0.8f),
                        int(screen.height * 0.8f));
}

}  // namespace zok
