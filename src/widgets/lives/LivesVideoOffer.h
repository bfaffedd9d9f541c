#pragma once

#include <string>

#include "widgets/shop/Purchase.h"

namespace game::widgets {

/// The offer of lives for a video, as the lives shop and the retry dialog make it. The catalogue's offers take turns:
/// each is shown "prefailLotShowLimit" times, and a watched video returns to the first.
class LivesVideoOffer : public Object {
public:
    /// Chooses the offer and, when it can be shown, counts and reports that. Once for each opening of a dialog.
    void offer();

    /// There is an offer, a video is ready, and the player may watch one now.
    bool isAvailable() const;
    bool givesUnlimitedLives() const;
    /// What the names of the dialog's buttons end in for the analytics: "___" and the offer's name, or nothing.
    std::string getVideoLotName() const;
    const Ref<player::BillingItem>& item() const { return _item; }

    /// Shows the video. When `onWatched` is called, the player has the lives and the analytics have been told.
    void watch(Delegate<void()> onWatched);

private:
    void onSuccessVideo(const player::BillingApiSuccessData& data);

    Ref<player::BillingItem> _item;
    Purchase _purchase;
    Delegate<void()> _onWatched;
};

}  // namespace game::widgets
