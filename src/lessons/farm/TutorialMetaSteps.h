// The farm's lessons.
//
//     TutorialMetaSteps                   their base: the gate before a start, the analytics and the clean-up
//     cropLessons, buildingLessons, mainDialogLessons, MetaTutorialDecorStyleSteps, MetaTutorialNotEnoughFarmstarsSteps
//                                         when each lesson starts, and what ends each of its actions
//     mapSideLessons                      those that lead from the map or a level to the farm
//     metaActions, metaUtils, fieldUtils  the table of actions, and their helpers
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "farm/field/BuilderState.h"
#include "flow/tutorial/TutorialActionStepsBase.h"

namespace game::lessons {

/// The "buildingData" of the first action that has one. Throws std::invalid_argument where none has.
const player::TutorialActionBuildingData& bildingData(const player::TutorialStepData& stepData);
/// The "contract" and the "task" of the first action that names one; null and empty where none does.
const farm::ContractData* contractData(const player::TutorialStepData& stepData);
std::string getTaskName(const player::TutorialStepData& stepData);

/// A lesson on the farm's screen. A subclass watches the farm during each visit and asks for a start, which passes a
/// gate of three stages:
///
///     no dialog is open or queued -> no scene plays
///     -> no other lesson runs, the player isn't sowing, and the lesson's dialog, if any, is on top
///
/// A lesson runs at most once for each start of the game, and is stored as completed after its last action or a skip.
/// It ends early, and may come again at the next start, when the farm is left and when a dialog that it doesn't expect
/// covers it.
class TutorialMetaSteps : public flow::TutorialActionStepsBase {
public:
    using TutorialActionStepsBase::TutorialActionStepsBase;

    /// Calls metagameStateHandler() at each start of the farm, until the lesson is completed.
    void subscribe() override;
    void onStateRequest() override;
    void dispose() override;

    void prepare() override;
    void next() override;
    void skipTutorial() override;
    void analyticsSendDoneStep() override;
    void clean() override;

protected:
    using FieldObject = Ref<farm::BuilderObjectBase>;
    using DialogHandler = std::function<void(std::string_view id)>;

    /// Between two looks at what keeps a lesson waiting.
    static constexpr double LOOK_AGAIN_SECONDS = 0.1;

    Ref<flow::TutorialActionItem> getAction(const player::TutorialActionsData& actionsData) override;
    void execute() override;
    virtual void metagameStateHandler() {}

    // Asking for a start. Away from the farm a request is dropped.

    /// Lets the listeners of the trigger "beforeTutorial" queue what they like first.
    void tryStartTutorial();
    /// The gate, from its first, second or third stage.
    virtual void startWhenAllDialogsClosed();
    void checkEmptyScenario();
    void startWhenScreenIsFree();
    /// The id of the dialog that the lesson starts in; empty for one that starts on the field.
    virtual std::string_view hostDialog() const { return {}; }
    /// Called behind the gate, by when the farm may have changed. Subclasses add their listeners to `_running`.
    virtual void prepareAndStart();
    /// Keeps touches from the game for a moment, and then takes the step. It ends with the visit or the lesson.
    void afterWaitScreen(double seconds, std::function<void()> step);
    /// Ends all that the lesson waits for, for good.
    void removeHandlers();

    // Ending an action.

    /// From now on the opening of one of these dialogs clears the view and, once it stands, starts the next action.
    void nextWhenOpened(std::vector<std::string_view> dialogIds);
    /// The timer that the lesson would speed up has run out. With `isTooEarly` the lesson ends; else it goes on.
    void onTimerEnd(bool isTooEarly);

    // The farm.

    static bool isMetaState();
    /// Only on the farm.
    static farm::BuilderField& field() { return *farm::BuilderField::instance(); }
    /// The object that `_buildingData` names; null where the field has none, and away from the farm.
    FieldObject building() const;
    bool isNamed(const FieldObject& object) const { return object && object->info().name == _buildingData->name; }
    /// Whether the object is the lesson's, in the state that the lesson needs. Here: its "upgradeName" waits to be
    /// finished or, without such a name, nothing is being built.
    virtual bool cheskBuilding(const FieldObject& object) const;

    /// Passes the object of each FarmGameEvent of this type on the field, and the id of each dialog event.
    static void onField(flow::Subscriptions& subscriptions, const char* type,
                        std::function<void(const FieldObject&)> handler);
    static void onDialog(flow::Subscriptions& subscriptions, events::EventOf<shell::DialogEvent> type,
                         DialogHandler handler);

    /// Set in subscribe() by the lessons that are about a building.
    const player::TutorialActionBuildingData* _buildingData = nullptr;
    /// What it waits for during one visit of the farm.
    flow::Subscriptions _visit{*this};

private:
    void yieldToDialog(std::string_view id);
    void nextWhenDialogStands();

    flow::Subscriptions _gate{*this};
    /// The pause between a dialog's opening and the next action.
    flow::Subscriptions _pause{*this};
    std::vector<std::string_view> _expectedDialogs;
    Hold _waitScreen;
};

}  // namespace game::lessons
