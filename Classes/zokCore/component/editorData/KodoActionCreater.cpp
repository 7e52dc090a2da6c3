#include "zokCore/component/editorData/KodoActionCreater.h"

#include <algorithm>

#include "engine/action/Appearance.h"
#include "engine/action/Composites.h"
#include "engine/action/Ease.h"
#include "engine/action/Instants.h"
#include "engine/action/Moves.h"
#include "engine/action/Transforms.h"
#include "zokCore/component/Tools.h"
#include "zokCore/component/editorData/ActionCommands.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"
#include "zokCore/component/extension/ShaderActions.h"

namespace cc {

namespace {

constexpr int kTypeCount = 65;

// The points from a place on. The editor fills the ones that it does not need with -1.
std::vector<Vec2> getPath(const ActionValues& values, int place) {
    std::vector<Vec2> path;
    for (; place < values.count(); ++place) {
        const Vec2 point = values.getVec2(place);
        if (point.x != -1 && point.y != -1) path.push_back(point);
    }
    return path;
}

// Four numbers with bars between; all 0 when there are not four.
ShaderUniformVec4Change::Vec4 readVec4(const std::string& text) {
    ShaderUniformVec4Change::Vec4 vector{};
    const std::vector<std::string> parts = Tools::split(text, "|");
    if (parts.size() != vector.size()) return vector;
    std::transform(parts.begin(), parts.end(), vector.begin(), Tools::toFloat);
    return vector;
}

FiniteTimeAction* createAction(const ActionData& action,
                               const std::vector<FiniteTimeAction*>& inner) {
    const ActionValues values(action);
    const auto number = [&](int place) { return values.getFloat(place); };
    const auto point = [&](int place) { return values.getVec2(place); };
    const auto byte = [&](int place) { return static_cast<uint8_t>(values.getInt(place)); };
    const auto change = [&](int place) { return static_cast<int16_t>(values.getInt(place)); };
    // Of the types that have one.
    const float seconds = number(0);
    FiniteTimeAction* first = inner.empty() ? nullptr : inner.front();

    switch (action.type) {
        case 0:
            return Sequence::create(inner);
        case 1:
            return Spawn::create(inner);
        case 2:
            return RepeatForever::create(first);
        case 3:
            return Repeat::create(first, values.getInt(0));
        case 4:
            return MoveTo::create(seconds, point(1));
        case 5:
            return MoveBy::create(seconds, point(1));
        case 6:
            return ScaleTo::create(seconds, number(1), number(2));
        case 7:
            return ScaleBy::create(seconds, number(1), number(2));
        case 8:
            return RotateTo::create(seconds, values.getVec3(1));
        case 9:
            return RotateBy::create(seconds, values.getVec3(1));
        case 10:
            return SkewTo::create(seconds, number(1), number(2));
        case 11:
            return SkewBy::create(seconds, number(1), number(2));
        case 12:
            return JumpTo::create(seconds, point(1), number(2), values.getInt(3));
        case 13:
            return JumpBy::create(seconds, point(1), number(2), values.getInt(3));
        case 14:
            return BezierTo::create(seconds, point(1), point(2), point(3));
        case 15:
            return BezierBy::create(seconds, point(1), point(2), point(3));
        case 16:
            return FadeIn::create(seconds);
        case 17:
            return FadeOut::create(seconds);
        case 18:
            return FadeTo::create(seconds, byte(1));
        case 19:
            return TintTo::create(seconds, byte(1), byte(2), byte(3));
        case 20:
            return TintBy::create(seconds, change(1), change(2), change(3));
        case 21:
            return Blink::create(seconds, values.getInt(1));
        case 22:
            return DelayTime::create(seconds);
        case 23:
            return OrbitCamera::create(seconds, {number(1), number(3), number(5)},
                                       {number(2), number(4), number(6)});
        case 24:
            return CardinalSplineTo::create(seconds, number(1), getPath(values, 2));
        case 25:
            return CardinalSplineBy::create(seconds, number(1), getPath(values, 2));
        case 26:
            return CatmullRomTo::create(seconds, getPath(values, 1));
        case 27:
            return CatmullRomBy::create(seconds, getPath(values, 1));
        case 50:
            return Hide::create();
        case 51:
            return Show::create();
        case 53:
            return RemoveSelf::create();
        case 62:
            return ShaderUniformFloatChangeTo::create(seconds, number(1), number(2),
                                                      values.getString(3));
        case 63:
            return ShaderUniformVec4Change::create(values.getString(0),
                                                   readVec4(values.getString(1)));
        default:
            if (const ActionCommand command = findActionCommand(action.type)) {
                return CallFuncN::create(
                    [command, action](Node* node) { command(node, ActionValues(action)); });
            }
            return Ease::create(first, EaseList::ActionFile, action.type);
    }
}

}  // namespace

void KodoActionCreater::init() {
    for (int type = 0; type < kTypeCount; ++type) {
        KodoActionDataManager::getInstance().registActionCreaterFunc(type, createAction);
    }
}

}  // namespace cc
