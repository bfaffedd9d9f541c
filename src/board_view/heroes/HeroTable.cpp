/*
 * Holds the transition tables of three kinds of character and answers the questions that Hero asks
 * of them. Each table is built on the first call and lives until the program ends, so a Hero can
 * keep a reference to it. Hero checks hasState for a request before it checks isValidTransition,
 * and gets the animation's name from animationOf on entering a state.
 */
#include "board_view/heroes/HeroTable.h"

#include <algorithm>

namespace game::board_view {

const HeroTable& HeroTable::protagonist() {
    using S = match3::HeroState;
    // LAST_ACTION_TO_WIN_REPEAT and LAST_5_MOVES_ACION_TO_WIN are named only as targets. Having no
    // row of their own, they are final: no transition out of them is valid. LAST_ACTION_TO_WIN
    // leads only to the bonus states.
    static const HeroTable table{
        S::IDLE,
        {
            {S::IDLE,
             {S::COLLECT_ITEM, S::LAST_ACTION_TO_WIN, S::IDLE_ACTION, S::LAST_5_MOVES, S::SUCCESSFUL_MOVE,
              S::COLLECT_POSTER, S::PREPARE_SPAWN_BONUS, S::LAST_5_MOVES_IDLE, S::LAST_5_MOVES_ACION_TO_WIN, S::CLICK_1,
              S::CLICK_2, S::CLICK_3, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::IDLE_ACTION, {S::IDLE, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::CLICK_1, {S::IDLE}},
            {S::CLICK_2, {S::IDLE}},
            {S::CLICK_3, {S::IDLE}},
            {S::LAST_5_MOVES,
             {S::LAST_5_MOVES_IDLE, S::LAST_5_MOVES_ACION_TO_WIN, S::SUCCESSFUL_MOVE, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::LAST_5_MOVES_IDLE,
             {S::LAST_5_MOVES_ACION_TO_WIN, S::COLLECT_ITEM, S::COLLECT_POSTER, S::SUCCESSFUL_MOVE,
              S::PREPARE_SPAWN_BONUS, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::COLLECT_ITEM, {S::COLLECT_ITEM_IDLE, S::COLLECT_ITEM_FINISH}},
            {S::COLLECT_ITEM_IDLE, {S::COLLECT_ITEM_FINISH}},
            {S::COLLECT_ITEM_FINISH,
             {S::IDLE, S::COLLECT_ITEM, S::SUCCESSFUL_MOVE, S::LAST_5_MOVES, S::LAST_ACTION_TO_WIN,
              S::LAST_5_MOVES_ACION_TO_WIN, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::COLLECT_POSTER, {S::COLLECT_POSTER_FINISH}},
            {S::COLLECT_POSTER_FINISH,
             {S::IDLE, S::COLLECT_POSTER, S::SUCCESSFUL_MOVE, S::LAST_5_MOVES, S::LAST_5_MOVES_ACION_TO_WIN,
              S::LAST_ACTION_TO_WIN, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::SUCCESSFUL_MOVE,
             {S::IDLE, S::LAST_5_MOVES_IDLE, S::LAST_ACTION_TO_WIN, S::LAST_5_MOVES, S::COLLECT_ITEM, S::COLLECT_POSTER,
              S::PREPARE_SPAWN_BONUS, S::LAST_ACTION_TO_WIN_REPEAT}},
            {S::PREPARE_SPAWN_BONUS, {S::SPAWN_BONUS_IDLE, S::SPAWN_BONUS}},
            {S::SPAWN_BONUS_IDLE, {S::SPAWN_BONUS, S::IDLE}},
            {S::SPAWN_BONUS, {S::IDLE, S::SUCCESSFUL_MOVE, S::PREPARE_SPAWN_BONUS}},
            {S::LAST_ACTION_TO_WIN, {S::PREPARE_SPAWN_BONUS}},
        }};
    return table;
}

const HeroTable& HeroTable::antagonist() {
    using S = match3::HeroState;
    // DAMAGE, LAST_5_MOVES and LAST_5_MOVES_IDLE have empty lists, so any state may follow them. A
    // change of stage can't interrupt PREPARE_SPAWN_BLOCKER or BLOCKER_IDLE; it has to wait for
    // SPAWN_BLOCKER or ABORT_SPAWN_BLOCKER. Stage 12 may pass straight to 23, but not the other
    // way round.
    static const HeroTable table{
        S::IDLE,
        {
            {S::IDLE,
             {S::CHANGE_STAGE_12, S::CHANGE_STAGE_23, S::IDLE_ACTION, S::PLAYER_LOSE, S::LAST_5_MOVES,
              S::LAST_5_MOVES_IDLE, S::PREPARE_SPAWN_BLOCKER, S::LAST_ACTION_TO_WIN, S::LAST_5_MOVES_ACION_TO_WIN,
              S::DAMAGE}},
            {S::IDLE_ACTION, {S::IDLE, S::DAMAGE}},
            {S::DAMAGE, {}},
            {S::LAST_5_MOVES, {}},
            {S::LAST_5_MOVES_IDLE, {}},
            {S::CHANGE_STAGE_12, {S::IDLE, S::CHANGE_STAGE_23, S::PREPARE_SPAWN_BLOCKER}},
            {S::CHANGE_STAGE_23, {S::IDLE, S::PREPARE_SPAWN_BLOCKER}},
            {S::PREPARE_SPAWN_BLOCKER, {S::BLOCKER_IDLE, S::ABORT_SPAWN_BLOCKER, S::SPAWN_BLOCKER}},
            {S::BLOCKER_IDLE, {S::ABORT_SPAWN_BLOCKER, S::SPAWN_BLOCKER}},
            {S::SPAWN_BLOCKER, {S::IDLE, S::CHANGE_STAGE_12, S::CHANGE_STAGE_23, S::LAST_5_MOVES}},
            {S::ABORT_SPAWN_BLOCKER,
             {S::IDLE, S::CHANGE_STAGE_12, S::CHANGE_STAGE_23, S::LAST_5_MOVES, S::LAST_5_MOVES_ACION_TO_WIN}},
        },
        true};
    return table;
}

const HeroTable& HeroTable::bossAI() {
    using S = match3::HeroState;
    // The way back to BOSS_AI_IDLE leads only through BOSS_AI_DAMAGE_OUT. A further hit can
    // restart BOSS_AI_DAMAGE from BOSS_AI_DAMAGE_IDLE, but not from BOSS_AI_DAMAGE itself.
    static const HeroTable table{S::BOSS_AI_IDLE,
                                 {
                                     {S::BOSS_AI_IDLE, {S::BOSS_AI_DAMAGE}},
                                     {S::BOSS_AI_DAMAGE, {S::BOSS_AI_DAMAGE_IDLE, S::BOSS_AI_DAMAGE_OUT}},
                                     {S::BOSS_AI_DAMAGE_IDLE, {S::BOSS_AI_DAMAGE, S::BOSS_AI_DAMAGE_OUT}},
                                     {S::BOSS_AI_DAMAGE_OUT, {S::BOSS_AI_IDLE}},
                                 }};
    return table;
}

std::string HeroTable::animationOf(const State& state, int stage) const {
    using S = match3::HeroState;
    // These animations have one version for all stages, so they get no suffix. For any other state
    // of a table with stages, a name "x" becomes "xSTG2" at stage 2.
    const bool isForAllStages = state == S::CHANGE_STAGE_12 || state == S::CHANGE_STAGE_23 ||
                                state == S::LAST_ACTION_TO_WIN || state == S::LAST_5_MOVES_ACION_TO_WIN;
    return state->animationToPlay + (hasStages && !isForAllStages ? "STG" + std::to_string(stage) : "");
}

bool HeroTable::hasState(const State& state) const {
    // The targets are searched too, because a final state has no row.
    return std::ranges::any_of(transitions, [&](const Transitions& row) {
        return row.from == state || std::ranges::find(row.to, state) != row.to.end();
    });
}

bool HeroTable::isValidTransition(const State& from, const State& to) const {
    const auto row = std::ranges::find(transitions, from, &Transitions::from);
    // A missing row and an empty list are opposites: the first allows nothing, the second
    // everything.
    return row != transitions.end() && (row->to.empty() || std::ranges::find(row->to, to) != row->to.end());
}

}  // namespace game::board_view
