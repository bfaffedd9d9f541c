#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::player {

/// One task of the level quest. Its count stops at what it needs.
class QuestData : public Object {
public:
    QuestData(int id, std::string type, int count, int need);

    int id() const { return _id; }
    const std::string& type() const { return _type; }
    int count() const { return _count; }
    int need() const { return _need; }
    bool completed() const { return _count >= _need; }
    /// The count has changed since retrieveData().
    bool dirty() const { return _dirty; }

    /// Both ignore values below 1, and everything once the task is completed.
    void setCount(int value);
    void addCount(int value);

    /// {"id", "count"}, for the report at a level's end.
    Value retrieveData();

    /// The quest dialog has shown the completion.
    bool playedAnimation = false;

private:
    int _id;
    std::string _type;
    int _count;
    int _need;
    bool _dirty = false;
};

}  // namespace game::player
