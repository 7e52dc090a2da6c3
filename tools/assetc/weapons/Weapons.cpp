/*
 * Builds the emitters, emitter groups and particle links of all planes, wingmen and enemies from
 * the weapon sources. WeaponMaker reads the lines into libraries by keyword, adds enemies for the
 * flights, and then makes a group for each level of a fleet and one for each enemy. For a group,
 * describe() merges what a line takes over with its own, readGun() turns the phrases into a Gun
 * for one level, and addRecord() stores it or finds an equal one. Records and groups are known by
 * their positions in shared lists, which are written out at the end.
 */
#include "tools/assetc/weapons/Weapons.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "tools/assetc/base/Text.h"
#include "tools/assetc/weapons/BattleLists.h"
#include "tools/assetc/weapons/GunScripts.h"
#include "tools/assetc/weapons/Guns.h"
#include "tools/assetc/weapons/WeaponFiles.h"

namespace assetc {

namespace {

// The groups of a fleet lie together: all levels of its first row, then all of the next. Levels
// count from firstLevel, while steps count from 0, so a wingman's level 1 is step 0.
struct Fleet {
    const char* keyword;
    Gun::Owner owner;
    int firstGroup;
    int firstLevel;
    int levelCount;
};
constexpr Fleet kFleets[] = {{"plane", Gun::kPlane, 0, 0, kPlaneLevels},
                             {"wingman", Gun::kWingman, kFirstWingmanGroup, 1, kWingmanLevels}};
// With a single level, an enemy's "10..40" comes out as 10.
constexpr Fleet kEnemies{"enemy", Gun::kEnemy, kFirstEnemyGroup, 0, 1};

// Of lines that are like others, and of guns that burst into others.
constexpr int kDeepest = 8;

// A line with all that it takes over from others: first theirs, then its own.
struct Description {
    // Each phrase keeps the place where it was written, so a problem in one that was taken over
    // points to its source.
    std::vector<std::pair<std::string, Place>> phrases;
    // These point into stored lines, which must outlive the description.
    std::vector<const PhraseLine*> children;
};

// Meant for a single run, as the lists of records, groups and links only grow.
class WeaponMaker {
public:
    explicit WeaponMaker(Workshop& workshop) : workshop_(workshop), problems_(workshop.problems) {}

    // The order matters: flights are built from the lines read before, and they have to be in the
    // enemy library before makeEnemies walks through it and gives out positions.
    std::map<int, int> make(const std::set<Flight>& flights) {
        readSources();
        for (const Flight& flight : flights) addFlight(flight);
        for (const Fleet& fleet : kFleets) makeFleet(fleet);
        std::map<int, int> hitPoints = makeEnemies();
        write();
        return hitPoints;
    }

private:
    // The group that is being made.
    struct Build {
        const Fleet& fleet;
        int level;
        EmitterGroup group;
        // addGun fills these in, and the scripts of the group use them afterwards.
        GunScripts::Slots slots;

        LevelStep step() const { return {level - fleet.firstLevel, fleet.levelCount}; }
    };

    void readSources() {
        for (const std::string& path : filesIn(workshop_.sources + "/weapons", ".txt")) {
            for (PhraseLine& line : readPhraseLines(path, problems_)) {
                lines_.push_back(std::move(line));
            }
        }
        // Creates the libraries up front, so that a keyword which is not found below is known to
        // be wrong.
        for (const char* keyword : {"plane", "wingman", "enemy", "way", "gun", "script"}) {
            named_[keyword];
        }
        // Pointers to the lines are taken only now, when lines_ has stopped growing; taken
        // earlier, they would dangle after a reallocation.
        for (const PhraseLine& line : lines_) {
            const auto kind = named_.find(line.keyword());
            if (kind == named_.end() || wordsOf(line.head).size() != 2) {
                problems_.add(line.place,
                              "\"" + line.head +
                                  "\" is no plane, wingman, enemy, way, gun or script with a name");
            } else if (!kind->second.emplace(line.name(), &line).second) {
                problems_.add(line.place, "there are two of \"" + line.head + "\"");
            }
        }
    }

