// The tab buttons of the farm's main dialog.
#pragma once

#include <initializer_list>
#include <vector>

#include "dialogs/farm/main/MainDialogMemory.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// A tab button with a badge, which tells that the tab has news for the player. The shown tab never has one.
class MeinTabButton : public ui::UIActiveButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setSelected(bool isSelected);
    void updateInfo();

    /// The id of its tab.
    std::string type;

protected:
    /// Updates the badge after each of these events, at most once a frame.
    void watch(events::EventDispatcher& source, std::initializer_list<const char*> eventTypes);
    virtual ShowedData lastInfoData() const { return {}; }
    /// By default, whether something has gained a state since the tab was last shown.
    virtual bool hasNews() const;

private:
    void onDesrtoying() override { _watching.clear(); }
    void onWatchedEvent(events::Event& event);

    DisplayObject* _infoIcon = nullptr;
    std::vector<Hold> _watching;
};

class TaskButton : public MeinTabButton {
    void onUIInitialized() override;
    ShowedData lastInfoData() const override;
};

class UpgradeButton : public MeinTabButton {
    void onUIInitialized() override;
    ShowedData lastInfoData() const override;
};

class ClothesButton : public MeinTabButton {
    void onUIInitialized() override;
    bool hasNews() const override;
};

class CollectionButton : public MeinTabButton {
    void onUIInitialized() override;
    bool hasNews() const override;
};

}  // namespace game::dialogs
