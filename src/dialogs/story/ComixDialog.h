#pragma once

#include <string>

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "display/tree/Sprite.h"
#include "match3/levels/ComixDialogData.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Plays a story comic over the whole screen: it loads the comic's library and music, plays the armature's animation
/// once and offers to skip it. It opens and closes without an animation. A comic that can't be loaded in time is left
/// out, so whoever waits for the callback always goes on.
class ComixDialog : public ui::DialogWindowScenery, public assets::IAssetsLibrarySubscriber {
public:
    static constexpr double LOAD_TIMEOUT_SECONDS = 15;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    bool isInTopLayer() const override { return true; }
    void onResize() override;

protected:
    /// Starts the movie, which must end in onAnimationComplete().
    virtual void playComix();
    void onAnimationComplete();

    match3::ComixDialogData _comixData;
    Ref<assets::AssetsLibrary> _library;
    Ref<animation::SkeletalAnimationClip> _movie;
    Ref<display::Sprite> _movieContainer;

private:
    void onUIInitialized() override;
    void initialize() override;
    void openTween() override { completeTweenOpen(); }
    void closeTween() override;

    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) override;
    void musicLoadedHandler();
    void startComix();
    void playAnimation();
    void giveUp();
    void onSkip(display::Event& event);

    ui::UIButton* _skipButton = nullptr;
    display::TextField* _skipButtonLabel = nullptr;

    Delegate<void()> _completeShowCallback;
    std::string _url;
    Hold _libraryLock;
    bool _musicLoaded = false;
};

}  // namespace game::dialogs
