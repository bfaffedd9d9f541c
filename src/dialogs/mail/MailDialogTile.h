#pragma once

#include <vector>

#include "player/social/mail/MailData.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/rewards/RewardAnimationData.h"

namespace game::dialogs {

/// One mail: its sender, what it is about, and a button that takes the gift or answers the request.
class MailDialogTile : public ui::UIOrientationScrollableItem {
public:
    /// Flies the gift of the mail that is being taken.
    using RewardsShow = Delegate<void(const player::MailData& mail, const widgets::RewardAnimationData& gift)>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    MailDialogTile(Ref<player::MailData> data, RewardsShow showRewards)
        : _data(std::move(data)), _showRewards(std::move(showRewards)) {}
    void construct() override;

    const Ref<player::MailData>& mail() const { return _data; }
    /// Shows what the mail holds now, and lets the button be tapped again.
    void update();

protected:
    virtual ui::TemplateVariants tileTemplates() const { return {.socialLandscape = "MailItem"}; }
    virtual void btnMessageEnabled(bool enabled);
    void onTemplateChanged() override;
    void onDesrtoying() override { _listening.clear(); }

    ui::UIButton* _btnMessage = nullptr;

private:
    std::string getIconName() const;
    std::string getTextCount() const;
    void showSender();
    void updateButton();
    void setArmed(bool isArmed);
    void mailClick();
    void takeGift();
    void answerRequest();
    void onFacebookConnectDialogClosed();

    display::TextField* _tfButtonAsk = nullptr;
    display::TextField* _txtPlayerName = nullptr;
    display::TextField* _txtAskText = nullptr;
    display::TextField* _tfTimer = nullptr;
    display::TextField* _tfCount = nullptr;
    DisplayObjectContainer* _iconContainer = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;

    Ref<player::MailData> _data;
    RewardsShow _showRewards;
    bool _isArmed = true;  // false from a tap until that has come to nothing
    std::vector<Hold> _listening;
};

/// The tile in the map's menu, whose disabled button isn't translucent.
class MailTabTile : public MailDialogTile {
public:
    using MailDialogTile::MailDialogTile;

protected:
    ui::TemplateVariants tileTemplates() const override {
        return {.socialLandscape = "MailItem", .mobileLandscape16x10 = "MailItem_landscape"};
    }
    void btnMessageEnabled(bool enabled) override { _btnMessage->setEnabled(enabled); }
};

}  // namespace game::dialogs
