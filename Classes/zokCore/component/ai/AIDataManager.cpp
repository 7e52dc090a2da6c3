/*
 * Turns the AI editor's binary file into `AIType` trees, while the parameter values go into three
 * pools that the records share. The declarations must be read first: a record in the file bears
 * its type number and bare values, and without the declaration nobody could tell how many bytes
 * belong to it. From there control goes down from AI to state, block and record, and
 * `initCondActionData` puts the values away. The getters turn the numbers kept in the records back
 * into values.
 */
#include "zokCore/component/ai/AIDataManager.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "zokCore/component/InputStream.h"

namespace cc {

namespace {

// Reads so many entries, or as many as the data still has.
template <class Read>
void readEach(InputStream& in, int count, Read read) {
    // A negative count reads nothing, and a damaged, huge one stops at the end of the data.
    for (; count > 0 && !in.ranOut(); --count) read();
}

void readDeclarations(InputStream& in, std::map<int, AITypeDeclaration>& declarations) {
    readEach(in, in.ReadJInt16(), [&] {
        AITypeDeclaration declaration;
        declaration.id = in.ReadJInt16();
        readEach(in, in.ReadJInt16(), [&] { declaration.elements.push_back({in.ReadJInt16()}); });
        // A later declaration with the same id replaces the earlier one.
        declarations[declaration.id] = declaration;
    });
}

std::vector<int> readList(InputStream& in, int count) {
    std::vector<int> list;
    readEach(in, count, [&] { list.push_back(in.ReadJInt32()); });
    return list;
}

template <class Value>
void store(std::vector<Value>& pool, Value value, AIBase& record) {
    // The number is the pool's size before the value goes in: with 7 values there, the new one
    // gets 7.
    record.parameters.push_back(static_cast<int>(pool.size()));
    pool.push_back(std::move(value));
}

}  // namespace

void AIDataManager::initWithFile(const std::string& path) {
    InputStream in(path);
    if (in.invalid()) return engine::log("LoadFile :%s Failed!", path.c_str());

    readDeclarations(in, conditionTypes_);
    readDeclarations(in, actionTypes_);
    readEach(in, in.ReadJInt16(), [&] {
        AIType ai = readAI(in);
        // An AI in which the data ran out is dropped, though the values it has stored already stay
        // in the pools.
        if (!in.ranOut()) ais_.push_back(std::move(ai));
    });
    if (in.ranOut()) engine::log("%s is cut short", path.c_str());
}

AIType AIDataManager::readAI(InputStream& in) {
    AIType ai;
    ai.name = in.ReadStringUTF8();
    readEach(in, in.ReadJInt16(), [&] {
        AIState& state = ai.states.emplace_back();
        state.name = in.ReadStringUTF8();
        readEach(in, in.ReadJInt16(), [&] { state.blocks.push_back(readBlock(in)); });
    });
    return ai;
}

AICondActionBlock AIDataManager::readBlock(InputStream& in) {
    // All three counts stand ahead of the first condition.
    const int conditions = in.ReadJInt16();
    const int actions = in.ReadJInt16();
    const int elseActions = in.ReadJInt16();

    AICondActionBlock block;
    readEach(in, conditions, [&] {
        AICond& condition = block.conditions.emplace_back();
        condition.connective = in.ReadInt8();
        readRecord(in, conditionTypes_, condition);
    });
    readEach(in, actions, [&] { readRecord(in, actionTypes_, block.actions.emplace_back()); });
    readEach(in, elseActions,
             [&] { readRecord(in, actionTypes_, block.elseActions.emplace_back()); });
    return block;
}

void AIDataManager::readRecord(InputStream& in, Declarations& declarations, AIBase& record) {
    record.type = in.ReadJInt16();
    // For a type that was not declared, `operator[]` adds an empty declaration, so no parameter is
    // read.
    for (const AIElementType& element : declarations[record.type].elements) {
        initCondActionData(in, record, element);
    }
}

void AIDataManager::initCondActionData(InputStream& in, AIBase& record,
                                       const AIElementType& element) {
    switch (element.kind) {
        case AIElementType::kInteger:
            return store<int>(integers_, in.ReadJInt32(), record);
        // Shorts are widened and share the pool of the integers.
        case AIElementType::kShort:
        case AIElementType::kOtherShort:
            return store<int>(integers_, in.ReadJInt16(), record);
        case AIElementType::kText:
        case AIElementType::kOtherText:
            return store(texts_, in.ReadStringUTF8(), record);
        case AIElementType::kPair:
            // A pair has no count in the file, a list has one in front.
            return store(lists_, readList(in, 2), record);
        case AIElementType::kList:
            return store(lists_, readList(in, in.ReadJInt32()), record);
    }
}

const AIType* AIDataManager::getAI(int id) const {
    // Points into the vector, so loading another file may leave it dangling.
    return id >= 0 && id < getAICount() ? &ais_[id] : nullptr;
}

int AIDataManager::getInteger(int id) const {
    return engine::valueAt(integers_, id);
}

const std::string& AIDataManager::getText(int id) const {
    return engine::valueAt(texts_, id);
}

const std::vector<int>& AIDataManager::getList(int id) const {
    return engine::valueAt(lists_, id);
}

}  // namespace cc
