/*
 * Moves nodes by frames in two ways. The FBMove classes work out each position from the start and
 * the share of time, so they overwrite what other moves did to the node in between. The Dynamic
 * classes add a fixed step to wherever the node is now, and so combine with other moves.
 */
#include "actions/FrameMoves.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace zok {

FBMoveTo* FBMoveTo::create(int frames, const Vec2& end) {
    auto* move = engine::autoreleased(new FBMoveTo(frames));
    move->end_ = end;
    return move;
}

void FBMoveTo::startWithTarget(Node* target) {
    FrameBasedAction::startWithTarget(target);
    start_ = target->getPosition();
    delta_ = end_ - start_;
}

void FBMoveTo::update(float t) {
    target_->setPosition(start_ + delta_ * t);
}

// --- FBMoveBy

FBMoveBy* FBMoveBy::create(int frames, const Vec2& delta) {
    auto* move = engine::autoreleased(new FBMoveBy(frames));
    move->delta_ = delta;
    return move;
}

void FBMoveBy::startWithTarget(Node* target) {
    // Skips FBMoveTo::startWithTarget(), which would replace the given distance with one worked
    // out from end_, a value that is not set here.
    FrameBasedAction::startWithTarget(target);
    start_ = target->getPosition();
}

// --- DynamicMoveBy

DynamicMoveBy* DynamicMoveBy::create(int frames, const Vec2& velocity) {
    auto* move = engine::autoreleased(new DynamicMoveBy(frames));
    move->initWithSpeed(frames, velocity);
    return move;
}

bool DynamicMoveBy::initWithSpeed(int frames, const Vec2& velocity) {
    velocity_ = velocity;
    return initWithDuration(frames);
}

void DynamicMoveBy::step(float dt) {
    // An endless move bypasses the frame count, and isDone() stays false for it. Other lengths are
    // counted as usual.
    if (frames_ == kEndless) return update(dt);
    FrameBasedAction::step(dt);
}

void DynamicMoveBy::update(float) {
    target_->setPosition(target_->getPosition() + velocity_);
}

// --- DynamicMoveTo

DynamicMoveTo* DynamicMoveTo::create(int frames, const Vec2& target) {
    auto* move = engine::autoreleased(new DynamicMoveTo(frames));
    move->destination_ = target;
    return move;
}

void DynamicMoveTo::startWithTarget(Node* target) {
    FrameBasedAction::startWithTarget(target);
    // From x = 0 to 100 in 10 frames, each update adds 10. The step is fixed here, so a push from
    // another move shifts the place of arrival too. max() avoids a division by zero.
    perFrame_ = (destination_ - target->getPosition()) / static_cast<float>(std::max(frames_, 1));
}

void DynamicMoveTo::update(float) {
    target_->setPosition(target_->getPosition() + perFrame_);
}

}  // namespace zok
