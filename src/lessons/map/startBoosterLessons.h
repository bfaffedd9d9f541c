// The lessons in the level's start dialog. Each is about the booster of its first action.
#pragma once

#include "lessons/map/TutorialMapDialogSteps.h"
#include "player/dialogs/levelDialogs.h"

namespace game::lessons {

/// "startBooster": has the player choose the booster before the first attempt at the record's level, and lends it.
class TutorialStartBoosterSteps : public TutorialMapDialogSteps {
public:
    using TutorialMapDialogSteps::TutorialMapDialogSteps;

    void clean() override;

protected:
    std::span<const std::string_view> getDialogs() const override;
    Ref<display::DisplayObject> getDialogTarget(const player::TutorialActionsData& actionsData) const override;
    void openDialogHandler(const QueueNode& queueNode) override;
    void closeDialogHandler(const QueueNode& queueNode) override;
    /// The start dialog of this level has opened, and no lesson runs.
    virtual void handlerStartTutorial(int level);

    const std::string& booster() const { return stepData().actions.front().booster; }
    bool ownsBooster() const;
    /// Prepares the lesson for the open start dialog, and starts it after so many seconds.
    void startInWindow(double delay);
};

/// The base of the lessons that come again every `replay` level starts, from the record's level on. Any dialog that
/// opens during an action completes it.
class RepeatingStartBoosterSteps : public TutorialStartBoosterSteps {
public:
    using TutorialStartBoosterSteps::TutorialStartBoosterSteps;

    /// Throws std::invalid_argument for a record without actions or without a period.
    void subscribe() override;
    void clean() override;

protected:
    void openDialogHandler(const QueueNode& queueNode) override;
    /// Whether the lesson's turn has come, counting level starts from the booster's entry in `lastTimes`. It answers
    /// true only once between two level starts.
    bool takeTurn(int level, const std::map<std::string, int>& lastTimes);

private:
    int _showedAttempt = 0;
};

/// "startBoosterBuy": opens the booster's shop for a player who has none.
class TutorialStartBoosterBuySteps : public RepeatingStartBoosterSteps {
public:
    using RepeatingStartBoosterSteps::RepeatingStartBoosterSteps;

private:
    void handlerStartTutorial(int level) override;
};

/// "startBoosterReminder": reminds a player who has the booster.
class TutorialStartBoosterReminderSteps : public RepeatingStartBoosterSteps {
public:
    using RepeatingStartBoosterSteps::RepeatingStartBoosterSteps;

private:
    void handlerStartTutorial(int level) override;
};

}  // namespace game::lessons
