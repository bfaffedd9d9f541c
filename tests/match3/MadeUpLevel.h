// Levels with random contents, such as nobody would write.
#pragma once

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>
#include <random>
#include <string>
#include <vector>

#include "match3/board/StoneType.h"

namespace game::match3 {

/// The text of a small level whose cells, stones, goals and cameras are left to chance. One seed always gives the same.
class MadeUpLevel {
public:
    // The seed also decides the size of the board, through the initialisers of the members below.
    explicit MadeUpLevel(unsigned seed) : _random(seed) {}

    // Every draw moves the one generator on, so a draw that is added, removed or moved changes the
    // levels of all seeds from there on. A second call gives a different text and adds to the
    // sorts of cells of the first.
    std::string text() {
        // A level only has a few sorts of cells, so that these often meet.
        for (int count = 1 + below(6); count > 0; --count) {
            // One to six sorts, and the same one may be picked twice.
            _cellKeys.push_back(pick(CELL_KEYS));
        }
        std::vector<std::string> cells;
        // From 2 to 9, and the same for the whole level. A cell gets a further key with a chance
        // of one in this number: on average one key at 2, but only an eighth of a key at 9. So
        // some levels are crowded and others nearly plain.
        const int oddness = 2 + below(8);
        for (int place = 0; place < _width * _height; ++place) {
            // Row by row: on a board three cells wide, place 4 is x 1, y 1.
            cells.push_back(cell(place % _width, place / _width, oddness));
        }
        // Kept in a variable because two places must agree. With cameras only the upper half of
        // the height, rounded up, is active, for instance 4 of 7 rows, and the cameras themselves
        // follow at the end.
        const bool hasCameras = oneIn(4);
        // This closes the schema but not the level, whose last brace is added on return.
        std::string level = fmt::format(
            R"({{"schema": {{"width": {}, "height": {}, "activeWidth": {}, "activeHeight": {}, "cells": [{}]}})",
            _width, _height, _width, hasCameras ? (_height + 1) / 2 : _height, fmt::join(cells, ",\n"));
        // "balance" stays open here, so the optional parts that follow belong to it. The brace at
        // the start of the requirements closes it.
        level += fill(R"(, "saveColor": <flag>, "mechanicsMode": "<mode>", "balance": {"stones": <stones>)");
        level += oneIn(4) ? fill(R"(, "specialArrows": {"arrow_<x>_0": {"stones": <stones>}})") : "";
        level += oneIn(4) ? fill(R"(, "runes": {"runeOnField": <n>, "runes": [{"type": "rune_eye", <limits>}]})") : "";
        level +=
            oneIn(4) ? fill(R"(, "dropStones": [{"posX": <x>, "posY": 0, "<kind>": [{"effect": "<effect>"}]}])") : "";
        level +=
            oneIn(4) ? fill(R"(, "eases": {"low": {"r": 0, "t1": "red", "c1": <n>, "t2": "any", "c2": <n>}})") : "";
        // The number of moves is fixed and small, which keeps the game short whatever the goal is.
        level += fill(R"(}, "requirements": [{"type": "moves", "count": 6}, {<goal>, "count": <count>}])");
        level += oneIn(3)
                     ? fill(R"(, "ghost": {"period": <n>, "onFieldCount": <n>, "levelCount": <n>, "targets": "1,20"})")
                     : "";
        level +=
            oneIn(3) ? fill(R"(, "horn": {"move": <n>, "count": <n>}, "inkwell": {"move": <n>, "count": <n>})") : "";
        level += hasCameras ? fill(R"(, "cameras": {"cameras": [<camera>, <camera>, <camera>]})") : "";
        return level + "}";
    }

private:
    using Texts = std::vector<std::string_view>;

