/*
 * Turns one field of a source row into a cell of an output table: a text, a number or a pair of
 * numbers. The meaning of the column decides which, and make() passes the field on to text(),
 * number() or pair(), which look up names and check the writing. make() first stores the column,
 * the row and the field in members that these helpers share, so they work on the latest call.
 * Wrong fields are reported as problems, and a cell is made all the same.
 */
#include "tools/assetc/tables/Cells.h"

#include <algorithm>

#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/weapons/Weapons.h"

namespace assetc {

namespace {

constexpr const char* kClosingWave = "victory";

std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : "/") + std::to_string(number);
    return text;
}

// Without all its actions a plane would lose its picture and its boxes in a bank.
int findPlaneLook(Workshop& workshop, const std::string& animation, int plane, const Place& place) {
    const size_t actions = listActions(workshop.names, animation).size();
    // An animation without any actions is not reported here.
    if (actions > 0 && actions < kPlaneActions) {
        workshop.problems.add(place, "\"" + animation + "\" lacks the 8 actions of a plane");
    }
    const std::vector<std::string> glows = listActions(workshop.names, "effecting");
    const size_t glow = 2 * static_cast<size_t>(plane);
    // The glows lie in pairs in the order of the planes: plane 3 needs the actions 6 and 7, so at
    // least 8 in all. The size is tested first, which keeps the indices in range.
    if (glows.size() < glow + 2 || glows[glow + 1] != glows[glow] + "-ends") {
        workshop.problems.add(place,
                              "\"effecting\" lacks the two actions of this plane's glow, like "
                              "\"heron\" and then \"heron-ends\"");
    }
    return workshop.names.find("animation", animation, place);
}

bool isDecimal(const std::string& text) {
    double value = 0;
    return readAll(text, value);
}

}  // namespace

// Relies on the order of the enum: texts up to TextUnused, then numbers up to NumberUnused, then
// pairs. A new meaning must stand in the range of its kind.
CellKind kindOf(Meaning meaning) {
    if (meaning <= Meaning::TextUnused) return CellKind::Text;
    return meaning <= Meaning::NumberUnused ? CellKind::Number : CellKind::Pair;
}

Cell CellMaker::make(const ColumnForm& form, const Table::Row& source,
                     const std::vector<Cell>& before, int rowNumber) {
    form_ = &form;
    source_ = &source;
    field_ = source[form.name];
    switch (kindOf(form.meaning)) {
        case CellKind::Text:
            return {text(), 0, 0};
        case CellKind::Number:
            return {"", number(rowNumber), 0};
        case CellKind::Pair:
            return pair(before);
    }
    return {};
}

std::string CellMaker::text() {
    switch (form_->meaning) {
        case Meaning::TextBullet:
            checkBullet();
            return field_;
        case Meaning::TextNumber:
            if (field_.empty()) return "0";
            if (!isDecimal(field_)) wrong("is no number");
            return field_;
        case Meaning::TextNumbers:
            return numbers();
        case Meaning::TextChoices:
            return choices();
        case Meaning::TextWaves:
        case Meaning::TextStages:
        case Meaning::TextBattle:
        case Meaning::TextLevel:
            return waves();
        default:
            return field_;
    }
}

int CellMaker::number(int rowNumber) {
    switch (form_->meaning) {
        case Meaning::Choice:
            return choice(field_);
        case Meaning::PlaneLook:
            return findPlaneLook(workshop_, field_, rowNumber, source_->place());
        case Meaning::Machine:
            return workshop_.names.find("AI machine", field_, source_->place());
        case Meaning::PlaneGroup:
            // The field is not read. Each row owns kPlaneLevels groups in a row, and this is the
            // first of them, so the order of the source rows decides the numbers.
            return kPlaneLevels * rowNumber;
        case Meaning::WingmanGroup:
            return kFirstWingmanGroup + kWingmanLevels * rowNumber;
        case Meaning::NumberUnused:
            return 0;
        default:
            return source_->number(form_->name, 0, workshop_.problems);
    }
}

