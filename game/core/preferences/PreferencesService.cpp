/*
 * Reads the player's preferences from a JSON file, keeps them in memory and writes changes back.
 * Current reads the file on first use, and EnsureLoaded replaces the fallback by the game's
 * defaults when the file gave nothing. Apply notes in _changes which values differ, and Save puts
 * those over what the file holds by then before it writes. _isUnreadable tells a file that failed
 * to be read from one that is missing or empty.
 */
#include "game/core/preferences/PreferencesService.hpp"

#include "engine/base/Files.hpp"
#include "engine/platform/Folders.hpp"
#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

namespace {
constexpr std::string_view DefaultsKey = "DEFAULT.DAT";
constexpr const char* PlayersId = "USER";
// Marks values that came from no file; EnsureLoaded looks for this id to decide whether to load
// the game's defaults.
constexpr const char* FallbackId = "FALLBACK";
constexpr std::uint64_t MostBytes = 1 << 20;

/// Replaces an unknown level by the default, because levels index tables.
template <class E>
void MakeKnown(E& level, E highest, E otherwise)
{
    // E{} is the level with value 0, so negative numbers are replaced as well as those above the
    // highest.
    if (level < E{} || level > highest)
        level = otherwise;
}

Preferences WithKnownLevels(Preferences preferences)
{
    const Preferences defaults;
    MakeKnown(preferences.StepSize, StepSize::Large, defaults.StepSize);
    MakeKnown(preferences.TurnSize, TurnSize::Large, defaults.TurnSize);
    MakeKnown(preferences.DetailLevel, DetailLevel::Maximum, defaults.DetailLevel);
    MakeKnown(preferences.TextSpeed, TextSpeed::Fast, defaults.TextSpeed);
    return preferences;
}
} // namespace

PreferencesService::~PreferencesService()
{
    if (HasChanges()) // tries again if the disk was full
        Save();
}

const Preferences& PreferencesService::Current() const
{
    // Reads once and keeps the result even when reading failed; only ReadAgain goes back to the
    // file.
    if (!_current)
        _current = ReadFile().value_or(Preferences{.Id = FallbackId});
    return *_current;
}

void PreferencesService::EnsureLoaded()
{
    // Stands before the check of _isLoaded, so that a later call can still take over a file that
    // couldn't be read at first.
    if (_isUnreadable && ReadAgain()) // the disk was away
        Changed.Raise();
    if (_isLoaded)
        return;
    if (Current().Id == FallbackId) {
        _current = GetDefaults();
        _current->Id = PlayersId;
    }
    _isLoaded = true;
    Changed.Raise();
}

std::optional<Preferences> PreferencesService::ReadFile() const
{
    // Cleared first, so a missing or empty file counts as readable and only an exception sets it
    // again.
    _isUnreadable = false;
    try {
        if (!std::filesystem::exists(_filePath))
            return {};
        const std::string text = ReadText(_filePath, MostBytes);
        // Empty text becomes a null document, so it takes the same way out as a file that holds
        // just null.
        const Json document = text.empty() ? Json() : Json::Parse(text);
        if (document.Is() == Json::Kind::Null) {
            _logger.LogWarning("Preferences file {Path} was empty/invalid; seeding from defaults.", _filePath);
            return {};
        }
        auto preferences = WithKnownLevels(FromJson<Preferences>(document));
        preferences.Id = PlayersId;
        _logger.LogInformation("Loaded preferences from {Path}.", _filePath);
        return preferences;
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to read preferences {Path}; seeding from defaults.",
                         _filePath);
        _isUnreadable = true;
        return {};
    }
}

bool PreferencesService::ReadAgain()
{
    const auto there = ReadFile();
    if (!there)
        return false;
    Json document = ToJson(*there);
    // The player's unsaved changes go over the file's values. If the file has a new TextSpeed and
    // _changes holds only DetailLevel, both survive.
    Merge(document, _changes);
    _current = FromJson<Preferences>(document);
    return true;
}

Preferences PreferencesService::GetDefaults()
{
    try {
        // A null result and an exception both end at the built-in defaults below.
        if (const auto defaults = _resources->Load<const Preferences>(std::string(DefaultsKey)))
            return WithKnownLevels(*defaults);
        _logger.LogError("Default preferences {Key} not found; using built-in defaults.", DefaultsKey);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to load default preferences {Key}; using built-in defaults.",
                         DefaultsKey);
    }
    return Preferences{.Id = "DEFAULT"};
}

void PreferencesService::Apply(const Preferences& working)
{
    // Taken before _current is overwritten, or there would be nothing left to compare with.
    const Json before = ToJson(Current());
    _current = working;
    _current->Id = PlayersId;
    for (const auto& [name, value] : ToJson(*_current).Members()) {
        // Adds to changes that an earlier failed save left behind; a newer value for the same name
        // replaces the older one.
        if (value != *before.Find(name))
            _changes.Set(name, value);
    }
    // Without changes, an unreadable file is left alone rather than replaced by values the player
    // didn't choose.
    if (HasChanges() || !_isUnreadable)
        Save();
    Changed.Raise();
}

void PreferencesService::Save()
{
    // If this fails, _current is written as it stands, and _isUnreadable then decides how the file
    // is replaced.
    ReadAgain();
    try {
        Json document = ToJson(*_current);
        // Goes in before the last member: a, b, c becomes a, b, Type, c. This needs at least one
        // member.
        document.Members().insert(document.Members().end() - 1, {"Type", static_cast<int>(Preferences::Type)});
        MakePrivateFolder(_filePath.parent_path());
        if (_isUnreadable)
            ReplaceUnreadable(_filePath, document.Write());
        else
            ReplaceFile(_filePath, document.Write());
        _isUnreadable = false;
        // Reached only when writing succeeded. After a failure the changes stay for the next Save
        // or the destructor.
        _changes = Json::Object();
        _logger.LogInformation("Saved preferences to {Path}.", _filePath);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to save preferences to {Path}.", _filePath);
    }
}

} // namespace Quillmere
