#pragma once

#include "player/analytics/session/ISessionManagerModule.h"

namespace game::player {

/// The match-3 game's share of a session's reports: boosters and lives at the start, the last level at the end.
class M3SessionManagerModule : public Object, public ISessionManagerModule {
public:
    void fillStartParamsDictionary(Value& startParams) const override;
    std::span<const SessionEndField> getSessionEndFields() const override;

    /// Called when a level starts and when it ends. Unless it is won, its life counts as lost already.
    static void sendParamsForSessionEnd(bool isLevelWin, int level);
};

}  // namespace game::player
