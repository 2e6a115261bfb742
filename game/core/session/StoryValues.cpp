/*
 * Answers reads and writes of the numbered global values that stories use. A read prefers a value
 * written during play, then one computed from the running game, then the one in the save. A write
 * goes directly into the session if the key stands for one of the fields handled here; otherwise
 * it is remembered beside the save, which itself stays unchanged.
 */
#include "game/core/session/StoryValues.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Random.hpp"
#include "game/core/session/IPartyAnswers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameStateData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/ChapterTransition.hpp"

namespace Quillmere {

StoryValues::StoryValues(SessionValues& game, IPartyAnswers& party) : _game(game), _party(party) {}
StoryValues::~StoryValues() = default;

void StoryValues::Load(std::shared_ptr<const SaveGameStateData> save)
{
    _save = std::move(save);
    // Written values win over the save, so leftovers of the previous game would hide those of the
    // new one.
    _written.clear();
    _keyObject = _secondaryActor = _tertiaryActor = {};
    _game.Talk.DialogsPlaying = {};
    _game.Marching.EventActor = -1;
    _game.State.HotspotPassRequested = false;
    _game.State.CameraLiftRequested = false;
}

std::optional<int> StoryValues::GetGlobalValue(int key)
{
    // This comes first, so a key that was written here no longer shows its computed value.
    if (const auto written = _written.find(key); written != _written.end())
        return written->second;
    if (const auto computed = Computed(key))
        return computed;
    return _save ? _save->TryGetGlobalValue(key) : std::nullopt;
}

std::optional<int> StoryValues::Computed(int key)
{
    using namespace GlobalKeys;
    constexpr int mostMoney = 65535;

    // The range starts one past PartyChecks, so the first check has number 1.
    if (IsIn(key, PartyChecks + 1, PartyCheckCount))
        return _party.PartyCheckValue(key - PartyChecks);
    // Crowns and groats must be handled before the general item range, which would count them in
    // the packs instead of reading the party's money.
    if (key == Items + ItemIds::Crown)
        return Computed(Crowns);
    if (key == Items + ItemIds::Groat)
        return Computed(Groats);
    if (IsIn(key, Items, ItemCount))
        return _party.CountCarriedAcrossParty(key - Items);
    if (IsIn(key, Notes, NoteCount))
        return _party.PartyCarriesNote(key - Notes);
    // The timers count from 1. Key 0 of the range is answered here, because the shift below would
    // be by -1.
    if (key == SpellTimers)
        return 0;
    if (IsIn(key, SpellTimers, SpellTimerCount))
        return _game.Spells.PaletteEventMask >> (key - SpellTimers - 1) & 1;
    if (IsIn(key, Draws, DrawCount))
        return EngineRandom().Next(key - Draws);
    if (IsIn(key, Chapters, ChapterCount))
        return key - Chapters == _game.Progress.Chapter - 1;

    switch (key) {
    case GlobalKeys::Crowns:
        // Both keys give the whole fortune: 1234 groats read as 123 crowns or as 1234 groats, not
        // as 4 groats left over. Debts read as 0, and larger sums stop at the limit.
        return std::clamp(TruncDiv(_game.Progress.PartyGold, 10), 0, mostMoney);
    case GlobalKeys::Groats:
        return std::clamp(_game.Progress.PartyGold, 0, mostMoney);
    case GlobalKeys::CanPay:
        // The price goes through the full lookup. If none is set, it counts as 0.
        return _game.Progress.PartyGold >= GetGlobalValue(GlobalKeys::DialogAmount).value_or(0);
    case GlobalKeys::EventActor:
        // Without an actor there is no computed value, so GetGlobalValue goes on to the save.
        return _game.Marching.EventActor >= 0 ? std::optional(_game.Marching.EventActor) : std::nullopt;
    case GlobalKeys::ChapterSpeaker:
        return Speaker();
    case GlobalKeys::Chapter:
        return _game.Progress.Chapter;
    case GlobalKeys::IsNight:
        return GameTime::IsNight(_game.Progress.GameTimeIn2Seconds);
    case GlobalKeys::IsDay:
        return !GameTime::IsNight(_game.Progress.GameTimeIn2Seconds);
    case GlobalKeys::HourOfDay:
        return GameTime::HourOfDay(_game.Progress.GameTimeIn2Seconds);
    case GlobalKeys::Zone:
        return _game.Teleport.ZoneOfTown().value_or(_game.Place.CurrentZone);
    case GlobalKeys::FundIsFilled:
        return _game.State.EstablishmentFund > 0;
    default:
        return {};
    }
}

int StoryValues::SpeakerOf(int chapter)
{
    constexpr auto speakers = SaveGameStateData::ChapterSpeakers;
    // Chapter 0 gets the first speaker, and chapters past the end of the table get the last.
    return speakers[std::clamp<int>(chapter, 1, speakers.size()) - 1];
}

int StoryValues::Speaker() const
{
    const int ofChapter = SpeakerOf(_game.Progress.Chapter);
    const auto& party = _game.Marching.ActivePartyIndices;
    // The order matters: the talkative character speaks if he is in the party, then the chapter's
    // speaker, then the first member. An empty party still gets the chapter's speaker.
    for (const int character : {SaveGameStateData::TalkativeCharacter, ofChapter}) {
        if (std::ranges::count(party, character) > 0)
            return character;
    }
    return party.empty() ? ofChapter : party.front();
}

void StoryValues::SetGlobalValue(int key, int value)
{
    using enum GameStateEventFields::Field;
    const auto field = GameStateEventFields::FieldFor(key);
    // The value is adapted before the switch, so the fields and the remembered values both get the
    // adapted one.
    value = GameStateEventFields::ValueWritten(field, value);
    switch (field) {
    case ClearLastActionSnapshot:
        _game.Progress.LastRestTicks = value;
        break;
    case Chapter:
        _game.Progress.Chapter = value;
        break;
    case PartyDeathState:
        _game.Progress.PartyDeathState = Wrap<std::uint8_t>(value);
        break;
    case WorldLoopExitRequest:
        _game.Progress.ChapterTransitionPending = Wrap<std::uint8_t>(value);
        break;
    default:
        // The fields above skip this map. A copy here would hide later changes that the game makes
        // to them.
        _written[key] = value;
    }
}

void StoryValues::ClearChapterGlobals()
{
    // Flags are set to false and not just forgotten, since a forgotten one would show the save's
    // value again. The loop stops at the first flag that isn't cleared, so the range must have no
    // gaps.
    for (int flag = ChapterTransition::ClearedGlobalsFirst; ChapterTransition::IsCleared(flag); flag++)
        SetGlobalFlag(flag, false);
}

int StoryValues::DialogKeyObjectId() const
{
    // An id set during play wins, even if it is 0; otherwise the save's is used.
    return _keyObject.value_or(_save ? _save->MiscStateData.KeyObjectId : 0);
}

int StoryValues::DialogSecondaryActorId() const
{
    return _secondaryActor.value_or(_save ? _save->MiscStateData.DialogSecondaryActorNumber : 0);
}

int StoryValues::DialogTertiaryActorId() const
{
    return _tertiaryActor.value_or(_save ? _save->MiscStateData.DialogTertiaryActorNumber : 0);
}

int StoryValues::DialogCreatureType() const
{
    return _creatureType.value_or(_save ? _save->MiscStateData.CreatureType : 0);
}

} // namespace Quillmere
