#pragma once

#include <map>
#include <set>

#include "tools/assetc/Workshop.h"
#include "tools/assetc/base/Json.h"
#include "zokCore/component/editorData/AnimationData.h"

namespace assetc {

// Puts one clip together from the pictures of its folder.
class ClipMaker {
public:
    ClipMaker(Workshop& workshop, std::string name, std::vector<const Picture*> pictures)
        : workshop_(workshop), name_(std::move(name)), pictures_(std::move(pictures)) {}

    // Makes every picture an action that stands still.
    void addStills();
    // Reads a source of "clips/".
    void addMoves(const Json& json);

    // The names of the actions in the order of their numbers.
    const std::vector<std::string>& actions() const { return actions_; }
    // Writes the clip and the pages with its pictures.
    void write();

private:
    using Value = rapidjson::Value;
    using Tint = cc::AnimationData::Tint;

    void beginAction(const std::string& name);
    void beginKeyFrame(int steps);
    void addPart(const Picture& picture, engine::Vec2 center, bool flipped, const Tint& tint);
    void setBoxes(const engine::Rect& collision, const engine::Rect& attack);
    // What can be hit and what hits, unless a source says otherwise: the middle of the key frame,
    // without its glow and its tips.
    engine::Rect middle() const;

    void readKeyFrame(const Json& json, const Value& source);
    void readPart(const Json& json, const Value& source);
    Tint readTint(const Json& json, const Value& source);
    // Null, and a problem, when the clip has no picture of that name.
    const Picture* find(const Json& json, const Value& name);

    void addPage(const std::string& name, bool ofLight);

    Workshop& workshop_;
    std::string name_;
    std::vector<const Picture*> pictures_;

    cc::AnimationData clip_;
    std::vector<std::string> actions_;
    std::vector<const Picture*> shown_;  // by module
    engine::Rect seen_;                  // by the key frame's parts, with y pointing down
    std::set<const Picture*> light_;
    // For each other look of the clip, the pictures that take the place of others.
    std::vector<std::map<const Picture*, const Picture*>> looks_;
};

}  // namespace assetc
