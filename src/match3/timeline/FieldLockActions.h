// Actions that lock and unlock the board's input. See InteractionController for the locks.
#pragma once

#include <string>

#include "match3/timeline/BaseActionView.h"

namespace game::match3 {

class ActivateFieldAction : public BaseActionView {
public:
    explicit ActivateFieldAction(std::string unlockFlag) : _unlockFlag(std::move(unlockFlag)) {}

    /// FORCE_ALL also unlocks the boosters.
    void execute() override;

private:
    std::string _unlockFlag;
};

class DeactivateFieldAction : public BaseActionView {
public:
    explicit DeactivateFieldAction(std::string lockFlag) : _lockFlag(std::move(lockFlag)) {}

    /// Also locks the boosters.
    void execute() override;

private:
    std::string _lockFlag;
};

}  // namespace game::match3
