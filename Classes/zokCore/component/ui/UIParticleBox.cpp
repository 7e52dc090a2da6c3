#include "zokCore/component/ui/UIParticleBox.h"

#include "engine/particle/ParticleSystem.h"
#include "engine/service/Files.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIParticleBox::UIParticleBox(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    const std::string& file = values.getString("particles");
    if (!engine::Files::get().exists(file)) return;

    particles_ = ParticleSystem::create(file);
    particles_->setPosition({});
    particles_->setPositionType(ParticleSystem::PositionType(values.getInt("positionType")));
    particles_->setAutoRemoveOnFinish(values.getInt("autoRemove") != 0);
    addChild(particles_.get());

    const float delay = values.getFloat("delay");
    if (delay <= 0) return;
    particles_->pauseEmissions();
    scheduleOnce(
        "start", [this](float) { particles_->resetSystem(); }, delay);
}

void UIParticleBox::reset() {
    if (particles_ && !particles_->isAutoRemoveOnFinish()) particles_->resetSystem();
}

}  // namespace cc
