#pragma once

#include <string>
#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/farm/production/AnimalHint.h"
#include "farm/field/overlays/BoostHintUIHelper.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

/// The stall of one kind of animal in the cowshed's dialog. Its animation shows where the animal is in this round:
///
///     locked -> bought -> idle -> fed -> four stages of eating -> done, with its product in a bubble -> tapped -> idle
class AnimalTile : public ui::UIScrollableItem {
public:
    /// A purchase has started; the waiting product was tapped; the eating animal was tapped.
    inline static const display::EventType BUY_CLICK = "buyClick";
    inline static const display::EventType COLLECT_CLICK = "collectClick";
    inline static const display::EventType CONTRACT_CLICK = "contractClick";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The animal must have a contract, and the helper must outlive the tile.
    AnimalTile(const farm::BuildingDO& animal, farm::BoostHintUIHelper& boostHintHelper)
        : animalDO(animal), contract(*animal.contracts.at(0)), _boostHintHelper(boostHintHelper) {}
    void construct() override;

    /// Reads the player's farm again. After a tile that is still for sale, this one isn't sold for farm money yet.
    void updateView(bool prevIsBuy);
    /// The first cost of its contract, apart from the farm level that it asks for.
    std::string feedName() const;
    void updateFeedCount();
    /// The panels from which the price flies.
    void setFlyTargets(DisplayObject& panelCoins, DisplayObject& panelStars);

    /// Null until the animal is bought.
    const Ref<farm::FarmBuilding>& getFactory() const { return _factory; }
    bool haveFactory() const { return _factory != nullptr; }
    /// Whether it can be fed now.
    bool availableAnimal() const;
    /// Whether the player has what its contract costs.
    bool hasFeed() const;
    bool isHungryWithFeed() const { return availableAnimal() && hasFeed(); }
    /// Whether its product waits.
    bool isCompleted() const { return _result != nullptr; }
    /// Returns false where the feed is lacking, after opening the dialog that offers it.
    bool tryStartContract() const;

    DisplayObject& getAnimalDisplay() const { return *_iconContainer; }
    /// What an arrow should point at.
    DisplayObject& getTileHighlight();
    AnimalHint& hint() const { return *_animalHint; }
    void showHint();

    /// The animation of a contract that has `timeLeft` of its `length`, and had `previousTimeLeft` at the last look.
    static std::string eatingFrame(float length, float timeLeft, float previousTimeLeft);

    const farm::BuildingDO& animalDO;
    const farm::ContractData& contract;

private:
    void onDesrtoying() override { _listening.clear(); }
    /// The animal's object on the field; null where there is none.
    Ref<farm::FactoryBase> getFactoryBuilding() const;

    void updateTime(float milliseconds);
    std::string getFrame();
    void updateFrame();
    bool isHintVisible() const;
    void contractBoostedHanfler(events::Event& event);

    void createAnimationResult();
    void playIdleResult() { _result->gotoAndPlay("idle"); }
    void removeResult();
    void touchHandler(display::TouchEvent& event);
    void playCollect();
    void resultCollectComplete();
    void endCollecting();
    void buyClickHandler();

    DisplayObjectContainer* _iconContainer = nullptr;
    DisplayObjectContainer* _resultContainer = nullptr;
    ui::UIButton* _buttonBuy = nullptr;
    ui::UIButton* _buttonBuyStar = nullptr;
    widgets::MetagameIconConinater* _feedIcon = nullptr;
    AnimalHint* _animalHint = nullptr;
    DisplayObject* _hintBoost = nullptr;
    Weak<DisplayObject> _panelCoins;
    Weak<DisplayObject> _panelStars;

    farm::BoostHintUIHelper& _boostHintHelper;
    Ref<farm::FarmBuilding> _factory;
    Ref<animation::SkeletalAnimationClip> _animation;
    Ref<animation::SkeletalAnimationClip> _result;
    std::string _frame;
    /// These two are as of the last updateFrame(); the count is -1 before the first.
    int _contractsCount = -1;
    float _timeRemain = 0;
    /// While above 0, the animation that has just started isn't replaced by the clock.
    float _pauseUpdate = 0;
    bool _isCollectSent = false;
    std::vector<Hold> _listening;
};

}  // namespace game::dialogs
