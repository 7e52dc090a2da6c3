/*
 * Gives the screens translated layouts, timelines, scale effects and calendar arithmetic. Layouts
 * are translated once, right after loading, by walking the whole tree. Both scale effects share
 * one helper that sets the starting scale and eases to the final one. For dates, GetAbsDays counts
 * whole days and GetAbsSecs measures from the stored day of the first login, so that value must
 * use the same count.
 */
#include "layers/uiTools.h"

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Transforms.h"
#include "engine/base/Clock.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Node.h"
#include "engine/text/Label.h"
#include "extension/io/uiDataTime.h"
#include "zokCore/component/MultiLanguageManager.h"

namespace {

constexpr int kSecondsOfDay = 86400;
constexpr int kLongestPlay = 3599;  // days that still fit into the seconds

// 2000 is a leap year, 1900 is not.
bool isLeapYear(int year) {
    return year % 400 == 0 || (year % 4 == 0 && year % 100 != 0);
}

void scale(Node* node, Vec2 from, Vec2 to, float seconds, Curve curve,
           const uiTools::NodeCallback& whenOver) {
    // Set at once, so the node is never drawn at its old size before the action begins.
    node->setScale(from.x, from.y);
    node->runAction(Sequence::create({
        Ease::out(ScaleTo::create(seconds, to.x, to.y), curve),
        CallFuncN::create(whenOver),
    }));
}

void translateLabels(Node& node) {
    for (const RefPtr<Node>& child : node.getChildren()) translateLabels(*child);
    auto* label = dynamic_cast<engine::Label*>(&node);
    if (!label) return;

    const auto& languages = the<cc::MultiLanguageManager>();
    const std::string text =
        languages.getString(label->getString(), cc::MultiLanguageManager::kUI, true);
    // Text that the translation leaves as it is also keeps its font.
    if (text == label->getString()) return;
    engine::TrueTypeConfig config = label->getTTFConfig();
    config.file = languages.getCurrentLanguageFontPath(config.file);
    label->setTTFConfig(config);
    label->setString(text);
}

}  // namespace

// --- layouts

Node* uiTools::createLayout(const std::string& file) {
    Node* root = engine::createLayout(file);
    if (root) translateLabels(*root);
    return root;
}

Timeline* uiTools::playTimeLineAni(Node* node, const std::string& file, bool loop) {
    Timeline* timeline = Timeline::create(file);
    if (!timeline) return nullptr;
    node->runAction(timeline);
    timeline->playAll(loop);
    return timeline;
}

void uiTools::uiOpenEffect(Node* node, const NodeCallback& whenOpen, float seconds, float scaleX,
                           float scaleY) {
    scale(node, {scaleX, scaleY}, {1, 1}, seconds, Curve::Sine, whenOpen);
}

void uiTools::uiButtonPressedEffect(Node* node, const NodeCallback& whenOver, float seconds,
                                    float scaleX, float scaleY) {
    // Only the sign of the present scale is kept, so pressing again in mid-effect does not shrink
    // the node further. A node at -1 pressed with 0.8 goes from -0.8 back to -1; one at 0.5 ends
    // at 1.
    const Vec2 side(node->getScaleX() < 0 ? -1 : 1, node->getScaleY() < 0 ? -1 : 1);
    scale(node, {side.x * scaleX, side.y * scaleY}, side, seconds, Curve::Bounce, whenOver);
}

// --- dates

MyDate uiTools::getcurrTime() {
    const std::tm now = engine::Clock::localTime();
    // std::tm counts years from 1900 and months from 0.
    return {now.tm_year + 1900, now.tm_mon + 1, now.tm_mday, now.tm_hour,
            now.tm_min,         now.tm_sec,     now.tm_yday, now.tm_wday};
}

int uiTools::GetAbsDays(const MyDate& date) {
    static constexpr int kDaysOfMonths[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    const int years = date.year - 1;
    // For 1 March 2024 the 2023 full years give 738885 days, January and February add 59 and the
    // leap day 1, so the result is 738945.
    int days = 365 * years + years / 4 - years / 100 + years / 400;
    for (int month = 1; month < date.month; ++month) days += kDaysOfMonths[month - 1];
    if (date.month > 2 && isLeapYear(date.year)) ++days;
    return days + date.day - 1;
}

int uiTools::GetAbsSecs(const MyDate& date) {
    // 0LL widens the subtraction, so extreme stored values cannot overflow an int.
    const long long days = 0LL + GetAbsDays(date) - uiDataTime::firstLoginAllDays;
    const int secondsOfDay = date.hour * 3600 + date.minute * 60 + date.second;
    // Two days after the first login at 01:00:30 this gives 172800 + 3630 = 176430. Outside 1 to
    // 3599 days only the time of day is left.
    return secondsOfDay + (days >= 1 && days <= kLongestPlay ? int(days) * kSecondsOfDay : 0);
}
