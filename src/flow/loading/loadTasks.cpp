/*
 * Does the loading work between the framing tasks: libraries, server data, the board's graphics
 * and comics. needLoad() is asked while the chain is built, loadInternal() runs when the task's
 * turn comes, and the chain moves on only after a complete event. Tasks with a resource loader
 * share waitFor(). The board's tasks depend on their order: LoadStoneAssets takes the factory from
 * the library that LoadEffectsAtlasCore loads, and WarmUpArmaturePool fills the pool inside the
 * StoneAssets made there.
 */
#include "flow/loading/loadTasks.h"

#include <fmt/format.h>

#include <set>

#include "assets/CoreLoader.h"
#include "assets/ResourcesConfig.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/checkGraphics.h"
#include "board_view/graphics/StoneAssets.h"
#include "flow/FriendFaces.h"
#include "flow/InitScenario.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInitialization.h"
#include "player/dialogs/ComixDialogParams.h"
#include "services/logs/TimeMeter.h"
#include "services/storage/LocalData.h"
#include "services/text/ErrorT.h"
#include "shell/IPreloader.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/DialogEvent.h"

namespace game::flow {

using assets::CoreLoader;
using board_view::StoneAssets;
using events::Event;
using match3::ComixDialogData;

namespace {

constexpr const char* BOARD_LIBRARY = "GFX";
constexpr const char* WARM_UP_METER = "WarmUp armatures";

/// The comics that LevelEndShowComix has shown in this run.
struct SeenComixes : Object {
    // These are views, not copies, so the inserted text has to outlive the set. That is why
    // LevelEndShowComix inserts the key of the comic it found, and not the string from the level
    // result.
    std::set<std::string_view> keys;
};

/// A downloaded copy is given up, so that the next start takes the packed one. Where that fails, every start would.
void onUnusableGraphics(std::string reason, const std::string& place) {
    const std::string path = CoreLoader::getInstance()->getLibraryUrl(BOARD_LIBRARY);
    assets::LocalResourceManager& downloads = assets::ResourcesConfig::getInstance().localResources;
    if (downloads.hasFile(path)) {
        downloads.removeFile(path);
    } else {
        // With no download to remove, the packed copy is the bad one, and the mark is added to the
        // reason to tell the two cases apart.
        reason = fmt::format("{}. {}", reason, services::ErrorT::DAMAGED_MARK);
    }
    shell::Repository::getInstance()->errorGame(reason, place);
}

}  // namespace

void ResourceTask::waitFor(const Ref<assets::CoreResourceLoader>& loader, const char* analyticsEvent) {
    // Such a loader can't be relied on to send another COMPLETE, so waiting could stop the chain.
    // This way out doesn't use analyticsEvent.
    if (!loader || loader->isFinished()) {
        dispatchCompleteEvent();
        return;
    }
    // The handlers capture the loader itself and not its Ref, so they don't become owners of it.
    on(*loader, Event::PROGRESS, [this, &loader = *loader] {
        // Tells the preloader that the load is still moving.
        shell::IPreloader::getInstance()->reserStateStackTimer();
        dispatchProgressEvent(loader.getProgress());
    });
    on(*loader, Event::COMPLETE, [this, &loader = *loader, analyticsEvent] {
        if (loader.isFinished()) {  // an earlier listener may have queued more libraries
            completeStep(analyticsEvent);
        }
    });
    // Started last, so that events sent from within start() already reach the handlers.
    loader->start();
}

bool LoadLanguage::needLoad() const {
    return CoreLoader::getInstance()->isNeedLoadLanguage();
}

void LoadLanguage::loadInternal() {
    // The work is queued before waitFor() looks at the loader. The other way round, an idle loader
    // could count as finished and end the task at once.
    CoreLoader::getInstance()->loadLanguage();
    waitFor(CoreLoader::getInstance()->loader(), "PreloaderTaskLoadLanguage");
}

bool LoadScenario::needLoad() const {
    return !context::AppContext::get<InitScenario>().completed();
}

void LoadScenario::loadInternal() {
    on(context::AppContext::get<InitScenario>(), Event::COMPLETE,
       [this] { completeStep("PreloaderTaskLoadScenario"); });
}

bool LoadAdditionalData::needLoad() const {
    return !CoreLoader::getInstance()->commonCoreReady();
}

void LoadAdditionalData::loadInternal() {
    CoreLoader::getInstance()->loadCommonData();
    waitFor(CoreLoader::getInstance()->loader(), "PreloaderTaskLoadAddData");
}

void LoadServerData::loadInternal() {
    // Listens first, as the state may have its data at hand and answer during the call.
    on(state(), GameState::COMPLETE_LOAD_SERVER_DATA, [this] { completeStep("PreloaderTaskLoadServData"); });
    state().loadServerData();
}

void LoadLockStateAssets::loadInternal() {
    state().lockStateAssets();
    dispatchCompleteEvent();
}

// The board's graphics.

bool LoadEffectsAtlasCore::needLoad() const {
    const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(BOARD_LIBRARY);
    return !library || !library->isReallyReady();
}

void LoadEffectsAtlasCore::loadInternal() {
    const Ref<assets::CoreResourceLoader> loader = CoreLoader::getInstance()->loadFieldGfxCore();
    on(*loader, Event::COMPLETE, [] { Cc::logch("GFX", "---- LoadEffectAtlas::loadComplete -- COMPLETE"); });
    // A cancelled load is the state's affair: this handler doesn't complete the task, so it
    // doesn't move the chain on.
    on(*loader, Event::CANCEL, [this] { state().cancelLoadState(); });
    waitFor(loader, "PreloaderTaskLoadFieldCore");
}

bool LoadStoneAssets::needLoad() const {
    return !StoneAssets::getInstance();
}

void LoadStoneAssets::loadInternal() {
    try {
        const Ref<assets::AssetsLibrary> library = assets::AssetManager::getByName(BOARD_LIBRARY);
        // A library without a factory is treated like one that checkGraphics() rejects: both
        // throw, and the handler below deals with them in one place.
        if (!library || !library->getFactory()) {
            throw std::runtime_error("The board's graphics have no skeleton");
        }
        const auto stoneAssets = context::AppContext::current().add<StoneAssets>(
            library->getFactory(), shell::ApplicationConfig::getInstance().isMobileCanvas());
        board_view::checkGraphics(*stoneAssets->armatures());
    } catch (const std::exception& error) {
        // No complete event follows, so the chain stays on this task and the error has the last
        // word.
        onUnusableGraphics(error.what(), className());
        return;
    }
    completeStep("PreloaderTaskLoadStoneAssets");
}

bool WarmUpArmaturePool::needLoad() const {
    // When the chain is built, LoadStoneAssets may be in it but not have run yet. Missing
    // StoneAssets therefore count as a pool that still has to be filled.
    return !StoneAssets::getInstance() || !StoneAssets::getInstance()->armatures()->ready();
}

void WarmUpArmaturePool::loadInternal() {
    services::TimeMeter::start(WARM_UP_METER);
    // Even the first batch waits for a later call, so load() returns quickly.
    tween::Delayed::call(0, this, &WarmUpArmaturePool::warmUpNext);
}

void WarmUpArmaturePool::warmUpNext() {
    // The batch size trades loading time against smooth frames. If a pool of 100 gets 30 a call,
    // it reports 0.3, 0.6 and 0.9, and the fourth call finds it ready.
    constexpr int ARMATURES_PER_FRAME = 30;
    board_view::ArmaturePool& pool = *StoneAssets::getInstance()->armatures();
    pool.warmUpNext(ARMATURES_PER_FRAME);
    if (pool.ready()) {
        services::TimeMeter::end(WARM_UP_METER);
        // The pool holds the effects' armatures too, which the analytics count as a step of their own.
        player::CategoryInitialization::sendEvent("PreloaderTaskWarmUpStonesPool");
        completeStep("PreloaderTaskWarmUpEffectPool");
        return;
    }
    // The cast keeps the fraction, which a division of whole numbers would cut to 0 until the end.
    dispatchProgressEvent(static_cast<double>(pool.warmedUpCount()) / pool.totalCount());
    tween::Delayed::call(0, this, &WarmUpArmaturePool::warmUpNext);
}

void PrepareFriendStoneAssets::loadInternal() {
    FriendFaces::giveToBoard();
    dispatchCompleteEvent();
}

// Comics.

void ComixTask::showComix(const ComixDialogData& comic, const char* analyticsEvent) {
    // The task can complete in two ways: through the callback in the dialog's parameters, or
    // through completeIfGone, which checks after each CLOSE_DIALOG, and once right away, that the
    // dialog is neither open nor queued.
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    const auto params = make<player::ComixDialogParams>(
        comic, unlessDisposed([this, analyticsEvent] { completeStep(analyticsEvent); }));
    dialogs.createWindow(player::COMIX_DIALOG, params, {.force = true});
    // A dialog that is refused, or dropped as broken, never calls back.
    const auto completeIfGone = [this, &dialogs] {
        if (!dialogs.getWindow(player::COMIX_DIALOG.id) && !dialogs.windowInQueue(player::COMIX_DIALOG.id)) {
            // The delay lets the dialog's own callback go first, which also reports the analytics
            // event. The controller then disposes this task, and unlessDisposed() keeps the late
            // call from completing it again.
            tween::Delayed::call(0, unlessDisposed([this] { dispatchCompleteEvent(); }));
        }
    };
    on(player::M3Repository::getInstance().eventDispatcher(), shell::DialogEvent::CLOSE_DIALOG, completeIfGone);
    // Catches a dialog that was refused at once, for which no closing event need come.
    completeIfGone();
}

void LoadShowComix::loadInternal() {
    const ComixDialogData& comic = state().comixData();
    services::LocalData& localData = services::LocalData::getInstance();
    if (comic.key == ComixDialogData::NONE.key || localData.getInt(comic.key) == 1) {
        dispatchCompleteEvent();
        return;
    }
    // Marked before it is shown, so a comic that is interrupted or refused isn't offered again on
    // the next load.
    localData.setInt(comic.key, 1);
    showComix(comic, "PreloaderTaskShowComix");
}

bool LevelEndShowComix::needLoad() const {
    return !player::M3Repository::getInstance().levelResult.comixEndData.isNull();
}

void LevelEndShowComix::loadInternal() {
    const ComixDialogData& comic =
        ComixDialogData::findByKey(player::M3Repository::getInstance().levelResult.comixEndData.asString());
    // The order matters: NONE is sorted out before it can enter the set. insert() then asks and
    // marks in one step, as its second value is false for a key that is already there.
    if (comic.key == ComixDialogData::NONE.key ||
        !context::AppContext::getOrAdd<SeenComixes>().keys.insert(comic.key).second) {
        dispatchCompleteEvent();
        return;
    }
    showComix(comic, "PreloaderTaskShowComixEnd");
}

}  // namespace game::flow
