/*
 * Turns comma-separated text into rows with a state machine that sees one character at a time.
 * Parse feeds each character to a Reader, which looks up the action and the next state in kSteps,
 * gathers characters into a field and fields into a row, and appends finished rows straight to the
 * table's own list. A fault found on the way stops the machine, and the rest of the text is passed
 * over. The end of the text must be told to the Reader, as a last row may lack its line feed.
 */
#include "core/Csv.h"

#include <stdexcept>

#include "engine/service/Files.h"

namespace zok {

namespace {

// The values index kSteps: a state picks the row and a Sign the column, so the orders must match.
// Stopped comes last because it has no row there.
enum State { RowStart, Plain, Quoted, QuoteSeen, AfterComma, AfterReturn, Stopped };
enum Sign { Comma, Quote, Return, LineFeed, Other };
enum Action { Skip, Append, EndField, EndRow, BlankLine, BadQuote, LoneReturn };

struct Step {
    Action action;
    State next;
};

// What each character does, by the state that it comes in.
// clang-format off
constexpr Step kSteps[][5] = {
    // Comma                  Quote                   Return                   LineFeed               Other
    {{EndField, AfterComma},  {Skip, Quoted},         {BlankLine, Stopped},    {BlankLine, Stopped},  {Append, Plain}},
    {{EndField, AfterComma},  {Append, Plain},        {EndField, AfterReturn}, {Append, Plain},       {Append, Plain}},
    {{Append, Quoted},        {Skip, QuoteSeen},      {Append, Quoted},        {Append, Quoted},      {Append, Quoted}},
    {{EndField, AfterComma},  {Append, Quoted},       {EndField, AfterReturn}, {BadQuote, Stopped},   {BadQuote, Stopped}},
    {{EndField, AfterComma},  {Skip, Quoted},         {EndField, AfterReturn}, {Append, Plain},       {Append, Plain}},
    {{LoneReturn, Stopped},   {LoneReturn, Stopped},  {LoneReturn, Stopped},   {EndRow, RowStart},    {LoneReturn, Stopped}},
};
// clang-format on

Sign signOf(char character) {
    switch (character) {
        case ',':
            return Comma;
        case '"':
            return Quote;
        case '\r':
            return Return;
        case '\n':
            return LineFeed;
        default:
            return Other;
    }
}

class Reader {
public:
    explicit Reader(std::vector<Row>& rows) : rows_(rows) {}

    void read(char character) {
        if (state == Stopped) return;
        const Step& step = kSteps[state][signOf(character)];
        state = step.next;
        act(step.action, character);
    }

    // A text "a,b," ends in AfterComma and gets an empty third field. After a final line feed the
    // state is RowStart, so no empty row is added. An unclosed quote drops its unfinished row.
    void end() {
        if (state == Quoted) error = "语法错误： 引号字段未闭合";
        if (state == Plain || state == QuoteSeen || state == AfterComma) {
            endField();
            endRow();
        }
    }

    State state = RowStart;
    std::string error;

private:
    void act(Action action, char character) {
        switch (action) {
            case Skip:
                break;
            case Append:
                field_ += character;
                break;
            case EndField:
                endField();
                break;
            case EndRow:
                endRow();
                break;
            case BlankLine:
                error = "语法错误：有空行";
                break;
            case BadQuote:
                error = "语法错误： 转义字符 \" 不能完成转义 或 引号字段结尾引号没有紧贴字段分隔符";
                break;
            case LoneReturn:
                error = "语法错误： 行分隔用了回车 \r。但未使用回车换行 \r\n ";
                break;
        }
    }

    void endField() {
        // The state of a moved-from string is unspecified, hence the clear.
        fields_.push_back(std::move(field_));
        field_.clear();
    }

    void endRow() {
        rows_.emplace_back(std::move(fields_));
        fields_.clear();
    }

    std::vector<Row>& rows_;
    std::vector<std::string> fields_;
    std::string field_;
};

}  // namespace

// A negative index turns into a huge unsigned one and throws as well.
const std::string& Row::operator[](unsigned field) const {
    if (field >= size()) throw std::out_of_range("can't return this value (doesn't exist)");
    return fields_[field];
}

const Row& Csv::operator[](unsigned row) const {
    if (row >= size()) throw std::out_of_range("can't return this row (doesn't exist)");
    return rows_[row];
}

std::string Csv::Load(const std::string& path) {
    return engine::Files::get().readText(path);
}

void Csv::Parse(const std::string& path) {
    rows_.clear();
    header_.clear();

    Reader reader(rows_);
    for (const char character : Load(path)) {
        // The reader knows lines that end in both signs; the files have the line feed only.
        if (character == '\n') reader.read('\r');
        // Inside quotes both signs are appended, so a line break there is stored as two
        // characters.
        reader.read(character);
    }
    reader.end();

    error_ = reader.error;
    // An unclosed quote leaves the state at Quoted, so the header is still taken.
    if (reader.state != Stopped) setHeader();
}

void Csv::setHeader() {
    if (!rows_.empty()) header_ = rows_.front().fields();
}

}  // namespace zok
