/*
 * Builds the two files of UIEditorData byte by byte and checks what can be asked for afterwards.
 * One file holds the layout: forms whose elements name their fathers and become a tree. The other
 * holds the controls: types with the kinds of their values, then the values of each control. Bytes
 * writes the items in the order in which the reader expects them, and the fixture saves them and
 * loads them into one UIEditorData. Further tests cut the files, give controls that do not fit
 * their types, and pin the list of control types.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "tests/support/TempFolder.h"
#include "tools/assetc/forms/UIFiles.h"
#include "zokCore/component/editorData/UIEditorData.h"
#include "zokCore/component/ui/UIControlTypes.h"

using cc::UIEditorData;

namespace {

// The bytes of one of the files, written item by item.
class Bytes {
public:
    // Each number takes sixteen bits, and the list is written in the given order. Like the other
    // writers it returns the object itself, so that calls can be chained.
    Bytes& shorts(std::initializer_list<int> values) {
        for (const int value : values) out_.writeShort(value);
        return *this;
    }
    Bytes& integer(int value) {
        out_.writeInt(value);
        return *this;
    }
    Bytes& text(const char* value) {
        out_.writeUTF(std::string(value));
        return *this;
    }
    // An element whose layout values are 100, 101, ... after the first one.
    Bytes& element(const char* name, const char* father, int kind) {
        // The kind is value 0, so value n is written as 100 + n. An element of kind 3 has 25
        // values, the others 22, and a wrong number here would shift all the elements behind it.
        text(name).text(father).shorts({kind});
        for (int i = 1; i < (kind == 3 ? 25 : 22); ++i) shorts({100 + i});
        return *this;
    }
    // Gives what has been written so far without saving it. The string belongs to this object, so
    // the result of a temporary Bytes has to be copied or used within the same expression.
    const std::string& get() const { return out_.pending(); }

private:
    // It has no file name, as nothing is ever saved through it.
    zok::DataOutputStreamEx out_{""};
};

class UIEditorDataTest : public testing::Test {
protected:
    void loadForms(const std::string& bytes) {
        write(bytes);
        data.initUIDataWithFile(folder.file("ui.bin"));
    }
    void loadControls(const std::string& bytes) {
        write(bytes);
        data.initUIControlDataWithFile(folder.file("ui.bin"));
    }
    std::vector<std::string> children(const std::string& form, const std::string& element) {
        // An empty element asks for the root of the form. The form and the element have to exist.
        // The names come in the order in which the tree keeps its children, not that of the file.
        const cc::BlockTreeData* node =
            element.empty() ? data.getFormTree(form) : data.getBlockTreeDataByName(form, element);
        std::vector<std::string> names;
        for (const auto& child : node->children) names.push_back(child.first);
        return names;
    }

    TempFolder folder;
    UIEditorData data;

private:
    void write(const std::string& bytes) { folder.write("ui.bin", bytes); }
};

using testing::ElementsAre;
using testing::IsEmpty;

// Apart from the plain cases the first form has an element that stands before its father, one
// whose father does not exist and two of the same name. The second form has nothing but itself.
Bytes shopLayout() {
    Bytes bytes;
    bytes.shorts({2}).text("button").text("panel");     // animations
    bytes.shorts({1, 2, 7, 7}).text("something else");  // names that are skipped
    bytes.shorts({2, 6}).text("shop");                  // two forms; the first has 6 elements
    bytes.element("shop", "", 0);
    bytes.element("title", "panel", 3);
    bytes.element("panel", "", 0);
    bytes.element("close", "panel", 0);
    bytes.element("lost", "nobody", 0);
    bytes.element("panel", "", 3);  // a second one of that name
    bytes.shorts({1}).text("empty").element("empty", "", 0);
    return bytes;
}

TEST_F(UIEditorDataTest, ReadsWhereEverythingStands) {
    loadForms(shopLayout().get());

    EXPECT_EQ(data.getAniFileNameByUIAniID(1), "panel");
    EXPECT_EQ(data.getAniFileNameByUIAniID(2), "unknownFile");
    EXPECT_EQ(data.getAniFileNameByUIAniID(-1), "unknownFile");

    // The first element bears the name of the form and is its root, and panel, without a father,
    // hangs below it. lost is in no tree, since there is no nobody.
    EXPECT_THAT(children("shop", ""), ElementsAre("panel"));
    EXPECT_THAT(children("shop", "panel"), ElementsAre("close", "title"));
    EXPECT_THAT(children("empty", ""), IsEmpty());
    EXPECT_FALSE(data.getBlockTreeDataByName("shop", "lost"));
    EXPECT_FALSE(data.getBlockTreeDataByName("shop", "shop"));
    EXPECT_FALSE(data.getFormTree("battle"));

    // The last value, number 24, exists for kind 3 only. An element of another kind answers -1 for
    // the third animation.
    EXPECT_EQ(data.getBlockDataByType("shop", "title", UIEditorData::kThirdAnimationFrame), 124);
    EXPECT_EQ(data.getBlockDataByType("shop", "close", UIEditorData::kThirdAnimation), -1);
    // The rectangle is made of the values 9 to 12, which are 109 to 112 here.
    EXPECT_EQ(data.getBlockRect("shop", "close").origin, engine::Vec2(109, 110));
    EXPECT_EQ(data.getBlockRect("shop", "close").size, engine::Size(111, 112));
    EXPECT_EQ(data.getBlockFatherName("shop", "title"), "panel");
    // The first of two equal names gives the layout.
    EXPECT_EQ(data.getUIDataIndexByName("shop", "panel").elementIndex, 2);

    EXPECT_EQ(data.getUIDataIndexByName("shop", "nobody").formIndex, -1);
    EXPECT_EQ(data.getBlockDataByType("nobody", "nobody", UIEditorData::kX), 0);
    // The form has the elements 0 to 5, so 6 is the first number without one.
    EXPECT_EQ(data.getBlockDataByType(0, 6, UIEditorData::kX), 0);
}

// Type 0 has one field of each kind from 1 to 6, type 1 has the unknown kind 9 between two
// integers. The bytes of each control have to match the kinds of its type, since nothing in
// between marks where a value ends.
Bytes shopControls() {
    Bytes bytes;
    bytes.shorts({2});
    bytes.text("all kinds").shorts({6, 1, 2, 3, 4, 5, 6});
    bytes.text("with an unknown kind").shorts({3, 2, 9, 2});
    bytes.shorts({2}).text("shop").shorts({4});
    // Type 0 with six values: a text, an integer, a short, an integer without sign, hundredths and
    // another short.
    bytes.text("a").shorts({0, 6}).text("Buy").integer(-70000).shorts({-3});
    bytes.integer(-1).integer(150).shorts({-70});
    // A type of -1 stands alone, with no count of values after it.
    bytes.text("template").shorts({-1});
    // Three values are announced but two are written, because the kind 9 has no bytes.
    bytes.text("b").shorts({1, 3}).integer(-70000).integer(5);
    // A control may have fewer values than its type has fields.
    bytes.text("c").shorts({0, 1}).text("Buy");
    bytes.text("empty").shorts({0});
    return bytes;
}

TEST_F(UIEditorDataTest, ReadsWhatEverythingIs) {
    loadControls(shopControls().get());

    const std::vector<int> a = data.getUISourceControlData("shop", "a").valueIndices;
    ASSERT_EQ(a.size(), 6u);
    EXPECT_EQ(data.getControlStringDataByFindIndex(a[0]), "Buy");
    EXPECT_EQ(data.getControlIntDataByFindIndex(a[1]), -70000);
    EXPECT_EQ(data.getControlIntDataByFindIndex(a[2]), -3);
    // The same four bytes as -1, read without a sign.
    EXPECT_EQ(data.getControlUIntDataByFindIndex(a[3]), 0xFFFFFFFF);
    // 150 hundredths.
    EXPECT_EQ(data.getControlFloatDataByFindIndex(a[4]), 1.5f);
    EXPECT_EQ(data.getControlIntDataByFindIndex(a[5]), -70);

    // A value of unknown kind takes no bytes and no place; equal values are kept once.
    EXPECT_THAT(data.getUISourceControlData("shop", "b").valueIndices, ElementsAre(a[1], 3));
    EXPECT_THAT(data.getUISourceControlData("shop", "c").valueIndices, ElementsAre(a[0]));

    // The template is known to this call with the type -1, but does not appear among the records
    // of its form.
    EXPECT_EQ(data.getUISourceControlData("shop", "template").typeIndex, -1);
    EXPECT_EQ(data.getControlRecords("shop")->count("template"), 0u);
    EXPECT_THAT(*data.getControlRecords("empty"), IsEmpty());
    EXPECT_EQ(data.getControlRecords("battle"), nullptr);

    EXPECT_EQ(data.getControlIntDataByFindIndex(99), 0);
    EXPECT_EQ(data.getControlStringDataByFindIndex(-1), "");
}

// Whatever is missing at the end, what came whole is there and nothing is half there.
TEST_F(UIEditorDataTest, KeepsTheWholeFormsOfADamagedFile) {
    const std::string layout = shopLayout().get(), controls = shopControls().get();
    // The size of the second form alone, written again in the same way. What is left of the file
    // without it is the shortest length at which the first form is whole, and the two pieces must
    // therefore stay equal to the end of shopLayout().
    const size_t secondForm =
        Bytes().shorts({1}).text("empty").element("empty", "", 0).get().size();
    // The same for the controls, where the name comes before the count.
    const size_t secondList = Bytes().text("empty").shorts({0}).get().size();
    for (size_t length = 0; length < layout.size(); ++length) {
        loadForms(layout.substr(0, length));
        // Expected exactly from that length on: one byte less and the form must not be there at
        // all.
        EXPECT_EQ(data.getFormTree("shop") != nullptr, length >= layout.size() - secondForm);
        EXPECT_FALSE(data.getFormTree("empty"));
    }
    for (size_t length = 0; length < controls.size(); ++length) {
        loadControls(controls.substr(0, length));
        EXPECT_EQ(data.getControlRecords("shop") != nullptr,
                  length >= controls.size() - secondList);
        EXPECT_FALSE(data.getControlRecords("empty"));
    }
}

TEST_F(UIEditorDataTest, StopsAtAControlThatItsTypesDoNotFit) {
    const struct {
        const char* what;
        int type, values;
    } cases[] = {{"an unknown type", 1, 0}, {"more values than fields", 0, 3}};
    for (const auto& each : cases) {
        Bytes bytes;
        // One type with two fields, both of kind 2. The form good comes first and has no controls,
        // so it shows that the forms before the bad one are kept.
        bytes.shorts({1}).text("type").shorts({2, 2, 2}).shorts({2}).text("good").shorts({0});
        bytes.text("bad").shorts({1}).text("a").shorts({each.type, each.values});
        // Enough bytes for all announced values, so that the loading stops because the control
        // does not fit and not because the file ends.
        bytes.integer(1).integer(2).integer(3);
        engine::LogCapture log;
        loadControls(bytes.get());
        EXPECT_TRUE(data.getControlRecords("good")) << each.what;
        EXPECT_FALSE(data.getControlRecords("bad")) << each.what;
        EXPECT_EQ(log.count("damaged"), 1) << each.what;
    }
}

TEST_F(UIEditorDataTest, IsEmptyAfterAMissingFile) {
    // Loaded first, so that the test sees the old form disappear when the next file is missing.
    loadForms(shopLayout().get());
    engine::LogCapture log;
    data.initUIDataWithFile("UI/none.bin");
    EXPECT_EQ(log.count("LoadFile :UI/none.bin Failed!"), 1);
    EXPECT_FALSE(data.getFormTree("shop"));
}

// The order of the types and the kinds of their values are what every layout file relies on.
TEST(UIControlTypesTest, HaveTheirKindsOfValues) {
    // One text for each type, with one digit for each field, its kind. A type or a field that is
    // added, removed or moved changes the list, and files written before would then be read with
    // the wrong kinds.
    std::vector<std::string> codes;
    for (const cc::UIControlType& type : cc::uiControlTypes()) {
        codes.emplace_back();
        for (const auto& field : type.fields) codes.back() += std::to_string(field.kind);
    }
    EXPECT_THAT(codes, ElementsAre("222422222", "22222222222", "22211242224242242222225522",
                                   "22211242242222225521255", "222124222214222551", "22222222",
                                   "2221", "2221122", "2222225222222", "2222222221242", "2222",
                                   "222141122", "2221214552", "22211144222222", "2222555555555555",
                                   "2255222", "2211251", "225122", "2215555422", "212222", "542212",
                                   "222", "221224", "2221122155555211552521222221155121"));
}

}  // namespace
