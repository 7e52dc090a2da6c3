#pragma once

#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "zokCore/component/editorData/ExtendParticleData.h"

namespace cc {

// 0 is none; 1 to 30 are the curves of `EaseList::Path`.
using EaseType = int;

// One stretch of a path. Points count from where the stretch begins.
struct PathPointData {
    enum SegmentType { Straight = 0, Bezier = 1 };  // with any other the node stays

    // Gives `field` every number and flag, in the order in which the editor writes them.
    template <class Field>
    void forEachField(Field&& field) {
        const auto vectors = [&](auto&... each) {
            ((field(each.x), field(each.y), field(each.z)), ...);
        };
        field(segmentType), field(duration), field(durationVariance), field(moveEase);
        vectors(endPoint, endPointVariance, control1, control1Variance, control2, control2Variance);
        field(rotationRelative), field(rotationEnabled), field(rotationEase);
        vectors(rotation, rotationVariance);
        field(scaleRelative), field(scaleEnabled), field(scaleEase);
        vectors(scale, scaleVariance);
        field(skewRelative), field(skewEnabled), field(skewEase);
        field(skew.x), field(skew.y), field(skewVariance.x), field(skewVariance.y);
    }

    int segmentType = Straight;
    float duration = 0, durationVariance = 0;
    EaseType moveEase = 0;
    Vec3 endPoint, endPointVariance;
    Vec3 control1, control1Variance;
    Vec3 control2, control2Variance;

    bool rotationRelative = false, rotationEnabled = false;
    EaseType rotationEase = 0;
    Vec3 rotation, rotationVariance;

    bool scaleRelative = false, scaleEnabled = false;
    EaseType scaleEase = 0;
    Vec3 scale, scaleVariance;

    bool skewRelative = false, skewEnabled = false;
    EaseType skewEase = 0;
    Vec2 skew, skewVariance;

    std::vector<EventData> events;  // as the stretch begins
};

// A way that a group, a layer or an emitter of the particle editor goes.
struct PathData {
    // Each is an action of its own. More would only come from a damaged file.
    static constexpr int kMostFreshCycles = 10000;

    // Takes its stretches from the editor's text: "|" between stretches, "&" between fields.
    void parseStringToPathPointData(const std::string& text);

    std::string name;
    bool loopForever = false;
    int repeatCount = 1;
    bool freshEachCycle = false;  // whether the variances are drawn anew
    Vec3 startOffset, startOffsetVariance;
    EaseType easeType = 0;
    std::vector<PathPointData> points;
};

}  // namespace cc
