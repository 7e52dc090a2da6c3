#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

namespace cc {

// The numbered 16-bit variables that the editor declares beside its workbook. The stage scripts
// have their own. A number outside the table reads as -1 and cannot be changed.
class SystemVariates {
public:
    enum ListenerMode { kBeforeStoring, kAfterStoring, kInNextFrame };
    using Listener = std::function<void(int oldValue, int newValue)>;

    // All values are 0 then. Without the file there are none.
    void initSystemVariatesAndQuestVarWithFile(const std::string& path);
    // One for a variable; an empty one takes it away. With an unknown mode it refuses new values.
    void setSystemVariateListener(int variable, int mode, Listener listener);

    int getSystemVariateValue(int variable) const;
    // Only this one tells the listener.
    void setSystemVariateValue(int variable, int value);
    void changeSystemVariateValue(int variable, int delta);

    void clearAllSystemVariates();
    // Those whose kind is above 1.
    void resetLocalLSystemVariates();

private:
    struct Variate {
        int16_t value = 0;
        int8_t kind = 0;
    };
    struct Listening {
        int mode;
        Listener listener;
    };

    bool has(int variable) const { return variable >= 0 && size_t(variable) < variates_.size(); }

    std::vector<Variate> variates_;
    std::unordered_map<int, Listening> listeners_;
};

}  // namespace cc
