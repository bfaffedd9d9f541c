#include "player/user/LevelResultDO.h"

#include "player/user/M3User.h"

namespace game::player {

void LevelResultDO::takeWin(const Value& response, int starsBefore) {
    M3User& user = M3User::instance();
    const Ref<UserLevel> openedBonus = user.updateLevel(response["openedBonusLv"]);
    const Ref<UserLevel> opened = user.updateLevel(response["openedLv"]);
    setEndedLevel(user.updateLevel(response["ended"]));
    result = LEVEL_WON;
    previousStar = starsBefore;
    openedLevel = opened ? opened : openedBonus;
    rewardCoinsText = response["rewardCoinsText"].isNull() ? "" : response["rewardCoinsText"].toText();
    coinsSale = response["coinsSale"].asBool();
    locationOpened = !response["rewardLocation"].isNull();
    bonusLocationOpened = !response["rewardBonusLocation"].isNull();
}

void LevelResultDO::takeLoss(const Value& ended, std::string_view howItEnded) {
    setEndedLevel(M3User::instance().updateLevel(ended));
    result = howItEnded;
    previousStar = _endedLevel ? _endedLevel->star : 0;
    openedLevel = nullptr;
}

}  // namespace game::player
