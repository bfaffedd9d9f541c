/*
 * Shows one picture on the cursor layer and keeps it under the pointer. setCursor() and
 * setCursorByUrl() both end in setCursorView(), which wraps the picture in a container, adds it to
 * the layer and listens to the stage's touches, and touchHandler() then moves that container.
 * Showing a picture first runs hideCursor(), so a new one replaces the old.
 */
#include "widgets/farm/CursorToolController.h"

#include "assets/libraries/AssetManager.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/images/ImageLoader.h"

namespace game::widgets {

Ref<animation::SkeletalAnimationClip> CursorToolController::createArmature(std::string_view name) {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName("metaCommon");
    const Ref<animation::SkeletalAnimationClip> clip =
        library && !name.empty() ? library->createSkeletalAnimationClip(name) : nullptr;
    if (clip) {
        clip->touchable = false;
        clip->gotoAndPlay(name);
    }
    return clip;
}

void CursorToolController::setCursor(std::string_view name, std::optional<Point> position) {
    // Runs even where the name has no armature, so the old picture goes in either case.
    hideCursor();
    if (const Ref<animation::SkeletalAnimationClip> clip = createArmature(name)) {
        setCursorView(clip, position);
        // Set last, because setCursorView() calls hideCursor(), which clears the name.
        _cursorName = name;
    }
}

void CursorToolController::setCursorByUrl(const std::string& url, Point position) {
    const auto picture = make<ui::ImageLoader>(url);
    picture->alignImagePivot("center", "center");
    setCursorView(picture, position);
}

void CursorToolController::setCursorView(const Ref<display::DisplayObject>& view, std::optional<Point> position) {
    hideCursor();
    if (shell::ApplicationConfig::getInstance().isMobileOrMobileCanvas()) {
        // The view is shifted inside its container, so moveTo() needn't know about it: with the
        // container at (300, 200) the view's origin lies at (275, 175).
        view->setX(MOBILE_MARGIN);
        view->setY(MOBILE_MARGIN);
    }
    _cursorContainer = make<display::Sprite>();
    _cursorContainer->touchable = false;
    _cursorContainer->addChild(view);
    // Must come before the steps below: moveTo() asks for the container's parent, and listen()
    // needs its stage.
    shell::ApplicationLayers::getInstance()->cursorLayer->addChild(_cursorContainer);
    if (position) {
        moveTo(*position);
    } else {
        _cursorContainer->setX(-view->width());
    }
    _following =
        _cursorContainer->stage()->listen(display::TouchEvent::TOUCH, {this, &CursorToolController::touchHandler});
}

void CursorToolController::hideCursor(bool remember) {
    _following.release();
    if (const Ref<display::Sprite> shown = std::exchange(_cursorContainer, nullptr)) {
        shown->removeFromParent(true);
    }
    if (!remember) {
        _cursorName.clear();
    }
}

void CursorToolController::moveTo(Point stagePoint) const {
    const Point local = _cursorContainer->parent()->globalToLocal(stagePoint);
    _cursorContainer->setX(local.x);
    _cursorContainer->setY(local.y);
}

void CursorToolController::touchHandler(display::TouchEvent& event) {
    using display::TouchPhase;
    const display::Touch* const touch = _cursorContainer ? event.getTouch(_cursorContainer->stage()) : nullptr;
    // HOVER is a mouse moving with no button down, and MOVED is a drag. Other phases leave the
    // picture where it is.
    if (touch && (touch->phase() == TouchPhase::HOVER || touch->phase() == TouchPhase::MOVED)) {
        moveTo({touch->globalX(), touch->globalY()});
    }
}

}  // namespace game::widgets
