/*
 * Starts the services that dialogs and elements need in a test player's context, and lets tests
 * supply templates as texts held in memory. The constructor adds the repository before the layers,
 * because the layers are built with its resizer, and hooks the font and template readers into the
 * core loader before loading starts. It returns once the common libraries and fonts are ready.
 * After that, tests add templates, resize the window and ask for touch points.
 */
#include "tests/ui/UIFixture.h"

#include <algorithm>

#include "assets/DovizudivCoreLoader.h"
#include "platform/engine/Screen.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/templates/BitmapFontsManager.h"
#include "ui/templates/UITemplateManager.h"

namespace game::ui {

class UIFixture::TextFiles : public assets::IAssetWrapper {
public:
    bool hasFile(std::string_view path) const override { return files.contains(std::string(path)); }
    // Throws std::out_of_range for a path that was not added, so hasFile has to be asked first.
    std::string getText(std::string_view path) const override { return files.at(std::string(path)); }
    std::vector<std::string> getFileList() const override { return {}; }
    Bytes getBytes(std::string_view /*path*/) const override { return {}; }
    void getBitmapData(std::string_view /*path*/, const assets::PictureCallback& /*callback*/) override {}
    Ref<services::SoundExt> getSound(std::string_view /*path*/) const override { return nullptr; }

    std::map<std::string, std::string> files;
};

UIFixture::UIFixture() : _templates(make<TextFiles>()) {
    context::AppContext& context = player.context();
    repository = context.add<shell::Repository>(950);
    context.add<shell::ApplicationConfig, assets::ResourcesConfig>()->init(
        Value::map({{"appType", "mobile"}, {"lang", "en"}}));
    const auto scenery = context.add<display::Scenery>(make<display::Sprite>());
    layers = context.add<shell::ApplicationLayers>(repository->resizer());
    scenery->root()->addChild(layers);
    resize(950, 640);

    const std::string font = "VURodEdar-Azuv";
    const auto fonts = context.add<BitmapFontsManager>(std::vector<BitmapFontConfig>{{font, font, 18}},
                                                       BitmapFontsManager::Roles{font, font, font});
    const auto loader = context.add<assets::DovizudivCoreLoader, assets::CoreLoader, assets::CoreLoaderBase>();
    loader->fontsReader = {fonts.get(), &BitmapFontsManager::initAllFontsFromAsset};
    loader->templatesReader = {&UITemplateManager::getInstance(), &UITemplateManager::registerTemplateLibAsset};
    UITemplateManager::getInstance().registerTemplateLibAsset(_templates, TEMPLATES);
    context.add<BlockerManager>();
    dialogs = context.add<DialogManager>();

    loader->loadLanguage();
    loader->loadCommonData();
    loader->loader()->start();
    // The loading runs while the player advances, so the constructor has to wait here. If the wait
    // fails, the exception carries the logged errors and the test body does not run.
    if (!player.waitFor([&] { return loader->commonCoreReady() && fonts->isReady(); })) {
        throw std::runtime_error("The common libraries did not load: " + log.takeErrors());
    }
}

void UIFixture::addTemplate(const std::string& name, std::string json) {
    std::ranges::replace(json, '\'', '"');
    // The constructor has already registered this wrapper, so a text put into the map later is
    // found through the same object. Adding a name again replaces its text.
    _templates->files[name + ".json"] = json;
}

void UIFixture::resize(int width, int height) {
    player.game().screen().setSize(width, height);
    display::Stage::globalStage->stageWidth = width;
    display::Stage::globalStage->stageHeight = height;
    engine::Camera& camera = player.game().mainCamera;
    camera.halfHeight = static_cast<float>(height) / 2;
    // Puts the top left corner of the window at the world's origin, with y falling downwards: for
    // 950 by 640 the half height is 320 and the centre is (475, -320).
    camera.position = {static_cast<float>(width) / 2, -camera.halfHeight};
    repository->resizer()->resize(width, height);
}

test::Player::Vec2 UIFixture::middleOf(display::DisplayObject& object) {
    const Point middle = object.getBounds(display::Stage::globalStage).center();
    return {middle.x, middle.y};
}

}  // namespace game::ui
