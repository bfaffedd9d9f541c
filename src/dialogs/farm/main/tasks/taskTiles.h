// The tiles of a farm task, one for each of its states.
#pragma once

#include "dialogs/farm/main/tasks/TaskRowTile.h"
#include "dialogs/farm/main/tileParts.h"
#include "farm/model/user/FarmBuilding.h"
#include "player/tasks/UserTask.h"

namespace game::dialogs {

class DovizudivMetagameMainDialog;

class MetagameTaskBaseTile : public TaskRowTile {
public:
    /// The tile for the task's present state.
    static Ref<MetagameTaskBaseTile> create(const Ref<player::UserTask>& task, DovizudivMetagameMainDialog& dialog);

    void updateView() override;
    /// The button that pays for the task, speeds it up or ends it.
    virtual ui::UIButton* getButtonBuy() const = 0;

protected:
    MetagameTaskBaseTile(std::string templateName, Ref<player::UserTask> task)
        : TaskRowTile(std::move(templateName)), _userTask(std::move(task)) {}

    Ref<player::UserTask> _userTask;

private:
    /// A task for several goods shows the first that is still wanted, to which its button leads. Null for other tasks.
    const player::UserTaskCounter* wantedGood() const;
};

/// A task that waits for the player.
class MetagameTaskTile : public MetagameTaskBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit MetagameTaskTile(Ref<player::UserTask> task) : MetagameTaskBaseTile("ElementTask", std::move(task)) {}

    void updateView() override;
    ui::UIButton* getButtonBuy() const override { return _buttonBuildStars; }

private:
    bool isProductReady() const;
    void setRequirementsBuild() const;
    void onBuyClick();

    /// The farm money that the task takes beside stars. Alone, it is the price on the button "Go".
    RequirementCoinsTile* _requiredCouns = nullptr;
    RequirementCoinsTile* _priceOfGo = nullptr;
    RequirementStarsButton* _buttonBuildStars = nullptr;
    ui::UIButton* _buttonBuild = nullptr;
};

/// A task whose building is being upgraded.
class MetagameTaskProgressTile : public MetagameTaskBaseTile {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// `subject` is the building whose job the task waits for.
    MetagameTaskProgressTile(Ref<player::UserTask> task, Ref<farm::FarmBuilding> subject)
        : MetagameTaskBaseTile("ElementOrderActive", std::move(task)), _building(std::move(subject)) {}
    void dispose() override;

    void updateView() override;
    ui::UIButton* getButtonBuy() const override { return _boost->buy; }

protected:
    virtual std::string description() const;
    virtual farm::BoostItems boostItems() const { return farm::BUILD_BOOST_ITEMS; }
    virtual int timeRemain() const { return _building->timeRemain(); }
    virtual int stageLength() const { return _building->getStageLengthWEffects(); }
    virtual int speedUpPrice() const { return _userTask->speedUpPrice(); }
    virtual void onTick(float milliseconds);

    Ref<farm::FarmBuilding> _building;

private:
    void updateTime(bool animate) const;
    void onBoosted(events::Event& event);
    void onBuyClick();

    BoostButtons* _boost = nullptr;
    JobTimer* _progress = nullptr;
    std::vector<Hold> _listeners;
};

/// A task whose product is being made. It asks for a new tile when the factory's running contract is another.
class MetagameTaskContractProgressTile : public MetagameTaskProgressTile {
public:
    /// The factory that is making what the task asks for next, or null.
    static Ref<farm::FarmBuilding> getContractFactory(const player::UserTask& task);

    MetagameTaskContractProgressTile(Ref<player::UserTask> task, const Ref<farm::FarmBuilding>& factory)
        : MetagameTaskProgressTile(std::move(task), factory), _currentContract(*factory->params.activeContract()) {}

private:
    std::string description() const override;
    farm::BoostItems boostItems() const override { return farm::CONTRACT_BOOST_ITEMS; }
    int timeRemain() const override { return farm::secondsUntil(_currentContract.endTime); }
    int stageLength() const override { return _currentContract.getStageLengthWEffects(); }
    int speedUpPrice() const override;
    void onTick(float milliseconds) override;

    farm::Contract _currentContract;
};

/// A task that is done, which ticks itself off; or one that a button ends.
class MetagameTaskCompleteTile : public MetagameTaskBaseTile {
public:
    MetagameTaskCompleteTile(Ref<player::UserTask> task, DovizudivMetagameMainDialog& dialog)
        : MetagameTaskBaseTile("ElementOrderDone", std::move(task)), _dialog(dialog) {}

    void updateView() override;
    ui::UIButton* getButtonBuy() const override { return getButton("ButtonEnd"); }

private:
    void completeShowRewards() override;
    void onCompleteClick();

    DovizudivMetagameMainDialog& _dialog;
};

}  // namespace game::dialogs
