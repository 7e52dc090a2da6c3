/*
 * Reads which particle effects go with which owner and keeps them in two maps by id, one for
 * groups and one for bullets. While a link is read, its file also goes to the particle pool, whose
 * answer is stored with it. Group effects can be hung on a node and taken off again; the removal
 * works by tag alone, so it needs the same id and first tag as the adding, and an unchanged list
 * in between.
 */
#include "nodes/models/ParticleLinker.h"

#include "Static/PoolManager.h"
#include "engine/base/Log.h"
#include "engine/service/PropertyList.h"
#include "zokCore/component/extension/particle/Particle.h"

namespace zok {

namespace {

using Links = std::map<int, std::vector<ParticleInfo>>;

ParticleInfo readLink(const Value& link) {
    const std::string file = link["file"].toString();
    return {file, Vec2(float(link["x"].toInt()), float(link["y"].toInt())), link["zOrder"].toInt(),
            the<ParticlePoolManager>().initMap(file)};
}

void readLinks(const Value& owners, Links& links) {
    for (const Value& owner : owners.items()) {
        std::vector<ParticleInfo>& list = links[owner["id"].toInt()];
        // A repeated id replaces the earlier list, also when a second file is read; ids which that
        // file leaves out keep theirs.
        list.clear();
        for (const Value& link : owner["particles"].items()) list.push_back(readLink(link));
    }
}

const std::vector<ParticleInfo>& linksOf(const Links& links, int id) {
    static const std::vector<ParticleInfo> none;
    const auto found = links.find(id);
    return found == links.end() ? none : found->second;
}

}  // namespace

bool ParticleLinker::initWithFile(const char* path) {
    const Value root = engine::readPropertyList(path);
    if (!root.isNull()) return initWithDictionary(root);
    engine::log("The list of linked particles %s cannot be read", path);
    return false;
}

bool ParticleLinker::initWithDictionary(const Value& root) {
    readLinks(root["groups"], groupLinks_);
    readLinks(root["bullets"], bulletLinks_);
    return true;
}

const std::vector<ParticleInfo>& ParticleLinker::getLinkedGroupParticles(int id) const {
    return linksOf(groupLinks_, id);
}

const std::vector<ParticleInfo>& ParticleLinker::getLinkedBulletParticles(int id) const {
    return linksOf(bulletLinks_, id);
}

void ParticleLinker::addLinkedGroupParticles(Node* node, int id, int firstTag) const {
    int tag = firstTag;
    for (const ParticleInfo& link : getLinkedGroupParticles(id)) {
        ParticleSystem* effect = cc::Particle::create(link.file);
        effect->setPosition(link.position);
        // Tags follow the order of the list: from 100 on, three links get 100, 101 and 102.
        node->addChild(effect, link.zOrder, tag++);
    }
}

void ParticleLinker::removeLinkedGroupParticles(Node* node, int id, int firstTag) const {
    const int count = static_cast<int>(getLinkedGroupParticles(id).size());
    for (int k = 0; k < count; ++k) node->removeChildByTag(firstTag + k);
}

}  // namespace zok
