#pragma once

#include "engine/base/Json.hpp"
#include "engine/base/Stream.hpp"

#include <map>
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
    /// Writes what was changed here into the file, where another program may have changed more. When that fails it is
    /// said, and tried again the next time.
    void Flush();

private:
    void Load();

    Path _file;
    Json _values = Json::Object();
    std::map<std::string, std::optional<Json>, std::less<>> _changes; // since the last flush; none: deleted
    bool _hasFailed = false;
};

/// The settings of this device, for the whole process. In memory only, until the program opens its file:
///
///     DeviceSettings() = PreferenceStore(folders.settings / "options.json");
PreferenceStore& DeviceSettings();

} // namespace Quillmere
