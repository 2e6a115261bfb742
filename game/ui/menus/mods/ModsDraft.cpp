/*
 * Keeps an editable copy of the mod list, apart from the one this run uses. Load joins the folders
 * found on disk with the saved order; Move, Toggle, Uninstall and Install then work on that copy,
 * and Save writes it back. Uninstalled mods wait in a list of their own until Save deletes their
 * folders. Changed resolves the copy as a start of the game would and compares the outcome with
 * the running mods.
 */
#include "game/ui/menus/mods/ModsDraft.hpp"

#include "engine/base/Errors.hpp"
#include "game/content/mods/ModArchive.hpp"
#include "game/content/mods/ModStateFile.hpp"

namespace Quillmere {

namespace {

const Path& Root()
{
    return ModLayers::Current().Root;
}

/// Gives all spellings of a path the same form.
Path Whole(const Path& folder)
{
    const Path whole = std::filesystem::absolute(folder).lexically_normal();
    // A path that ends in a slash has no filename, so its parent is the same folder without the
    // slash: "mods/a/" and "mods/a" both end as "mods/a".
    return whole.has_filename() ? whole : whole.parent_path();
}

/// Only such folders are ever deleted.
bool LiesInModsFolder(const Path& folder)
{
    const Path whole = Whole(folder);
    // The parent must be the mods folder itself, which rules out that folder, anything deeper and
    // anything elsewhere.
    return ModManifest::IsId(whole.filename().string()) && whole.parent_path() == Whole(Root());
}

bool IsThere(const std::string& id)
{
    std::error_code unknown; // a folder that can't be looked at isn't gone
    // The id is checked before it becomes part of a path. The link itself is looked at, so one
    // whose target is gone still counts as there.
    return ModManifest::IsId(id) &&
           std::filesystem::symlink_status(Root() / id, unknown).type() != std::filesystem::file_type::not_found;
}

} // namespace

ModsDraft ModsDraft::Load()
{
    ModsDraft draft;
    if (!std::filesystem::is_directory(Root()))
        return draft;
    std::vector<Entry> installed;
    for (InstalledMod& mod : ModLayers::ReadInstalled(Root())) {
        // If two folders hold the same id, the first one read is taken.
        if (std::ranges::find(installed, mod.Manifest.Id, &Entry::Id) == installed.end())
            installed.push_back({std::move(mod), true});
    }
    // Without a readable state all mods count as new, and Save will refuse to write over the file.
    const auto states = ModLayers::ReadState(Root());
    draft._knowsOrder = states.has_value();
    draft._saved = states.value_or(std::vector<ModStateEntry>());
    for (const ModStateEntry& state : draft._saved) {
        const auto mod = std::ranges::find(installed, state.Id, &Entry::Id);
        if (mod != installed.end()) {
            // Each match is taken out of `installed`, so what is left after the loop are the mods
            // that the state doesn't name. An id named twice is used the first time only.
            mod->Enabled = state.Enabled;
            draft._mods.push_back(std::move(*mod));
            installed.erase(mod);
        } else if (IsThere(state.Id) && std::ranges::find(draft._mods, state.Id, &Entry::Id) == draft._mods.end()) {
            // Stands in for a mod whose folder exists but wasn't read. It has no folder path,
            // which hides it, yet its place, version and switch survive the next Save.
            const SemVersion version = SemVersion::TryParse(state.Version).value_or(SemVersion());
            draft._mods.push_back({{{.Id = state.Id, .Version = version}, {}}, state.Enabled});
        }
    }
    // A saved order of B, A and a new mod C give C, B, A.
    std::ranges::move(installed, std::inserter(draft._mods, draft._mods.begin()));
    return draft;
}

auto ModsDraft::Find(const std::string& id) -> Entry&
{
    const auto found = std::ranges::find(_mods, id, &Entry::Id);
    if (found == _mods.end())
        throw Errors::InvalidOperation(fmt::format("There is no mod \"{}\".", id));
    return *found;
}

/// Skips mods that the screen doesn't show: these keep their places.
void ModsDraft::Move(const std::string& id, int step)
{
    Entry& mod = Find(id);
    const auto count = static_cast<std::ptrdiff_t>(_mods.size());
    // In A, H, B with H hidden, moving B up passes H at index 1 and swaps with A at index 0, which
    // gives B, H, A. If no shown mod lies that way, nothing changes.
    for (std::ptrdiff_t i = &mod - _mods.data() + step; i >= 0 && i < count; i += step) {
        Entry& other = _mods[i];
        if (!other.IsShown())
            continue;
        std::swap(mod, other);
        return;
    }
}

void ModsDraft::Uninstall(const std::string& id)
{
    Entry& mod = Find(id);
    // Kept with its folder path, which Save needs to delete it.
    _uninstalled.push_back(std::move(mod.Mod));
    _mods.erase(_mods.begin() + (&mod - _mods.data()));
}

void ModsDraft::Install(const Path& zip)
{
    InstalledMod mod = ModArchive::Install(zip, Root());
    // The new files may stand in a folder that was waiting to be deleted. Without this, Save would
    // delete the mod just installed.
    std::erase_if(_uninstalled, [&](const InstalledMod& old) { return Whole(old.Folder) == Whole(mod.Folder); });
    const auto known = std::ranges::find(_mods, mod.Manifest.Id, &Entry::Id);
    if (known != _mods.end())
        known->Mod = std::move(mod);
    else
        _mods.insert(_mods.begin(), {std::move(mod), true});
}

std::vector<ModProblem> ModsDraft::ProblemsFor(const std::string& id)
{
    std::vector<ModProblem> problems;
    std::ranges::copy_if(ModLayers::Current().Mods.Problems, std::back_inserter(problems),
                         [&](const ModProblem& problem) { return problem.ModId == id; });
    return problems;
}

std::vector<ModStateEntry> ModsDraft::State() const
{
    std::vector<ModStateEntry> state;
    for (const Entry& mod : _mods)
        state.push_back({mod.Id(), mod.Mod.Manifest.Version.ToText(), mod.Enabled});
    return state;
}

bool ModsDraft::Changed() const
{
    std::vector<InstalledMod> mods;
    for (const Entry& mod : _mods) {
        // Entries without a folder can't be loaded, so they take no part in the resolving.
        if (!mod.Mod.Folder.empty())
            mods.push_back(mod.Mod);
    }
    const ModLayers::Run& run = ModLayers::Current();
    const auto next = ModResolver::Resolve(mods, State(), run.Mode, run.GameVersion);
    const auto areSame = [](const InstalledMod& a, const InstalledMod& b) {
        return a.Manifest.Id == b.Manifest.Id && a.Manifest.Version.ToText() == b.Manifest.Version.ToText();
    };
    // Compares the mods that would be active, in order, by id and version. Switching a mod off and
    // on again is therefore no change, while a new version of an active mod is one.
    return !std::ranges::equal(next.Active, run.Mods.Active, areSame);
}

void ModsDraft::Save()
{
    // Checked before any folder is deleted, so that a refusal leaves the disk alone.
    if (!_knowsOrder)
        throw Errors::InputOutput(
            fmt::format("Nothing is saved, for {} can't be read.", ModLayers::StatePath(Root()).string()));
    std::vector<InstalledMod> failed;
    std::exception_ptr error;
    for (const InstalledMod& mod : _uninstalled) {
        try {
            if (LiesInModsFolder(mod.Folder))
                ModArchive::DeleteInstalled(mod.Folder);
        } catch (const std::exception&) {
            // One failure doesn't stop the other deletions. The first error is kept for the end.
            failed.push_back(mod);
            error = error ? error : std::current_exception();
        }
    }
    std::vector<ModStateEntry> state = State();
    // Their folders may still be there. Without an entry, the next Load would take these mods for
    // new ones and switch them on.
    for (const InstalledMod& mod : failed)
        state.push_back({mod.Manifest.Id, mod.Manifest.Version.ToText(), false});
    if (state != _saved)
        ModStateFile::Write(ModLayers::StatePath(Root()), state);
    // Reached only if the file was written or needed no change. Mods that couldn't be deleted stay
    // listed, so another Save tries them again.
    _saved = std::move(state);
    _uninstalled = std::move(failed);
    // Thrown last, when everything that could be saved has been.
    if (error)
        std::rethrow_exception(error);
}

} // namespace Quillmere
