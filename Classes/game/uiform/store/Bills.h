#pragma once

namespace zok {

// The end of every purchase for real money. A paid bill, status 0, becomes goods, which are stored
// in one write before this returns; the form that sells hears of it through `payResultCallback`.
void onPaymentResult(int status, int bill);

}  // namespace zok
