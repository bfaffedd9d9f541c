#pragma once

#include "ui/elements/UIProgressBar.h"

namespace game::widgets {

/// The bar of an event's counter, with "7 / 20" on it.
class EventProgress : public ui::UIProgressBar {
public:
    /// A target below 1 is left out of the text.
    void show(int value, int target, double fraction);

private:
    void onUIInitialized() override { setBarName("StorageProgressBarGreen"); }
};

}  // namespace game::widgets
