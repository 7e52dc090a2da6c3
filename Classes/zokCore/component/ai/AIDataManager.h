#pragma once

#include <map>
#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/ai/AIType.h"

namespace cc {

class InputStream;

// The AIs of the AI editor's file, and the values of their parameters. Reached through
// `SingletonT`.
class AIDataManager {
public:
    // Adds to what there is. Of a damaged file, the AIs before the damage.
    void initWithFile(const std::string& path);
    // Reads one value into its pool and gives the record its number there.
    void initCondActionData(InputStream& in, AIBase& record, const AIElementType& element);

    int getAICount() const { return static_cast<int>(ais_.size()); }
    // Null when there is none.
    const AIType* getAI(int id) const;

    // Each pool counts from 0. A number that it lacks gives 0 or something empty.
    int getInteger(int id) const;
    const std::string& getText(int id) const;
    const std::vector<int>& getList(int id) const;

private:
    using Declarations = std::map<int, AITypeDeclaration>;

    AIType readAI(InputStream& in);
    AICondActionBlock readBlock(InputStream& in);
    void readRecord(InputStream& in, Declarations& declarations, AIBase& record);

    std::vector<AIType> ais_;
    Declarations conditionTypes_;
    Declarations actionTypes_;
    std::vector<int> integers_;
    std::vector<std::string> texts_;
    std::vector<std::vector<int>> lists_;
};

}  // namespace cc
