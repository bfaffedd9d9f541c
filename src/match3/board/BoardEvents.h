// The events of boards and levels. None of these events bubbles.
#pragma once

#include <vector>

#include "match3/board/GameStone.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/Poster.h"
#include "platform/events/Event.h"

namespace game::match3 {

class Combination;
class Explosion;

/// Asks a character to play a state. Dispatched as "play" on the level's dispatcher.
class HeroEvent : public events::Event {
public:
    static constexpr events::EventOf<HeroEvent> PLAY = "play";
    static constexpr const char* PROTAGONIST = "PROTAGONIST";
    static constexpr const char* ANTAGONIST = "ANTAGONIST";

    /// Without a type the hero beside the board plays; "PROTAGONIST" and "ANTAGONIST" are the two of a boss's level.
    HeroEvent(events::EventOf<HeroEvent> type, Ref<Object> description, std::string playTypeName = {})
        : Event(type), stateDescription(std::move(description)), playType(std::move(playTypeName)) {}

    const Ref<Object> stateDescription;
    const std::string playType;
};

/// Reports on a poster. Dispatched on the level's dispatcher.
class PosterEvent : public events::Event {
public:
    static constexpr events::EventOf<PosterEvent> REMOVE_POSTER = "remove_poster";

    PosterEvent(events::EventOf<PosterEvent> type, Poster* destroyed, std::vector<GameStone*> itsStones = {})
        : Event(type), poster(destroyed), stones(std::move(itsStones)) {}

    Poster* const poster;
    const std::vector<GameStone*> stones;
};

class ExploderEvent : public events::Event {
public:
    ExploderEvent(events::EventOf<ExploderEvent> type, std::vector<Explosion*> itsExplosions,
                  std::vector<Combination*> itsCombinations)
        : Event(type), explosions(std::move(itsExplosions)), combinations(std::move(itsCombinations)) {}

    const std::vector<Explosion*> explosions;
    const std::vector<Combination*> combinations;
};

/// Dispatched when a counter changes, with the amount of the change.
class LevelCounterEvent : public events::Event {
public:
    LevelCounterEvent(events::EventOf<LevelCounterEvent> type, std::string counterKey, int change)
        : Event(type), itemName(std::move(counterKey)), difference(change) {}

    const std::string itemName;
    const int difference;
};

}  // namespace game::match3
