/*
 * Plays particles in a control, either a group that the particle manager knows by name or, failing
 * that, a file of that name. The group is tried first and the file only without one, so at most
 * one of the two pointers is set. A positive delay holds the emission back until the timer "start"
 * fires. Showing the box replays a group only, while `reset` concerns a file's particles only.
 */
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
    name_ = values.getString("particles");
    makeGroup();
    if (group_) {
        delayGroup(values.getFloat("delay"));
    } else if (engine::Files::get().exists(name_)) {
        showFile(name_, values);
    }
}

void UIParticleBox::makeGroup() {
    group_ = the<ExtendParticleDataManager>().createParticleGroupByName(name_);
    if (!group_) return;
    group_->setPosition({});
    addChild(group_.get());
}

void UIParticleBox::delayGroup(float delay) {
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
    // The record's number is cast as it is, so it has to follow the order of the enum.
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
    // The pointer still holds particles that have left the tree, so the flag is asked and not the
    // pointer alone.
    if (particles_ && !particles_->isAutoRemoveOnFinish()) particles_->resetSystem();
}

void UIParticleBox::setVisible(bool visible) {
    UIBase::setVisible(visible);
    // Hiding does not touch the group; it is the next showing that starts it anew.
    if (!visible || !group_) return;
    // One that has removed itself has lost its emitters.
    group_->getParent() ? group_->reset() : makeGroup();
}

}  // namespace cc
