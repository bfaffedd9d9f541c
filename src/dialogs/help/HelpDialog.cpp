/*
 * Plays a tutorial's animation over its text, in one of two blocks chosen by the size of the
 * field. The clips are gathered as layers and started together; the end of a pass leads from
 * onPlayComplete() back to play() until the count of passes is used up. The button and the last
 * pass both end in finish(), which reports how the dialog ended and closes it. The checks of
 * closed() keep the two ways from ending it twice.
 */
#include "dialogs/help/HelpDialog.h"

#include "assets/libraries/AssetManager.h"
#include "player/analytics/Trackers.h"
#include "player/dialogs/levelDialogs.h"
#include "player/tutorial/HelpObject.h"
#include "services/text/T.h"

namespace game::dialogs {

using player::TUTOR_DIALOG;
using services::T;

const ClassInfo& HelpDialog::info() {
    static const ClassInfo info = ClassInfo::of<HelpDialog, DialogWindowScenery>("dialogs.HelpDialog")
                                      .bind(&HelpDialog::_block3, "PopupCanvas.Block_3")
                                      .bind(&HelpDialog::_tfText3, "PopupCanvas.Block_3.tfText")
                                      .bind(&HelpDialog::_continue3, "PopupCanvas.Block_3.ButtonContinue")
                                      .bind(&HelpDialog::_block5, "PopupCanvas.Block_5")
                                      .bind(&HelpDialog::_tfText5, "PopupCanvas.Block_5.tfText")
                                      .bind(&HelpDialog::_continue5, "PopupCanvas.Block_5.ButtonContinue")
                                      .bind(&HelpDialog::_container, "PopupCanvas.ContainerTutorial");
    return info;
}

void HelpDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupTutorial"});
}

void HelpDialog::initialize() {
    constexpr int LAST_REPORTED_LEVEL = 10;
    const player::HelpDialogParams& request = params(TUTOR_DIALOG);
    const player::HelpObject& help = player::HelpObject::getStartingHelpObjectById(request.tutorialId);
    // Level 10 is still reported. The limit holds for this event only; finish() reports the end at
    // every level.
    if (request.level <= LAST_REPORTED_LEVEL) {
        player::Trackers::trackAmplitude("AnimPreview", Value::map({{"Level", request.level}}));
    }

    // A field size of 3 takes the small block, and every other size the large one. Only the button
    // of the visible block gets a label and a listener.
    const bool isSmall = help.fieldSize == 3;
    _block3->setVisible(isSmall);
    _block5->setVisible(!isSmall);
    (isSmall ? _tfText3 : _tfText5)
        ->setText(T::domainText("gameStartingHelp", "txtMessage_" + std::string(help.gfxAnimation)));
    ui::UIButton& button = isSmall ? *_continue3 : *_continue5;
    button.setLabel(T::domainText("gameStartingHelp", "btnOk"));
    button.addEventListener(display::Event::TRIGGERED, {this, &HelpDialog::onContinueClick});

    // This layer comes first, so its clip, if there is one, times the passes and lies under the
    // next. A layer keeps only a view of its animation's name, so the strings of the help object
    // must live as long as the dialog plays.
    addLayer("GFX", help.gfxAramature(), help.gfxAnimation);
    if (!help.commonAnimation.empty()) {
        addLayer("common", help.commonArmature(), help.commonAnimation);
    }
    play();
}

/// Without its armature, the dialog still has its text and its button.
void HelpDialog::addLayer(std::string_view library, const std::string& armature, std::string_view animation) {
    const Ref<assets::AssetsLibrary> assets = assets::AssetManager::getByName(library);
    if (const auto clip = assets ? assets->createSkeletalAnimationClip(armature) : nullptr) {
        // The picture mustn't catch touches meant for what lies under it.
        clip->touchable = false;
        _container->addChild(clip);
        _layers.push_back({clip, animation});
    }
}

/// The layers begin each pass together, and the first one says when it is over.
void HelpDialog::play() {
    // std::exchange gives the delegate to the first layer and leaves an empty one for the others,
    // so a pass is counted once however many layers there are. Without layers nothing reports an
    // end, and the dialog waits for its button.
    Delegate<void()> onComplete{this, &HelpDialog::onPlayComplete};
    for (const Layer& layer : _layers) {
        layer.clip->gotoAndPlay(layer.animation, 1, std::exchange(onComplete, {}));
    }
}

void HelpDialog::onPlayComplete() {
    // Counting from 3, the first two passes leave 2 and 1 and start another; the third leaves 0
    // and finishes.
    if (--_playsLeft > 0) {
        play();
    } else {
        finish("auto");
    }
}

void HelpDialog::onContinueClick(display::Event& /*event*/) {
    finish("user");
}

void HelpDialog::finish(std::string_view type) {
    if (!closed()) {
        player::Trackers::trackAmplitude("AnimPreviewCompleted",
                                         Value::map({{"Level", params(TUTOR_DIALOG).level}, {"Type", type}}));
        close();
    }
}

// A direct call closes the dialog without the report that finish() makes. The check keeps the
// callback from being called again by a later close().
void HelpDialog::close() {
    if (!closed()) {
        // Copied first, so that the call below doesn't depend on the parameters after the base
        // class has closed the dialog. The callback comes last and finds the dialog already
        // closed.
        const Delegate<void()> callback = params(TUTOR_DIALOG).callback;
        DialogWindowScenery::close();
        callback();
    }
}

}  // namespace game::dialogs
