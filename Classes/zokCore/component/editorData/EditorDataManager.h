#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "zokCore/component/editorData/SystemVariates.h"

namespace cc {

struct AnimationData;
class SpineAnimationData;

// The workbook with all design data of the game: numbered sheets of typed columns, whose rows can
// also link to rows of other sheets. Read once at start, then only asked; reached through
// `SingletonT`. It also keeps the data of every animation that has been shown.
//
// A question that fits no cell gets the neutral answer, without a message. The references that
// are returned live as long as the manager.
class EditorDataManager : public SystemVariates {
public:
    // How the editor writes a column. It has a second kind of pairs, 3, and two more of short
    // numbers, 5 and 6, which are the same to the game.
    enum BaseDataElementType { Text = 0, Integer = 1, Pair = 2, Short = 4, Nothing = -1 };

    // Replaces what was read before.
    void initGameDataWithFile(const std::string& path);

    // The number of rows.
    int getDataCountByType(int sheet) const;

    // `getValue<int>` reads whole numbers of either size; else 0.
    template <class Number>
    Number getValue(int sheet, int row, int column) const;
    // `getString<std::string>`; else an empty text.
    template <class String>
    const String& getString(int sheet, int row, int column) const;
    // `getVector<int>` reads both numbers of a pair; else none.
    template <class Number>
    const std::vector<Number>& getVector(int sheet, int row, int column) const;

    // -1 where there is no such row, or no such link.
    int getLinkDataCount(int sheet, int row) const;
    // The sheet and the row that the link points to, and the two numbers that go with it.
    int getLinkDataType(int sheet, int row, int link) const {
        return linkNumber(sheet, row, link, &Link::type);
    }
    int getLinkDataIndex(int sheet, int row, int link) const {
        return linkNumber(sheet, row, link, &Link::index);
    }
    int getLinkDataValue1(int sheet, int row, int link) const {
        return linkNumber(sheet, row, link, &Link::value1);
    }
    int getLinkDataValue2(int sheet, int row, int link) const {
        return linkNumber(sheet, row, link, &Link::value2);
    }

    // --- animations, by their names or their numbers in the scene data. Null when the files are
    // missing or damaged.

    std::shared_ptr<const AnimationData> getAnimationDataBy(int animation);
    std::shared_ptr<const AnimationData> getAnimationDataBy(const std::string& name);
    std::shared_ptr<const SpineAnimationData> getSpineAnimationDataBy(int animation);
    std::shared_ptr<const SpineAnimationData> getSpineAnimationDataBy(const std::string& name);
    // In seconds; -1 when there is no such skeleton or action.
    float getSpineAnimationDurationBy(int animation, int action);

private:
    struct Link {
        int16_t type, index, value1, value2;
    };
    struct Row {
        std::vector<uint16_t> cells;  // for each column, where its value lies in the pool
        std::vector<Link> links;
    };
    struct GameDataType {
        std::string name;
        std::vector<BaseDataElementType> columns;
    };
    struct Sheet : GameDataType {
        std::vector<Row> rows;
    };
    class Reader;

    const Row* findRow(int sheet, int row) const;
    // The place of the value; null when there is no such cell or its column is of another type.
    const uint16_t* findCell(int sheet, int row, int column, BaseDataElementType type) const;
    int linkNumber(int sheet, int row, int link, int16_t Link::*number) const;

    std::vector<Sheet> sheets_;
    // Every different value of the workbook once.
    std::vector<int> integers_;
    std::vector<std::string> texts_;
    std::vector<std::vector<int>> pairs_;

    std::unordered_map<std::string, std::shared_ptr<const AnimationData>> clips_;
    std::unordered_map<std::string, std::shared_ptr<const SpineAnimationData>> skeletons_;
};

template <>
int EditorDataManager::getValue(int sheet, int row, int column) const;
template <>
const std::string& EditorDataManager::getString(int sheet, int row, int column) const;
template <>
const std::vector<int>& EditorDataManager::getVector(int sheet, int row, int column) const;

}  // namespace cc
