#pragma once

#include <optional>

#include "player/billing/BillingCallbacks.h"
#include "ui/elements/UIButton.h"
#include "ui/images/IconConinater.h"
#include "widgets/boosters/VideoBoosterInfo.h"
#include "widgets/shop/Purchase.h"

namespace game::widgets {

/// The second play button of the start and retry dialogs: it plays a video, and adds a start booster to the coming
/// level for it. The boosters that it may grant take turns on it. Its layout is the component `videoBoosterButton`.
class VideoBoosterButton : public ui::UIButton {
public:
    /// A display event of the button: the video was watched, and the dialog should start the level.
    static constexpr const char* VIDEO_BOOSTER_SUCCESS = "video_booster_success";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void dispose() override;

    /// To be called only when the offer's videoAvailable().
    void setBoosters(const VideoBoosterInfo& videoInfo, int level);
    /// Whether it has an offer that still holds, and a video is loaded.
    bool isReady() const;
    /// Stops changing the icon.
    void stop();

protected:
    void onUIInitialized() override;

private:
    void updateNext();
    void onVideo(display::Event& event);
    void onSuccessVideo(const player::BillingApiSuccessData& data);

    ui::IconConinater* _containerImage = nullptr;
    std::optional<VideoBoosterInfo> _videoInfo;
    Purchase _purchase;
    size_t _nextNum = 0;
    int _level = 0;
};

}  // namespace game::widgets
