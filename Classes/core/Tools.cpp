/*
 * Gathers stateless helpers for chance, node transforms, text and time. The chance methods share
 * the C library's generator, so each draw shifts what the others get next, and `initRandomSeed`
 * has to come before them for runs to differ. The global transforms walk from a node up through
 * its parents, and the clock texts are put together from two-digit parts.
 */
#include "core/Tools.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>

#include "engine/base/Clock.h"
#include "engine/scene/Node.h"
#include "engine/service/Java.h"

namespace zok {

namespace {

constexpr const char* kDigitUnits[] = {" ", "K", "M", "B", "T", "q", "Q", "s", "S"};
constexpr int kLastUnit = 8;
constexpr int kLongestNumber = 6;

constexpr const char* kMainActivity = "quorva/host/MainActivity";

std::string twoDigits(int value) {
    return (value < 10 ? "0" : "") + std::to_string(value);
}

// `better` must be strict, so that an equal value later in the list does not displace the first.
template <class Better>
void findBest(const std::vector<int>& values, int* best, int* index, Better better) {
    if (values.empty()) return;
    *best = values[0];
    for (size_t i = 1; i < values.size(); ++i) {
        if (!better(values[i], *best)) continue;
        *best = values[i];
        *index = static_cast<int>(i);
    }
}

float productOfScales(const Node* node, float (Node::*scale)() const) {
    float product = 1;
    for (; node; node = node->getParent()) product *= (node->*scale)();
    return product;
}

}  // namespace

void Tools::initRandomSeed() {
    std::srand(static_cast<unsigned>(engine::Clock::seconds()));
}

int Tools::nextValue(int count, int base) {
    // The test for 0 keeps the remainder from dividing by zero.
    return count == 0 ? 0 : base + std::rand() % count;
}

// Draws twice, first the sign and then the size. A limit of 5 gives -4 to 4, with 0 about twice as
// likely as any other value because both signs lead to it.
int Tools::nextPMVave(int limit) {
    const bool negative = std::rand() % 2 == 1;
    const int value = nextValue(limit, 0);
    return negative ? -value : value;
}

bool Tools::canHappen(int chances, int of) {
    // Comes first, so 0 out of 0 is true. The test for 0 below guards the remainder when `chances`
    // is negative.
    if (chances >= of) return true;
    return of != 0 && std::rand() % of < chances;
}

Vec2 Tools::getRandomPosInRect(const Rect& rect) {
    // The cast cuts fractions off: a width of 10.9 gives steps 0 to 9, and one below 1 gives 0.
    const int x = nextValue(static_cast<int>(rect.size.width), 0);
    const int y = nextValue(static_cast<int>(rect.size.height), 0);
    return rect.origin + Vec2(float(x), float(y));
}

float Tools::getGlobalRotation(const Node* node) {
    float sum = 0;
    for (; node; node = node->getParent()) sum += node->getRotation();
    return sum;
}

float Tools::getGlobalScale(const Node* node) {
    return productOfScales(node, &Node::getScale);
}

float Tools::getGlobalScaleY(const Node* node) {
    return productOfScales(node, &Node::getScaleY);
}

void Tools::setGlobalRotation(Node* node, float degrees) {
    // Takes off what the parents already add: for 90 degrees under parents that sum to 30, the
    // node itself gets 60.
    if (node) node->setRotation(degrees - getGlobalRotation(node->getParent()));
}

Vec2 Tools::angleSpeed2CoorSpeed(int degrees, int speed) {
    // The factor is pi / 180, negated because degrees run clockwise while sine and cosine run the
    // other way. 90 degrees at speed 10 gives about (0, -10). The variant in radians below does
    // not negate.
    const double radians = degrees * -0.017453292;
    return {static_cast<float>(speed * std::cos(radians)),
            static_cast<float>(speed * std::sin(radians))};
}

Vec2 Tools::angleSpeed2CoorSpeedF(float radians, float speed) {
    return {speed * std::cos(radians), speed * std::sin(radians)};
}

void Tools::findBigNum(const std::vector<int>& values, int* best, int* index) {
    findBest(values, best, index, std::greater<>());
}

void Tools::findSmallNum(const std::vector<int>& values, int* best, int* index) {
    findBest(values, best, index, std::less<>());
}

std::vector<std::string> Tools::componentsSeparatedByString(const std::string& text,
                                                            const std::string& separator) {
    std::vector<std::string> pieces;
    for (size_t start = 0; start < text.size();) {
        const size_t end =
            separator.empty() ? text.size() : std::min(text.find(separator, start), text.size());
        if (end > start) pieces.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    return pieces;
}

std::string Tools::digitalUnit(const std::string& digits, int step) {
    // Up to a step of 7, at least 7 - `step` digits remain after shortening, so the length given
    // to `substr` cannot turn negative.
    if (step < 1 || step > 7) return digits + kDigitUnits[0];

    const int length = static_cast<int>(digits.size());
    // Rounds up to whole steps. Ten digits with step 3 are 4 too many, which takes 2 steps:
    // "1234567890" becomes "1234M". Digits are cut off, not rounded.
    const int stepsNeeded = (std::max(0, length - kLongestNumber) + step - 1) / step;
    const int unit = std::min(stepsNeeded, kLastUnit);
    return digits.substr(0, static_cast<size_t>(length - step * unit)) + kDigitUnits[unit];
}

std::string Tools::integerStringWithDigitalUnit(std::string text, const std::string& separator) {
    // The unit is the last character.
    for (int at = static_cast<int>(text.size()) - 4; at > 0; at -= 3) {
        text.insert(static_cast<size_t>(at), separator);
    }
    return text;
}

std::string Tools::fraction(int count, int whole) {
    return std::to_string(count) + "/" + std::to_string(whole);
}

void Tools::vibrate(int milliseconds) {
    engine::JavaMethod(kMainActivity, "vibrate").call({milliseconds});
}

void Tools::cancelVibrate() {
    engine::JavaMethod(kMainActivity, "cancelVibrate").call({0});
}

double Tools::getCurrentTime() {
    return engine::Clock::secondsWithFraction();
}

std::string Tools::toTimeHMS(int seconds, TimeShowType kind) {
    std::string text;
    if (kind >= 2) text += twoDigits(seconds / 3600) + ":";
    // Whole hours are dropped even when no hours part is shown: 3661 seconds of kind 1 read
    // "01:01", whereas `toTime` gives "61:01".
    if (kind >= 1) text += twoDigits(seconds % 3600 / 60) + ":";
    return text + twoDigits(seconds % 60);
}

std::string Tools::toTimeDHMS(int seconds, const std::string& language) {
    return std::to_string(seconds / 86400) + (language == "cn" ? "天:" : "day:") +
           toTimeHMS(seconds % 86400, kWithHours);
}

std::string Tools::toTime(int seconds) {
    return twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

}  // namespace zok