    // The settings that cells can have. Parts in angle brackets are replaced with random values: see valueOf().
    static inline const Texts CELL_KEYS = {
        R"("direction": "<side>")",
        R"("direction": "<side>")",
        R"("teleportIn": <id>)",
        R"("teleportOut": <id>)",
        R"("teleportIn": <id>, "teleportOut": <id>)",
        R"("unused": true)",
        R"("isNull": 1)",
        R"("empty": 1)",
        R"("dropArrow": "special")",
        R"("blockEmptyFall": true)",
        R"("allowedMove": false)",
        R"("clinchId": <n>)",
        R"("<color>": 1)",
        R"("<piece>": <n>)",
        R"("<piece>": <id>)",
        R"("<bonus>": 1)",
        R"("<bonus>": 1)",
        R"("<bonus>": 1, "<layer>": <n>)",
        R"("<layer>": <n>)",
        R"("<layer>": <id>)",
        R"("craft": <n>)",
        R"("mark": true)",
        R"("mirror": true)",
        R"("rune_eye": 1, "runePath": [<place>, <place>])",
        R"("runeEscape": 1)",
        R"("poster": "poster2x3")",
        R"("motionData": {"motionType": <id>, "keyCount": <n>, "road": [<place>, <place>]})",
        R"("columnData": {"area": [<under>]})",
        R"("columnData": {"type": "progress", "area": [<under>]})",
        R"("ghostSpawn": <n>)",
        R"("cellColor": "colorCell<id>")",
        R"("swapblocksData": {"swapblocks": [{"conformation": ["RIGHT", "TOP"], "period": <n>}]})",
        R"("motionData": {"motionType": <end>, "id": <bit>, "portalPivot": "<pivot>", "road": [<cell>, <cell>, <cell>]})",
        R"("swapblocksData": {"swapblocks": [{"conformation": ["LEFT"], "movable": true, <pace>, "path": [<cell>]}]})",
        R"("conveyorData": {"typeActivation": <n>, "period": <n>, "path": [<place>, <place>]})",
        R"("conveyorData": {<pace>, "moveDrop": <flag>, "path": [<cell>, <cell>], "portals": [<cell>, <cell>]})",
        R"("platformData": {"typeActivation": <n>, "period": <n>, "path": [<place>]})",
        R"("platformData": {<pace>, "moveDrop": <flag>, "collision": <flag>, "path": [<cell>, <cell>]})",
        R"("platformData": {<pace>, "moveTeleport": <flag>, "union": [<cell>], "path": [<cell>]})",
        R"("platform_lever": 1, "platformTriggerData": {"stoneTypes": [{"stoneType": "random_type", "count": <n>}]})",
        R"("chest": <id>, "chestData": {"levelCount": <n>})",
        R"("climbData": {"type": <id>, "area": [<place>]})",
    };

    // Gives the value for a name in angle brackets. A name that is neither in the table nor
    // handled below makes at() throw. Values may contain names themselves and are filled in turn;
    // this ends because no entry leads back to itself, as with "odd", then "effect", then "bonus".
    std::string valueOf(std::string_view name) {
        // Repeated entries are more likely: 1 is drawn for "n" in 3 of 13 cases. The same list
        // holds negative numbers and both ends of the int range, so counts and periods can be far
        // from sensible.
        static const std::map<std::string_view, Texts> choices = {
            {"flag", {"true", "false"}},
            {"mode", {"dynamic", "dynamic", "old"}},
            {"id", {"1", "2", "3"}},
            {"n", {"0", "1", "1", "1", "2", "2", "3", "5", "9", "-1", "100000", "2147483647", "-2147483648"}},
            {"count", {"0", "3", "20", "999", "999"}},
            {"side", {"left", "right", "top", "bottom"}},
            {"color", {"red", "blue", "green"}},
            {"layer", {"netLevel", "amberLevel", "sandLevel", "inkElementLevel", "ice", "puddle", "ink"}},
            {"piece",
             {"swirl", "empty_net", "water", "plate", "gnome", "fish", "blocker_moved", "glass", "chest", "horn",
              "lock", "inkwell", "motion", "platform_btn", "ghost", "wolf", "rune_paw", "runeany"}},
            {"bonus",
             {"effect_super", "effect_ice_cream", "effect_bomb", "effect_horizontal", "effect_vertical",
              "effect_diagonal_cross", "effect_square", "effect_swipe", "effect_key", "effect_energy", "effect_climb",
              "effect_milk_2", "effect_flower_1"}},
            {"effect",
             {"<bonus>", "<bonus>", "effect_line", "mark", "effect_bomb_big", "effect_square_bomb", "super_bomb",
              "effect_square_square", "effect_claw", "effect_none"}},
            {"limits",
             {R"("percent": 20, "level": 1)", R"("percent": <n>, "level": <n>, "onStart": <flag>)",
              R"("level": 1, "isPeriod": true, "period": <n>)", R"("percent": 20, "level": 1, "minimum": <n>)",
              R"("percent": 20, "level": 1, "onField": <n>, "count": <n>, "startFall": <n>, "onStart": true)"}},
            {"odd",
             {R"({"type": "<kind>", <limits>})", R"({"type": "<color>", "effect": "<effect>", <limits>})",
              R"({"type": "<kind>", "effect": "<effect>", "rndColors": "red;blue", <limits>})"}},
            {"goal",
             {R"("type": "stone", "stone": "<color>")", R"("type": "ice")", R"("type": "ice")", R"("type": "scores")",
              R"("type": "rune", "stone": "rune_eye")", R"("type": "water")", R"("type": "mark")",
              R"("type": "blocker", "subType": "destroyNet")", R"("type": "column")", R"("type": "poster")",
              R"("type": "motion_in_portal")",
              R"("type": "rune_area", "area": {"x": <n>, "y": <n>, "boundsX": <n>, "boundsY": <n>})",
              R"("type": "motion_area", "area": {"x": <n>, "y": <n>, "boundsX": <n>, "boundsY": <n>})"}},
            {"place", {R"({"x": <x>, "y": <y>})", R"({"x": <n>, "y": <n>})"}},
            {"cell", {R"({"x": <x>, "y": <y>})"}},
            {"bit", {"0", "1"}},
            {"end", {"1", "1", "2", "3", "4"}},
            {"pivot", {"", "", "RIGHT", "TOP_RIGHT"}},
            {"pace",
             {R"("typeActivation": <id>, "typeMove": <move>, "speed": <id>, "distance": <id>, "speedTime": 40)"}},
            {"move", {"1", "2", "2", "3", "3", "4", "5"}},
            {"camera", {R"({"posX": <x>, "posY": <y>, "destroyBlockers": <flag>})"}},
        };
        // These depend on the size of the board and always lie on it. A "place" may use <n>
        // instead, and so can lie outside.
        if (name == "x" || name == "y") {
            return std::to_string(below(name == "x" ? _width : _height));
        }
        if (name == "under") {
            // Empty in the last row, where the area becomes an empty list.
            return _under;
        }
        // Taken from the list of all stone types, so a new type takes part without a change here.
        if (name == "kind") {
            return std::string(StoneType::all()[_random() % StoneType::all().size()].name);
        }
        return name == "stones" ? stones() : fill(pick(choices.at(name)));
    }

