#pragma once

namespace zok {

constexpr int kNewcomerBill = 100;
// Who owns this plane gets flights with it on top.
constexpr int kNewcomerPlane = 3;

// Starts the payment of the newcomer's pack, which is sold once: so not when it is bought, and not
// while the host has yet to report an earlier try.
void buyNewcomerPack();

}  // namespace zok
