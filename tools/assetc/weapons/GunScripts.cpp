/*
 * Translates script lines into scripts for the game: the head of a line becomes conditions, and
 * each change after it becomes one or more scripts that carry a copy of them. Lines given directly
 * fill group 0; each "follows" opens a further group and reads a library script into it, which may
 * itself follow others. Values and the level step are put into the text before it is parsed.
 * Whether slots_ is null selects the words that are understood.
 */
#include "tools/assetc/weapons/GunScripts.h"

#include "game/bullet/BulletEmitterGroup.h"
#include "tools/assetc/base/Table.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

using Emitter = zok::BulletEmitter;
using Group = zok::BulletEmitterGroup;

zok::BulletScriptM atOnce(short prop, float value) {
    zok::BulletScriptM script;
    script.prop = prop;
    script.value = value;
    script.ease = zok::BulletScriptM::kAtOnce;
    return script;
}

}  // namespace

// A word of the script lines and its number in the game. The factor applies to tests and changes
// alike, so that both use the same unit: for a gun, "speed to 3" stores 30 and "speed > 3"
// compares with 30.
struct GunScripts::Property {
    enum Use {
        kAny,
        kReadOnly,
        kOnlyAtOnce,    // each change of it starts something
        kOnlyRelative,  // the game shifts absolute values of it to the middle of the screen
        kAdding,        // setting it adds
    };
    const char* name;
    short number;
    Use use = kAny;
    float factor = 1;
};

void GunScripts::add(const PhraseLine& line, size_t group, const Values& values) {
    // Group 0 must exist before a "follows" is read, or the followed script would take its place
    // and mix with the lines given directly.
    if (groups_.empty()) groups_.emplace_back();
    const std::string head = filledIn(line.head, values, line.place);
    if (!line.children.empty()) problems_.add(line.place, "nothing can stand below a script line");
    if (line.keyword() == "follows") return follow(head, line.place);

    const std::vector<Script::Condition> conditions = readConditions(head, line.place);
    if (line.phrases.empty()) problems_.add(line.place, "\"" + head + "\" changes nothing");
    for (const std::string& change : line.phrases) {
        const std::string text = filledIn(change, values, line.place);
        for (Script& script : readChange(text, conditions.empty(), line.place)) {
            script.conditions = conditions;
            groups_[group].scripts.push_back(script);
        }
    }
}

// "follows spin 3 20" reads the script "spin" with 3 for $1 and 20 for $2.
void GunScripts::follow(const std::string& head, const Place& place) {
    const Values words = wordsOf(head);
    const std::string name = words.size() > 1 ? words[1] : "";
    const auto found = library_.find(name);
    if (found == library_.end()) return problems_.add(place, "there is no script \"" + name + "\"");
    // Group 0 counts towards this limit too. As a group is added before its lines are read, the
    // check also ends a script that follows itself.
    if (groups_.size() >= Group::kVariableCount) {
        return problems_.add(place, "nothing can follow more than 9 scripts");
    }
    // Passed on as an index, because a "follows" among the children makes groups_ grow, which
    // would leave a reference dangling.
    const size_t group = groups_.size();
    groups_.emplace_back();
    for (const PhraseLine& line : found->second->children) {
        add(line, group, {words.begin() + 2, words.end()});
    }
}

std::string GunScripts::filledIn(const std::string& text, const Values& values,
                                 const Place& place) const {
    std::string result;
    for (std::string word : wordsOf(atStep(text, step_))) {
        const bool negated = word.rfind("-$", 0) == 0;
        if (negated || word[0] == '$') {
            int number = 0;
            readNumber(word.substr(negated ? 2 : 1), number);
            // Values count from 1. A missing one becomes 0 after the problem is noted, so that the
            // rest of the line can still be parsed.
            if (number < 1 || number > static_cast<int>(values.size())) {
                problems_.add(place, "\"follows\" gives no value for \"" + word + "\"");
                word = "0";
            } else {
                word = values[static_cast<size_t>(number - 1)];
            }
            // "-$1" turns the sign of the value: 5 gives "-5", and "-5" gives "5" instead of
            // "--5".
            if (negated) word = word[0] == '-' ? word.substr(1) : "-" + word;
        }
        result += word + " ";
    }
    return trimmed(result);
}

