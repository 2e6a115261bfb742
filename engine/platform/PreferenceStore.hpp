#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"

#include <map>
#include <optional>

namespace Quillmere {

/// The player's settings by key. Kept in memory, so they may be asked for many times a frame.
class PreferenceStore {
public:
    /// Without a file the settings live in memory only. One that can't be read stays until a change is written; then it
    /// is renamed to end in ".failed".
    explicit PreferenceStore(Path file = {});

    // A value of another kind reads as absent. Texts are UTF-8.
    std::optional<int> Int(std::string_view key) const;
    std::optional<float> Float(std::string_view key) const;
    std::optional<std::string> Text(std::string_view key) const;

    void Set(std::string_view key, std::variant<int, float, std::string> value);
    void Delete(std::string_view key);
    /// Writes the changes into the file. When that fails it logs so, gives false, and the next flush tries again.
    bool Flush();

private:
    void Load();

    Path _file;
    Json _values = Json::Object();
    std::map<std::string, std::optional<Json>, std::less<>> _changes; // none for a deleted key
    bool _hasFailed = false;
};

/// The settings of this device, for the whole process. In memory only, until the program opens its file:
///
///     DeviceSettings() = PreferenceStore(folders.settings / "options.json");
PreferenceStore& DeviceSettings();

} // namespace Quillmere
