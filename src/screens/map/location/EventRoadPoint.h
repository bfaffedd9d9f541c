#pragma once

#include "screens/map/location/LocationRoadPoint.h"
#include "widgets/time/Countdown.h"

namespace game::screens {

/// The marker of a level that carries a chest of the chest event. It shows the chest's stage and the time until the
/// event ends, and neither stars nor a number.
class EventRoadPoint : public LocationRoadPoint {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void dispose() override;

    bool isLocked() const override { return _locked; }
    void setStateUnlockedAnimation() override { _locked = false; }
    void setStateStar(int, bool, Delegate<void()>, bool) override { _locked = false; }
    void setText(std::string_view) override {}

    /// Shows the countdown now, and then once a second.
    void setTime();
    void setStage(int stage);

private:
    Ref<widgets::Countdown> _countdown;
    bool _locked = true;
};

}  // namespace game::screens
