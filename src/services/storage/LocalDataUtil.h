#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Object.h"
#include "platform/base/Value.h"
#include "platform/engine/Work.h"
#include "services/storage/SavedFiles.h"

namespace game::services {

/// A stored reply: a digest followed by the JSON text.
struct LocalResponseData {
    std::string hash;
    std::string json;

    /// Whether the text matches its digest.
    bool isIntact() const;
};

/// The store of replies: those that the game has saved on the device, and the read-only copies that came with it. A
/// start without a connection runs on them. They are known by the names of their commands. Only their owner can read
/// the saved files, because the login's reply holds the session token.
class LocalDataUtil : public Object {
public:
    enum class Copy { Saved, Embedded };

    /// The environment of the build, such as "qa". It is part of the saved files' names: set it once, before any is
    /// accessed.
    std::string mode;

    std::optional<LocalResponseData> readResponse(std::string_view commandName, Copy copy) const;

    /// The whole reply, without verifying its digest; null if there is none.
    Value forceGetResponse(std::string_view commandName, Copy copy) const;

    /// The saved copy, or the embedded one where none was saved. A saved copy that is damaged or can't be read is kept
    /// as NAME.damaged and replaced by its backup; without an intact backup the result is null.
    /// A copy without a map or list under the required key counts as damaged.
    Value getSavedResponse(std::string_view commandName, std::string_view requiredKey = {}) const;

    /// If the write fails, the previous copy is kept, and the next write tries again.
    void updateSavedResponse(std::string_view commandName, const Value& response);

    /// Saves all updates that the function makes in one step, on another thread. Reads wait for that thread.
    void writeTogether(const std::function<void()>& updates);
    /// Returns when all updates are on the disk.
    void finishWriting() const;

    /// Whether the saved copy can't be read, as after a run as another user, nor its backup stand in for it. A game
    /// that goes on without it would win and lose things that don't fit to it.
    bool isWithoutAccess(std::string_view commandName) const;

    /// Deletes all saved copies.
    void resetCache() const;

    static std::string calcKey(std::string_view json);

    /// Called after each write that has failed, unless FullDiskManager has told of it.
    Delegate<void()> onWriteFailed;

private:
    struct WriteResult {
        std::vector<SavedFiles::File> unsaved;  // empty unless the write has failed
        std::exception_ptr failure;
    };

    std::string fileName(std::string_view commandName) const;
    const Ref<SavedFiles>& savedFiles() const;
    std::optional<LocalResponseData> readSaved(std::string_view commandName, std::string_view suffix = {}) const;
    void startWriting();

    std::vector<SavedFiles::File> _updates;  // JSON texts that are not handed to the writing thread yet
    bool _isCollecting = false;
    mutable Ref<SavedFiles> _files;  // the writing thread's alone until finishWriting()
    mutable engine::Work<WriteResult> _writing;
    mutable std::vector<SavedFiles::File> _unsaved;  // whole files, for the next write
    mutable bool _isRecovered = false;
};

}  // namespace game::services
