#pragma once

#include "game/content/mods/ModLayers.hpp"

namespace Quillmere {

/// The player's order of mods while he thinks it over. Only an install changes the disk at once.
class ModsDraft {
public:
    struct Entry {
        InstalledMod Mod;
        bool Enabled = false;

        const std::string& Id() const { return Mod.Manifest.Id; }
        /// A mod that can't be read at the moment has no folder. Such a mod only keeps its place, as languages do.
        bool IsShown() const { return !Mod.Folder.empty() && !Mod.Manifest.IsLanguage(); }
    };

    /// Reads the mods folder. Mods that the player has never seen come first, and are on.
    static ModsDraft Load();

    /// The first wins. Mods that the screen doesn't show are among them.
    const std::vector<Entry>& Mods() const { return _mods; }

    // These take a mod's id
    void Toggle(const std::string& id) { Find(id).Enabled = !Find(id).Enabled; }
    void MoveUp(const std::string& id) { Move(id, -1); }
    void MoveDown(const std::string& id) { Move(id, 1); }
    /// The mod's folder stays until `Save`.
    void Uninstall(const std::string& id);
    /// Puts the mod in the place of an earlier version, or else at the top. Throws what ModArchive::Install throws.
    void Install(const Path& zip);

    /// What the running game says of the mod.
    static std::vector<ModProblem> ProblemsFor(const std::string& id);
    /// Whether the next start will have other mods than this run, or another order.
    bool Changed() const;
    /// Throws when a folder can't be deleted. All else is saved then, and that mod is off. Throws before it changes
    /// anything when the player's order couldn't be read.
    void Save();

private:
    Entry& Find(const std::string& id);
    void Move(const std::string& id, int step);
    std::vector<ModStateEntry> State() const;

    std::vector<Entry> _mods;
    std::vector<InstalledMod> _uninstalled;
    std::vector<ModStateEntry> _saved; // what the player had chosen before
    bool _knowsOrder = true;           // mods.json could be read
};

} // namespace Quillmere