Cell CellMaker::pair(const std::vector<Cell>& before) {
    // Repeats the cell made just before in this row, so such a column can never be the first.
    if (form_->meaning == Meaning::SamePicture) return before.back();
    if (form_->meaning == Meaning::PairUnused || field_ == "-") return {"", -1, -1};
    if (form_->meaning == Meaning::Row) {
        // The detail names the kind of row that is meant: its sheet comes first, then the number
        // of the row in it.
        return {"", sheetOf_(form_->detail),
                workshop_.names.find(form_->detail, field_, source_->place())};
    }
    const PictureNumbers picture = findPicture(workshop_.names, field_, source_->place());
    return {"", picture.animation, picture.action};
}

// An empty list would read as the single number 0.
std::string CellMaker::numbers() {
    if (field_.empty()) wrong("is empty");
    // Groups are parted by "\" and the numbers in them by "/", as in "1/2\3/4". The field is only
    // checked and goes out as it was written.
    for (const std::string& group : parts(field_, '\\')) {
        for (const std::string& number : parts(group, '/')) {
            if (!isDecimal(number)) wrong("has something else than numbers");
        }
    }
    return field_;
}

std::string CellMaker::choices() {
    std::vector<int> numbers;
    // With the detail "1 coins jewels", "coins/jewels" becomes "1/2".
    for (const std::string& word : parts(field_, '/')) numbers.push_back(choice(word));
    if (numbers.empty()) wrong("is empty");
    return joined(numbers);
}

std::string CellMaker::waves() {
    // Looking up the list also makes its rows in the table of waves, even if the field is then
    // found wrong.
    std::vector<int> rows = waves_.rows(field_, source_->place());
    const std::vector<std::string> names = parts(field_, '/');
    if (std::count(names.begin(), names.end(), kClosingWave) > 0) {
        wrong("has the closing wave, which ends a run and is added where it belongs");
    }
    if (form_->meaning != Meaning::TextLevel && field_.find('@') != std::string::npos) {
        wrong("has a strength, which counts in levels only");
    }
    const bool closes =
        form_->meaning == Meaning::TextBattle || form_->meaning == Meaning::TextLevel;
    // If the list gives the rows 4 and 7 and the closing wave has row 12, a battle or level gets
    // "4/7/12", while other columns get "4/7".
    return joined(rows) + (closes ? "/" + closingWave(source_->place()).text : "");
}

Cell CellMaker::closingWave(const Place& place) {
    return {joined(waves_.rows(kClosingWave, place)), 0, 0};
}

// "bullets/orb_01.png" with three frames wants 02 and 03 too. A bullet shows the sprite frame, a
// missile the picture file.
void CellMaker::checkBullet() {
    const size_t number = field_.find("_01.");
    // The "_" before the "01" must be the first in the whole name, so neither the folder nor the
    // prefix may have one.
    if (number == std::string::npos || field_.find('_') != number) {
        workshop_.problems.add(source_->place(), "a bullet's picture is named \"PREFIX_01.png\"");
        return;
    }
    // A missing count or one below 1 still checks the first picture.
    const int frames = std::max(1, source_->number("frames", 0, workshop_.problems));
    for (int frame = 1; frame <= frames; ++frame) {
        std::string name = field_;
        // Replaces the two digits behind the "_", so frame 2 is "_02." and frame 10 is "_10.".
        name.replace(number + 1, 2, (frame < 10 ? "0" : "") + std::to_string(frame));
        const Picture* picture = workshop_.drawings.find(name);
        if (!picture || !picture->isFrame() || !picture->isFile()) {
            workshop_.problems.add(source_->place(), "there is no picture \"" + name +
                                                         "\" that is both a frame and a file");
        }
    }
}

// With the detail "1 coins jewels", "jewels" is 2.
int CellMaker::choice(const std::string& word) {
    const std::vector<std::string> words = parts(form_->detail, ' ');
    // The search skips the leading number, which is no choice itself.
    const auto found = std::find(words.begin() + 1, words.end(), word);
    if (found == words.end()) {
        wrong("knows no \"" + word + "\"");
        return 0;
    }
    // The first word stands at index 1 and must give the leading number itself, hence the 1 taken
    // off: "jewels" at index 2 gives 1 + 2 - 1 = 2.
    return std::atoi(words[0].c_str()) + static_cast<int>(found - words.begin()) - 1;
}

void CellMaker::wrong(const std::string& what) {
    workshop_.problems.add(source_->place(),
                           "\"" + std::string(form_->name) + "\" " + what + ": \"" + field_ + "\"");
}

}  // namespace assetc
