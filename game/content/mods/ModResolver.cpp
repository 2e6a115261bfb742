/*
 * Works out which installed mods take part in a run, and in what order. Second copies are dropped
 * first, the rest are put in the player's order, and each mod is then judged alone by mode, by the
 * player's choice and by game version. After that the active mods are judged against each other,
 * and one is removed at a time until no dependency is unmet and no conflict remains. Languages are
 * set aside before most of these checks. Reasons are collected as problems on the way, though a
 * mod that is switched off or doesn't support the mode is left out without one.
 */
#include "game/content/mods/ModResolver.hpp"

#include <map>

namespace Quillmere {

namespace {

// The result points into `mods`, so it is good only until that list changes.
const InstalledMod* Find(const std::vector<InstalledMod>& mods, std::string_view id)
{
    const auto found = std::ranges::find(mods, id, [](const InstalledMod& mod) { return mod.Manifest.Id; });
    return found == mods.end() ? nullptr : &*found;
}

/// Removes second copies of mods. The one in the folder named after its id stays.
std::vector<InstalledMod> Once(std::vector<InstalledMod> installed, std::vector<ModProblem>& problems)
{
    // Copies in a folder named after their id move to the front, and as the loop keeps the first
    // copy it meets, they win. Stable, so that otherwise the first in the given order wins.
    std::ranges::stable_partition(installed, &InstalledMod::IsNamedAfterItsId);
    std::vector<InstalledMod> kept;
    for (InstalledMod& mod : installed) {
        const InstalledMod* const other = Find(kept, mod.Manifest.Id);
        if (!other) {
            kept.push_back(std::move(mod));
            continue;
        }
        const std::string ignored = mod.Folder.filename().string();
        problems.push_back({mod.Manifest.Id, ModProblemKind::Conflict,
                            fmt::format("installed twice; '{}' is ignored in favour of '{}'", ignored,
                                        other->Folder.filename().string()),
                            ignored});
    }
    return kept;
}

/// New mods come first, then the others in the player's order. `enabled` gets the player's choices.
std::vector<InstalledMod> Ordered(const std::vector<InstalledMod>& mods, const std::vector<ModStateEntry>& state,
                                  std::map<std::string, bool>& enabled)
{
    std::vector<InstalledMod> known, all;
    for (const ModStateEntry& entry : state) {
        // Where the state names an id twice, the first entry counts for both place and choice. Ids
        // that aren't installed are recorded too, but add no mod.
        if (!enabled.emplace(entry.Id, entry.Enabled).second)
            continue;
        if (const InstalledMod* const mod = Find(mods, entry.Id))
            known.push_back(*mod);
    }
    // With a, b and c installed and a state of c, a, the result is b, c, a: b is new and gets the
    // highest priority.
    std::ranges::copy_if(mods, std::back_inserter(all),
                         [&](const InstalledMod& mod) { return !enabled.contains(mod.Manifest.Id); });
    all.insert(all.end(), known.begin(), known.end());
    return all;
}

std::optional<ModProblem> MissesOne(const InstalledMod& mod, const std::vector<InstalledMod>& active)
{
    for (const auto& [id, versions] : mod.Manifest.Dependencies) {
        // Searches the whole list, so a mod may need one of lower priority.
        const InstalledMod* const needed = Find(active, id);
        if (!needed)
            return ModProblem{mod.Manifest.Id, ModProblemKind::MissingDependency,
                              fmt::format("needs '{}', which is not active", id), id};
        if (!versions.Satisfies(needed->Manifest.Version))
            return ModProblem{
                mod.Manifest.Id, ModProblemKind::DependencyVersion,
                fmt::format("needs '{}' {}, found {}", id, versions.ToText(), needed->Manifest.Version.ToText()), id};
    }
    return {};
}

// Dependencies of all mods are checked before conflicts. A mod whose dependency is unmet is thus
// removed before it can push out a mod that it conflicts with.
std::optional<ModProblem> FirstProblem(const std::vector<InstalledMod>& active)
{
    for (const InstalledMod& mod : active) {
        if (auto problem = MissesOne(mod, active))
            return problem;
    }
    const auto refuses = [](const ModManifest& one, const ModManifest& other) {
        return std::ranges::find(one.Conflicts, other.Id) != one.Conflicts.end();
    };
    // It is enough that one of the two names the other. The lower one is reported, and so removed,
    // even if only the higher one asked for it.
    for (auto higher = active.begin(); higher != active.end(); ++higher) {
        for (auto lower = higher + 1; lower != active.end(); ++lower) {
            if (refuses(higher->Manifest, lower->Manifest) || refuses(lower->Manifest, higher->Manifest))
                return ModProblem{lower->Manifest.Id, ModProblemKind::Conflict,
                                  fmt::format("conflicts with higher-priority '{}'", higher->Manifest.Id),
                                  higher->Manifest.Id};
        }
    }
    return {};
}

} // namespace

ModResolution ModResolver::Resolve(const std::vector<InstalledMod>& installed, const std::vector<ModStateEntry>& state,
                                   ModMode mode, const std::optional<SemVersion>& gameVersion)
{
    ModResolution result;
    std::map<std::string, bool> enabled;
    for (InstalledMod& mod : Ordered(Once(installed, result.Problems), state, enabled)) {
        // Refers into `mod`, so it must not be used after `mod` has been moved into a list.
        const ModManifest& manifest = mod.Manifest;
        const auto choice = enabled.find(manifest.Id);
        if (!manifest.Supports(mode))
            continue;
        // Stands before the player's choice and the game version, so neither keeps a language out.
        // Languages never enter Active either: their own dependencies and conflicts aren't
        // checked, and a mod that depends on one finds it missing.
        if (manifest.IsLanguage()) {
            // A mod without an entry in the state, a new one, counts as enabled in the test that
            // follows.
            result.Languages.push_back(std::move(mod));
        } else if (choice != enabled.end() && !choice->second) {
            continue;
        } else if (gameVersion && manifest.Game && !manifest.Game->Satisfies(*gameVersion)) {
            const std::string versions = manifest.Game->ToText();
            result.Problems.push_back({manifest.Id, ModProblemKind::GameVersion,
                                       fmt::format("needs game {}, this is {}", versions, gameVersion->ToText()),
                                       versions});
        } else {
            result.Active.push_back(std::move(mod));
        }
    }
    // Each round removes the mod it reports, so the loop ends. If a needs b, and b needs a missing
    // c, the first round removes b and the second removes a.
    while (const auto problem = FirstProblem(result.Active)) { // mods that needed this one are found in the next round
        std::erase_if(result.Active, [&](const InstalledMod& mod) { return mod.Manifest.Id == problem->ModId; });
        result.Problems.push_back(*problem);
    }
    return result;
}

} // namespace Quillmere
