/*
 * Reads the tutorials of an editor file and answers questions about single columns. Each value
 * goes into the pool of its kind, and the step's row keeps only its number there. A query finds
 * the row, checks the declared kind of the column and then asks that pool. The types say how many
 * bytes each value takes, so they have to be read before the tutorials.
 */
#include "zokCore/component/teach/TeachDataManager.h"

#include <algorithm>
#include <tuple>

#include "engine/base/Lists.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

using Type = SourceTeachType;

// A negative count becomes 0. Cast directly, -1 would turn into a huge size_t and the resize after
// it would fail.
size_t readCount(InputStream& in) {
    return static_cast<size_t>(std::max<int>(in.ReadJInt16(), 0));
}

}  // namespace

// --- the file

void TeachDataManager::initWithFile(const std::string& path) {
    *this = {};
    // Tutorials are read only if the types came through whole, as their values cannot be told
    // apart without them.
    readEditorFile(path, [this](InputStream& in) { return readTypes(in) && readTutorials(in); });
}

bool TeachDataManager::readTypes(InputStream& in) {
    for (size_t left = readCount(in); left > 0 && !in.ranOut(); --left) {
        Type& type = sourceTeachTypes_.emplace_back();
        type.name = in.ReadStringUTF8();
        type.elementTypes.resize(readCount(in));
        // A number outside the enum is kept as it is; readValue then takes no bytes for that
        // column.
        for (Kind& kind : type.elementTypes) kind = static_cast<Kind>(in.ReadJInt16());
    }
    return !in.ranOut();
}

bool TeachDataManager::readTutorials(InputStream& in) {
    // A tutorial is added only once all its steps are read. If the third of five is cut short, the
    // first two stay and the third is dropped whole.
    for (size_t left = readCount(in); left > 0; --left) {
        std::vector<TeachData> steps(readCount(in));
        for (TeachData& step : steps) {
            if (!readStep(in, step)) return false;
        }
        if (in.ranOut()) return false;
        teachDatas_.push_back(std::move(steps));
    }
    return !in.ranOut();
}

bool TeachDataManager::readStep(InputStream& in, TeachData& step) {
    // The type comes first because it decides how each following value is read. With an unknown
    // type the columns have no kind, so they take no bytes and hold 0.
    step.sourceType = in.ReadJInt16();
    step.params.resize(readCount(in));
    int column = 0;
    for (int& value : step.params) value = readValue(in, getKind(step.sourceType, column++));
    return !in.ranOut();
}

// Answers the number of the value in its pool, not the value itself. The widths differ: a plain
// integer takes 32 bits, a choice or an action 16, though all three share intPool_.
int TeachDataManager::readValue(InputStream& in, Kind kind) {
    // What stands in braces is read from left to right.
    switch (kind) {
        case Type::ElementInt:
            return intPool_.add(in.ReadJInt32());
        case Type::ElementList:
        case Type::ElementAction:
            return intPool_.add(in.ReadJInt16());
        case Type::ElementString:
            return stringPool_.add(in.ReadStringUTF8());
        case Type::ElementRect:
            return rectPool_.add(Rect{readWhole(in), readWhole(in), readWhole(in), readWhole(in)});
        case Type::ElementFloat:
            // A stored 150 becomes 1.5.
            return floatPool_.add(readWhole(in) / 100);
        case Type::ElementVec2:
            return vec2Pool_.add(Vec2{readWhole(in) / 100, readWhole(in) / 100});
        case Type::ElementAnimation:
            return listPool_.add({in.ReadJInt16(), in.ReadJInt16()});
        default:
            // This 0 is a filler and not a pool number. It is not looked up, since no getter asks
            // for a column without a kind.
            return 0;
    }
}

// --- steps

