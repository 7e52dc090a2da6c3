/*
 * Turns the tutorial sources into lists of steps, ordered by number, behind a table that tells how
 * the columns of each step type are stored. `kStepTypes` drives the writing: `StepWriter` fills in
 * usual values, then walks the columns of the type and encodes each by its code. Writing also
 * checks names of forms, controls and files, lists the animations of pointers and records the
 * shown texts. So forms and pictures must be there before, while the check of the texts has to
 * come later.
 */
#include "tools/assetc/forms/Tutorials.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

#include "tools/assetc/animations/Clips.h"
#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/base/Xml.h"
#include "tools/assetc/forms/FormValues.h"

namespace assetc {

namespace {

using Out = zok::DataOutputStreamEx;
using Attributes = std::map<std::string, std::string>;

// The game starts those from 0 to 17.
constexpr int kTutorials = 18;

// In the order of the game's numbers. Each column has a code, which says how its value is stored,
// and the attribute that gives it.
struct StepType {
    // The digit at a position in `codes` belongs to the word at the same position in `attributes`,
    // so a column needs a change in both. A missing digit makes `at` throw in `StepWriter::write`.
    std::string name;
    std::string codes;
    std::string attributes;
};

const std::string kBubbleColumns =
    " speaks text textArea background capOrigin capSize margin lineSpacing bubbleEnterAction "
    "bubbleOutAction";
const std::string kTapColumns =
    "hole dims opacity shape threshold shapeEnterAction shapeOutAction pointer pointerOffset "
    "pointerEnterAction pointerOutAction earliest byItself" +
    kBubbleColumns + " through";

// The place in this array is the number that a step is written with. "drag" names the three shape
// columns twice, so both sets get the same values from one set of attributes.
const StepType kStepTypes[] = {
    {"tap", "3612466576611623277746662226", kTapColumns + " form control bubble optional"},
    {"drag", "6633614266266564766116232777466",
     "untilRelease staysInside hole to dims opacity threshold shape shapeEnterAction "
     "shapeOutAction "
     "shape shapeEnterAction shapeOutAction pointer travels seconds pointerOffset "
     "travellerEnterAction pointerOutAction earliest byItself" +
         kBubbleColumns},
    {"wait", "166", "frames firstAction lastAction"},
    {"undim", "6", "action"},
    {"dim", "6", "action"},
    {"tapArea", "3361246657661162327774666", "area " + kTapColumns},
};

// What is not here is 0, "no" or "none".
const Attributes kUsualValues = {
    {"dims", "yes"},
    {"opacity", "170"},
    {"shape", "tutorial/hole.png"},
    {"threshold", "0.5"},
    {"shapeEnterAction", "spotlight"},
    {"pointer", "marks/hand"},
    {"pointerOffset", "26 48"},
    {"pointerEnterAction", "point"},
    {"pointerOutAction", "fade out"},
    {"travels", "yes"},
    {"seconds", "1.2"},
    {"speaks", "yes"},
    {"background", "kit/bubble.png"},
    {"capOrigin", "24 24"},
    {"capSize", "16 12"},
    {"margin", "22 20"},
    {"lineSpacing", "2"},
    {"bubbleEnterAction", "pop in"},
    {"bubbleOutAction", "fade out"},
    {"through", "yes"},
};
// Used for steps with from="above". They go in before the usual values, which do not replace them.
const Attributes kPointerFromAbove = {{"pointerOffset", "-18 -56"},
                                      {"pointerEnterAction", "point down"}};

std::vector<XmlElement> readSources(Workshop& workshop) {
    std::vector<XmlElement> tutorials;
    for (const std::string& path : filesIn(workshop.sources + "/tutorials", ".xml")) {
        const XmlElement file = readXml(path, workshop.problems);
        // The root element is only a wrapper; its children are the tutorials.
        tutorials.insert(tutorials.end(), file.inner.begin(), file.inner.end());
    }
    return tutorials;
}

// Adds what every tutorial needs: time for the form that a tap opens, and the end of the dimming.
std::vector<XmlElement> completeSteps(const XmlElement& tutorial) {
    std::vector<XmlElement> steps;
    for (const XmlElement& step : tutorial.inner) {
        // Only a tap directly before counts. A tap in form "menu" and then one in "shop" become
        // tap, wait of 5 frames, tap; two taps in the same form stay as they are, and so does a
        // next step that names no form.
        const bool followsTap = !steps.empty() && steps.back().name == "tap";
        if (followsTap && step.has("form") && step["form"] != steps.back()["form"]) {
            steps.push_back({"wait", {{"frames", "5"}}, {}, step.place});
        }
        steps.push_back(step);
    }
    // With no steps before it nothing has been dimmed, so a tutorial without content consists of
    // this one step without a fade.
    steps.push_back(
        {"undim", {{"action", steps.empty() ? "none" : "fade out"}}, {}, tutorial.place});
    return steps;
}

// Writes one step after another to the same stream. `step_` is the current step with its usual
// values filled in, and the helpers read from it; the references must outlive the writer.
class StepWriter {
public:
    StepWriter(Workshop& workshop, Actions& actions, std::vector<std::string>& animations, Out& out)
        : workshop_(workshop), actions_(actions), animations_(animations), out_(out) {}

