/*
 * Keeps a list of the active mods in a file beside each save, and later compares it with the mods
 * that are active now. Write records id, version and modes, Read brings them back, and Compare
 * turns the differences into issues. Reading is lenient, unlike the writing side: a list that
 * can't be read comes back empty, and a bad entry is skipped, so Compare then has nothing to
 * report about it.
 */
#include "game/content/mods/SaveModList.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {

constexpr std::uint64_t LongestSidecar = 16 << 20;

// Missing and null both give empty text, which `ReadOne` then takes as a reason to drop the entry.
std::string TextOf(const Json& item, std::string_view name)
{
    const Json* const value = item.FindIgnoringCase(name);
    return value && value->Is() != Json::Kind::Null ? value->AsString() : "";
}

/// None for an entry without id or version, or with an unknown mode.
std::optional<SavedMod> ReadOne(const Json& item)
{
    if (item.Is() == Json::Kind::Null)
        return {};
    SavedMod mod{.Id = TextOf(item, "id"), .Version = TextOf(item, "version")};
    if (const Json* const modes = item.FindIgnoringCase("modes"); modes && modes->Is() != Json::Kind::Null) {
        for (const Json& name : modes->Items()) {
            // `ParseModMode` knows only small letters, so "Classic" has to be lowered first. One
            // unknown mode drops the whole entry, not just that mode.
            const auto mode = ParseModMode(Lower(name.AsString()));
            if (!mode)
                return {};
            mod.Modes.push_back(*mode);
        }
    }
    return mod.Id.empty() || mod.Version.empty() ? std::nullopt : std::optional(std::move(mod));
}

} // namespace

Path SaveModList::SidecarPath(const Path& save)
{
    // Works on a copy, as `replace_extension` changes the path itself. "GAME1.SAV" becomes
    // "GAME1.MODS.json".
    Path file = save;
    return file.replace_extension(".MODS.json");
}

void SaveModList::Write(const Path& save, const std::vector<InstalledMod>& active)
{
    Json document = Json::Object();
    // Set hands back the stored value, so filling `mods` fills the document.
    Json& mods = document.Set("mods", Json::Array());
    for (const InstalledMod& mod : active) {
        Json& item = mods.Items().emplace_back(Json::Object());
        item.Set("id", mod.Manifest.Id);
        item.Set("version", mod.Manifest.Version.ToText());
        Json& modes = item.Set("modes", Json::Array());
        for (const ModMode mode : mod.Manifest.Modes)
            modes.Items().emplace_back(NameOf(mode));
    }
    ReplaceFile(SidecarPath(save), document.Write());
}

std::vector<SavedMod> SaveModList::Read(const Path& save)
{
    try {
        const Json document = Json::Parse(ReadText(SidecarPath(save), LongestSidecar));
        const Json* const mods = document.FindIgnoringCase("mods");
        if (!mods || mods->Is() == Json::Kind::Null)
            return {};
        std::vector<SavedMod> all;
        for (const Json& item : mods->Items()) {
            if (auto mod = ReadOne(item))
                all.push_back(std::move(*mod));
        }
        return all;
    } catch (const Error&) {
        // No file, a damaged one and one without mods look the same to the caller: an empty list.
        return {};
    }
}

std::vector<SaveModIssue> SaveModList::Compare(const std::vector<SavedMod>& saved,
                                               const std::vector<InstalledMod>& active, ModMode mode)
{
    std::vector<SaveModIssue> issues;
    for (const SavedMod& mod : saved) {
        // A mod that doesn't support the current mode can't be active in it, so its absence says
        // nothing.
        if (std::ranges::find(mod.Modes, mode) == mod.Modes.end())
            continue;
        const auto now = std::ranges::find(active, mod.Id, [](const InstalledMod& one) { return one.Manifest.Id; });
        if (now == active.end()) {
            issues.push_back({.Id = mod.Id, .SavedVersion = mod.Version, .Kind = SaveModIssueKind::Missing});
            continue;
        }
        // Only a change of the major version counts: saved 1.4.0 against 1.9.2 is no issue,
        // against 2.0.0 it is. A saved version that can't be parsed raises none.
        const auto version = SemVersion::TryParse(mod.Version);
        if (version && version->Major != now->Manifest.Version.Major)
            issues.push_back({mod.Id, mod.Version, now->Manifest.Version.ToText(), SaveModIssueKind::MajorVersion});
    }
    return issues;
}

} // namespace Quillmere
