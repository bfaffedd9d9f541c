/*
 * Starts an application whose first state shows only a large green quad, so that tests can put
 * dialogs and widgets on it without going through the map. The constructor picks the application's
 * factory by whether a server is given, lets the base class start the engine, and then runs the
 * game until the repository reports a start and the bitmap fonts are ready. A restart goes through
 * the same wait, so both return with a game that can be used at once.
 */
#include "tests/game/EmptyGame.h"

#include <stdexcept>

#include "display/drawing/Quad.h"
#include "flow/StateManager.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "services/device/InternetExtension.h"
#include "shell/Repository.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::test {

namespace {

struct EmptyState : flow::GameState {
    std::string_view stateName() const override { return EmptyApp::STATE; }
    void initialize() override {
        GameState::initialize();
        shell::ApplicationLayers::getInstance()->gameLayer->addChild(ground);
    }
    void stop() override {
        GameState::stop();
        ground->removeFromParent(true);
    }

    Ref<display::Quad> ground = make<display::Quad>(5000.0F, 5000.0F, 0x7FBF4D);
};

// Serves as the factory of the application, so the connection flags are set again at each restart,
// and before the application is constructed.
Ref<EmptyApp> makeConnectedApp() {
    services::InternetExtension::getInstance()->manualMode = true;
    services::InternetExtension::getInstance()->manualAvaliable = true;
    return make<EmptyApp>();
}

}  // namespace

void EmptyApp::startStateInternal() {
    // The state has to be registered under its name before it can be requested by it.
    flow::StateManager::getInstance().addState<EmptyState>(STATE);
    flow::StateManager::getInstance().manualStateRequest(STATE, {});
}

EmptyGame::EmptyGame(const std::string& server, engine::Engine::Settings settings)
    : RunningGame(server.empty() ? &make<EmptyApp> : &makeConnectedApp, std::move(settings), server) {
    waitForStart();
}

void EmptyGame::restart() {
    quitAndStartAgain();
    waitForStart();
}

void EmptyGame::waitForStart() {
    waitUntil("the game has started", [] {
        return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted &&
               ui::BitmapFontsManager::getInstance().isReady();
    });
    player().seconds(1);  // the preloader fades
}

void EmptyGame::openStore() {
    player::SocialApi::getInstance().initBilling();
    player::MobileBillingApi::getInstance().initProductList();
    waitUntil("the store is ready", [] { return player::SocialApi::getInstance().isBillingReady(); });
}

// The scale sits on a holder, so the widget keeps its own, and the place is measured inside the
// holder: x = 100 ends up 74 units from the holder's origin.
void EmptyGame::show(const Ref<display::DisplayObject>& widget, Point place) {
    const auto holder = make<display::Sprite>();
    holder->setScale(0.74F);
    holder->addChild(widget);
    widget->setX(place.x);
    widget->setY(place.y);
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(holder);
    player().frames();
}

std::string EmptyGame::textAt(std::string_view path) const {
    // A path that finds nothing and an object that is no text field both give null here, and so
    // the same exception.
    const auto* const field = dynamic_cast<const display::TextField*>(find(path));
    return field ? field->text() : throw std::runtime_error("No text is visible at " + std::string(path));
}

}  // namespace game::test
