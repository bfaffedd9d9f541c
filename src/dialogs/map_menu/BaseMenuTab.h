#pragma once

#include <string>

#include "player/dialogs/mapDialogs.h"
#include "ui/scroll/UIScrollController.h"
#include "ui/templates/UIOrientation.h"

namespace game::dialogs {

class MapMenuDialog;

/// A page of MapMenuDialog. It is made each time that it is selected, and keeps nothing between two visits.
class BaseMenuTab : public ui::UIOrientation {
public:
    void construct() override;

    void setDialog(MapMenuDialog* dialog) { _dialog = dialog; }
    /// The tab is in the dialog now. The parameters may be null.
    virtual void initialize(const player::MapMenuTabParams* /*params*/) {}
    /// The dialog has finished opening, or was open already.
    virtual void onOpen() {}

protected:
    /// NAME_social, NAME_mob_portrait and NAME_mob_landscape. A 4:3 screen has room for the portrait one.
    static ui::TemplateVariants blockTemplates(const std::string& name);
    /// Makes the list clip its rows, keep the wheel, and spring back from beyond its end.
    static void setUpList(ui::UIScrollController& list, bool springsAtTop = false);
    /// What the invite button of an empty list does.
    static void inviteFriends();

    MapMenuDialog* _dialog = nullptr;
};

}  // namespace game::dialogs
