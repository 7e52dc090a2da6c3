/*
 * Turns workbook cells into lists, pictures, numbers and links for the design tables.
 */
#include "data/SheetRow.h"

#include "zokCore/component/Tools.h"

namespace zok {

std::vector<int> toIntegers(const std::string& text) {
    return cc::Tools::toInts(cc::Tools::split(text, "/"));
}

cc::AnimationID toPicture(const std::vector<int>& pair) {
    cc::AnimationID picture;
    // Other counts leave the picture as its constructor made it.
    if (pair.size() == 2) {
        picture.animationId = pair[0];
        picture.actionId = pair[1];
    }
    return picture;
}

int SheetRow::numberInText(int column) const {
    return cc::Tools::toInt(text(column));
}

std::vector<SheetRow::Link> SheetRow::linksTo(int sheet) const {
    std::vector<Link> links;
    for (int i = 0; i < book_.getLinkDataCount(sheet_, row_); ++i) {
        // `i` counts the links to all sheets, so a link's place in the result can be lower than
        // its place in the row.
        if (book_.getLinkDataType(sheet_, row_, i) != sheet) continue;
        links.push_back({book_.getLinkDataIndex(sheet_, row_, i),
                         book_.getLinkDataValue1(sheet_, row_, i),
                         book_.getLinkDataValue2(sheet_, row_, i)});
    }
    return links;
}

std::vector<int> SheetRow::firstLink() const {
    // Link 0 is read below, so there must be at least one.
    if (book_.getLinkDataCount(sheet_, row_) < 1) return {};
    return {book_.getLinkDataType(sheet_, row_, 0), book_.getLinkDataIndex(sheet_, row_, 0)};
}

}  // namespace zok
