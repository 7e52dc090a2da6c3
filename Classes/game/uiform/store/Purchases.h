#pragma once

namespace zok {

constexpr int kNewcomerBill = 100;

// Starts the payment of the newcomer's pack, which is sold once: so not when it is bought, and not
// while the host has yet to report an earlier try.
void buyNewcomerPack();

}  // namespace zok
