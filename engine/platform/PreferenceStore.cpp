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
    std::error_code unknown; // then reading it says why
    if (_file.empty() || (!std::filesystem::exists(_file, unknown) && !unknown))
        return;
    try {
        Load();
    } catch (const Error& error) {
        const Path failed = _file.string() + ".failed";
        std::error_code ignored; // then the next flush replaces it
        std::filesystem::rename(_file, failed, ignored);
        Log("").Write(LogLevel::Warning,
                      fmt::format("The settings can't be read, play goes on without them: {}", error.what()));
    }
}

void PreferenceStore::Load()
{
    Json values = Json::Parse(ReadText(_file, MostBytes));
    values.Members(); // throws when it is no object
    _values = std::move(values);
}

std::optional<int> PreferenceStore::Int(std::string_view key) const
{
    const Json* const value = _values.Find(key);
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

void PreferenceStore::Set(std::string_view key, std::variant<int, float, std::string> value)
{
    Json written = std::visit([](auto& plain) { return Json(std::move(plain)); }, value);
    if (const Json* const old = _values.Find(key); old && *old == written)
        return;
    _values.Set(key, std::move(written));
    _hasChanged = true;
}

void PreferenceStore::Delete(std::string_view key)
{
    if (std::erase_if(_values.Members(), [&](const Json::Member& member) { return member.Name == key; }) > 0)
        _hasChanged = true;
}

void PreferenceStore::Flush()
{
    if (!_hasChanged || _file.empty())
        return;
    try {
        MakePrivateFolder(_file.parent_path());
        WriteFile(_file, _values.Write() + "\n");
        _hasChanged = false;
    } catch (const Error& error) {
        Log("").Write(LogLevel::Warning, fmt::format("The settings can't be kept: {}", error.what()));
    }
}

PreferenceStore& DeviceSettings()
{
    static constinit ProcessWide<PreferenceStore> store;
    return *store;
}

} // namespace Quillmere
