/*
 * Times the updates of 100 nodes that share one parsed skeleton. Its text is built in memory and
 * parsed once, and the nodes are put at different moments of one animation before the measuring
 * starts, so that neither parsing nor setting up is counted.
 */
#include "engine/skeleton/SkeletonNode.h"
#include "tests/bench/Bench.h"

using namespace engine;

namespace {

// 20 bones that all turn and move along curves.
std::string swayingTail() {
    std::string bones, timelines;
    for (int i = 0; i < 20; ++i) {
        const std::string name = '"' + std::to_string(i) + '"', comma = i > 0 ? ", " : "";
        // Bone 0 has no parent and is the root; bone 1 names "0", bone 2 names "1", which makes
        // one chain of 20.
        const std::string parent = i > 0 ? R"(, "parent": ")" + std::to_string(i - 1) + '"' : "";
        bones += comma + R"({"name": )" + name + parent + R"(, "x": 10})";
        timelines += comma + name + R"(: {
            "rotate": [{"curve": [0.3, 0, 0.7, 1]}, {"time": 0.5, "angle": 20, "curve": 0.25}, {"time": 1}],
            "translate": [{"x": 5}, {"time": 0.3, "y": 5}, {"time": 1, "x": 5}]})";
    }
    return R"({"bones": [)" + bones + R"(], "animations": {"sway": {"bones": {)" + timelines +
           "}}}}";
}

void skeletons(benchmark::State& state) {
    const RefPtr<skeleton::SkeletonData> data =
        skeleton::SkeletonData::createFromText(swayingTail(), "tail", nullptr);
    std::vector<RefPtr<SkeletonNode>> nodes;
    for (int i = 0; i < 100; ++i) {
        nodes.emplace_back(SkeletonNode::createWithData(data.get()));
        // Node 50 starts at 0.5 of the one second that the timelines last, so the nodes do not do
        // the same work in step.
        nodes.back()->setAnimation(0, "sway", true)->setTrackTime(float(i) / 100);
    }
    measure(state, [&] {
        for (const RefPtr<SkeletonNode>& node : nodes) node->update(1 / 60.0f);
    });
}

FIGURE(skeletons, "100 skeletons of 20 bones, played without drawing", "2 ms");

}  // namespace
