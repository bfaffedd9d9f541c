// Whatever a level's file contains: the level is either refused with a reason, or can be played to its end.

#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "platform/base/Log.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/MadeUpLevel.h"
#include "tests/match3/faultsOf.h"
#include "tests/support/LogLines.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::match3 {

namespace {

using testing::AnyOf;

/// Makes a move: usually one that sets off a match, otherwise any.
void move(TestLevel& level, std::minstd_rand& random) {
    // The remainder keeps the index inside the list. The list must hold something, because an
    // empty one would mean a division by zero.
    const auto pick = [&](const auto& list) { return list[random() % list.size()]; };
    const std::vector<Combination*> moves = level.field().findPossibleCombination(RULE_EQUAL_TYPE);
    // With no swap on offer nothing is added to the timeline, not even a random swap. The caller
    // just goes on with its next frame. This check also keeps pick() from an empty list of moves.
    if (moves.empty()) {
        return;
    }
    // Remainders 1 and 2 of 0, 1 and 2 take the offered swap, so about two moves in three are
    // meant to match.
    const bool isOffered = random() % 3 > 0;
    const Combination* offered = pick(moves);
    GameStone* any = pick(level.table().selectStones(selectors::MOVABLE, SelectType::ACTIVE_FIELD));
    // The other third is a random movable stone in a random direction. Such a swap may match
    // nothing or point off the board, and the level has to bear that too.
    level.get<GameTimeline>().addAction(isOffered ? make<SwapAction>(offered->stone(), offered->direction())
                                                  : make<SwapAction>(any, pick(Direction::normal())),
                                        0);
}

/// Plays the level, sometimes moving while stones still fall. Returns how it ended, or the first fault.
std::string playOut(TestLevel& level, unsigned seed) {
    // A quarter adds up without rounding in a float, so the limit of 3000 is reached after exactly
    // 12000 frames.
    constexpr float FRAME = 0.25f;
    constexpr float LONGEST = 3000;
    GameTimeline& timeline = level.get<GameTimeline>();
    // The listeners add to this text instead of replacing it. A level that reports both ends in
    // one frame gives "wonlost", which no test accepts.
    std::string outcome;
    const auto on = [&](const char* type, auto listener) {
        level.get<events::EventDispatcher>().addEventListener(type,
                                                              events::Listener::closure(&level.field(), listener));
    };
    // By the time the win is reported the field has to be inactive already, or the player could
    // still swap stones in a finished level.
    on(M3GameEvent::LEVEL_COMPLETE,
       [&](events::Event&) { outcome += level.field().active ? "won, but not locked" : "won"; });
    on(M3GameEvent::LEVEL_FAIL, [&](events::Event&) { outcome += "lost"; });
    // A sound board adds an empty text here, so the loop goes on. Any fault found after a cascade
    // ends the game with its description.
    on(M3GameEvent::CASCADE_COMPLETE, [&](events::Event&) { outcome += faultsOf(level.table()); });

    make<LevelPlayer>(level, LevelPlayer::Style::RANDOM, seed)->start();
    // The moves depend on the seed alone, so a failing level can be played again move by move with
    // the same number.
    std::minstd_rand random(seed);
    for (float time = 0; outcome.empty() && time < LONGEST; time += FRAME) {
        // While nothing is running, an active field gets a move in each frame. During a cycle it
        // is one frame in eight on average, about every 2 seconds, to hit stones that still fall.
        // The random number is drawn only during a cycle, because || stops at the first true
        // operand.
        if (level.field().active && (!timeline.cycleStarted() || random() % 8 == 0)) {
            move(level, random);
        }
        // The timeline and the tweens are two clocks and have to go on by the same step. If one
        // stood still, actions and animations that wait for each other would drift apart.
        timeline.advanceTime(FRAME);
        tween::Tweens::advance(FRAME);
    }
    // Running out of time is no valid end. The text names the moves made, the state of the cycle
    // and the board, which shows where the level got stuck.
    return !outcome.empty()
               ? outcome
               : fmt::format("no end after {} moves, in a cycle: {}, on {}",
                             level.field().getCounter()->getValue("move_count"), timeline.cycleStarted(), level.rows());
}

// Turns a level's text into one comparable string: the end of the game, followed by errors that
// were caught on the way, or "refused: " and the reason. A caught error therefore spoils a win:
// "won" plus its text is no longer "won".
std::string outcomeOf(const std::string& text, unsigned seed) {
    const test::LogLines quiet;
    std::string caught;  // errors that the timeline catches, going on with the level
    // The listener writes to caught, which is declared before it and so is destroyed after it.
    const Hold listening = log::listen([&](const log::Line& line) {
        // Exceptions logged with a text that begins with "cell " don't count against the level. It
        // may go on without that cell's setting and still be won or lost.
        caught += line.kind == log::Kind::Exception && !line.text.starts_with("cell ") ? line.text : "";
    });
    // Parsing, building and playing are all inside, so a refusal may come from each of them. Only
    // std::invalid_argument counts as one; another exception leaves this function and fails the
    // test.
    try {
        DataSources data;
        data.parseData(text);
        TestLevel level(data, static_cast<int32_t>(seed));
        const std::string outcome = playOut(level, seed);
        return outcome + caught;
    } catch (const std::invalid_argument& refusal) {
        return fmt::format("refused: {}", refusal.what());
    }
}

// The whole text has to be equal to one of the two, so added faults or errors don't match.
const auto COMES_TO_AN_END = AnyOf("won", "lost");

/// A level of 5 x 5 cells with arrows above them.
struct Level {
    // Names the case in the message of a failed expectation.
    const char* what;
    // Follows the five arrows inside the same JSON list, so a text that isn't empty has to begin
    // with a comma.
    std::string_view cells = "";
    // Takes the place of the five colours when it isn't empty, so it begins without a comma.
    std::string_view stones = "";
    // Further members of "balance" after its stones, with a comma in front.
    std::string_view inBalance = "";
    // Replaces the whole list of requirements. A case with its own goals has to repeat the number
    // of moves if it wants a limit.
    std::string_view goals = R"({"type": "moves", "count": 3}, {"type": "stone", "stone": "pink", "count": 9})";
    // Further members of the outermost object, such as "cameras", with a comma in front.
    std::string_view sections = "";
    /// The expected reason for refusing the level; null if it can be played.
    const char* refusal = nullptr;

