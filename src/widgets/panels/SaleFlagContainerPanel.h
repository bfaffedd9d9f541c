#pragma once

#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "display/text/TextField.h"
#include "platform/events/Event.h"

namespace game::widgets {

/// The flag under the coins that waves "sale" at players who haven't paid, while there is one. It hangs down from its
/// origin.
class SaleFlagContainerPanel : public display::Sprite {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;

private:
    void createFlag();
    void updateUser();
    void updateLanguage();
    void onTick(float /*milliseconds*/) { updateUser(); }
    void updateUserHandler(events::Event& /*event*/) { updateUser(); }
    void langChangedHandler(events::Event& /*event*/) { updateLanguage(); }
    void salePlayDelay();
    void onPlayDelay();

    Ref<animation::SkeletalAnimationClip> _saleFlag;
    Ref<display::TextField> _tfSale;
    std::vector<Hold> _listeners;
    Hold _ticking;
};

}  // namespace game::widgets
