#include "player/user/M3ChurnBonus.h"

#include "match3/levels/LocationManager.h"
#include "platform/util/Cc.h"
#include "player/user/M3User.h"
#include "services/storage/LocalData.h"

namespace game::player {

using services::LocalData;

namespace {

constexpr const char* CHURN_CHANNEL = "ChurnBonus";
constexpr const char* CHURN_LEFT = "left";
constexpr const char* CHURN_ONLY_BONUS = "onlyBonus";
constexpr int CHURN_BONUSES = 11;

}  // namespace

M3ChurnBonus::M3ChurnBonus(const M3User& user)
    : _m3User(user),
      _bonusesLeft(LocalData::getInstance().getInt(CHURN_LEFT)),
      _onlyBonusLevels(LocalData::getInstance().getInt(CHURN_ONLY_BONUS) == 1) {}

void M3ChurnBonus::activate() {
    Cc::logch(CHURN_CHANNEL, "Activated");
    _bonusesLeft = CHURN_BONUSES;
    _onlyBonusLevels = !match3::LocationManager::getInstance().isLocationExist(_m3User.findLastOpenedLocation());
    writeLocalData();
}

void M3ChurnBonus::useBonus() {
    Cc::logch(CHURN_CHANNEL, "Used");
    --_bonusesLeft;
    writeLocalData();
}

void M3ChurnBonus::writeLocalData() const {
    LocalData::getInstance().setInt(CHURN_LEFT, _bonusesLeft);
    LocalData::getInstance().setInt(CHURN_ONLY_BONUS, _onlyBonusLevels ? 1 : 0);
    LocalData::getInstance().manualFlush();
}

}  // namespace game::player
