#pragma once

#include "farm/field/views/AnimationClipObjectView.h"

namespace game::farm {

class FactoryBase;
struct ContractData;

/// A bed or a tree. While it holds a contract it shows the armature TAG_CONTRACT, in one of the animations "stage1" to
/// "stage4", each of which begins with its transition "create1" to "create4". A mark shows that it is ripe.
class DiderCropView : public AnimationClipObjectView {
public:
    DiderCropView(FactoryBase& crop, std::string animTag, Point markPosition = {});

    void initView() override;
    void tick() override;

    /// The stage, from 1 to 4, of a contract of this length.
    static int selectStage(int secondsLeft, int secondsTotal);

private:
    static constexpr int RIPE = 4;

    std::string getInitArmName() const override;
    std::string getInitAnimName() const override;
    bool playCreateAnim() const override { return !_hasBeenShown && AnimationClipObjectView::playCreateAnim(); }
    int currentStage() const;
    void playTransition();
    void checkDone();

    FactoryBase& _factory;
    std::string _animTag;
    Point _markPosition;
    /// What the clip shows; null and 0 for an empty bed.
    const ContractData* _contract = nullptr;
    int _stage = 0;
    bool _hasBeenShown = false;
    Ref<animation::SkeletalAnimationClip> _animationDone;
};

/// Land that is being cleared for beds. Its animations count as three seconds long unless the first level has its own.
class DiderCropClearView : public AnimationClipObjectView {
public:
    using AnimationClipObjectView::AnimationClipObjectView;
    float getAnimLength(std::string_view suffix) const override;
};

}  // namespace game::farm
