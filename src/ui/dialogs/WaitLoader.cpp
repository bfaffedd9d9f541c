/*
 * Covers the stage with a quad and, for some looks, with an animation in its middle. construct()
 * builds both and leaves them hidden; show() and hide() then switch them as often as needed, and
 * layOut() fits them to the stage at the start and again after each resize of the game.
 */
#include "ui/dialogs/WaitLoader.h"

#include "assets/libraries/AssetManager.h"
#include "shell/Repository.h"

namespace game::ui {

void WaitLoader::construct() {
    setName("WaitLoader");
    touchGroup = true;
    _background->setName("waitLoaderBack");
    addChild(_background);
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("common");
    _clip = library ? library->createSkeletalAnimationClip("WaitLabelClass") : nullptr;
    if (!_clip) {
        _clip = make<animation::SkeletalAnimationClip>();  // plays nothing; the screen is covered all the same
    }
    _clip->setName("turningLoader");
    addChild(_clip);
    hide();
    layOut();
    _listening = shell::Repository::getInstance()->resizer()->listen(shell::GameResizer::GAME_RESIZE,
                                                                     {this, &WaitLoader::onResize});
}

void WaitLoader::dispose() {
    // Ends the resize listening first, so that no layOut() reaches children that are being
    // disposed.
    _listening.release();
    Sprite::dispose();
}

void WaitLoader::show(shell::WaitScreen look) {
    using enum shell::WaitScreen;
    const bool isAnimated = look == WithLoader || look == LoaderOnly;
    setVisible(true);
    // Only the alpha differs between looks; the quad itself stays visible in each.
    _background->setAlpha(look == WithLoader || look == WithoutLoader ? 0.2F : 0);
    _clip->setVisible(isAnimated);
    isAnimated ? _clip->gotoAndPlay("WaitLoader") : _clip->stop(true);
}

void WaitLoader::hide() {
    _clip->stop(true);
    setVisible(false);
}

void WaitLoader::layOut() {
    constexpr float MARGIN = 256;
    const auto stageWidth = static_cast<float>(shell::Repository::getInstance()->stageWidth());
    const auto stageHeight = static_cast<float>(shell::Repository::getInstance()->stageHeight());
    // A stage 1000 wide gives a quad from -256 to 1256, so its edges lie well outside the stage.
    _background->setX(-MARGIN);
    _background->setY(-MARGIN);
    _background->setWidth(stageWidth + 2 * MARGIN);
    _background->setHeight(stageHeight + 2 * MARGIN);
    _clip->setX(stageWidth / 2);
    _clip->setY(stageHeight / 2);
}

}  // namespace game::ui
