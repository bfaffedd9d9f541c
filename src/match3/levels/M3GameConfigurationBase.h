#pragma once

#include "platform/context/Injector.h"

namespace game::match3 {

/// Defines which classes levels are made of. A game overrides some of the mappings after the base class has made them.
class M3GameConfigurationBase : public Object {
public:
    virtual void configureMatch3LogicClasses(context::Injector& gameInjector);
};

}  // namespace game::match3
