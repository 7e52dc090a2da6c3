#pragma once

#include <string>
#include <vector>

#include "TempFolder.h"
#include "zokCore/component/editorData/AnimationData.h"

// A clip without pictures. Each action is a list of key frames, given by their durations. The base
// value 0 of a key frame is its number in the clip, counted from 1, so that a test sees where a
// player is.
cc::AnimationData flipBook(const std::vector<std::vector<int>>& actions);

// Files of animations that the game finds while this lives.
class AnimationFiles {
public:
    AnimationFiles();

    // The scene data's list of animations: their numbers are their places.
    void number(const std::vector<std::string>& names) const;
    void addClip(const std::string& name, const cc::AnimationData& clip) const;
    // With the skeleton's animations as actions in that order. The boxes of action 0 are 10 x 20
    // for attacks and 30 x 40 for collisions, and grow by 1 with each.
    void addSkeleton(const std::string& name, const std::string& json,
                     const std::vector<std::string>& actions) const;
    // Sounds that can be played, as "sounds/NAME.mp3". The editor's numbers are their places.
    void addSounds(const std::vector<std::string>& names) const;
    void write(const std::string& name, const std::string& content) const;

private:
    TempFolder folder_;
};
