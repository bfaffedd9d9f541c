#pragma once

#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Explains farm stars in four steps, until a tap anywhere.
class DovizudivHintStarsDialog : public NoticeDialog {
public:
    DovizudivHintStarsDialog()
        : NoticeDialog(ui::TemplateVariants::both("PopupHintStars"), "metagameHintStarsDialog", "HintStarsDialog") {}

private:
    void onUIInitialized() override;
};

}  // namespace game::dialogs