    // An enemy that flies a way of all, or in other colours, is like the one that the sources have.
    // The scenes report those that cannot be.
    void addFlight(const Flight& flight) {
        // Makes up a source line that is "like" the model, which brings in its phrases, guns and
        // body but no scripts. The moves are then copied from the model itself or from the way.
        GunScripts::Library& enemies = named_["enemy"];
        const std::string name = flight.group();
        if (enemies.count(name) > 0) return;
        // A line for just this enemy on this way, such as "dart-loop" for "dart" and "loop", goes
        // before the plain enemy and brings its own moves.
        const auto own = enemies.find(flight.enemy + "-" + flight.way);
        const auto model = own != enemies.end() ? own : enemies.find(flight.enemy);
        const auto way = named_["way"].find(flight.way);
        const bool fliesOwnWay = flight.way.empty() || own != enemies.end();
        if (model == enemies.end() || (!fliesOwnWay && way == named_["way"].end())) return;

        const PhraseLine& moves = fliesOwnWay ? *model->second : *way->second;
        PhraseLine line{"enemy " + name, {"like " + model->first}, model->second->place, {}};
        if (!flight.colours.empty()) {
            // Own phrases are read after those taken over, so this one wins: with colours "red",
            // "dart/fly" becomes "looks red-dart/fly".
            line.phrases.push_back("looks " + flight.colours + "-" + looksOf(*model->second));
        }
        for (const PhraseLine& child : moves.children) {
            // Guns and body already come through "like"; copied here as well, they would be there
            // twice.
            if (!isPart(child)) line.children.push_back(child);
        }
        if (!fliesOwnWay) keepActions(*model->second, line);
        // A deque keeps its elements in place when it grows at the end, so the pointers of earlier
        // flights stay valid.
        enemies.emplace(name, &flights_.emplace_back(std::move(line)));
    }

    // A way of all takes the place of what moves the enemy, not of what starts its guns.
    static void keepActions(const PhraseLine& enemy, PhraseLine& line) {
        // A copy, because phrases are erased from it while the enemy's own line must stay whole. A
        // child that is left without phrases is dropped.
        for (PhraseLine child : enemy.children) {
            if (isPart(child) || child.keyword() == "follows") continue;
            auto& changes = child.phrases;
            changes.erase(std::remove_if(changes.begin(), changes.end(), movesGroup),
                          changes.end());
            if (!changes.empty()) line.children.push_back(child);
        }
    }

    // Goes by the first word alone, so the change must have at least one.
    static bool movesGroup(const std::string& change) {
        const std::string what = wordsOf(change).front();
        return what == "x" || what == "y" || what == "heading" || what == "speed" || what == "dive";
    }

    // "dart/fly"
    std::string looksOf(const PhraseLine& enemy) {
        // Reads the merged phrases, so looks that the enemy itself takes over are found too; the
        // last one counts, as it does for a gun.
        std::string looks;
        for (const auto& [text, place] : describe(enemy).phrases) {
            Phrase phrase(text, place, problems_);
            if (phrase.is("looks ?")) looks = phrase.word(0);
        }
        return looks;
    }

    // Knows just the lines at the margin, so a gun inside a group can be like a gun of the margin,
    // but not like one inside another group.
    const PhraseLine* find(const std::string& keyword, const std::string& name,
                           const Place& place) {
        const auto found = named_[keyword].find(name);
        if (found != named_[keyword].end()) return found->second;
        problems_.add(place, "the weapons have no " + keyword + " \"" + name + "\"");
        return nullptr;
    }

    // All that is taken over goes first, wherever "like" stands in the line: "idle, like pellet"
    // gives pellet's phrases and then "idle", so own phrases can override. Level values are not
    // filled in yet, so "like a|b" looks for a line of exactly that name.
    Description describe(const PhraseLine& line, int depth = 0) {
        Description all;
        std::vector<std::pair<std::string, Place>> own;
        for (const std::string& text : line.phrases) {
            Phrase phrase(text, line.place, problems_);
            if (!phrase.is("like ?")) {
                own.emplace_back(text, line.place);
            } else if (depth == kDeepest) {
                phrase.refuse("leads round in a circle");
            } else if (const PhraseLine* other = find(line.keyword(), phrase.word(0), line.place)) {
                takeOver(describe(*other, depth + 1), line.keyword() == "gun", all);
            }
        }
        all.phrases.insert(all.phrases.end(), own.begin(), own.end());
        for (const PhraseLine& child : line.children) all.children.push_back(&child);
        return all;
    }

