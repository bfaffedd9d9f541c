// The two faces of a UIBonusLocationMapPanel. Both take the location that the bonus location belongs to.
#pragma once

#include "match3/levels/LocationData.h"
#include "ui/templates/UIConstructor.h"

namespace game::screens {

/// The won and all levels of an open bonus location.
class UIBonusLocationLevelsPanel : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit UIBonusLocationLevelsPanel(Ref<const match3::LocationData> location)
        : _locationData(std::move(location)) {}
    void construct() override;

private:
    display::TextField* _levelsCount = nullptr;
    Ref<const match3::LocationData> _locationData;
};

/// The collected stars and those that open the bonus location, as numbers and on a dial.
class UIBonusLocationStarsPanel : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit UIBonusLocationStarsPanel(Ref<const match3::LocationData> location) : _locationData(std::move(location)) {}
    void construct() override;

    /// Shows the count without so many stars, which are still in flight.
    void setNewStars(int newStars, bool animate);

private:
    display::TextField* _starsCount = nullptr;
    DisplayObjectContainer* _progressBarBg = nullptr;
    Ref<const match3::LocationData> _locationData;
};

}  // namespace game::screens
