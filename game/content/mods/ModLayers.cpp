/*
 * Decides at the start which mods the program uses and remembers it for the rest of the run.
 * Initialize must come first: through ReadMods it reads the saved mod order, settles interrupted
 * installs, installs the zips that lie in the mods' folder and resolves what is installed. The
 * outcome goes into one process-wide run, from which ContentRoots and LanguageRoots take their
 * folders. Trouble with a single zip or folder is logged and passed over, and a failure of the
 * whole reading leaves the game without mods.
 */
#include "game/content/mods/ModLayers.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/mods/ModArchive.hpp"
#include "game/content/mods/ModStateFile.hpp"
#include "game/log/Logger.hpp"

#include <boost/algorithm/string/join.hpp>

namespace Quillmere {

namespace {

constinit ProcessWide<ModLayers::Run> _run;

const Logger& OwnLog()
{
    static const Logger logger("ModLayers");
    return logger;
}

/// The entries of `folder` that are of this kind, without broken links.
std::vector<Path> Sorted(const Path& folder, std::filesystem::file_type kind,
                         const std::function<bool(const Path&)>& wants)
{
    std::vector<Path> found;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        std::error_code unknown;
        if (entry.status(unknown).type() == kind && wants(entry.path()))
            found.push_back(entry.path());
    }
    std::ranges::sort(found);
    return found;
}

/// Sorted by version, so that the newest one of a mod is installed last and stays.
std::vector<Path> ZipsIn(const Path& root)
{
    auto zips = Sorted(root, std::filesystem::file_type::regular,
                       [](const Path& file) { return SameIgnoringCase(file.extension().string(), ".zip"); });
    std::vector<std::pair<SemVersion, Path>> versions;
    for (Path& zip : zips) {
        const ModValidation mod = ModArchive::ValidateZip(zip);
        // A zip without a readable manifest gets the default version. It stays in the list, so
        // that its install fails and is reported.
        versions.emplace_back(mod.Manifest ? mod.Manifest->Version : SemVersion(), std::move(zip));
    }
    // By name, "herbs-1.10.0.zip" would come before "herbs-1.2.0.zip", and the older 1.2.0 would
    // be installed last. Equal versions keep their order by name.
    std::ranges::stable_sort(versions, [](const auto& a, const auto& b) { return b.first.IsNewerThan(a.first); });
    std::ranges::transform(versions, zips.begin(), [](auto& version) { return std::move(version.second); });
    return zips;
}

/// Keeps a zip that can't be installed, beside earlier ones of its name.
std::error_code KeepFailed(const Path& zip)
{
    // The new ending also keeps ZipsIn from finding the file again.
    const Path kept = zip.string() + ".failed";
    std::error_code error;
    std::filesystem::rename(zip, std::filesystem::exists(kept) ? FreeName(kept) : kept, error);
    return error;
}

/// Doesn't ask the player first, because mods contain no code.
void InstallFromInbox(const Path& zip, const Path& root, std::vector<ModStateEntry>& state)
{
    std::optional<InstalledMod> mod;
    try {
        mod = ModArchive::Install(zip, root);
    } catch (const std::exception& error) {
        OwnLog().LogError("Mod {Zip} could not be installed: {Errors}", zip.string(), error.what());
        const bool isItsFault = dynamic_cast<const Errors::InvalidData*>(&error); // else the next start tries again
        if (const std::error_code failed = isItsFault ? KeepFailed(zip) : std::error_code())
            OwnLog().LogError("Could not rename {Zip}: {Reason}", zip.string(), failed.message());
        return;
    }
    const std::string& id = mod->Manifest.Id;
    const std::string version = mod->Manifest.Version.ToText();
    // An update keeps the mod's place in the list and changes only the version. A new mod goes to
    // the front.
    const auto known = std::ranges::find(state, id, &ModStateEntry::Id);
    if (known != state.end())
        known->Version = version;
    else
        state.insert(state.begin(), {id, version, true});
    OwnLog().LogInformation("Installed mod {Id} {Version} from {Zip}.", id, version, zip.string());
    try {
        // Saved before the zip is deleted: if the program stops in between, the zip is still there
        // and is installed again. If saving fails, the mod stays installed and the zip is deleted
        // all the same.
        ModStateFile::Write(ModLayers::StatePath(root), state);
    } catch (const std::exception& error) {
        OwnLog().LogWarning("Mod {Id} is installed, but the mod order and on/off state could not be saved to {Path}: "
                            "{Reason}",
                            id, ModLayers::StatePath(root).string(), error.what());
    }
    std::error_code failed;
    if (!std::filesystem::remove(zip, failed))
        OwnLog().LogWarning("{Zip} is installed and could not be deleted: {Reason}", zip.string(), failed.message());
}

ModResolution ReadMods(const Path& root, ModMode mode, const std::optional<SemVersion>& gameVersion)
{
    std::filesystem::create_directories(root);
    auto state = ModLayers::ReadState(root);
    // Comes before the installs and before ReadInstalled, so that a mod whose folder was moved
    // away is back in its place.
    for (const std::string& failure : ModArchive::RecoverStrandedInstalls(root))
        OwnLog().LogWarning("Mod install not recovered: {Failure}", failure);
    if (state) { // an install would overwrite a list that can't be read
        for (const Path& zip : ZipsIn(root))
            InstallFromInbox(zip, root, *state);
    }
    // The folders are read only now, so that the mods installed above are included. Without a
    // state, the resolver gets an empty list.
    return ModResolver::Resolve(ModLayers::ReadInstalled(root), state.value_or(std::vector<ModStateEntry>()), mode,
                                gameVersion);
}

/// Of two copies of a mod, the one in the folder named after its id comes first, or else the newer one.
bool ComesFirst(const InstalledMod& mod, const InstalledMod& other)
{
    // The keys go from the strongest to the weakest: folder name, id, version. Version 1.0.0 in
    // the folder "herbs" therefore comes before a copy with 1.2.0 in a folder that isn't named
    // after the id.
    if (mod.IsNamedAfterItsId() != other.IsNamedAfterItsId())
        return mod.IsNamedAfterItsId();
    if (mod.Manifest.Id != other.Manifest.Id)
        return mod.Manifest.Id < other.Manifest.Id;
    return mod.Manifest.Version.IsNewerThan(other.Manifest.Version);
}

void Report(const ModLayers::Run& run)
{
    std::vector<std::string> active;
    for (const InstalledMod& mod : run.Mods.Active)
        active.push_back(fmt::format("{} {}", mod.Manifest.Id, mod.Manifest.Version.ToText()));
    OwnLog().LogInformation("Mods ({Mode}): {Active}", NameOf(run.Mode),
                            active.empty() ? "none" : boost::algorithm::join(active, ", "));
    for (const ModProblem& problem : run.Mods.Problems) {
        // A problem can also concern a mod that is active, so the active ones are searched before
        // the line says "not active".
        const bool isActive = std::ranges::any_of(
            run.Mods.Active, [&](const InstalledMod& mod) { return mod.Manifest.Id == problem.ModId; });
        OwnLog().LogWarning("Mod {Id}{State} ({Kind}): {Detail}", problem.ModId, isActive ? "" : " not active",
                            ToText(problem.Kind), problem.Detail);
    }
}

} // namespace

