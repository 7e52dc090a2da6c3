/*
 * Does decimal arithmetic on whole numbers of many digits, stored one digit per cell with the
 * lowest first and the sign apart. `holds`, `subtract` and `carry` work on magnitudes alone; the
 * operators choose among them and set the sign afterwards. Zero has to count as positive, because
 * `compare` decides by the signs first, and `withSign` sees to that. `pow`, `factorial` and `Sqrt`
 * are built on the operators.
 */
#include "core/bign.h"

#include <algorithm>
#include <istream>
#include <ostream>

#include "engine/base/Log.h"

bign::bign(const std::string& text) {
    const size_t sign = text.empty() || text[0] != '-' ? 0 : 1;
    const size_t count = text.size() - sign;
    // A lone "-" passes this test and ends at the check for no digits below; a leading "+" is
    // refused.
    if (count > kCapacity || text.find_first_not_of("0123456789", sign) != std::string::npos) {
        engine::log("not a number of coins: %.40s", text.c_str());
        return;
    }
    if (count == 0) return;

    length_ = static_cast<int>(count);
    for (size_t i = 0; i < count; ++i) digits_[i] = text[text.size() - 1 - i] - '0';
    positive_ = sign == 0 || significantLength() == 0;
}

std::string bign::toStr() const {
    std::string text = positive_ ? "" : "-";
    for (int i = length_ - 1; i >= 0; --i) text += static_cast<char>('0' + digits_[i]);
    return text;
}

bign& bign::clean() {
    // Zero has no significant digits but keeps one, so that it prints as "0".
    length_ = std::max(1, significantLength());
    return *this;
}

int bign::significantLength() const {
    int length = length_;
    while (length > 0 && digits_[length - 1] == 0) --length;
    return length;
}

bign bign::withSign(bool positive) const {
    bign result = *this;
    result.positive_ = positive || significantLength() == 0;
    return result;
}

int bign::compare(const bign& other) const {
    if (positive_ != other.positive_) return positive_ ? 1 : -1;
    // Both hold each other when equal, which gives 1 - 1 = 0.
    const int magnitudes = holds(other) - other.holds(*this);
    return positive_ ? magnitudes : -magnitudes;
}

// Tells whether this magnitude is at least the other one times ten to the power of `places`.
// Digits below `places` can be ignored, as they only add: 1234 holds 12 at 2 places, since 1234 is
// at least 1200.
bool bign::holds(const bign& other, int places) const {
    const int otherLength = other.significantLength();
    const int length = significantLength() - places;
    if (length != otherLength) return length > otherLength;
    for (int i = length - 1; i >= 0; --i) {
        if (digits_[i + places] != other.digits_[i]) {
            return digits_[i + places] > other.digits_[i];
        }
    }
    return true;
}

// Needs `holds(smaller, places)` to be true first; otherwise the last borrow finds no digit to
// take from and runs on. In 1000 - 1 the borrow passes three zeros, leaving 999.
void bign::subtract(const bign& smaller, int places) {
    const int length = smaller.significantLength();
    int borrow = 0;
    for (int i = 0; i < length || borrow > 0; ++i) {
        int& digit = digits_[i + places];
        digit -= borrow + (i < length ? smaller.digits_[i] : 0);
        borrow = digit < 0;
        digit += 10 * borrow;
    }
    clean();
}

// Brings cells that hold more than one digit back to 0 to 9. For 95 + 7 the lowest cell holds 12:
// it keeps 2, the next becomes 10 and keeps 0, and a third cell takes the last 1.
void bign::carry(int count) {
    int sum = 0;
    for (int i = 0; i < count || sum > 0; ++i) {
        if (i == kCapacity) {
            ENGINE_ASSERT(false, "a number of coins grew too long");
            std::fill_n(digits_, kCapacity, 9);
            break;
        }
        sum += digits_[i];
        digits_[i] = sum % 10;
        sum /= 10;
        length_ = i + 1;
    }
    clean();
}

bign bign::operator+(const bign& other) const {
    if (positive_ != other.positive_) {
        // With unlike signs the smaller magnitude is taken from the larger, whose sign stays: 5 +
        // -8 gives -3.
        const bool larger = holds(other);
        bign difference = larger ? *this : other;
        difference.subtract(larger ? other : *this);
        // Looks idle, but turns the negative zero of -5 + 5 into a positive one.
        return difference.withSign(difference.positive_);
    }
    bign sum = *this;
    for (int i = 0; i < other.length_; ++i) sum.digits_[i] += other.digits_[i];
    sum.carry(std::max(length_, other.length_));
    return sum;
}

bign bign::operator-(const bign& other) const {
    return *this + other.withSign(!other.positive_);
}

bign bign::operator*(const bign& other) const {
    const int length = significantLength();
    const int otherLength = other.significantLength();
    bign product;
    for (int i = 0; i < length; ++i) {
        // What lies beyond the last cell makes the product too long all the same.
        for (int j = 0; j < otherLength && i + j < kCapacity; ++j) {
            product.digits_[i + j] += digits_[i] * other.digits_[j];
        }
    }
    product.carry(length + otherLength - 1);
    return product.withSign(positive_ == other.positive_);
}

// Long division that drops the remainder, so -7 / 2 is -3. 1234 / 12 takes 1200 off once, 120 not
// at all and 12 twice, which gives 102.
bign bign::operator/(const bign& divisor) const {
    const int divisorLength = divisor.significantLength();
    ENGINE_ASSERT(divisorLength > 0, "division of coins by zero");
    if (divisorLength == 0) return {};

    bign quotient;
    bign remainder = *this;
    for (int places = significantLength() - divisorLength; places >= 0; --places) {
        for (; remainder.holds(divisor, places); ++quotient.digits_[places]) {
            remainder.subtract(divisor, places);
        }
        quotient.length_ = std::max(quotient.length_, places + 1);
    }
    return quotient.clean().withSign(positive_ == divisor.positive_);
}

bign bign::operator++(int) {
    const bign before = *this;
    ++*this;
    return before;
}

bign bign::operator--(int) {
    const bign before = *this;
    --*this;
    return before;
}

// Squares and halves: 3 to the power of 5 multiplies in 3 and, two rounds later, 81. A negative
// exponent gives 1.
bign bign::pow(const bign& exponent) const {
    bign power = 1, square = *this;
    for (bign left = exponent; left > 0; left = left / 2) {
        if (left.digits_[0] % 2 == 1) power *= square;
        // Skipped in the last round, where the square is no longer needed and could outgrow the
        // capacity.
        if (left > 1) square *= square;
    }
    return power;
}

bign bign::factorial() const {
    bign product = 1;
    for (bign i = 1; i <= *this; ++i) product *= i;
    return product;
}

bign bign::Sqrt() const {
    if (*this < 0) return -1;
    if (*this < 2) return *this;

    // Narrows a range in which the square of `low` is at most this number and that of `high` is
    // above it, which holds at the start from 2 on. It stops at neighbours, so `low` is the root
    // rounded down: 10 ends with 3 and 4.
    bign low, high = *this;
    while (high - low >= 2) {
        const bign middle = (low + high) / 2;
        (middle * middle <= *this ? low : high) = middle;
    }
    return low;
}

std::istream& operator>>(std::istream& in, bign& number) {
    std::string word;
    in >> word;
    // Takes the whole word, so "12x" is not read as 12 with the rest left in the stream.
    number = word;
    return in;
}

std::ostream& operator<<(std::ostream& out, const bign& number) {
    return out << number.toStr();
}
