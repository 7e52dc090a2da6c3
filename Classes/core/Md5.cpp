/*
 * Hashes a text with MD5. `md5` has `padded` bring the message to whole 64-byte blocks and sends
 * them in order through `digestBlock`, which folds each one into the four state words. Each block
 * starts from the state that the one before has left.
 */
#include "core/Md5.h"

#include <array>
#include <cmath>
#include <cstdint>

#include "engine/base/Format.h"

namespace zok {

namespace {

constexpr size_t kBlock = 64;

using State = std::array<uint32_t, 4>;

// `bits` must lie between 1 and 31, since a shift by 32 is undefined; the table of shifts stays
// within 4 to 23.
uint32_t rotated(uint32_t word, int bits) {
    return word << bits | word >> (32 - bits);
}

// 2^32 times the sines of 1 to 64.
std::array<uint32_t, 64> sines() {
    std::array<uint32_t, 64> table{};
    for (size_t i = 0; i < table.size(); ++i) {
        table[i] = static_cast<uint32_t>(std::fabs(std::sin(double(i + 1))) * 4294967296.0);
    }
    return table;
}

// The message, a one bit, zeros, and its length in bits, so that whole blocks come out.
std::string padded(const std::string& message) {
    // A text of 3 bytes becomes one block: 1 marker byte, 52 zeros and 8 length bytes. One of 56
    // bytes no longer leaves room for the length and takes two.
    std::string text = message + '\x80';
    while (text.size() % kBlock != kBlock - 8) text += '\0';
    const uint64_t bits = uint64_t(message.size()) * 8;
    for (int shift = 0; shift < 64; shift += 8) text += static_cast<char>(bits >> shift);
    return text;
}

void digestBlock(State& state, const char* block) {
    static const auto kSines = sines();
    static constexpr int kShifts[4][4] = {
        {7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

    uint32_t words[16] = {};
    for (size_t i = 0; i < kBlock; ++i) {
        // Lowest byte first. Without the unsigned cast, a byte from 0x80 on could spread its sign
        // bits over the word.
        words[i / 4] |= uint32_t(static_cast<unsigned char>(block[i])) << (i % 4 * 8);
    }

    auto [a, b, c, d] = state;
    for (size_t i = 0; i < 64; ++i) {
        const size_t round = i / 16;
        uint32_t mixed = 0;
        size_t word = 0;
        switch (round) {
            case 0:
                mixed = (b & c) | (~b & d), word = i;
                break;
            case 1:
                mixed = (d & b) | (~d & c), word = 5 * i + 1;
                break;
            case 2:
                mixed = b ^ c ^ d, word = 3 * i + 5;
                break;
            case 3:
                mixed = c ^ (b | ~d), word = 7 * i;
                break;
        }
        mixed += a + kSines[i] + words[word % 16];
        a = d;
        d = c;
        c = b;
        // `c` has already taken the old `b`, so this order matters.
        b += rotated(mixed, kShifts[round][i % 4]);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

std::string md5(const std::string& text) {
    State state = {0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    const std::string blocks = padded(text);
    for (size_t at = 0; at < blocks.size(); at += kBlock) digestBlock(state, &blocks[at]);

    std::string digits;
    for (const uint32_t word : state) {
        for (int shift = 0; shift < 32; shift += 8) {
            digits += engine::formatText("%02x", word >> shift & 0xFF);
        }
    }
    return digits;
}

}  // namespace zok
