/*
 * Shows an armature as a child of a sprite and passes playback and queries on to it. initialize()
 * has the factory build the armature; a request to play then stores the name and callback, enters
 * the current scenery's juggler and starts the animation. From there advanceTime() moves the
 * armature on and reports the end of the first pass. The stored name is the one requested, which
 * may differ from the one the armature is playing. Listeners may end the clip in the middle of a
 * call, so methods that can set them off hold the armature by a reference of their own.
 */
#include "animation/SkeletalAnimationClip.h"

#include "display/tree/Scenery.h"

namespace game::animation {

const ClassInfo& SkeletalAnimationClip::info() {
    static const ClassInfo info =
        ClassInfo::of<SkeletalAnimationClip, display::Sprite>("animation.SkeletalAnimationClip");
    return info;
}

// Name, factory and settings are stored even if building fails, because clone() builds its copy
// from these three.
bool SkeletalAnimationClip::initialize(const Ref<TarnFactory>& factory, std::string_view skeletonName,
                                       const ClipSettings& settings) {
    setName(skeletonName);
    _factory = factory;
    _settings = settings;
    using Type = FastArmature::DisplayType;
    if (factory) {
        _armature = factory->buildFastArmature(
            skeletonName,
            {.displayType = settings.isMesh ? Type::Mesh : Type::Sprite, .animations = settings.animationsList});
    }
    _isReallyReady = _armature != nullptr;
    if (_armature) {
        addChild(_armature->display());
    }
    return _isReallyReady;
}

// Playing

void SkeletalAnimationClip::gotoAndPlay(std::string_view animationName, int playTimes, Delegate<void()> onComplete) {
    // Goes through the virtual method, so a subclass that overrides gotoAndPlayFade() receives
    // plain requests as well.
    gotoAndPlayFade(animationName, -1, -1, playTimes, std::move(onComplete));
}

void SkeletalAnimationClip::gotoAndPlayFade(std::string_view animationName, float fadeInTime, float duration,
                                            int playTimes, Delegate<void()> onComplete) {
    if (!_armature) {
        return;
    }
    const auto& animations = _armature->armatureData()->animations;
    const bool isFirst = animationName.empty() && !animations.empty();
    // The new name is complete before it is assigned, so the argument may be a view of
    // _animationName itself. If the armature has no animations, an empty name stays empty.
    _animationName = isFirst ? animations.begin()->first : std::string(animationName);
    // A callback still waiting from an earlier request is dropped here without being called.
    _onCompleteCallback = std::move(onComplete);
    display::Scenery::current->juggler.add(this);
    const Ref<FastArmature> armature = _armature;  // its listeners may end the clip
    armature->animation().gotoAndPlay(_animationName,
                                      {.fadeInTime = fadeInTime, .duration = duration, .playTimes = playTimes});
}

void SkeletalAnimationClip::advanceTime(float time) {
    // Keeps the armature alive if a listener calls destroy() during the step; its animation is
    // still read afterwards.
    const Ref<FastArmature> armature = _armature;
    if (!armature) {
        return;
    }
    armature->advanceTime(time);
    BaseAnimation& animation = armature->animation();
    // An animation that repeats is not complete after one pass, and one that plays forever never
    // is, so reaching the second pass counts as the end of the first.
    if (_onCompleteCallback && (animation.isComplete() || animation.lastAnimationState().currentPlayTimes() >= 2)) {
        // The member is emptied before the call. The callback can thus request another animation
        // with a callback of its own, which is neither lost nor called at once.
        std::exchange(_onCompleteCallback, {})();
    }
}

void SkeletalAnimationClip::playIntroAndLoop() {
    // Copied, because gotoAndPlay() overwrites the member. With "idle" as the last animation, the
    // intro is "idle_start".
    const std::string loop = _animationName;
    const std::string intro = loop + "_start";
    if (hasAnimation(loop) && hasAnimation(intro)) {
        gotoAndPlay(intro, 1, {this, &SkeletalAnimationClip::onIntroCompleted});
        // Puts back the name that gotoAndPlay() has just replaced by the intro's:
        // onIntroCompleted() reads it to know what to play next.
        _animationName = loop;
    }
}

void SkeletalAnimationClip::onIntroCompleted() {
    // A clip that has left the stage during its intro doesn't go on to the loop.
    if (stage()) {
        gotoAndPlay(std::string(_animationName));
    }
}

// The completion callback is kept, and by default the clip stays in the juggler, so it is still
// advanced.
void SkeletalAnimationClip::stop(bool removeFromJuggler) {
    if (_armature) {
        _armature->animation().stop();
    }
    if (removeFromJuggler) {
        leaveJuggler();
    }
}

void SkeletalAnimationClip::rewind(float progress) {
    if (_armature) {
        BaseAnimationState& state = _armature->animation().lastAnimationState();
        // A progress of 0.25 in an animation of 2 seconds seeks to 0.5. The value is not clamped
        // here.
        state.setCurrentTime(progress * state.totalTime());
    }
}

// The armature's bones, slots and animations

bool SkeletalAnimationClip::hasAnimation(std::string_view animationName) const {
    return _armature && _armature->animation().hasAnimation(animationName);
}

float SkeletalAnimationClip::getAnimLength(std::string_view animationName) const {
    const AnimationData* const animation =
        _armature ? _armature->armatureData()->animations.find(animationName) : nullptr;
    // The data holds milliseconds: a duration of 1500 with a scale of 2 gives 3 seconds. An
    // unknown name gives 0.
    return animation ? static_cast<float>(animation->duration * 0.001 * animation->scale) : 0;
}

int SkeletalAnimationClip::behaviorsCount() const {
    return _armature ? static_cast<int>(_armature->armatureData()->animations.size()) : 0;
}

std::string SkeletalAnimationClip::getCurrentState() const {
    return _armature ? _armature->animation().lastAnimationName() : "";
}

float SkeletalAnimationClip::totalTime() const {
    return _armature ? _armature->animation().lastAnimationState().realTotalTime() : 0;
}

float SkeletalAnimationClip::currentTime() const {
    return _armature ? _armature->animation().lastAnimationState().currentTime() : 0;
}

// The first call for a bone swaps the slot's display for a container, adding a slot if the bone
// has none. Later calls find that container and return it, so what was put into it stays.
Ref<display::DisplayObjectContainer> SkeletalAnimationClip::getBoneSlot(std::string_view boneName) const {
    FastBone* const bone = _armature ? _armature->getBone(boneName) : nullptr;
    if (!bone || _settings.isMesh) {
        return nullptr;
    }
    FastSlot& slot = bone->lastSlot() ? *bone->lastSlot() : _armature->addSlot(*bone);
    const Ref<display::DisplayObject> shown = slot.display();
    if (auto container = std::dynamic_pointer_cast<display::DisplayObjectContainer>(shown)) {
        return container;
    }
    const auto container = make<display::Sprite>();
    container->setListSortingEnabled(false);
    slot.setDisplay(container);
    if (shown) {
        // The former picture is kept, but as an invisible child of the container, so only what the
        // caller adds is seen.
        shown->setVisible(false);
        container->addChild(shown);
    }
    return container;
}

FastArmature* SkeletalAnimationClip::getChildArmature(std::string_view boneName) const {
    const FastBone* const bone = _armature ? _armature->getBone(boneName) : nullptr;
    const FastSlot* const slot = bone ? bone->slot() : nullptr;
    return slot ? slot->armatureAt(0) : nullptr;
}

// Creation and disposal

Ref<SkeletalAnimationClip> SkeletalAnimationClip::clone() const {
    const auto copy = make<SkeletalAnimationClip>();
    if (_factory) {
        // The name doubles as the skeleton's name, so it has to remain the one given to
        // initialize(). What is being played is not carried over, and without a factory the copy
        // has no armature.
        copy->initialize(_factory, name(), _settings);
    }
    return copy;
}

void SkeletalAnimationClip::destroy() {
    leaveJuggler();
    // The member is cleared before the armature is disposed, so code that runs during the disposal
    // finds a clip without an armature, and a second destroy() has nothing left to dispose.
    if (const Ref<FastArmature> armature = std::exchange(_armature, nullptr)) {
        armature->dispose();
    }
}

void SkeletalAnimationClip::dispose() {
    destroy();
    Sprite::dispose();
}

}  // namespace game::animation
