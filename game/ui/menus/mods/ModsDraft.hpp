#pragma once

#include "game/content/mods/ModLayers.hpp"

namespace Quillmere {

/// The order of mods while the player changes it. Only `Save` and `Install` change the disk.
class ModsDraft {
public:
    struct Entry {
        InstalledMod Mod;
        bool Enabled = false;

        const std::string& Id() const { return Mod.Manifest.Id; }
        /// False for languages, and for mods that can't be read at the moment: these only keep their places.
        bool IsShown() const { return !Mod.Folder.empty() && !Mod.Manifest.IsLanguage(); }
    };

    /// Reads the mods folder. Mods that the player has never seen come first, and are on.
    static ModsDraft Load();

    /// Earlier mods win over later ones. Mods that the screen doesn't show are in the list, too.
    const std::vector<Entry>& Mods() const { return _mods; }

    void Toggle(const std::string& id) { Find(id).Enabled = !Find(id).Enabled; }
    void MoveUp(const std::string& id) { Move(id, -1); }
    void MoveDown(const std::string& id) { Move(id, 1); }
    /// The mod's folder stays until `Save`.
    void Uninstall(const std::string& id);
    /// Puts the mod in the place of an earlier version, or else at the top. Throws what ModArchive::Install throws.
    void Install(const Path& zip);

    /// The problems that this run of the game has found with the mod.
    static std::vector<ModProblem> ProblemsFor(const std::string& id);
    /// Whether the next start will have other mods than this run, or another order.
    bool Changed() const;
    /// Throws when a mod's folder can't be deleted: that mod is off then, and all else is saved. Throws and changes
    /// nothing when the present order couldn't be read.
    void Save();

private:
    Entry& Find(const std::string& id);
    void Move(const std::string& id, int step);
    std::vector<ModStateEntry> State() const;

    std::vector<Entry> _mods;
    std::vector<InstalledMod> _uninstalled;
    std::vector<ModStateEntry> _saved;
    bool _knowsOrder = true;
};

} // namespace Quillmere