    void write(const XmlElement& step) {
        // A copy, so that the values added below do not mix with what the source wrote. It is set
        // first because `problem` takes the place from it.
        step_ = step;
        const auto* type =
            std::find_if(std::begin(kStepTypes), std::end(kStepTypes),
                         [&](const StepType& each) { return each.name == step.name; });
        if (type == std::end(kStepTypes)) return problem("there is no step \"" + step.name + "\"");
        const std::vector<std::string> columns = parts(type->attributes, ' ');
        // "from" is allowed but is no column: it only chooses other usual values.
        refuseOthers(step, parts(type->attributes + " from", ' '), workshop_.problems);
        if (step.name == "tap") checkControls();
        if (step["from"] == "above") {
            step_.attributes.insert(kPointerFromAbove.begin(), kPointerFromAbove.end());
        }
        // `insert` skips attributes that exist, so the order gives the precedence: the source
        // first, then the pointer from above, then the usual values.
        step_.attributes.insert(kUsualValues.begin(), kUsualValues.end());

        out_.writeShort(static_cast<int>(type - kStepTypes));
        out_.writeShort(static_cast<int>(columns.size()));
        for (size_t i = 0; i < columns.size(); ++i) writeValue(type->codes.at(i), columns[i]);
    }

private:
    void problem(const std::string& sentence) { workshop_.problems.add(step_.place, sentence); }

    // A step whose control is not there would leave the screen dimmed for good.
    void checkControls() {
        // The controls of each form are names of a kind of their own, so equal names in two forms
        // stay apart.
        const std::string kind = "control of \"" + step_["form"] + "\"";
        workshop_.names.find("form", step_["form"], step_.place);
        workshop_.names.find(kind, step_["control"], step_.place);
        // A bubble is needed only where there is something to say.
        if (step_.has("text")) workshop_.names.find(kind, step_["bubble"], step_.place);
    }

    // Code 1 is a whole number, 2 a text, 3 four whole numbers, 4 a decimal in hundredths, 5 a
    // picture as two shorts, 6 an action or a yes or no as one short, and any other code a pair of
    // decimals in hundredths.
    void writeValue(char code, const std::string& name) {
        switch (code) {
            case '1':
                return writeNumbers(name, {1});
            case '2':
                return writeText(name);
            case '3':
                return writeNumbers(name, {1, 1, 1, 1});
            case '4':
                return writeNumbers(name, {100});
            case '5':
                return writeAnimation(step_[name]);
            case '6':
                return out_.writeShort(choiceOf(name));
            default:
                // Only the tap on a control counts upwards.
                const bool turns = name == "pointerOffset" && step_.name == "tap";
                // The usual offset "26 48" becomes 2600 and -4800 for "tap", but 2600 and 4800 for
                // "tapArea".
                return writeNumbers(name, {100, turns ? -100.0f : 100.0f});
        }
    }

    // One for each factor.
    void writeNumbers(const std::string& name, const std::vector<float>& factors) {
        // A missing attribute gives zeros without a problem. An unreadable or short one is
        // reported, and an int is still written for each factor, so the columns after it keep
        // their places.
        std::istringstream numbers(step_[name]);
        for (const float factor : factors) {
            float number = 0;
            if (step_.has(name) && !(numbers >> number)) {
                problem("\"" + name + "\" cannot be \"" + step_[name] + "\"");
            }
            // Rounds to the nearest, because a decimal such as 1.2 has no exact binary form and
            // cutting it off could lose a hundredth.
            out_.writeInt(static_cast<int>(std::lround(number * factor)));
        }
    }

