/*
 * Parses XML with pugixml and copies it into a tree of `XmlElement`, which holds its own strings
 * and outlives the parsed document. Each element also gets its line in the source, worked out from
 * its offset in the text, so that later checks can say where a mistake stands.
 */
#include "tools/assetc/base/Xml.h"

#include <algorithm>
#include <pugixml.hpp>

#include "tools/assetc/base/Text.h"

namespace assetc {

namespace {

// Keeps references only, so the path and the text must live as long as the reader.
class Reader {
public:
    Reader(const std::string& path, const std::string& text) : path_(path), text_(text) {}

    Place placeAt(ptrdiff_t offset) const {
        return {path_, 1 + int(std::count(text_.begin(), text_.begin() + offset, '\n'))};
    }

    XmlElement read(pugi::xml_node node) const {
        XmlElement element;
        element.name = node.name();
        element.place = placeAt(node.offset_debug());
        for (const pugi::xml_attribute attribute : node.attributes()) {
            element.attributes[attribute.name()] = withLineBreaks(attribute.value());
        }
        // Children of every kind are taken, so a stretch of text comes in as an element with an
        // empty name.
        for (const pugi::xml_node child : node.children()) element.inner.push_back(read(child));
        return element;
    }

private:
    const std::string& path_;
    const std::string& text_;
};

}  // namespace

const std::string& XmlElement::operator[](const std::string& attribute) const {
    static const std::string kNone;
    const auto found = attributes.find(attribute);
    return found == attributes.end() ? kNone : found->second;
}

const Place& XmlElement::placeOf(const std::string& attribute) const {
    // `origins` has only the attributes taken over from elsewhere; for others the element's own
    // place holds.
    const auto found = origins.find(attribute);
    return found == origins.end() ? place : found->second;
}

XmlElement readXml(const std::string& path, Problems& problems) {
    const std::string text = readText(path);
    const Reader reader(path, text);
    pugi::xml_document document;
    // `load_buffer` parses a copy, so `text` stays as it was and its line breaks can still be
    // counted.
    const auto result = document.load_buffer(text.data(), text.size());
    if (result) return reader.read(document.document_element());
    problems.add(reader.placeAt(result.offset), result.description());
    // The caller gets an element without a name, attributes or children, and can go on to collect
    // more problems.
    return {};
}

void refuseOthers(const XmlElement& element, const std::vector<std::string>& read,
                  Problems& problems) {
    for (const auto& [name, value] : element.attributes) {
        if (std::find(read.begin(), read.end(), name) != read.end()) continue;
        problems.add(element.place, "\"" + element.name + "\" has no \"" + name + "\"");
    }
}

}  // namespace assetc
