/*
 * Decides whether an item may be used, and what the player sees and hears after the use. Refusal
 * returns the line for the first rule that is broken, or nothing when the use may go ahead; EchoOf
 * sums up the result of a use. Both work from their arguments alone and change nothing.
 */
#include "game/ui/inventory/hand/UseRules.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/rules/items/NoteMaps.hpp"

namespace Quillmere {

std::optional<UseRules::Line> UseRules::Refusal(const ObjectInfo& kind, const RuntimeItem& item, bool isCaster,
                                                bool inCombat)
{
    constexpr int onlyCasters = 1800005, noCasters = 1800049, onlyInFights = 1800006, notInFights = 1800007,
                  usedUp = 1800044;
    if (!kind.IsFor(isCaster))
        return Line{isCaster ? noCasters : onlyCasters};
    if (kind.Has(ObjectFlags::OnlyUsableInCombat) && !inCombat)
        return Line{onlyInFights};
    if (kind.Has(ObjectFlags::NotUsableInCombat) && inCombat)
        return Line{notInFights};
    // The second value becomes 1 for an equipped item or a protected kind, and 0 otherwise.
    if (kind.Has(ObjectFlags::LimitedUses) && item.Variable == 0)
        return Line{usedUp, item.Has(ItemFlags::Equipped) || kind.Has(ObjectFlags::Protected)};
    if (item.ObjectId == ItemIds::CrystalStaff && item.Variable == 0)
        return Line{usedUp, 2};
    if (kind.ObjectType == ObjectType::Armor && inCombat)
        return Line{notInFights};
    return {};
}

// The order decides: a result without a dialogue shows nothing, even if it opens the spyglass
// view, and the map comes before the spyglass.
static UseRules::Echo::Kind ShownBy(const ItemUseResult& result)
{
    using enum UseRules::Echo::Kind;
    if (result.Outcome == ItemUseOutcome::NotPorted || result.DialogId == 0)
        return Nothing;
    if (result.DialogId == NoteMaps::MapShownDialogId)
        return Map;
    if (result.OpensSpyglassView)
        return Spyglass;
    return result.MusicTrack == ChapterSongMap::NoChange ? Words : WordsOverSong;
}

UseRules::Echo UseRules::EchoOf(const ItemUseResult& result, const ObjectInfo& kind)
{
    const Echo::Kind shows = ShownBy(result);
    // An outcome that sounds still stays silent when the kind has no sound, that is, when its
    // SoundId is 0.
    const bool sounds = ItemUseSound::Sounds(result.Outcome) && kind.SoundId != 0;
    return {
        .Shows = shows,
        .Sound = sounds ? kind.SoundId : 0,
        .SoundRepeat = sounds ? kind.SoundRepeat : 0,
        .SoundsFirst = shows != Echo::Kind::Words,
        .ChangesGoods = result.Outcome != ItemUseOutcome::NoEffect && result.Outcome != ItemUseOutcome::NotPorted,
    };
}

} // namespace Quillmere
