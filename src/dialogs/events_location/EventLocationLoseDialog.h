#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/dialogs/eventDialogs.h"

namespace game::dialogs {

/// Follows a lost level of an event: replay it or leave it. Where a loss takes progress back, both buttons leave.
class EventLocationLoseDialog : public NoticeDialog {
public:
    EventLocationLoseDialog() : NoticeDialog("PopupEventLevelsLoose", "retryDialog", "LifeLoseDialog") {}
    void close() override;
    void dispose() override;
    void updateVisibility(bool visible) override;
    bool onEscapeButtonClicked() override;

private:
    const player::EventRewardDialogParams& loss() const { return params(player::EVENT_LEVEL_LOOSE_DIALOG); }
    void initialize() override;
    void showLivesPanel(bool isShown);
    void trackClick(std::string_view button) const;

    void onCloseClick();
    void onRetryClick();
    void replay();
    void leaveLevel();

    Hold _livesPanel;
};

}  // namespace game::dialogs
