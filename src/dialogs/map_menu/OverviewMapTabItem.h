// The rows of the episodes' list.
#pragma once

#include <string>
#include <vector>

#include "match3/levels/LocationData.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

/// What one row shows.
struct OverviewRow {
    /// Whether the player has yet to open the location.
    bool isLocked() const;

    Ref<const match3::LocationData> location;
    std::vector<std::string> friendAvatars = {};
    bool showAvatar = false;  ///< the player's own, in place of the friends'
    bool selected = false;
};

/// What the views of open and of locked locations share: a title, the friends' avatars and a button.
class OverviewMapItemBase : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Shows a row in place of the last one.
    void showRow(const OverviewRow& row);

protected:
    void build(std::string templateName);
    virtual void updateLocation() = 0;
    static std::string itemText(std::string_view id);
    /// The text with the location's first and last level in it.
    static std::string levelsText(std::string_view id, const match3::LocationData& location);
    /// The stars that count towards opening the location.
    int starsInParentLocation() const;

    Ref<const match3::LocationData> _locationData;
    /// Whether the button leads to the location; otherwise it offers to unlock it.
    bool _enableBonusLocation = false;
    display::TextField* _tfTtitle = nullptr;
    ui::UIButton* _buttonPlay = nullptr;

private:
    void showAvatar(const std::string& path, const std::string* photo) const;
    void onPlayBonusLocation() const;

    DisplayObject* _highlightBg = nullptr;
};

/// An open location: its picture, its levels and the player's progress.
class OverviewMapTabItem : public OverviewMapItemBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

protected:
    void updateLocation() override;
    void showTitle(const std::string& title, const std::string& levels = {});
    void showPicture(const match3::LocationData& location);
    void showStars(int current, int needed);
    void showLevels();

private:
    void showProgress(bool isInStars, int done, int total, bool isFinished);

    display::TextField* _tfLevel = nullptr;
    display::TextField* _tfLevelCount = nullptr;
    display::TextField* _tfStarsCount = nullptr;
    DisplayObjectContainer* _iconContainer = nullptr;
    DisplayObject* _levelDoneIcon = nullptr;
    DisplayObject* _levelsIcon = nullptr;
    DisplayObject* _starIcon = nullptr;
    DisplayObject* _medal = nullptr;
    DisplayObject* _defaultRibbon = nullptr;
    DisplayObject* _goldRibbon = nullptr;
    DisplayObject* _pointMarker = nullptr;
};

/// A locked location: what opens it, and a button where the player can do that now.
class OverviewMapTabItemLock : public OverviewMapItemBase {
public:
    void construct() override;

private:
    void updateLocation() override;
};

/// Stands for a location in the list. While it is in view it borrows a view from the pool, which must be that of the
/// locked views for a locked row.
class OverviewMapTabItemContainer : public ui::InteractiveScrollableItem {
public:
    OverviewMapTabItemContainer(OverviewRow row, Ref<ui::ScrollElementsPool> pool)
        : InteractiveScrollableItem(std::move(pool)), _row(std::move(row)) {}

    /// Gives its view back to the pool.
    void dispose() override;

private:
    Ref<DisplayObject> createView() override;
    void initView() override { static_cast<OverviewMapItemBase&>(*_realItem).showRow(_row); }
    void reinitView() override { initView(); }

    OverviewRow _row;
    bool _isLocked = _row.isLocked();  // as it was when the pool was chosen
};

}  // namespace game::dialogs
