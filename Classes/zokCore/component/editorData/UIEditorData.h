#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "zokCore/component/editorData/ValuePool.h"

namespace cc {

class InputStream;

// An element of a form and what hangs below it.
struct BlockTreeData {
    std::string name;
    std::string fatherName;
    // By name, which is the order in which they are built.
    std::map<std::string, BlockTreeData*> children;
};

// What an element is, and its values as numbers in the pools. See `UIControlValues`.
struct UISourceControlData {
    int typeIndex = -1;
    std::vector<int> valueIndices;
};

// A control type as the file declares it: how each value is stored.
struct UISourceControlType {
    std::string typeName;
    std::vector<int16_t> fieldCodes;
};

// All forms as the UI editor describes them: the tree of their elements, where each element stands,
// and what kind of control it is. Read once at start.
//
// The editor's places are in a space of 480 x 854 that counts from the top left corner. Names and
// numbers that do not exist give neutral values.
class UIEditorData {
public:
    // The layout values of an element.
    enum FormDataType {
        kRecordKind = 0,  // 3: the third animation is there
        kDepth = 1,
        kAnimation = 2,  // a UI animation, its action and its frame; -1 for none
        kAnimationAction = 3,
        kAnimationFrame = 4,
        kAlignment = 5,
        kHidden = 7,
        kX = 9,
        kY = 10,
        kWidth = 11,
        kHeight = 12,
        kScaleX = 15,  // in percent
        kScaleY = 16,
        kAdapt = 17,  // how the element follows the size of the screen
        kSwitch = 18,
        kSecondAnimation = 19,
        kSecondAnimationAction = 20,
        kSecondAnimationFrame = 21,
        kThirdAnimation = 22,
        kThirdAnimationAction = 23,
        kThirdAnimationFrame = 24,
        kLayoutValueCount = 25
    };

    struct UIDataIndex {
        int formIndex = -1;
        int elementIndex = -1;
        std::string fatherName;
    };

    using ControlRecords = std::map<std::string, UISourceControlData>;

    // --- reading: first the layouts, then the controls. A file that is cut short or contradicts
    // itself gives the forms before that place.

    void initUIDataWithFile(const std::string& path);
    void initUIControlDataWithFile(const std::string& path);

    // --- layouts

    int16_t getBlockDataByType(int formIndex, int elementIndex, int type) const;
    int16_t getBlockDataByType(const std::string& formName, const std::string& elementName,
                               int type) const;
    engine::Rect getBlockRect(int formIndex, int elementIndex) const;
    engine::Rect getBlockRect(const std::string& formName, const std::string& elementName) const;
    const std::string& getBlockFatherName(const std::string& formName,
                                          const std::string& elementName) const;
    // Both indices are -1 for unknown names.
    const UIDataIndex& getUIDataIndexByName(const std::string& formName,
                                            const std::string& elementName) const;
    // "unknownFile" when there is no such animation.
    const std::string& getAniFileNameByUIAniID(int animation) const;

    // --- trees

    std::vector<std::string> getFormNames() const;
    // Null for an unknown form.
    const BlockTreeData* getFormTree(const std::string& formName) const;
    // An element below the form's root, or null.
    const BlockTreeData* getBlockTreeDataByName(const std::string& formName,
                                                const std::string& elementName) const;

    // --- controls

    // Null when the form has no list of controls.
    const ControlRecords* getControlRecords(const std::string& formName) const;
    // The type is -1 for unknown names.
    const UISourceControlData& getUISourceControlData(const std::string& formName,
                                                      const std::string& elementName) const;
    int getControlIntDataByFindIndex(int index) const { return ints_.get(index); }
    unsigned getControlUIntDataByFindIndex(int index) const { return unsigneds_.get(index); }
    float getControlFloatDataByFindIndex(int index) const { return floats_.get(index); }
    const std::string& getControlStringDataByFindIndex(int index) const {
        return texts_.get(index);
    }

    // --- what code has asked for in vain, as "quit/bt2". Layouts may leave a control out, so
    // nobody would notice a misspelt one; the tests look here.

    // The first time is a line in the log.
    void noteMissing(const std::string& formName, const std::string& elementName);
    const std::set<std::string>& getMissing() const { return missing_; }

private:
    using Layout = std::array<int16_t, kLayoutValueCount>;

    // Each answers false when the data does not hold what it promises; the form is then left out.
    bool readFormLayout(InputStream& in);
    bool readFormControls(InputStream& in);
    bool readValues(InputStream& in, UISourceControlData& record);
    static Layout readLayout(InputStream& in);

    std::vector<std::string> animationNames_;
    std::vector<std::vector<Layout>> layouts_;  // by form and element
    std::map<std::string, std::map<std::string, UIDataIndex>> indices_;
    std::map<std::string, BlockTreeData*> trees_;
    std::vector<std::unique_ptr<BlockTreeData>> treeNodes_;

    std::vector<UISourceControlType> controlTypes_;
    std::map<std::string, ControlRecords> controls_;
    ValuePool<int> ints_;
    ValuePool<unsigned> unsigneds_;
    ValuePool<float> floats_;
    ValuePool<std::string> texts_;

    std::set<std::string> missing_;
};

}  // namespace cc
