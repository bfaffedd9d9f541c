#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/PendingCommand.h"
#include "dialogs/farm/storage/StorageProgress.h"

namespace game::dialogs {

/// Says that a reward doesn't fit into the storage. It offers more places for coins and, while the barn has a next
/// level, its upgrade.
class DovizudivFullStorageDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivFullStorageDialog();

private:
    void initialize() override;
    void showEnlargement();
    void onEnlargeClick();

    StorageProgress* _storageProgress = nullptr;
    PendingCommand _enlargement;
};

}  // namespace game::dialogs
