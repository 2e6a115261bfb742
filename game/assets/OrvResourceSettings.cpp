#include "game/assets/OrvResourceSettings.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/records/rules/ResourceConfig.hpp"

namespace Quillmere {

namespace {
std::string TextOr(std::string_view key, std::string_view otherwise = {})
{
    return DeviceSettings().Text(key).value_or(std::string(otherwise));
}

void Keep(std::string_view key, std::variant<int, float, std::string> value)
{
    DeviceSettings().Set(key, std::move(value));
    DeviceSettings().Flush();
}

std::string ConfigText()
{
    constexpr std::uint64_t mostBytes = 1 << 16;
    const std::string gamePath = OrvResourceSettings::GamePath();
    if (gamePath.empty())
        return {};
    try {
        const auto file = GameFolder::FindResourceConfig(gamePath);
        return file ? ReadText(*file, mostBytes) : std::string();
    } catch (const Errors::InputOutput&) {
        return {};
    } catch (const Errors::AccessDenied&) {
        return {};
    }
}

struct KeptConfig {
    ResourceConfig config = ResourceConfig::Parse(ConfigText());
};
constinit ProcessWide<KeptConfig> _config;
} // namespace

std::string OrvResourceSettings::GamePath()
{
    return TextOr(OriginalGamePathKey);
}

void OrvResourceSettings::SetGamePath(std::string_view path)
{
    Keep(OriginalGamePathKey, std::string(path));
}

bool OrvResourceSettings::OverrideEnabled()
{
    return DeviceSettings().Int(EnableOverridesKey) == 1;
}

void OrvResourceSettings::SetOverrideEnabled(bool isEnabled)
{
    Keep(EnableOverridesKey, isEnabled ? 1 : 0);
}

std::string OrvResourceSettings::OverridePath()
{
    return TextOr(OverridesDirectoryKey);
}

void OrvResourceSettings::SetOverridePath(std::string_view path)
{
    Keep(OverridesDirectoryKey, std::string(path));
}

std::string OrvResourceSettings::Language()
{
    return TextOr(LanguageKey, "en");
}

void OrvResourceSettings::SetLanguage(std::string_view language)
{
    Keep(LanguageKey, std::string(language));
}

void OrvResourceSettings::SetForNextStart(const Folders& folders)
{
    PreferenceStore& settings = DeviceSettings();
    if (folders == Folders{GamePath(), OverrideEnabled(), OverridePath()}) {
        settings.Delete(PendingKey);
    } else {
        settings.Set(PendingGamePathKey, folders.GamePath);
        settings.Set(PendingEnableOverridesKey, folders.OverrideEnabled ? 1 : 0);
        settings.Set(PendingOverridesDirectoryKey, folders.OverridePath);
        settings.Set(PendingKey, 1);
    }
    settings.Flush();
}

OrvResourceSettings::Folders OrvResourceSettings::NextStart()
{
    if (DeviceSettings().Int(PendingKey) != 1)
        return {GamePath(), OverrideEnabled(), OverridePath()};
    return {TextOr(PendingGamePathKey), DeviceSettings().Int(PendingEnableOverridesKey) == 1,
            TextOr(PendingOverridesDirectoryKey)};
}

void OrvResourceSettings::ApplyPending()
{
    PreferenceStore& settings = DeviceSettings();
    if (settings.Int(PendingKey) != 1)
        return;
    const Folders folders = NextStart();
    settings.Set(OriginalGamePathKey, folders.GamePath);
    settings.Set(EnableOverridesKey, folders.OverrideEnabled ? 1 : 0);
    settings.Set(OverridesDirectoryKey, folders.OverridePath);
    settings.Delete(PendingKey);
    settings.Flush();
}

const ResourceConfig& OrvResourceSettings::Config()
{
    return _config->config;
}

} // namespace Quillmere
