#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_set>

namespace cc {

class UIBase;

// The broadcasts that keep forms current. A form registers what refreshes it, under a name or
// without one; who has changed something calls the name and need not know the forms.
//
// Calls may be deferred to the start of the next frame: then many requests make one call, and those
// are called that are registered at that moment. A form that leaves the scene is registered no
// more. Functions may register and remove others, and forms may go, inside a call.
class UIRefreshes {
public:
    using Function = std::function<void()>;

    // --- one function for each form and name; a new one takes the place of the old

    void registerUIRefreshFunction(UIBase* form, Function function);
    void registerUIRefreshFunctionWithName(const std::string& name, UIBase* form,
                                           Function function);
    void callUIRefreshFunctions(bool deferred);
    void callUIRefreshFunctionsWithName(const std::string& name, bool deferred);

    void removeUIRefreshFunction(UIBase* form) { anonymous_.erase(form); }
    // All names of the form.
    void removeUIRefreshByNameFunction(UIBase* form);
    // All forms of the name.
    void removeUIRefreshByNameFunction(const std::string& name) { named_.erase(name); }

    // --- one function for an element of a form, to the end of the scene

    void registerSpecialUIRefreshFunction(const std::string& formName,
                                          const std::string& elementName, Function function);
    // Does nothing any more when the element has gone.
    void registerSpecialUIRefreshFunction(UIBase* element, Function function);
    void callSpecialUIRefreshFunctions(const std::string& formName, const std::string& elementName);
    void removeSpecialUIRefreshFunction(const std::string& formName,
                                        const std::string& elementName);
    void removeAllSpecialUIRefreshFunction() { special_.clear(); }

protected:
    // Those with names live as long as their forms, also while scenes change.
    void forgetSceneRefreshes();

private:
    // By address, so forms must not rely on the order.
    using Functions = std::map<UIBase*, Function>;

    Functions anonymous_;
    std::map<std::string, Functions> named_;
    std::map<std::string, std::map<std::string, Function>> special_;
    bool anonymousPending_ = false;
    std::unordered_set<std::string> pendingNames_;
};

}  // namespace cc
