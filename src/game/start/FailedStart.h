#pragma once

#include "display/tree/Scenery.h"
#include "platform/engine/Engine.h"
#include "shell/layout/GameResizer.h"

namespace game::app {

/// Tells the player why the game can't start, where not even the loading screen could be built.
class FailedStart : public engine::Component {
public:
    explicit FailedStart(std::string_view error);
    void construct() override;
    void dispose() override;
    void update() override;

private:
    std::string _text;
    Ref<shell::GameResizer> _resizer;
    Ref<display::Scenery> _scenery;
};

}  // namespace game::app
