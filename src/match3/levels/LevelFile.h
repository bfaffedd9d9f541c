#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game::match3 {

/// The file of one level: a hash of 32 digits, then its body in XML or JSON.
struct LevelFile {
    LevelFile() = delete;

    /// The file's name in its archive, for the levels of an A/B test group. It ends in ".xml" also where the body is
    /// JSON.
    static std::string name(int numberInArchive, int testGroup);
    /// Empty for the name of another file.
    static std::optional<int> numberInArchive(std::string_view name);

    /// The hash of the level's number in its archive, its body, and the salt shared by writer and reader.
    static std::string hash(int numberInArchive, std::string_view body, std::string_view salt);

    static std::string pack(int numberInArchive, std::string_view body, std::string_view salt) {
        return hash(numberInArchive, body, salt).append(body);
    }
    /// Empty for a text that is too short.
    static std::string_view body(std::string_view file) { return file.substr(std::min(HASH_LENGTH, file.size())); }
    static bool isUnchanged(int numberInArchive, std::string_view file, std::string_view salt) {
        return file.substr(0, HASH_LENGTH) == hash(numberInArchive, body(file), salt);
    }

private:
    static constexpr size_t HASH_LENGTH = 32;
};

}  // namespace game::match3
