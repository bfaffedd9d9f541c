#pragma once

#include <functional>
#include <string>

#include "platform/base/Value.h"
#include "player/offline/ILocalProcessor.h"

namespace game::stand_in {

class ServerPlayer;

/// What each device has of the player, as far as the server can know. An upload holds the whole record, but it counts
/// only for what the device has changed since they last agreed: the rest may have been changed by another device.
///
/// So the server keeps that common state, and gives it a number, which the device keeps in its record. A device may
/// have several states: an earlier one while a reply is under way, and for good if that is lost. The next upload tells.
/// They are saved in one step with the player's record.
class Agreements : public Object, public player::ILocalProcessor {
public:
    explicit Agreements(ServerPlayer& player);

    /// The player's record after an upload. Where nobody knows what the device has changed, one of the two goes on as
    /// it is.
    Value merged(const Value& upload) const;
    /// Runs the answer of any command, and notes what the device has after it. Adds the number of a new state to the
    /// response. `isByBoth`: the device makes the same change by itself, at the latest when the reply is lost.
    Value follow(const std::string& command, const Value& params, bool isByBoth, const std::function<Value()>& answer);

    void processorFlush(bool immediately) override;
    void reset() override { _saved = {}; }

private:
    static constexpr const char* STORE_KEY = "agreements";

    ValueList& statesOfDevice();
    void agreeOn(const Value& record, Value reply);
    const Value& numberIn(const Value& upload) const;
    bool isStranger(const Value& upload) const;
    Value findState(const Value& number) const;
    void addDifferences(const Value& upload, Value diff) const;
    void noteUpload(const Value& upload, Value response);

    ServerPlayer& _player;
    Value _saved;  ///< the "last" number, and "devices": for each its states, {"number", "record"}, the latest last
    bool _hasChanged = false;
};

}  // namespace game::stand_in
