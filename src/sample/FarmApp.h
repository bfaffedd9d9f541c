#pragma once

#include "app/AppBase.h"
#include "sample/FarmScreen.h"

namespace game::sample {

/// Leads to the farm to look at, for as long as there is no game.
class FarmApp : public app::AppBase {
protected:
    void startGame() override;

private:
    void onResize(events::Event& event);
    /// All of it stays in sight, in the middle of the stage.
    void fit();

    Ref<FarmScreen> _screen;
};

}  // namespace game::sample
