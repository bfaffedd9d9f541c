// The three dialogs of the piggy bank, which all show what PiggyBankEventController says.
#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/bases/NoticeDialog.h"

namespace game::dialogs {

/// Sells the coins in the bank. It stays open after a purchase, and then shows the empty bank.
class PiggyBankBuyDialog : public NoticeDialog {
public:
    PiggyBankBuyDialog() : NoticeDialog("PopupBarrelFill", "piggyBankBuy") {}

    void dispose() override;

private:
    void initialize() override;
    void onEvent(events::Event& /*event*/) { update(); }
    void update();
    void buy();
    void showInfo();

    Hold _listening;
};

/// Explains how the bank works.
class PiggyBankInfoDialog : public NoticeDialog {
public:
    PiggyBankInfoDialog() : NoticeDialog(ui::TemplateVariants::both("PopupHintBarrel"), "piggyBankInfo") {}

private:
    void initialize() override;
};

/// Shows the coins of a won level falling into the bank, and closes by itself. Its callback continues the level's end.
class PiggyBankProgressDialog : public NoticeDialog {
public:
    PiggyBankProgressDialog() : NoticeDialog(ui::TemplateVariants::both("PopupBarrelInfo"), "piggyBankBuy") {}

    void close() override;

private:
    void initialize() override;
};

}  // namespace game::dialogs
