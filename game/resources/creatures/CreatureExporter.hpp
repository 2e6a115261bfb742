#pragma once

#include "game/records/creatures/CreaturePackage.hpp"
#include "game/resources/IResourceProvider.hpp"

/// Exports the old game's creatures as packages, which artists can repaint for a mod.
namespace Quillmere::CreatureExporter {

enum class Pixels {
    Indexed,    // palette indices, with the old palette
    Rgba,       // plain colours, as the creature looks in the game
    ByReference // no pixels: the game takes them from the player's copy
};

struct Package {
    std::string Id; // "12", or the name of a set
    std::string Creature;
    std::string Sheet;
    Data Png;

    CreaturePackage Read() const;
};

/// One creature, as `Export` would write it.
Package Take(const IResourceProvider& provider, int creature, Pixels pixels);

struct Exported {
    Path Folder;
    bool IsNew = false; // a folder that was there stays as it is: somebody may have painted in it
};

/// Writes the packages of a creature by its number, of a set by its name, or of "all". Throws Argument for an unknown
/// name, InvalidData for damaged data, and NotFound for missing files.
std::vector<Exported> Export(const IResourceProvider& provider, std::string_view setOrNumber, const Path& outDir,
                             Pixels pixels);

/// "BEAR0_CS2" gives "BEAR".
std::string SetOf(std::string_view spriteKey);

} // namespace Quillmere::CreatureExporter
