/*
 * Turns written lists of waves into row numbers of one table, and makes a row when a wave is first
 * asked for at some strength. Waves, strengths and sets are added first; rows() then resolves the
 * names, opening sets inside sets through append(), and row() finds or makes each row.
 */
#include "tools/assetc/stages/Waves.h"

#include "tools/assetc/base/Table.h"

namespace assetc {

void Waves::addWave(const std::string& name, int scene, int start, const Place& place) {
    names_.add("wave", name, static_cast<int>(waves_.size()), place);
    waves_.push_back({scene, start, {}});
}

void Waves::addStrength(const std::string& name, const Strength& strength, const Place& place) {
    names_.add("strength", name, static_cast<int>(strengths_.size()), place);
    strengths_.push_back(strength);
}

void Waves::addSet(const std::string& name, const std::string& list, const Place& place) {
    // Sets are numbered from kFirstSet on, so one lookup under "wave" finds both and the number
    // tells which it is. The list is kept as text and resolved when it is used.
    names_.add("wave", name, static_cast<int>(kFirstSet + sets_.size()), place);
    sets_.push_back(list);
}

std::vector<int> Waves::rows(const std::string& list, const Place& place) {
    std::vector<int> result;
    append(list, "", place, 0, result);
    // An empty list would play wave 0.
    if (result.empty()) problems_.add(place, "the list of waves is empty");
    return result;
}

void Waves::append(const std::string& list, const std::string& strength, const Place& place,
                   int depth, std::vector<int>& rows) {
    // Sets may be nested eight deep; without a limit, one that names itself would never end.
    if (depth > 8) {
        problems_.add(place, "a set of waves holds itself");
        return;
    }
    for (const std::string& entry : parts(list, '/')) {
        const size_t at = entry.find('@');
        // The strength nearest to the wave wins: with "a@easy/b" in a set played "@hard", a is
        // easy and b is hard.
        const std::string own = at == std::string::npos ? strength : entry.substr(at + 1);
        const int wave = names_.find("wave", entry.substr(0, at), place);
        if (wave >= kFirstSet) {
            append(sets_[wave - kFirstSet], own, place, depth + 1, rows);
        } else {
            rows.push_back(row(wave, own.empty() ? -1 : names_.find("strength", own, place)));
        }
    }
}

int Waves::row(int wave, int strength) {
    const auto [found, fresh] =
        rowOf_.emplace(std::make_pair(wave, strength), static_cast<int>(rows_.size()));
    if (fresh) {
        // A number outside the waves still gets a row, an empty one.
        Row row = static_cast<size_t>(wave) < waves_.size() ? waves_[wave] : Row();
        if (strength >= 0 && static_cast<size_t>(strength) < strengths_.size()) {
            row.strength = strengths_[strength];
        }
        rows_.push_back(row);
    }
    return found->second;
}

}  // namespace assetc
