#include "screens/farm/MetagameState.h"

#include <algorithm>

#include "assets/DovizudivCoreLoader.h"
#include "farm/field/buildings/fixedScenery.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "flow/loading/UltimateStateLoader.h"
#include "flow/loading/loadTasks.h"
#include "match3/board/M3GameEvent.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::screens {

using assets::DovizudivCoreLoader;
using farm::BuilderField;
using farm::FarmBuilding;
using farm::FarmGameEvent;
using farm::FarmUser;
using player::M3Repository;

namespace {

/// What one visit of the farm leaves for the next.
struct FarmMemory : Object {
    static FarmMemory& getInstance() { return context::AppContext::getOrAdd<FarmMemory>(); }

    /// 0 until the first visit has ended.
    float lastZoom = 0;
};

/// How far a view from `viewStart` to `viewEnd` has to move along one axis to show all from `start` to `end`.
float distanceToShow(float start, float end, float viewStart, float viewEnd) {
    return end > viewEnd ? end - viewEnd : std::min(start - viewStart, 0.0F);
}

}  // namespace

void MetagameState::dispose() {
    if (_loader) {
        _loader->dispose();
    }
    BuilderState::dispose();
}

// Loading.

void MetagameState::createLoadTasks(flow::UltimateStateLoader& loader) {
    BuilderState::createLoadTasks(loader);
    loader.createTask<flow::LevelEndShowComix>();
}

void MetagameState::loadServerData() {
    _loader = make<FarmLoader>(*this);
    _loader->load();
}

void MetagameState::lockStateAssets() {
    lockAsset(DovizudivCoreLoader::META_COMMON);
}

Ref<assets::CoreResourceLoader> MetagameState::load() {
    DovizudivCoreLoader& loader = DovizudivCoreLoader::instance();
    loader.loadMetagameData();
    if (!loader.metaSoundReady()) {
        loader.loadMetaSound();
    }
    return loader.loader();
}

std::optional<shell::GameStateData> MetagameState::getCancelStateData() const {
    return M3Repository::getInstance().lastLocationStateData();
}

// Building the screen.

void MetagameState::initialize() {
    constexpr Point FIRST_VIEW{13, 13};
    BuilderState::initialize();
    _loader->keepInStep();
    player::User::instance().tasks().checkAllProgress();
    _soundManager->stopMusic("music_autogame", true);
    _soundManager->stopMusic("music_gameplay", true);
    initCamera();
    fillField();
    scrollToIsoCoords(FIRST_VIEW);
    resize();
    focusOnImportantBuilding();

    // From here on the field follows the model, which a reply may change while the load view is still fading.
    FarmUser& user = FarmUser::instance();
    _listening.push_back(user.listen(FarmGameEvent::EN_CREATED, {this, &MetagameState::onEntityCreated}));
    _listening.push_back(user.listen(FarmGameEvent::EN_UPDATED, {this, &MetagameState::onEntityUpdated}));
    _listening.push_back(user.listen(FarmGameEvent::EN_REMOVED, {this, &MetagameState::onEntityRemoved}));
}

void MetagameState::initCamera() {
    ui::UIScrollZoomController& camera = scroll();
    camera.blockedByTutorial = true;
    camera.animateViaPercentPosition = true;
    camera.setDefaultZoom(shell::ApplicationConfig::getInstance().isCanvas() ? 0.75F : 0.85F);
    camera.swipeSlowDown = 4;
    camera.maxZoom = 1.2F;
    if (const float lastZoom = FarmMemory::getInstance().lastZoom; lastZoom != 0) {
        scrollZoom(lastZoom);
    }
}

void MetagameState::fillField() {
    BuilderField& field = *getField();
    for (const auto& [id, entity] : FarmUser::instance().entities()) {
        field.addObject(farm::BuildingsFactory::createBuilding(entity));
    }
    for (const farm::BuildingDO* slot :
         farm::FarmGameConfig::instance().buildingInfo.getAllWithType(farm::EntityType::TYPE_SLOT)) {
        if (!field.getObject(farm::TagSelector{slot->tag})) {
            field.addObject(factory().createSlot(*slot));
        }
    }
    farm::addFixedScenery(field);
    field.fogLayer().revealInitalZones();
    field.initComplete();
}

// Running.

void MetagameState::start() {
    BuilderState::start();
    _soundManager->playMusic("music");
    _listening.push_back(M3Repository::getInstance().listen(match3::M3GameEvent::CLOSE_LEVEL_CLICK,
                                                            {this, &MetagameState::onCloseClick}));
    _ed->dispatchEvent(events::Event(METAGAME_STARTED));
    _announcer = make<FarmAnnouncer>(animations());
    events::EventDispatcher& field = getField()->events();
    _listening.push_back(field.listen(FarmGameEvent::ADD_GLOW, {this, &MetagameState::addGlowHandler}));
    _listening.push_back(field.listen(FarmGameEvent::REMOVE_GLOW, {this, &MetagameState::removeGlowHandler}));
    farm::FarmSessionManagerModule::getInstance().onOpenFarm();
    farm::CategoryMetagame::getInstance().onMetaOpen();
}

void MetagameState::leave() {
    if (_announcer) {
        _announcer->dispose();
    }
    BuilderState::leave();
}

void MetagameState::stop() {
    FarmMemory::getInstance().lastZoom = scroll().contentScale();
    _listening.clear();
    _loader->dispose();
    if (_announcer) {  // it has started
        farm::FarmSessionManagerModule::getInstance().onCloseFarm();
    }
    glowHideBuilding();
    disposeEntities();
    BuilderState::stop();
}

void MetagameState::onCloseClick(events::Event& /*event*/) {
    M3Repository::getInstance().gotoLastLocation();
}

