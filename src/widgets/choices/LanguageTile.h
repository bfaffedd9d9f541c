#pragma once

#include <string>

#include "display/drawing/Image.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

/// A language to choose: its flag, its name and a check mark.
class LanguageTile : public ui::UIScrollableItem {
public:
    using Callback = Delegate<void(const std::string& languageKey)>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    /// A tap marks the tile and gives the key to the callback. The list's owner unmarks the other tiles.
    void setContent(std::string languageKey, std::string_view label, Callback callback);
    void checkIcon(bool visible) { _checkIcon->setVisible(visible); }

    /// Puts the language's flag into the container, in place of what is there.
    static void showFlag(const std::string& languageKey, DisplayObjectContainer& container);

private:
    void onClick(display::Event& event);

    ui::UIButton* _langButton = nullptr;
    display::TextField* _tfName = nullptr;
    DisplayObjectContainer* _containerLangIcon = nullptr;
    display::Image* _checkIcon = nullptr;
    Callback _callback;
    std::string _languageKey;
};

}  // namespace game::widgets
