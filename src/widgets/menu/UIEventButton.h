#pragma once

#include "widgets/menu/OfferButton.h"

namespace game::widgets {

/// The button of the seasonal chest event. It is shown while the event runs and some chest is still locked.
class UIEventButton : public OfferButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the event's invitation in place of raising Event::TRIGGERED.
    void triggered() override;

private:
    bool isOffered() const override;
    double expires() const override;
    std::string getImagesPath() const override;
};

}  // namespace game::widgets