float MetagameState::getStateInactiveTimeout() const {
    constexpr int EXPERIENCED_LEVEL = 11;
    return FarmUser::instance().level() < EXPERIENCED_LEVEL ? 3 : 5;
}

bool MetagameState::inactiveStateHandler() {
    _ed->dispatchEvent(events::Event(GAMESTATE_INACTIVE));
    return true;
}

void MetagameState::inactiveCancelStateHandler() {
    _ed->dispatchEvent(events::Event(GAMESTATE_ACTIVE));
}

bool MetagameState::showLockDialog(const player::GlobalRequirements& requirements) {
    const player::GlobalRequirementItem* const unmet = player::GlobalChecker::instance().reasonLock(requirements);
    if (unmet && (unmet->type == "building" || unmet->type == player::GlobalRequirementItem::QUEST)) {
        _dialogManager->createWindow(
            unmet->type == "building" ? farm::LACKS_BUILDING_DIALOG : farm::TASK_REQUIRED_DIALOG,
            make<farm::MetagameNoBuildingDialogParams>(*unmet), {.top = true});
    }
    return unmet != nullptr;
}

// The camera.

void MetagameState::focusOnImportantBuilding() {
    const auto isAffordableUpgrade = [](const farm::BuilderObjectBase& object) {
        return object.canUpgrade() &&
               player::RewardManager::getInstance().checkRewardRequirements(
                   object.info().upgradeDO->reward, farm::FarmAction::CREATE, nullptr, /*showMissingItems=*/false);
    };
    const farm::IFieldObjectSelector byImportance[] = {
        farm::BuildingFinishedSelector{.isOnlyDecor = true}, farm::BuildingFinishedSelector{}, isAffordableUpgrade,
        farm::BuildingCanUpgradeSelector{}, farm::BuildingWithProducedProduct{}};
    for (const farm::IFieldObjectSelector& selector : byImportance) {
        if (const FieldObject object = getField()->getObject(selector)) {
            scrollToBuildng(*object, /*animate=*/true);
            return;
        }
    }
}

void MetagameState::scrollBuildingOnBounds(farm::BuilderObjectBase& building) {
    constexpr float NUDGE_SECONDS = 0.2F;
    Rectangle bounds = building.getObjectBounds(/*isIncludeAllGroup=*/true);
    const Point corner = isoLayerToScroll({bounds.x, bounds.y});
    bounds.x = corner.x;
    bounds.y = corner.y;
    const Rectangle onStage = getMenu()->noPanelArea();
    const Rectangle free = scroll().getRegion({onStage.x, onStage.y}, {onStage.right(), onStage.bottom()});
    const Rectangle seen = bounds.intersection(free);
    if (bounds.isEmpty() || free.contains(bounds)) {
        return;
    }
    Point move;
    if (seen.isEmpty()) {
        move = {distanceToShow(bounds.x, bounds.right(), free.x, free.right()),
                distanceToShow(bounds.y, bounds.bottom(), free.y, free.bottom())};
    } else {
        move = {(bounds.width - seen.width) * (bounds.x < seen.x ? -1.0F : 1.0F),
                (bounds.height - seen.height) * (bounds.y < seen.y ? -1.0F : 1.0F)};
    }
    const float zoom = scroll().contentScale();
    const display::DisplayObject& content = scroll().container();
    scroll().setPosition({move.x * zoom - content.x(), move.y * zoom - content.y()}, /*animate=*/true, NUDGE_SECONDS);
}

// The field follows the model.

void MetagameState::onEntityCreated(events::Event& event) {
    replaceObjects(getField()->selectObjects(farm::TagSelector{event.data().asObject<FarmBuilding>()->info->tag}),
                   event);
    if (active()) {
        getField()->tick();
    }
}

void MetagameState::onEntityUpdated(events::Event& event) {
    const Ref<FarmBuilding> entity = event.data().asObject<FarmBuilding>();
    const FieldObject object = getField()->getObjectById(entity->id);
    if (object && &object->infoView() == entity->info) {
        object->change();
        getField()->announce(FarmGameEvent::BLD_UPDATED, object.get());
    } else if (object) {
        replaceObjects({object}, event);
    }
    if (active()) {
        getField()->tick();
    }
}

/// Puts a new object for the event's entity in the place of the old ones.
void MetagameState::replaceObjects(const std::vector<FieldObject>& old, const events::Event& event) {
    for (const FieldObject& object : old) {
        getField()->removeObject(*object);
    }
    const FieldObject successor = farm::BuildingsFactory::createBuilding(event.data().asObject<FarmBuilding>());
    successor->createdFromEvent = event.type();
    getField()->addObject(successor);
    for (const FieldObject& object : old) {
        object->dispose();
    }
}

void MetagameState::onEntityRemoved(events::Event& event) {
    constexpr double DISPOSE_DELAY = 0.1;
    const FieldObject object = getField()->getObjectById(event.data().asObject<FarmBuilding>()->id);
    if (!object) {
        return;
    }
    getField()->removeObject(*object);
    if (_entitiesToDispose.empty()) {
        tween::Delayed::call(DISPOSE_DELAY, this, &MetagameState::disposeEntities);
    }
    _entitiesToDispose.push_back(object);
}

void MetagameState::disposeEntities() {
    for (const FieldObject& object : std::exchange(_entitiesToDispose, {})) {
        object->dispose();
    }
}

void MetagameState::addGlowHandler(events::Event& event) {
    glowHideBuilding();
    _glowed = event.data().asObject<farm::BuilderObjectBase>();
    _glowed->glowShow();
}

void MetagameState::glowHideBuilding() {
    if (const FieldObject glowed = std::exchange(_glowed, nullptr)) {
        glowed->glowHide();
    }
}

}  // namespace game::screens
