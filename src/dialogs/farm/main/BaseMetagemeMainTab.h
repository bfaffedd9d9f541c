#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "farm/field/farmDialogs.h"
#include "ui/scroll/UIGridScrollController.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

class DovizudivMetagameMainDialog;

/// A tab of the farm's main dialog: a scrolling list of tiles. It lives while it is shown.
class BaseMetagemeMainTab : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;

    /// Fills the tab. The dialog calls this once, when the tab is in its place.
    virtual void initialize(const farm::MetagameMainTabParams& params) = 0;
    /// Whether the dialog shows the farm level's bar beside this tab.
    virtual bool showUserLevel() const { return true; }

protected:
    /// Tall screens get the template of this name followed by "Port".
    explicit BaseMetagemeMainTab(DovizudivMetagameMainDialog& dialog, std::string templateName = "MetagameMainTab")
        : _dialog(dialog), _templateName(std::move(templateName)) {}

    /// Builds the list anew.
    virtual void update() {}
    /// Gives the tiles their size for the screen's shape, and lays them out.
    virtual void resize();
    /// Listens until the tab is disposed.
    void listenTo(events::EventDispatcher& source, std::initializer_list<const char*> types,
                  const events::Listener& listener);
    /// Updates the list after these events of the farm. One reply can raise many, so it does that once, in the next
    /// frame.
    void updateOn(std::initializer_list<const char*> farmEvents);

    /// Shows this text of the dialog while the list has no rows.
    void tellIfEmpty(std::string_view textId);

    template <class Row>
    std::vector<Ref<Row>> rows() const {
        std::vector<Ref<Row>> found;
        for (const auto& tile : _scrollController->tiles()) {
            if (Ref<Row> row = std::dynamic_pointer_cast<Row>(tile)) {
                found.push_back(std::move(row));
            }
        }
        return found;
    }

    DovizudivMetagameMainDialog& _dialog;
    ui::UIGridScrollController* _scrollController = nullptr;

private:
    void onPostResize(int /*width*/, int /*height*/) override { resize(); }
    void requestUpdate(events::Event& event);

    std::string _templateName;
    std::vector<Hold> _listeners;
};

/// Stands in for a tab that the player can't use yet.
class MetagameLockTab : public BaseMetagemeMainTab {
public:
    MetagameLockTab(DovizudivMetagameMainDialog& dialog, std::string currentTab)
        : BaseMetagemeMainTab(dialog, "BlockLockedContent"), _currentTab(std::move(currentTab)) {}

    void initialize(const farm::MetagameMainTabParams& params) override;

private:
    std::string _currentTab;
};

}  // namespace game::dialogs