    // Guns take over everything below the other line. Groups take guns and body but leave out the
    // scripts, so an enemy like another can move in its own way.
    static void takeOver(const Description& other, bool withScripts, Description& all) {
        all.phrases.insert(all.phrases.end(), other.phrases.begin(), other.phrases.end());
        for (const PhraseLine* child : other.children) {
            if (withScripts || isPart(*child)) all.children.push_back(child);
        }
    }

    static bool isPart(const PhraseLine& line) {
        return line.keyword() == "gun" || line.keyword() == "body";
    }

    // --- groups

    void makeFleet(const Fleet& fleet) {
        for (const auto& [name, line] : named_[fleet.keyword]) {
            workshop_.names.find(fleet.keyword, name, line->place);
        }
        // The name list, not the sources, decides the rows and with them the positions. A row
        // without a line is reported by find and gets no groups.
        const std::vector<std::string> rows = workshop_.names.all(fleet.keyword);
        for (int row = 0; row < static_cast<int>(rows.size()); ++row) {
            const PhraseLine* line = find(fleet.keyword, rows[static_cast<size_t>(row)],
                                          {workshop_.sources + "/weapons", 0});
            for (int step = 0; line && step < fleet.levelCount; ++step) {
                // With 4 levels, row 2 at step 1 lies 2 * 4 + 1 = 9 groups after the fleet's
                // first.
                const int position = fleet.firstGroup + row * fleet.levelCount + step;
                const Gun body =
                    makeGroup(*line, {fleet, fleet.firstLevel + step, {}, {}}, position);
                // A plane has the same trails at all its levels.
                if (fleet.owner == Gun::kPlane && step == 0) link(ParticleLink::Group, row, body);
            }
        }
    }

    // Gives their hit points by group.
    std::map<int, int> makeEnemies() {
        // Positions follow the order of the library without gaps, so one more enemy can shift
        // others. That is why each is entered under its name.
        std::map<int, int> hitPoints;
        int position = kEnemies.firstGroup;
        for (const auto& [name, line] : named_[kEnemies.keyword]) {
            workshop_.names.add("emitter group", name, position, line->place);
            const Gun body = makeGroup(*line, {kEnemies, 0, {}, {}}, position);
            hitPoints[position] = body.hitPoints;
            link(ParticleLink::Group, position, body);
            ++position;
        }
        return hitPoints;
    }

    // Gives its body.
    Gun makeGroup(const PhraseLine& line, Build build, int position) {
        const Description description = describe(line);
        build.group.name = line.name();
        // The body has to be the first entry, because addGun counts its slots from the one after
        // it.
        const Gun body = addBody(description, line.place, build);

        for (const PhraseLine* child : description.children) {
            if (child->keyword() == "gun") addGun(*child, build);
        }
        // Comes after the guns, as these scripts are given the slots that addGun fills. The
        // scripts of a gun or a body get none.
        GunScripts scripts(named_["script"], &build.slots, build.step(), problems_);
        for (const PhraseLine* child : description.children) {
            if (!isPart(*child)) scripts.add(*child);
        }
        build.group.scripts = scripts.groups();

        // The list grows to reach the position but never shrinks, so groups can come in any order;
        // positions that are skipped hold empty groups.
        groups_.resize(std::max(groups_.size(), static_cast<size_t>(position) + 1));
        groups_[static_cast<size_t>(position)] = std::move(build.group);
        return body;
    }

