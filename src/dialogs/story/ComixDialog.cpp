/*
 * Loads a comic's library and its music side by side, then plays the scenes of its script on one
 * skeletal clip. initialize() starts the loads and a timeout, and each finished load calls
 * startComix(), which goes on once nothing is missing. playAnimation() creates the clip, fills its
 * bones and hands over to playNextScene(), which the clip calls back after each pass. The last
 * scene, a skip, a timeout, an unknown script and a missing clip all end in close(), and
 * closeTween() runs the caller's callback.
 */
#include "dialogs/story/ComixDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/libraries/AssetManager.h"
#include "display/drawing/Image.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/CategoryComix.h"
#include "player/dialogs/ComixDialogParams.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "ui/elements/UITextField.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::dialogs {

using assets::AssetManager;
using player::CategoryComix;
using services::SoundManager;
using tween::Delayed;

namespace {

constexpr std::string_view COMIX_CHANNEL = "ComixUI";

}  // namespace

const ClassInfo& ComixDialog::info() {
    static const ClassInfo info = ClassInfo::of<ComixDialog, DialogWindowScenery>("dialogs.ComixDialog")
                                      .bind(&ComixDialog::_skipButton, "ButtonComicsSkip")
                                      .bind(&ComixDialog::_skipButtonLabel, "ButtonComicsSkip.tfLabel");
    return info;
}

void ComixDialog::construct() {
    DialogWindowScenery::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    _useSafeArea = false;
    setTemplates(ui::TemplateVariants::both("templateComics", assets::CoreLoaderBase::UI));
}

void ComixDialog::onUIInitialized() {
    // Hidden until playAnimation() has a movie, because onSkip() reads the movie's times without a
    // check.
    _skipButton->setVisible(false);
    _skipButton->addEventListener(display::Event::TRIGGERED, {this, &ComixDialog::onSkip});
    _skipButtonLabel->setText(services::T::domainText("common", "tutorial_btn_skip"));
    _movieContainer = make<display::Sprite>();
    // Index 0 puts the movie beneath the children of the template, so the skip button stays on
    // top.
    addChildAt(_movieContainer, 0);
}

void ComixDialog::onResize() {
    constexpr double DESIGN_SIDE = 640;  // comics are drawn around their origin
    DialogWindowScenery::onResize();
    // A resize may come before onUIInitialized() has made the container, or after the dialog is
    // disposed.
    if (!_movieContainer || disposed()) {
        return;
    }
    // Dividing by the UI scale gives the stage in the dialog's own units. The shorter side sets
    // the scale, so the square design fits whole: 1280 by 960 units give 960 / 640 = 1.5, with the
    // origin in the middle at (640, 480).
    const double width = resizer().stageWidth() / uiScale();
    const double height = resizer().stageHeight() / uiScale();
    _movieContainer->setScale(static_cast<float>(std::min(width, height) / DESIGN_SIDE));
    _movieContainer->setX(static_cast<float>(width / 2));
    _movieContainer->setY(static_cast<float>(height / 2));
}

// Loading.

void ComixDialog::initialize() {
    _comixData = params(player::COMIX_DIALOG).data;
    // Stored before the script is looked up, because the early close for an unknown comic ends in
    // this callback too.
    _completeShowCallback = params(player::COMIX_DIALOG).onComplete;
    _script = ComixScript::find(_comixData.key);
    if (!_script) {
        Cc::errorch(COMIX_CHANNEL, fmt::format("Unknown comix {}", _comixData.key));
        Delayed::call(0, this, &ComixDialog::close);
        return;
    }
    _url = assets::CoreLoadLibrary{.urlTemplate = std::string(_comixData.libraryUrl), .supportGPU = true}.url();
    // The lock is taken before the library is requested, and dispose() releases it after dropping
    // _library.
    _libraryLock = AssetManager::hold(_url);
    CategoryComix::trackComixInit(_comixData.key);
    // One timeout covers both loads. startComix() cancels it as soon as both are in.
    Delayed::call(LOAD_TIMEOUT_SECONDS, this, &ComixDialog::giveUp);

    // A comic without music counts as having it loaded, so the library alone can start it.
    _musicLoaded = _comixData.music.empty();
    if (!_musicLoaded) {
        SoundManager::getInstance()->preloadMusic(std::string(_comixData.music),
                                                  {this, &ComixDialog::musicLoadedHandler});
    }
    Cc::logch(COMIX_CHANNEL, "Begin load comix url: " + _url);
    const Ref<assets::AssetsLibrary> library = AssetManager::getByName(_url, refTo(this), _url);
    // A library that is ready already is passed on by hand. Should the subscription report it as
    // well, onAssetLibraryReady() ignores the second call.
    if (library->isReallyReady()) {
        onAssetLibraryReady(library);
    }
}

void ComixDialog::onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) {
    // The exchange stores the library and tells whether there was one before, so a repeated report
    // neither tracks the load again nor restarts the comic.
    if (!std::exchange(_library, library)) {
        Cc::logch(COMIX_CHANNEL, "Library comix loaded!");
        CategoryComix::trackComixLoaded(_comixData.key);
        startComix();
    }
}

void ComixDialog::musicLoadedHandler() {
    Cc::logch(COMIX_CHANNEL, "Sound comix loaded!");
    _musicLoaded = true;
    startComix();
}