ModLayers::Run& ModLayers::Current()
{
    return *_run;
}

void ModLayers::Initialize(const Path& modsRoot, ModMode mode, const ProgramInfo& program)
{
    const auto gameVersion = program.development ? std::nullopt : SemVersion::TryParse(program.version);
    *_run = {.Root = modsRoot, .Mode = mode, .GameVersion = gameVersion};
    try {
        // The run was reset above and gets its mods only if this returns, so an exception leaves
        // none from an earlier call.
        _run->Mods = ReadMods(modsRoot, mode, gameVersion);
    } catch (const std::exception& error) {
        OwnLog().LogError("Mods could not be read from {Root}; starting without mods. {Reason}", modsRoot.string(),
                          error.what());
    }
    if (!gameVersion)
        OwnLog().LogInformation("Mods' game versions are not checked: this is a development build ({Version}).",
                                program.version);
    Report(*_run);
}

// The override folder from the settings stands before the active mods, which follow in the
// resolver's order. This is an order of priority, highest first, and ModItemCatalogSource reverses
// it to build from the bottom up.
std::vector<Path> ModLayers::ContentRoots()
{
    std::vector<Path> roots;
    std::error_code unknown;
    if (const Path own = OrvResourceSettings::OverridePath();
        OrvResourceSettings::OverrideEnabled() && !own.empty() && std::filesystem::is_directory(own, unknown))
        roots.push_back(own);
    for (const InstalledMod& mod : _run->Mods.Active)
        roots.push_back(mod.Folder);
    return roots;
}

std::vector<Path> ModLayers::LanguageRoots()
{
    std::vector<Path> roots;
    for (const InstalledMod& mod : _run->Mods.Languages)
        roots.push_back(mod.Folder);
    return roots;
}

Path ModLayers::StatePath(const Path& modsRoot)
{
    return modsRoot / "mods.json";
}

std::optional<std::vector<ModStateEntry>> ModLayers::ReadState(const Path& modsRoot)
{
    const Path file = StatePath(modsRoot);
    const auto report = [&](const std::exception& error) {
        OwnLog().LogError("{Path} is unreadable ({Reason}); using no mod order.", file.string(), error.what());
    };
    try {
        return ModStateFile::Read(file);
    } catch (const Errors::Serialization& error) {
        // A file with damaged content goes to SetAside, whose result decides between no list and
        // an empty one. The difference matters to ReadMods, which installs zips with an empty list
        // but not without a list.
        report(error);
        return SetAside(file) ? std::nullopt : std::optional(std::vector<ModStateEntry>());
    } catch (const std::exception& error) {
        // After other errors, such as a failed read, the file stays where it is. Returning no list
        // keeps ReadMods from installing zips and so from writing over it.
        report(error);
        return {};
    }
}

std::vector<InstalledMod> ModLayers::ReadInstalled(const Path& modsRoot)
{
    std::vector<InstalledMod> mods;
    const auto isMod = [](const Path& folder) { return ModManifest::IsId(folder.filename().string()); };
    for (const Path& folder : Sorted(modsRoot, std::filesystem::file_type::directory, isMod)) {
        // Caught for each folder, so that one broken mod doesn't take the others away.
        try {
            if (auto mod = ModArchive::ReadInstalled(folder))
                mods.push_back(std::move(*mod));
            else
                OwnLog().LogWarning("Mod folder {Folder} has no valid mod.json; skipped.", folder.string());
        } catch (const std::exception& error) {
            OwnLog().LogWarning("Mod folder {Folder} skipped: {Reason}", folder.string(), error.what());
        }
    }
    // Puts the preferred copy of a mod before its duplicates, for the resolver.
    std::ranges::stable_sort(mods, ComesFirst);
    return mods;
}

} // namespace Quillmere
