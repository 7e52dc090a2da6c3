/*
 * Turns particle elements into plain lists and groups. Models are resolved while each file is
 * read, so the later steps see elements with their attributes filled in. The names of all elements
 * are registered before anything is built, and one ParticleGroups gathers what the group-like
 * elements add until the last call writes it.
 */
#include "tools/assetc/particles/Particles.h"

#include "tools/assetc/base/Text.h"
#include "tools/assetc/particles/ParticleGroups.h"
#include "tools/assetc/particles/ParticleLists.h"

namespace assetc {

namespace {

using Models = std::map<std::string, const XmlElement*>;

// Gives it, and all inside it, the attributes that only its model has.
void fillFromModels(XmlElement& element, const Models& models, Problems& problems) {
    if (element.has("like")) {
        const auto model = models.find(element["like"]);
        if (model == models.end()) {
            problems.add(element.place,
                         "there is no list or model \"" + element["like"] + "\" above");
        } else {
            // Keys that are already there stay, so the element's own values win: size=2 with a
            // model of size=5 and life=3 gives size=2 and life=3.
            element.attributes.insert(model->second->attributes.begin(),
                                      model->second->attributes.end());
        }
        // Taken away even when the model is missing, so that it is neither handed on to elements
        // modelled on this one nor seen by ParticleWords.
        element.attributes.erase("like");
    }
    for (XmlElement& inner : element.inner) fillFromModels(inner, models, problems);
}

std::vector<XmlElement> readSources(Workshop& workshop) {
    std::vector<XmlElement> all;
    for (const std::string& path : filesIn(workshop.sources + "/particles", ".xml")) {
        XmlElement source = readXml(path, workshop.problems);
        Models models;
        for (XmlElement& element : source.inner) {
            fillFromModels(element, models, workshop.problems);
            // Entered only after its own gaps are filled, so chains of models work. The pointers
            // hold because source.inner keeps its elements in place during this walk.
            if (element.name == "list" || element.name == "model")
                models[element["name"]] = &element;
            if (element.name != "model") all.push_back(element);
        }
    }
    return all;
}

}  // namespace

void makeParticles(Workshop& workshop) {
    const std::vector<XmlElement> sources = readSources(workshop);
    int number = 0;
    for (const XmlElement& source : sources) {
        workshop.names.add("particle " + source.name, source["name"], number++, source.place);
    }

    ParticleGroups groups(workshop);
    const std::map<std::string, void (ParticleGroups::*)(ParticleWords&)> kAdders = {
        {"group", &ParticleGroups::addGroup},
        {"path", &ParticleGroups::addPath},
        {"frames", &ParticleGroups::addFrames},
        {"zone", &ParticleGroups::addZone}};
    for (const XmlElement& source : sources) {
        ParticleWords words(source, workshop.problems);
        if (source.name == "list") {
            makeParticleList(workshop, words);
        } else if (const auto add = kAdders.find(source.name); add != kAdders.end()) {
            (groups.*add->second)(words);
        } else {
            words.problem("\"" + source.name + "\" cannot stand here");
        }
    }
    groups.write();
}

}  // namespace assetc
