/*
 * Turns two binary files into lookups by form and element name: layout numbers and element trees
 * from one, control records from the other. Both readers empty their members, then gather each
 * form in locals and store it after its elements have been read, so the forms before a broken
 * place survive. Names lead to a pair of indices, and these to the layout numbers; a control
 * record holds numbers into the value pools instead of the values. Lookups that fail answer with
 * zeros, null or a shared neutral object.
 */
#include "zokCore/component/editorData/UIEditorData.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "zokCore/component/editorData/EditorFile.h"

namespace cc {

namespace {

constexpr int kWithThirdAnimation = 3;

// The return type only names `table.begin()` and never evaluates it, so an empty table is fine.
// Null means that either the form or the element is unknown.
template <class Table>
auto findIn(const Table& table, const std::string& formName, const std::string& elementName)
    -> decltype(engine::findValue(table.begin()->second, elementName)) {
    const auto* elements = engine::findValue(table, formName);
    return elements ? engine::findValue(*elements, elementName) : nullptr;
}

// Looks at the direct children first, then goes down into each of them in name order. The node
// itself is not compared, so a form's root is never found by its own name. This ends because an
// element is linked to one father at most, which keeps a circle of fathers out of reach of the
// root.
const BlockTreeData* findBelow(const BlockTreeData& node, const std::string& name) {
    if (const auto* child = engine::findValue(node.children, name)) return *child;
    for (const auto& child : node.children) {
        if (const BlockTreeData* found = findBelow(*child.second, name)) return found;
    }
    return nullptr;
}

}  // namespace

// --- layouts

void UIEditorData::initUIDataWithFile(const std::string& path) {
    // `trees_` and the children point into nodes that `treeNodes_` owns, so they must be emptied
    // together. Tree pointers handed out before a new load are invalid after it.
    animationNames_.clear();
    layouts_.clear();
    indices_.clear();
    trees_.clear();
    treeNodes_.clear();
    missing_.clear();

    readEditorFile(path, [this](InputStream& in) {
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            animationNames_.push_back(in.ReadStringUTF8());
        }
        // Other names of the editor, which the game has no use for.
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            // Read although unused, since the forms follow in the same stream and would otherwise
            // be read from the wrong place.
            in.ReadArray1Int16();
            in.ReadStringUTF8();
        }
        for (int left = in.ReadJInt16(); left > 0; --left) {
            if (!readFormLayout(in)) return false;
        }
        return !in.ranOut();
    });
}

bool UIEditorData::readFormLayout(InputStream& in) {
    // The position that this form will take in `layouts_`. It holds because nothing else is added
    // there before the end of this method, and a form that fails is not added at all.
    const int formIndex = static_cast<int>(layouts_.size());
    const int elementCount = in.ReadJInt16();
    const std::string formName = in.ReadStringUTF8();

    std::vector<Layout> layouts;
    std::map<std::string, UIDataIndex> indices;
    std::map<std::string, std::unique_ptr<BlockTreeData>> nodes;
    for (int i = 0; i < elementCount; ++i) {
        const std::string name = in.ReadStringUTF8();
        const std::string fatherName = in.ReadStringUTF8();
        layouts.push_back(readLayout(in));
        if (in.ranOut()) return false;
        // The index `i` counts unnamed elements too, so it matches the place in `layouts`. For a
        // repeated name the first place stays.
        if (!name.empty()) indices.emplace(name, UIDataIndex{formIndex, i, fatherName});
        // The first element is the form itself.
        if (i > 0) {
            nodes[name] = std::make_unique<BlockTreeData>(BlockTreeData{name, fatherName, {}});
        }
    }

    // Linking waits until all nodes exist, as an element may come before its father in the file.
    // An empty father name means the root. An element whose father is named but not among the
    // nodes is left out of the tree, while its layout can still be looked up.
    auto root = std::make_unique<BlockTreeData>(BlockTreeData{formName, "", {}});
    for (const auto& [name, node] : nodes) {
        const auto father = nodes.find(node->fatherName);
        if (node->fatherName.empty()) {
            root->children[name] = node.get();
        } else if (father != nodes.end()) {
            father->second->children[name] = node.get();
        }
    }

    layouts_.push_back(std::move(layouts));
    // When a form is listed twice, `merge` adds only the names that are new, so known ones keep
    // their earlier indices. The tree is replaced by the later one; the nodes of the earlier one
    // live on in `treeNodes_`.
    indices_[formName].merge(indices);
    trees_[formName] = root.get();
    treeNodes_.push_back(std::move(root));
    for (auto& node : nodes) treeNodes_.push_back(std::move(node.second));
    return true;
}

