#include "game/resources/Records.hpp"
#include "game/resources/world/DefFamilyExtractor.hpp"
#include "game/resources/world/TileEventExtractor.hpp"
#include "game/resources/world/ZoneFileExtractors.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfTheWorld()
{
    return {
        Row<DefFamilyExtractor::Extract<DefBkgrEntry>>("DEF_BKGR.DAT"),
        Row<DefFamilyExtractor::Extract<DefBlocEntry>>("DEF_BLOC.DAT"),
        Row<DefFamilyExtractor::Extract<DefCombEntry>>("DEF_COMB.DAT"),
        Row<DefFamilyExtractor::Extract<DefDialEntry>>("DEF_DIAL.DAT"),
        Row<DefFamilyExtractor::Extract<DefDisaEntry>>("DEF_DISA.DAT"),
        Row<DefFamilyExtractor::Extract<DefEnabEntry>>("DEF_ENAB.DAT"),
        Row<DefFamilyExtractor::Extract<DefTownEntry>>("DEF_TOWN.DAT"),
        Row<DefFamilyExtractor::Extract<DefTrapEntry>>("DEF_TRAP.DAT"),
        Row<DefFamilyExtractor::Extract<DefZoneEntry>>("DEF_ZONE.DAT"),
        Row<TileEventExtractor::Extract>("T######.DAT"),
        Row<WorldItemExtractor::Extract>("T######.WLD"),
        Row<ZoneAppearanceExtractor::Extract>("Z##.DAT"),
        Row<ZoneBoundsExtractor::Extract>(""),
        Row<ZoneDefExtractor::Extract>("Z##DEF.DAT"),
        Row<ZoneMapExtractor::Extract>("Z##MAP.DAT"),
        Row<ZoneRefExtractor::Extract>("Z##REF.DAT"),
        Row<ZoneShapeExtractor::Extract>(""),
        Row<ZoneTableExtractor::Extract>("*.TBL"),
    };
}

} // namespace Quillmere
