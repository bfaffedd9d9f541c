#pragma once

#include "dialogs/daily_bonus/DailyBonusDayItem.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UICheckBox.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

/// The week of daily rewards, as a scene that fills the screen. It closes only when today's reward has been taken, and
/// can give the same to a friend.
class DailyBonusDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    static constexpr int DAYS = 7;

    void construct() override;
    void dispose() override;

private:
    void initialize() override;
    void updateTiles(const player::DailyBonusData& track);
    void showCharacter();
    void playCharacterIdle();
    void loadBackground();
    void onBackgroundLoaded();
    void setAllTopChildrenVisible(bool visible);
    void onPostResize(int width, int height) override;

    void setFriend();
    void onFriendsReceived(events::Event& event);
    void giveToFriend();

    void onTakeReward();
    void takeReward();
    void flyRewards();

    player::DailyBonusDayData _today;
    int _current = 0;
    std::string _friendId;
    bool _isLoading = false;
    bool _isTakingReward = false;
    Ref<DailyBonusDayItem> _currentDayItem;
    Ref<animation::SkeletalAnimationClip> _character;
    Ref<ui::ImageLoader> _background;
    Hold _hearingFriends;

    display::TextField* _tfTitle = nullptr;
    ui::UIButton* _buttonTake = nullptr;
    ui::UICheckBox* _cbShare = nullptr;
    DisplayObjectContainer* _friendAvatarContainer = nullptr;
    DisplayObjectContainer* _catContainer = nullptr;
    DisplayObjectContainer* _backgroundContainer = nullptr;
};

}  // namespace game::dialogs
