/*
 * Finds contradictions in the finished sheets and notes each in Problems with the place it came
 * from; the sheets themselves stay as they are. checkSheet looks first at the number of rows, then
 * at the rules of the columns, and last runs the check that kChecks holds for that file name.
 * checkSales and checkChests compare several sheets, so they need all of them filled. A problem
 * does not end the checks, so later ones have to bear a sheet with too few rows. Many checks read
 * cells by number, so a new order of a form's columns has to be followed here.
 */
#include "tools/assetc/tables/SheetChecks.h"

#include <algorithm>
#include <cstring>

#include "core/Constants.h"
#include "data/RDAirIDData.h"
#include "data/RDGoodsData.h"
#include "data/RDStarRewardData.h"

namespace assetc {

namespace {

using Sheet = Workbook::Sheet;
using Row = Workbook::Row;

// All stars of all levels together; no demand for stars may lie above it.
constexpr int kMostStars = zok::kStarsPerLevel * zok::kLastLevel;

// A TextNumber column keeps its digits in the text, so they are converted here; atoi makes 0 of an
// empty text, which then fails AboveZero. Other columns have their number in first.
int numberIn(const Row& row, const ColumnForm& column, size_t index) {
    return column.meaning == Meaning::TextNumber ? std::atoi(row.cells[index].text.c_str())
                                                 : row.cells[index].first;
}

// Counts separators of both kinds and adds one, so the groups do not matter: "100/200\5/10" has
// three and gives 4. An empty text gives 1, not 0.
int listSize(const std::string& text) {
    return 1 + static_cast<int>(std::count_if(text.begin(), text.end(),
                                              [](char c) { return c == '/' || c == '\\'; }));
}

// Goes over the column once and keeps a sum and the number of the row before. As last begins at
// -1, a Rising column may begin with 0; equal neighbours are refused.
void checkColumn(const Sheet& sheet, size_t index, Problems& problems) {
    const ColumnForm& column = sheet.form->columns[index];
    const std::string name = "\"" + std::string(column.name) + "\"";
    int sum = 0, last = -1;
    for (const Row& row : sheet.rows) {
        const int number = numberIn(row, column, index);
        const std::string& text = row.cells[index].text;
        sum += number;
        if (column.rule == Rule::Rising && number <= last) {
            problems.add(row.place, name + " must be greater than in the row before");
        }
        if (column.rule == Rule::AboveZero && number <= 0) {
            problems.add(row.place, name + " must be above 0");
        }
        // Counting the percent signs as well refuses "%d of %d" and also "%d%%".
        if (column.rule == Rule::OneNumber && (text.find("%d") == std::string::npos ||
                                               std::count(text.begin(), text.end(), '%') != 1)) {
            problems.add(row.place, name + " must have exactly one %d");
        }
        last = number;
    }
    // The sum is known only after the last row and belongs to no single one, so the problem gets
    // the place of the sheet. Weights of 50, 30 and 10 are reported as 90.
    if (column.rule == Rule::AddsTo100 && sum != 100) {
        problems.add(sheet.source->place(),
                     name + " adds to " + std::to_string(sum) + " instead of 100");
    }
}

// Boxes and the battle pass hand out the goods up to the emoji; the others are only shown.
void checkGranted(const Row& row, Problems& problems) {
    // Compares row numbers, so goods that are granted must stand in their sheet before those that
    // are only shown. The emoji itself is still allowed.
    const auto isOnlyShown = [](const Workbook::Link& link) { return link.row > zok::kEmojiGoods; };
    if (std::any_of(row.links.begin(), row.links.end(), isOnlyShown)) {
        problems.add(row.place, "has goods that the game only shows and never grants");
    }
}

// What a boss drops is drawn from a range.
void checkBosses(const Sheet& sheet, Problems& problems) {
    // Equal numbers are refused too, because a range from 5 to below 5 leaves nothing to draw.
    for (const Row& row : sheet.rows) {
        if (row.cells[11].first <= row.cells[10].first) {
            problems.add(row.place, "\"below cores\" must be greater than \"least cores\"");
        }
    }
}

// The game and the pictures know a row by its number, whatever stands in it.
void checkOrder(const Sheet& sheet, const char* column, const std::string& prefix,
                Problems& problems) {
    // Compares the words of the source with the position of the row. An empty field is accepted
    // but still uses up its number, so after "plane-0" and an empty field the third row must be
    // "plane-2".
    if (!sheet.source) return;
    int number = 0;
    for (const Table::Row& row : sheet.source->rows()) {
        const std::string expected = prefix + std::to_string(number++), &found = row[column];
        if (found.empty() || found == expected) continue;
        problems.add(row.place(), "\"" + found + "\" stands in the place of \"" + expected + "\"");
    }
}

// Every upgrade has its price, and its caps by the player's progress: without one it is never
// allowed.
void checkPlanes(const Sheet& sheet, Problems& problems) {
    // Pairs of a cell's number and the fewest entries its list may have; more are accepted. The
    // entries of all groups count together.
    constexpr struct {
        int column, least;
    } kLists[] = {{6, 9}, {8, 10}, {10, 20}, {11, 10}, {12, 10}};
    constexpr int kStars = 2, kPriceKind = 3, kFragment = 13;
    constexpr int kDebris = 3;
    checkOrder(sheet, "id", "plane-", problems);
    for (size_t plane = 0; plane < sheet.rows.size(); ++plane) {
        const Row& row = sheet.rows[plane];
        for (const auto& list : kLists) {
            // The unlisted plane is spared the length of the lists here and the limit of stars
            // below; the other checks hold for it too.
            if (plane != zok::kUnlistedPlane &&
                listSize(row.cells[list.column].text) < list.least) {
                problems.add(row.place, "\"" + std::string(sheet.form->columns[list.column].name) +
                                            "\" needs " + std::to_string(list.least) + " numbers");
            }
        }
        // The cell before each list of amounts holds the kinds of money, one for each group.
        // "100/200\5/10" has two groups and so needs two kinds, like "0/1".
        for (const int costs : {6, 8, 10}) {
            const std::string& amounts = row.cells[costs].text;
            if (parts(amounts, '\\').size() != parts(row.cells[costs - 1].text, '/').size()) {
                problems.add(row.place, "\"" + std::string(sheet.form->columns[costs].name) +
                                            "\" needs a money for each of its groups");
            }
        }
        // The links of a plane lead to its caps, where row 0 is for fire and row 1 for power. One
        // link to each is enough.
        for (const int cap : {0, 1}) {
            const auto caps = [cap](const Workbook::Link& link) { return link.row == cap; };
            if (std::none_of(row.links.begin(), row.links.end(), caps)) {
                problems.add(row.place, cap == 0 ? "the plane has no cap for fire"
                                                 : "the plane has no cap for power");
            }
        }
        if (row.cells[kStars].first % 3 != 0) {
            problems.add(row.place,
                         "\"stars\" must be a multiple of 3, because stars come in threes");
        }
        if (plane != zok::kUnlistedPlane && row.cells[kStars].first > kMostStars) {
            problems.add(row.place, "the plane is never for sale: " + std::to_string(kMostStars) +
                                        " stars are the most");
        }
        if (!zok::isTitan(static_cast<int>(plane)) && row.cells[kPriceKind].first == kDebris) {
            problems.add(row.place,
                         "the hangar can show a price in debris for the planes 9 and 12 alone");
        }
        // Of the first nine planes every third one belongs to a fragment, whose number is the
        // plane's divided by 3: plane 6 needs a 2 in that cell.
        if (plane % 3 == 0 && plane < 9 &&
            row.cells[kFragment].first != static_cast<int>(plane) / 3) {
            problems.add(row.place, "the planes 0, 3 and 6 stand for the fragments 0, 1 and 2");
        }
    }
}

// Looks in the game's table of grants, not in the sheet of star rewards. The kind has to match as
// well, because which numbers planes or props in other grants.
bool isStarReward(int wingman) {
    return std::any_of(std::begin(zok::kStarGrants), std::end(zok::kStarGrants),
                       [=](const zok::StarGrant& grant) {
                           return grant.kind == zok::StarGrant::Wingman && grant.which == wingman;
                       });
}

void checkWingmen(const Sheet& sheet, Problems& problems) {
    checkOrder(sheet, "id", "wingman-", problems);
    for (size_t wingman = 0; wingman < sheet.rows.size(); ++wingman) {
        const Row& row = sheet.rows[wingman];
        // Both lists need exactly ten entries, while those of the planes may be longer. The
        // unlisted wingman must have them too; he is exempt only from the question whether he can
        // be won.
        if (listSize(row.cells[3].text) != 10 || listSize(row.cells[4].text) != 10) {
            problems.add(row.place, "\"pieces\" and \"coins\" need 10 numbers each");
        }
        if (wingman != zok::kUnlistedWingman && !isStarReward(static_cast<int>(wingman))) {
            problems.add(row.place,
                         "nobody can win this wingman: no star reward in "
                         "RDStarRewardData.cpp brings him");
        }
    }
}

// A draw of 0 takes the first row whatever its weight.
void checkWingmanBox(const Sheet& sheet, Problems& problems) {
    // Only row 0 is looked at; later rows may have a weight of 0. An empty sheet can get here,
    // because a wrong number of rows is reported without ending the checks.
    for (const int column : {3, 5, 6}) {
        if (!sheet.rows.empty() && sheet.rows[0].cells[column].first < 1) {
            problems.add(sheet.rows[0].place,
                         "the first prize needs a weight in all three columns");
        }
    }
}

void checkBulletPictures(const Sheet& sheet, Problems& problems) {
    for (const Row& row : sheet.rows) {
        // Cell 9 holds 1 for a bullet that circles, and cell 12 its radius; for other bullets the
        // radius is not looked at.
        if (row.cells[9].first == 1 && row.cells[12].first <= 0) {
            problems.add(row.place, "a bullet that circles needs a radius");
        }
    }
}

void checkEmojis(const Sheet& sheet, Problems& problems) {
    // A 1 in cell 1 means open from the start. As all_of is true for no rows, an empty sheet is
    // reported as well.
    const auto open = [](const Row& row) { return row.cells[1].first == 1; };
    if (std::all_of(sheet.rows.begin(), sheet.rows.end(), open)) {
        problems.add(sheet.source->place(), "at least one emoji must be locked at the start");
    }
}

// The boxes share the numbers of waves among them, from 1 up.
void checkBoxes(const Sheet& sheet, Problems& problems) {
    // The first wave that the next box must take. After a box with "1/5" it is 6, so "7/10" leaves
    // a gap and "5/10" overlaps, and both are reported.
    int next = 1;
    for (const Row& row : sheet.rows) {
        const std::vector<std::string> range = parts(row.cells[4].text, '/');
        int low = 0, high = 0;
        // The number of parts is tested first, since the later conditions read both of them. A box
        // for a single wave, like "6/6", is accepted.
        if (range.size() != 2 || !readNumber(range[0], low) || !readNumber(range[1], high) ||
            low != next || high < low) {
            problems.add(row.place,
                         "\"waves\" must be a range that begins with " + std::to_string(next));
        }
        next = high + 1;
        if (row.links.empty()) problems.add(row.place, "the box is empty");
        // Goods without a "*" keep the amount 0 that makeLinks gives them, so a forgotten amount
        // shows up here.
        const auto isNone = [](const Workbook::Link& link) { return link.value1 <= 0; };
        if (std::any_of(row.links.begin(), row.links.end(), isNone)) {
            problems.add(row.place, "\"contents\" need amounts, like \"coins*500\"");
        }
        checkGranted(row, problems);
    }
}

void checkBattlePass(const Sheet& sheet, Problems& problems) {
    for (size_t i = 0; i < sheet.rows.size(); ++i) {
        const Row& row = sheet.rows[i];
        // Workbook::makeLinks puts the number of the group into value2, so "coins*500 | jewels*3"
        // gives 1 and 2. Without the bar both goods get 1 and are refused.
        if (row.links.size() != 2 || row.links[0].value2 != 1 || row.links[1].value2 != 2) {
            problems.add(row.place, "\"goods\" must be two, with a \"|\" between them");
        } else if (i == 2 && row.links[1].row != zok::kEmojiGoods) {
            // Rows count from 0, so this is the third one. The test stands in the else branch
            // because it needs the second link to exist.
            problems.add(row.place, "the second reward of this row is the next emoji");
        }
        checkGranted(row, problems);
    }
}

// Looks at the last row alone, so it speaks for the whole column only where the numbers rise. An
// empty sheet has no last row and passes.
void checkGreatest(const Sheet& sheet, int column, int least, const std::string& sentence,
                   Problems& problems) {
    if (!sheet.rows.empty() && sheet.rows.back().cells[column].first < least) {
        problems.add(sheet.rows.back().place, sentence);
    }
}

void checkLive(const Sheet& sheet, Problems& problems) {
    checkGreatest(sheet, 0, 30, "the last row must reach 30, the waves of a match", problems);
}

// Gives the name that the "goods" column must have for a grant. The kind decides what which means:
// a 1 is "frost-fragment" for Fragments and "full-fire" for a Prop.
std::string goodsOf(const zok::StarGrant& grant) {
    // The position of a name in these two lists is the number in which, so they must keep their
    // order.
    constexpr const char* kFragments[] = {"ember-fragment", "frost-fragment", "void-fragment"};
    constexpr const char* kProps[] = {"fire", "full-fire", "life", "bomb", "shield"};
    switch (grant.kind) {
        case zok::StarGrant::Planes1And2:
            return "new-plane-1";
        case zok::StarGrant::Plane:
            return "new-plane-" + std::to_string(grant.which);
        case zok::StarGrant::Wingman:
            return "new-wingman-" + std::to_string(grant.which);
        case zok::StarGrant::Fragments:
            return kFragments[grant.which];
        case zok::StarGrant::Debris:
            return "debris";
        case zok::StarGrant::Prop:
            return kProps[grant.which];
        case zok::StarGrant::Jewels:
            return "jewels";
        case zok::StarGrant::Coins:
            return "coins";
    }
    return "";
}

// Pairs the rows with the grants by position. The shorter list sets the end, so a sheet of the
// wrong length does not lead past either.
void checkStarRewards(const Sheet& sheet, Problems& problems) {
    constexpr size_t kCount = 3;
    const std::vector<Table::Row>& sources = sheet.source->rows();
    const size_t count = std::min(sources.size(), std::size(zok::kStarGrants));
    for (size_t reward = 0; reward < count; ++reward) {
        const zok::StarGrant& grant = zok::kStarGrants[reward];
        const Place& place = sources[reward].place();
        if (sources[reward]["goods"] != goodsOf(grant)) {
            problems.add(place, "this row grants \"" + goodsOf(grant) +
                                    "\", as RDStarRewardData.cpp says, and shows other \"goods\"");
        }
        // Takes what follows the last slash, so "goods/coins" gives "coins". Without a slash rfind
        // returns npos, and adding 1 wraps to 0, which keeps the whole name.
        const std::string& picture = sources[reward]["picture"];
        const std::string shown = picture.substr(picture.rfind('/') + 1);
        // A picture may go without the "new-" of its goods: "plane-3" fits "new-plane-3". An empty
        // field is not compared.
        if (!shown.empty() && shown != goodsOf(grant) && "new-" + shown != goodsOf(grant)) {
            problems.add(place, "this row grants \"" + goodsOf(grant) +
                                    "\" and shows the \"picture\" of something else");
        }
        // For props the sheet repeats an amount that is fixed in the code, so the two must agree.
        if (grant.kind == zok::StarGrant::Prop &&
            sheet.rows[reward].cells[kCount].first != zok::kPropsInAReward) {
            problems.add(place, "a reward of props grants " + std::to_string(zok::kPropsInAReward));
        }
    }
    checkGreatest(
        sheet, 0, kMostStars,
        "the last reward must need as many stars as there are: " + std::to_string(kMostStars),
        problems);
}

void checkShopBox(const Sheet& sheet, Problems& problems) {
    for (const Row& row : sheet.rows) {
        // The weight is kept as text, and an empty one counts as 0 and is refused. Each row is
        // tested by itself; a good sum is not enough.
        if (std::atoi(row.cells[2].text.c_str()) <= 0) {
            problems.add(row.place, "\"weight\" must be above 0, or a draw of several never ends");
        }
    }
}

// Adds up givesPlane over each pair of plane and grant, so a grant of two planes counts twice. The
// result is the number of different planes only while no two grants give the same one.
int countPlanesFromStars() {
    int planes = 0;
    for (int plane = 0; plane < zok::kPlaneCount; ++plane) {
        for (const zok::StarGrant& grant : zok::kStarGrants) planes += grant.givesPlane(plane);
    }
    return planes;
}

// Nobody can pass a level that does not exist, or own a plane that is not given away.
void checkAchievements(const Sheet& sheet, Problems& problems) {
    // Also the number of the cell with the last target, because the targets stand in the cells
    // from 1 on.
    constexpr int kLastTarget = zok::kAchievementLevels;
    // goal is the number of a row, and most the highest count that can be reached for it. Goals
    // that are not listed have no limit here.
    const struct {
        size_t goal;
        int most;
    } kEnds[] = {
        {0, zok::kLastLevel},    {1, zok::kLastLevel},         {2, zok::kLastLevel},
        {3, kMostStars},         {4, countPlanesFromStars()},  {8, zok::kBossCount},
        {9, zok::kBossCount},    {10, zok::kBossCount},        {16, zok::kSignInDays},
        {17, zok::kMergeLevels}, {20, zok::kWingmanCount - 1}, {21, zok::kWingmanCount - 1},
    };
    // kEnds finds its goals by row number alone, so the order must hold for the limits to meet the
    // right ones. With an empty prefix the fields are plain "0", "1", "2".
    checkOrder(sheet, "number", "", problems);
    for (const Row& row : sheet.rows) {
        // Begins with the second target, since the first has none before it. Targets of 10, 20 and
        // 20 are reported at the third.
        for (int target = 2; target <= kLastTarget; ++target) {
            if (row.cells[target].first > row.cells[target - 1].first) continue;
            problems.add(row.place, "\"target " + std::to_string(target) +
                                        "\" must be greater than the one before");
        }
    }
    for (const auto& end : kEnds) {
        if (end.goal >= sheet.rows.size()) continue;
        const Row& row = sheet.rows[end.goal];
        // Testing the last target is enough, because the loop above wants the targets to rise.
        if (row.cells[kLastTarget].first > end.most) {
            problems.add(row.place, "\"target 6\" can never be reached: " +
                                        std::to_string(end.most) + " is the most");
        }
    }
}

// A check is found by the file name of its form. A sheet that is not listed gets only the general
// checks, so a file renamed in its form must be renamed here too.
constexpr struct {
    const char* file;
    void (*check)(const Sheet&, Problems&);
} kChecks[] = {
    {"planes", checkPlanes},          {"wingmen", checkWingmen},
    {"wingman-box", checkWingmanBox}, {"bullet-pictures", checkBulletPictures},
    {"live-waves", checkLive},        {"emojis", checkEmojis},
    {"endless-boxes", checkBoxes},    {"battle-pass", checkBattlePass},
    {"shop-box", checkShopBox},       {"star-rewards", checkStarRewards},
    {"bosses", checkBosses},          {"achievements", checkAchievements},
};

}  // namespace

void checkSheet(const Sheet& sheet, Problems& problems) {
    if (!sheet.source) return;
    // Counts the finished rows, so the row that Workbook adds for the victory falls under the
    // limits of the form.
    const int count = static_cast<int>(sheet.rows.size());
    if (count < sheet.form->least || count > sheet.form->most) {
        const std::string least = std::to_string(sheet.form->least);
        // With limits of 5 and 9, a sheet of 3 rows is told "at least 5" and one of 12 "at most
        // 9"; equal limits name the one number that fits.
        const std::string wanted =
            sheet.form->least == sheet.form->most ? least + ", as many as the code has"
            : count < sheet.form->least           ? "at least " + least
                                                  : "at most " + std::to_string(sheet.form->most);
        problems.add(sheet.source->place(),
                     "the sheet has " + std::to_string(count) + " rows and needs " + wanted);
    }
    for (size_t column = 0; column < sheet.form->columns.size(); ++column) {
        if (sheet.form->columns[column].rule != Rule::None) checkColumn(sheet, column, problems);
    }
    for (const auto& entry : kChecks) {
        if (std::strcmp(entry.file, sheet.form->file) == 0) entry.check(sheet, problems);
    }
}

void checkSales(const std::vector<Sheet>& sheets, Problems& problems) {
    constexpr int kStarsBefore = 9;  // three levels
    constexpr size_t kStars = 2;
    // Returns a reference, so a missing sheet needs an empty list that outlives the call, hence
    // the static one. The loop below then has nothing to compare.
    const auto find = [&](const char* file) -> const std::vector<Row>& {
        static const std::vector<Row> none;
        const auto found = std::find_if(sheets.begin(), sheets.end(), [=](const Sheet& sheet) {
            return std::strcmp(sheet.form->file, file) == 0;
        });
        return found == sheets.end() ? none : found->rows;
    };
    const std::vector<Row>& planes = find("planes");
    const std::vector<Row>& rewards = find("star-rewards");
    const size_t count = std::min(rewards.size(), std::size(zok::kStarGrants));
    for (size_t reward = 0; reward < count; ++reward) {
        const zok::StarGrant& grant = zok::kStarGrants[reward];
        // The plane's number is tested against the sheet before it serves as an index, as the
        // sheet may have too few rows.
        if (grant.kind != zok::StarGrant::Plane || size_t(grant.which) >= planes.size()) continue;
        const Row& plane = planes[size_t(grant.which)];
        const int given = rewards[reward].cells[0].first;
        // A plane that is given away at 30 stars must be for sale at 21 or fewer; 22 is reported.
        if (plane.cells[kStars].first > given - kStarsBefore) {
            problems.add(plane.place, "the plane must be for sale " + std::to_string(kStarsBefore) +
                                          " stars before " + std::to_string(given) +
                                          " stars give it away");
        }
    }
}

void checkChests(const std::vector<Sheet>& sheets, Problems& problems) {
    constexpr size_t kWeight = 2;
    for (const Sheet& sheet : sheets) {
        const std::string file = sheet.form->file;
        if (file != "chest-second" && file != "chest-third") continue;
        for (const Row& row : sheet.rows) {
            int sum = 0;
            for (const Cell& cell : row.cells) {
                // A cell is a pair here: the number of the sheet with the reward, and the row in
                // it. A negative sheet stands for no reward and adds nothing.
                if (cell.first < 0) continue;
                const std::vector<Row>& rewards = sheets[cell.first].rows;
                if (static_cast<size_t>(cell.second) < rewards.size()) {
                    sum += rewards[cell.second].cells[kWeight].first;
                }
            }
            // Less than 100 is accepted: 40 and 30 pass, while 60 and 50 would need 110 results
            // from a draw that has 100.
            if (sum > 100) {
                problems.add(row.place, "the weights of the rewards add to " + std::to_string(sum) +
                                            ", 100 is the most");
            }
        }
    }
}

}  // namespace assetc
