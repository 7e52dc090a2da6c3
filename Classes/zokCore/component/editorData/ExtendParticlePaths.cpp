// How `ExtendParticleDataManager` turns paths into actions.

#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "engine/base/Random.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"

namespace cc {

namespace {

using Manager = ExtendParticleDataManager;

float vary(float value, float variance) {
    return value + variance * engine::randomSigned();
}
// Braces, because they draw in the order in which they are written.
Vec2 vary(Vec2 value, Vec2 variance) {
    return {vary(value.x, variance.x), vary(value.y, variance.y)};
}
Vec3 vary(Vec3 value, Vec3 variance) {
    return {vary(value.x, variance.x), vary(value.y, variance.y), vary(value.z, variance.z)};
}
Vec2 varyFlat(Vec3 value, Vec3 variance) {
    return vary(Vec2(value.x, value.y), Vec2(variance.x, variance.y));
}

// A number that is no ease leaves the pace even.
ActionInterval* eased(EaseType type, ActionInterval* action) {
    ActionInterval* result = Manager::createEaseAction(type, action);
    return result ? result : action;
}

ActionInterval* createMove(const PathPointData& point, float seconds) {
    if (point.segmentType == PathPointData::Straight) {
        return MoveBy::create(seconds, vary(point.endPoint, point.endPointVariance));
    }
    if (point.segmentType != PathPointData::Bezier) return DelayTime::create(seconds);
    const Vec2 first = varyFlat(point.control1, point.control1Variance);
    const Vec2 second = varyFlat(point.control2, point.control2Variance);
    return BezierBy::create(seconds, first, second,
                            varyFlat(point.endPoint, point.endPointVariance));
}

template <class By, class To, class... Amount>
ActionInterval* createChange(bool relative, EaseType ease, float seconds, Amount... amount) {
    return eased(ease, relative ? By::create(seconds, amount...) : To::create(seconds, amount...));
}

CallFunc* createEvent(const EventData& event, Node* node) {
    // The action runs on the node, and ends with it.
    return CallFunc::create([event, node] {
        const auto* source = dynamic_cast<ParticleNode*>(node);
        const bool placed = source && event.kind != EventData::Sound;
        the<Manager>().fireEvent(event, node, placed ? source->ownerGroup : nullptr,
                                 placed ? source->convertToEffectSpace({}) : Vec2());
    });
}

ActionInterval* createStretch(const PathPointData& point, Node* node) {
    const float seconds = std::max(vary(point.duration, point.durationVariance), 0.0f);
    ActionInterval* move = eased(point.moveEase, createMove(point, seconds));

    std::vector<FiniteTimeAction*> together = {move};
    if (point.rotationEnabled) {
        together.push_back(
            createChange<RotateBy, RotateTo>(point.rotationRelative, point.rotationEase, seconds,
                                             vary(point.rotation, point.rotationVariance)));
    }
    if (point.scaleEnabled) {
        together.push_back(createChange<ScaleBy, ScaleTo>(
            point.scaleRelative, point.scaleEase, seconds, vary(point.scale, point.scaleVariance)));
    }
    if (point.skewEnabled) {
        const Vec2 skew = vary(point.skew, point.skewVariance);
        together.push_back(createChange<SkewBy, SkewTo>(point.skewRelative, point.skewEase, seconds,
                                                        skew.x, skew.y));
    }
    for (const EventData& event : point.events) together.push_back(createEvent(event, node));
    return together.size() == 1 ? move : Spawn::create(together);
}

// All cycles of a path that has stretches.
Action* createCycles(const Manager& manager, const PathData& path, ParticleNode* node) {
    const auto once = [&] { return manager.getPathAction(path.name, node); };
    if (path.loopForever && path.freshEachCycle) {
        const auto again = [&manager, name = path.name, node] {
            manager.runPathToNode(name, node);
        };
        return Sequence::create({once(), CallFunc::create(again)});
    }
    if (path.loopForever) return RepeatForever::create(once());
    if (path.repeatCount < 1) return nullptr;
    if (!path.freshEachCycle) return Repeat::create(once(), path.repeatCount);

    std::vector<FiniteTimeAction*> cycles;
    for (int i = 0; i < path.repeatCount; ++i) cycles.push_back(once());
    return eased(path.easeType, Sequence::create(cycles));
}

}  // namespace

ActionInterval* ExtendParticleDataManager::createEaseAction(EaseType type, ActionInterval* action) {
    return type == 0 ? action : Ease::create(action, EaseList::Path, type);
}

ActionInterval* ExtendParticleDataManager::getPathAction(const std::string& name,
                                                         Node* node) const {
    const PathData& path = getPathData(name);
    if (!node || path.points.empty()) return nullptr;
    std::vector<FiniteTimeAction*> stretches;
    for (const PathPointData& point : path.points) stretches.push_back(createStretch(point, node));
    return eased(path.easeType, Sequence::create(stretches));
}

void ExtendParticleDataManager::runPathToNode(const std::string& name, ParticleNode* node) const {
    if (!node || pathData.count(name) == 0) return;
    const PathData& path = getPathData(name);
    node->setPosition3D(node->origin + vary(path.startOffset, path.startOffsetVariance));

    Action* cycles = path.points.empty() ? nullptr : createCycles(*this, path, node);
    if (!cycles) return;
    cycles->setTag(ParticleNode::kPathActionTag);
    node->runAction(cycles);
}

}  // namespace cc
