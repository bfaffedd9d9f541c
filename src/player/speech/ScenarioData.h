// A speech: a little play on the farm, in which characters talk, walk and gesture, and the camera moves. The game
// configuration lists the speeches under "actorSpeech"; docs/farm.md describes the records.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/base/Value.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/triggers/EventTrigger.h"

namespace game::player {

/// One step of a speech.
struct ScenarioStepItem {
    /// The configuration may have other numbers; such steps do nothing.
    enum class Category { Talk, Move, Animate, Camera, Zoom, Mailbox, ScreenFade, Dialog, OpenState, Sound };

    explicit ScenarioStepItem(const Value& data);

    /// The characters that a comma-separated list names by their names or ids, in its order.
    static std::vector<CharacterDO> getCharactersArrayFromString(std::string_view list);
    /// Whether such a list names the character.
    static bool isStringHasCharacter(std::string_view list, const CharacterDO& character);

    /// A parameter as a text; empty where the step has none.
    std::string text(std::string_view key) const { return params[key].isNull() ? "" : params[key].toText(); }
    /// Whether a parameter is the number 1.
    bool isSet(std::string_view key) const { return params[key].asDouble() == 1; }
    bool isOnTheRight() const { return params["leftRight"] == "right"; }

    Category category;
    /// The steps of an act that have the same number play together.
    int step = 0;
    /// The step's whole record. Copies of the step share it.
    Value params;
};

class ScenarioData : public Object {
public:
    using Steps = std::vector<ScenarioStepItem>;

    explicit ScenarioData(const Value& record);

    bool availableGroup(int group) const { return testAB == 0 || testAB == group; }

    int id = 0;
    EventTrigger trigger;
    /// The A/B group that it is for; 0 for all.
    int testAB = 0;
    /// Acts are numbered from 1, and the speech ends at the first number that is missing.
    std::map<int, Steps> speakArrayByAct;
    /// Its dialog opens over other dialogs.
    bool forceShow = false;
    /// Other dialogs are closed before it begins.
    bool closeDialogs = false;

private:
    void assignActors();
};

}  // namespace game::player