    // Puts the parts into one JSON text. Doubled braces are fmt's way of writing a single one, and
    // each plain {} takes the next argument in order.
    std::string text() const {
        std::string arrows;
        std::string colors;
        for (int x = 0; x < 5; ++x) {
            // The comma goes before each item but the first: x = 0 gives {"x": 0, ...} and x = 1
            // gives ,{"x": 1, ...}. No comma is left over at the end, which JSON would not allow.
            arrows += fmt::format(R"({}{{"x": {}, "y": 0, "cfg": {{"dropArrow": "regular"}}}})", x > 0 ? "," : "", x);
            // One colour for each x from 0 to 4, with equal percentages, so none is favoured. The
            // list of regular types must have at least five entries.
            colors += fmt::format(R"({}{{"type": "{}", "percent": 1, "level": 1, "onStart": true}})", x > 0 ? "," : "",
                                  StoneType::regularsTypes()[static_cast<size_t>(x)]->name);
        }
        return fmt::format(R"({{"schema": {{"width": 5, "height": 5, "activeWidth": 5, "activeHeight": 5,
                                           "cells": [{} {}]}},
                               "balance": {{"stones": [{}] {}}}, "requirements": [{}] {}}})",
                           arrows, cells, stones.empty() ? colors : stones, inBalance, goals, sections);
    }
};

