#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"
#include "tools/assetc/base/Xml.h"

namespace assetc {

// The controls that forms are put together from: "kit.xml" makes each from the game's control types
// and from each other. An attribute of a form's element takes the place of the kit's; in what
// stands inside, "{text}" is the attribute "text" of the element. What is wrong with it is reported
// where it was written, in the form or in the kit.
class Kit {
public:
    Kit(const std::string& path, Problems& problems);

    // The elements as control types of the game, with all that stands in them.
    std::vector<XmlElement> build(const std::vector<XmlElement>& sources) const;
    // "gold" -> "#ffd45a"; anything else stays as it is.
    const std::string& colour(const std::string& name) const;

private:
    // What an attribute says, and where that was written.
    struct Words {
        std::string text;
        Place place;
    };

    bool isKnown(const std::string& control) const;
    void checkInside(const XmlElement& control);

    // `user` is the element that the kit puts the source into, and knows what "{text}" is.
    void build(const XmlElement& source, const XmlElement& user,
               std::vector<XmlElement>& into) const;
    void repeat(const XmlElement& source, const XmlElement& user,
                std::vector<XmlElement>& into) const;
    XmlElement buildOne(const XmlElement& source, const XmlElement& user) const;
    // Whether a control type or a control of the kit has such an attribute.
    bool takes(const std::string& control, const std::string& attribute) const;
    // Unless the element has the attribute already.
    static void give(XmlElement& element, const std::string& attribute, const Words& words);
    Words fill(Words words, const XmlElement& user) const;

    Problems& problems_;
    std::map<std::string, XmlElement> controls_;
    std::map<std::string, std::string> colours_;
};

}  // namespace assetc
