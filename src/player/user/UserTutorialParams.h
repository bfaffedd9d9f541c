#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The player's progress in one tutorial.
struct UserTutorialParamData {
    /// The tutorial's name.
    std::string tutorialType;
    bool completed = false;
    bool activated = false;
};

/// The player's progress in all tutorials. Changes are collected until saveData() sends them.
class UserTutorialParams {
public:
    void clear();
    /// Replaces all entries by the "steps" of a map. A change that waits to be saved keeps waiting.
    void parse(const Value& data);

    /// Null when the tutorial has no entry. Entries last until the next parse, clear or reset.
    const UserTutorialParamData* getUserParamData(std::string_view tutorialType) const;
    UserTutorialParamData& getOrCreateUserParamData(std::string_view tutorialType);

    void updateCompleted(std::string_view tutorialType, bool completed);
    void updateActivated(std::string_view tutorialType, bool activated);
    /// Forgets all progress. Unlike clear(), this is a change to be saved.
    void reset();

    /// All entries in the form that parse() reads.
    Value paramsObject() const;
    /// Sends "user.setTutorialParams" when something has changed.
    void saveData();

private:
    void update(bool& flag, bool value);

    std::deque<UserTutorialParamData> _steps;
    bool _changed = false;
};

}  // namespace game::player
