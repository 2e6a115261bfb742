#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

/// The player's settings by key. Read once, then from memory, so it may be asked many times a frame.
class PreferenceStore {
public:
    /// Without a file it lives in memory only. A file that can't be read is kept beside it with the ending ".failed".
    explicit PreferenceStore(Path file = {});

    // A value of another kind reads as absent.
    std::optional<int> Int(std::string_view key) const;
    std::optional<float> Float(std::string_view key) const;
    std::optional<std::string> Text(std::string_view key) const;

    void Set(std::string_view key, std::variant<int, float, std::string> value);
    void Delete(std::string_view key);
    /// Writes the file if something has changed. When it can't be written, the log says so, and play goes on.
    void Flush();

private:
    void Load();

    Path _file;
    Json _values = Json::Object();
    bool _hasChanged = false;
};

/// The settings of this device, for the whole process. In memory only, until the program opens its file:
///
///     DeviceSettings() = PreferenceStore(folders.settings / "options.json");
PreferenceStore& DeviceSettings();

} // namespace Quillmere
