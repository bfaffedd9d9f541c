/*
 * Holds the fixed catalogue that turns a spawn id into a blocker. One function for each kind fills
 * in the goal name, the parameters to apply and the selectors that choose the target, all for a
 * given level. The catalogue pairs these functions with their ids and is built on the first
 * lookup. Kinds that set a stoneType replace the stone, as changeStone() reports; the others leave
 * it where it is.
 */
#include "match3/ai/boss/BossBlockerData.h"

#include <map>

#include "match3/ai/boss/bossSpawnSelectors.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::match3 {

namespace {

// Gives the selector calls below a readable argument. Calls without it get the default, false, and
// so take no stone on account of its column.
constexpr bool WITH_COLUMNS = true;

BossBlockerData netBlocker(int level) {
    return {"destroyNet", {.netLevel = level}, {selectors::BOSS_FIGHT_SPAWN(WITH_COLUMNS)}};
}

// Unlike the plate, this sets no effect, and its selector takes only stones whose effect is NONE
// already.
BossBlockerData emptyNetBlocker(int level) {
    return {"destroyNet",
            {.stoneType = StoneType::EMPTY_NET, .level = level},
            {selectors::BOSS_FIGHT_SPAWN_EFFECT_NONE(WITH_COLUMNS)}};
}

BossBlockerData plateBlocker(int level) {
    return {"plate",
            {.stoneType = StoneType::PLATE, .effect = StoneEffect::NONE, .level = level},
            {selectors::BOSS_FIGHT_SPAWN()}};
}

BossBlockerData gnomeBlocker(int level) {
    return {"gnome",
            {.stoneType = StoneType::GNOME, .effect = StoneEffect::NONE, .level = level},
            {selectors::BOSS_FIGHT_SPAWN_GNOME()}};
}

BossBlockerData swirlBlocker(int level) {
    return {"swirl",
            {.stoneType = StoneType::SWIRL, .effect = StoneEffect::NONE, .level = level},
            {selectors::BOSS_FIGHT_SPAWN()}};
}

BossBlockerData amberBlocker(int level) {
    return {"destroyAmber", {.amberLevel = level}, {selectors::BOSS_FIGHT_SPAWN()}};
}

BossBlockerData waterBlocker(int level) {
    return {"water",
            {.stoneType = StoneType::WATER, .effect = StoneEffect::NONE, .level = level},
            {selectors::BOSS_FIGHT_SPAWN_NO_MIRROR()}};
}

/// Ice goes to cells with posters before others, and in both groups to the cells with the least ice first.
BossBlockerData iceBlocker(int level) {
    BossBlockerData ice{"ice", {.setIceLevel = level}};
    // Level 2 gives four selectors in this order: poster below 1, poster below 2, ice below 1, ice
    // below 2. As they are tried in turn, a bare poster cell wins over one with ice, and a cell
    // whose ice has reached the blocker's level is not chosen.
    for (const auto selector : {selectors::BOSS_FIGHT_SPAWN_POSTER, selectors::BOSS_FIGHT_SPAWN_ICE}) {
        for (int limit = 1; limit <= level; ++limit) {
            ice.selectors.push_back(selector(limit));
        }
    }
    return ice;
}

BossBlockerData sandBlocker(int level) {
    return {"destroySand", {.sandLevel = level}, {selectors::BOSS_FIGHT_SPAWN_NO_MIRROR(WITH_COLUMNS)}};
}

BossBlockerData inkwellBlocker(int level) {
    return {"inkwell", {.stoneType = StoneType::INKWELL, .level = level}, {selectors::BOSS_FIGHT_SPAWN_NO_MIRROR()}};
}

BossBlockerData inkCellBlocker(int level) {
    // Shares its goal name with inkStoneBlocker(), but sets inkLevel where that one sets
    // inkElementLevel. The selector is itself the predicate, so it is passed without a call.
    return {"ink_element", {.inkLevel = level}, {selectors::BOSS_FIGHT_SPAWN_NO_MIRROR_COLUMN_AVAILABLE}};
}

BossBlockerData inkStoneBlocker(int level) {
    return {"ink_element", {.inkElementLevel = level}, {selectors::BOSS_FIGHT_SPAWN_NO_MIRROR(WITH_COLUMNS)}};
}

BossBlockerData flowerBlocker(int level) {
    // Level 1 is the first entry, so only levels 1 to 3 are valid; a fourth id in the catalogue
    // would read past the array.
    const StoneEffect* petals[] = {StoneEffect::FLOWER_1, StoneEffect::FLOWER_2, StoneEffect::FLOWER_3};
    return {"flower_levels",
            {.stoneType = StoneType::FLOWER, .effect = petals[level - 1]},
            {selectors::BOSS_FIGHT_SPAWN_FLOWER}};
}

std::map<int, BossBlockerData> createBlockerCatalogue() {
    struct Kind {
        BossBlockerData (*create)(int level);
        /// The ids for level 1, level 2 and so on.
        std::vector<int> ids;
    };
    const Kind kinds[] = {
        {netBlocker, {1, 2}},
        {emptyNetBlocker, {38, 39}},
        {plateBlocker, {3, 4, 5, 6, 7}},
        {gnomeBlocker, {40, 41, 42, 43}},
        {swirlBlocker, {14, 37}},
        {amberBlocker, {15, 16, 17, 18, 19, 20}},
        {waterBlocker, {21, 26}},
        {iceBlocker, {22, 23, 36}},
        {sandBlocker, {24, 25}},
        {inkwellBlocker, {27, 28, 29}},
        {inkCellBlocker, {30}},
        {inkStoneBlocker, {31, 32}},
        {flowerBlocker, {33, 34, 35}},
    };
    std::map<int, BossBlockerData> catalogue;
    for (const Kind& kind : kinds) {
        int level = 0;
        for (const int id : kind.ids) {
            // The level comes from the place in the list and not from the id: 36 is third in the
            // ice list and so means ice of level 3. Ids must be unique across the kinds, because
            // emplace() keeps the first entry and drops a later one.
            catalogue.emplace(id, kind.create(++level));
        }
    }
    return catalogue;
}

}  // namespace

const BossBlockerData* BossBlockerData::findDataById(int id) {
    // Built once and not changed afterwards, so the returned pointers stay valid until the program
    // ends and callers don't own them.
    static const std::map<int, BossBlockerData> BLOCKERS = createBlockerCatalogue();
    const auto found = BLOCKERS.find(id);
    return found != BLOCKERS.end() ? &found->second : nullptr;
}

}  // namespace game::match3
