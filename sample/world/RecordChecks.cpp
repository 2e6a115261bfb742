/*
 * Pairs record types with the functions that encode them, as constants built with the program's
 * other static objects. Both arrays are private to this place and aren't read here, so what
 * matters is what building their entries does.
 */
#include "sample/writer/Check.hpp"
#include "sample/writer/RuleTables.hpp"
#include "sample/writer/Start.hpp"
#include "sample/writer/Things.hpp"
#include "sample/writer/Triggers.hpp"

namespace Quillmere::Sample {

namespace {

// The type in angle brackets settles which Encode is meant. A further record type needs a line of
// its own.
const EncoderAdded recordEncoders[] = {
    Encodes<TileEventTile>(EncodeTileEvents),
    Encodes<MovementData>(Encode),
    Encodes<FilterData>(Encode),
    Encodes<DetectData>(Encode),
    Encodes<EncampData>(Encode),
    Encodes<FullMapPositions>(Encode),
    Encodes<FullMapTowns>(Encode),
    Encodes<TeleportDestinationSet>(Encode),
    Encodes<GridData>(Encode),
    Encodes<TrapData>(Encode),
    Encodes<ObjectInfoSet>(Encode),
    Encodes<CreatureNames>(Encode),
    Encodes<CreatureBitmaps>(Encode),
    Encodes<MonsterStats>(Encode),
    Encodes<PartyCombatEntries>(Encode),
    Encodes<SpellList>(Encode),
    Encodes<SpellDescriptions>(Encode),
    Encodes<SpellAffinityTable>(Encode),
    Encodes<SpellBookPage>(Encode),
    Encodes<SpellSymbolLayout>(Encode),
    Encodes<CastRing>(Encode),
    Encodes<ChapterStartData>(Encode),
    Encodes<ChapterSongMap>(Encode),
    Encodes<Preferences>(Encode),
    Encodes<StartData>(Encode),
};

// Uses only the types in the tuple from DefEntries, not their values: a type added there gets its
// entry here by itself.
const auto definitionEncoders = std::apply(
    []<class... Entry>(const Entry&...) { return std::array{Encodes<DefFamilyFile<Entry>>(EncodeDefinitions)...}; },
    DefEntries());

} // namespace

} // namespace Quillmere::Sample
