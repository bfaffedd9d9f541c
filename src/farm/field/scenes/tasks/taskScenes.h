// The scenes behind the buttons of a task, which lead the player to a building or start its upgrade.
#pragma once

#include <string>

#include "farm/field/objects/BuildingBase.h"
#include "farm/field/scenes/AnimationScenarioBase.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

/// The base of the scenes of tasks.
class TaskScene : public AnimationScenarioBase {
protected:
    /// The first object with this tag; null unless that is a building.
    Ref<BuildingBase> findBuilding(std::string_view tag) const;
    /// Keeps touches from the game, and dialogs in their queue, until the scene ends.
    void blockPlayer();
};

/// The base of the scenes that fly a price into the button of a task's tile, in the main dialog.
class TaskPaymentScene : public TaskScene {
protected:
    explicit TaskPaymentScene(Ref<player::UserTask> task) : _task(std::move(task)) {}

    /// Hides the button when the price has landed, and calls onPaid(). Ends the scene where no such tile is shown.
    void flyPrice(const player::RewardData& reward, std::string_view action);
    virtual void onPaid() = 0;

    Ref<player::UserTask> _task;
};

/// Starts the upgrade that a task asks for, or opens the dialog about what prevents it.
class FieldTaskStartScanario : public TaskPaymentScene {
public:
    FieldTaskStartScanario(std::string buildingName, Ref<player::UserTask> task)
        : TaskPaymentScene(std::move(task)), _buildingName(std::move(buildingName)) {}

    void start() override;
    void abort() override;

private:
    bool checkUpgrade() const;
    void onPaid() override;

    std::string _buildingName;
    Ref<BuildingBase> _building;
    Hold _clicksLocked;
};

/// Shows the payment of an order task.
class OrderTaskStartScanario : public TaskPaymentScene {
public:
    explicit OrderTaskStartScanario(Ref<player::UserTask> task) : TaskPaymentScene(std::move(task)) {}

    void start() override;

private:
    void onPaid() override;
};

/// Goes to an animal's shed, and opens its dialog with an arrow at the animal that makes the product.
class AnimalTaskStartScanario : public TaskScene {
public:
    AnimalTaskStartScanario(std::string shedTag, std::string product)
        : _buildingName(std::move(shedTag)), _productName(std::move(product)) {}

    void start() override;

private:
    void onScrollComplete(bool hasArrived) override;

    std::string _buildingName;
    std::string _productName;
    Ref<BuildingBase> _building;
};

/// Goes to the place where a product waits or can be made, and points at it.
class FieldProductScanario : public TaskScene {
public:
    explicit FieldProductScanario(std::string productName) : _productName(std::move(productName)) {}

    void start() override;

private:
    Ref<BuildingBase> getBuildingByProduct() const;
    void onScrollComplete(bool hasArrived) override;

    std::string _productName;
    Ref<BuildingBase> _building;
};

/// Goes to a building, and taps it for the player.
class CompleteTaskScanario : public TaskScene {
public:
    explicit CompleteTaskScanario(std::string tag) : _tag(std::move(tag)) {}

    void start() override;

private:
    void onScrollComplete(bool hasArrived) override;

    std::string _tag;
    Ref<BuildingBase> _building;
};

}  // namespace game::farm
