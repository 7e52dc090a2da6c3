/*
 * Checks how KodoActionDataManager reads a file of action records and runs them on nodes. In most
 * tests ActionRecords builds the file and loads it; load() hands over raw bytes instead, for files
 * that are cut or nested without end. Actions are then asked for by the number of their record.
 * The manager is one object shared by all tests, so each test loads its own records before it asks
 * for an action.
 */
#include <fstream>
#include <sstream>

#include "engine/action/Composites.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "tests/engine/action/Runner.h"
#include "tests/support/ActionRecords.h"
#include "zokCore/component/editorData/KodoActionDataManager.h"

using engine::FiniteTimeAction;
using engine::Node;
using engine::RefPtr;
using engine::Vec2;
using engine::Vec3;

namespace {

class KodoActionDataManagerTest : public ActionTest {
protected:
    // Bytes that need not be a whole file.
    void load(const std::string& bytes) {
        folder.write("actions", bytes);
        manager.initWithFile(folder.file("actions"));
    }
    // Gives the records as the bytes of a file, for tests that cut them. Binary mode keeps bytes
    // that look like line ends as they are.
    std::string saved() const {
        records.write(folder.file("saved"));
        std::stringstream bytes;
        bytes << std::ifstream(folder.file("saved"), std::ios::binary).rdbuf();
        return bytes.str();
    }