// Each entry sets only what makes its level odd and keeps the defaults for the rest. Designated
// initializers must follow the order of the members. In the first ring the cell 0,3 leads right to
// 1,3, that one down to 1,4, then left to 0,4 and up to 0,3 again; the plates in row 2 close it
// from above. The numbers 2147483647 and -2147483648 are the ends of the 32-bit range, where
// adding or subtracting one more would overflow.
const Level IMPOSSIBLE_LEVELS[] = {
    {.what = "a ring of fall directions", .cells = R"(,
        {"x": 0, "y": 3, "cfg": {"direction": "right", "empty": 1}}, {"x": 1, "y": 4, "cfg": {"direction": "left"}},
        {"x": 0, "y": 4, "cfg": {"direction": "top", "clinchId": 15}}, {"x": 0, "y": 2, "cfg": {"plate": 9}},
        {"x": 1, "y": 2, "cfg": {"plate": 9}}, {"x": 2, "y": 2, "cfg": {"plate": 9}})"},
    {.what = "a ring of teleports", .cells = R"(,
        {"x": 0, "y": 4, "cfg": {"teleportIn": 1, "teleportOut": 2}},
        {"x": 4, "y": 4, "cfg": {"teleportIn": 2, "teleportOut": 1, "empty": 1}},
        {"x": 4, "y": 3, "cfg": {"plate": 9}}, {"x": 0, "y": 3, "cfg": {"plate": 9}})"},
    {.what = "teleports without their other ends", .cells = R"(,
        {"x": 0, "y": 2, "cfg": {"teleportIn": 1}}, {"x": 4, "y": 2, "cfg": {"teleportOut": 2}})"},
    {.what = "cells and areas off the board",
     .cells = R"(, {"x": 7, "y": -1, "cfg": {"ice": 1}},
        {"x": 1, "y": 1, "cfg": {"rune_eye": 1, "runePath": [{"x": -1, "y": 70}]}})",
     .goals = R"({"type": "moves", "count": 3},
                 {"type": "rune_area", "count": 1, "area": {"x": -9, "y": 9, "boundsX": 2147483647, "boundsY": 99}})"},
    {.what = "a column off the board",
     .cells = R"(, {"x": 2, "y": 2, "cfg": {"columnData": {"area": [{"x": -2147483648, "y": 2}]}}})",
     .refusal = "the column at [2,2] can't lie on [-2147483648,2]"},
    {.what = "a camera off the board",
     .sections = R"(, "cameras": {"cameras": [{"posX": 2, "posY": 2}, {"posX": 2, "posY": 2147483647}]})",
     .refusal = "the camera at 2:2147483647 is off the board"},
    {.what = "blockers that a camera can't destroy",
     .cells = R"(, {"x": 0, "y": 4, "cfg": {"chest": 1, "netLevel": 1}}, {"x": 1, "y": 4, "cfg": {"platform_btn": 1}})",
     .sections =
         R"(, "cameras": {"cameras": [{"posX": 2, "posY": 2, "destroyBlockers": true}, {"posX": 2, "posY": 1}]})"},
    {.what = "periods of 0",
     .cells = R"(, {"x": 0, "y": 4, "cfg": {"conveyorData": {"typeActivation": 1, "period": 0}}})",
     .stones = R"({"type": "red", "level": 1, "isPeriod": true, "period": 0},
                  {"type": "blue", "percent": 1, "level": 1, "onStart": true},
                  {"type": "green", "percent": 1, "level": 1, "onStart": true},
                  {"type": "yellow", "percent": 1, "level": 1, "onStart": true})"},
    {.what = "one colour", .stones = R"({"type": "red", "percent": 1, "level": 1, "onStart": true})"},
    {.what = "arrows of one colour", .inBalance = R"(, "specialArrows": {
        "arrow_1_0": {"stones": [{"type": "red", "percent": 1, "level": 1}]},
        "arrow_2_0": {"stones": [{"type": "blue", "percent": 1, "level": 1}]},
        "arrow_3_0": {"stones": [{"type": "green", "percent": 1, "level": 1}]}})"},
    {.what = "nothing but bombs", .stones = R"(
        {"type": "random_type", "rndColors": "red;blue;green", "effect": "effect_bomb", "percent": 1, "level": 2},
        {"type": "red", "percent": 1, "level": 1, "onStart": true, "startFall": 99},
        {"type": "blue", "percent": 1, "level": 1, "onStart": true, "startFall": 99},
        {"type": "green", "percent": 1, "level": 1, "onStart": true, "startFall": 99})"},
    {.what = "a match under nets without end",
     .cells = R"(, {"x": 0, "y": 4, "cfg": {"red": 1, "netLevel": 99999}},
        {"x": 1, "y": 4, "cfg": {"red": 1, "netLevel": 99999}}, {"x": 2, "y": 4, "cfg": {"red": 1, "netLevel": 99999}})",
     .sections = R"(, "saveColor": true)"},
    {.what = "bonuses of countless levels", .stones = R"(
        {"type": "red", "effect": "effect_horizontal", "percent": 9, "level": 2147483647, "onStart": true},
        {"type": "blue", "percent": 1, "level": 1, "onStart": true})"},
    {.what = "a square that aims at ice in a hole",
     .cells = R"(, {"x": 4, "y": 4, "cfg": {"unused": true, "ice": 99999}},
        {"x": 0, "y": 4, "cfg": {"red": 1, "effect_square": 1}}, {"x": 1, "y": 4, "cfg": {"red": 1}},
        {"x": 2, "y": 4, "cfg": {"red": 1}})",
     .goals = R"({"type": "moves", "count": 3}, {"type": "ice", "count": 1})",
     .sections = R"(, "saveColor": true)"},
    {.what = "no room for a move", .cells = R"(,
        {"x": 1, "y": 1, "cfg": {"plate": 9}}, {"x": 3, "y": 1, "cfg": {"plate": 9}}, {"x": 2, "y": 0, "cfg": {"plate": 9}},
        {"x": 0, "y": 2, "cfg": {"plate": 9}}, {"x": 2, "y": 2, "cfg": {"plate": 9}}, {"x": 4, "y": 2, "cfg": {"plate": 9}},
        {"x": 1, "y": 3, "cfg": {"plate": 9}}, {"x": 3, "y": 3, "cfg": {"plate": 9}}, {"x": 2, "y": 4, "cfg": {"plate": 9}})"},
    {.what = "no moves", .goals = R"({"type": "moves", "count": 0}, {"type": "ice", "count": 1})"},
    {.what = "nothing to reach, in the old mode",
     .inBalance = R"(, "stones": {"fallingStart": true, "stones": [
        {"type": "red", "onStart": true}, {"type": "blue", "onStart": true}, {"type": "green", "onStart": true},
        {"type": "pink", "onStart": true}]})",
     .goals = R"({"type": "moves", "count": 3}, {"type": "ice", "count": 0})",
     .sections = R"(, "mechanicsMode": "old")"},
    {.what = "stones without a level",
     .cells = R"(, {"x": 0, "y": 4, "cfg": {"plate": 0}})",
     .stones =
         R"({"type": "red", "onStart": true}, {"type": "blue", "onStart": true}, {"type": "green", "onStart": true},
                  {"type": "yellow", "onStart": true, "level": -1})"},
    {.what = "a goal without a checker",
     .goals = R"({"type": "moves", "count": 3}, {"type": "luck", "count": 1})",
     .refusal = "there are no goals of the type \"luck\""},
};

}  // namespace