UIEditorData::Layout UIEditorData::readLayout(InputStream& in) {
    Layout layout;
    for (int type = 0; type < kLayoutValueCount; ++type) {
        // The record kind is value 0 and so is known by the time value 22 is reached. Kind 3 takes
        // 25 numbers from the stream; any other kind takes 22, and the last three become -1.
        const bool there = type < kThirdAnimation || layout[kRecordKind] == kWithThirdAnimation;
        layout[static_cast<size_t>(type)] = there ? in.ReadJInt16() : int16_t(-1);
    }
    return layout;
}

int16_t UIEditorData::getBlockDataByType(int formIndex, int elementIndex, int type) const {
    // A negative index turns into a huge unsigned number, so one comparison covers both ends. The
    // index -1 of an unknown name thus gives 0.
    const auto form = static_cast<size_t>(formIndex), element = static_cast<size_t>(elementIndex);
    if (form >= layouts_.size() || element >= layouts_[form].size()) return 0;
    const auto& values = layouts_[form][element];
    return static_cast<size_t>(type) < values.size() ? values[static_cast<size_t>(type)] : 0;
}

int16_t UIEditorData::getBlockDataByType(const std::string& formName,
                                         const std::string& elementName, int type) const {
    const UIDataIndex& index = getUIDataIndexByName(formName, elementName);
    return getBlockDataByType(index.formIndex, index.elementIndex, type);
}

engine::Rect UIEditorData::getBlockRect(int formIndex, int elementIndex) const {
    const auto value = [=](int type) {
        return static_cast<float>(getBlockDataByType(formIndex, elementIndex, type));
    };
    return {value(kX), value(kY), value(kWidth), value(kHeight)};
}

engine::Rect UIEditorData::getBlockRect(const std::string& formName,
                                        const std::string& elementName) const {
    // Unknown names lead to the indices -1 and -1, and so to a rectangle of four zeros.
    const UIDataIndex& index = getUIDataIndexByName(formName, elementName);
    return getBlockRect(index.formIndex, index.elementIndex);
}

const std::string& UIEditorData::getBlockFatherName(const std::string& formName,
                                                    const std::string& elementName) const {
    return getUIDataIndexByName(formName, elementName).fatherName;
}

const UIEditorData::UIDataIndex& UIEditorData::getUIDataIndexByName(
    const std::string& formName, const std::string& elementName) const {
    // Static, because callers get a reference that has to outlive this call.
    static const UIDataIndex kNone;
    const UIDataIndex* index = findIn(indices_, formName, elementName);
    return index ? *index : kNone;
}

const std::string& UIEditorData::getAniFileNameByUIAniID(int animation) const {
    static const std::string kUnknown = "unknownFile";
    const auto place = static_cast<size_t>(animation);
    return place < animationNames_.size() ? animationNames_[place] : kUnknown;
}

// --- trees

std::vector<std::string> UIEditorData::getFormNames() const {
    // In the map's order, sorted by name and not as in the file; a form that is listed twice
    // appears once.
    std::vector<std::string> names;
    for (const auto& tree : trees_) names.push_back(tree.first);
    return names;
}

const BlockTreeData* UIEditorData::getFormTree(const std::string& formName) const {
    const auto* root = engine::findValue(trees_, formName);
    return root ? *root : nullptr;
}

const BlockTreeData* UIEditorData::getBlockTreeDataByName(const std::string& formName,
                                                          const std::string& elementName) const {
    const BlockTreeData* root = getFormTree(formName);
    return root ? findBelow(*root, elementName) : nullptr;
}

// --- controls

