#pragma once

#include "flow/tutorial/TutorialActionStepsBase.h"

namespace game::lessons {

/// The lesson for a record, by its type. Null for an unknown type, and for the farm's types while there is no farm.
Ref<flow::TutorialActionStepsBase> createStep(const Ref<const player::TutorialData>& tutorialData);

}  // namespace game::lessons
