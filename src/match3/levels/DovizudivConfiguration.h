#pragma once

#include "match3/levels/M3GameConfigurationBase.h"

namespace game::match3 {

/// This game's replacements for the engine's default classes.
class DovizudivConfiguration : public M3GameConfigurationBase {
public:
    void configureMatch3LogicClasses(context::Injector& gameInjector) override;
};

}  // namespace game::match3
