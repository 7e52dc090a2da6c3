#pragma once

#include <initializer_list>
#include <set>
#include <string>

#include "tools/assetc/base/Xml.h"
#include "zokCore/component/editorData/ExtendParticleData.h"

namespace assetc {

// The attributes of one element of a particle source. What is wrong with them becomes a problem,
// and so does in the end each one that nobody has asked for.
class ParticleWords {
public:
    ParticleWords(XmlElement source, Problems& problems)
        : source_(std::move(source)), problems_(problems) {}
    ParticleWords(const ParticleWords&) = delete;
    ~ParticleWords();

    bool has(const std::string& word) const { return source_.has(word); }
    const std::string& text(const std::string& word);
    float number(const std::string& word, float otherwise);
    // "x y", and the variances of "x y ~ x y".
    engine::Vec2 point(const std::string& word, engine::Vec2* variance = nullptr);
    // The place of its value among the choices; the first when it is not given.
    int choice(const std::string& word, std::initializer_list<const char*> choices);
    bool yes(const std::string& word) { return choice(word, {"no", "yes"}) == 1; }

    // What lists and the emitters of groups have in common: every time line that is needed to be
    // seen, the mode, the blending and the duration.
    cc::ExtendParticleData readParticles();

    const XmlElement& source() const { return source_; }
    void problem(const std::string& sentence) { problems_.add(source_.place, sentence); }
    void wrong(const std::string& word);

private:
    using Data = cc::ExtendParticleData;

    void readLines(Data& data);
    void readColours(Data& data);

    XmlElement source_;
    Problems& problems_;
    std::set<std::string> asked_;
};

// The highest value of a line; 0 without it.
float highestOf(const cc::ExtendParticleData& data, int type);

}  // namespace assetc
