/*
 * Lays out small clips, skeletons, name lists and sounds as files, so that tests can play
 * animations without real assets. Each format is serialised into a stream in memory, and the
 * pending bytes go through write into a temporary folder that the constructor has made searchable.
 * number and addSounds also have the game read their list at once, while addClip and addSkeleton
 * only leave files to be found.
 */
#include "Animations.h"

#include "core/DataOutputStreamEx.h"
#include "engine/service/Files.h"
#include "tests/support/Sounds.h"
#include "tools/assetc/animations/ClipFile.h"
#include "zokCore/component/SingletonT.h"
#include "zokCore/component/SoundManager.h"
#include "zokCore/component/editorData/SceneCommonDataManager.h"

cc::AnimationData flipBook(const std::vector<std::vector<int>>& actions) {
    cc::AnimationData clip;
    clip.frames.emplace_back();
    for (const std::vector<int>& durations : actions) {
        // The size is read before the action's key frames are added, so it is the index of the
        // first one. {{5, 5}, {3}} gives the actions {0, 2} and {2, 1}, with base values 1, 2 and
        // 3.
        clip.actions.push_back({int(clip.keyFrames.size()), int(durations.size())});
        for (const int duration : durations) {
            cc::AnimationData::KeyFrame keyFrame;
            keyFrame.duration = duration;
            keyFrame.baseValues[0] = int(clip.keyFrames.size()) + 1;
            clip.keyFrames.push_back(keyFrame);
        }
    }
    return clip;
}

AnimationFiles::AnimationFiles() {
    engine::Files::get().addSearchPath(folder_.file(""));
}

void AnimationFiles::write(const std::string& name, const std::string& content) const {
    folder_.write(name, content);
}

void AnimationFiles::number(const std::vector<std::string>& names) const {
    zok::DataOutputStreamEx out("");
    for (int i = 0; i < 4; ++i) out.writeShort(0);
    // The count precedes the entries. Each entry carries an int 0 and the name, so a name gets its
    // number from its place alone.
    out.writeShort(int(names.size()));
    for (const std::string& name : names) {
        out.writeInt(0);
        out.writeUTF(name);
    }
    for (int i = 0; i < 2; ++i) out.writeShort(0);
    write("Scene/scene.config", out.pending());
    the<cc::SceneCommonDataManager>().initWithFile("Scene/scene.config");
}

void AnimationFiles::addClip(const std::string& name, const cc::AnimationData& clip) const {
    zok::DataOutputStreamEx out("");
    assetc::writeClip(out, clip);
    write("ANIMATION/" + name + ".actor", out.pending());
}

void AnimationFiles::addSkeleton(const std::string& name, const std::string& json,
                                 const std::vector<std::string>& actions) const {
    zok::DataOutputStreamEx out("");
    out.writeShort(1);  // what only the editor reads
    out.writeUTF(std::string("group"));
    out.writeShort(1);
    out.writeUTF(std::string("member"));
    out.writeShort(7);

    out.writeShort(int(actions.size()));
    int more = 0;
    for (const std::string& action : actions) {
        out.writeUTF(action);
        // Two boxes, each as two corners. Action 0 gets (1, 2) to (11, 22), which is 10 x 20, and
        // (3, 4) to (33, 44), which is 30 x 40. For action 1 they are 11 x 21 and 31 x 41.
        for (const int corner : {1, 2, 11 + more, 22 + more, 3, 4, 33 + more, 44 + more}) {
            out.writeShort(corner);
        }
        ++more;
    }
    write("ANIMATION/" + name + ".sp", out.pending());
    write("EFFECT/" + name + ".json", json);
    write("EFFECT/" + name + ".atlas",
          "none.png\nsize: 1,1\nfilter: Linear,Linear\ndot\n  xy: 0, 0\n  size: 1, 1\n");
}

void AnimationFiles::addSounds(const std::vector<std::string>& names) const {
    zok::DataOutputStreamEx out("");
    out.writeShort(int(names.size()));
    for (const std::string& name : names) {
        out.writeUTF(name + ".mp3");
        // The list holds bare file names, while the sound itself lies under sounds/.
        makeSound(folder_.file("sounds/" + name + ".mp3"), 1);
    }
    write("Scene/music.bin", out.pending());
    cc::SoundManager::getInstance().initWithFile("Scene/music.bin");
}
