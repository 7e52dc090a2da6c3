/*
 * Builds a complete SVG text for each row of the picture tables and turns such texts into images
 * on request. The constructor loads the common colours and definitions first, because compose
 * copies them into each picture; then each row passes through add, compose and check into a map
 * sorted by name. Later, paint derives recoloured copies from the finished texts. Pointers given
 * out by in and find stay valid while paint adds more, as a map does not move its entries.
 */
#include "tools/assetc/pictures/Drawings.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <pugixml.hpp>
#include <sstream>

#include "tools/assetc/base/Parallel.h"
#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// How one layer of a drawing is wanted.
struct Layer {
    std::string colours;  // empty: the picture's own
    std::string percent;  // of its size, about the drawing's middle; empty: as drawn
};

// "hull wing:steel star@60" -> the hull as drawn, the wing in steel, the star smaller.
std::map<std::string, Layer> wantedLayers(const std::string& text) {
    std::map<std::string, Layer> layers;
    for (std::string part : parts(text, ' ')) {
        Layer layer;
        const auto cut = [&part](char mark, std::string& into) {
            const size_t at = part.find(mark);
            if (at == std::string::npos) return;
            into = part.substr(at + 1);
            part.resize(at);
        };
        // The size stands last, so it is cut first: "wing:steel@60" leaves "wing:steel", then
        // "wing". The other way round, the colours would be "steel@60".
        cut('@', layer.percent);
        cut(':', layer.colours);
        // A later word for the same layer replaces the earlier one as a whole: "star@60
        // star:steel" is steel at full size.
        if (!part.empty()) layers[part] = layer;
    }
    return layers;
}

struct Box {
    double x = 0, y = 0, width = 0, height = 0;
};

Box readBox(const char* text) {
    Box box;
    // Numbers that are missing or unreadable leave 0, and a width of 0 ends in the problem of a
    // picture without size.
    std::istringstream(text) >> box.x >> box.y >> box.width >> box.height;
    return box;
}

void shrink(pugi::xml_node layer, const Box& box, double scale) {
    std::ostringstream transform;
    // Scaling alone would pull the layer towards the origin; the shift keeps the middle in place.
    // In a box of 0 0 100 100 at scale 0.6 the shift is 20, and the middle stays at 50 * 0.6 + 20
    // = 50.
    transform << "translate(" << (box.x + box.width / 2) * (1 - scale) << ' '
              << (box.y + box.height / 2) * (1 - scale) << ") scale(" << scale << ')';
    layer.append_attribute("transform") = transform.str().c_str();
}

bool liesIn(const std::string& name, const char* folder) {
    return name.compare(0, std::strlen(folder), folder) == 0;
}

bool liesInAtlas(const std::string& name) {
    return liesIn(name, "bullets/") || liesIn(name, "img/") || liesIn(name, "flag/");
}

}  // namespace

bool Picture::isPart() const {
    return liesIn(name, "actor/") || liesIn(name, "effect/");
}

bool Picture::isFrame() const {
    return liesInAtlas(name) && use != "file";
}

bool Picture::isFile() const {
    // In an atlas folder "both" makes a picture a frame and a file, "file" only a file. Without a
    // use, a file is what is neither frame nor part.
    return !use.empty() || (!isFrame() && !isPart());
}

Drawings::Drawings(const std::string& folder, Problems& problems)
    : problems_(problems), shared_(std::make_unique<pugi::xml_document>()) {
    colours_ = readText(folder + "/colours.css");
    shared_->load_string(readText(folder + "/shared.svg").c_str());
    for (const std::string& path : filesIn(folder, ".csv")) readTable(path);
}

Drawings::~Drawings() = default;

void Drawings::readTable(const std::string& path) {
    const Table table(path, readText(path), problems_);
    const std::string drawingPath = path.substr(0, path.size() - 4) + ".svg";
    pugi::xml_document drawing;
    const std::string text = readText(drawingPath);
    const auto result = drawing.load_string(text.c_str());
    if (!result) {
        // The parser gives an offset in the text; the line is one more than the line breaks before
        // it.
        const int line =
            1 + static_cast<int>(std::count(text.begin(), text.begin() + result.offset, '\n'));
        problems_.add({drawingPath, line}, result.description());
        return;
    }

    for (const Table::Row& row : table.rows()) add(row, drawing);
}

void Drawings::add(const Table::Row& row, const pugi::xml_document& drawing) {
    Picture picture;
    picture.name = row["picture"];
    picture.place = row.place();
    picture.layers = row["layers"];
    picture.colours = row["colours"];
    if (!row["like"].empty()) {
        // Only pictures added so far can be found, so a model must come from an earlier row or
        // from a table read before.
        const Picture* model = find(row["like"]);
        if (!model) {
            problems_.add(row.place(), "there is no picture \"" + row["like"] + "\" above");
            return;
        }
        // The model's layers go first, because the last word for a layer counts: the row can thus
        // change single layers and add others.
        picture.layers = model->layers + " " + picture.layers;
        if (picture.colours.empty()) picture.colours = model->colours;
    }
    picture.use = row["as"];
    picture.order = static_cast<int>(pictures_.size());
    picture.action = row.number("action", -1, problems_);
    picture.width = row.number("width", 0, problems_);
    // The height is known only after this, so the size is tested further down.
    compose(picture, drawing);
    check(picture);
    if (picture.width < 1 || picture.height < 1) {
        problems_.add(row.place(), "the picture \"" + picture.name + "\" has no size");
    } else if (!pictures_.emplace(picture.name, picture).second) {
        problems_.add(row.place(), "there are two pictures \"" + picture.name + "\"");
    }
}

