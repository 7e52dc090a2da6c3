#pragma once

#include <memory>
#include <utility>

namespace engine {

// Lets work that is done later ask whether its owner is still there. It is a member of the owner.
class Lifetime {
public:
    Lifetime() = default;
    // Two owners do not end together.
    Lifetime(const Lifetime&) = delete;
    Lifetime& operator=(const Lifetime&) = delete;

    // The function does nothing once this life is over.
    template <class Function>
    auto guard(Function function) const {
        return [life = token(), function = std::move(function)](auto&&... arguments) {
            if (!life.expired()) function(std::forward<decltype(arguments)>(arguments)...);
        };
    }
    // Expires with this life.
    std::weak_ptr<void> token() const { return token_; }

    // Before the owner does. What is guarded from then on does nothing either.
    void end() { token_.reset(); }
    bool isOver() const { return !token_; }
    // Ends this life and begins the next.
    void renew() { token_ = std::make_shared<char>(); }

private:
    std::shared_ptr<void> token_ = std::make_shared<char>();
};

}  // namespace engine
