/*
 * Shows a purchase through the host's payment interface on one page. The price comes from the
 * host's payment data, a tap on the panel asks ZokSDK to pay, and the answer arrives later through
 * a callback that rewrites the line below the panel.
 */
#include "engine/base/Format.h"
#include "engine/draw/NineSliceSprite.h"
#include "engine/service/Audio.h"
#include "engine/service/Json.h"
#include "engine/text/Label.h"
#include "engine/widget/Widget.h"
#include "tests/gallery/Page.h"
#include "zokCore/component/zoksdk/ZokSDK.h"

using namespace engine;

namespace gallery {

namespace {

constexpr int kBill = 7;
constexpr const char* kFont = "fonts/ziti_2.ttf";

Label* addLine(Node& page, float y, const std::string& text) {
    Label* label = Label::createWithTTF({kFont, 30}, text);
    label->setPosition(240, y);
    page.addChild(label);
    return label;
}

// A tap sounds and buys; the host answers a second later.
void showPurchase(Node& page) {
    // The data is JSON with the bills' numbers as keys, so the number is turned into the string
    // "7" to look up its price.
    const Value prices = parseJson(ZokSDK::getPaymentDatas());
    const std::string price = prices[std::to_string(kBill)]["price"].asString();

    NineSliceSprite* panel = NineSliceSprite::create("panel.png");
    panel->setContentSize({380, 110});
    panel->setPosition(240, 500);
    page.addChild(panel);
    addLine(page, 500, "100000 coins for " + price);
    // A widget without a look of its own, laid over the panel with the same size and place to
    // receive the taps.
    Widget* button = create<Widget>();
    button->setTouchEnabled(true);
    button->setContentSize(panel->getContentSize());
    button->setPosition(panel->getPosition());
    page.addChild(button);

    // Both handlers hold a reference to the label. The payment callback is static and stays set
    // after the page is gone, so a late answer still finds a living label.
    const RefPtr<Label> answer = addLine(page, 340, "Tap to buy");
    ZokSDK::isInit_ = true;
    ZokSDK::paymentCallback_ = [answer](int status, int bill) {
        answer->setString(formatText("Bill %d is %s", bill, status == 0 ? "paid" : "not paid"));
    };
    button->setTouchHandler([answer](Widget*, Widget::TouchEvent event) {
        // Acts when the touch ends on the widget; the other events of the same tap would otherwise
        // start further purchases.
        if (event != Widget::TouchEvent::Ended) return;
        answer->setString("The store is asked ...");
        Audio::get().play("sounds/diaogold.mp3");
        ZokSDK::pay(kBill);
    });
}

const Pages pages{{"host-purchase", 1, showPurchase}};

}  // namespace

}  // namespace gallery
