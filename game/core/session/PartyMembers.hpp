#pragma once

#include "game/records/saves/SaveGameStateData.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStatModifiers.hpp"
#include "game/rules/party/StatEngine.hpp"
#include "game/rules/spells/SpellBook.hpp"

namespace Quillmere {

class SessionContainers;
class StoryValues;
struct SessionValues;

/// All who can join the party, by character number, and those who are in it. A character or an ability that doesn't
/// exist reads as null or 0, and changing it does nothing.
class PartyMembers {
public:
    // Bits of MarchingParty::PartyDirtyFlags
    static constexpr int StatisticRose = 1;
    static constexpr int ConditionCaught = 2;

    PartyMembers(SessionValues& game, StoryValues& story, SessionContainers& containers);
    ~PartyMembers();

    void Load(const SaveGameStateData& saved, std::span<const std::byte> body);
    void Clear();

    Signal<> PartyCompositionChanged;
    /// Takes the first `count` of a save's list.
    void SetActiveParty(int count, std::span<const std::uint8_t> members);
    std::vector<std::string> ActivePartyMemberNames() const;

    int Count() const { return _count; }
    std::string NameOf(int character) const;
    // These pointers stay valid when another game is loaded.
    ActorStats* StatsOf(int character);
    ActorConditions* ConditionsOf(int character);
    KnownSpells* KnownSpellsOf(int character);

    bool IsCaster(int character) const;

    // Abilities, as items, spells and conditions change them
    int EffectiveStat(int character, ActorAttribute attribute);
    /// Like EffectiveStat, but doesn't remove expired effects.
    int PeekEffectiveStat(int character, ActorAttribute attribute) const;
    int EffectivePool(int character);
    int EffectivePoolMax(int character) const;
    /// Health and stamina as they are, without what goods, potions and conditions make of them.
    int Pool(int character) const;
    /// Whether somebody has less than so many percent of both. Those near death don't count: sleep hardly helps them.
    bool NeedsRest(int percent) const;
    StatEngine::PartyEffects PartyEffectsFor(int character, ActorAttribute attribute, bool inCombat);
    StatEngine::PartyEffects PeekPartyEffectsFor(int character, ActorAttribute attribute, bool inCombat) const;

    StatEngine::StatChange ModifyStatOf(int character, ActorAttribute attribute, int delta, StatChangeMode mode,
                                        int studyBonusPer52 = 0);
    /// Call after changes without ModifyStatOf. Marks the ability on the sheet, and tells the player when it rose.
    void RecordStatChange(int character, ActorAttribute attribute, const StatEngine::StatChange& change);
    /// All members learn from one use of this skill.
    void BroadcastSkillUse(ActorAttribute attribute, int delta = 1);
    int StudyBonusFor(int character, ActorAttribute attribute);

    struct Extreme {
        int Value = 0;
        int Member = -1; // a character number; -1 for none
    };
    /// The member with the best value, or for stealth the worst, because he is heard. The next dialogue can name him.
    Extreme PartyExtreme(ActorAttribute attribute);

    /// `amount` is that of CharacterHeal::Apply: 100 is a full cure.
    void HealActiveParty(int amount);
    /// Call when the party has changed, or begins a chapter: those who are left or join may all be near death.
    void HealIfNobodyStands();
    /// `loss` is in 256ths of a point.
    void HurtActiveParty(int loss);
    void CureSicknessAcrossParty();
    int RankOf(int character, ActorCondition condition) const;
    bool AnyoneAfflicted(std::span<const std::uint8_t> members) const;
    void RecomputePartyDeathState();

    /// Changes an ability until the fight ends. False when an item's effect already changes it.
    bool AddSpellStatusEffect(int character, ActorAttribute attribute, int value);
    void ClearStatModifiersWithFlags(int character, int flagsMask);
    std::span<ActorStatModifiers::Slot> StatModifiersOf(int character);
    std::span<const ActorStatModifiers::Slot> StatModifiersOf(int character) const;
    const ActorStatModifiers::Slots& StatModifiers() const { return _modifiers; }

    /// What a save keeps of a character.
    struct Edit {
        int CharacterIndex = 0;
        const ActorStats* Stats = nullptr;
        const ActorConditions* Conditions = nullptr;
        KnownSpells Spells{};
    };
    std::vector<Edit> CollectActorEdits() const;

private:
    struct Member {
        std::string name;
        ActorStats stats{};
        ActorConditions conditions;
        KnownSpells spells{};
        Connection handlers[2];
    };

    Member* Find(int character);
    const Member* Find(int character) const;
    int WithPartyEffects(int character, ActorAttribute attribute, int value, bool inCombat) const;
    void FreeExpired(int character, ActorAttribute attribute, bool inCombat);
    void RecordConditionEvent(int character, ActorCondition condition, bool caught);
    void RecalculateItemModifiers(int character);

    SessionValues& _game;
    StoryValues& _story;
    SessionContainers& _containers;
    std::array<Member, SaveGameOffsets::PartyActorCount> _members;
    int _count = 0; // 0 while no game is loaded
    ActorStatModifiers::Slots _modifiers;
    Connection _inventories;
};

} // namespace Quillmere
