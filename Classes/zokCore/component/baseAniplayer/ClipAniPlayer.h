#pragma once

#include <map>
#include <memory>
#include <optional>

#include "zokCore/component/baseAniplayer/BaseAniPlayer.h"
#include "zokCore/component/editorData/AnimationData.h"

namespace engine {
class DrawNode;
}

namespace cc {

// Plays a clip. A step is one frame of the game: with self-update it comes with each drawing, so a
// clip that nobody sees stands still.
//
// The first children are the sprites of the parts, from back to front. Those that the picture of
// the moment does not need are hidden.
class ClipAniPlayer : public BaseAniPlayer {
public:
    // Whether pictures are smooth where their pixels do not meet those of the screen.
    static bool sUseAntialiasTextures_;

    // Null without data. The id's animation has been looked up by then.
    static ClipAniPlayer* create(std::shared_ptr<const AnimationData> data, const AnimationID& id);

    PlayerType getPlayerType() const override { return kClipPlayer; }
    // At the same key frame.
    ClipAniPlayer* clone(bool) const override;
    // Another clip comes at the start of the next frame.
    void resetAnimation(const AnimationID& id) override;

    int getActionCount() const override { return static_cast<int>(data_->actions.size()); }
    void setActionID(int action, bool force, int track = 0) override;
    void setPlayState(AniPlayState state, bool restart) override;
    void setPlayType(AniPlayType type, bool restart) override;
    void setSequenceID(int keyFrame) override;
    void autoSetSequenceID() override;
    void setPlayOverFunction(PlayOverFunction function) override {
        playOver_ = std::move(function);
    }

    void setExDuration(int steps) override { exDuration_ = steps; }
    // Whether the key frame has had its time.
    bool isNeedUpdateSequence() const;
    // The steps until a key frame with an attack box: 0 in one, 10000 when none follows.
    int getGoAttackSequenceFrame() const;

    Rect getAttackBox() const override { return data_->getAttackBox(action_, keyFrame_); }
    Rect getCollisionBox() const override { return data_->getCollisionBox(action_, keyFrame_); }

    void setFlippedX(bool flipped) override;
    void setCustomBlendFunc(engine::BlendFunc blend) override;
    void setI18nFunc(I18nFunction function, const std::string&) override;
    void setSuitChange(int picture, int alternative) override;
    int getSuitChangeID(int picture) const override;
    void setSuitChangeMap(const std::map<int, int>& suit) override { suit_ = suit; }
    void clearSuitChangeData() override { suit_.clear(); }

    // One state for all parts; null changes nothing.
    void setGLProgramState(GLProgramState* state) override;
    // That of the first part.
    GLProgramState* getBaseGLProgramState() const override;
    // Draws every part with a fragment shader from a file. Without a name, or when it is missing,
    // they go back to the usual program.
    void setUseCustomFSHShader(const std::string& file);
    // The uniforms of all parts; see `GLProgramState`.
    void setUniformInt(const std::string& name, int value);
    void setUniformFloat(const std::string& name, float value);
    void setUniformVec2(const std::string& name, Vec2 value);
    void setUniformVec3(const std::string& name, Vec3 value);
    void setUniformVec4(const std::string& name, float x, float y, float z, float w);
    void setUniformMat4(const std::string& name, const float matrix[16]);
    void setUniformTexture(const std::string& name, Texture* texture);

    void setEnablePlaySound(bool enable) override { playsSound_ = enable; }

    // The collision box in green, the attack box in red.
    void setShowColAtkBoxRect(bool show) override;
    void setShowColAtkBoxRect(bool show, bool recreate);
    void setShowCustomZoneBox(int zone, bool show, Color4F color) override;

    void update(float seconds) override;
    void visit(Renderer* renderer, const Transform& parentTransform, uint32_t parentFlags) override;

protected:
    const AnimationData* getClip() const override { return data_.get(); }

private:
    // What a picture of the clip is drawn from.
    struct Look {
        RefPtr<Texture> texture;
        bool additive = false;
        int alternative = -1;  // the one it was found for
    };

    void play(std::shared_ptr<const AnimationData> data, const AnimationID& id);
    void initAllPlayerAniChildren();

    void enter(int keyFrame);
    void step();
    void playSound() const;
    void updateAnimation();
    float getDuration(const AnimationData::KeyFrame* keyFrame) const;
    void reportEnd();

    void updateChildrenSprite();
    const Look& chooseLook(int picture);
    // Costly: it goes by names.
    Look findLook(int picture, int alternative) const;
    void placePart(Sprite& sprite, const AnimationData::Part& part, Size size) const;
    template <class... Values>
    void setUniform(void (GLProgramState::*set)(const std::string&, Values...),
                    const std::string& name, Values... values);
    void makeOutlines();
    void drawOutlines();

    std::shared_ptr<const AnimationData> data_;
    std::vector<Sprite*> sprites_;
    std::vector<std::optional<Look>> looks_;  // by picture, once it has been shown
    AniPlayType type_ = AniPlayType::Forward;
    int resets_ = 0;     // the last one counts
    float elapsed_ = 0;  // steps of the key frame
    int exDuration_ = 0;
    bool over_ = false;
    bool entered_ = true;  // the key frame has not been seen yet
    bool changed_ = true;  // the sprites show something else
    bool playsSound_ = true;
    PlayOverFunction playOver_;

    bool flippedX_ = false;
    std::optional<engine::BlendFunc> customBlend_;
    I18nFunction i18n_;
    std::string shaderFile_;
    std::map<int, int> suit_;  // from a picture to its alternative

    engine::DrawNode* outlines_ = nullptr;
    bool showsBoxes_ = false;
    std::map<int, Color4F> shownZones_;
};

}  // namespace cc
