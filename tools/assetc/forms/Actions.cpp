/*
 * Reads "actions.xml" into the numbered records of "gameaction.bin". The constructor first gives
 * the actions their numbers and then reads what they do, so that one may refer by name to another
 * that stands further down. Later, findOpening adds records of its own at the end, so write has to
 * come after the last call to it. Mistakes go to the workshop's problems with their place, and
 * reading goes on.
 */
#include "tools/assetc/forms/Actions.h"

#include <algorithm>
#include <cstring>

#include "tools/assetc/animations/Clips.h"

namespace assetc {

namespace {

constexpr const char* kKind = "action";
constexpr const char* kNumbered = "numbered action";

// How many actions may stand inside one.
enum class Room { None, One, Many };

// A type that stands in neither group takes nothing inside. A new action that wraps others has to
// be added here, or readStep reports what stands in it.
Room roomOf(const std::string& type) {
    static const std::string kOne[] = {
        "forever",      "repeat",        "bounceIn",       "bounceOut",        "bounceInOut",
        "backIn",       "backOut",       "backInOut",      "elasticIn",        "elasticOut",
        "elasticInOut", "exponentialIn", "exponentialOut", "exponentialInOut", "sineIn",
        "sineOut",      "sineInOut"};
    if (type == "sequence" || type == "together") return Room::Many;
    return std::find(std::begin(kOne), std::end(kOne), type) == std::end(kOne) ? Room::None
                                                                               : Room::One;
}

bool isEndless(const XmlElement& action) {
    return action.name == "forever" ||
           std::any_of(action.inner.begin(), action.inner.end(), isEndless);
}

bool isCurve(const std::string& type) {
    // Searching backwards from position 0 can only match at the very beginning, so this asks for a
    // prefix.
    return type.rfind("cardinal", 0) == 0 || type.rfind("curve", 0) == 0;
}

}  // namespace

Actions::Actions(Workshop& workshop) : workshop_(workshop) {
    const XmlElement source = readXml(workshop.sources + "/actions.xml", workshop.problems);
    addNames(source);
    for (const XmlElement& action : source.inner) {
        // An action whose number was refused was given no name, so it is passed over unless
        // another bears the same one.
        const int number = workshop.names.ifKnown(kKind, action["name"]);
        if (number >= 0) file_.records[static_cast<size_t>(number)] = read(action);
    }
}

// Those that the game calls by number have theirs; the others fill the places between.
void Actions::addNames(const XmlElement& source) {
    // Null marks a free number. The pointers lead into `source`, which outlives them.
    std::vector<const XmlElement*> places;
    const auto place = [&](const XmlElement& action, size_t number) {
        places.resize(std::max(places.size(), number + 1));
        places[number] = &action;
        workshop_.names.add(kKind, action["name"], static_cast<int>(number), action.place);
    };
    for (const XmlElement& action : source.inner) {
        if (!action.has("number")) continue;
        int number = 0;
        if (!readNumber(action["number"], number) || number < 0 || number > 9999) {
            problem(action, "\"number\" must lie between 0 and 9999");
            continue;
        }
        workshop_.names.add(kNumbered, action["number"], number, action.place);
        place(action, static_cast<size_t>(number));
        // The game goes on when they are over.
        if (isEndless(action)) problem(action, "an action with a number must end");
    }
    // With 0 and 2 taken, three actions without a number get 1, 3 and 4. `next` need not go back,
    // for everything below it is filled.
    size_t next = 0;
    for (const XmlElement& action : source.inner) {
        if (action.has("number")) continue;
        while (next < places.size() && places[next]) ++next;
        place(action, next);
    }
    // A number that nobody took keeps an empty record, so that a record's index remains its
    // number.
    file_.records.resize(places.size());
}

ActionRecord Actions::read(const XmlElement& action) {
    ActionRecord record;
    // The length of `into` says how many numbers are needed. One attribute is enough to give the
    // record a start; what is not told keeps its default.
    const auto numbers = [&](const char* attribute, auto& into, const auto& readOne) {
        if (!action.has(attribute)) return;
        record.hasStart = true;
        const std::vector<std::string> texts = parts(action[attribute], ' ');
        bool sound = texts.size() == into.size();
        for (size_t i = 0; sound && i < into.size(); ++i) sound = readOne(texts[i], into[i]);
        if (!sound) {
            problem(action, "\"" + std::string(attribute) + "\" needs " +
                                std::to_string(into.size()) + " numbers");
        }
    };
    numbers("offset", record.start.offset, readNumber);
    numbers("scale", record.start.scale, readHundredths);
    numbers("rotation", record.start.rotation, readNumber);
    // As with points in translate, y changes its sign: "10 20" is held as 10 and -20.
    record.start.offset[1] *= -1;
    if (action.has("colour")) {
        record.hasStart = true;
        if (!readColour(action["colour"], record.start.colour)) {
            problem(action, "\"" + action["colour"] + "\" is no colour like \"#ff8040\"");
        }
    }

    if (action.inner.size() == 1) record.steps.push_back(readStep(action.inner.front()));
    if (action.inner.size() > 1) {
        ActionStep sequence("sequence");
        for (const XmlElement& step : action.inner) sequence.inner.push_back(readStep(step));
        record.steps.push_back(std::move(sequence));
    }
    return record;
}

ActionStep Actions::readStep(const XmlElement& source) {
    ActionStep step(source.name);
    // The type must be tested before it serves as an index below. What stands inside an unknown
    // action is not read.
    if (step.type < 0) {
        problem(source, "there is no action \"" + source.name + "\"");
        return step;
    }

    // Whatever is understood is struck from this copy, so that what remains are the attributes the
    // action does not know.
    std::map<std::string, std::string> given = source.attributes;
    if (source.name == "animation") {
        // One attribute fills two parameters: "goods/coins" gives the name "goods" and the number
        // that findPicture has for the whole.
        const std::string& picture = source["picture"];
        step.set("name", picture.substr(0, picture.find('/')));
        step.set("action",
                 std::to_string(findPicture(workshop_.names, picture, source.place).action));
        given.erase("picture");
    }
    for (const ActionParameter& parameter :
         actionTypes()[static_cast<size_t>(step.type)].parameters) {
        const auto found = given.find(parameter.name);
        if (found == given.end()) continue;
        if (!step.set(parameter.name, translate(source, parameter))) {
            problem(source, "\"" + found->first + "\" cannot be \"" + found->second + "\"");
        }
        // Struck after a refusal too, or the same attribute would be reported again as unknown.
        given.erase(found);
    }
    for (const auto& unknown : given) {
        problem(source, "\"" + source.name + "\" has no \"" + unknown.first + "\"");
    }
    if (const char* missing = step.missing()) {
        problem(source, "\"" + source.name + "\" needs \"" + missing + "\"");
    }

    for (const XmlElement& inner : source.inner) step.inner.push_back(readStep(inner));
    const Room room = roomOf(source.name);
    if (room == Room::None && !step.inner.empty()) {
        problem(source, "nothing can stand inside \"" + source.name + "\"");
    } else if (room != Room::None && step.inner.empty()) {
        problem(source, "\"" + source.name + "\" has nothing to do");
    } else if (room == Room::One && step.inner.size() > 1) {
        // These types run one action only, so a "repeat" with two inside gets a sequence around
        // them.
        step.inner = {ActionStep("sequence", std::move(step.inner))};
    }
    return step;
}

// From the words of the source to the numbers and paths of the game.
std::string Actions::translate(const XmlElement& step, const ActionParameter& parameter) {
    const std::string& text = step[parameter.name];
    const bool isFile = std::strcmp(parameter.name, "file") == 0;
    if (isFile && !text.empty()) {
        workshop_.names.find("sound", text, step.place);
        // "click" becomes "sounds/click.mp3".
        return "sounds/" + text + ".mp3";
    }
    // The numbers found for forms and particle groups are not used: the text goes on as a name.
    if (std::strcmp(parameter.name, "form") == 0) workshop_.names.find("form", text, step.place);
    if (step.name == "particles") workshop_.names.find("particle group", text, step.place);
    if (std::strcmp(parameter.name, "action") == 0) {
        return std::to_string(workshop_.names.find(kKind, text, step.place));
    }
    if (text == "yes" || text == "no") return text == "yes" ? "1" : "0";
    if (step.name == "runOn" && std::strcmp(parameter.name, "where") == 0) {
        return text == "screen" ? "0" : text == "popUp" ? "1" : text;
    }

    // Sources count downwards, the game upwards.
    int x = 0, y = 0;
    const std::vector<std::string> numbers = parts(text, ' ');
    // Vectors, and points that cannot be read, go back unchanged, and set() decides about them.
    // The point "3 -5" becomes "3 5".
    if (parameter.kind != ActionParameter::kPoint || numbers.size() != 2 ||
        !readNumber(numbers[0], x) || !readNumber(numbers[1], y)) {
        return text;
    }
    // Tested on the numbers of the source, where a y of 1 is what would become -1 in the file.
    if (isCurve(step.name) && (x == -1 || y == 1)) {
        problem(step, "a curve leaves out points with an x of -1 or a y of 1");
    }
    return std::to_string(x) + " " + std::to_string(-y);
}

int Actions::find(const std::string& name, const Place& place) {
    return name == "none" ? -1 : workshop_.names.find(kKind, name, place);
}

int Actions::findOpening(const std::string& form, const Place& place) {
    workshop_.names.find("form", form, place);
    // The size before the new record is added is the index it will get: with 40 records the first
    // pop-up gets 40, the next new one 41. A form that is asked for again keeps its number and
    // gets no second record.
    const auto [entry, isNew] = openings_.emplace(form, static_cast<int>(file_.records.size()));
    if (isNew) {
        ActionStep open("open");
        open.set("form", form);
        file_.records.emplace_back();
        file_.records.back().steps.push_back(std::move(open));
    }
    return entry->second;
}

bool Actions::removesPopUp(int number) const {
    static const int kRemove = ActionStep("removePopUp").type;
    // With a mistake in the file there may be none at all.
    if (number < 0 || static_cast<size_t>(number) >= file_.records.size()) return false;
    // Follows the last step on each level, for only the end of an action counts: a sequence that
    // removes the pop-up and then does something else gives false.
    const std::vector<ActionStep>* steps = &file_.records[static_cast<size_t>(number)].steps;
    while (!steps->empty()) {
        if (steps->back().type == kRemove) return true;
        steps = &steps->back().inner;
    }
    return false;
}

void Actions::write() {
    workshop_.output.write("gameaction.bin",
                           [this](zok::DataOutputStreamEx& out) { file_.write(out); });
}

void Actions::problem(const XmlElement& at, const std::string& sentence) {
    workshop_.problems.add(at.place, sentence);
}

}  // namespace assetc
