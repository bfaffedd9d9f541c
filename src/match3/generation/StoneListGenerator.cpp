/*
 * Plays back the fixed lists of stones that the balance gives for single cells. initialize() turns
 * the lists into one queue per cell, parsing each item's text once, and next() takes from the
 * front of the cell's queue and builds the stone. An item of kind RANDOM gets its colour only when
 * it is taken, from what the StoneGenerator then offers for that cell. Each stone built is
 * reported to the GeneratorContainer.
 */
#include "match3/generation/StoneListGenerator.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/usableLevel.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

/// Where the level begins in "red_l3"; npos for a kind without one, such as "platform_lever".
size_t findLevel(std::string_view type) {
    // For "red_l3" the mark is at 3 and the rest is "3". For "platform_lever" the rest is "ever",
    // which isn't a number, so the whole text is the kind's name.
    const size_t mark = type.rfind("_l");
    const std::string_view level = mark == std::string_view::npos ? "" : type.substr(mark + 2);
    const bool isNumber = !level.empty() && level.find_first_not_of("0123456789") == std::string_view::npos;
    return isNumber ? mark : std::string_view::npos;
}

}  // namespace

StoneListGenerator::StoneListGeneratorData::StoneListGeneratorData(const DropStoneItem& item)
    : effect(StoneEffect::getEffect(item.effect)), isMark(item.effect == StoneEffect::MARK->name) {
    // With npos the substr() below keeps the whole text.
    const size_t mark = findLevel(item.type);
    stoneType = StoneType::getStoneType(std::string_view(item.type).substr(0, mark));
    // A level in the text wins; the 2 for delayed effects applies only without one.
    if (mark != std::string_view::npos) {
        level = parseInt(std::string_view(item.type).substr(mark + 2));
    } else if (StoneEffect::isDelayed(effect)) {
        level = 2;
    }
    if (effect == StoneEffect::NONE) {
        effect = nullptr;
    }
}

const ClassInfo& StoneListGenerator::info() {
    // The five pointers start out null and must be set before initialize() or next() uses them.
    static const ClassInfo info = ClassInfo::of<StoneListGenerator, Object>("match3.generation.StoneListGenerator")
                                      .inject(&StoneListGenerator::_builderDO)
                                      .inject(&StoneListGenerator::_field)
                                      .inject(&StoneListGenerator::_random)
                                      .inject(&StoneListGenerator::_stoneGenerator)
                                      .inject(&StoneListGenerator::_generator);
    return info;
}

void StoneListGenerator::initialize() {
    _list.clear();
    for (const DropStonesDataSource& ofCell : _builderDO->balanceData.dropStones) {
        // Positions for which the board has no cell are skipped. If a cell is listed twice, the
        // later list replaces the earlier one.
        if (const GameCell* cell = _field->getCell(ofCell.posX, ofCell.posY)) {
            _list.insert_or_assign(cell, std::deque<StoneListGeneratorData>(ofCell.list.begin(), ofCell.list.end()));
        }
    }
}

GameStone* StoneListGenerator::next(const GameCell* cell) {
    const auto found = _list.find(cell);
    if (found == _list.end()) {
        return nullptr;
    }
    // The queue stays, empty, after its last stone and is dropped at the following call.
    if (found->second.empty()) {
        _list.erase(found);
        return nullptr;
    }
    // Copied, because pop_front() destroys the element.
    const StoneListGeneratorData data = found->second.front();
    found->second.pop_front();
    const StoneType* kind = data.stoneType == StoneType::RANDOM ? drawKind(cell) : data.stoneType;
    // The item is already used up here, so null doesn't prove that the list has ended: the next
    // call goes on with the item after it.
    if (!kind) {
        return nullptr;
    }
    GameStone* stone = _field->fieldTable()->createStone(kind, 0, 0, data.effect);
    stone->mark = data.isMark;
    stone->setLevel(usableLevel(data.level));
    stone->isDetermined = true;
    // Comes last, so that the stone is counted with its mark, level and isDetermined set.
    _generator->countCreated(*stone);
    return stone;
}

/// One of the colours that may fall there now; null when none may.
const StoneType* StoneListGenerator::drawKind(const GameCell* cell) {
    const std::vector<const StoneType*> regulars = _stoneGenerator->getCurrentRegularsDropList(*cell);
    const auto index = static_cast<size_t>(_random->nextInt(static_cast<int>(regulars.size())));
    return regulars.empty() ? nullptr : regulars[index];
}

}  // namespace game::match3
