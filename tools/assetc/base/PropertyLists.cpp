/*
 * Walks a value recursively, adds a matching XML element for each part under a "plist" root, and
 * returns the document as text.
 */
#include "tools/assetc/base/PropertyLists.h"

#include <pugixml.hpp>
#include <sstream>

namespace assetc {

namespace {

void append(pugi::xml_node parent, const engine::Value& value) {
    if (value.isObject()) {
        pugi::xml_node dictionary = parent.append_child("dict");
        for (const auto& member : value.members()) {
            // A dictionary pairs each key with the element right behind it, so the key must be
            // added before its value.
            dictionary.append_child("key").text().set(member.name.c_str());
            append(dictionary, member.value);
        }
    } else if (value.isArray()) {
        pugi::xml_node array = parent.append_child("array");
        for (const engine::Value& item : value.items()) append(array, item);
    } else if (value.isBool()) {
        parent.append_child(value.asBool() ? "true" : "false");
    } else {
        // The narrower question comes first, so whole numbers become "integer" and other numbers
        // "real". Whatever matched no question ends up as a "string".
        const char* kind = value.isInt64() ? "integer" : value.isNumber() ? "real" : "string";
        parent.append_child(kind).text().set(value.toString().c_str());
    }
}

}  // namespace

std::string propertyListText(const engine::Value& root) {
    pugi::xml_document document;
    pugi::xml_node list = document.append_child("plist");
    list.append_attribute("version") = "1.0";
    append(list, root);

    std::ostringstream text;
    document.save(text, " ");
    return text.str();
}

}  // namespace assetc
