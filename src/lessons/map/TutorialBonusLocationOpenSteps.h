#pragma once

#include "lessons/map/TutorialMapDialogSteps.h"

namespace game::lessons {

/// "bonusLocationOpen": shows the way to a bonus location, after the dialog that has announced it. The record's `step`
/// is the location from which the way leads. From that dialog on no other is accepted, and any tap completes an action.
class TutorialBonusLocationOpenSteps : public TutorialMapDialogSteps {
public:
    using TutorialMapDialogSteps::TutorialMapDialogSteps;

    void subscribe() override;
    void onStateRequest() override;

private:
    std::span<const std::string_view> getDialogs() const override;
    Ref<display::DisplayObject> getDialogTarget(const player::TutorialActionsData& actionsData) const override;
    void openDialogHandler(const QueueNode& queueNode) override;
    void closeDialogHandler(const QueueNode& queueNode) override;
    /// Only the running actions listen; see startTutorialCallback().
    void addHandlers() override {}
    void startTutorialCallback();

    flow::Subscriptions _attempt{*this};  // the delayed start and the listeners, until it ends or begins anew
};

}  // namespace game::lessons
