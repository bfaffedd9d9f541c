#pragma once

#include <string>

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/IAssetsLibrarySubscriber.h"
#include "farm/field/views/BaseObjectView.h"

namespace game::farm {

/// Shows a building as the armature that its configuration names. A building that has just got a new look plays the
/// animation FRAME_create first, if there is one.
class AnimationClipObjectView : public BaseObjectView, public assets::IAssetsLibrarySubscriber {
public:
    using BaseObjectView::BaseObjectView;
    void dispose() override;

    /// May be called again, for another armature.
    void initView() override;
    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) override;
    Ref<display::DisplayObject> getDisplay() const override { return _container; }
    float getAnimLength(std::string_view suffix) const override;

    /// Null where the armature is missing.
    const Ref<animation::SkeletalAnimationClip>& clip() const { return _clip; }

protected:
    virtual std::string getLibrName() const;
    virtual std::string getInitArmName() const;
    virtual std::string getInitAnimName() const;
    /// The class of the clip.
    virtual const ClassInfo& customClass() const { return animation::SkeletalAnimationClip::info(); }
    /// Null without a library's name. The library may still be loading.
    Ref<assets::AssetsLibrary> getAssetsLibrary();

    virtual bool playCreateAnim() const;
    /// Whether this level looks different from the one before.
    virtual bool isDifFrameWParent() const;
    virtual void playCreateAnimation(const std::string& name);
    virtual void playCreate(const std::string& name);
    virtual void onPlayCreateCompleted();
    virtual void playIdle();
    /// Does nothing, and never calls back, when this animation is playing already.
    virtual void play(const std::string& animation, Delegate<void()> onComplete = {});

    Ref<animation::SkeletalAnimationClip> _clip;
    /// The clip is its bottom child.
    const Ref<display::Sprite> _container = make<display::Sprite>();
    bool _createIsPlaying = false;

private:
    bool _isInitingView = false;
    bool _isAssetLibraryReady = false;
};

}  // namespace game::farm
