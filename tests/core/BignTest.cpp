/*
 * Tests the integers of up to 10000 digits that hold coin amounts: reading and printing,
 * arithmetic, comparison, and what happens at the limits. Small numbers are checked against the
 * machine's own results, large ones against known values. Bad input and overflow do not throw but
 * give a fixed result and a log entry, so some tests count entries as well.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "core/bign.h"
#include "engine/base/Log.h"

namespace {

TEST(BignTest, TextGoesInAndComesBack) {
    const struct {
        const char *text, *printed;
    } cases[] = {
        {"1234567890123456789012", "1234567890123456789012"},
        {"-5", "-5"},
        {"007", "007"},
        {"", "0"},
        {"-", "0"},
        {"-0", "0"},
    };
    for (const auto& c : cases) EXPECT_EQ(bign(c.text).toStr(), c.printed);
    // The smallest int is written as a difference because 2147483648 alone does not fit an int.
    // Its sign cannot simply be flipped in an int either.
    EXPECT_EQ(bign(-2147483647 - 1).toStr(), "-2147483648");
    EXPECT_EQ(bign("007").clean().toStr(), "7");

    std::istringstream in(" 12 -3");
    bign first, second;
    in >> first >> second;
    std::ostringstream out;
    out << first << second;
    EXPECT_EQ(out.str(), "12-3");
}

TEST(BignTest, RefusesWhatIsNoNumber) {
    const engine::LogCapture log;
    for (const std::string text : {"12a", "1.5", "--1", " 1", "+1", "1e9"}) {
        EXPECT_EQ(bign(text).toStr(), "0") << text;
    }
    EXPECT_EQ(bign(std::string(10001, '1')).toStr(), "0");
    // Six texts from the loop and the one with 10001 digits make seven. The sign does not count
    // towards the limit, so a minus and 10000 digits are accepted.
    EXPECT_EQ(log.count("not a number of coins"), 7);
    EXPECT_EQ(bign("-" + std::string(10000, '1')).toStr().size(), 10001u);
}

TEST(BignTest, CountsAsIntegersDo) {
    // Every pair of these against the machine's own arithmetic.
    const int numbers[] = {-100000, -1001, -999, -100, -8, -7, -2,   -1,   0,
                           1,       2,     7,    9,    10, 99, 1000, 9999, 30000};
    for (const int a : numbers) {
        for (const int b : numbers) {
            SCOPED_TRACE(testing::Message() << a << " and " << b);
            EXPECT_EQ((bign(a) + b).toStr(), std::to_string(a + b));
            EXPECT_EQ((bign(a) - b).toStr(), std::to_string(a - b));
            // The product is taken in 64 bits, as -100000 times itself is 10000000000. Division
            // has to cut towards zero as in C++: -7 / 2 is -3 and leaves -1.
            EXPECT_EQ((bign(a) * b).toStr(), std::to_string(int64_t(a) * b));
            EXPECT_EQ(bign(a) < b, a < b);
            EXPECT_EQ(bign(a) >= b, a >= b);
            EXPECT_EQ(bign(a) == b, a == b);
            if (b == 0) continue;
            EXPECT_EQ((bign(a) / b).toStr(), std::to_string(a / b));
            EXPECT_EQ((bign(a) % b).toStr(), std::to_string(a % b));
        }
    }
    EXPECT_EQ((bign("0123") + "0877").toStr(), "1000");
    // Comparing by length alone would put the three digits of 007 above the two of 10.
    EXPECT_LT(bign("007"), bign(10));
}

TEST(BignTest, StepsAndPowers) {
    bign coins = 9;
    EXPECT_EQ((coins++).toStr(), "9");
    EXPECT_EQ((++coins).toStr(), "11");
    EXPECT_EQ((coins--).toStr(), "11");
    EXPECT_EQ((--coins).toStr(), "9");
    // 9000000000 is already beyond 32 bits; a seventh of it is 1285714285.7, and the fraction is
    // dropped.
    coins *= 1000000000;
    coins /= 7;
    EXPECT_EQ(coins.toStr(), "1285714285");

    EXPECT_EQ(bign(2).pow(100).toStr(), "1267650600228229401496703205376");
    EXPECT_EQ(bign(2).pow(0).toStr(), "1");
    // Arguments outside the usual range have fixed results: a negative power or factorial gives 1,
    // the root of a negative number -1. Other roots are rounded down, so 99 gives 9.
    EXPECT_EQ(bign(2).pow(-3).toStr(), "1");
    EXPECT_EQ(bign(25).factorial().toStr(), "15511210043330985984000000");
    EXPECT_EQ(bign(-4).factorial().toStr(), "1");
    EXPECT_EQ(bign(99).Sqrt().toStr(), "9");
    EXPECT_EQ(bign("1000000000000000000000000000000").Sqrt().toStr(), "1000000000000000");
    EXPECT_EQ(bign(1).Sqrt().toStr(), "1");
    EXPECT_EQ(bign(-4).Sqrt().toStr(), "-1");
}

TEST(BignTest, StaysWithinItsTenThousandDigits) {
    const engine::LogCapture log;
    const std::string nines(10000, '9');
    const bign greatest(nines);

    EXPECT_EQ((greatest - 1 + 1).toStr(), nines);
    EXPECT_EQ((greatest * -1 / greatest).toStr(), "-1");
    EXPECT_EQ(log.count("Assert failed"), 0);

    // A result that is too long becomes the greatest number with the proper sign, and division by
    // zero gives 0. Each of these four lines logs once, while the ones above reach the limit
    // without passing it.
    EXPECT_EQ((greatest + 1).toStr(), nines);
    EXPECT_EQ((greatest * -2).toStr(), "-" + nines);
    EXPECT_EQ((greatest * greatest).toStr(), nines);
    EXPECT_EQ((greatest / 0).toStr(), "0");
    EXPECT_EQ(log.count("Assert failed"), 4);
}

}  // namespace
