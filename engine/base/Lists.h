#pragma once

#include <iterator>

// Look-ups with an index or a key that may not exist.
namespace engine {

template <class List>
constexpr bool hasIndex(const List& list, int index) {
    return index >= 0 && static_cast<size_t>(index) < std::size(list);
}

// The neutral value, such as 0 or an empty text, for an index that the list does not have.
template <class List>
const typename List::value_type& valueAt(const List& list, int index) {
    static const typename List::value_type kNeutral{};
    return hasIndex(list, index) ? list[static_cast<size_t>(index)] : kNeutral;
}

// Null for a key that the map does not have.
template <class Map, class Key>
auto* findValue(Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

}  // namespace engine
