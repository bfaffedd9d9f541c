// Reading the record, and the rules for offers. What is known about levels and locations is in M3UserProgress.cpp.
#include "player/user/M3User.h"

#include <algorithm>

#include "match3/board/QuestEvent.h"
#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/checkedEntries.h"
#include "player/config/M3GameConfig.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/quests/UserQuest.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;

namespace {

constexpr std::string_view BOOSTERS_WITH_USER_VALUE[] = {"wand",      "paw",          "move",         "lollipop",
                                                         "makeSuper", "makeIceCream", "explodeSquare"};

/// An install referrer that contains one of these shows that the player came from another game of ours.
constexpr std::string_view CROSS_PROMOTION_MARKERS[] = {"promo_banner_a", "promo_banner_b", "promo_game_change"};

/// A record made from the entry; null where there is no entry.
template <class Record>
Ref<Record> recordOrNull(const Value& entry) {
    return entry.isNull() ? nullptr : std::make_shared<Record>(entry);
}

}  // namespace

M3User& M3User::instance() {
    return context::AppContext::get<M3User>();
}

M3User::M3User() = default;
M3User::~M3User() = default;

void M3User::clear() {
    _locations.clear();
    _levels.clear();
}

void M3User::parse(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    _lives = {};
    _lives.parse(mapEntry(data, "lives"));
    _boosters = {};
    _boosters.parse(mapEntry(data, "boosters"));
    if (!_keepsOffers || !loaded()) {
        parseOffers(data);
    }
    _quest = std::make_shared<UserQuest>();
    _quest->parse(mapEntry(data, "quest"));
    parseLocation(listEntry(data, "locations"));
    parseLevels(listEntry(data, "levels"));

    showStoryline = !data.has("showStoryline") || data["showStoryline"].asBool();
    levelFirstLifeLost = data["levelFirstLifeLost"].asInt();
    levelFirstAllLivesLost = data["levelFirstAllLivesLost"].asInt();
    levelFirstTotalDie = data["levelFirstTotalDie"].asInt();
    _dailyBonus = recordOrNull<DailyBonusData>(mapEntry(data, "dailyBonus"));
    _adminRewards = parseRewards(listEntry(data, "adminRewards"));
    // Last, because it raises "userUpdated", whose listeners must not find a half-read player.
    _counters = {};
    _counters.parse(mapEntry(data, "counters"));
}

void M3User::parseOffers(const Value& data) {
    _socialQuest = {};
    _socialQuest.parse(mapEntry(data, "socialQuest"));
    _inviteInstallQuest = std::make_shared<InviteInstallQuest>(mapEntry(data, "inviteInstallQuest"));
    _leaderboardQuest = recordOrNull<LeaderboardQuest>(mapEntry(data, "leaderboardQuest"));
    _availableFirstPayMoves = data["availableFirstPayMoves"].asBool();
    _specialOffer = recordOrNull<UserSpecialOffer>(listEntry(data, "specialOffer"));
    _adOffer = std::make_shared<UserAdOffer>(mapEntry(data, "adOffer"));
    _chests = {};
    _chests.parse(mapEntry(data, "chests"));
}

Hold M3User::keepOffers() {
    _keepsOffers = true;
    return Hold(this, [this] { _keepsOffers = false; });
}

void M3User::updateData(const Value& response) {
    if (!response.isMap() || !loaded()) {
        return;
    }
    _boosters.parse(mapEntry(response, "boosters"));
    _lives.parse(mapEntry(response, "lives"));
    _counters.parse(mapEntry(response, "counters"));
    updateQuestsAndOffers(response);
    updateProgress(response);
    if (response.has("bonusRewards")) {
        _bonusRewards = parseRewards(listEntry(response, "bonusRewards"));
    }
    showStoryline = response["showStoryline"].asBool(showStoryline);
    if (response.has("leaderboardQuest")) {
        _leaderboardQuest = std::make_shared<LeaderboardQuest>(mapEntry(response, "leaderboardQuest"));
        GameTopHelper::getInstance().resetCache();
        GameTopHelper::getInstance().friendsTop();
        LeaderboardTopHelper::getInstance().update();
    }
    if (response.has("adOffer")) {
        _adOffer->update(mapEntry(response, "adOffer"));
    }
}

