#pragma once

#include <map>
#include <string>
#include <vector>

#include "tools/assetc/base/Problems.h"

namespace assetc {

// An element of a source in XML, with what stands in it.
struct XmlElement {
    // Empty without that attribute.
    const std::string& operator[](const std::string& attribute) const;
    bool has(const std::string& attribute) const { return attributes.count(attribute) > 0; }
    // Where its text was written: with the element, unless it was taken over from elsewhere.
    const Place& placeOf(const std::string& attribute) const;

    std::string name;
    std::map<std::string, std::string> attributes;
    std::vector<XmlElement> inner;
    Place place;
    std::map<std::string, Place> origins{};  // of what was taken over, by attribute
};

// The file's root element. A text may break its lines with "\n".
XmlElement readXml(const std::string& path, Problems& problems);

// Each other attribute is a problem: whoever wrote it expects something of it.
void refuseOthers(const XmlElement& element, const std::vector<std::string>& read,
                  Problems& problems);

}  // namespace assetc
