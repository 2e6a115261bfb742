#include "game/core/preferences/PreferencesService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/platform/Folders.hpp"
#include "game/assets/IResourceProviderService.hpp"

namespace Quillmere {

namespace {
constexpr std::string_view DefaultsKey = "DEFAULT.DAT";
constexpr const char* PlayersId = "USER";
constexpr const char* FallbackId = "FALLBACK";
constexpr std::uint64_t MostBytes = 1 << 20;

/// Replaces an unknown level by the default, because levels index tables.
template <class E>
void MakeKnown(E& level, E highest, E otherwise)
{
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
    if (_isRefused) // tries again if the disk was full
        Save();
}

const Preferences& PreferencesService::Current() const
{
    if (!_current)
        _current = ReadFile().value_or(Preferences{.Id = FallbackId});
    return *_current;
}

void PreferencesService::EnsureLoaded()
{
    if (_mayBeIntact) {
        if (auto players = ReadFile()) {
            _current = std::move(players);
            Changed.Raise();
        }
    }
    if (!_isLoaded)
        Load();
}

void PreferencesService::Load()
{
    if (Current().Id == FallbackId) {
        Preferences defaults = GetDefaults();
        defaults.Id = PlayersId;
        if (Current().Id == FallbackId) // the player has changed nothing meanwhile
            _current = std::move(defaults);
    }
    _isLoaded = true;
    Changed.Raise();
}

std::optional<Preferences> PreferencesService::ReadFile() const
{
    _mayBeIntact = true;
    try {
        const bool isThere = std::filesystem::exists(_filePath);
        _mayBeIntact = isThere && std::filesystem::file_size(_filePath) <= MostBytes;
        const std::string text = isThere ? ReadText(_filePath, MostBytes) : "";
        _mayBeIntact = false;
        if (!isThere)
            return {};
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
        if (!_mayBeIntact)
            SetAside(_filePath); // if this fails, the player's next change replaces the file
        return {};
    }
}

Preferences PreferencesService::GetDefaults()
{
    try {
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
    _current = working;
    _current->Id = PlayersId;
    Save();
    Changed.Raise();
}

void PreferencesService::Save()
{
    try {
        if (_mayBeIntact)
            throw Errors::InputOutput("It couldn't be read, and may hold the player's choices.");
        Json document = ToJson(*_current);
        document.Members().insert(document.Members().end() - 1, {"Type", static_cast<int>(Preferences::Type)});
        MakePrivateFolder(_filePath.parent_path());
        ReplaceFile(_filePath, document.Write());
        _isRefused = false;
        _logger.LogInformation("Saved preferences to {Path}.", _filePath);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Failed to save preferences to {Path}.", _filePath);
        _isRefused = !_mayBeIntact;
    }
}

} // namespace Quillmere
