#pragma once

#include "match3/states/IFieldWrapperState.h"
#include "platform/context/Injector.h"

namespace game::match3 {

/// The state machine of a board: normal play, or the bonus at the end of its level.
class FieldStates : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// "playState" or "bonusState". The old state stops first, also when it is the same one.
    void setState(std::string_view stateId);
    /// Null until the first state is set.
    const IFieldWrapperState* currentState() const { return _currentState.get(); }
    bool isPlayState() const { return _currentState && _currentState->name() == "playState"; }

private:
    void preDestroy();

    context::Injector* _injector = nullptr;
    Ref<IFieldWrapperState> _currentState;
};

}  // namespace game::match3
