#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/EngineNames.h"
#include "engine/action/Action.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/editorData/ValuePool.h"

namespace cc {

class InputStream;

// The number of an action record, for callers that have one to show.
enum GameActionID : int { kInvalidGameAction = -1 };

// One action of a record, and those inside it.
struct ActionData {
    int type = -1;            // below 0 it does nothing
    std::vector<int> params;  // the numbers of its values in the pools; see `ActionValues`
    std::vector<ActionData> children;
};

// What a node gets before its action begins.
struct ControlActionData {
    bool hasInitData = false;
    Vec2 positionOffset;  // from where it is
    Vec2 scale{1, 1};
    Vec3 rotation;
    Color4B color;
    ActionData action;
};

// An action type as the file declares it: how each value is stored.
struct SourceActionType {
    enum BaseElementType : int16_t {
        ElementInt32 = 1,
        ElementInt16 = 2,
        ElementDecimal = 3,
        ElementPoint = 4,
        ElementDecimalPoint = 5,
        ElementVec3 = 6,
        ElementString = 7
    };
    std::vector<int16_t> elementTypes;
};

// Plays the editor's actions: how forms come and go, and how buttons answer a finger. Everybody
// names them by the numbers of their records; -1 is none, and an unknown one does nothing.
class KodoActionDataManager : public SingletonT<KodoActionDataManager> {
public:
    // Makes the action of a type from its values and from the actions inside it, or null.
    using ActionCreator = std::function<FiniteTimeAction*(
        const ActionData&, const std::vector<FiniteTimeAction*>& children)>;
    // Gets the record's action, or null when it has none, and gives the one that is to run.
    using ActionWrapper = std::function<FiniteTimeAction*(FiniteTimeAction*)>;

    // --- once at start

    // A file that is cut short gives the records before that place.
    void initWithFile(const std::string& path);
    void registActionCreaterFunc(int type, ActionCreator create);

    // --- playing

    // Sets the node up as the record says, and runs its action, if it has one.
    void runActionByNode(Node* node, int action, int tag) {
        runActionByNodeBy(node, action, nullptr, tag);
    }
    void runActionByNodeBy(Node* node, int action, const ActionWrapper& wrap, int tag);
    // False when the record has nothing to set.
    bool setInitDataTo(Node* node, int action) const;

    // A new one for each call, or null.
    FiniteTimeAction* getGameActionBy(int action);
    FiniteTimeAction* getGameActionBy(GameActionID action);
    FiniteTimeAction* createGameActionBy(const ActionData& data) const;

    // --- values by their numbers, neutral for an unknown one

    int getIntDataByFindIndex(int index) const { return intPool_.get(index); }
    float getFloatDataByFindIndex(int index) const { return floatPool_.get(index); }
    const Vec2& getVec2DataByFindIndex(int index) const { return vec2Pool_.get(index); }
    const Vec3& getVec3DataByFindIndex(int index) const { return vec3Pool_.get(index); }
    const std::string& getStringDataByFindIndex(int index) const { return stringPool_.get(index); }

private:
    const ControlActionData* findRecord(int action) const;
    // Both answer false when the data does not hold what it promises. `depth` counts the actions
    // around the one that is read.
    bool readRecord(InputStream& in, ControlActionData& record);
    bool readActionData(InputStream& in, ActionData& action, int depth = 0);
    int readValue(InputStream& in, int elementType);

    std::vector<SourceActionType> sourceActionTypes_;
    std::vector<ControlActionData> controlActions_;
    ValuePool<int> intPool_;
    ValuePool<float> floatPool_;
    ValuePool<Vec2, GeometryLess> vec2Pool_;
    ValuePool<Vec3, GeometryLess> vec3Pool_;
    ValuePool<std::string> stringPool_;

    std::map<int, ActionCreator> creatorFuncs_;
    std::map<int, RefPtr<FiniteTimeAction>> actionCache_;  // by record
};

// The values of an action, by their places in its type.
class ActionValues {
public:
    explicit ActionValues(const ActionData& action) : action_(action) {}

    int count() const { return static_cast<int>(action_.params.size()); }
    int getInt(int place) const { return pools().getIntDataByFindIndex(number(place)); }
    float getFloat(int place) const { return pools().getFloatDataByFindIndex(number(place)); }
    Vec2 getVec2(int place) const { return pools().getVec2DataByFindIndex(number(place)); }
    Vec3 getVec3(int place) const { return pools().getVec3DataByFindIndex(number(place)); }
    const std::string& getString(int place) const {
        return pools().getStringDataByFindIndex(number(place));
    }

private:
    static const KodoActionDataManager& pools() { return KodoActionDataManager::getInstance(); }
    // What the type does not declare counts as the first value of the pool.
    int number(int place) const {
        return place < count() ? action_.params[static_cast<size_t>(place)] : 0;
    }

    const ActionData& action_;
};

}  // namespace cc
