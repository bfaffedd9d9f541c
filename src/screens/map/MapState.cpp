/*
 * Runs the map screen from the choice of its location to its removal. The location is settled
 * first, then its sounds, levels and art are loaded and locked, and the scene is built behind a
 * blocker that keeps touches away. show() plays the entry sequence, whose end calls showDialogs();
 * that lifts the blocker and hands over to StateDialogsHelper. From then on listeners and
 * one-second tickers react to events and may open dialogs or leave the map. The last level's
 * result lives in the repository and is shared with the helper, so it has to be adjusted before
 * the view and the dialogs are made.
 */
#include "screens/map/MapState.h"

#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "display/tree/Stage.h"
#include "display/tree/tweenProperties.h"
#include "flow/loading/UltimateStateLoader.h"
#include "flow/loading/loadTasks.h"
#include "flow/tutorial/TutorialEvent.h"
#include "match3/levels/LevelsManager.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/billing/RewardEvent.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/events/PiggyBankEventController.h"
#include "player/locations/LocationDownloader.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialEvent.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "screens/map/MapAvatars.h"
#include "screens/map/MapEntrySequence.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/checkoutToLocation.h"
#include "screens/map/hero/MainCharacterLayer.h"
#include "screens/map/location/RewardHighlighter.h"
#include "screens/map/menu/MapMenu.h"
#include "screens/map/processLocationClick.h"
#include "services/sound/SoundManager.h"
#include "services/storage/SessionsCounter.h"
#include "shell/ITutorialGate.h"
#include "shell/Ticker.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/dialogs/DialogManager.h"

