#pragma once

#include <string>
#include <vector>

#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "platform/base/Json.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

/// A RunningBoard with goals of its own, given as JSON, on which hints are searched and turns are passed.
class AiBoard : public RunningBoard {
public:
    AiBoard(const std::vector<std::string_view>& rows, std::string_view goals, const Mappings& mappings = {})
        : RunningBoard(rows, [&](context::Injector& injector) {
              injector.get<FieldBuilderDO>()->requirements = parseRequirements(readJson(goals).value().items());
              injector.map<HintsManager>().toSingleton();
              if (mappings) {
                  mappings(injector);
              }
          }) {
        get<BonusCollector>().enabled = true;
        const auto note = [this](HeroEvent& event) {
            const Object& state = *event.stateDescription;
            _played.push_back(static_cast<const StateDescription&>(state).animationToPlay);
        };
        get<events::EventDispatcher>().addEventListener(HeroEvent::PLAY,
                                                        events::ListenerOf<HeroEvent>::closure(&field(), note));
    }

    /// The best move on the present board; null if there is none.
    Combination* hint() {
        HintsManager& hints = get<HintsManager>();
        hints.showHints();
        while (hints.isAnalyzing()) {
            play(1);
        }
        return hints.getBestCombination();
    }

    /// The animations that were requested of the characters since the last call.
    std::vector<std::string> takePlayed() { return std::exchange(_played, {}); }

private:
    std::vector<std::string> _played;
};

}  // namespace game::match3
