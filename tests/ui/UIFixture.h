#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "display/tree/Scenery.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"
#include "ui/dialogs/DialogManager.h"

namespace game::ui {

/// The application's layers, the common libraries and the dialog manager, without the game. Templates can be given as
/// texts, with ' for ":
///
///     addTemplate("Notice", "{'width': 950, 'height': 640, 'layers': [...]}");
///     screen->setTemplates({.library = TEMPLATES, .socialLandscape = "Notice"});
class UIFixture {
public:
    static constexpr const char* TEMPLATES = "test templates";

    UIFixture();

    void addTemplate(const std::string& name, std::string json);
    /// Resizes the window, in pixels.
    void resize(int width, int height);
    /// The middle of the object on the screen, for the player's touches.
    static test::Player::Vec2 middleOf(display::DisplayObject& object);

    test::LogLines log;
    test::Player player{test::Player::forPictures()};
    Ref<shell::Repository> repository;
    Ref<shell::ApplicationLayers> layers;
    Ref<DialogManager> dialogs;

private:
    class TextFiles;

    Ref<TextFiles> _templates;
};

struct UITest : testing::Test, UIFixture {};

}  // namespace game::ui