    // What a body trails, bursts into and dies with is the group's.
    Gun addBody(const Description& description, const Place& place, Build& build) {
        const Gun::Owner owner = build.fleet.owner;
        Gun body =
            readGun({owner, Gun::kBody, Gun::aheadOf(owner)}, description, build.step(), place);
        build.group.deathEffects = makeBursts(body, build.step(), 0);
        // The record goes without trails, or addRecord would link them to the bullet too. The body
        // that is returned still has them, for the caller to link to the group.
        Gun bare = body;
        bare.trails.clear();
        // The plane plays that of its body; an enemy, that of its group.
        if (owner == Gun::kEnemy) build.group.deathSound = std::exchange(bare.record.dieSound, "");

        GunScripts scripts(named_["script"], nullptr, build.step(), problems_);
        for (const PhraseLine* child : description.children) {
            if (child->keyword() != "body") continue;
            // These phrases are not read, so they are reported rather than dropped in silence.
            if (!child->phrases.empty()) {
                problems_.add(child->place, "the body's phrases stand behind the group's name");
            }
            for (const PhraseLine& line : child->children) scripts.add(line);
        }
        const std::string emitter = nameOf(addRecord(bare, build.group.name));
        build.group.entries.push_back(
            {emitter, body.x, body.y, true, false, true, scripts.groups()});
        return body;
    }

    void addGun(const PhraseLine& line, Build& build) {
        Description description = describe(line);
        // Must come before readGun, which needs the step within the gun's own levels. A gun that
        // is not there at this level gets neither an entry nor a slot.
        const std::optional<LevelStep> step = takeLevels(description, build);
        if (!step) return;

        const Gun::Owner owner = build.fleet.owner;
        Gun gun =
            readGun({owner, Gun::kInGroup, Gun::aheadOf(owner)}, description, *step, line.place);
        for (const int burst : makeBursts(gun, *step, 0))
            gun.record.bulletDieEffects.push_back(burst);
        GunScripts scripts(named_["script"], nullptr, *step, problems_);
        for (const PhraseLine* child : description.children) scripts.add(*child);

        const auto place = [&](const Gun& one) {
            std::vector<EmitterGroup::Entry>& entries = build.group.entries;
            // Entry 0 is the body, so the first gun gets slot 0. emplace keeps what is there:
            // after a mirrored gun, the name still stands for the first of the two.
            build.slots.emplace(line.name(), static_cast<int>(entries.size()) - 1);
            entries.push_back({nameOf(addRecord(one, build.group.name)), one.x, one.y, !one.pins,
                               one.idle, false, scripts.groups()});
        };
        place(gun);
        if (gun.mirrored) place(gun.mirrorImage());
    }

    // Takes "levels 3-9" out of the phrases. Nothing when the gun is not there at this level.
    std::optional<LevelStep> takeLevels(Description& description, const Build& build) {
        const int lowest = build.fleet.firstLevel;
        const int highest = lowest + build.fleet.levelCount - 1;
        int first = lowest;
        int last = highest;
        auto& phrases = description.phrases;
        for (auto next = phrases.begin(); next != phrases.end();) {
            Phrase phrase(next->first, next->second, problems_);
            if (!phrase.is("levels ?") && !phrase.is("level ?")) {
                ++next;
                continue;
            }
            // "level 4" has no dash, so front and back are the same piece and both ends become 4.
            const std::vector<std::string> ends = parts(phrase.word(0), '-');
            if (!readNumber(ends.front(), first) || !readNumber(ends.back(), last) ||
                first < lowest || first > last || last > highest) {
                phrase.refuse("names no levels of a " + std::string(build.fleet.keyword));
            }
            // Gun::read gets the phrases that remain, so this one has to go.
            next = phrases.erase(next);
        }
        if (build.level < first || build.level > last) return {};
        return LevelStep{build.level - first, last - first + 1};
    }

    // --- records

    Gun readGun(Gun gun, const Description& description, LevelStep step, const Place& place) {
        // The level's values go in before the phrase is read. finish() has to wait for the last
        // phrase, since a later one can still override an earlier.
        for (const auto& [text, where] : description.phrases) {
            Phrase phrase(atStep(text, step), where, problems_);
            gun.read(phrase, workshop_.names);
        }
        gun.finish(workshop_, place);
        return gun;
    }

