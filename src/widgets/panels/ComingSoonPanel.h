#pragma once

#include "ui/templates/UIConstructor.h"

namespace game::widgets {

/// The signpost at the end of the last location. A tap on it tells the player that more levels are coming.
class ComingSoonPanel : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onLangChanged() override;

private:
    display::TextField* _tfTitle = nullptr;
};

}  // namespace game::widgets
