#pragma once

#include <string>

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "dialogs/story/ComixScript.h"
#include "display/tree/Sprite.h"
#include "match3/levels/ComixDialogData.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Plays a story comic over the whole screen: it loads the comic's library and music, plays the scenes of its script
/// and offers to skip them. It opens and closes without an animation. A comic that has no script or can't be loaded in
/// time is left out, so whoever waits for the callback always goes on.
class ComixDialog : public ui::DialogWindowScenery, public assets::IAssetsLibrarySubscriber {
public:
    static constexpr double LOAD_TIMEOUT_SECONDS = 15;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    bool isInTopLayer() const override { return true; }
    void onResize() override;

private:
    void onUIInitialized() override;
    void initialize() override;
    void openTween() override { completeTweenOpen(); }
    void closeTween() override;

    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) override;
    void musicLoadedHandler();
    void startComix();
    void playAnimation();
    void fillBones();
    void addToBone(const std::string& bone, const Ref<display::DisplayObject>& content);
    void playNextScene();
    void onAnimationComplete();
    void giveUp();
    void onSkip(display::Event& event);

    ui::UIButton* _skipButton = nullptr;
    display::TextField* _skipButtonLabel = nullptr;

    match3::ComixDialogData _comixData;
    const ComixScript* _script = nullptr;
    size_t _scene = 0;
    int _passes = 0;  // of this scene, counting the one that is playing
    Ref<assets::AssetsLibrary> _library;
    Ref<animation::SkeletalAnimationClip> _movie;
    Ref<display::Sprite> _movieContainer;
    Delegate<void()> _completeShowCallback;
    std::string _url;
    Hold _libraryLock;
    bool _musicLoaded = false;
};

}  // namespace game::dialogs
