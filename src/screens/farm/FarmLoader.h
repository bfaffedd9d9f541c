#pragma once

#include <optional>
#include <string>

#include "flow/GameState.h"

namespace game::screens {

/// Fetches the player's farm for the farm's state, from the server or the device. Where the device and the server have
/// different farms, while the state loads or while it runs, it lets the player choose one.
class FarmLoader : public Object {
public:
    explicit FarmLoader(flow::GameState& state) : _state(state), _reload(state.data().reload) {}
    /// Replies and choices that come afterwards are ignored.
    void dispose() override;

    /// Ends with COMPLETE_LOAD_SERVER_DATA on the state, or cancels the state's load.
    void load() { loadBuilder({}); }
    /// Uploads what is waiting, and from now on reacts to the conflicts of all uploads.
    void keepInStep();

private:
    void loadBuilder(const std::optional<std::string>& apply);
    void onBuilderLoaded(const Value& reply);
    void onSelectProgressMobile() { loadBuilder("mobile"); }
    void onSelectProgressSocial() { loadBuilder("social"); }
    void onSynced(const Value& reply);

    void onConflict(events::Event& event) { checkForNeedSync(event.data()); }
    bool checkForNeedSync(const Value& reply);
    void askWhichFarm(const Value& reply, const Value& thisFarm, const Value& cloudFarm, Delegate<void()> onThis,
                      Delegate<void()> onCloud);
    void onLocalProgress();
    void onServerProgress() { reloadStateWServerProgress({}); }
    void reloadStateWServerProgress(const Value& reply);
    void cancel();

    flow::GameState& _state;
    /// The farm has to come from the server, whatever the device holds.
    bool _reload;
    int _failedUploads = 0;
    bool _isDisposed = false;
    Hold _hearingConflicts;
    Hold _waitScreen;
};

}  // namespace game::screens
