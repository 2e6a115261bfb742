/*
 * Gathers the names of files that the game will ask for and returns, in sorted order, those that
 * the provider can't supply. Names come from the fixed list, the patterns of the record table, the
 * chapters, and the palettes of pictures at hand. Zones are collected before their files are
 * added, because both the chapters' starts and the files already present can reveal one. The
 * sources may overlap, as a set keeps each name once.
 */
#include "game/resources/MissingFiles.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/state/ChapterCatalogBuilder.hpp"

#include <set>
#include <sstream>

namespace Quillmere {

namespace {

using Names = std::set<std::string>;

/// What the game opens by name, apart from the files with a decoder of their own.
constexpr const char* Opened =
    "ALIEN.FNT BOOK.FNT GAME.FNT PUZZLE.FNT SPELL.FNT BLUE.RMP GREEN.RMP RED.RMP WHITE.RMP COMBAT.TBL INTRO.ADS "
    "SYMBOL1.DAT SYMBOL2.DAT SYMBOL3.DAT SYMBOL4.DAT SYMBOL5.DAT SYMBOL6.DAT "
    "BICONS1.BMX BICONS2.BMX BOOK.BMX BOOM.BMX CAST.BMX CASTFACE.BMX COMPASS.BMX ENCAMP.BMX FIGS.BMX FMAP_ICN.BMX "
    "HEADS.BMX INVLOCK.BMX INVMISC.BMX INVSHP1.BMX INVSHP2.BMX MAPICONS.BMX PARCH.BMX POINTER.BMX POINTERG.BMX "
    "PUZZLE.BMX TELEPORT.BMX "
    "BLANK.SCX BOOK.SCX C42.SCX CAST.SCX CFRAME.SCX CONT2.SCX DIALOG.SCX ENCAMP.SCX FCOMBAT.SCX FRAME.SCX "
    "FULLMAP.SCX OPTIONS0.SCX RIFTMAP.SCX TELEPORT.PAL";

void AddAll(std::string_view list, Names& to)
{
    std::istringstream words{std::string(list)};
    for (std::string name; words >> name;) {
        // An entry such as "*.SCX" stands for many files and can't be looked up as one, so only
        // plain names are kept.
        if (name.find_first_of("*#") == name.npos)
            to.insert(name);
    }
}

void AddZone(const std::string& zone, const IResourceProvider& files, Names& to)
{
    const std::string mapName = zone + "MAP.DAT";
    for (const std::string& name :
         {mapName, zone + ".DAT", zone + ".PAL", zone + ".RMP", zone + ".TBL", zone + "DEF.DAT", zone + "REF.DAT"})
        to.insert(name);
    std::shared_ptr<const ZoneMap> map;
    try {
        // The map's own name is already in `to`, so a copy without it still reports the map, just
        // not the tiles.
        map = files.GetResource<ZoneMap>(mapName);
    } catch (const Error&) {
        return; // nobody knows its tiles
    }
    for (int y = 0; y < ZoneMap::Height; y++) {
        for (int x = 0; x < ZoneMap::Width; x++) {
            // Tile x 5, y 12 of zone "Z01" becomes "T010512.WLD"; `substr(1)` drops the Z.
            if (map->IsTileInZone(x, y))
                to.insert(fmt::format("T{}{:02}{:02}.WLD", zone.substr(1), x, y));
        }
    }
}

} // namespace

std::vector<std::string> FindMissingFiles(const IResourceProvider& files)
{
    Names names;
    AddAll(Opened, names);
    for (const RecordType& type : ExtractorFactory::RecordTypes())
        AddAll(type.Files, names);
    Names zones;
    for (int chapter = 1; chapter <= ChapterCatalogBuilder::ChapterCount; chapter++) {
        const std::string start = fmt::format("CHAP{}.DAT", chapter);
        names.insert(start);
        names.insert(fmt::format("CHAPTER{}.ADS", chapter));
        try {
            // Zone 3 becomes "Z03", the same form that `substr(0, 3)` cuts from file names below,
            // so the two sources merge.
            zones.insert(fmt::format("Z{:02}", files.GetResource<ChapterStartData>(start)->StartLocation.ZoneNumber));
        } catch (const Error&) {
            continue; // nobody knows where it begins
        }
    }
    for (const auto& [name, place] : files.GetDictionary(IResourceProvider::Kind::General)) {
        // The pattern demands at least three characters, so "Z01SLOT2.BMX" yields "Z01".
        if (FitsPattern(name, "Z##*"))
            zones.insert(name.substr(0, 3));
        const bool isPicture = name.ends_with(".BMX") || name.ends_with(".SCX");
        // With -1 a set of icons counts as a whole, and a picture without a known palette adds
        // nothing.
        if (const auto palette = isPicture ? PaletteMapping::GetPaletteFor(name, -1) : std::nullopt)
            names.insert(*palette);
    }
    for (const std::string& zone : zones)
        AddZone(zone, files, names);
    std::erase_if(names, [&](const std::string& name) { return files.CanProvideResource(name); });
    return {names.begin(), names.end()};
}

} // namespace Quillmere
