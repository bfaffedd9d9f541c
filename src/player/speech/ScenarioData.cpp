/*
 * Reads a speech from its record into numbered acts of steps. A talking step works out its
 * speaker's tag when it is built, and the lines under "speak" then get their side. assignActors()
 * has to come last, because it needs the tags and sides of all acts.
 */
#include "player/speech/ScenarioData.h"

#include <fmt/format.h>

#include <algorithm>
#include <memory>
#include <sstream>

#include "player/checkedEntries.h"

namespace game::player {

// Tags, sides and lists of actors are written into the parameters later, so the step takes a clone
// and leaves the configuration's record as it is.
ScenarioStepItem::ScenarioStepItem(const Value& data)
    : category(static_cast<Category>(data["category"].toInt())), params(data.isMap() ? data.clone() : Value::map()) {
    const int speaker = data["type"].toInt();
    // A tag in the record wins over the number in "type".
    if (category == Category::Talk && !params.has("tag") && speaker != 0) {
        const std::vector<CharacterDO> named = getCharactersArrayFromString(std::to_string(speaker));
        params.set("tag", named.empty() ? "NULL" : named.front().name);
    }
}

std::vector<CharacterDO> ScenarioStepItem::getCharactersArrayFromString(std::string_view list) {
    std::vector<CharacterDO> named;
    std::istringstream pieces{std::string(list)};
    for (std::string piece; std::getline(pieces, piece, ',');) {
        std::ranges::copy_if(DovizudivGameConstants::characters, std::back_inserter(named),
                             [&, id = Value(piece).toInt()](const CharacterDO& character) {
                                 return character.name == piece || character.id == id;
                             });
    }
    return named;
}

bool ScenarioStepItem::isStringHasCharacter(std::string_view list, const CharacterDO& character) {
    return std::ranges::count(getCharactersArrayFromString(list), character.id, &CharacterDO::id) > 0;
}

ScenarioData::ScenarioData(const Value& record) : id(record["id"].toInt()), testAB(record["testAB"].toInt()) {
    trigger.parse(record["trigger"]);
    const Value& data = mapEntry(record, "data");
    forceShow = data["force"].asBool();
    closeDialogs = data["closeDialogs"].asBool();

    int position = 0;
    for (const Value& entry : listEntry(data, "speak").items()) {
        ScenarioStepItem& item = speakArrayByAct[1].emplace_back(entry);
        // A number of its own for each line makes the lines play one after another.
        item.step = position++;
        item.params.set("leftRight", item.text("tag") == DovizudivGameConstants::mainCharacter.name ? "left" : "right");
    }
    int act = 0;
    for (const Value& entry : listEntry(data, "acts").items()) {
        // An act without steps is counted but gets no entry: with steps only in acts 1 and 3, the
        // speech ends after act 1.
        ++act;
        for (const Value& step : listEntry(entry, "steps").items()) {
            speakArrayByAct[act].emplace_back(step);
        }
    }
    assignActors();
}

/// Gives each line the lists "characterLeft" and "characterRight": all who speak on that side, also later, until a line
/// on that side has "clearCharacters".
void ScenarioData::assignActors() {
    using Side = std::shared_ptr<std::vector<std::string>>;
    // Lines share their lists, so a name that a later line adds also reaches the earlier ones. The
    // texts can therefore be written only after the loop.
    struct Line {
        Value* params;
        Side left;
        Side right;
    };
    const auto emptySide = [] { return std::make_shared<std::vector<std::string>>(); };
    std::vector<Line> lines;
    Side left = emptySide();
    Side right = emptySide();
    for (int act = 1; speakArrayByAct.contains(act); ++act) {
        for (ScenarioStepItem& item : speakArrayByAct[act]) {
            if (item.category != ScenarioStepItem::Category::Talk) {
                continue;
            }
            Side& side = item.isOnTheRight() ? right : left;
            if (item.isSet("clearCharacters")) {
                // A new list, not a cleared one, so that earlier lines keep theirs. If A and B
                // speak on the left, and then C with "clearCharacters", A and B get "A,B" and C
                // gets "C".
                side = emptySide();
            }
            if (const std::string tag = item.text("tag"); std::ranges::find(*side, tag) == side->end()) {
                side->push_back(tag);
            }
            // The pointer stays valid because no act gains steps before the loop below.
            lines.push_back({&item.params, left, right});
        }
    }
    for (const Line& line : lines) {
        line.params->set("characterLeft", fmt::format("{}", fmt::join(*line.left, ",")));
        line.params->set("characterRight", fmt::format("{}", fmt::join(*line.right, ",")));
    }
}

}  // namespace game::player
