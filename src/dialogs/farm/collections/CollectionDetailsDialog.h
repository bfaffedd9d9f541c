#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"

namespace game::dialogs {

/// The base of the dialogs that open over the list of collections. The Back key leads back to the list.
class CollectionDetailsDialog : public DovizudivRequiredBaseDialog {
public:
    bool onEscapeButtonClicked() override {
        onCloseClick();
        return true;
    }

protected:
    using DovizudivRequiredBaseDialog::DovizudivRequiredBaseDialog;
};

}  // namespace game::dialogs