// --- conditions

std::vector<zok::BulletScriptM::Condition> GunScripts::readConditions(const std::string& head,
                                                                      const Place& place) {
    Phrase whole(head, place, problems_);
    // An empty list means that the script applies in every frame; add() passes this on to
    // readChange() as `always`.
    if (whole.is("always")) return {};
    if (whole.is("at ?")) {
        return {{Group::kFrame, Script::kEqual, static_cast<float>(whole.whole(0, 1))}};
    }
    if (head.rfind("when ", 0) != 0) {
        whole.refuse("begins no script line: that is \"at\", \"when\", \"always\" or \"follows\"");
        return {};
    }

    // There are two tests at most, split at the first " and ": "when frame > 60 and x < 100" gives
    // "frame > 60" and "x < 100". Without it, npos as the length takes the whole rest.
    const size_t both = head.find(" and ");
    Values tests{head.substr(5, both == std::string::npos ? both : both - 5)};
    if (both != std::string::npos) tests.push_back(head.substr(both + 5));
    std::vector<Script::Condition> conditions;
    for (std::string& text : tests) {
        const Property* property = takeProperty(text, place);
        if (!property) continue;
        Phrase test(text, place, problems_);
        // The length is checked because find() would also accept ">=" as a part of ">=<". The
        // position found is the number of the operator: 0 for ">", 1 for "=" and 2 for "<".
        const bool isTest = test.is("? ?") && test.word(0).size() == 1;
        const size_t op = isTest ? std::string(">=<").find(test.word(0)) : std::string::npos;
        if (op == std::string::npos || property->use == Property::kOnlyRelative) {
            whole.refuse("cannot be tested");
            continue;
        }
        conditions.push_back(
            {property->number, static_cast<int8_t>(op), test.real(1) * property->factor});
    }
    return conditions;
}

// --- changes

std::vector<zok::BulletScriptM> GunScripts::readChange(const std::string& text, bool always,
                                                       const Place& place) {
    Phrase phrase(text, place, problems_);
    if (phrase.is("repeat")) return {atOnce(Group::kFrame, 0)};
    // Bodies and guns have no slots to switch and cannot dive, so what is left must be a property.
    if (!slots_) return {readPropertyChange(text, place)};

    if (phrase.is("stop ?")) return switchGuns(phrase, Group::kDeactivateEmitter);
    if (phrase.is("start ?")) {
        if (always) phrase.refuse("in every frame would fire more and more");
        return switchGuns(phrase, Group::kActivateEmitter);
    }
    if (!phrase.is("dive")) return {readPropertyChange(text, place)};
    // A dive is written as hit points of -1. The property "hit points" is refused in plain
    // changes, so this meaning stays free for it.
    Script dive;
    dive.prop = Group::kHpPercent;
    dive.value = -1;
    return {dive};
}

// Gives one script for each slot of that name, with the slot as its value: two for a mirrored gun,
// none and a problem for an unknown name.
std::vector<zok::BulletScriptM> GunScripts::switchGuns(const Phrase& phrase, short prop) const {
    std::vector<Script> scripts;
    for (auto [slot, end] = slots_->equal_range(phrase.word(0)); slot != end; ++slot) {
        scripts.push_back(atOnce(prop, static_cast<float>(slot->second)));
    }
    if (scripts.empty()) phrase.refuse("names no gun of this group");
    return scripts;
}

