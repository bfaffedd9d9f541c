#include "screens/level/hud/BoostersPanel.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "match3/boosters/BoosterEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "platform/base/random.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "widgets/boosters/openingLevelText.h"

namespace game::screens {

using match3::BoosterNames;
using player::M3Repository;
using widgets::BoosterButton;

namespace {

/// The unlock level that marks a booster which the game doesn't offer.
constexpr int NEVER_UNLOCKED = 9999;
constexpr double TIME_BOOSTER_ANIMATE = 0.3;
constexpr double AMPLITUDE_BOOSTER_ANIMATE = 0.52;

int stockOf(std::string_view booster) {
    return player::M3User::instance().boosters().getCount(booster);
}

void stopMoving(BoosterButton& button) {
    tween::Tweens::killTweensOf(&button);
    button.setRotation(0);
}

}  // namespace

const ClassInfo& BoostersPanel::info() {
    static const ClassInfo info = ClassInfo::of<BoostersPanel, UIElementFreezable>("screens.BoostersPanel")
                                      .bind(&BoostersPanel::_fireButton, "BoosterFireButton")
                                      .bind(&BoostersPanel::_swordButton, "BoosterSwordButton")
                                      .bind(&BoostersPanel::_ghostButton, "BoosterGhostButton")
                                      .bind(&BoostersPanel::_candyButton, "BoosterCandyButton")
                                      .bind(&BoostersPanel::_specialButton, "BoosterSpecial");
    return info;
}

void BoostersPanel::onUIInitialized() {
    UIElementFreezable::onUIInitialized();
    for (const auto& [name, button] :
         {std::pair{BoosterNames::WAND, _fireButton}, std::pair{BoosterNames::PAW, _swordButton},
          std::pair{BoosterNames::MOVE, _ghostButton}, std::pair{BoosterNames::LOLLIPOP, _candyButton}}) {
        const bool exists = M3Repository::getInstance().boostersAvailable().getReqLevel(name) < NEVER_UNLOCKED;
        _boosters.push_back({name, button, exists});
        button->setVisible(exists);
        button->takesDoubleClicks = false;
        button->addEventListener(display::Event::TRIGGERED, {this, &BoostersPanel::onClickBoosterButton});
    }
    followStock();
    enableButtons();
}

void BoostersPanel::onTemplateChanged() {
    if (!_selectedName.empty()) {
        setBoosterSelected(std::string(_selectedName), true);
    }
}

void BoostersPanel::onLangChanged() {
    for (const BoosterData& booster : _boosters) {
        if (!booster.button->enabled()) {
            booster.button->setLocked(true, widgets::openingLevelText(booster.name));
        }
    }
}

// Counts

void BoostersPanel::onUnfreezed() {
    followStock();
}

void BoostersPanel::followStock() {
    _hearingUser =
        M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED, {this, &BoostersPanel::onUserUpdated});
    updateBoosters();
}

void BoostersPanel::updateBoosters() {
    for (const BoosterData& booster : _boosters) {
        booster.button->setText(stockOf(booster.name));
    }
}

void BoostersPanel::setText(std::string_view boosterName, int count) {
    if (BoosterButton* const button = getBoosterButton(boosterName)) {
        button->setText(count);
    }
}

BoosterButton* BoostersPanel::getBoosterButton(std::string_view boosterName) const {
    const auto found = std::ranges::find(_boosters, boosterName, &BoosterData::name);
    return found != _boosters.end() ? found->button : nullptr;
}

// Taps

void BoostersPanel::enableButtons() {
    _areButtonsEnabled = true;
    _specialButton->enableButton();
}

void BoostersPanel::disableButtons() {
    _areButtonsEnabled = false;
    _specialButton->disableButton();
}

void BoostersPanel::setLockedBoosters(const std::vector<std::string_view>& lockedBoosters) {
    for (const BoosterData& booster : _boosters) {
        booster.button->setLocked(BoosterNames::contains(lockedBoosters, booster.name),
                                  widgets::openingLevelText(booster.name));
    }
}

void BoostersPanel::tutorialLockButtons(bool value) {
    for (BoosterData& booster : _boosters) {
        booster.tutorilLocked = value;
    }
    _specialButton->tutorialLock(value);
}

void BoostersPanel::tutorialUnlockButton(std::string_view boosterName) {
    if (const auto found = std::ranges::find(_boosters, boosterName, &BoosterData::name); found != _boosters.end()) {
        found->tutorilLocked = false;
    }
}

void BoostersPanel::onClickBoosterButton(display::Event& event) {
    const auto tapped =
        std::ranges::find(_boosters, dynamic_cast<BoosterButton*>(event.target()), &BoosterData::button);
    if (_areButtonsEnabled && tapped != _boosters.end() && tapped->exists && !tapped->tutorilLocked) {
        eventDispatcher().dispatchEvent(match3::BoosterEvent(match3::BoosterEvent::BOOSTER, std::string(tapped->name)));
    }
}

// Animations

void BoostersPanel::setBoosterSelected(std::string_view boosterName, bool selected) {
    _selectedName = selected ? boosterName : "";
    for (const BoosterData& booster : _boosters) {
        const bool isThis = booster.name == _selectedName;
        booster.button->setSelected(isThis);
        stopMoving(*booster.button);
        tween::to(booster.button, 0.1, {{display::SCALE, selected && !isThis ? 0.8 : 1}});
    }
}

void BoostersPanel::animateBooster() {
    std::vector<BoosterButton*> usable;
    for (const BoosterData& booster : _boosters) {
        if (booster.exists && booster.button->enabled() && stockOf(booster.name) > 0) {
            usable.push_back(booster.button);
        }
    }
    if (usable.empty()) {
        return;
    }
    BoosterButton* const button = usable[static_cast<size_t>(randomInt(0, static_cast<int>(usable.size()) - 1))];
    constexpr double HALF = TIME_BOOSTER_ANIMATE / 2;
    button->setRotation(0);
    tween::to(button, HALF, {{display::ROTATION, AMPLITUDE_BOOSTER_ANIMATE}});
    tween::to(button, TIME_BOOSTER_ANIMATE, {{display::ROTATION, -AMPLITUDE_BOOSTER_ANIMATE}}).delay(HALF);
    tween::to(button, HALF, {{display::ROTATION, 0}}).delay(HALF + TIME_BOOSTER_ANIMATE);
}

}  // namespace game::screens