    TempFolder folder;
    ActionRecords records;
    cc::KodoActionDataManager& manager = cc::KodoActionDataManager::getInstance();
};

// Its end, 60 higher after half a second, is what the expected positions below are made of.
const auto kMove = step("moveBy", {{"duration", "0.5"}, {"by", "0 60"}});

TEST_F(KodoActionDataManagerTest, SetsANodeUpAndRunsItsAction) {
    const int move = records.add(kMove);
    records.file.records[0].hasStart = true;
    // Offset, scale in percent, turn, and a colour with the opacity in its top byte: 0x80FF4020 is
    // opacity 128 with the colour 255, 64, 32.
    records.file.records[0].start = {{10, -5}, {50, 200}, {0, 0, 90}, 0x80FF4020};
    records.file.records.emplace_back().hasStart = true;
    // still has a start but no action, and empty has neither. The numbers follow the order in
    // which the records are added, so the first move is 0 and the number 3 lies behind the last
    // record.
    const int still = move + 1, empty = move + 2;
    records.file.records.emplace_back();
    records.load();

    manager.runActionByNode(node.get(), move, 7);
    EXPECT_EQ(node->getPosition(), Vec2(10, -5));
    EXPECT_EQ(Vec2(node->getScaleX(), node->getScaleY()), Vec2(0.5f, 2));
    EXPECT_EQ(node->getRotation3D(), Vec3(0, 0, 90));
    EXPECT_EQ(node->getColor(), engine::Color3B(255, 64, 32));
    EXPECT_EQ(node->getOpacity(), 128);
    EXPECT_TRUE(node->getActionByTag(7));
    seconds(0.5f);
    EXPECT_EQ(node->getPosition(), Vec2(10, 55));

    // The offset counts from wherever the node is. Without an action the rest is set all the same.
    manager.runActionByNode(node.get(), move, -1);
    // The move ended at (10, 55), and the offset (10, -5) is added to that.
    EXPECT_EQ(node->getPosition(), Vec2(20, 50));
    node->stopAllActions();
    manager.runActionByNode(node.get(), still, 7);
    // A start whose values were not set means scale 1 and full opacity, which replaces the 0.5 and
    // 128 from before.
    EXPECT_EQ(node->getScaleX(), 1);
    EXPECT_EQ(node->getOpacity(), 255);
    // Numbers without a record, a record with nothing in it and a missing node all have to pass
    // without starting anything.
    for (const int none : {-1, empty, 3}) manager.runActionByNode(node.get(), none, 7);
    manager.runActionByNode(nullptr, move, 7);
    EXPECT_EQ(node->getNumberOfRunningActions(), 0u);
}

TEST_F(KodoActionDataManagerTest, ACallerMayChangeTheAction) {
    const int move = records.add(kMove);
    records.file.records.emplace_back();
    records.load();

    // For a record without an action own is null, hence the question before clone(). The clone
    // makes the second step an object of its own.
    const auto twice = [](FiniteTimeAction* own) {
        return engine::Sequence::create({own, own ? own->clone() : nullptr});
    };
    manager.runActionByNodeBy(node.get(), move, twice, 100);
    EXPECT_TRUE(node->getActionByTag(100));
    seconds(1);
    // Two moves of 60, each half a second long.
    EXPECT_EQ(node->getPosition(), Vec2(0, 120));

    // Also where the record has none. It may refuse, too.
    manager.runActionByNodeBy(node.get(), move + 1, twice, 101);
    EXPECT_TRUE(node->getActionByTag(101));
    frames(2);
    // A null from the caller's function means that nothing is started, though the record itself
    // has an action.
    manager.runActionByNodeBy(
        node.get(), move, [](FiniteTimeAction*) { return nullptr; }, 102);
    EXPECT_FALSE(node->getActionByTag(102));
}

TEST_F(KodoActionDataManagerTest, EverybodyGetsAnActionOfHisOwn) {
    const int move = records.add(kMove);
    records.load();
    const RefPtr<FiniteTimeAction> one(manager.getGameActionBy(move)),
        other(manager.getGameActionBy(move));
    EXPECT_NE(one, other);
    EXPECT_EQ(one->getDuration(), 0.5f);
    EXPECT_EQ(other->getDuration(), 0.5f);

    const engine::LogCapture log;
    // -1 passes silently as no action. kInvalidGameAction gives no action either, but leaves a
    // message.
    EXPECT_FALSE(manager.getGameActionBy(-1));
    EXPECT_EQ(log.count("InvalidValue Used"), 0);
    EXPECT_FALSE(manager.getGameActionBy(cc::kInvalidGameAction));
    EXPECT_EQ(log.count("InvalidValue Used"), 1);
}

// What a newer editor might write.
TEST_F(KodoActionDataManagerTest, LeavesOutWhatItDoesNotKnow) {
    {
        zok::DataOutputStreamEx out(folder.file("actions"));
        const auto shorts = [&](const std::vector<int>& numbers) {
            for (const int number : numbers) out.writeShort(number);
        };
        // One type with the number 0, which declares a single decimal value. After it come the
        // number of records, 1, and the byte that says there is no start.
        shorts({1, 0, 1, cc::SourceActionType::ElementDecimal});
        shorts({1});
        out.writeChar(0);
        // A second value that its type does not declare, and within it an action of an unknown type
        // with three values, one without a type, and one of its own type.
        shorts({1, 0, 2});
        // The bytes of the first value. The second has none, because no declaration says of what
        // kind it is.
        out.writeInt(50);
        // Three inner actions. Type 99 announces three values, but no bytes follow for them, and
        // then 0 inner actions. The -1 stands alone, without any counts. The last is of type 0
        // with one value, the 75, and the 0 after that says nothing is inside it.
        shorts({3, 99, 3, 0, -1, 0, 1});
        out.writeInt(75);
        shorts({0});
        out.flush();
    }
    manager.initWithFile(folder.file("actions"));
    size_t innerCount = 0;
    manager.registActionCreaterFunc(0, [&](const cc::ActionData& data, const auto& inner) {
        // The inner actions are made before the outer one, which receives them. The last call is
        // therefore for the outer action, and the number that stays is 1 out of 3.
        innerCount = inner.size();
        const cc::ActionValues values(data);
        return engine::DelayTime::create(values.getFloat(0) + values.getFloat(1));
    });
    const FiniteTimeAction* action = manager.getGameActionBy(0);
    ASSERT_TRUE(action);
    EXPECT_EQ(action->getDuration(), 1);
    EXPECT_EQ(innerCount, 1u);
}

TEST_F(KodoActionDataManagerTest, KeepsTheActionsBeforeTheDamage) {
    const engine::LogCapture log;
    records.load();
    // An empty file counts as one that could not be loaded and not as a damaged one, which is why
    // the loop below starts with one byte.
    load("");
    EXPECT_EQ(log.count("Failed!"), 1);

    const int move = records.add(kMove);
    records.add(step("sequence", {}, {step("sound", {{"file", "a"}}), kMove, kMove}));
    const std::string whole = saved();
    for (size_t size = 1; size < whole.size(); ++size) {
        load(whole.substr(0, size));
        // This record is the last in the file, so it is never whole. The one before it must still
        // be there after the final load, which lacks a single byte.
        EXPECT_FALSE(manager.getGameActionBy(move + 1)) << size;
    }
    EXPECT_TRUE(manager.getGameActionBy(move));
    EXPECT_EQ(log.count("is damaged"), int(whole.size()) - 1);

    // Sequences in sequences without an end.
    std::string deep("\0\1\0\0\0\0\0\1\0\0\1", 11);
    // Each six bytes are an action of type 0 with no values and one action inside. At 100000
    // levels a reader that calls itself without a limit could run out of stack.
    for (int i = 0; i < 100000; ++i) deep.append("\0\0\0\0\0\1", 6);
    load(deep);
    EXPECT_FALSE(manager.getGameActionBy(0));
}

}  // namespace
