/*
 * Turns one balance entry into the kind and effect that drop next, with the following ones drawn
 * in advance. The constructor parses the colours, draws the first values, settles effect, mark and
 * level, and lists the possible pairs last, from the result. After that, getStoneTypeForDrop() and
 * getStoneEffectForDrop() hand out the stored value and replace it, so stoneType and effect can be
 * read beforehand to see what comes. The sorted colours stay untouched while a shuffled copy is
 * used up, which keeps the counter's key stable.
 */
#include "match3/generation/StoneGeneratorItemConfig.h"

#include <algorithm>
#include <ranges>

#include "match3/board/RandomGenerator.h"
#include "platform/base/Numbers.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

/// The effect of kinds that always have the same one; null for others.
const StoneEffect* fixedEffect(const StoneType* kind) {
    return kind == StoneType::SUPER       ? StoneEffect::SUPER
           : kind == StoneType::SWIPE     ? StoneEffect::SWIPE
           : kind == StoneType::ICE_CREAM ? StoneEffect::ICE_CREAM
                                          : nullptr;
}

/// The kind that always has this effect; null for effects that stones of any colour can have.
const StoneType* kindOf(const StoneEffect* effect) {
    for (const StoneType* kind : {StoneType::SUPER, StoneType::SWIPE, StoneType::ICE_CREAM}) {
        if (fixedEffect(kind) == effect) {
            return kind;
        }
    }
    return nullptr;
}

}  // namespace

StoneGeneratorItemConfig::StoneGeneratorItemConfig(const ParsedStoneDataSource& balanceItem, MathRandomStone& chance)
    : entry(balanceItem),
      stoneType(entry.type),
      effect(entry.effect),
      level(entry.level),
      percent(toInt(entry.percent * 100)),
      constantPercent(percent),
      onFieldMax(entry.onField) {
    if (!entry.rndColors.empty() && stoneType == StoneType::RANDOM) {
        parseRandomColors();
        regenerateCurrentRandomStonesList(chance);
    }
    // Must follow the drawing of colours, which replaces stoneType.
    const StoneEffect* fixed = fixedEffect(stoneType);
    // The shuffle works on a copy, so only effect takes its result here. A kind with a fixed
    // effect skips this and never alternates between lines.
    if (effect == StoneEffect::VIRTUAL_LINE && !fixed) {
        std::vector<const StoneEffect*> lines = {StoneEffect::HORIZONTAL, StoneEffect::VERTICAL};
        randomStoneEffects = lines;
        ArrayUtils::shuffleArray(lines, chance);
        effect = lines.front();
    } else if (effect == StoneEffect::MARK) {
        // A mark is a flag beside the effect, so a marked stone has no effect unless its kind
        // fixes one.
        effect = nullptr;
        isMark = true;
    } else if (effect && StoneEffect::isDelayed(effect)) {
        level = 2;
    }
    effect = fixed ? fixed : effect;
    listPairs();
}

/// "red;blue,0": the 0 hides a colour from what is shown beforehand.
void StoneGeneratorItemConfig::parseRandomColors() {
    for (const auto part : std::views::split(std::string_view(entry.rndColors), ';')) {
        const std::string_view color(part.begin(), part.end());
        const size_t comma = color.find(',');
        randomStoneTypes.push_back(StoneType::getStoneType(color.substr(0, comma)));
        // "blue,0" is hidden; "blue" and "blue,1" stay visible. A hidden colour still drops, as it
        // is in randomStoneTypes too.
        if (comma != std::string_view::npos && parseNumber(color.substr(comma + 1)) == 0) {
            _hiddenOnThumbs.push_back(randomStoneTypes.back());
        }
    }
    // Sorting makes "red;blue" and "blue;red" yield the same counter key.
    quickSort(randomStoneTypes, by(&StoneType::name));
}

void StoneGeneratorItemConfig::regenerateCurrentRandomStonesList(MathRandomStone& chance) {
    _currentRandomStoneTypes = randomStoneTypes;
    ArrayUtils::shuffleArray(_currentRandomStoneTypes, chance);
    std::ranges::reverse(_currentRandomStoneTypes);
    // Keeps the rule that stoneType equals the last colour of the round, which
    // getStoneTypeForDrop() relies on when it pops.
    stoneType = _currentRandomStoneTypes.back();
}

void StoneGeneratorItemConfig::listPairs() {
    std::vector kinds{stoneType};
    if (isRandomStoneTypes()) {
        // An effect that belongs to one kind replaces the colours, leaving a single pair.
        // Otherwise each colour is paired with each effect: two colours and both lines give four
        // pairs.
        kinds = kindOf(effect) ? std::vector{kindOf(effect)} : randomStoneTypes;
    }
    const auto effects = isRandomStoneEffect() ? randomStoneEffects : std::vector{effect};
    for (const StoneType* kind : kinds) {
        for (const StoneEffect* one : effects) {
            _typeAndEffectsPairs.emplace_back(kind, one);
        }
    }
}

void StoneGeneratorItemConfig::setGlobalRuneOnFieldParam(int globalRuneOnField) {
    // With 0 or less, or for a kind that isn't a rune, the entry's own limit stays.
    if (globalRuneOnField > 0 && stoneType->rune) {
        onFieldMax = globalOnFieldMax = globalRuneOnField;
    }
}

const StoneType* StoneGeneratorItemConfig::getStoneTypeForDrop(MathRandomStone& chance) {
    const StoneType* dropped = stoneType;
    if (isRandomStoneTypes()) {
        // If the round is blue, red, this call returns red and makes blue the next. The call after
        // it returns blue, finds the round empty and draws a new one, which may begin with blue
        // again.
        _currentRandomStoneTypes.pop_back();
        if (_currentRandomStoneTypes.empty()) {
            regenerateCurrentRandomStonesList(chance);
        }
        stoneType = _currentRandomStoneTypes.back();
    }
    return dropped;
}

const StoneEffect* StoneGeneratorItemConfig::getStoneEffectForDrop(MathRandomStone& chance) {
    const StoneEffect* dropped = effect;
    if (isRandomStoneEffect()) {
        // Unlike colours, lines have no rounds: each draw is independent, so the same line may
        // come several times running.
        ArrayUtils::shuffleArray(randomStoneEffects, chance);
        effect = randomStoneEffects.front();
    }
    return dropped;
}

std::vector<const StoneType*> StoneGeneratorItemConfig::getDisplayableThumbStoneTypes() const {
    std::vector<const StoneType*> shown = randomStoneTypes;
    std::erase_if(shown, [this](const StoneType* kind) { return std::ranges::count(_hiddenOnThumbs, kind) > 0; });
    return shown;
}

std::string StoneGeneratorItemConfig::getLevelCountAvailableKey() const {
    std::string key = "available_";
    if (isRandomStoneTypes()) {
        for (const StoneType* kind : randomStoneTypes) {
            key.append(kind->name).append("_");
        }
    } else {
        key += stoneType->name;
    }
    if (isRandomStoneEffect()) {
        // The names are written out in a fixed order because randomStoneEffects is reshuffled at
        // each drop; reading it here would change the key during play.
        key.append("_").append(StoneEffect::HORIZONTAL->name).append("_").append(StoneEffect::VERTICAL->name);
    } else if (effect) {
        key.append("_").append(effect->name);
    }
    return isMark ? key + "_mark" : key;
}

}  // namespace game::match3
