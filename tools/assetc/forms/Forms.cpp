/*
 * Turns the XML forms into the game's two interface files. makeForms reads the sources and
 * registers their names before the first form is made, lets FormMaker build them out of the kit's
 * controls, and holds the result against "form-controls.csv". The actions and the animations are
 * shared: the maker and the tutorials are both given them, so writing waits until both are
 * through. Mistakes are collected in the workshop's problems and do not stop makeForms.
 */
#include "tools/assetc/forms/Forms.h"

#include <algorithm>

#include "tools/assetc/base/Counts.h"
#include "tools/assetc/base/Text.h"
#include "tools/assetc/forms/FormMaker.h"
#include "tools/assetc/forms/Tutorials.h"

namespace assetc {

namespace {

constexpr const char* kKinds[] = {"screen", "popUp", "page", "templates"};

// "bt1 tb3-5" -> bt1, tb3, tb4, tb5; "or44-tiers" are as many as there are tiers.
std::vector<std::string> namesIn(const std::string& text) {
    std::vector<std::string> names;
    for (const std::string& part : parts(text, ' ')) {
        const size_t dash = part.find('-');
        // Finds where the number before the dash begins: in "tb3-5" the dash is at 3 and the last
        // character that is no digit at 1, so `digits` is 2 and the number is "3". With nothing
        // but digits before the dash, as in "3-5", npos + 1 wraps to 0 and the stem is empty.
        const size_t digits = part.find_last_not_of("0123456789", dash - 1) + 1;
        int first = 0, last = 0;
        // A part that fails one of these tests is a plain name and is kept whole. The dash is
        // tested first, since without one the positions mean nothing.
        if (dash == std::string::npos || !readNumber(part.substr(digits, dash - digits), first) ||
            !readLast(part.substr(dash + 1), first, last)) {
            names.push_back(part);
            continue;
        }
        for (int i = first; i <= last; ++i) {
            names.push_back(part.substr(0, digits) + std::to_string(i));
        }
    }
    return names;
}

// Some labels are not for reading: the game takes its numbers from their texts.
bool fits(const std::string& text, const std::string& what) {
    int number = 0;
    if (what == "number") return readNumber(text, number) && number > 0;
    // "Level %d" passes; "%d of %d" and "%d%%" do not, since another '%' follows.
    const size_t hole = text.find("%d");
    return hole != std::string::npos && text.find('%', hole + 1) == std::string::npos;
}

// "form-controls.csv" says what the code of the forms asks for by name.
void checkControls(Workshop& workshop, const std::vector<UIForm>& forms) {
    const std::string path = workshop.sources + "/form-controls.csv";
    const Table table(path, readText(path), workshop.problems);
    for (const Table::Row& row : table.rows()) {
        const auto problem = [&](const std::string& sentence) {
            workshop.problems.add(row.place(), sentence);
        };
        const auto form = std::find_if(forms.begin(), forms.end(), [&](const UIForm& each) {
            return each.name == row["form"];
        });
        if (form == forms.end()) {
            problem("there is no form \"" + row["form"] + "\"");
            continue;
        }
        for (const std::string& name : namesIn(row["names"])) {
            const auto element =
                std::find_if(form->elements.begin(), form->elements.end(),
                             [&](const UIElement& each) { return each.name == name; });
            const std::string called = "\"" + name + "\" of \"" + form->name + "\"";
            // Just the first thing wrong with a name is reported. An empty cell under "control" or
            // "text" skips that test.
            if (element == form->elements.end()) {
                problem("there is no " + called);
            } else if (!row["control"].empty() && element->getType() != row["control"]) {
                problem(called + " is a " + element->getType() + ", not a " + row["control"]);
            } else if (!row["text"].empty() && !fits(element->getText("text"), row["text"])) {
                problem("the text of " + called + " must be a " + row["text"]);
            }
        }
    }
}

}  // namespace

void makeForms(Workshop& workshop) {
    std::vector<std::pair<std::string, XmlElement>> sources;
    for (const std::string& path : filesIn(workshop.sources + "/forms", ".xml")) {
        const std::string name = baseName(path);
        sources.emplace_back(name, readXml(path, workshop.problems));
        // This reference holds until the next emplace_back, which may move the elements, so it
        // must not be kept beyond the round.
        const XmlElement& source = sources.back().second;
        workshop.names.add("form", name, 0, source.place);
        if (std::find(std::begin(kKinds), std::end(kKinds), source.name) == std::end(kKinds)) {
            workshop.problems.add(source.place, "a form is a screen, a popUp, a page or templates");
        }
        // A page is registered twice, as a form and as a page.
        if (source.name == "page") workshop.names.add("page", name, 0, source.place);
    }

    Actions actions(workshop);
    const Kit kit(workshop.sources + "/kit.xml", workshop.problems);
    UIFiles files;
    FormMaker maker(workshop, actions, kit, files.animations);
    for (const auto& [name, source] : sources) files.forms.push_back(maker.make(name, source));
    checkControls(workshop, files.forms);

    makeTutorials(workshop, actions, files.animations);

    actions.write();
    workshop.output.write("UI/uiform.bin",
                          [&](zok::DataOutputStreamEx& out) { files.writeForms(out); });
    workshop.output.write("UI/uicontrol.bin",
                          [&](zok::DataOutputStreamEx& out) { files.writeControls(out); });
}

}  // namespace assetc
