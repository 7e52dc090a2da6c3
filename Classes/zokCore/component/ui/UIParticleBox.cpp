#include "zokCore/component/ui/UIParticleBox.h"

#include "engine/particle/ParticleSystem.h"
#include "engine/service/Files.h"
#include "zokCore/component/editorData/ExtendParticleDataManager.h"
#include "zokCore/component/ui/UIControlTypes.h"

namespace cc {

UIParticleBox::UIParticleBox(const std::string& formName, const std::string& elementName,
                             const UISourceControlData& record) {
    initWithRecord(formName, elementName, record);
    const UIControlValues values(record);
    const std::string& name = values.getString("particles");
    group_ = the<ExtendParticleDataManager>().createParticleGroupByName(name);
    if (group_) {
        showGroup(values.getFloat("delay"));
    } else if (engine::Files::get().exists(name)) {
        showFile(name, values);
    }
}

void UIParticleBox::showGroup(float delay) {
    group_->setPosition({});
    addChild(group_.get());
    if (delay <= 0) return;

    // Unseen it would play all the same, and one that leaves would be gone before its time.
    group_->setVisible(false);
    group_->setPauseEmissions(true);
    const auto start = [this](float) {
        group_->setPauseEmissions(false);
        group_->setVisible(true);
    };
    scheduleOnce("start", start, delay);
}

void UIParticleBox::showFile(const std::string& file, const UIControlValues& values) {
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

void UIParticleBox::setVisible(bool visible) {
    UIBase::setVisible(visible);
    if (visible && group_) group_->reset();
}

}  // namespace cc
