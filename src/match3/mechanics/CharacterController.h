#pragma once

#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class StateDescription;
struct FieldBuilderDO;

/// Sends the hero beside the board away while a large effect needs the space, and brings him back. On levels with a
/// boss he stays.
class CharacterController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Both return the duration in seconds.

    float characterIn();
    float characterOut();

private:
    float play(const Ref<StateDescription>& state, float seconds);

    FieldBuilderDO* _builderDO = nullptr;
    events::EventDispatcher* _ed = nullptr;
};

}  // namespace game::match3
