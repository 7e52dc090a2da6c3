/*
 * Keeps the refresh functions in three tables: by form, by name and form, and by form name and
 * element name. The first two are broadcast through callAll(), at once or by a posted call that
 * comes back to the same method with `deferred` false. The third calls a single function directly.
 * Functions may change the tables while they run, so no iterator is kept across a call.
 */
#include "zokCore/component/UIRefreshes.h"

#include <vector>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

namespace {

using Functions = std::map<UIBase*, UIRefreshes::Function>;

// `table` gives the functions as they are now, or null. Each is looked up again before its call,
// because those before it may have removed or replaced it.
template <class Table>
void callAll(const Table& table) {
    // Only the addresses are gathered, and they serve as keys without being dereferenced, so a
    // form may die during the round. If A's function removes B, B is skipped; a form that first
    // registers during the round is not in the list and waits for the next one.
    std::vector<UIBase*> forms;
    if (const Functions* functions = table()) {
        for (const auto& entry : *functions) forms.push_back(entry.first);
    }
    for (UIBase* form : forms) {
        const Functions* functions = table();
        if (!functions) return;
        const auto found = functions->find(form);
        if (found == functions->end()) continue;
        // Called through a copy, since the function may erase or replace its own entry while it
        // runs.
        const UIRefreshes::Function function = found->second;
        function();
    }
}

}  // namespace

void UIRefreshes::registerUIRefreshFunction(UIBase* form, Function function) {
    anonymous_[form] = std::move(function);
}

void UIRefreshes::registerUIRefreshFunctionWithName(const std::string& name, UIBase* form,
                                                    Function function) {
    ENGINE_ASSERT(form, "base is nullptr!");
    named_[name][form] = std::move(function);
}

void UIRefreshes::callUIRefreshFunctions(bool deferred) {
    if (!deferred) {
        callAll([this] { return &anonymous_; });
        return;
    }
    // Only the first request posts a call. A direct call leaves the flag alone, so a posted one
    // still follows it.
    if (std::exchange(anonymousPending_, true)) return;
    engine::postToMainThread([this] {
        callUIRefreshFunctions(false);
        anonymousPending_ = false;
    });
}

void UIRefreshes::callUIRefreshFunctionsWithName(const std::string& name, bool deferred) {
    if (!deferred) {
        // Looked up anew each time, because removing the last form of a name erases the whole
        // entry; callAll() then gets null and stops.
        callAll([&]() -> const Functions* {
            const auto found = named_.find(name);
            return found == named_.end() ? nullptr : &found->second;
        });
        return;
    }
    // Each name waits on its own: three requests for one name and one for another post two calls.
    if (!pendingNames_.insert(name).second) return;
    engine::postToMainThread([this, name] {
        callUIRefreshFunctionsWithName(name, false);
        pendingNames_.erase(name);
    });
}

void UIRefreshes::removeUIRefreshByNameFunction(UIBase* form) {
    for (auto entry = named_.begin(); entry != named_.end();) {
        entry->second.erase(form);
        // Erasing gives the next entry, so the loop steps on by itself only when it keeps one.
        entry = entry->second.empty() ? named_.erase(entry) : std::next(entry);
    }
}

void UIRefreshes::registerSpecialUIRefreshFunction(const std::string& formName,
                                                   const std::string& elementName,
                                                   Function function) {
    special_[formName][elementName] = std::move(function);
}

void UIRefreshes::registerSpecialUIRefreshFunction(UIBase* element, Function function) {
    // The names are read once, now. The entry outlives the element, and the token lets the call
    // tell that it has gone.
    registerSpecialUIRefreshFunction(
        element->getFormName(), element->getElementName(),
        [life = element->getLifeToken(), function = std::move(function)] {
            if (!life.expired()) function();
        });
}

void UIRefreshes::callSpecialUIRefreshFunctions(const std::string& formName,
                                                const std::string& elementName) {
    const auto form = special_.find(formName);
    if (form == special_.end()) return;
    const auto element = form->second.find(elementName);
    if (element == form->second.end()) return;
    // Copied, because it may remove or replace itself.
    const Function function = element->second;
    function();
}

void UIRefreshes::removeSpecialUIRefreshFunction(const std::string& formName,
                                                 const std::string& elementName) {
    const auto form = special_.find(formName);
    if (form != special_.end()) form->second.erase(elementName);
}

// Calls already posted are not withdrawn; they run on whatever is registered by then.
void UIRefreshes::forgetSceneRefreshes() {
    anonymous_.clear();
    special_.clear();
}

}  // namespace cc
