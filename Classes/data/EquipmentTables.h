/*
 * Reads the sheets 43 and 44 in two ways each: as equipment with its effects, and as skills with
 * their looks. A row of sheet 43 links to rows of sheet 44, and the constructors keep the row
 * numbers of those links. To follow one, pass it to getByIndex() of a table over sheet 44.
 */
#pragma once

#include <string>
#include <vector>

#include "data/RDTable.h"

namespace zok {

constexpr int kEquipmentEffectSheet = 44;

struct equipStr {
    equipStr() = default;
    explicit equipStr(const SheetRow& row)
        : id(row.number(0)),
          animation(row.picture(2)),
          name(row.text(1)),
          description(row.text(3)) {
        // Keeps only which effects are linked; how strong they are is kept by skillStr.
        for (const auto& link : row.linksTo(kEquipmentEffectSheet)) effectRows.push_back(link.row);
    }

    int id = 0;
    cc::AnimationID animation;
    std::string name;
    std::string description;
    std::vector<int> effectRows;
};

class RDequipData : public RDTable<equipStr, 43> {
public:
    // Null when there is no such row, so check before use.
    const equipStr* getByIndex(int row) const { return find(row); }
};

struct EquipEffect {
    EquipEffect() = default;
    explicit EquipEffect(const SheetRow& row)
        : third(row.number(2)), second(row.number(1)), first(row.number(0)) {}

    int third = 0, second = 0, first = 0;
};

class RDequipEffectData : public RDTable<EquipEffect, kEquipmentEffectSheet> {
public:
    const EquipEffect* getByIndex(int row) const { return find(row); }
};

// The same two sheets as skills: which effects each has and how strong, and how they look.
struct skillStr {
    skillStr() = default;
    explicit skillStr(const SheetRow& row) {
        for (const auto& link : row.linksTo(kEquipmentEffectSheet)) {
            effectRows.push_back(link.row);
            effectValues.push_back(link.value1);
        }
    }

    // Parallel lists, filled in one pass: effectValues[i] is the strength of effectRows[i].
    std::vector<int> effectRows, effectValues;
};

class RDSkillData : public RDTable<skillStr, 43> {
public:
    const skillStr* getByIndex(int row) const { return find(row); }
};

struct SkillInfo {
    SkillInfo() = default;
    explicit SkillInfo(const SheetRow& row) : id(row.number(0)), animation(row.picture(1)) {}

    int id = 0;
    cc::AnimationID animation;
};

class RDSkillInfoData : public RDTable<SkillInfo, kEquipmentEffectSheet> {
public:
    const SkillInfo* getByIndex(int row) const { return find(row); }
};

}  // namespace zok
