#pragma once

#include <set>
#include <vector>

#include "dialogs/mail/MailDialogTile.h"
#include "dialogs/map_menu/BaseMenuTab.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::dialogs {

/// The player's mailbox: a tile for each mail or, where there is none, the offer to invite friends or to log in. It
/// loads the mail when it opens, and marks all of it as read. It is the content of MailDialog, and the base of
/// MenuMailTab.
class MailPanel : public BaseMenuTab {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void initialize(const player::MapMenuTabParams* params) override;

protected:
    virtual Ref<MailDialogTile> createTile(const Ref<player::MailData>& mail, MailDialogTile::RewardsShow show) const;
    /// Where the list stands after it has been filled again.
    virtual float positionAfterUpdate() const { return _scrollController->currentPosition().y; }
    void onDesrtoying() override { _hearingMail.release(); }

    ui::UIGridScrollController* _scrollController = nullptr;

private:
    void onMailLoaded(events::Event& event);
    void updateTiles();
    void createTiles(const std::vector<Ref<player::MailData>>& offered);
    void updateUIForMobileFacebook();
    void showRewards(const player::MailData& mail, const widgets::RewardAnimationData& gift);
    void unfreeze();

    display::TextField* _tfTitle = nullptr;
    DisplayObject* _noMailBlock = nullptr;
    display::TextField* _txtEmpty = nullptr;
    ui::UIButton* _buttonInvite = nullptr;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
    display::TextField* _txtConnect = nullptr;
    DisplayObject* _connectPicture = nullptr;

    std::vector<Ref<MailDialogTile>> _tiles;
    bool _freeze = false;  // a gift flies, and the list stays as it is
    bool _loaded = false;
    /// The ids of the gifts that were taken but may still be in the list, so that they aren't offered again.
    std::set<int> _taken;
    Hold _hearingMail;
};

}  // namespace game::dialogs
