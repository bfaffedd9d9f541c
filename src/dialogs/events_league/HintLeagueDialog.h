#pragma once

#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Explains the leagues in three pictures. A tap anywhere closes it.
class HintLeagueDialog : public ui::DialogWindowScenery {
public:
    void construct() override;

private:
    void completeTweenOpen() override;
    void onStageTouch(display::TouchEvent& event);
    void closeBy(std::string_view click);

    Hold _hearingTheStage;
};

}  // namespace game::dialogs