int TeachDataManager::getTeachDataCountByIndex(int tutorial) const {
    // An unknown tutorial gives -1 and an empty one 0. TeachManager treats the two differently.
    if (!engine::hasIndex(teachDatas_, tutorial)) return -1;
    return static_cast<int>(teachDatas_[static_cast<size_t>(tutorial)].size());
}

int TeachDataManager::getTeachDataSourceTypeByIndex(int tutorial, int step) const {
    return getTeachDataByIndex(tutorial, step).sourceType;
}

// Answers an empty step of type -1 instead of failing, so callers need no check of their own. For
// an unknown tutorial the count is -1, which rules out every step number.
const TeachData& TeachDataManager::getTeachDataByIndex(int tutorial, int step) const {
    static const TeachData kNone;
    if (step < 0 || step >= getTeachDataCountByIndex(tutorial)) return kNone;
    return teachDatas_[static_cast<size_t>(tutorial)][static_cast<size_t>(step)];
}

bool TeachDataManager::checkIndexVaild(int tutorial, int step, int column) const {
    return engine::hasIndex(getTeachDataByIndex(tutorial, step).params, column);
}

// --- values

TeachDataManager::Kind TeachDataManager::getKind(int sourceType, int column) const {
    if (!engine::hasIndex(sourceTeachTypes_, sourceType)) return Type::ElementNone;
    const auto& kinds = sourceTeachTypes_[static_cast<size_t>(sourceType)].elementTypes;
    return engine::hasIndex(kinds, column) ? kinds[static_cast<size_t>(column)] : Type::ElementNone;
}

// Pool numbers mean something only within their own pool, so a column of another kind gives -1
// rather than a number that would fetch an unrelated value. Choices and actions are compared as
// integers because they lie in the same pool.
int TeachDataManager::findValue(int tutorial, int step, int column, Kind kind) const {
    if (!checkIndexVaild(tutorial, step, column)) return -1;
    const TeachData& data = getTeachDataByIndex(tutorial, step);
    Kind stored = getKind(data.sourceType, column);
    if (stored == Type::ElementList || stored == Type::ElementAction) stored = Type::ElementInt;
    return stored == kind ? data.params[static_cast<size_t>(column)] : -1;
}

int TeachDataManager::getTeachIntDataBy(int tutorial, int step, int column) const {
    return intPool_.get(findValue(tutorial, step, column, Type::ElementInt));
}

int TeachDataManager::getTeachListDataBy(int tutorial, int step, int column) const {
    const int value = findValue(tutorial, step, column, Type::ElementInt);
    // A missing choice has to differ from choice 0, so it does not fall back on the pool's 0.
    return value < 0 ? -1 : intPool_.get(value);
}

int TeachDataManager::getTeachActionDataBy(int tutorial, int step, int column) const {
    return getTeachListDataBy(tutorial, step, column);
}

float TeachDataManager::getTeachFloatDataBy(int tutorial, int step, int column) const {
    return floatPool_.get(findValue(tutorial, step, column, Type::ElementFloat));
}

const std::string& TeachDataManager::getTeachStringDataBy(int tutorial, int step,
                                                          int column) const {
    return stringPool_.get(findValue(tutorial, step, column, Type::ElementString));
}

const Rect& TeachDataManager::getTeachRectDataBy(int tutorial, int step, int column) const {
    return rectPool_.get(findValue(tutorial, step, column, Type::ElementRect));
}

const Vec2& TeachDataManager::getTeachVec2DataBy(int tutorial, int step, int column) const {
    return vec2Pool_.get(findValue(tutorial, step, column, Type::ElementVec2));
}

const std::vector<int>& TeachDataManager::getTeachAniDataBy(int tutorial, int step,
                                                            int column) const {
    static const std::vector<int> kNone{-1, -1};
    const int value = findValue(tutorial, step, column, Type::ElementAnimation);
    // Either way the list has two entries, as readValue stores pairs only. Callers may read both
    // without checking the size.
    return value < 0 ? kNone : listPool_.get(value);
}

}  // namespace cc
