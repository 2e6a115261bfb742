#include "game/resources/ExtractorFactory.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/FontExtractor.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/PaletteExtractor.hpp"
#include "game/resources/RemapExtractor.hpp"
#include "game/resources/ScreenExtractor.hpp"
#include "game/resources/books/BokExtractor.hpp"
#include "game/resources/creatures/ColorRemapTableExtractor.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/resources/creatures/CreatureExtractors.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "game/resources/dialogue/DdxExtractor.hpp"
#include "game/resources/items/ItemExtractors.hpp"
#include "game/resources/locations/GdsSceneExtractor.hpp"
#include "game/resources/rules/RuleTableExtractors.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/resources/screens/ScreenTextExtractors.hpp"
#include "game/resources/screens/UserInterfaceExtractor.hpp"
#include "game/resources/sounds/AudioExtractor.hpp"
#include "game/resources/spells/SpellExtractors.hpp"
#include "game/resources/state/StartExtractors.hpp"
#include "game/resources/world/DefFamilyExtractor.hpp"
#include "game/resources/world/ObjFixedExtractor.hpp"
#include "game/resources/world/TileEventExtractor.hpp"
#include "game/resources/world/ZoneFileExtractors.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"

namespace Quillmere {

namespace {
template <auto Extract>
RecordType Row(std::string_view files)
{
    using Record = decltype(Extract({}, std::declval<Stream&>()));
    static_assert(IResource<Record>);
    return {
        .Record = TypeOf<Record>(),
        .Type = Record::Type,
        .Files = files,
        .Extract = [](std::string_view id, Stream& resourceStream) -> std::shared_ptr<void> {
            return std::make_shared<Record>(Extract(id, resourceStream));
        },
        .Make = [](std::string_view id) -> std::shared_ptr<void> {
            auto record = std::make_shared<Record>();
            record->Id = id;
            return record;
        },
    };
}

/// The pattern is a list, apart by blanks.
bool FitsAny(std::string_view name, std::string_view patterns)
{
    const std::size_t end = patterns.find(' ');
    return FitsPattern(name, patterns.substr(0, end)) ||
           (end != patterns.npos && FitsAny(name, patterns.substr(end + 1)));
}
} // namespace

std::span<const RecordType> ExtractorFactory::RecordTypes()
{
    // By the name of the record. Of two rows for one file the first counts.
    static const RecordType rows[] = {
        Row<TtmExtractor::Extract>("*.TTM"),
        Row<AdsExtractor::Extract>("*.ADS"),
        Row<AudioExtractor::Extract>("# ## ### #### #####"),
        Row<ScreenExtractor::Extract>("*.SCX"),
        Row<BokExtractor::Extract>("*.BOK"),
        Row<CastRingExtractor::Extract>("RING.DAT"),
        Row<ChapterSongMapExtractor::Extract>("CHAPSONG.DAT"),
        Row<ChapterDataExtractor::Extract>("CHAP#.DAT CHAP##.DAT"),
        Row<ColorRemapTableExtractor::Extract>("CS#.DAT"),
        Row<CombatAffinityExtractor::Extract>("*.EXE"),
        Row<BNamesExtractor::Extract>("BNAMES.DAT"),
        Row<MnamesExtractor::Extract>("MNAMES.DAT"),
        Row<CredExtractor::Extract>("CRED.DAT"),
        Row<DefFamilyExtractor::Extract<DefBkgrEntry>>("DEF_BKGR.DAT"),
        Row<DefFamilyExtractor::Extract<DefBlocEntry>>("DEF_BLOC.DAT"),
        Row<DefFamilyExtractor::Extract<DefCombEntry>>("DEF_COMB.DAT"),
        Row<DefFamilyExtractor::Extract<DefDialEntry>>("DEF_DIAL.DAT"),
        Row<DefFamilyExtractor::Extract<DefDisaEntry>>("DEF_DISA.DAT"),
        Row<DefFamilyExtractor::Extract<DefEnabEntry>>("DEF_ENAB.DAT"),
        Row<DefFamilyExtractor::Extract<DefTownEntry>>("DEF_TOWN.DAT"),
        Row<DefFamilyExtractor::Extract<DefTrapEntry>>("DEF_TRAP.DAT"),
        Row<DefFamilyExtractor::Extract<DefZoneEntry>>("DEF_ZONE.DAT"),
        Row<DetectExtractor::Extract>("DETECT.DAT"),
        Row<DdxExtractor::Extract>("*.DDX"),
        Row<EncampExtractor::Extract>("ENCAMP.DAT"),
        Row<FilterExtractor::Extract>("FILTER.DAT"),
        Row<ObjFixedExtractor::Extract>("OBJFIXED.DAT"),
        Row<FontExtractor::Extract>("*.FNT"),
        Row<FullMapPositionExtractor::Extract>("FMAP_XY.DAT"),
        Row<FullMapTownExtractor::Extract>("FMAP_TWN.DAT"),
        Row<GdsSceneExtractor::Extract>("GDS*.DAT"),
        Row<GridExtractor::Extract>("GRID.DAT"),
        Row<BitmapExtractor::Extract>("*.BMX"),
        Row<MonsterStatsExtractor::Extract>("MONST#.DAT MONST##.DAT"),
        Row<InExtractor::Extract>("IN_*.DAT"),
        Row<KeywordExtractor::Extract>("KEYWORD.DAT"),
        Row<LabelExtractor::Extract>("LBL_*.DAT"),
        Row<MovementExtractor::Extract>("MOVEMENT.DAT"),
        Row<ObjectInfoSetExtractor::Extract>("OBJINFO.DAT"),
        Row<OnamesExtractor::Extract>(""),
        Row<PaletteExtractor::Extract>("*.PAL"),
        Row<PartyCombatEntryExtractor::Extract>("P1.DAT"),
        Row<PartyExtractor::Extract>(""),
        Row<PreferencesExtractor::Extract>("DEFAULT.DAT"),
        Row<RemapExtractor::Extract>("*.RMP"),
        Row<SaveGameExtractor::Extract>("*.GAM"),
        Row<SpellAffinityExtractor::Extract>("SPELLRES.DAT SPELLWEA.DAT"),
        Row<SpellBookPageExtractor::Extract>("INVSPELL.DAT"),
        Row<SpellDocExtractor::Extract>("SPELLDOC.DAT"),
        Row<SpellExtractor::Extract>("SPELLS.DAT"),
        Row<SpellSymbolExtractor::Extract>("SYMBOL#.DAT"),
        Row<StartDataExtractor::Extract>("START.DAT"),
        Row<TeleportExtractor::Extract>("TELEPORT.DAT"),
        Row<TileEventExtractor::Extract>("T######.DAT"),
        Row<TrapExtractor::Extract>("TRAPS.DAT"),
        Row<UserInterfaceExtractor::Extract>("REQ_*.DAT SPELL.DAT"),
        Row<WorldItemExtractor::Extract>("T######.WLD"),
        Row<ZoneAppearanceExtractor::Extract>("Z##.DAT"),
        Row<ZoneBoundsExtractor::Extract>(""),
        Row<ZoneDefExtractor::Extract>("Z##DEF.DAT"),
        Row<ZoneMapExtractor::Extract>("Z##MAP.DAT"),
        Row<ZoneRefExtractor::Extract>("Z##REF.DAT"),
        Row<ZoneShapeExtractor::Extract>(""),
        Row<ZoneTableExtractor::Extract>("*.TBL"),
    };
    return rows;
}

const RecordType& ExtractorFactory::GetExtractor(const TypeInfo& record)
{
    for (const RecordType& row : RecordTypes()) {
        if (row.Record == record)
            return row;
    }
    throw Errors::InvalidOperation(fmt::format("No extractor found for type {}", record.name));
}

const RecordType* ExtractorFactory::FindByName(std::string_view recordName)
{
    const auto rows = RecordTypes();
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& r) { return r.Record.name == recordName; });
    return row == rows.end() ? nullptr : &*row;
}

const RecordType* ExtractorFactory::FindByFile(std::string_view fileName)
{
    const std::string name = Upper(fileName);
    const auto rows = RecordTypes();
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& r) { return FitsAny(name, r.Files); });
    return row == rows.end() ? nullptr : &*row;
}

} // namespace Quillmere