zok::BulletScriptM GunScripts::readPropertyChange(const std::string& text,
                                                  const Place& place) const {
    const Phrase whole(text, place, problems_);
    std::string rest = text;
    const Property* property = takeProperty(rest, place);
    if (!property) return {};

    Phrase change(rest, place, problems_);
    const bool smooth = change.is("? ? in ? frames smoothly");
    const bool eased = smooth || change.is("? ? in ? frames");
    if (!(eased || change.is("? ?")) || (change.word(0) != "to" && change.word(0) != "by")) {
        whole.refuse("is no change like \"to 3\" or \"by 3 in 20 frames\"");
        return {};
    }
    // For an adding property "by 1" and "to 1" come to the same: the value is set at once and the
    // game adds it.
    const bool relative = change.word(0) == "by" && property->use != Property::kAdding;
    Script script = atOnce(property->number, change.real(1) * property->factor);
    if (eased || relative) {
        // The game adds only in the course of time.
        script.frames = eased ? change.whole(2, 1) : 1;
        script.ease = smooth ? Script::kInAndOut : Script::kLinear;
    }
    // The sign moves into the kind: a gun's "speed by -2" becomes a subtraction of 20, spread over
    // 1 frame when none are named.
    if (relative) {
        script.kind = script.value < 0 ? Script::kSubtract : Script::kAdd;
        script.value = std::abs(script.value);
    }

    // This holds for each relative change, even without "in": a gun's "waves by 2" is refused
    // below, while a group's "counter by 2" passes, since it does not count as relative.
    const bool takesTime = script.ease != Script::kAtOnce;
    if (property->use == Property::kReadOnly) whole.refuse("changes what can only be tested");
    if (property->use == Property::kOnlyRelative && !relative) whole.refuse("needs \"by\"");
    if (takesTime &&
        (property->use == Property::kOnlyAtOnce || property->use == Property::kAdding)) {
        whole.refuse("changes what can only be set at once");
    }
    // Relative values have lost their minus by now, so this catches "degrees to -30 in 20 frames"
    // but lets "degrees by -30 in 20 frames" through.
    if (takesTime && script.prop == Emitter::kSpread && script.value < 0) {
        whole.refuse("would be taken for a dive");
    }
    return script;
}

// The lists are static, so the returned pointer stays valid. The blank after the name is matched
// and removed with it: a longer word cannot pass for a property, and "x to 5" leaves "to 5".
const GunScripts::Property* GunScripts::takeProperty(std::string& text, const Place& place) const {
    static const std::vector<Property> kOfGroups = {
        {"frame", Group::kFrame},
        {"x", Group::kX},
        {"y", Group::kY},
        {"heading", Group::kRotation},
        {"speed", Group::kSpeed},
        {"variable", Group::kVariable},
        {"hit points", Group::kHpPercent, Property::kReadOnly},
        {"counter", Group::kCounter, Property::kAdding},
    };
    // A gun's hit points count in thousandths, a group's in hundredths. The factor hides this from
    // the script lines: "hit points < 50" compares with 500 for a gun and with 50 for a group.
    static const std::vector<Property> kOfGuns = {
        {"frame", Emitter::kFrame},
        {"x", Emitter::kX, Property::kOnlyRelative},
        {"y", Emitter::kY, Property::kOnlyRelative},
        {"life", Emitter::kLife, Property::kOnlyAtOnce},
        {"start distance", Emitter::kOffsetDistance},
        {"start angle", Emitter::kOffsetAngle},
        {"fan", Emitter::kBulletsPerShot},
        {"angle", Emitter::kAngle},
        {"degrees", Emitter::kSpread},
        {"waves", Emitter::kWaveCount, Property::kOnlyAtOnce},
        {"every", Emitter::kWaveDelay, Property::kOnlyAtOnce},
        {"burst", Emitter::kShotsPerWave},
        {"apart", Emitter::kShotDelay},
        {"bullet life", Emitter::kBulletLife},
        {"speed", Emitter::kSpeed, Property::kAny, 10},
        {"silence", Emitter::kPauseSwitch, Property::kOnlyAtOnce},
        {"scale x", Emitter::kScaleX},
        {"scale y", Emitter::kScaleY},
        {"red", Emitter::kRed},
        {"green", Emitter::kGreen},
        {"blue", Emitter::kBlue},
        {"opacity", Emitter::kAlpha},
        {"action", Emitter::kAction, Property::kOnlyAtOnce},
        {"variable", Emitter::kVariable},
        {"hit points", Emitter::kHpPerMille, Property::kReadOnly, 10},
        {"counter", Emitter::kCounter},
    };
    for (const Property& property : slots_ ? kOfGroups : kOfGuns) {
        const std::string start = property.name + std::string(" ");
        if (text.rfind(start, 0) != 0) continue;
        text.erase(0, start.size());
        return &property;
    }
    problems_.add(place,
                  "\"" + text + "\" begins with no property of a " + (slots_ ? "group" : "gun"));
    return nullptr;
}

}  // namespace assetc
