#pragma once

#include "platform/context/Injector.h"

namespace game::match3 {

/// Says which classes levels are made of. A game maps its own in the place of some, after the base has mapped its.
class M3GameConfigurationBase : public Object {
public:
    virtual void configureMatch3LogicClasses(context::Injector& gameInjector);
};

}  // namespace game::match3