namespace game::screens {

using assets::CoreLoader;
using match3::LevelsManager;
using match3::LocationManager;
using player::LocationFactory;
using player::M3Repository;
using player::M3User;

// Loading.

void MapState::initilizeLoad() {
    // Always the current configuration's record: the requester's may be older.
    const int wanted = location() ? location()->location : 0;
    const LocationManager& locations = LocationManager::getInstance();
    // Without a location in the state data the wanted id is 0. If the configuration has no such
    // id, nextLocationId() decides instead. The loading methods below dereference location()
    // without a test, so this has to run before them.
    _stateData.location = locations.getLocationById(
        locations.isLocationExist(wanted) ? wanted : M3Repository::getInstance().nextLocationId());
}

void MapState::createLoadTasks(flow::UltimateStateLoader& loader) {
    GameState::createLoadTasks(loader);
    loader.createTask<flow::LevelEndShowComix>();
    loader.createTask<flow::LoadEffectsAtlasCore>();
}

// True if the map sounds, the location's levels or its art are still to be fetched. load() goes
// through the same three, so a further resource has to be added in both places.
bool MapState::needLoad() const {
    return !CoreLoader::getInstance()->mapSoundReady() ||
           CoreLoader::needLoadLocationLevels(LevelsManager::getLibForLocation(*location())) ||
           LocationFactory::getInstance().getLocationZipInfo({location()});
}

// Starts a load for each of the three resources that is absent and returns the common loader, or
// null if none had to be started.
Ref<assets::CoreResourceLoader> MapState::load() {
    CoreLoader& loader = *CoreLoader::getInstance();
    // Noted before loadMapSound() is called, because the return value below depends on how things
    // stood beforehand.
    const bool needsSound = !loader.mapSoundReady();
    if (needsSound) {
        loader.loadMapSound();
    }
    const bool needsLevels = loader.loadLocationLevels(LevelsManager::getLibForLocation(*location()));
    const std::optional<assets::LocationPartData> art = LocationFactory::getInstance().getLocationZipInfo({location()});
    if (art) {
        loader.loadMapDetails(*art);
    }
    return needsSound || needsLevels || art ? loader.loader() : nullptr;
}

// The art is held by _artLock, which also tells unlockStateAssets() that the locks were taken. The
// levels and the sounds go through lockAsset() of the base class.
void MapState::lockStateAssets() {
    _artLock = LocationFactory::getInstance().lockLocationAssets({location()});
    lockAsset(LevelsManager::getLibForLocation(*location()));
    lockAsset(CoreLoader::MAP_SOUNDS);
}

void MapState::unlockStateAssets() {
    // No art lock means that lockStateAssets() hasn't run, so there is nothing to give back.
    if (!_artLock) {
        return;
    }
    Cc::debugch(CHANNEL, "unlockStateAssets");
    context::AppContext::get<LevelsManager>().removeLibForLocation(*location());
    GameState::unlockStateAssets();
    _artLock.release();
    CoreLoader& loader = *CoreLoader::getInstance();
    // Asked after the base class has unlocked, so that this state's own lock on the sounds no
    // longer counts. They are dropped on mobile alone, and stay if someone else still holds them.
    if (shell::ApplicationConfig::getInstance().isMobile() && loader.mapSoundReady() &&
        !assets::AssetManager::hasLocks(CoreLoader::MAP_SOUNDS)) {
        loader.unloadMapSound();
    }
}

// Building the screen.

void MapState::initialize() {
    takeLevelResult();  // before the view, which leaves a marker locked if the result will open it
    // The view is built first of all that can fail: if its art is damaged, nothing is on the screen or locked yet.
    _view = Location::createLocation({location()}, context::AppContext::get<LevelsManager>());
    // Touches are blocked before the scene appears. The blocker stays until unlockCliks(), which
    // is called by show() in test mode or with the star hint, by showDialogs(), and at the latest
    // by stop().
    lockClicks();
    _soundManager->stopMusic("music_autogame", true);
    _soundManager->stopMusic("music_gameplay", true);
    services::SessionsCounter::appStarted();
    buildScene();
    // The handlers use the menu and the avatars, which exist only after buildScene().
    listenToApplication();
    player::LocationDownloader::getInstance().checkSilentDownload({location()});
    if (_stateData.showStarsHint) {
        _camera->scrollAndShowStars(false);
    } else {
        _camera->setMapPosition();
    }
    GameState::initialize();
}

/// The map shows no stars, walk or fireworks for an event's level, with a star hint, or when the player is sent
/// straight on.
void MapState::takeLevelResult() const {
    // The method is const for the state, yet it changes the repository's shared result, from which
    // StateDialogsHelper later chooses its sequence.
    player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    result.isEventLevel = result.lastEndedLevel && LevelsManager::isEventLevel(result.lastEndedLevel->level);
    // Worked out before the outcome is cleared below, since isWon() is asked here. A won event
    // level goes on by itself, a lost one only if goesOn was set already, and for an ordinary
    // level the flag becomes false.
    result.goesOn = result.isEventLevel && (result.goesOn || result.isWon());
    if (_stateData.fastOpenLevelStartDialog || _stateData.showStarsHint || result.isEventLevel) {
        // With an empty result the helper skips the dialogs that follow a level. An event's level
        // is then recognized by isEventLevel alone, and showNextEventLevel() still reads
        // lastEndedLevel, which is therefore not reset here.
        result.setEndedLevel(nullptr);
        result.result.clear();
        result.openedLevel = nullptr;
    }
}

// Builds the location first, then the layers that scroll with it, then the menu in the
// application's UI layer. The camera, the avatars and the entry sequence come last and in this
// order, because each is given the ones before it.
void MapState::buildScene() {
    _locationsContainer = make<LocationContainer>();
    container()->addChild(_locationsContainer);
    _locationsContainer->addEventListener(display::TouchEvent::TOUCH, {this, &MapState::onMouseClickScenery});
    _locationsContainer->setLocation(_view);
    _rewardHighlighter = make<RewardHighlighter>();
    _rewardHighlighter->setRewards(_view);
    // The icon appears only when nothing is left to play: this is the last location that exists,
    // and its last level is completed.
    if (location() == LocationManager::getInstance().getLastExistingLocation() &&
        M3User::instance().isCompleteConcreteLevel(location()->levelEnd())) {
        _view->locationMc()->showComingSoonIcon();
    }

    const auto avatarsLayer = make<AvatarsLayer>();
    avatarsLayer->setLocationsSceneryContainer(_locationsContainer);
    avatarsLayer->setAvatarType(location()->isBonus);
    const auto hintLayer = make<display::Sprite>();
    _mainCharacterLayer = make<MainCharacterLayer>();
    // These layers go into the scrolled content, so they move with the road. The order of adding
    // is the order of drawing: avatars below, the hint above them, the main character on top.
    display::DisplayObjectContainer& content = _locationsContainer->scrollContainer();
    content.addChild(avatarsLayer);
    content.addChild(hintLayer);
    content.addChild(_mainCharacterLayer);
    _mainCharacterLayer->initialize(*_view);

    _menu = make<MapMenu>(location(), refTo(&_locationsContainer->scrollController()));
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(_menu);

    // MapAvatars and MapEntrySequence are given the object inside this optional. Filling it anew
    // while they live would leave a reference that they keep pointing to a destroyed camera.
    _camera.emplace(_locationsContainer, _view, hintLayer);
    _avatars = make<MapAvatars>(avatarsLayer, *_camera, location());
    _avatars->updateAvatars();
    _entrySequence = make<MapEntrySequence>(_view, _menu, *_camera, *_avatars);
    // Connected at the end, since onMapScrolled() dereferences the menu and the view.
    _locationsContainer->scrollController().addEventListener(display::Event::CHANGE, {this, &MapState::onMapScrolled});
}

// The subscriptions are kept in _listening, to which start() and showDialogs() add more. Clearing
// that vector in stop() ends them together.
void MapState::listenToApplication() {
    _listening.push_back(player::SocialApi::getInstance().listen(player::SocialEvent::UPDATE_AVATARS,
                                                                 {this, &MapState::onUpdateAvatarsAfterSync}));
    // Opening and closing share one handler, which looks up the current window itself instead of
    // reading the event.
    for (const auto& type : {shell::DialogEvent::OPEN_DIALOG, shell::DialogEvent::CLOSE_DIALOG}) {
        _listening.push_back(_ed->listen(type, {this, &MapState::onDialogEvent}));
    }
}

// Running.

void MapState::show() {
    _soundManager->playMusic("music");
    // Test mode and the star hint free the map at once and skip the entry sequence, and with it
    // the dialogs that its end would bring.
    if (M3Repository::getInstance().testMode) {
        unlockCliks();
    } else if (_stateData.showStarsHint) {
        unlockCliks();
        _avatars->updateAvatar();
    } else {
        // The wait screen is stored before play() is called, because the callback releases it
        // through unlockCliks(). In the reverse order, a sequence that ended at once would leave
        // the wait screen up.
        _waitScreen = _dialogManager->showWaitScreen(shell::WaitScreen::Invisible);
        _entrySequence->play({this, &MapState::showDialogs});
    }
}

void MapState::start() {
    GameState::start();
    const Ref<player::UserGameEvent> event =
        player::User::instance().events().getLocationEventByLocationId(location()->location, false);
    // The event was over before the map could start. Leaving is put off by a delayed call, so that
    // the change of state isn't requested from inside start(). The return also skips the
    // scrolling, the purchase check and the tickers, which this map no longer needs.
    if (event && event->finished()) {
        tween::Delayed::call(0, this, [] { M3Repository::getInstance().gotoLastLocation(); });
        return;
    }
    if (event) {
        _listening.push_back(shell::Ticker::getInstance().listenSec1({this, &MapState::leaveEndedEvent}));
    }
    _locationsContainer->scrollController().activate();
    player::BillingApi::getInstance().checkForNotFinishedPurchaes();
    if (M3User::instance().chests().available()) {
        // This ticker has a Hold of its own rather than a place in _listening, because
        // updateTime() ends it by itself once the chests are off the road.
        _watchingChestEvent = shell::Ticker::getInstance().listenSec1({this, &MapState::updateTime});
    }
    _listening.push_back(M3Repository::getInstance().listen(player::UserEvent::UNLIMITED_LIVES_EXPIRED,
                                                            {this, &MapState::showUnlimitedExpiredHandler}));
}

void MapState::setActive(bool isActive) {
    // Not getInstance(), which would add the helper to a context that is being torn down.
    if (auto* const dialogs = context::AppContext::find<StateDialogsHelper>()) {
        // Runs on activation as well as on leaving, so a start dialog that is still waiting for
        // its delay is dropped by either change.
        dialogs->levelStarter().removeStartDialogDelay();
    }
    // The base class is told last, so active() still gives the old value here and the block runs
    // only on the change from active to inactive. The wait screen is released by hand, because a
    // disposed sequence can't be relied on to call showDialogs().
    if (active() && !isActive) {
        _leaving.release();
        _entrySequence->dispose();
        _waitScreen.release();
        // The mailbox's hint refuses all dialogs, also those that the next load may need.
        if (LocationMailBox* const mailBox = _view->locationMc()->getFirstMailBox()) {
            mailBox->destroyTutorial();
        }
    }
    GameState::setActive(isActive);
}

void MapState::resize() {
    // The container and the character layer take the new size before the camera and the avatars
    // are placed in them.
    _locationsContainer->resize();
    _mainCharacterLayer->resize();
    _camera->setMapPosition();
    _avatars->updateAvatarsPositions();
    // After a level the mailbox's hint may be on the screen, and it has to follow the new layout.
    if (M3Repository::getInstance().levelResult.endedLevel()) {
        tutorialMailboxUdpateView();
    }
}

void MapState::stop() {
    GameState::stop();
    // Listeners and tickers go first, before the objects that their handlers use are disposed.
    _listening.clear();
    _watchingChestEvent.release();
    _entrySequence->dispose();
    _avatars->dispose();
    _rewardHighlighter->stop();
    _view->dispose();
    _locationsContainer->removeFromParent(true);
    _menu->removeFromParent(true);
    // If the map is left before showDialogs() has run, the blocker and the wait screen are still
    // up and would cover the next screen.
    unlockCliks();
    _ed->dispatchEvent(flow::TutorialEvent(flow::TutorialEvent::MAP_STATE_STOP));
}

// The blocker works as long as the optional holds it; unlockCliks() ends it by resetting the
// optional.
void MapState::lockClicks() {
    Cc::logch("lock", std::string(stateName()));
    _sceneryClickBlocker = ui::BlockerManager::getInstance().createTransparentBlocker();
}

// May be called repeatedly: stop() does so even when showDialogs() has already freed the map. The
// log line is written only when a blocker was really there.
void MapState::unlockCliks() {
    _waitScreen.release();
    if (_sceneryClickBlocker) {
        Cc::logch("unlock", std::string(stateName()));
        _sceneryClickBlocker.reset();
    }
}

// The dialogs after the entry sequence.

void MapState::showDialogs() {
    // Called at the end of the entry sequence and again at the end of the mailbox's hint. Either
    // may come when another state is already taking over, and then no dialog may open.
    if (!active()) {
        return;
    }
    // The hint is begun while touches are still blocked, and they are freed whether it begins or
    // not. If it does, the dialogs wait for the second call, in which showMailTutorial() has to
    // refuse for them to follow.
    const bool waitsForMailbox = showMailboxTutorial();
    unlockCliks();
    if (waitsForMailbox) {
        tutorialMailboxUdpateView();
        return;
    }
    Cc::debugch(CHANNEL, "showDialogs");
    StateDialogsHelper::getInstance().showDialogs(
        {.location = location(),
         .fastOpenLevelStartDialog = _stateData.fastOpenLevelStartDialog,
         .onLocationCompleteClosed = {this, &MapState::onLocationCompleteClosed},
         .onPreviousLocationCompleteClosed = {this, &MapState::onPreviousLocationCompleteClosed}});

    // Subscribed after the helper has made its queue, so that a task completed during the entry
    // sequence doesn't bring its reward dialog ahead of it.
    _listening.push_back(player::User::instance().events().listen(player::UserEvent::TASK_COMPLETED,
                                                                  {this, &MapState::onEventCompleted}));

    player::PiggyBankEventController& piggyBank = player::PiggyBankEventController::getInstance();
    // This window is made directly by the dialog manager, so the helper's count of requests
    // doesn't include it. The status is reset so that the next visit doesn't open it again.
    if (piggyBank.isNeedShowBuyDialog()) {
        _dialogManager->createWindow(player::PIGGY_BANK_BUY_DIALOG);
        piggyBank.resetShowDialogStatus();
    }
}

/// Returns whether the mailbox's hint has begun; it calls showDialogs() again when it ends.
bool MapState::showMailboxTutorial() {
    LocationMailBox* const mailBox = _view->locationMc()->getFirstMailBox();
    const player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    if (!mailBox) {
        return false;
    }
    // A celebration leads away from the map, which would cut the hint short. The won level is put
    // aside instead, for a later map to take up below.
    if (StateDialogsHelper::getInstance().leaveMapState() && result.isWon()) {
        LocationMailBox::setPostponedEndedLevelForCheck(result.endedLevel());
        return false;
    }
    // The level just ended goes first. The postponed one is popped only if there is none, so
    // otherwise it stays for a later visit. Without either, no hint begins.
    const Ref<player::UserLevel> level =
        result.endedLevel() ? result.endedLevel() : LocationMailBox::popPostponedEndedLevelForCheck();
    return level && mailBox->showMailTutorial(level->level, {this, &MapState::showDialogs});
}

void MapState::tutorialMailboxUdpateView() {
    if (LocationMailBox* const mailBox = _view->locationMc()->getFirstMailBox()) {
        // Zero or less means that the hint has no level to scroll to. The scrolling comes before
        // the mailbox's own update, which can then go by the final position.
        if (mailBox->mapScrolledToLevel() > 0) {
            _camera->scrollMapToLevel(mailBox->mapScrolledToLevel());
        }
        mailBox->aftreScreenResized();
    }
}

void MapState::onLocationCompleteClosed() {
    if (!active()) {
        return;  // the dialog was closed by a request for another state
    }
    if (location() == LocationManager::getInstance().getLastExistingLocation()) {
        _dialogManager->createWindow(player::LAST_LOCATION_DIALOG);
    } else if (_dialogManager->queueWindowsCount() == 0) {
        _dialogManager->closeAll();
        M3Repository::getInstance().gotoLastLocation();
    } else {
        // Other dialogs are still queued, and leaving now would lose them. The ticker asks again
        // each second, and setActive() cancels it if the map is left in another way.
        _leaving = shell::Ticker::getInstance().listenSec1({this, &MapState::leaveFinishedLocation});
    }
}

/// The last level may have brought more than the celebration, such as a bonus location with its lesson. That is shown
/// before the map is left.
void MapState::leaveFinishedLocation(float /*milliseconds*/) {
    // The window on the screen and the waiting ones are asked for separately, as an empty queue
    // doesn't mean that no window is open.
    if (!_dialogManager->currentWindow() && _dialogManager->queueWindowsCount() == 0 &&
        !shell::ITutorialGate::isLessonRunning()) {
        // Released before the request, so that a further tick can't ask for the same change twice.
        _leaving.release();
        M3Repository::getInstance().gotoLastLocation();
    }
}

void MapState::onPreviousLocationCompleteClosed() {
    // The celebration belongs to the location before this one, so on location 2 it is the one for
    // location 1. Only there does closing it lead on; on other maps the player stays.
    if (location()->location == 2) {
        onLocationCompleteClosed();
    }
}

// Events.

void MapState::onMouseClickScenery(display::TouchEvent& event) {
    const Ref<display::DisplayObject> target = refTo(dynamic_cast<display::DisplayObject*>(event.target()));
    if (!target || !active()) {
        return;
    }
    const display::Touch* const lifted = event.getTouch(target.get(), display::TouchPhase::ENDED);
    // A lifted finger counts as a click only if the map wasn't scrolled by the same touch;
    // otherwise it was the end of a drag.
    if (lifted && !_locationsContainer->scrollController().moved()) {
        if (target->name().empty()) {
            return;
        }
        Cc::debugch(CHANNEL, "mouse click", target->name());
        processLocationClick(*_view, *target);
    }
    // A press, a move or a lift starts the wait for the start dialog anew, so that it doesn't open
    // under the player's hands. Mere hovering with a mouse doesn't count.
    if (const display::Touch* touch = event.getTouch(target.get());
        touch && touch->phase() != display::TouchPhase::HOVER) {
        StateDialogsHelper::getInstance().levelStarter().restartStartDialogDelay();
    }
}

void MapState::onDialogEvent(events::Event& /*event*/) {
    const ui::DialogWindowScenery* const dialog = _dialogManager->currentWindow();
    // The menu hides behind dialogs, except behind its own, which belongs to it.
    _menu->setVisible(!dialog || dialog == _dialogManager->getWindow(player::MAP_MENU_DIALOG.id));
}

/// The sign at the gate to a bonus location gives way to the menu's button, which shows the same count.
void MapState::onMapScrolled(display::Event& /*event*/) {
    constexpr double SECONDS = 0.2;
    BonusLocButton& button = *_menu->getBonusLockButton();
    display::DisplayObjectContainer* const sign = _view->locationMc()->getContainerForBonusUI();
    if (!sign) {
        return;
    }
    const display::Stage* const screen = display::Stage::globalStage;
    // The sign scrolls with the map while the button stands in the UI layer, so both bounds are
    // taken in the stage's coordinates. A hidden button covers nothing.
    const bool isCovered = button.visible() && sign->getBounds(screen).intersects(button.getBounds(screen));
    // std::exchange stores the new state and returns the old one, so a fade starts only on a
    // change. When the sign slides under the button it fades to 0 in 0.2 seconds; further
    // scrolling while it stays covered does nothing. A fade that is still running the other way is
    // killed first, or both would drive the same alpha.
    if (std::exchange(_isGateSignCovered, isCovered) != isCovered) {
        tween::Tweens::killTweensOf(sign);
        tween::to(sign, SECONDS, {{display::ALPHA, isCovered ? 0 : 1}});
    }
}

/// A tournament may end while the map is open.
void MapState::onEventCompleted(events::Event& /*event*/) {
    if (active()) {
        StateDialogsHelper::getInstance().showEventsRewardDialog();
    }
}

void MapState::onUpdateAvatarsAfterSync(events::Event& /*event*/) {
    if (active()) {
        _avatars->updateAvatars();
    }
}

void MapState::showUnlimitedExpiredHandler(events::Event& /*event*/) {
    // Offline or during a lesson the flag is left as it is, so showUnlimitedExpired() of the
    // helper can still bring the notice on a later visit.
    if (net::ApiConnector::getInstance().online() && !shell::ITutorialGate::isLessonRunning()) {
        M3User::instance().lives().showUnlimitedExpired = false;
        _dialogManager->createWindow(player::UNLIMITED_LIFE_EXPIRED_DIALOG);
    }
}

/// Takes the chests off the road when their event ends.
void MapState::updateTime(float /*milliseconds*/) {
    const player::UserRewardEvent& chests = M3User::instance().chests();
    // The ticker comes once a second, so the check looks one second ahead. With 800 ms left the
    // event counts as ending, with 1100 ms it doesn't. An expiry of zero or less is taken as no
    // end time.
    const bool isEnding = chests.expires() > 0 && chests.expires() - player::TimeUtil::instance().serverTimeMs() < 1000;
    if (chests.available() && !isEnding) {
        return;
    }
    _watchingChestEvent.release();
    for (const Ref<player::RewardEvent>& stage : chests.data()) {
        _view->removeRewardEventLabel(stage->level());
    }
}

/// The event of this location may end without a reward while its map is shown. A level would count for nothing then.
void MapState::leaveEndedEvent(float /*milliseconds*/) {
    const auto event = player::User::instance().events().getLocationEventByLocationId(location()->location, false);
    const ui::DialogWindowScenery* const dialog = _dialogManager->currentWindow();
    // The event's own two dialogs don't count as busy, since they would only lead into a level
    // that no longer counts.
    const bool isBusy = dialog && dialog->name() != player::EVENT_LEVELS_DIALOG.id &&
                        dialog->name() != player::EVENT_LEVELS_INFO_DIALOG.id;
    // If the moment is bad, with the entry sequence still running or another dialog open, nothing
    // is lost: the next tick asks again.
    if (event && event->status() == player::UserTask::FAILED && active() && !_sceneryClickBlocker && !isBusy) {
        _dialogManager->closeAll();
        LevelStarter::tellEventIsOver(*event, {&M3Repository::getInstance(), &M3Repository::gotoLastLocation});
    }
}

// Leaving.

bool MapState::onEscapeButtonClicked() {
    if (shell::ApplicationConfig::getInstance().isMobile() && !shell::ITutorialGate::isLessonRunning() &&
        !_sceneryClickBlocker) {
        requestState(shell::StateIds::MAIN_MENU);
    }
    return true;
}

void MapState::restartAfterSync() {
    const int lastOpened = M3User::instance().findLastOpenedLocation();
    // The location that the player has reached may be absent from this configuration. Then the map
    // stays as it is.
    if (LocationManager::getInstance().isLocationExist(lastOpened)) {
        checkoutToLocation(lastOpened);
    }
}

void MapState::showEarnStars(const Ref<const match3::LocationData>& earnLocation) {
    // Compared by number, as two records of the same location may be different objects. A bonus
    // location is opened without the hint, and if it is already shown nothing happens.
    if (earnLocation->location != location()->location) {
        requestState(shell::StateIds::MAP, {.location = earnLocation, .showStarsHint = !earnLocation->isBonus});
    } else if (!earnLocation->isBonus) {
        _camera->scrollAndShowStars(true);
    }
}

// What others may see of the screen.

void MapState::showUI() {
    _menu->setShown(true);
}

void MapState::hideUI() {
    _menu->setShown(false);
}

// Null until buildScene() has made the menu.
ui::StateUI* MapState::ui() const {
    return _menu.get();
}

// The layer belongs to the application and outlives this state, which is why stop() takes out its
// own container and leaves the layer alone.
display::DisplayObjectContainer* MapState::container() const {
    return shell::ApplicationLayers::getInstance()->mapLayer.get();
}

// Null for the id of a location other than the one shown, as its gate isn't on this map.
display::DisplayObject* MapState::getBonusStateView(int locationId) const {
    return locationId == location()->location ? _view->locationMc()->getElement(LocationUI::BONUS_CLICK) : nullptr;
}

}  // namespace game::screens
