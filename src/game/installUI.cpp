/*
 * Fills the application context with what the interface needs and connects the core loader to it.
 * Fonts and template libraries that the loader reads go to their managers through bound methods,
 * and the dialogs are registered last, on the dialog manager created for them.
 */
#include "game/installUI.h"

#include "assets/CoreLoaderBase.h"
#include "dialogs/stand_in/StandInScreen.h"
#include "game/dialogs/registerDialogs.h"
#include "shell/Repository.h"
#include "ui/dialogs/BlockerManager.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/templates/BitmapFontsManager.h"
#include "ui/templates/UITemplateManager.h"
#include "widgets/rewards/DovizudivRewardsIconHelper.h"

namespace game::app {

void installUI(context::AppContext& context) {
    using ui::BitmapFontsManager;
    using ui::UITemplateManager;
    const std::string font = "VURodEdar-Azuv";
    // One font serves all three roles, so each role resolves to the single configuration in the
    // list.
    const auto fonts = context.add<BitmapFontsManager>(std::vector<ui::BitmapFontConfig>{{font, font, 18}},
                                                       BitmapFontsManager::Roles{font, font, font});
    assets::CoreLoaderBase& loader = *assets::CoreLoaderBase::getInstance();
    // The fonts' manager has to exist by now, since the reader is bound to that very object.
    loader.fontsReader = {fonts.get(), &BitmapFontsManager::initAllFontsFromAsset};
    loader.templatesReader = {&UITemplateManager::getInstance(), &UITemplateManager::registerTemplateLibAsset};

    context.add<ui::BlockerManager>();
    context.add<widgets::DovizudivRewardsIconHelper, ui::IRewardsIconHelper>();
    context.add<dialogs::StandInScreen, player::IStandInScreen>();
    registerDialogs(*context.add<ui::DialogManager>());
}

}  // namespace game::app
