#pragma once

#include "match3/levels/M3GameConfigurationBase.h"

namespace game::match3 {

/// The classes that this game has in the place of the engine's own.
class DovizudivConfiguration : public M3GameConfigurationBase {
public:
    void configureMatch3LogicClasses(context::Injector& gameInjector) override;
};

}  // namespace game::match3
