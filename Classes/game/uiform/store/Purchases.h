#pragma once

namespace zok {

// Purchases for real money, from the tap to the goods.

constexpr int kNewcomerBill = 100;
// Who owns this plane gets flights with it on top.
constexpr int kNewcomerPlane = 3;

// Starts the payment of a bill, unless the host has yet to report an earlier one of it. After a
// minute without a report the player has given that up, and may try again. A bill that brings no
// goods is refused.
void buy(int bill);
// The newcomer's pack is sold once.
void buyNewcomerPack();

// What the host reports. A paid bill, status 0, becomes goods, which are stored in one write before
// this returns; the form that sells hears of it through `payResultCallback`. A payment that is
// reported twice brings them once.
void onPaymentResult(int status, int bill);
// One that names no bill ends the wait for all.
void onPaymentError(const char* text);

}  // namespace zok
