/*
 * Works out what a time line says at a moment, given as a percentage of a total time. Each checker
 * keeps the index of the stretch it used last, searches again only when the moment has left it,
 * and interpolates between the two points around it. Constant lines skip the search.
 */
#include "zokCore/component/editorData/ExtendParticleData.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace cc {

namespace {

constexpr char kNoLine[] = "srcTimeLinePtr_ value cant be nullptr";

float toPercent(float time, float total) {
    return total == 0 ? 0 : time * 100 / total;
}

}  // namespace

const ExtendParticleData::TimeLine* ExtendParticleData::getTimeLineByType(TimeLineType type) const {
    const auto found = timeLines.find(type);
    return found == timeLines.end() ? nullptr : &found->second;
}

bool ExtendParticleData::TimeLineChecker::isConstant() const {
    if (!srcTimeLinePtr_) return true;
    const auto& points = srcTimeLinePtr_->points;
    return points.size() < 2 || (points.size() == 2 && points[0].value == points[1].value);
}

float ExtendParticleData::TimeLineChecker::getTimeLineValue(float time, float total) {
    ENGINE_ASSERT(srcTimeLinePtr_, kNoLine);
    if (!srcTimeLinePtr_ || srcTimeLinePtr_->points.empty()) return 0;
    const auto& points = srcTimeLinePtr_->points;
    if (isConstant()) return points[0].value;

    const float percent = toPercent(time, total);
    // Before the first search the index is -1, and a line set later may be shorter, hence both
    // bounds.
    const bool inStretch = index > 0 && size_t(index) < points.size() &&
                           points[index - 1].time <= percent && percent < points[index].time;
    if (!inStretch) refreshCheckIndex(time, total);
    if (index == 0) return points[0].value;

    const TimeLinePropertyData from = points[index - 1], to = points[index];
    // The last two points may share a time, and the division below would then be by zero.
    if (from.time == to.time) return to.value;
    // Between (50, 1.5) and (100, 0.5), 75 percent gives 1.5 - 1 * 25 / 50 = 1.0.
    return from.value + (to.value - from.value) * (percent - from.time) / (to.time - from.time);
}

void ExtendParticleData::TimeLineChecker::refreshCheckIndex(float time, float total) {
    ENGINE_ASSERT(srcTimeLinePtr_, kNoLine);
    if (!srcTimeLinePtr_ || srcTimeLinePtr_->points.empty()) return;
    const auto& points = srcTimeLinePtr_->points;
    // The last point is left out, so the index stays in range even at 100 percent.
    const auto next = std::upper_bound(
        points.begin(), points.end() - 1, toPercent(time, total),
        [](float percent, const TimeLinePropertyData& point) { return percent < point.time; });
    index = int(next - points.begin());
}

}  // namespace cc
