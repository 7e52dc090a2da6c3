#pragma once

#include <string>
#include <vector>

#include "zokCore/component/ai/AIMachine.h"
#include "zokCore/component/ai/AIType.h"

namespace zok {

// Turns an AI of the editor into a machine. Exists for `cc::AINameContext`.
template <class Context>
class AIMachineIniter {
public:
    using Machine = cc::AIMachineT<Context>;

    // For a fresh machine, which stays uninitialised when there is no such AI.
    static void initByEditorAIID(Machine& machine, int aiId);

    // Joined from left to right, without precedence. No conditions always hold.
    static typename Machine::Condition getCondCallsBy(const std::string& groupName,
                                                      const std::vector<cc::AICond>& conds);
    static typename Machine::Actions getActionCallBy(const std::string& groupName,
                                                     const std::vector<cc::AIAction>& actions);
};

extern template class AIMachineIniter<cc::AINameContext>;

}  // namespace zok
