// The table behind the test EveryDialog and the benchmark dialog-open. Each feature has its rows in FEATURERows.cpp.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "shell/dialogs/DialogKey.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

/// A dialog's id with its sample parameters. These are made anew for each opening, in the current language.
struct DialogSample {
    template <class Params>
    DialogSample(shell::DialogKey<Params> key, std::type_identity_t<std::function<Ref<Params>()>> makeParams = {})
        : id(key.id), params([makeParams]() -> Ref<Object> { return makeParams ? makeParams() : nullptr; }) {}

    std::string id;
    std::function<Ref<Object>()> params;
};

struct DialogRow {
    DialogSample sample;
    /// Tells apart several rows of one dialog: a word that becomes part of the test's name.
    std::string variant = {};
    /// The button that closes it; empty for a dialog that the player can't close.
    std::string closeButton = "PopupCanvas.ButtonClose";
    bool closesOnBack = false;
    /// It goes after a moment, whatever the player does.
    bool closesByItself = false;
    /// It closes when its rewards have flown, and turning the window cuts their flight short.
    bool closesWhenTurned = false;
    /// The game's table lacks the dialog, so `prepare` registers it.
    bool isUnregistered = false;
    /// How long its content takes to appear, once it has opened.
    double secondsToSettle = 0.3;
    /// Brings the player into the state that the dialog needs, before each opening.
    std::function<void(EmptyGame&)> prepare = {};

    std::string name() const { return sample.id + (variant.empty() ? "" : "_" + variant); }
};

/// Adds rows to the table when the program starts.
struct DialogRows {
    DialogRows(std::initializer_list<DialogRow> rows) { all().insert(all().end(), rows); }

    static std::vector<DialogRow>& all() {
        static std::vector<DialogRow> rows;
        return rows;
    }
};

}  // namespace game::test
