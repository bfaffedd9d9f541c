#pragma once

#include "farm/field/views/AnimationClipObjectView.h"
#include "farm/field/views/ICharacterView.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "widgets/characters/CharacterSkinController.h"

namespace game::farm {

/// A character in the player's clothes. A scene may put a second clip in the place of the usual one; that stays until
/// the scene asks for an empty armature.
class DiderCharacterView : public AnimationClipObjectView, public ICharacterView {
public:
    using AnimationClipObjectView::AnimationClipObjectView;
    void dispose() override;

    void onAssetLibraryReady(const Ref<assets::AssetsLibrary>& library) override;
    void playScenarioAnimation(const std::string& armature, const std::string& animationName, float xflip) override;
    bool isScenarioAnimation() const override { return _scenarioAnimation != nullptr; }

private:
    using Skin = widgets::CharacterSkinController;

    static Ref<Skin> dress(const animation::SkeletalAnimationClip& clip);
    void onSkinChanged(events::Event& event);
    void createScenarioAnimation(const std::string& armature);
    void disposeOldScenarioAnimation();
    void dispatchScenAnimFinshed() { dispatchEventWith(SCEN_ANIM_FINISHED); }

    Ref<Skin> _skin;
    Hold _hearingSkin;
    Ref<animation::SkeletalAnimationClip> _scenarioAnimation;
    std::string _scenarioArmature;
    Ref<Skin> _scenarioSkin;
};

}  // namespace game::farm
