#pragma once

// The sign-in calendar: 28 days, one for each day on which the player signs in. Days without a
// sign-in cost nothing. Reached through `cc::SingletonT`.
class SignInManager {
public:
    // Days signed in, up to 28; also the row of the next reward.
    int getSignInIndex() const;
    bool hasSignInToday() const;
    // Of any calendar so far: once one was full, 28 for good.
    int getMostDaysSigned() const;

    // A new day has begun; the one after the 28th sign-in starts the calendar again.
    void initToday();
    void signInToday();
};
