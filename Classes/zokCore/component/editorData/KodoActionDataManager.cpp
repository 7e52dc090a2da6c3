#include "zokCore/component/editorData/KodoActionDataManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

// Of actions inside others; only damaged files go deeper.
constexpr int kMostDepth = 100;

float readHundredths(InputStream& in) {
    return static_cast<float>(in.ReadJInt32() / 100.0);
}

}  // namespace

// --- reading

void KodoActionDataManager::initWithFile(const std::string& path) {
    sourceActionTypes_.clear();
    controlActions_.clear();
    actionCache_.clear();
    intPool_.clear();
    floatPool_.clear();
    vec2Pool_.clear();
    vec3Pool_.clear();
    stringPool_.clear();

    readEditorFile(path, [this](InputStream& in) {
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            in.ReadStringUTF8();  // the editor's name for the type
            sourceActionTypes_.push_back({in.ReadArray1Int16()});
        }
        for (int left = in.ReadJInt16(); left > 0; --left) {
            ControlActionData record;
            if (!readRecord(in, record)) return false;
            controlActions_.push_back(std::move(record));
        }
        return !in.ranOut();
    });
}

bool KodoActionDataManager::readRecord(InputStream& in, ControlActionData& record) {
    record.hasInitData = in.ReadInt8() == 1;
    if (record.hasInitData) {
        record.positionOffset = {readWhole(in), readWhole(in)};
        record.scale = {readHundredths(in), readHundredths(in)};
        record.rotation = {float(in.ReadJInt16()), float(in.ReadJInt16()), float(in.ReadJInt16())};
        record.color.a = in.ReadUInt8();
        record.color.r = in.ReadUInt8();
        record.color.g = in.ReadUInt8();
        record.color.b = in.ReadUInt8();
    }
    const bool hasAction = in.ReadJInt16() == 1;
    return hasAction ? readActionData(in, record.action) : !in.ranOut();
}

bool KodoActionDataManager::readActionData(InputStream& in, ActionData& action, int depth) {
    action.type = in.ReadJInt16();
    if (action.type < 0) return true;

    // Values that the type does not declare take no place in the file.
    static const SourceActionType kUndeclared;
    const auto type = static_cast<size_t>(action.type);
    const SourceActionType& declared =
        type < sourceActionTypes_.size() ? sourceActionTypes_[type] : kUndeclared;
    const int valueCount =
        std::min<int>(in.ReadJInt16(), static_cast<int>(declared.elementTypes.size()));
    for (int i = 0; i < valueCount; ++i) {
        action.params.push_back(readValue(in, declared.elementTypes[static_cast<size_t>(i)]));
    }

    for (int left = in.ReadJInt16(); left > 0; --left) {
        if (depth == kMostDepth) return false;
        if (!readActionData(in, action.children.emplace_back(), depth + 1)) return false;
    }
    return !in.ranOut();
}

int KodoActionDataManager::readValue(InputStream& in, int elementType) {
    switch (elementType) {
        case SourceActionType::ElementInt32:
            return intPool_.add(in.ReadJInt32());
        case SourceActionType::ElementInt16:
            return intPool_.add(in.ReadJInt16());
        case SourceActionType::ElementDecimal:
            return floatPool_.add(readHundredths(in));
        case SourceActionType::ElementPoint:
            return vec2Pool_.add({readWhole(in), readWhole(in)});
        case SourceActionType::ElementDecimalPoint:
            return vec2Pool_.add({readHundredths(in), readHundredths(in)});
        case SourceActionType::ElementVec3:
            return vec3Pool_.add({readWhole(in), readWhole(in), readWhole(in)});
        case SourceActionType::ElementString:
            return stringPool_.add(in.ReadStringUTF8());
    }
    return 0;
}

// --- playing

void KodoActionDataManager::registActionCreaterFunc(int type, ActionCreator create) {
    creatorFuncs_[type] = std::move(create);
}

const ControlActionData* KodoActionDataManager::findRecord(int action) const {
    const auto place = static_cast<size_t>(action);
    return place < controlActions_.size() ? &controlActions_[place] : nullptr;
}

void KodoActionDataManager::runActionByNodeBy(Node* node, int action, const ActionWrapper& wrap,
                                              int tag) {
    if (!node || !findRecord(action)) return;
    setInitDataTo(node, action);
    FiniteTimeAction* running = getGameActionBy(action);
    if (wrap) running = wrap(running);
    if (!running) return;
    if (tag >= 0) running->setTag(tag);
    node->runAction(running);
}

bool KodoActionDataManager::setInitDataTo(Node* node, int action) const {
    const ControlActionData* record = findRecord(action);
    if (!node || !record || !record->hasInitData) return false;
    node->setPosition(node->getPosition() + record->positionOffset);
    node->setColor(record->color.rgb());
    node->setOpacity(record->color.a);
    node->setScale(record->scale.x, record->scale.y);
    node->setRotation3D(record->rotation);
    return true;
}

FiniteTimeAction* KodoActionDataManager::getGameActionBy(GameActionID action) {
    if (action == kInvalidGameAction) engine::log("InvalidValue Used");
    return getGameActionBy(static_cast<int>(action));
}

FiniteTimeAction* KodoActionDataManager::getGameActionBy(int action) {
    const auto known = actionCache_.find(action);
    if (known != actionCache_.end()) return known->second->clone();

    const ControlActionData* record = findRecord(action);
    FiniteTimeAction* made = record ? createGameActionBy(record->action) : nullptr;
    if (!made) return nullptr;
    actionCache_[action] = made;
    return made->clone();
}

FiniteTimeAction* KodoActionDataManager::createGameActionBy(const ActionData& data) const {
    std::vector<FiniteTimeAction*> children;
    for (const ActionData& child : data.children) {
        if (FiniteTimeAction* made = createGameActionBy(child)) children.push_back(made);
    }
    const auto creator = creatorFuncs_.find(data.type);
    return creator == creatorFuncs_.end() ? nullptr : creator->second(data, children);
}

}  // namespace cc