TEST(ImpossibleLevels, areRefusedOrComeToAnEnd) {
    for (const Level& level : IMPOSSIBLE_LEVELS) {
        // A refusal has to give exactly the expected reason, so a level that is turned down for
        // something else fails as well. The expectations don't stop the loop, so one bad level
        // doesn't hide those after it.
        if (level.refusal) {
            EXPECT_EQ(outcomeOf(level.text(), 1), fmt::format("refused: {}", level.refusal)) << level.what;
        } else {
            EXPECT_THAT(outcomeOf(level.text(), 1), COMES_TO_AN_END) << level.what;
        }
    }
}

/// Tries levels with random contents. FIRST=1000 LEVELS=5000 is a long run with other seeds.
TEST(ImpossibleLevels, alsoThoseMadeUpByChance) {
    const unsigned first = test::numberFromEnvironment("FIRST", 1);
    // With the defaults the seeds are 1 to 30; FIRST=1000 LEVELS=5000 tries 1000 to 5999. A single
    // level comes back with FIRST set to its seed and LEVELS=1.
    for (unsigned seed = first; seed < first + test::numberFromEnvironment("LEVELS", 30); ++seed) {
        const std::string text = MadeUpLevel(seed).text();
        // The one refusal allowed here is that of a column, since chance may place one badly. Any
        // other refusal fails and prints the seed with the whole level.
        EXPECT_THAT(outcomeOf(text, seed), AnyOf(COMES_TO_AN_END, testing::StartsWith("refused: the column")))
            << "level " << seed << ": " << text;
    }
}

}  // namespace game::match3
