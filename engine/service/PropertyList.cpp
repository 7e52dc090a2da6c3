/*
 * Parses XML with pugixml, checks its depth and then turns the tree into nested values. The check
 * has to come before `read`, whose recursion goes as deep as the elements do. The element's name
 * picks the kind, and a name that is not listed gives the text.
 */
#include "engine/service/PropertyList.h"

#include <pugixml.hpp>

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

// Walks without recursion, which is what a damaged file would exhaust.
struct DepthCheck : pugi::xml_tree_walker {
    static constexpr int kDeepest = 100;
    bool for_each(pugi::xml_node&) override { return depth() <= kDeepest; }
};

Value read(const pugi::xml_node& element);

Value readDictionary(const pugi::xml_node& element) {
    Value::Object members;
    for (const pugi::xml_node& key : element.children("key")) {
        // A key `a` followed by an integer element with 3 gives the member a = 3. A key with
        // nothing behind it gets an empty text, since pugixml's null node has neither name nor
        // text.
        members.push_back({key.text().get(), read(key.next_sibling())});
    }
    return Value(std::move(members));
}

Value readArray(const pugi::xml_node& element) {
    Value::Array items;
    for (const pugi::xml_node& item : element.children()) items.push_back(read(item));
    return Value(std::move(items));
}

Value read(const pugi::xml_node& element) {
    const std::string kind = element.name();
    const Value text = element.text().get();
    if (kind == "dict") return readDictionary(element);
    if (kind == "array") return readArray(element);
    if (kind == "true" || kind == "false") return kind == "true";
    if (kind == "integer") return text.toInt();
    if (kind == "real") return text.toDouble();
    return text;
}

}  // namespace

Value readPropertyList(const std::string& file) {
    const std::string text = Files::get().readText(file);
    if (text.empty()) return {};
    Value list = parsePropertyList(text);
    if (list.isNull()) log("%s is no property list", file.c_str());
    return list;
}

Value parsePropertyList(const std::string& text) {
    pugi::xml_document document;
    // Texts of blanks only are texts too.
    const unsigned options = pugi::parse_default | pugi::parse_ws_pcdata_single;
    // Blanks are kept where they are an element's sole content. Those between a key and its value
    // are dropped; `next_sibling` would find them instead of the value.
    if (!document.load_buffer(text.data(), text.size(), options)) return {};
    DepthCheck check;
    if (!document.traverse(check)) return {};
    const pugi::xml_node root = document.child("plist").first_child();
    return root ? read(root) : Value();
}

}  // namespace engine
