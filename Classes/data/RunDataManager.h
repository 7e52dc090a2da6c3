#pragma once

#include <map>

#include "data/RDDelegate.h"
#include "zokCore/component/SingletonT.h"

namespace zok {

// Owns the design tables of the game, which are read from the workbook once at start and never
// change. Reached through `cc::SingletonT`.
class RunDataManager {
public:
    // The tables that are looked up by key.
    enum Type {
        Impact,
        PvpBoxUp,
        PvpBoxDown,
        PvpProp1st,
        PvpProp2nd,
        PvpProp3th,
        PvpRewardType,
        PvpShop,
        StarArea,
        StarOrbit,
        Star,
        Unknow,
        UnknowType,
        Equip,
        EquipEffect,
    };

    // Builds the tables. The workbook must have been read; without it they are empty.
    void initDatas();
    // Likewise the rest: the goods, what is paid out in goods, emojis and messages.
    void initSingleTables();

    // The one table of a class, with or without a key.
    template <class Table>
    Table& getTable() {
        return the<Table>();
    }

    // Null when there is no table of this class under the key.
    template <class Table>
    Table* getTable(Type key) const {
        const auto found = keyedTables_.find(key);
        return found == keyedTables_.end() ? nullptr : dynamic_cast<Table*>(found->second);
    }

    // Reads the tables that have no key, in this order.
    template <class... Tables>
    void initTables() {
        (getTable<Tables>().init(), ...);
    }

    // Reads a table and files it.
    template <class Table>
    void addTable(Type key) {
        initTables<Table>();
        keyedTables_[key] = &getTable<Table>();
    }

private:
    std::map<Type, RDDelegate*> keyedTables_;
};

}  // namespace zok
