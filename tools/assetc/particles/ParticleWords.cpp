/*
 * Reads the attributes of one source element and turns those of an emitter into time lines. Each
 * word that is asked for is remembered, and the destructor reports the others, so an object has to
 * live until its element is fully read. readParticles first settles the kind of movement and of
 * size, then lets the table of lines decide which words are read and how, adds the colours, and at
 * last checks that something can be seen. Wrong values become problems and do not stop the
 * reading.
 */
#include "tools/assetc/particles/ParticleWords.h"

#include <algorithm>

#include "engine/draw/Texture.h"
#include "tools/assetc/base/Table.h"

namespace assetc {

namespace {

using Data = cc::ExtendParticleData;

enum class Form {
    Plain,   // "5"
    Varied,  // "5~2"
    Span     // "5~2 to 9~1"; without an end it stays as it starts
};
// Which emitters need a line, whether it is given or not.
enum class Need { All, Falling, Circling, Square, Oblong, None };

// The type is the first of a run: Varied also fills type + 1 with the variance, and Span fills
// type + 2 and type + 3 with the end and its variance. The usual text goes through the same reader
// as a given one, so it must suit the form of its row.
constexpr struct {
    const char* word;
    int type;
    Form form;
    Need need;
    const char* usual;
} kLines[] = {
    {"count", Data::Count, Form::Plain, Need::All, "1"},
    {"life", Data::Life, Form::Varied, Need::All, "1"},
    {"angle", Data::Angle, Form::Varied, Need::All, "0~180"},
    {"areaWidth", Data::AreaWidth, Form::Plain, Need::All, "0"},
    {"areaHeight", Data::AreaHeight, Form::Plain, Need::All, "0"},
    {"paceOverLife", Data::SpeedOverLife, Form::Plain, Need::All, "100"},
    {"spin", Data::StartSpin, Form::Span, Need::All, "0"},
    {"rotation", Data::InitialRotation, Form::Varied, Need::All, "0"},
    {"speed", Data::Speed, Form::Varied, Need::Falling, "0"},
    {"gravityX", Data::GravityX, Form::Plain, Need::Falling, "0"},
    {"gravityY", Data::GravityY, Form::Plain, Need::Falling, "0"},
    {"outwards", Data::RadialAcceleration, Form::Varied, Need::Falling, "0"},
    {"sideways", Data::TangentialAcceleration, Form::Varied, Need::Falling, "0"},
    {"outwardsShare", Data::RadialFactor, Form::Plain, Need::Falling, "100"},
    {"sidewaysShare", Data::TangentialFactor, Form::Plain, Need::Falling, "100"},
    {"radius", Data::StartRadius, Form::Span, Need::Circling, "0"},
    {"orbit", Data::RotatePerSecond, Form::Varied, Need::Circling, "0"},
    {"size", Data::StartSize, Form::Span, Need::Square, "0"},
    {"sizeOverLife", Data::SizeOverLife, Form::Plain, Need::Square, "100"},
    {"width", Data::StartWidth, Form::Span, Need::Oblong, "0"},
    {"widthOverLife", Data::WidthOverLife, Form::Plain, Need::Oblong, "100"},
    {"height", Data::StartHeight, Form::Span, Need::Oblong, "0"},
    {"heightOverLife", Data::HeightOverLife, Form::Plain, Need::Oblong, "100"},
    {"opacityOverLife", Data::AlphaOverLife, Form::Plain, Need::None, ""},
    {"fan", Data::FanHalfAngle, Form::Plain, Need::None, ""},
    {"jitter", Data::FanJitter, Form::Plain, Need::None, ""},
    {"turnOverLife", Data::TurnOverLife, Form::Plain, Need::None, ""},
    {"every", Data::BurstInterval, Form::Plain, Need::None, ""},
};

bool needs(const Data& data, Need need) {
    const bool falls = data.emitterMode == Data::Gravity;
    // A falling emitter with a single size takes the rows for All, Falling and Square. None gives
    // false here; readLines takes those rows when their word is given.
    return need == Need::All || need == (falls ? Need::Falling : Need::Circling) ||
           need == (data.separateXYSize ? Need::Oblong : Need::Square);
}

// What stands before and behind the mark; `otherwise` is the second without a mark.
std::pair<std::string, std::string> cut(const std::string& text, const std::string& mark,
                                        const std::string& otherwise) {
    // The first mark counts, so "5~2~1" is cut into "5" and "2~1".
    const size_t at = text.find(mark);
    if (at == std::string::npos) return {trimmed(text), otherwise};
    return {trimmed(text.substr(0, at)), trimmed(text.substr(at + mark.size()))};
}

bool readDecimal(const std::string& text, float& number) {
    int hundredths = 0;
    // The number is overwritten even when the text is unsound, so the result has to be checked.
    const bool sound = readHundredths(text, hundredths);
    number = float(hundredths) / 100;
    return sound;
}

bool readPoint(const std::string& text, engine::Vec2& point) {
    const std::vector<std::string> numbers = parts(text, ' ');
    return numbers.size() == 2 && readDecimal(numbers[0], point.x) &&
           readDecimal(numbers[1], point.y);
}

void hold(Data& data, int type, float value) {
    // A steady value is a line with the same value at both ends. It replaces the points that were
    // there.
    data.timeLines[Data::TimeLineType(type)].points = {{0, value}, {100, value}};
}

// "5", or "0:5 40:9 100:0".
bool readLine(const std::string& text, Data& data, int type) {
    float value = 0;
    if (readDecimal(text, value)) return hold(data, type, value), true;

    // New points are appended, so the line must still be empty. Those read before a failure stay
    // in it.
    auto& points = data.timeLines[Data::TimeLineType(type)].points;
    for (const std::string& word : parts(text, ' ')) {
        const auto [when, what] = cut(word, ":", "");
        float time = 0;
        if (!readDecimal(when, time) || !readDecimal(what, value)) return false;
        // Times have to rise strictly, and the whole line must reach from 0 to 100: "0:5 40:9" is
        // refused because its last point is at 40.
        if (!points.empty() && time <= points.back().time) return false;
        points.push_back({time, value});
    }
    return !points.empty() && points.front().time == 0 && points.back().time == 100;
}

bool readVaried(const std::string& text, Data& data, int type) {
    // The text is cut before points are read, so either side can be a line of its own. "0:5
    // 100:9~2" rises from 5 to 9 with a steady variance of 2.
    const auto [middle, variance] = cut(text, "~", "0");
    return readLine(middle, data, type) && readLine(variance, data, type + 1);
}

bool readSpan(const std::string& text, Data& data, int type) {
    // The game has a value for "as it starts", but not for all of them.
    const bool canStay = type == Data::StartSize || type == Data::StartRadius;
    // "5~2 to 9~1" puts 5, 2, 9 and 1 into type to type + 3. Without an end a size or radius gets
    // -1, while a spin of "90~10" is read a second time as its own end.
    const auto [start, end] = cut(text, " to ", canStay ? "-1" : text);
    return readVaried(start, data, type) && readVaried(end, data, type + 2);
}

// "#ff8040~#102000"; a variance without an opacity leaves that alone.
bool readVariedColour(const std::string& text, Data& data, int type) {
    const auto [middleText, varianceText] = cut(text, "~", "#000000");
    uint32_t middle = 0, variance = 0;
    if (!readColour(middleText, middle) || !readColour(varianceText, variance)) return false;
    // "#rrggbb" has 7 characters and no opacity, so the top byte is cleared, whatever readColour
    // left there.
    if (varianceText.size() < 9) variance &= 0xffffff;
    // Red, green, blue and then opacity go to type and the three after it, their variances four
    // places further on. The example above gives 255, 128 and 64 with the variances 16, 32 and 0.
    for (const int shift : {16, 8, 0, 24}) {
        hold(data, type, float(middle >> shift & 255));
        hold(data, type++ + 4, float(variance >> shift & 255));
    }
    return true;
}

}  // namespace

float highestOf(const Data& data, int type) {
    const Data::TimeLine* line = data.getTimeLineByType(Data::TimeLineType(type));
    // A missing or empty line gives 0 as well, which callers take as "not given". The variance is
    // not included; it has to be asked for with its own type.
    if (!line || line->points.empty()) return 0;
    const auto lower = [](const auto& a, const auto& b) { return a.value < b.value; };
    return std::max_element(line->points.begin(), line->points.end(), lower)->value;
}

ParticleWords::~ParticleWords() {
    // This also catches words that belong to another kind of emitter: "gravityX" beside "radius"
    // is passed over by readLines and so ends up here.
    for (const auto& attribute : source_.attributes) {
        if (asked_.count(attribute.first) > 0) continue;
        problem("this " + source_.name + " has no use for \"" + attribute.first + "\"");
    }
}

void ParticleWords::wrong(const std::string& word) {
    problem("\"" + word + "\" cannot be \"" + source_[word] + "\"");
}

const std::string& ParticleWords::text(const std::string& word) {
    asked_.insert(word);
    return source_[word];
}

float ParticleWords::number(const std::string& word, float otherwise) {
    // The parameter also carries the result: it stays as passed when the word is missing and is
    // overwritten when there is one.
    if (has(word) && !readDecimal(text(word), otherwise)) wrong(word);
    return otherwise;
}

engine::Vec2 ParticleWords::point(const std::string& word, engine::Vec2* variance) {
    engine::Vec2 point;
    if (!has(word)) return point;
    const auto [middle, spread] = cut(text(word), "~", "0 0");
    // Without room for a variance the whole text must be the point, so "1 2~3 4" is refused, as it
    // falls into three parts and not two.
    const bool sound = variance ? readPoint(middle, point) && readPoint(spread, *variance)
                                : readPoint(text(word), point);
    if (!sound) wrong(word);
    return point;
}

int ParticleWords::choice(const std::string& word, std::initializer_list<const char*> choices) {
    // A missing word and an unknown one both give 0, so the first choice is the usual one. Callers
    // use the position as a number, which makes the order of their lists matter.
    if (!has(word)) return 0;
    const auto found = std::find(choices.begin(), choices.end(), text(word));
    if (found != choices.end()) return int(found - choices.begin());
    wrong(word);
    return 0;
}

Data ParticleWords::readParticles() {
    Data data;
    data.name = text("name");
    // The mode and the kind of size must be set before readLines, which picks its rows by them.
    // The word itself decides and not its value: a radius of "0" still makes a circling emitter.
    data.emitterMode = has("radius") ? Data::Radius : Data::Gravity;
    data.separateXYSize = has("width") || has("height");
    data.rotationIsDir = yes("facesItsWay");
    data.loopForever = !has("seconds");
    data.duration = number("seconds", 1);
    if (data.duration <= 0) wrong("seconds");
    const engine::BlendFunc blend = choice("blend", {"light", "paint"}) == 0
                                        ? engine::BlendFunc::kAdditive
                                        : engine::BlendFunc::kPremultiplied;
    data.blendSource = int(blend.src);
    data.blendDestination = int(blend.dst);
    readLines(data);
    readColours(data);

    const auto isSeen = [&](int start) {
        // start + 2 is the end of the span. One end above 0 is enough, and the -1 of a size
        // without an end does not count.
        return highestOf(data, start) > 0 || highestOf(data, start + 2) > 0;
    };
    // Width and height must both be seen. A width alone leaves the height at its usual 0 and leads
    // to the problem below.
    const bool hasSize = data.separateXYSize ? isSeen(Data::StartWidth) && isSeen(Data::StartHeight)
                                             : isSeen(Data::StartSize);
    if (!hasSize || highestOf(data, Data::Life) <= 0 || highestOf(data, Data::Count) < 1) {
        problem("\"" + data.name + "\" needs a size, a life and a count to be seen");
    }
    return data;
}

void ParticleWords::readLines(Data& data) {
    for (const auto& line : kLines) {
        if (!needs(data, line.need) && !(line.need == Need::None && has(line.word))) continue;
        const std::string value = has(line.word) ? text(line.word) : line.usual;
        const auto read = line.form == Form::Plain    ? readLine
                          : line.form == Form::Varied ? readVaried
                                                      : readSpan;
        if (!read(value, data, line.type)) wrong(line.word);
    }
    data.fanEmission = has("fan");
    // Rows with Need::None are left out when their word is missing, so a fan without "jitter" gets
    // its steady 0 here.
    if (data.fanEmission && !has("jitter")) hold(data, Data::FanJitter, 0);
}

void ParticleWords::readColours(Data& data) {
    const std::string value = has("colour") ? text("colour") : "#ffffff";
    // A single colour is read for the end too, so the end's time lines are filled even when
    // nothing changes; endColorMode is then NoChannel.
    const auto [start, end] = cut(value, " to ", value);
    if (value.find(" to ") == std::string::npos) data.endColorMode = Data::NoChannel;
    if (!readVariedColour(start, data, Data::StartColor) ||
        !readVariedColour(end, data, Data::EndColor)) {
        wrong("colour");
    }
}

}  // namespace assetc
