#pragma once

#include <iosfwd>
#include <string>

// A signed decimal integer of up to 10,000 digits: the coins of the merge game. One flat record
// of 40,000 bytes without heap memory, so copy it no more often than needed.
//
// A result that needs more digits is reported and becomes the greatest number of its sign.
class bign {
public:
    bign() = default;
    // A minus sign, if any, and digits; an empty text is 0. Anything else is reported and gives 0,
    // since saved coins may come from outside. Leading zeros are printed again but count for
    // nothing.
    bign(const std::string& text);
    bign(const char* text) : bign(std::string(text)) {}
    bign(int value) : bign(std::to_string(value)) {}

    std::string toStr() const;
    // Drops leading zeros.
    bign& clean();

    bign operator+(const bign& other) const;
    bign operator-(const bign& other) const;
    bign operator*(const bign& other) const;
    // Cuts towards zero. Dividing by 0 is reported and gives 0.
    bign operator/(const bign& divisor) const;
    // Has the sign of this number.
    bign operator%(const bign& divisor) const { return *this - *this / divisor * divisor; }

    bign& operator+=(const bign& other) { return *this = *this + other; }
    bign& operator-=(const bign& other) { return *this = *this - other; }
    bign& operator*=(const bign& other) { return *this = *this * other; }
    bign& operator/=(const bign& divisor) { return *this = *this / divisor; }
    bign& operator++() { return *this += 1; }
    bign& operator--() { return *this -= 1; }
    bign operator++(int);
    bign operator--(int);

    // 1 for an exponent of 0 or less.
    bign pow(const bign& exponent) const;
    // 1 for 0 and less.
    bign factorial() const;
    // The integer part of the square root; -1 for negative numbers.
    bign Sqrt() const;

    bool operator<(const bign& other) const { return compare(other) < 0; }
    bool operator>(const bign& other) const { return compare(other) > 0; }
    bool operator<=(const bign& other) const { return compare(other) <= 0; }
    bool operator>=(const bign& other) const { return compare(other) >= 0; }
    bool operator==(const bign& other) const { return compare(other) == 0; }
    bool operator!=(const bign& other) const { return compare(other) != 0; }

private:
    static constexpr int kCapacity = 10000;

    // Without leading zeros, so 0 for the number 0.
    int significantLength() const;
    // Zero is never negative.
    bign withSign(bool positive) const;
    int compare(const bign& other) const;

    // These go by the digits alone, without the signs.
    // Whether this is at least `other` times 10 to the power of `places`.
    bool holds(const bign& other, int places = 0) const;
    void subtract(const bign& smaller, int places = 0);
    // Brings the lowest `count` cells, which hold sums, back to one digit each.
    void carry(int count);

    int length_ = 1;
    int digits_[kCapacity] = {};  // the units first; 0 from `length_` on
    bool positive_ = true;        // or zero
};

std::istream& operator>>(std::istream& in, bign& number);
std::ostream& operator<<(std::ostream& out, const bign& number);
