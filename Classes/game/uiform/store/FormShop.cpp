#include "game/uiform/store/FormShop.h"

namespace zok {

void FormShop::popUpWithBackButton() {
    if (auto* shop = popUp<FormShop>("shop1")) shop->showBackBtn();
}

FormShop::FormShop(Parameters&& parameters) {
    initWith(std::move(parameters));
}

void FormShop::showBackBtn() {
    show("bt1");
    onTap("bt1", [this] { close(); });
}

}  // namespace zok
