#pragma once

#include <algorithm>
#include <iterator>

// What boxes, codes and bills alike can give to the player.

namespace zok {

struct Goods {
    enum Kind {
        kCoins,
        kJewels,
        kProp,
        kFlight,  // with a plane
        kFragment,
        kDebris,
        kNormalBox,
        kEpicBox,
    };
    Kind kind;
    int which = 0;  // of the props, planes or fragments
};

// Coins and jewels wait for the balance.
void grant(Goods goods, int count);

// Each giver has its own numbers for them. Those from `first` to `last` stand for `goods` and the
// ones that follow it.
struct NumberedGoods {
    int first, last;
    Goods goods;
};

// Nothing for a number that is not in the list.
template <class List>
void grantNumber(const List& list, int number, int count) {
    const auto row = std::find_if(std::begin(list), std::end(list), [number](const auto& goods) {
        return number >= goods.first && number <= goods.last;
    });
    if (row == std::end(list)) return;
    grant({row->goods.kind, row->goods.which + number - row->first}, count);
}

}  // namespace zok