    void writeText(const std::string& name) {
        const std::string& text = step_[name];
        const bool isFile = name == "shape" || name == "background";
        // Looks among the files that have been written so far, so the pictures must be made before
        // the tutorials.
        if (isFile && !text.empty() && !workshop_.output.has(text)) {
            problem("there is no file \"" + text + "\"");
        }
        // Recorded without mark-up, since `checkTexts` compares it with the rows of the tables.
        // The stream gets the text with mark-up, which is the key that `addBubbles` makes.
        if (name == "text") workshop_.shownTexts.emplace_back(text, step_.place);
        out_.writeUTF(name == "text" && !text.empty() ? inBubble(text) : text);
    }

    void writeAnimation(const std::string& picture) {
        PictureNumbers numbers;
        if (picture != "none") {
            numbers = findPicture(workshop_.names, picture, step_.place);
            // Replaces the number with the one from the list that the forms share, so that list
            // can be written only when the tutorials are done.
            numbers.animation = listAnimation(animations_, picture);
        }
        out_.writeShort(numbers.animation);
        out_.writeShort(numbers.action);
    }

    int choiceOf(const std::string& name) {
        const std::string& word = step_[name];
        // Leaves out the first letter to match both "action" and names such as "firstAction". An
        // action that is not given is -1, while a missing yes or no is 0.
        if (name.find("ction") != std::string::npos) {
            return word.empty() ? -1 : actions_.find(word, step_.place);
        }
        if (!word.empty() && word != "yes" && word != "no") {
            problem("\"" + name + "\" cannot be \"" + word + "\"");
        }
        return word == "yes";
    }

    Workshop& workshop_;
    Actions& actions_;
    std::vector<std::string>& animations_;
    Out& out_;
    XmlElement step_;
};

// A number that nobody has written gets a tutorial that ends at once.
std::vector<XmlElement> readByNumber(Workshop& workshop) {
    // Starts with an empty element for each number, so gaps in the sources keep the later
    // tutorials at their places.
    std::vector<XmlElement> tutorials(kTutorials);
    for (const XmlElement& tutorial : readSources(workshop)) {
        int number = -1;
        if (!readNumber(tutorial["number"], number) || number < 0 || number >= kTutorials) {
            workshop.problems.add(tutorial.place, "a tutorial has a number from 0 to 17");
            continue;
        }
        workshop.names.add("tutorial", std::to_string(number), number, tutorial.place);
        // If two sources have the same number, the later one is kept here.
        tutorials[static_cast<size_t>(number)] = tutorial;
    }
    return tutorials;
}

void writeTypes(Out& out) {
    out.writeShort(std::size(kStepTypes));
    for (const StepType& type : kStepTypes) {
        out.writeUTF(type.name);
        out.writeShort(static_cast<int>(type.codes.size()));
        // The digit itself is stored, so '3' becomes 3, and a reader can tell the kinds of the
        // columns from the file.
        for (const char code : type.codes) out.writeShort(code - '0');
    }
}

}  // namespace

void makeTutorials(Workshop& workshop, Actions& actions, std::vector<std::string>& animations) {
    workshop.output.write("teachData.bin", [&](Out& out) {
        writeTypes(out);
        out.writeShort(kTutorials);
        StepWriter writer(workshop, actions, animations, out);
        for (const XmlElement& tutorial : readByNumber(workshop)) {
            // The steps are completed before they are counted, so the count includes the added
            // waits and the closing "undim".
            const std::vector<XmlElement> steps = completeSteps(tutorial);
            out.writeShort(static_cast<int>(steps.size()));
            for (const XmlElement& step : steps) writer.write(step);
        }
    });
}

std::vector<std::string> readTutorialTexts(Workshop& workshop) {
    std::vector<std::string> texts;
    for (const XmlElement& tutorial : readSources(workshop)) {
        for (const XmlElement& step : tutorial.inner) {
            // Numbers are not looked at here, and a text that occurs twice is given twice.
            if (step.has("text")) texts.push_back(step["text"]);
        }
    }
    return texts;
}

// Both the tutorials and the keys of the translations are made with this. A change here alters
// both alike, so the two outputs must be made again together.
std::string inBubble(const std::string& text, const std::string& language) {
    const std::string face = language == "en" ? " face='fonts/ziti_2.ttf'" : "";
    return "<font size='21' color='#2a1e5c'" + face + ">" + text + "</font>";
}

}  // namespace assetc
