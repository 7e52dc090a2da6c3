#pragma once

namespace engine {

// A base that knows how many of a kind are alive, for who looks for leaks. Main thread only.
template <class Kind>
class Counted {
public:
    static int countLiving() { return living_; }

protected:
    Counted() { ++living_; }
    Counted(const Counted&) { ++living_; }
    Counted& operator=(const Counted&) = default;
    ~Counted() { --living_; }

private:
    static inline int living_ = 0;
};

}  // namespace engine