void UIEditorData::initUIControlDataWithFile(const std::string& path) {
    // Records hold pool numbers, so records and pools must be emptied together; an old record
    // would otherwise point at unrelated new values.
    controlTypes_.clear();
    controls_.clear();
    ints_.clear();
    unsigneds_.clear();
    floats_.clear();
    texts_.clear();

    readEditorFile(path, [this](InputStream& in) {
        // The types have to be read before the forms, because the field codes of a type decide how
        // the values of its records are read.
        for (int left = in.ReadJInt16(); left > 0 && !in.ranOut(); --left) {
            UISourceControlType type;
            type.typeName = in.ReadStringUTF8();
            type.fieldCodes = in.ReadArray1Int16();
            controlTypes_.push_back(std::move(type));
        }
        for (int left = in.ReadJInt16(); left > 0; --left) {
            if (!readFormControls(in)) return false;
        }
        return !in.ranOut();
    });
}

bool UIEditorData::readFormControls(InputStream& in) {
    const std::string formName = in.ReadStringUTF8();
    ControlRecords records;
    for (int left = in.ReadJInt16(); left > 0; --left) {
        const std::string name = in.ReadStringUTF8();
        UISourceControlData record;
        record.typeIndex = in.ReadJInt16();
        // Such an element is never built.
        if (record.typeIndex < 0) continue;
        if (!readValues(in, record)) return false;
        records[name] = std::move(record);
    }
    if (in.ranOut()) return false;

    // What an earlier list of the same form has more stays.
    ControlRecords& stored = controls_[formName];
    // The new records win, and `merge` moves over only the names they lack. With a and b stored
    // and b and c new, a stays as it was, while b and c come from the new list.
    records.merge(stored);
    stored = std::move(records);
    return true;
}

bool UIEditorData::readValues(InputStream& in, UISourceControlData& record) {
    const auto type = static_cast<size_t>(record.typeIndex);
    const int valueCount = in.ReadJInt16();
    // Without a declared type the size of the values is unknown, so the rest of the file cannot be
    // read either.
    if (type >= controlTypes_.size()) return false;
    const std::vector<int16_t>& codes = controlTypes_[type].fieldCodes;
    // Fewer values than field codes are accepted; the record then simply has fewer numbers.
    if (valueCount > static_cast<int>(codes.size())) return false;

    for (int i = 0; i < valueCount; ++i) {
        // The code decides both how many bytes are read and which pool gets the value. Whoever
        // reads the number back has to ask the same pool, since each pool counts from 0. Codes 2,
        // 3 and 6 share the one for integers.
        switch (codes[static_cast<size_t>(i)]) {
            case 1:
                record.valueIndices.push_back(texts_.add(in.ReadStringUTF8()));
                break;
            case 2:
                record.valueIndices.push_back(ints_.add(in.ReadJInt32()));
                break;
            case 3:
            case 6:
                record.valueIndices.push_back(ints_.add(in.ReadJInt16()));
                break;
            case 4:
                record.valueIndices.push_back(unsigneds_.add(in.ReadJUInt32()));
                break;
            case 5:
                // Stored as hundredths: 150 becomes 1.5.
                record.valueIndices.push_back(
                    floats_.add(static_cast<float>(in.ReadJInt32() / 100.0)));
                break;
        }
    }
    return !in.ranOut();
}

const UIEditorData::ControlRecords* UIEditorData::getControlRecords(
    const std::string& formName) const {
    return engine::findValue(controls_, formName);
}

const UISourceControlData& UIEditorData::getUISourceControlData(
    const std::string& formName, const std::string& elementName) const {
    static const UISourceControlData kNone;
    const UISourceControlData* record = findIn(controls_, formName, elementName);
    return record ? *record : kNone;
}

// --- what code has asked for in vain

void UIEditorData::noteMissing(const std::string& formName, const std::string& elementName) {
    if (elementName.empty()) return;  // a tutorial's step may name no control
    const std::string control = formName + "/" + elementName;
    if (missing_.insert(control).second)
        engine::log("There is no such control: %s", control.c_str());
}

}  // namespace cc
