#pragma once

namespace game::player {

class M3User;

/// Help for a player who is predicted to leave the game: the next levels that they play for the first time get extra
/// moves and the strongest easing. What is left of it is kept in the preferences.
class M3ChurnBonus {
public:
    explicit M3ChurnBonus(const M3User& user);

    /// Grants the bonus for eleven first wins.
    void activate();
    bool active() const { return _bonusesLeft > 0; }
    /// Set when the last open location of the player does not exist in this version of the game.
    bool onlyBonusLevels() const { return _onlyBonusLevels; }

    /// Whether an active bonus applies to a level that was won so many times before.
    bool canUseOn(bool isBonus, int completedCnt) const { return (isBonus || !_onlyBonusLevels) && completedCnt < 1; }
    /// To be called when such a level is won.
    void useBonus();

private:
    void writeLocalData() const;

    const M3User& _m3User;
    int _bonusesLeft;
    bool _onlyBonusLevels;
};

}  // namespace game::player
