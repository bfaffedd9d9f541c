#pragma once

#include "flow/tutorial/TutorialActionUtil.h"
#include "lessons/level/TutorialLevelSteps.h"
#include "platform/context/Injector.h"
#include "screens/level/TutorialLevelState.h"

namespace game::lessons {

/// A helper of a TutorialLevelSteps. In onDispose() the level may be gone already.
class TutorialLevelActionUtil : public flow::TutorialActionUtil {
protected:
    TutorialLevelSteps& lesson() const { return dynamic_cast<TutorialLevelSteps&>(steps()); }
    screens::GameFieldUI& ui() const { return *lesson().levelState().getUI(); }
    /// A member of the level's context.
    template <class Member>
    Ref<Member> get() const {
        return lesson().levelState().injector()->get<Member>();
    }
};

}  // namespace game::lessons
