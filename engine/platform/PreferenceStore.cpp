/*
 * Keeps settings as one JSON object in memory, and notes each change by key until it is written.
 * The getters read `_values` alone; Set and Delete alter it at once and record the same in
 * `_changes`. Flush reads the file anew and lays the changes over it, so that what others wrote to
 * other keys meanwhile survives.
 */
#include "engine/platform/PreferenceStore.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/Folders.hpp"

namespace Quillmere {

constexpr std::uint64_t MostBytes = 16 << 20;

PreferenceStore::PreferenceStore(Path file) : _file(std::move(file))
{
    try {
        // Load assigns only at its end, so after a failure the store is still an empty object and
        // can be used.
        Load();
    } catch (const Error& error) {
        Log("").Write(LogLevel::Warning,
                      fmt::format("The settings can't be read, play goes on without them: {}", error.what()));
    }
}

void PreferenceStore::Load()
{
    std::error_code unknown; // if this fails, reading the file reports it
    // A file that is plainly missing is no error: the values stay as they are.
    if (_file.empty() || (!std::filesystem::exists(_file, unknown) && !unknown))
        return;
    Json values = Json::Parse(ReadText(_file, MostBytes));
    values.Members(); // throws when it is no object
    // Comes last: a file that can't be parsed, or holds no object, leaves the earlier values in
    // place.
    _values = std::move(values);
}

std::optional<int> PreferenceStore::Int(std::string_view key) const
{
    const Json* const value = _values.Find(key);
    // A number such as 3000000000 is an integer in JSON but too large for an int; it reads as
    // absent instead of being cut.
    if (!value || value->Is() != Json::Kind::Integer || !std::in_range<int>(value->AsInteger()))
        return {};
    return static_cast<int>(value->AsInteger());
}

std::optional<float> PreferenceStore::Float(std::string_view key) const
{
    const Json* const value = _values.Find(key);
    return value && value->Is() == Json::Kind::Float ? std::optional(static_cast<float>(value->AsNumber()))
                                                     : std::nullopt;
}

std::optional<std::string> PreferenceStore::Text(std::string_view key) const
{
    const Json* const value = _values.Find(key);
    return value && value->Is() == Json::Kind::String ? std::optional(value->AsString()) : std::nullopt;
}

static void Put(Json& values, std::string_view key, const std::optional<Json>& value)
{
    // None removes the key. In Flush the file may not hold it any more; then nothing happens.
    if (value)
        values.Set(key, *value);
    else
        std::erase_if(values.Members(), [&](const Json::Member& member) { return member.Name == key; });
}

void PreferenceStore::Set(std::string_view key, std::variant<int, float, std::string> value)
{
    if (const float* const number = std::get_if<float>(&value); number && !std::isfinite(*number))
        return; // JSON can't hold such a number
    Json written = std::visit([](auto& plain) { return Json(std::move(plain)); }, value);
    // An equal value records no change, so setting the same thing again doesn't make Flush write.
    if (const Json* const old = _values.Find(key); old && *old == written)
        return;
    _values.Set(key, written);
    // One entry for each key: the latest change replaces earlier ones, also a deletion.
    _changes.insert_or_assign(std::string(key), std::move(written));
}

void PreferenceStore::Delete(std::string_view key)
{
    if (!_values.Find(key))
        return;
    Put(_values, key, {});
    // The deletion must be remembered, as Flush loads the file, which may still hold the key.
    _changes.insert_or_assign(std::string(key), std::nullopt);
}

bool PreferenceStore::Flush()
{
    if (_changes.empty() || _file.empty())
        return true;
    try {
        MakePrivateFolder(_file.parent_path());
        bool isReadable = true;
        try {
            // Replaces `_values` by what the file holds now. If it is missing or unreadable, the
            // values in memory stay and are written whole.
            Load();
        } catch (const Error&) {
            isReadable = false;
        }
        for (const auto& [key, value] : _changes)
            Put(_values, key, value);
        const std::string text = _values.Write() + "\n";
        if (isReadable)
            WriteFile(_file, text);
        else
            ReplaceUnreadable(_file, text);
        // Reached only after the write; when anything above throws an Error, the changes wait for
        // the next flush.
        _changes.clear();
        _hasFailed = false;
        return true;
    } catch (const Error& error) {
        // Only the first of several failures in a row is logged; a success sets this back.
        if (!std::exchange(_hasFailed, true))
            Log("").Write(LogLevel::Warning, fmt::format("The settings can't be saved yet: {}", error.what()));
        return false;
    }
}

PreferenceStore& DeviceSettings()
{
    static constinit ProcessWide<PreferenceStore> store;
    return *store;
}

} // namespace Quillmere