    // The positions of the records that a gun bursts into; those that go forward are negative.
    std::vector<int> makeBursts(const Gun& gun, LevelStep step, int depth) {
        std::vector<int> positions;
        for (const Gun::Burst& burst : gun.bursts) {
            const PhraseLine* line = find("gun", burst.gun, burst.place);
            // Ends guns that burst into each other, which would otherwise recurse without end.
            if (depth == kDeepest) problems_.add(burst.place, "these bursts would never end");
            if (!line || depth == kDeepest) break;

            const Description description = describe(*line);
            if (!description.children.empty()) {
                problems_.add(line->place, "a gun to burst into runs no scripts");
            }
            // A body's bursts do not go forward. A forward one fires at 0 unless its phrases say
            // otherwise, the others straight at the other side.
            const bool forward = burst.forward && gun.role != Gun::kBody;
            Gun effect = readGun({gun.owner, Gun::kEffect, forward ? 0 : Gun::aheadOf(gun.owner)},
                                 description, step, line->place);
            // The inner bursts are made first, because the record must hold their positions before
            // addRecord compares and stores it.
            for (const int next : makeBursts(effect, step, depth + 1)) {
                effect.record.bulletDieEffects.push_back(next);
            }
            const int position = addRecord(effect, burst.gun);
            positions.push_back(forward ? -position : position);
        }
        return positions;
    }

    // Guns that are alike share a record.
    int addRecord(const Gun& gun, const std::string& owner) {
        // The bytes of the record and its trails make up the key. Trails count because links hang
        // on the record's position: guns that differ only there need records of their own. The
        // owner's name does not count.
        zok::DataOutputStreamEx content("");
        writeEmitter(content, gun.record);
        for (const Trail& trail : gun.trails) {
            content.writeUTF(trail.list);
            content.writeShort(trail.x);
            content.writeShort(trail.y);
        }
        const int next = static_cast<int>(emitters_.size());
        const auto [found, isNew] = positions_.emplace(content.pending(), next);
        // An equal gun had the same trails, so its links exist already.
        if (!isNew) return found->second;

        // The position makes the name unique, as in "dart/17"; a shared record keeps the name of
        // its first owner.
        emitters_.push_back({owner + "/" + std::to_string(next), gun.record});
        link(ParticleLink::Bullet, next, gun);
        return next;
    }

    // Trails of a group get depth -50, those of a bullet 0.
    void link(ParticleLink::Owner owner, int id, const Gun& gun) {
        constexpr int kBelowAllEmitters = -50;
        const int depth = owner == ParticleLink::Group ? kBelowAllEmitters : 0;
        for (const Trail& trail : gun.trails) {
            links_.push_back({owner, id, trail.list, trail.x, trail.y, depth, trail.place});
        }
    }

    // Takes a position from addRecord, not one from makeBursts, which may be negative. Groups
    // refer to emitters by name, bursts by position.
    std::string nameOf(int record) const { return emitters_[static_cast<size_t>(record)].name; }

    void write() {
        // Positions must stay below the base; a count equal to it still fits, as the last position
        // is one less.
        if (emitters_.size() > zok::BulletEmitterM::kParticleEffectBase) {
            problems_.add({workshop_.sources + "/weapons", 0}, "there are too many different guns");
        }
        workshop_.output.write("Scene/bulletParticals.bin", [&](zok::DataOutputStreamEx& out) {
            writeEmitters(out, emitters_);
        });
        workshop_.output.write("Scene/bulletGroups.bin", [&](zok::DataOutputStreamEx& out) {
            writeEmitterGroups(out, groups_);
        });
        writeParticleLinks(workshop_, links_);
    }

    Workshop& workshop_;
    Problems& problems_;
    // named_ points into this list, so it must not change once readSources is done.
    std::vector<PhraseLine> lines_;
    std::deque<PhraseLine> flights_;                    // lines that no source has
    std::map<std::string, GunScripts::Library> named_;  // the lines by keyword and name

    // An element's index is its position in the file and the id in its links, so nothing may be
    // removed or reordered.
    std::vector<NamedEmitter> emitters_;
    std::map<std::string, int> positions_;  // of the records, by what they hold
    std::vector<EmitterGroup> groups_;
    std::vector<ParticleLink> links_;
};

}  // namespace

// The result maps the position of each enemy's group to its hit points.
std::map<int, int> makeWeapons(Workshop& workshop, const std::set<Flight>& flights) {
    return WeaponMaker(workshop).make(flights);
}

}  // namespace assetc
