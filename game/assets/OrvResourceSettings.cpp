/*
 * Keeps the folders of the old game and of the overrides, and the language, in the device's
 * settings. Paths go in through Written and come out through PathOf, so that names which aren't
 * valid UTF-8 survive. A borrowed game path lives in memory only and takes precedence in GamePath.
 * Folders chosen for the next start wait under keys of their own until ApplyPending copies them
 * over the current ones.
 */
#include "game/assets/OrvResourceSettings.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/records/rules/ResourceConfig.hpp"

namespace Quillmere {

namespace {
std::string TextOr(std::string_view key, std::string_view otherwise = {})
{
    return DeviceSettings().Text(key).value_or(std::string(otherwise));
}

// Paths on old disks may be no valid UTF-8, which the settings can't hold. Each byte is then written as a character.
constexpr std::string_view InBytes = "bytes:";

std::string Written(std::string_view path)
{
    // Decoding and encoding again gives the same bytes only for valid UTF-8. A lone byte 0xE9
    // fails this and is written as "bytes:é", which PathOf turns back into that one byte.
    if (Utf8(CodePoints(path)) == path)
        return std::string(path);
    std::string written(InBytes);
    for (const char byte : path)
        AppendUtf8(written, static_cast<unsigned char>(byte));
    return written;
}

std::string PathOf(std::string_view key)
{
    const std::string written = TextOr(key);
    if (!written.starts_with(InBytes))
        return written;
    std::string path;
    for (const char32_t byte : CodePoints(std::string_view(written).substr(InBytes.size())))
        path += static_cast<char>(byte);
    return path;
}

// False when the settings can't be flushed.
bool StoreSetting(std::string_view key, std::variant<int, float, std::string> value)
{
    DeviceSettings().Set(key, std::move(value));
    return DeviceSettings().Flush();
}

std::string ConfigText()
{
    constexpr std::uint64_t mostBytes = 1 << 16;
    const std::string gamePath = OrvResourceSettings::GamePath();
    if (gamePath.empty())
        return {};
    try {
        const auto file = GameFolder::FindResourceConfig(gamePath);
        // No game path, no such file, or one that can't be read all give an empty text, so the
        // config is still parsed. Other errors pass through.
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
constinit ProcessWide<std::string> _borrowed; // a copy for this run only

std::string OwnGamePath()
{
    return PathOf(OrvResourceSettings::OriginalGamePathKey);
}
} // namespace

std::string OrvResourceSettings::GamePath()
{
    return _borrowed->empty() ? OwnGamePath() : *_borrowed;
}

bool OrvResourceSettings::SetGamePath(std::string_view path)
{
    // Otherwise GamePath would go on returning the borrowed path instead of the new one.
    _borrowed->clear();
    return StoreSetting(OriginalGamePathKey, Written(path));
}

void OrvResourceSettings::BorrowGamePath(std::string_view path)
{
    // With no path stored yet, this one is stored for good. Otherwise the stored one stays
    // untouched beneath the borrowed one.
    if (OwnGamePath().empty())
        SetGamePath(path);
    else
        *_borrowed = path;
}

void OrvResourceSettings::ForgetGamePath()
{
    // Takes away one layer at a time: while a path is borrowed, only that is dropped and the
    // stored one counts again.
    if (_borrowed->empty())
        SetGamePath("");
    else
        _borrowed->clear();
}

bool OrvResourceSettings::OverrideEnabled()
{
    // Only 1 means on; a missing setting is off.
    return DeviceSettings().Int(EnableOverridesKey) == 1;
}

void OrvResourceSettings::SetOverrideEnabled(bool isEnabled)
{
    StoreSetting(EnableOverridesKey, isEnabled ? 1 : 0);
}

std::string OrvResourceSettings::OverridePath()
{
    return PathOf(OverridesDirectoryKey);
}

void OrvResourceSettings::SetOverridePath(std::string_view path)
{
    StoreSetting(OverridesDirectoryKey, Written(path));
}

std::string OrvResourceSettings::Language()
{
    return TextOr(LanguageKey, "en");
}

void OrvResourceSettings::SetLanguage(std::string_view language)
{
    StoreSetting(LanguageKey, std::string(language));
}

void OrvResourceSettings::SetForNextStart(const Folders& folders)
{
    PreferenceStore& settings = DeviceSettings();
    // Choosing the current folders again cancels a waiting change. The comparison uses the stored
    // game path, since a borrowed one isn't kept for the next start.
    if (folders == Folders{OwnGamePath(), OverrideEnabled(), OverridePath()}) {
        settings.Delete(PendingKey);
    } else {
        settings.Set(PendingGamePathKey, Written(folders.GamePath));
        settings.Set(PendingEnableOverridesKey, folders.OverrideEnabled ? 1 : 0);
        settings.Set(PendingOverridesDirectoryKey, Written(folders.OverridePath));
        // This key makes the three others count: unless it is 1, NextStart and ApplyPending ignore
        // them.
        settings.Set(PendingKey, 1);
    }
    settings.Flush();
}

OrvResourceSettings::Folders OrvResourceSettings::NextStart()
{
    if (DeviceSettings().Int(PendingKey) != 1)
        return {OwnGamePath(), OverrideEnabled(), OverridePath()};
    return {PathOf(PendingGamePathKey), DeviceSettings().Int(PendingEnableOverridesKey) == 1,
            PathOf(PendingOverridesDirectoryKey)};
}

void OrvResourceSettings::ApplyPending()
{
    PreferenceStore& settings = DeviceSettings();
    if (settings.Int(PendingKey) != 1)
        return;
    // Must be read before PendingKey is deleted, since without that key NextStart returns the
    // current folders.
    const Folders folders = NextStart();
    settings.Set(OriginalGamePathKey, Written(folders.GamePath));
    settings.Set(EnableOverridesKey, folders.OverrideEnabled ? 1 : 0);
    settings.Set(OverridesDirectoryKey, Written(folders.OverridePath));
    settings.Delete(PendingKey);
    settings.Flush();
}

const ResourceConfig& OrvResourceSettings::Config()
{
    // Parsed when KeptConfig is constructed, from the game path of that moment. The setters here
    // don't parse it again.
    return _config->config;
}

} // namespace Quillmere
