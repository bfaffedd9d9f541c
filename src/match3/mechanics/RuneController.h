#pragma once

#include <string_view>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class Combination;
class GameField;
class GameStone;
class LevelCounter;

/// Lets runes leave the board through their exits. Where a level defines the paths that lead there, it also knows how
/// far each rune has come.
class RuneController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The level counter of the runes that were generated and haven't left the board. New ones wait while it is at its
    /// limit.
    static constexpr std::string_view ON_FIELD = "rune_count_on_field";

    virtual void setupSource();

    /// Adds one match for each rune that leaves the board now.
    void haveCompletedRunes(std::vector<Combination*>& result);

    /// Assigns a path to a rune that has entered the board.
    virtual void runeAdd(GameStone* stone);
    /// The progress of a goal of `need` runes, including runes still on their way; negative if it can't be determined.
    virtual double getProgeress(int destroyed, int need) const;

private:
    using Path = std::vector<Position>;

    void preDestroy();
    const Path* findNearPath(Position position) const;
    void onPlayerMoveEnd(events::Event& event);

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    LevelCounter* _counter = nullptr;
    /// The level's paths, from their starts to the exits.
    std::vector<const Path*> _paths;
    std::vector<GameStone*> _runesWithPath;
};

}  // namespace game::match3
