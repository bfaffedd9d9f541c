#include "player/quests/QuestData.h"

#include <algorithm>

#include "platform/base/clampedSum.h"

namespace game::player {

QuestData::QuestData(int id, std::string type, int count, int need)
    : _id(id), _type(std::move(type)), _count(std::min(count, need)), _need(need) {}

void QuestData::setCount(int value) {
    if (value > 0 && value != _count && !completed()) {
        _count = std::min(value, _need);
        _dirty = true;
    }
}

void QuestData::addCount(int value) {
    if (value > 0) {
        setCount(clampedSum(_count, value));
    }
}

Value QuestData::retrieveData() {
    _dirty = false;
    return Value::map({{"id", _id}, {"count", _count}});
}

}  // namespace game::player
