#pragma once

namespace game::dialogs {

/// Decides which templates the dialogs of a level and their friends' top use.
enum class LevelKind { Normal, Boss, Hard };

inline const char* nameForKind(LevelKind kind, const char* normal, const char* boss, const char* hard) {
    return kind == LevelKind::Boss ? boss : kind == LevelKind::Hard ? hard : normal;
}

}  // namespace game::dialogs
