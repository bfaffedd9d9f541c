#include "screens/level/PlayerLevelHost.h"

#include <algorithm>
#include <cctype>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/user/FarmUser.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/statistics/CategoryLevels.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/commands/Methods.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsManagerModule.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::screens {

using farm::FarmUser;
using match3::M3GameEvent;
using net::ApiConnector;
using player::M3Repository;
using player::M3User;

const ClassInfo& PlayerLevelHost::info() {
    static const ClassInfo info = ClassInfo::of<PlayerLevelHost, Object>("screens.PlayerLevelHost")
                                      .inject(&PlayerLevelHost::_ed)
                                      .inject(&PlayerLevelHost::_builderDO)
                                      .inject(&PlayerLevelHost::_statistics)
                                      .postConstruct(&PlayerLevelHost::initialise)
                                      .preDestroy(&PlayerLevelHost::preDestroy);
    return info;
}

void PlayerLevelHost::initialise() {
    _listening.push_back(FarmUser::instance().listen(farm::FarmGameEvent::EFFECT_ACTIVATED,
                                                     {this, &PlayerLevelHost::onEffectActivated}));
    for (const char* type : {M3GameEvent::APPLY_EFFECT, M3GameEvent::CANCEL_EFFECT}) {
        _listening.push_back(_ed->listen(type, {this, &PlayerLevelHost::onEffectEnded}));
    }
}

void PlayerLevelHost::preDestroy() {
    _listening.clear();
    _waitScreen.release();
    FarmUser::instance().effectsManager().cancelEffect();
}

// The end of the level.

void PlayerLevelHost::endLevel(const Value& result, const Answer& answer) {
    _waitScreen = player::holdWaitScreen(shell::WaitScreen::WithLoader);
    const auto onReply = [this, answer](const Value& reply) {
        _waitScreen.release();
        answer(reply);
    };
    ApiConnector::getInstance().call(
        player::Methods::makeLevelEnd(result["lv"].asInt(), result["scores"].asInt(), result["star"].asInt(),
                                      result["completed"].asBool(), result["loseAttempts"].asInt(),
                                      result["freezeAttempts"].asInt(), result["difficulty"].asInt(), _statistics),
        net::ReplyCallback::closure(this, onReply));
}

void PlayerLevelHost::updateLevel(const Value& ended, std::string_view result) {
    M3Repository::getInstance().levelResult.takeLoss(ended, result);
}

// Boosters.

int PlayerLevelHost::boosterStock(std::string_view name) const {
    return M3User::instance().boosters().getCount(name);
}

int PlayerLevelHost::configuredMoves(std::string_view name) const {
    const player::M3GameConfig& config = player::M3GameConfig::instance();
    return name == match3::BoosterNames::BONUS_ASKED_MOVES ? config.bonusAskedMoves : config.bonusMoves;
}

void PlayerLevelHost::offerBooster(std::string_view name) {
    player::openDialog(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>(std::string(name)),
                       {.top = true});
}

void PlayerLevelHost::chargeBooster(std::string_view name, int count, bool delayed, const Answer& answer) {
    M3Repository& repository = M3Repository::getInstance();
    const auto onReply = [&repository, answer](const Value& reply) {
        if (const Value& response = reply["response"]; !response["changed"].isNull()) {
            M3User::instance().boosters().parse(response["boosters"]);
            repository.dispatchUserUpdate();
        }
        answer(reply);
    };
    ApiConnector::getInstance().call(make<player::MethodLevelBooster>(_builderDO->level, name, count, delayed),
                                     net::ReplyCallback::closure(&repository, onReply));
}

Hold PlayerLevelHost::freezePanels() {
    return M3Repository::getInstance().freezePanels();
}

bool PlayerLevelHost::storeBoosterSimplification(int index) {
    const auto record = M3User::instance().findLevel(_builderDO->level);
    if (!record || !record->canSimplificationByBoosters()) {
        return false;
    }
    record->setIndexByBoosters(index);
    ApiConnector::getInstance().call(player::Methods::makeSimplificationByBooster(_builderDO->level, index));
    return true;
}

void PlayerLevelHost::startBoosterPlaced(std::string_view name) {
    player::BuyBoostersController::getInstance().usedStartBoosters[std::string(name)] =
        M3Repository::getInstance().sesionAttempt;
}

// Perks.

void PlayerLevelHost::onEffectActivated(events::Event& event) {
    const auto perk = event.data().asObject<farm::FarmEffectInfo>();
    if (!perk || !perk->config.params.m3Used() || perk->tag().empty()) {
        return;
    }
    std::string tag = perk->tag();
    tag.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(tag.front())));
    const int moves = perk->config.params.movesAdd();
    _ed->dispatchEvent(match3::BoosterEvent(match3::BoosterEvent::EFFECT, "effect" + tag,
                                            {moves > 0 ? std::optional(moves) : std::nullopt}, perk->name()));
}

void PlayerLevelHost::chargeEffect(std::string_view effect, const Answer& answer) {
    ApiConnector::getInstance().call(make<farm::MethodUseEffect>(effect), answer);
}

void PlayerLevelHost::onEffectEnded(events::Event& event) {
    farm::FarmEffectsManager& effects = FarmUser::instance().effectsManager();
    if (event.type() == M3GameEvent::APPLY_EFFECT) {
        effects.applyEffect();
    } else {
        effects.cancelEffect();
    }
}

// Live events.

/// An event's multiplier holds only on the player's newest level. Of two events with the same goal, the later counts.
auto PlayerLevelHost::eventGoals() const -> std::vector<EventGoal> {
    const bool isNewestLevel = _builderDO->level == M3User::instance().findLastLevel();
    std::vector<EventGoal> goals;
    for (const auto& event : player::User::instance().events().getActiveEvents()) {
        if (event->completed() || event->finished()) {
            continue;
        }
        for (const player::TaskDataGoal& goal : event->eventConfig().goal) {
            if (goal.type == player::M3EventsManagerModule::FIELD_GOAL) {
                std::erase_if(goals, [&](const EventGoal& earlier) { return earlier.name == goal.name; });
                goals.push_back({goal.name, isNewestLevel ? event->eventConfig().getParam_multiplier() : 1});
            }
        }
    }
    return goals;
}

}  // namespace game::screens