    // Replaces the names from left to right: "<layer>": <n> may become "ice": 2. Each opening
    // bracket needs a closing one after it, and a pattern can't contain a bracket as plain text.
    std::string fill(std::string_view pattern) {
        std::string result;
        for (size_t open; (open = pattern.find('<')) != pattern.npos;) {
            const size_t close = pattern.find('>', open);
            // The value has been filled already, and the search goes on behind it in the pattern.
            result.append(pattern.substr(0, open)).append(valueOf(pattern.substr(open + 1, close - open - 1)));
            pattern.remove_prefix(close + 1);
        }
        return result.append(pattern);
    }

    std::string cell(int x, int y, int oddness) {
        // Set before any key is filled, because <under> reads it.
        _under = y + 1 < _height ? fmt::format(R"({{"x": {}, "y": {}}})", x, y + 1) : "";
        std::vector<std::string> keys;
        // On average five of six cells in the top row get this arrow, and the others leave gaps.
        if (y == 0 && !oneIn(6)) {
            keys.emplace_back(R"("dropArrow": "regular")");
        }
        // A limit of 1 would never end this loop, which is why oddness starts at 2. The same key
        // can come twice in one cell.
        while (oneIn(oddness)) {
            keys.push_back(fill(pick(_cellKeys)));
        }
        // In fmt a doubled brace is a single one in the text, so a cell without keys has "cfg":
        // {}.
        return fmt::format(R"({{"x": {}, "y": {}, "cfg": {{{}}}}})", x, y, fmt::join(keys, ", "));
    }

    std::string stones() {
        std::vector<std::string> entries;
        // Usually four or five colors, but in one of twelve cases none, one or two. The list of
        // regular types must hold at least five.
        for (const StoneType* color : StoneType::regularsTypes().first(oneIn(12) ? below(3) : 4 + below(2))) {
            entries.push_back(
                fmt::format(R"({{"type": "{}", "percent": 20, "level": 1, "onStart": true}})", color->name));
        }
        // Adds one odd entry on average, with no upper limit.
        while (oneIn(2)) {
            entries.push_back(fill("<odd>"));
        }
        // Only the first part has names to replace. The entries are complete and are joined by
        // fmt, where the closing brace has to be doubled.
        return fill(R"({"weighted": <flag>, "fallingStart": <flag>, "fallingUniqueStones": <flag>, )"
                    R"("uniqueStonePercent": <n>, "stones": )") +
               fmt::format("[{}]}}", fmt::join(entries, ", "));
    }

    // The limit must be above zero. The plain remainder gives the same number with every standard
    // library, which std::uniform_int_distribution does not promise.
    int below(int limit) { return static_cast<int>(_random() % static_cast<unsigned>(limit)); }
    bool oneIn(int cases) { return below(cases) == 0; }
    // The list may not be empty, so text() has to choose the sorts of cells before it writes the
    // first cell.
    std::string_view pick(const Texts& texts) { return texts[_random() % texts.size()]; }

    // Has to stay above the width and the height: members are initialised in the order of their
    // declaration, and those two draw from it.
    std::mt19937 _random;
    // 2 to 7 columns, and below 2 to 8 rows.
    int _width = 2 + below(6);
    int _height = 2 + below(7);
    Texts _cellKeys;
    /// The position under the cell that is being written; empty in the last row.
    std::string _under;
};

}  // namespace game::match3
