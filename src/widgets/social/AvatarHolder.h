#pragma once

#include <string>

#include "platform/tween/Tween.h"
#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// A player's photo in a frame, which stands clear of a level's marker at the holder's origin.
class AvatarHolder : public ui::UIConstructor {
public:
    /// The player's frames on a bonus location and on others, and a friend's, which has a button to send a life.
    enum class Type { Vertical, Horizontal, Friend };

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit AvatarHolder(Type type = Type::Horizontal) : _type(type) {}
    void construct() override;
    void dispose() override;

    void setAvatar(const std::string& id, const std::string& url);
    const std::string& id() const { return _id; }
    const std::string& url() const { return _url; }
    /// From now on the photo follows the user who is logged in to a social network.
    void listenSocialUserChange();

    /// Replaces a running move.
    void moveTo(float x, float y, double duration, Delegate<void()> callback = {});

    void toggleButtonLife(bool visible);
    bool canSendLife() const { return _sendLifeButton && _sendLifeButton->visible(); }

private:
    void socialApi_changedHandler(events::Event& event);

    DisplayObjectContainer* _avatarContainer = nullptr;
    DisplayObject* _avatarSize = nullptr;
    DisplayObject* _sendLifeButton = nullptr;

    Type _type;
    std::string _id;
    std::string _url;
    tween::Tween _tween;
    Hold _hearingLogin;
};

}  // namespace game::widgets
