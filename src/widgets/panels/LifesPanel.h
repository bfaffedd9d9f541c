#pragma once

#include "widgets/panels/BalancePanel.h"

namespace game::widgets {

/// Shows the player's lives, and beside them the time until the next one, the word "Full", or the time for which lives
/// stay unlimited. LivesRestorer drives the countdown. A tap opens the lives shop, if the template has an add button.
class LifesPanel : public BalancePanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the lives shop in place of raising Event::TRIGGERED.
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onLangChanged() override;

private:
    void follow() override;
    void onUserUpdate(events::Event& /*event*/) { update(); }
    void onUserLivesTimerUpdated(events::Event& event);
    void update();
    void setLivesTime(double timeSec);
    void showFullText();

    display::TextField* _full = nullptr;
    DisplayObject* _infinity = nullptr;
    bool _showsFullText = false;
};

}  // namespace game::widgets
