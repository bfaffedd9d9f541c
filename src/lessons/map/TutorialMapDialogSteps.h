// The lessons on the map and in its dialogs.
//
//     TutorialMapDialogSteps            their base, with the table of actions
//     startBoosterLessons, TutorialBonusLocationOpenSteps, TutorialLeaderboardSteps    when each starts and ends
//     mapUtils, startBoosterUtils, leaderboardUtils                                    the helpers of the actions
#pragma once

#include <array>
#include <span>

#include "lessons/map/TutorialMapSteps.h"
#include "player/dialogs/levelDialogs.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::lessons {

inline constexpr std::array<std::string_view, 3> START_DIALOGS{
    player::GAME_START_DIALOGS.normal.id, player::GAME_START_DIALOGS.hard.id, player::GAME_START_DIALOGS.boss.id};

/// A map lesson that follows the dialogs. A subclass decides when it starts; it never starts during another lesson.
/// After one run it waits no more, unless the subclass subscribes again.
class TutorialMapDialogSteps : public TutorialMapSteps {
public:
    using TutorialMapSteps::TutorialMapSteps;

    /// Offers each dialog that opens to openDialogHandler().
    void subscribe() override;
    void prepare() override;
    void clean() override;

    /// The first of getDialogs() that is open; may be null.
    ui::DialogWindowScenery* getWindow() const;

protected:
    using QueueNode = shell::DialogQueueNode;

    Ref<flow::TutorialActionItem> getAction(const player::TutorialActionsData& actionsData) override;
    /// The ids of the dialogs that the lesson works on.
    virtual std::span<const std::string_view> getDialogs() const { return {}; }
    /// What the action's message stands at. It is asked for in prepare(), and may be null.
    virtual Ref<display::DisplayObject> getDialogTarget(const player::TutorialActionsData& /*actionsData*/) const {
        return nullptr;
    }

    virtual void openDialogHandler(const QueueNode& /*queueNode*/) {}
    /// Adds the listeners of one run to `_running`: here for a chosen start booster and for closeDialogHandler().
    virtual void addHandlers();
    virtual void closeDialogHandler(const QueueNode& /*queueNode*/) { clean(); }

    /// Whether no lesson runs and the dialog is one of getDialogs().
    bool checkAvailable(const QueueNode& queueNode) const;
    /// Closes the dialogs, and drops those that are queued and the level's start dialog that the map is about to open.
    static void removeDialogs();
    /// Passes the nodes of one type of shell::DialogEvent to the handler.
    static void onDialog(flow::Subscriptions& subscriptions, events::EventOf<shell::DialogEvent> type,
                         std::function<void(const QueueNode&)> handler);

    /// The dialog that the lesson works on; set by subclasses, and forgotten by clean().
    Ref<ui::DialogWindowScenery> _window;
};

}  // namespace game::lessons