void M3User::updateQuestsAndOffers(const Value& response) {
    _socialQuest.parse(mapEntry(response, "socialQuest"));
    if (response.has("inviteInstallQuest")) {
        _inviteInstallQuest->parse(mapEntry(response, "inviteInstallQuest"));
    }
    if (response.has("quest")) {
        _quest->parse(mapEntry(response, "quest"));
        M3Repository::getInstance().dispatchEvent(match3::QuestEvent(match3::QuestEvent::QUESTS_UPDATED));
    }
    if (response.has("removeFirstPayMoves")) {
        _availableFirstPayMoves = false;
    }
    if (response.has("specialOffer")) {
        const Value& offers = listEntry(response, "specialOffer");
        if (_specialOffer && !offers.isNull()) {
            _specialOffer->parseArray(offers);
        } else {
            _specialOffer = recordOrNull<UserSpecialOffer>(offers);
        }
    }
    if (response.has("chests")) {
        const Value& chests = mapEntry(response, "chests");
        if (chests.isNull()) {
            _chests = {};
        }
        _chests.parse(chests);
    }
}

std::optional<int> M3User::getUserValue(std::string_view name) const {
    if (std::ranges::count(BOOSTERS_WITH_USER_VALUE, name) > 0) {
        return _boosters.getCount(name);
    }
    if (name == "lastLocation") {
        return findLastOpenedLocation();
    }
    if (name == "lastLevel") {
        return findLastLevel();
    }
    const std::pair<std::string_view, int> counts[] = {{"lives", _lives.lives()},
                                                       {"maxLives", _lives.maxLives()},
                                                       {"livesSent", _counters.livesSent},
                                                       {"mailSent", _counters.mailSent},
                                                       {"mailReceived", _counters.mailReceived},
                                                       {"loginSeries", _counters.loginSeries}};
    for (const auto& [countName, count] : counts) {
        if (countName == name) {
            return count;
        }
    }
    return {};
}

void M3User::setLoseLifeInfo(int level) {
    bool changed = false;
    const auto noteFirst = [&](int& marker) {
        if (marker < 1) {
            marker = level;
            changed = true;
        }
    };
    if (_lives.lives() <= _lives.maxLives()) {
        noteFirst(levelFirstLifeLost);
    }
    if (_lives.lives() <= 1) {
        noteFirst(levelFirstAllLivesLost);
        noteFirst(levelFirstTotalDie);
    }
    if (changed && ApplicationConfig::getInstance().isMobile()) {
        M3LocalUserModule::instance().setLoseLifeInfo(levelFirstLifeLost, levelFirstAllLivesLost, levelFirstTotalDie);
    }
}

bool M3User::paysLossWithLife() const {
    return M3LocalUserModule::instance().hasReservedLife();
}

bool M3User::canSeeVideoAdvForLife() const {
    return User::instance().canSeeVideoAdv() && _lives.lives() < _lives.maxLives() && !_lives.hasUnlimitedLife() &&
           M3Repository::getInstance().buyLivesByVideo <= M3GameConfig::instance().videoLifeShowTimesPerSession;
}

bool M3User::canOpenChangeWindow() const {
    const bool hasPromotion = shell::PlatformInfo::getSocialPlatform() == "FB" || hasGameToPromote();
    if (!hasPromotion || gameChange.dontShowAgain || _lives.lives() >= 1) {
        return false;
    }
    const std::string referrer = ApplicationConfig::getInstance().referrer();
    const bool cameFromOtherGame = std::ranges::any_of(
        CROSS_PROMOTION_MARKERS, [&](std::string_view marker) { return referrer.find(marker) != std::string::npos; });
    const bool isWeekend = TimeUtil::dayOfWeekFromTime(TimeUtil::localTimeSeconds()) >= 6;
    return !User::instance().isPayed(false) || cameFromOtherGame || isWeekend;
}

bool M3User::hasGameToPromote() const {
    const Value games = ApplicationConfig::getInstance().relativeGames();
    for (const auto& [id, game] : games.entries()) {
        const auto shown = gameChange.showTimesDict.find(id);
        if (game["enabled"].asBool() && (shown == gameChange.showTimesDict.end() || shown->second == 0)) {
            return true;
        }
    }
    return false;
}

}  // namespace game::player