// What would only show as a black shape or a missing frame.
void Drawings::check(const Picture& picture) {
    std::vector<std::string> sets = {picture.colours};
    // Layers with colours of their own are tested too; an empty set means that there is nothing to
    // look up.
    for (const auto& layer : wantedLayers(picture.layers)) sets.push_back(layer.second.colours);
    for (const std::string& set : sets) {
        if (!set.empty() && !hasColours(set)) {
            problems_.add(picture.place, "there are no colours \"" + set + "\"");
        }
    }
    if (!picture.use.empty() && picture.use != "file" && picture.use != "both") {
        problems_.add(picture.place, "\"as\" cannot be \"" + picture.use + "\"");
    }
    if (picture.use == "both" && !liesInAtlas(picture.name)) {
        problems_.add(picture.place, "no atlas takes \"" + picture.name + "\"");
    }
}

void Drawings::compose(Picture& picture, const pugi::xml_document& drawing) {
    pugi::xml_document copy;
    // One parsed drawing serves all rows of its table, so layers are removed and changed in a
    // copy.
    copy.reset(drawing);
    pugi::xml_node root = copy.child("svg");
    Box box = readBox(root.attribute("viewBox").value());
    const Box whole = box;

    auto wanted = wantedLayers(picture.layers);
    // Gathered first and removed after the loop, since removing a node during the walk would break
    // the iteration.
    std::vector<pugi::xml_node> unwanted;
    for (pugi::xml_node layer : root.children("g")) {
        const auto found = wanted.find(layer.attribute("id").value());
        if (found == wanted.end()) {
            unwanted.push_back(layer);
            continue;
        }
        const Layer& how = found->second;
        layer.append_attribute("class") =
            (how.colours.empty() ? picture.colours : how.colours).c_str();
        // A chosen layer can set the visible part of the drawing; with several such layers the
        // last in the drawing counts. Shrinking still goes by the whole drawing.
        if (layer.attribute("box")) box = readBox(layer.attribute("box").value());
        if (!how.percent.empty()) shrink(layer, whole, std::atof(how.percent.c_str()) / 100);
        // What is left in the end was asked for but is not in the drawing.
        wanted.erase(found);
    }
    for (pugi::xml_node layer : unwanted) root.remove_child(layer);
    for (const auto& missing : wanted) {
        problems_.add(picture.place, "the drawing has no layer \"" + missing.first + "\"");
    }

    std::ostringstream viewBox;
    viewBox << box.x << ' ' << box.y << ' ' << box.width << ' ' << box.height;
    root.attribute("viewBox") = viewBox.str().c_str();
    if (box.width > 0) {
        // Keeps the proportions of the box: a width of 60 with a box of 120 x 80 gives a height of
        // 40.
        picture.height = static_cast<int>(std::lround(picture.width * box.height / box.width));
    }

    // Each text carries its own definitions and style, so it can be drawn alone and its recipe
    // notices when they change.
    root.prepend_copy(shared_->child("svg").child("defs"));
    root.prepend_child("style").text().set(colours_.c_str());
    std::ostringstream text;
    copy.save(text, "", pugi::format_raw);
    picture.svg = text.str();
}

std::vector<const Picture*> Drawings::in(const std::string& folder) const {
    std::vector<const Picture*> result;
    // Names with the same beginning lie together in the sorted map, so the walk starts at the
    // first and stops at the first that differs.
    for (auto at = pictures_.lower_bound(folder);
         at != pictures_.end() && at->first.compare(0, folder.size(), folder) == 0; ++at) {
        result.push_back(&at->second);
    }
    return result;
}

const Picture* Drawings::find(const std::string& name) const {
    const auto found = pictures_.find(name);
    return found == pictures_.end() ? nullptr : &found->second;
}

bool Drawings::hasColours(const std::string& set) const {
    // The dot and the blank mark the ends of the name: ".steel " is not found in ".steelblue ",
    // and the style sheet must have a blank after each set's name.
    return colours_.find("." + set + " ") != std::string::npos;
}

void Drawings::paint(const std::string& animation, const std::string& colours) {
    // The list is complete before the first copy is added, so new entries do not lengthen the
    // walk.
    for (const Picture* original : in("actor/" + animation + "/")) {
        Picture picture = *original;
        // In jade, "actor/dart/1.png" becomes "actor/jade-dart/1.png".
        picture.name = "actor/" + colours + "-" + original->name.substr(std::strlen("actor/"));
        picture.colours = colours;
        picture.movesLike = animation;
        const std::string before = "class=\"" + original->colours + "\"";
        const std::string after = "class=\"" + colours + "\"";
        for (size_t at = 0; (at = picture.svg.find(before, at)) != std::string::npos;) {
            picture.svg.replace(at, before.size(), after);
            // Goes on behind the new text; otherwise painting in the same colours would find it
            // again without end.
            at += after.size();
        }
        check(picture);
        pictures_.emplace(picture.name, std::move(picture));
    }
}

std::vector<Image> draw(const std::vector<const Picture*>& pictures, Problems& problems) {
    std::vector<Image> images(pictures.size());
    std::vector<std::string> errors(pictures.size());
    // Each task writes only to its own places in the two lists, so no lock is needed. Problems are
    // added afterwards, in the order of the pictures.
    inParallel(pictures.size(), [&](size_t i) {
        const Picture& picture = *pictures[i];
        images[i] = drawSvg(picture.svg, picture.width, picture.height, errors[i]);
    });
    for (size_t i = 0; i < pictures.size(); ++i) {
        if (!errors[i].empty()) {
            problems.add(pictures[i]->place, "\"" + pictures[i]->name + "\": " + errors[i]);
        }
    }
    return images;
}

}  // namespace assetc
