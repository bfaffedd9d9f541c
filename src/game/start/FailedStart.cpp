/*
 * Shows an error text on a display list of its own, without the preloader or its context. The text
 * is chosen in the constructor from marks in the error, in the device's language. construct() then
 * builds the scene, and update() keeps the stage, the camera and the resizer in step with the
 * screen.
 */
#include "game/start/FailedStart.h"

#include <fmt/format.h>

#include "display/tree/Stage.h"
#include "game/start/NativeErrorLayer.h"
#include "platform/engine/Screen.h"
#include "services/device/NativeAppHelper.h"
#include "services/text/ErrorT.h"
#include "shell/layout/designSize.h"

namespace game::app {

using engine::Engine;
using services::ErrorT;

namespace {

std::string describe(std::string_view error) {
    const std::string language = services::NativeAppHelper::getDeviceLang();
    // This mark counts anywhere in the error and wins over the next one, which counts only at the
    // beginning and is cut off before the rest is shown.
    if (error.find(ErrorT::DAMAGED_MARK) != std::string_view::npos) {
        const ErrorT::Texts& texts = ErrorT::in(language, ErrorT::DAMAGED);
        return fmt::format("{}\n{}", texts.title, texts.message);
    }
    if (error.starts_with(ErrorT::UNREADABLE_MARK)) {
        const ErrorT::Texts& texts = ErrorT::in(language, ErrorT::UNREADABLE);
        return fmt::format("{}\n{}\n{}", texts.title, texts.message, error.substr(ErrorT::UNREADABLE_MARK.size()));
    }
    return fmt::format("{}\n{}", ErrorT::in(language, ErrorT::ERROR).title, error);
}

}  // namespace

FailedStart::FailedStart(std::string_view error) : _text(describe(error)) {}

void FailedStart::construct() {
    _resizer = make<shell::GameResizer>(shell::DESIGN_WIDTH);
    _scenery = make<display::Scenery>(make<display::Sprite>());
    // The resizer must have the screen's size before the error layer is given it.
    update();
    _scenery->root()->addChild(make<NativeErrorLayer>(_text, *_resizer));
}

void FailedStart::dispose() {
    _scenery->dispose();
}

void FailedStart::update() {
    const engine::Screen& screen = Engine::current().screen();
    display::Stage& stage = *display::Stage::globalStage;
    // An unchanged size needs no work, so repeated calls cost little.
    if (stage.stageWidth == screen.width() && stage.stageHeight == screen.height()) {
        return;
    }
    stage.stageWidth = screen.width();
    stage.stageHeight = screen.height();
    engine::Camera& camera = Engine::current().mainCamera;
    camera.halfHeight = static_cast<float>(screen.height()) / 2;
    // The stage's top left corner lies at the origin and y runs downwards as negative values. For
    // a screen of 1000 by 2000 the half height is 1000 and the camera sits at (500, -1000), the
    // middle.
    camera.position = {static_cast<float>(screen.width()) / 2, -camera.halfHeight};
    _resizer->resize(screen.width(), screen.height());
}

}  // namespace game::app
