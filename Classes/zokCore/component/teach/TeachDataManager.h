#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/ValuePool.h"

namespace cc {

class InputStream;

// A type of step as the file declares it: how the value of each column is stored.
struct SourceTeachType {
    enum BaseElementType : int16_t {
        ElementNone = 0,
        ElementInt = 1,
        ElementString = 2,
        ElementRect = 3,
        ElementFloat = 4,  // in hundredths
        ElementAnimation = 5,
        ElementList = 6,
        ElementVec2 = 7,  // in hundredths
        ElementAction = 8
    };
    std::string name;
    std::vector<BaseElementType> elementTypes;
};

// One step of a tutorial.
struct TeachData {
    int sourceType = -1;
    std::vector<int> params;  // for each column the number of its value in the pool of its kind
};

// The tutorials as their editor wrote them: each a list of steps, each step a row of values.
// Rectangles and points count from the top left corner of the screen.
class TeachDataManager : public SingletonT<TeachDataManager> {
public:
    // A file that is cut short gives the tutorials before that place.
    void initWithFile(const std::string& path);

    int getTeachDataCount() const { return static_cast<int>(teachDatas_.size()); }
    // The number of steps, and the type of one; -1 for what does not exist.
    int getTeachDataCountByIndex(int tutorial) const;
    int getTeachDataSourceTypeByIndex(int tutorial, int step) const;
    const TeachData& getTeachDataByIndex(int tutorial, int step) const;
    bool checkIndexVaild(int tutorial, int step, int column) const;

    // A column that does not exist, or is of another kind, gives 0 or what is empty; as a choice,
    // an action or an animation it gives -1.
    int getTeachIntDataBy(int tutorial, int step, int column) const;
    int getTeachListDataBy(int tutorial, int step, int column) const;
    int getTeachActionDataBy(int tutorial, int step, int column) const;
    float getTeachFloatDataBy(int tutorial, int step, int column) const;
    const std::string& getTeachStringDataBy(int tutorial, int step, int column) const;
    const Rect& getTeachRectDataBy(int tutorial, int step, int column) const;
    const Vec2& getTeachVec2DataBy(int tutorial, int step, int column) const;
    // The number of an animation of the forms, and one of its actions.
    const std::vector<int>& getTeachAniDataBy(int tutorial, int step, int column) const;

private:
    using Kind = SourceTeachType::BaseElementType;

    // These answer false when the data does not hold what it promises.
    bool readTypes(InputStream& in);
    bool readTutorials(InputStream& in);
    bool readStep(InputStream& in, TeachData& step);
    int readValue(InputStream& in, Kind kind);

    Kind getKind(int sourceType, int column) const;
    // The number of the column's value in the pool of that kind, or -1.
    int findValue(int tutorial, int step, int column, Kind kind) const;

    std::vector<SourceTeachType> sourceTeachTypes_;
    std::vector<std::vector<TeachData>> teachDatas_;
    ValuePool<int> intPool_;
    ValuePool<std::string> stringPool_;
    ValuePool<float> floatPool_;
    ValuePool<Vec2, GeometryLess> vec2Pool_;
    ValuePool<Rect, GeometryLess> rectPool_;
    ValuePool<std::vector<int>> listPool_;
};

}  // namespace cc
