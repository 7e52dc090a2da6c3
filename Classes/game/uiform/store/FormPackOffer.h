#pragma once

#include "zokCore/component/ui/UICustomBase.h"

namespace zok {

// A pop-up that sells one pack for real money: it shows the price, starts the payment, and goes
// when that is paid. While it lives, the results of payments are told to it. The goods are those of
// its bill; how the packs differ stands in a table by the names of their forms.
class FormPackOffer : public cc::UICustomBase {
public:
    struct Pack;

    ~FormPackOffer() override;

protected:
    void offer(Parameters&& parameters);

private:
    void showPrice();
    void bindButtons();
    void showTime();

    const Pack* pack_ = nullptr;
};

template <class Form>
class FormOfPack : public cc::CreateSimpleT<Form, FormPackOffer> {
public:
    explicit FormOfPack(FormPackOffer::Parameters&& parameters) {
        this->offer(std::move(parameters));
    }
};

// "999bao"
struct FormGift1UI : FormOfPack<FormGift1UI> {
    using FormOfPack::FormOfPack;
};
// "1999bao"
struct FormGift2UI : FormOfPack<FormGift2UI> {
    using FormOfPack::FormOfPack;
};
// "2999bao": the legendary pack, on offer for four hours.
struct FormGift3UI : FormOfPack<FormGift3UI> {
    using FormOfPack::FormOfPack;
};
// "supplypack": of the ranked lobby, on offer for eight hours.
struct FromSupplyPackUI : FormOfPack<FromSupplyPackUI> {
    using FormOfPack::FormOfPack;
};
// "tpack"
struct FromTravelingPackUI : FormOfPack<FromTravelingPackUI> {
    using FormOfPack::FormOfPack;
};
// "valuepack": who refuses it gets to the shop, unless the level map has opened it.
struct FromSuperPackUI : FormOfPack<FromSuperPackUI> {
    using FormOfPack::FormOfPack;
};

}  // namespace zok
