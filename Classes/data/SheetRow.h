#pragma once

#include <string>
#include <vector>

#include "zokCore/component/SingletonT.h"
#include "zokCore/component/baseAniplayer/AnimationID.h"
#include "zokCore/component/editorData/EditorDataManager.h"

namespace zok {

// The sheet that names and pictures everything that can be won or bought.
constexpr int kGoodsSheet = 46;

// The whole numbers of a text like "12/15/18". An empty text holds one, 0.
std::vector<int> toIntegers(const std::string& text);

// Two numbers are a picture, everything else is none.
cc::AnimationID toPicture(const std::vector<int>& pair);

// One row of the workbook, as the design tables read it. What a cell does not hold is 0 or empty.
class SheetRow {
public:
    SheetRow(int sheet, int row) : sheet_(sheet), row_(row) {}

    int position() const { return row_; }
    int number(int column) const { return book_.getValue<int>(sheet_, row_, column); }
    const std::string& text(int column) const {
        return book_.getString<std::string>(sheet_, row_, column);
    }
    const std::vector<int>& pair(int column) const {
        return book_.getVector<int>(sheet_, row_, column);
    }
    // A number that the sheet holds as a text.
    int numberInText(int column) const;
    std::vector<int> numbers(int column) const { return toIntegers(text(column)); }
    cc::AnimationID picture(int column) const { return toPicture(pair(column)); }
    // The row that a pair (sheet, row) points to; -1 for anything but a pair.
    int target(int column) const { return pair(column).size() == 2 ? pair(column)[1] : -1; }

    struct Link {
        int row, value1, value2;
    };
    // The links that point to one sheet, in their order.
    std::vector<Link> linksTo(int sheet) const;
    // The sheet and the row that the first link of all points to; empty without links.
    std::vector<int> firstLink() const;

private:
    const cc::EditorDataManager& book_ = the<cc::EditorDataManager>();
    int sheet_;
    int row_;
};

}  // namespace zok
