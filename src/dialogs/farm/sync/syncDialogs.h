// The dialogs about the farm's connection to the server.
#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "dialogs/system/ConnectDialog.h"

namespace game::dialogs {

/// Says that the farm needs a connection to go on. It can't be cancelled.
class DovizudivMetaOfflineDialog : public ConnectDialog {
private:
    void updateStatus() override;
};

/// Puts this device's farm beside the one that the server holds, until the player picks one. Its opener carries the
/// choice out.
class DovizudivMetaSyncDialog : public NoticeDialog {
public:
    DovizudivMetaSyncDialog() : NoticeDialog("PopupSyncMetagame", "metaSync") {}

    bool isInTopLayer() const override { return true; }
    bool canAutoClose() const override { return false; }

private:
    void initialize() override;
    void onTemplateChanged() override;
    void setProgress(const std::string& block, std::string_view titleId, const Value& progress,
                     Delegate<void()> onChosen);
    void updateBars() const;
};

}  // namespace game::dialogs
