#pragma once

#include "platform/base/Object.h"

namespace game::services {

/// Those of whom there is one in a game, to end together when the game starts anew.
class SingletonManager {
public:
    SingletonManager() = delete;

    /// From its construct(). It may also end before.
    static void addSingleton(Object* singleton);

    /// Disposes of them in the order of adding.
    static void destroyAllSingletons();
};

}  // namespace game::services
