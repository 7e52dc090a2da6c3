#pragma once

#include <string>

#include "zokCore/component/extension/particle/ParticleGroup.h"
#include "zokCore/component/ui/UIBase.h"

namespace cc {

class UIControlValues;

// Shows a group of the particle editor, or the particles of a file. With a name that is neither it
// is an empty box.
class UIParticleBox : public CreateT<UIParticleBox, UIBase> {
public:
    UIParticleBox(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);

    // Starts a file's particles again, unless they are of the kind that leaves when it is over.
    void reset();
    // Showing plays its group from the beginning.
    void setVisible(bool visible) override;
    // Null for a box that has none.
    ParticleGroup* getParticleGroup() const { return group_.get(); }

private:
    void makeGroup();
    void delayGroup(float delay);
    void showFile(const std::string& file, const UIControlValues& values);

    std::string name_;
    RefPtr<ParticleGroup> group_;
    RefPtr<ParticleSystem> particles_;
};

}  // namespace cc
