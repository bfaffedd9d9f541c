#pragma once

#include <optional>

#include "flow/tutorial/TutorialActionStepsBase.h"

namespace game::lessons {

struct MetaAction {
    flow::TutorialActionStepsBase::Utils utils;
    /// In seconds, for the helpers in their order; missing ones are 0.
    std::vector<double> delays = {};
};

/// The helpers for one action of a lesson on the farm; none for an unknown type.
std::optional<MetaAction> createMetaAction(const player::TutorialStepData& lesson,
                                           const player::TutorialActionsData& action);

}  // namespace game::lessons
