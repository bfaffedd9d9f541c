#pragma once

#include <list>
#include <string>

#include "player/dialogs/FriendsListParams.h"
#include "player/social/SocialRequest.h"
#include "player/social/gifts/IFriendsListDialog.h"

namespace game::player {

/// A request to one or more friends, as a screen asks for it.
struct FriendRequest {
    /// Social ids, joined by ",".
    std::string friends;
    std::string message;
    std::string requestKey = {};
    std::string reference = {};
    /// Without it, all but invitations go through the friends list, with the friend selected for the gift of a life.
    bool forceRequestBox = false;
    /// Runs once, also when the request could not be sent.
    SocialRequest::Callback callback = {};
    /// Comes back in the SocialRequest.
    Value callbackData = {};
    /// For a request that goes through the friends list: the server has accepted the life that the list has sent.
    Delegate<void()> onGiftSent = {};
};

/// Gives gifts to friends and asks them for help. Each such action has two halves: the social network notifies the
/// friends, and once it has, a command puts the gift or the request into their mailboxes on the game's server.
class GiftHelper : public Object {
public:
    static GiftHelper& getInstance();

    /// Has the network notify the friends. Offline it opens the connection dialog and fails at once.
    void requestToFriend(FriendRequest request);
    /// Sends a request to one random friend. Friends who play the game are preferred.
    void randomRequest(const std::string& ref, const std::string& message, SocialRequest::Callback callback);
    /// Has the server put the gift into the friends' mailboxes. The callback runs when the server has accepted it.
    void sendGiftToFriend(const std::string& socialIds, const std::string& giftId, int count = 1,
                          Delegate<void()> callback = {});

    /// For a screen that is disposed: the sends go on, but no longer call it back.
    void removeRequestCallback(const SocialRequest::Callback& callback);
    void removeGiftCallback(const Delegate<void()>& callback);

    /// A friend who doesn't play, or else one who does; null without friends.
    static Ref<shell::SocialUser> getRandomNotGameFriend();

    // The friends list, which runs both halves.

    void openFriendListDialog(const Ref<FriendsListParams>& params);
    /// Sends to as many of the selected friends as one request may have; one by one on a network that allows no more.
    void clickedToSendRequestsFromDialog(shell::SocialUsers listSelected, const Ref<FriendsListParams>& dialogParams,
                                         const Ref<IFriendsListDialog>& dialog);
    /// The dialog hears no more. A request that is under way is still recorded on the server.
    void currentDialogDisposed(const IFriendsListDialog* dialog);

    /// The text and the reference of a request from the friends list. The user is the addressee, and may be null.
    static std::string getTextRequest(const shell::SocialUser* user, const FriendsListParams& params);
    static std::string getRef(const FriendsListParams& params);

private:
    struct SendGift {
        std::string socialIds;
        std::string giftId;
        Delegate<void()> callback;
    };
    using PendingRequest = std::list<FriendRequest>::iterator;
    using PendingGift = std::list<SendGift>::iterator;

    void requestThroughFriendList(PendingRequest request);
    void requestResponseCallback(PendingRequest request, const Ref<SocialRequest>& result);
    void giftResponseCallback(PendingGift gift, const Value& reply);
    void sendMultiUsers(shell::SocialUsers selected, const Ref<FriendsListParams>& params);
    void requestFromList(const shell::SocialUsers& users, const Ref<FriendsListParams>& params,
                         const Delegate<void(const SocialRequest& request)>& onSuccess);
    void successSendMulti(const shell::SocialUsers& sent, const Ref<FriendsListParams>& params);
    void sendOneByOne(shell::SocialUsers remaining, const Ref<FriendsListParams>& params);
    void saveData(const Ref<shell::SocialUser>& user, const Ref<FriendsListParams>& params);
    void failSendRequest(const Ref<FriendsListParams>& params);
    void mailSend(const std::string& userIds, const FriendsListParams& params);
    /// Null when the dialog that was opened with these parameters is gone.
    Ref<IFriendsListDialog> dialogOf(const Ref<FriendsListParams>& params) const;

    std::list<FriendRequest> _requests;
    std::list<SendGift> _gifts;
    Weak<IFriendsListDialog> _dialogFriendsList;
    Ref<FriendsListParams> _dialogParams;
};

}  // namespace game::player