void ComixDialog::giveUp() {
    Cc::errorch(COMIX_CHANNEL, "The comic " + _url + " could not be loaded, and is left out");
    close();
}

// Playing.

void ComixDialog::startComix() {
    // With music, this method is called once for each load, in either order. The first call finds
    // the other part missing and returns, and the second goes on.
    if (!_library || !_musicLoaded) {
        return;
    }
    Delayed::killCallsTo(this, &ComixDialog::giveUp);
    if (!_comixData.music.empty()) {
        SoundManager::getInstance()->playMusic(std::string(_comixData.music), false, false);
    }
    Delayed::call(0.05, this, &ComixDialog::playAnimation);
}

void ComixDialog::playAnimation() {
    Cc::logch(COMIX_CHANNEL, "Comix started!");
    _movie = _library->createSkeletalAnimationClip(_comixData.key);
    // A library without a clip of this key ends the comic as a timeout does, so the caller still
    // gets the callback.
    if (!_movie) {
        giveUp();
        return;
    }
    fillBones();
    playNextScene();
    _movieContainer->addChild(_movie);
    // Lays out the container again, so that the movie is scaled and centred even if no resize has
    // come since the container was made.
    onResize();
    _skipButton->setVisible(true);
    // The button starts out transparent. The fade waits for 1.5 seconds and takes 1, so it is
    // opaque after 2.5 seconds.
    _skipButton->setAlpha(0);
    tween::to(_skipButton, 1, {{display::ALPHA, 1}}).delay(1.5).ease(tween::Ease::Linear);
}

void ComixDialog::fillBones() {
    constexpr uint32_t TEXT_COLOR = 0x061121;
    for (const std::string& name : _script->pictures) {
        const auto picture = make<display::Image>(_library->getTexture(name));
        picture->alignPivot();
        addToBone(name, picture);
    }
    int number = 0;
    for (const auto [width, height] : _script->speeches) {
        // The number is raised before it is used, so the names begin at speakText1. They follow
        // the order of the speeches: a box inserted in the middle moves each later one to the next
        // bone.
        const std::string name = fmt::format("speakText{}", ++number);
        const auto speech =
            make<ui::UITextField>(width, height, services::T::domainText(_script->textDomain, name),
                                  ui::BitmapFontsManager::getInstance().defaultFont(), _script->fontSize, TEXT_COLOR);
        speech->setHAlign("center");
        speech->setVAlign("center");
        speech->setAutoScale(true);
        // Moves the middle of the box onto the bone's origin: a box of 300 by 70 goes to (-150,
        // -35).
        speech->setX(-width / 2);
        speech->setY(-height / 2);
        addToBone(name, speech);
    }
}

void ComixDialog::addToBone(const std::string& bone, const Ref<display::DisplayObject>& content) {
    // A missing bone costs this one picture or text. It is logged, and the comic plays on.
    if (const Ref<display::DisplayObjectContainer> slot = _movie->getBoneSlot(bone)) {
        slot->addChild(content);
    } else {
        Cc::errorch(COMIX_CHANNEL, fmt::format("The comic {} has no bone {}", _comixData.key, bone));
    }
}

/// A clip calls back after its first pass, so each repetition of a scene is started by itself.
void ComixDialog::playNextScene() {
    // _passes counts the passes started, so the scene is over when it equals repeat. In boss_01
    // the first call starts part_1, the second finds 1 == 1 and moves on to speakText1, the third
    // starts its second pass, and the fourth finds 2 == 2 and moves on to part_2. A script needs
    // at least one scene, since the index is used before the check for the end.
    if (_passes == _script->scenes[_scene].repeat) {
        ++_scene;
        _passes = 0;
    }
    if (_scene == _script->scenes.size()) {
        onAnimationComplete();
        return;
    }
    ++_passes;
    _movie->gotoAndPlay(_script->scenes[_scene].animation, 1, {this, &ComixDialog::playNextScene});
}

void ComixDialog::onSkip(display::Event& /*event*/) {
    const float length = _movie->totalTime();
    // The share of the clip that was seen: a time of 3 out of 12 is reported as 0.25. A clip
    // without length reports 0 instead of dividing by zero.
    CategoryComix::trackComixSkip(_comixData.key, length > 0 ? _movie->currentTime() / length : 0);
    player::Analytics::trackDesign("Interface:LevelComix:ComixSkipped", 1);
    // A skipped comic is tracked as finished too, since it shares its ending with the last scene.
    onAnimationComplete();
}

void ComixDialog::onAnimationComplete() {
    CategoryComix::trackComixFinish(_comixData.key);
    close();
}

void ComixDialog::closeTween() {
    // The flag is set before the callback runs, so a repeated close can't run the callback twice.
    if (!std::exchange(_closed, true)) {
        completeTweenClose();
        _completeShowCallback();
    }
}

void ComixDialog::dispose() {
    DialogWindowScenery::dispose();
    // The URL is still empty if the script was unknown, and then there is no subscription to end.
    if (!_url.empty()) {
        AssetManager::unsubscribeLibrary(_url, this);
    }
    _library = nullptr;
    _libraryLock.release();
    // This runs after a skip too, so the music doesn't outlast a comic that was left halfway.
    if (SoundManager* const sounds = SoundManager::getInstance(); sounds && !_comixData.music.empty()) {
        sounds->stopMusic(std::string(_comixData.music), true);
    }
}

}  // namespace game::dialogs
