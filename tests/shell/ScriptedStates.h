/*
 * Replaces the state manager and its current state with plain fields. Tests set the fields to
 * choose what the state answers, and read `told`, `requests` and `restartsAfterSync` to see what
 * the code under test did.
 */
#pragma once

#include <string>
#include <vector>

#include "shell/states/IStateManager.h"
#include "shell/states/StateIds.h"

namespace game::test {

/// A state manager with one state, which is what the test says and notes what it is told.
struct ScriptedStates : shell::IStateManager {
    struct State : shell::IGameState {
        std::string_view stateName() const override { return name; }
        bool initialized() const override { return isInitialized; }
        bool active() const override { return isActive; }
        float getStateInactiveTimeout() const override { return inactiveTimeout; }
        bool inactiveStateHandler() override { return note("idle"); }
        void inactiveCancelStateHandler() override { note("back"); }
        bool onEscapeButtonClicked() override { return note("escape"); }

        // Returns true so that the callers which pass the result on report the event as handled.
        bool note(const char* what) {
            told.emplace_back(what);
            return true;
        }

        std::string name = shell::StateIds::MAP;
        bool isInitialized = true;
        bool isActive = true;
        float inactiveTimeout = -1;
        std::vector<std::string> told;
    };

    // Hands out a pointer that can be changed from a const method, which is why `state` is
    // mutable. The pointer is good as long as this manager lives.
    shell::IGameState* currentState() const override { return &state; }
    void manualStateRequest(std::string_view /*stateName*/, const shell::GameStateData& data) override {
        // Keeps the data alone; the requested state's name is dropped.
        requests.push_back(data);
    }
    void requestRestartStateAfterSync() override { ++restartsAfterSync; }

    int restartsAfterSync = 0;
    mutable State state;
    std::vector<shell::GameStateData> requests;
};

}  // namespace game::test
