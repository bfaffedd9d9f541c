#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameStone;

/// Puts the bonus on the board that a match has earned.
class CreateBonusAction : public BaseAction {
public:
    explicit CreateBonusAction(Explosion* explosion) : _explosion(explosion) {}

    void added() override;
    void execute() override;

private:
    void countBonus(const GameStone& bonus);

    Explosion* _explosion;
    GameCell* _cell = nullptr;
};

/// Lets the newly created bonus take part in matches.
class UnlockCreatedBonusAction : public BaseAction {
public:
    explicit UnlockCreatedBonusAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

}  // namespace game::match3
