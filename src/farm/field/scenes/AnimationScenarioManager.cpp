/*
 * Moves scenes from a waiting queue to a list of active ones and takes them out again when they
 * end. Even a scene that starts at once goes through the queue, because startScanario() takes it
 * from there. Both ways out, abortScenario() and removeFromQueue(), finish in goOn(), which starts
 * the next scene or reports that none is left. As a scene can end inside its own start, these
 * calls may nest, so the lists are brought up to date before a scene is called.
 */
#include "farm/field/scenes/AnimationScenarioManager.h"

#include <stdexcept>

#include "farm/field/scenes/speech/speechChain.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"

namespace game::farm {

void AnimationScenarioManager::construct() {
    _hearingSpeeches = player::M3Repository::getInstance().eventDispatcher().listen(
        player::UIEvent::SPEECH_TRIGGERED, {this, &AnimationScenarioManager::onSpeech});
}

void AnimationScenarioManager::dispose() {
    // Set first, because scenes may call back while they are aborted below: add() and
    // startScanario() then do nothing, and abortScenario() doesn't throw for a scene that is no
    // longer listed.
    _isDisposed = true;
    _hearingSpeeches.release();
    _scenariosQueue.clear();
    for (const Ref<AnimationScenarioBase>& scene : std::exchange(_scenariosActive, {})) {
        if (!scene->aborted()) {  // the scene that it is a part of may have aborted it
            scene->abort();
        }
    }
    _speechLock.unlock();
}

void AnimationScenarioManager::onSpeech(events::Event& event) {
    queueSpeech(*this, event.data().asObject<player::ScenarioData>());
}

void AnimationScenarioManager::add(const Ref<AnimationScenarioBase>& scene, bool autoStart) {
    if (_isDisposed) {
        return;
    }
    _scenariosQueue.push_back(scene);
    scene->_state = &_state;
    if (autoStart) {
        startScanario(scene);
    }
}

void AnimationScenarioManager::startScanario() {
    if (_scenariosQueue.empty()) {
        Cc::logch(CHANNEL, "scanario queue is empty");
    } else if (!_scenariosActive.empty()) {
        Cc::logch(CHANNEL, "active scanario list is not empty");
    } else {
        // The reference is copied, because the call erases the queue's front element and would
        // otherwise be left with a dangling parameter.
        startScanario(Ref(_scenariosQueue.front()));
    }
}

void AnimationScenarioManager::startScanario(const Ref<AnimationScenarioBase>& scene) {
    if (_isDisposed) {
        return;
    }
    if (std::erase(_scenariosQueue, scene) == 0) {
        throw std::logic_error("Animation scenaro NOT added before");
    }
    // The scene must be listed before it starts: if it ends inside tryStart(), abortScenario()
    // looks for it here and throws if it is missing.
    _scenariosActive.push_back(scene);
    scene->tryStart();
}

void AnimationScenarioManager::abortScenario(AnimationScenarioBase& scene) {
    // The lists may hold the last references, so this one keeps the scene alive until its abort()
    // has returned.
    const Ref<AnimationScenarioBase> keptAlive = refTo(&scene);
    if (std::erase(_scenariosActive, keptAlive) == 0 && !_isDisposed) {
        throw std::logic_error("Animation scenaro be removed");
    }
    scene.abort();
    goOn();
}

void AnimationScenarioManager::removeFromQueue(AnimationScenarioBase& scene) {
    const Ref<AnimationScenarioBase> keptAlive = refTo(&scene);
    std::erase(_scenariosQueue, keptAlive);
    std::erase(_scenariosActive, keptAlive);  // it may only be waiting for its delayed start
    scene.abort();
    goOn();
}

/// Starts the next scene, after one has ended or was withdrawn.
void AnimationScenarioManager::goOn() {
    // A queued scene waits for all active ones. With X and Y active and A queued, the end of X
    // starts nothing, and the end of Y starts A.
    if (!_scenariosQueue.empty() && _scenariosActive.empty()) {
        startScanario();
    }
    dispatchIfEmptyScenario();
}

void AnimationScenarioManager::dispatchIfEmptyScenario() const {
    if (isEmptyScenario() && !_isDisposed) {
        player::M3Repository::getInstance().eventDispatcher().dispatchEvent(
            player::UIEvent(player::UIEvent::EMPTY_SCENARIO));
    }
}

}  // namespace game::farm
