#pragma once

#include <string>

#include "dialogs/bases/LevelKind.h"
#include "player/social/SocialRequest.h"
#include "player/social/tops/FriendTopData.h"
#include "ui/elements/UIButton.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

/// One entry of the FriendsTopPanel: a photo, a name, a score and a place. A friend who plays can be sent a life.
class FriendTopItem : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit FriendTopItem(LevelKind kind) : _kind(kind) {}
    void construct() override;

    /// Called once. The entry stays empty for an id that is neither the player's nor a friend's.
    void setContent(const player::FriendTopData& row);
    /// The gift button pulses only while the entry is in view.
    void setInView(bool isInView);

private:
    void onUIInitialized() override;
    void showPlace(int place);
    void sendLife();
    void onConfirmSend(const Ref<player::SocialRequest>& request);
    void pulseGiftButton(float direction);

    LevelKind _kind;
    std::string _socialId;
    tween::Tween _pulse;

    display::TextField* _tfPlayerName = nullptr;
    display::TextField* _tfScore = nullptr;
    ui::UIButton* _livesButton = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;
    DisplayObject* _place1 = nullptr;
    DisplayObject* _place2 = nullptr;
    DisplayObject* _place3 = nullptr;
    DisplayObject* _placeDefault = nullptr;
    display::TextField* _tfPlace = nullptr;
    DisplayObject* _userTopBg = nullptr;
    DisplayObject* _friendTopBg = nullptr;
};

}  // namespace game::dialogs
