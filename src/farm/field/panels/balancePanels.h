// The panels at the top of the farm's screen that count the player's money, stars and experience.
#pragma once

#include <vector>

#include "ui/elements/UIElementFreezable.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::farm {

/// A value of the farm that follows the player unless the panels are frozen, with an icon that rewards fly to. A tap
/// raises Event::TRIGGERED.
class MatagamePanelBase : public ui::UIElementFreezable, public widgets::IRewardPanel {
public:
    DisplayObject* getTargetIcon() const override { return _icon; }

protected:
    void onUIInitialized() override;
    void onLangChanged() override { update(); }
    void onDesrtoying() override { _listening.clear(); }
    void onFreezed() override { _listening.clear(); }
    void onUnfreezed() override { follow(); }

    /// The FarmGameEvent that announces a new value.
    virtual const char* changeEvent() const = 0;
    virtual void update() = 0;

    display::TextField* _countTf = nullptr;
    DisplayObject* _icon = nullptr;

private:
    void follow();
    void updateUserHandler(events::Event& /*event*/) { update(); }

    std::vector<Hold> _listening;
};

class FarmMoneyPanel : public MatagamePanelBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    const char* changeEvent() const override;
    void update() override;
};

class MatagameStarsPanel : public MatagamePanelBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the dialog that tells where stars come from.
    void triggered() override;

private:
    const char* changeEvent() const override;
    void update() override;
};

/// The player's photo, the farm's level, and a bar of the way to the next level.
class PanelLevel : public MatagamePanelBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void onUIInitialized() override;
    void onTemplateChanged() override { update(); }
    const char* changeEvent() const override;
    void update() override;

    DisplayObjectContainer* _avatar = nullptr;
    DisplayObject* _progress = nullptr;
    float _progressWidth = 0;
};

}  // namespace game::farm
