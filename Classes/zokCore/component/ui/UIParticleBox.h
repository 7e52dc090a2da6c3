#pragma once

#include "zokCore/component/ui/UIBase.h"

namespace cc {

// Shows the particles of a file. Without the file it is an empty box.
class UIParticleBox : public CreateT<UIParticleBox, UIBase> {
public:
    UIParticleBox(const std::string& formName, const std::string& elementName,
                  const UISourceControlData& record);

    // Starts the particles again, unless they are of the kind that leaves when it is over.
    void reset();

private:
    RefPtr<ParticleSystem> particles_;
};

}  // namespace cc
