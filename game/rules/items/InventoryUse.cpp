/*
 * Carries out the use of one item from a pack, alone or on another item, and lets burning lights
 * go out. Use checks that the items are really in the pack, then hands over to a short-lived
 * object that picks a branch by the kind of the item. Each branch may change the target, the user
 * or the item, and builds a result with an outcome and often a dialogue. Many go through End or
 * EndSaying, where the outcome decides whether a use is spent; branches that take units themselves
 * go straight to Say. Uses that need a context return an empty result without one.
 */
#include "game/rules/items/InventoryUse.hpp"

#include "engine/base/Numbers.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/NoteMaps.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/rules/trade/ShopRepair.hpp"

namespace Quillmere {

using enum ItemUseOutcome;

namespace {

// Objects with a use of their own
constexpr int BrassSpyglassId = 7;
constexpr int CupOfHathmorId = 8;
constexpr int RawMannaId = 14;
constexpr int ShellId = 16;
constexpr int VengewardId = 22;
constexpr int ExoticSwordId = 23;
constexpr int OstravanHeavyCrossbowId = 34;
constexpr int FirstQuarrelId = 36;
constexpr int LastQuarrelId = 38;
// Quarrels 36 to 38 become 39 to 41, so 37 turns into 40.
constexpr int PoisonedQuarrelOffset = 3;
constexpr int LuteId = 81;
constexpr int WoodenChestId = 102;
constexpr int RationPoisonId = 105;
constexpr int AntiVenomId = 113;

constexpr int TamlinCharacter = 2;
constexpr int MarekCharacter = 3;

constexpr int FullCondition = InventoryQuery::PristineCondition;
constexpr int Unit = 256; // parts of a point

// Handles one use and is then thrown away. It holds references to the pack, the kinds and the
// context, so all of them must outlive Run.
class ItemUse {
public:
    // The kinds are read through _item and _target, because the parameters have been moved from by
    // then. That works since members are set in the order of their declarations, so _item must
    // stay before _kind and _target before _targetKind. Without a target, -1 is looked up, but
    // IsTarget asks for _target first.
    ItemUse(RuntimeContainer& pack, RuntimeItemPtr item, RuntimeItemPtr target, const ObjectInfoSet& objects,
            const ItemUseContext* context)
        : _pack(pack), _item(std::move(item)), _kind(objects.KindOf(_item->ObjectId)), _target(std::move(target)),
          _targetKind(objects.KindOf(_target ? _target->ObjectId : -1)), _context(context)
    {
    }

    ItemUseResult Run()
    {
        // The kinds named here can be handled, at least in part, without a context; the rest act
        // on the user and need one.
        switch (_kind.ObjectType) {
        case ObjectType::Repair:
            return Repair();
        case ObjectType::Poison:
            return End(Poison());
        case ObjectType::Enhancer:
            return _target ? End(Coat({ObjectType::Armor})) : TakeAntiVenom();
        case ObjectType::ClericalEnhancer:
            return End(Coat({ObjectType::Armor, ObjectType::Sword}));
        case ObjectType::BowString:
            return End(Restring());
        case ObjectType::Food:
            return End(NoEffect);
        case ObjectType::Usable:
            return UseSpecial();
        default:
            return _context ? UseOnOneself() : ItemUseResult{};
        }
    }

private:
    ItemUseResult UseOnOneself()
    {
        switch (_kind.ObjectType) {
        case ObjectType::MagicalScroll:
            // The scroll's Variable serves as the spell. A scroll that teaches nothing isn't used
            // up.
            return End(SpellBook::Learn(_context->KnownSpells, _item->Variable) ? Applied : NoEffect);
        case ObjectType::Note:
            return ReadNote();
        case ObjectType::Book:
            return End(ReadBook());
        case ObjectType::Potion:
            return DrinkPotion();
        case ObjectType::Restorative:
            return TakeRestorative();
        case ObjectType::MassRestorative:
            return TakeMassRestorative();
        case ObjectType::LightSource:
            return SwitchLight();
        default:
            return {};
        }
    }

    // Uses on another item

    bool IsTarget(ObjectType type) const { return _target && _targetKind.ObjectType == type; }

    /// Has no effect on an item that is like this already.
    ItemUseOutcome TurnInto(const RuntimeItem& improved)
    {
        // The items are compared as a whole, not by pointer. NoEffect also means that no use is
        // spent.
        if (*_target == improved)
            return NoEffect;
        *_target = improved;
        return Applied;
    }

    ItemUseOutcome Coat(std::initializer_list<ObjectType> types)
    {
        if (!std::ranges::any_of(types, [&](ObjectType type) { return IsTarget(type); }))
            return NoEffect;
        // EffectArgA holds the flags to set, EffectArgB those that may stay. If the coat is bit 1
        // and bit 2 may stay, an item with bits 2 and 4 ends up with 1 and 2.
        const ItemFlags coat{Wrap<std::uint16_t>(_kind.EffectArgA)}, kept{Wrap<std::uint16_t>(_kind.EffectArgB)};
        const ItemFlags blessing = coat & InventoryQuery::AnyBlessing;
        // A coat that carries no blessing skips this test; an equal blessing passes it and is
        // judged by TurnInto.
        if (blessing != ItemFlags{} && blessing < (_target->ItemFlags & InventoryQuery::AnyBlessing))
            return NoEffect; // it has a stronger one
        RuntimeItem coated = *_target;
        coated.ItemFlags = coat | (kept & coated.ItemFlags);
        return TurnInto(coated);
    }

    ItemUseOutcome Poison()
    {
        if (!_target)
            return NoEffect;
        const int target = _target->ObjectId;
        if (_item->ObjectId == RationPoisonId) {
            if (!IsTarget(ObjectType::Food) || target == ItemIds::PoisonedRations)
                return NoEffect;
            // Only the id changes, so the whole stack is poisoned at once.
            _target->ObjectId = ItemIds::PoisonedRations;
            return Handled;
        }
        const bool poisons = (_kind.EffectArgA & static_cast<int>(ItemFlags::Poisoned)) != 0;
        if (poisons && target >= FirstQuarrelId && target <= LastQuarrelId) {
            _target->ObjectId = static_cast<std::uint8_t>(target + PoisonedQuarrelOffset);
            return Handled;
        }
        return Coat({ObjectType::Sword});
    }

    ItemUseOutcome Restring()
    {
        if (!IsTarget(ObjectType::Crossbow))
            return NoEffect;
        const bool isHeavy =
            _target->ObjectId == ShopRepair::MollyThumperId || _target->ObjectId == OstravanHeavyCrossbowId;
        // Both sides true means a light string for a heavy crossbow, both false another string for
        // a light one. Neither fits.
        if (isHeavy == (_item->ObjectId == ShopRepair::LightBowstringId))
            return NoEffect;
        RuntimeItem restrung = *_target;
        // A copy is mended, so that TurnInto can recognise a crossbow that needed nothing, and the
        // string is kept.
        ShopRepair::Apply(restrung);
        return TurnInto(restrung);
    }

    ItemUseResult Repair()
    {
        const auto category = ObjectType{_kind.EffectArgA};
        if (!IsTarget(category) || _target->Has(ItemFlags::Broken))
            return Say(NoEffect, SharedDialogs::NoUse);
        if (!_target->Has(ItemFlags::Repairable))
            return {
                .Outcome = Returned,
                .DialogId = InventoryUse::NoRepairRecord,
                .DialogVar0 = _target->ObjectId,
            };
        if (!_context)
            return {};
        const auto craft = category == ObjectType::Armor ? ActorAttribute::ArmorCraft : ActorAttribute::WeaponCraft;
        const int condition = _target->Variable;
        // Condition 60 and skill 50 give (100 - 60) * 50 / 100 = 20, so the item ends at 80. The
        // division rounds down, so a small flaw may stay.
        const int gain = (FullCondition - condition) * _context->EffectiveStat(craft) / 100;
        _target->Variable = static_cast<std::uint8_t>(std::min(condition + gain, FullCondition));
        // Whatever the gain was, the item can't be mended again while this flag is clear.
        _target->Clear(ItemFlags::Repairable);
        // Practised after the gain was worked out, so the lesson doesn't help this repair.
        Practise(craft, 1, StatChangeMode::SkillUse);
        return EndSaying(Handled, InventoryUse::UsedRecord);
    }

    // Uses on oneself

    ItemUseResult TakeAntiVenom()
    {
        if (!_context)
            return {};
        if (_item->ObjectId != AntiVenomId || !_context->Conditions.Has(ActorCondition::Poisoned))
            return End(NoEffect);
        // Lowering by the highest rank is enough for any rank of poison.
        ChangeCondition(ActorCondition::Poisoned, -ActorConditions::MaxRank);
        if (_context->InCombat && _context->ClearCombatPoison)
            _context->ClearCombatPoison();
        return EndSaying(Handled, InventoryUse::AntiVenomCuredRecord);
    }

    ItemUseResult ReadNote()
    {
        if (_item->ObjectId != NoteMaps::MapNoteItemId)
            return Say(ReadOrLit, InventoryUse::UsedRecord);
        const int map = _item->Variable;
        const int viewed = NoteMaps::MapViewedFlagBase + map;
        // Must be read before the flag is written, or no map would look new.
        const bool isNew = _context->ReadFlag(viewed) == 0;
        _context->WriteFlag(viewed, 1);
        // Other maps open with the preface each time; this one has a dialogue of its own, with the
        // preface only on the first view.
        if (map != NoteMaps::RiftMapId)
            return {.Outcome = ReadOrLit, .DialogId = NoteMaps::PrefaceDialogId, .DialogVar0 = map};
        return {
            .Outcome = ReadOrLit,
            .DialogId = NoteMaps::MapShownDialogId,
            .DialogVar0 = map,
            .PrefaceDialogId = isNew ? NoteMaps::PrefaceDialogId : 0,
        };
    }

    /// What the reader can learn from the book. Nobody learns an ability that he never had, or one that is perfect.
    std::vector<ActorAttribute> Lessons() const
    {
        std::vector<ActorAttribute> lessons;
        for (int i = 0; i < ActorAttributeValues::Count; i++) {
            const auto ability = static_cast<ActorAttribute>(i);
            // Tried out on a copy, so the search itself improves nothing.
            ActorStat tried = _context->Stats[ability];
            // Bit i of EffectArgA stands for ability i: a value of 5, binary 101, covers abilities
            // 0 and 2.
            if ((_kind.EffectArgA >> i & 1) != 0 && StatEngine::Modify(tried, ability, Unit).Increased)
                lessons.push_back(ability);
        }
        return lessons;
    }

    /// The first reading teaches surely, later ones now and then.
    ItemUseOutcome ReadBook()
    {
        // A book without abilities, or with a Variable of 0, still counts as read but teaches
        // nothing.
        if (_kind.EffectArgA == 0 || _item->Variable == 0)
            return Applied;
        const auto lessons = Lessons();
        if (lessons.empty())
            return NoEffect;
        const auto learn = [&](int delta, StatChangeMode mode) {
            for (const ActorAttribute ability : lessons)
                Improve(ability, delta, mode, 0);
        };
        // The flag belongs to the reader's slot and the kind of book, so a second copy counts as a
        // later reading.
        const int readBefore = ItemStatEffects::UsedFlagKey(_context->PartySlot, _item->ObjectId);
        if (_context->ReadFlag(readBefore) == 0) {
            _context->WriteFlag(readBefore, 1);
            learn(_kind.EffectArgB * Unit, StatChangeMode::Absolute);
        } else if (_context->Random(100) < _kind.UseEffectAmount) {
            // For books these fields have another meaning: UseEffectAmount is the chance in
            // percent, and EffectDurationHours the percentage of what is left to learn.
            learn(_kind.EffectDurationHours, StatChangeMode::PercentOfRemaining);
        }
        return Applied;
    }

    ItemUseResult DrinkPotion()
    {
        const ActorStatModifiers::Slot effect{
            .Flags = _kind.EffectArgA,
            .StatMask = _kind.EffectArgB,
            .Value = Wrap<std::int16_t>(_kind.UseEffectAmount),
            .AppliedAt = _context->GameTime,
            .ExpiresAt = ActorStatModifiers::ItemExpiryAt(_context->GameTime, _kind.EffectDurationHours),
        };
        // A refused potion isn't used up, since the dose is taken only below.
        if (!ActorStatModifiers::Add(_context->StatModifiers, effect, ActorStatModifiers::ItemModifierIsBlocked))
            return Say(NoEffect, InventoryUse::PotionRefusedRecord);
        return TakeDose(Handled);
    }

    ItemUseResult TakeRestorative()
    {
        constexpr int relief = 5;
        ActorStat& health = _context->Stats[ActorAttribute::Health];
        ActorStat& stamina = _context->Stats[ActorAttribute::Stamina];
        // A wound or an affliction is enough for a dose to be taken; with neither, the item is
        // kept.
        const bool isHurt = StatEngine::HealthPool(health, stamina) < StatEngine::HealthPoolMax(health, stamina);
        if (!isHurt && !_context->Conditions.IsAfflicted())
            return End(NoEffect);
        const int extra = _kind.EffectArgB > 1 ? _context->Random(_kind.EffectArgB) : 0;
        for (int i = 0; i < ActorConditions::Count; i++) {
            const auto condition = static_cast<ActorCondition>(i);
            if (condition != ActorCondition::Healing)
                ChangeCondition(condition, -relief);
        }
        // Runs after the conditions have been eased, so the NearDeath rank that is passed here is
        // the new one. The product is computed in 64 bits.
        StatEngine::ModifyHealthPool(health, stamina, std::int64_t{_kind.EffectArgA + extra} * Unit, 100,
                                     _context->Conditions[ActorCondition::NearDeath]);
        return TakeDose(Returned);
    }

    ItemUseResult TakeMassRestorative()
    {
        // EffectArgA is used as an index, so a number past the conditions must stop here.
        if (_kind.EffectArgA >= ActorConditions::Count)
            return {};
        const auto condition = static_cast<ActorCondition>(_kind.EffectArgA);
        const int before = _context->Conditions[condition];
        ChangeCondition(condition, _kind.EffectArgB);
        // If the rank didn't change, the item isn't spent.
        return End(_context->Conditions[condition] == before ? NoEffect : Applied);
    }

    ItemUseResult SwitchLight()
    {
        constexpr int naphthaZone = 11;
        constexpr int naphthaChapter = 4;
        if (!_context->LightItem)
            return {};
        if (_item->Has(ItemFlags::Lit)) {
            _context->ExtinguishItemLight();
            _item->Clear(ItemFlags::Lit); // also when its time wasn't counted
            _pack.Changed();
            return {.Outcome = Returned};
        }
        if (_context->ItemLightBurning())
            return End(NoEffect);
        // Say spends nothing and leaves the torch unlit.
        if (_item->ObjectId == ItemIds::Torch && _context->Zone == naphthaZone && _context->Chapter == naphthaChapter)
            return Say(Handled, _context->InCombat ? InventoryUse::NotNowRecord : InventoryUse::NaphthaExplosionRecord);
        _context->LightItem(_kind.EffectArgA * GameTime::UnitsPerHour);
        if (!_context->ItemLightBurning()) // there was no free timer
            return End(NoEffect);
        // Lighting costs no unit here; BurnDown takes it when the light goes out.
        _item->Set(ItemFlags::Lit);
        return End(ReadOrLit);
    }

    // Items with a use of their own

    ItemUseResult UseSpecial()
    {
        // False without a context, so _context may be read wherever isFree holds.
        const bool isFree = _context && !_context->InCombat && !_context->InLocationScene;
        switch (_item->ObjectId) {
        case BrassSpyglassId: {
            auto result = Say(Handled, isFree ? InventoryUse::UsedRecord : InventoryUse::NotNowRecord);
            result.OpensSpyglassView = isFree;
            return result;
        }
        case CupOfHathmorId:
            return _context ? DrinkFromTheCup() : ItemUseResult{};
        case RawMannaId:
            return RechargeStaff();
        case ShellId:
            return AwakenExoticSwords();
        case LuteId:
            return _context ? PractiseLute() : ItemUseResult{};
        case WoodenChestId: {
            if (!isFree || _context->IsUnderground)
                return Say(Handled, InventoryUse::NotNowRecord);
            auto result = End(Applied);
            result.RaisesCameraOnClose = true;
            return result;
        }
        default:
            return {};
        }
    }

    ItemUseResult DrinkFromTheCup()
    {
        constexpr int cupSpellRoll = 45;
        if (!_context->IsPartyMember(MarekCharacter))
            return Say(NoEffect, SharedDialogs::NoUse);
        KnownSpells* spells = _context->SpellsOfCharacter(MarekCharacter);
        if (!spells)
            return {};
        const auto learns = [&] { return SpellBook::Learn(*spells, _context->Random(cupSpellRoll)); };
        // The second roll is made only when the first teaches nothing. The flag becomes 1 if
        // either did and 0 otherwise.
        _context->WriteFlag(GlobalKeys::DialogAmount, learns() || learns());
        // Comes after the rolls, so that a newly learnt spell is already there to share.
        if (KnownSpells* others = _context->SpellsOfCharacter(TamlinCharacter))
            SpellBook::Share(*others, *spells);
        return End(Applied);
    }

    ItemUseResult RechargeStaff()
    {
        if (!_target || _target->ObjectId != ItemIds::CrystalStaff)
            return Say(NoEffect, SharedDialogs::NoUse);
        if (_target->Variable >= FullCondition)
            return {.Outcome = Returned};
        // A staff at 70 and manna of 50 make 120: the staff gets 100, and 20 stay in the manna.
        // With the staff at 30 the sum is 80, and the manna is gone.
        const int sum = _target->Variable + _item->Variable;
        _target->Variable = static_cast<std::uint8_t>(std::min(sum, FullCondition));
        _item->Variable = static_cast<std::uint8_t>(std::max(sum - FullCondition, 0));
        if (_item->Variable == 0)
            RemoveItem();
        _pack.Changed();
        return Say(Returned, InventoryUse::UsedRecord);
    }

    ItemUseResult AwakenExoticSwords()
    {
        bool awoke = false;
        // Every such sword in the pack changes, whatever target was chosen, and the shell is spent
        // as for a single use.
        for (const RuntimeItemPtr& item : _pack.Items) {
            if (item->ObjectId != ExoticSwordId)
                continue;
            item->ObjectId = VengewardId;
            awoke = true;
        }
        return awoke ? End(Applied) : Say(NoEffect, SharedDialogs::NoUse);
    }

    ItemUseResult PractiseLute()
    {
        // The song is picked before the practice, so it fits the skill the player had until now.
        const int song = MusicSelection::ForLutePractice(_context->EffectiveStat(ActorAttribute::Barding));
        Practise(ActorAttribute::Barding, _context->Random(120) + 40, StatChangeMode::Absolute);
        auto result = EndSaying(Handled, InventoryUse::UsedRecord);
        result.MusicTrack = song;
        return result;
    }

    // What a use does to its user

    void ChangeCondition(ActorCondition condition, int amount)
    {
        ConditionEngine::Apply(_context->Conditions, condition, amount, &_context->Stats[ActorAttribute::Health],
                               &_context->Stats[ActorAttribute::Stamina]);
    }

    void Improve(ActorAttribute attribute, int delta, StatChangeMode mode, int studyBonus)
    {
        const auto change = StatEngine::Modify(_context->Stats[attribute], attribute, delta, mode, studyBonus);
        ChangedAttributes::Mark(_context->WriteFlag, _context->PartySlot, attribute, change);
    }

    void Practise(ActorAttribute skill, int delta, StatChangeMode mode)
    {
        // Slot 0 gives an index of -1, and the last argument tells BonusFor about that case. Books
        // call Improve with a bonus of 0 instead.
        Improve(skill, delta, mode,
                SkillEmphasis::BonusFor(_context->ReadFlag, _context->PartySlot - 1, skill, _context->PartySlot != 0));
    }

    // What a use does to the item

    void RemoveItem()
    {
        // The item must still be in the pack, which Use has checked, so it may be removed only
        // once. _item keeps it alive, and Say can still read its id.
        const auto place = std::ranges::find(_pack.Items, _item) - _pack.Items.begin();
        _pack.RemoveAt(static_cast<std::size_t>(place));
        _removed = true;
    }

    void SpendUse()
    {
        const bool hasUses = _kind.Has(ObjectFlags::LimitedUses) || _kind.Has(ObjectFlags::B8000);
        // ConsumedOnUse removes the whole entry, whatever its Variable. An item with 3 uses goes
        // to 2 and then 1; the next use removes it if its kind is discarded when empty, and
        // otherwise leaves it at 0.
        if (_kind.Has(ObjectFlags::ConsumedOnUse) ||
            (hasUses && _item->Variable < 2 && _kind.Has(ObjectFlags::DiscardWhenEmpty)))
            RemoveItem();
        else if (hasUses && _item->Variable > 0)
            _item->Variable--;
    }

    /// A potion or a salve always loses a unit, whatever the flags of its kind say.
    ItemUseResult TakeDose(ItemUseOutcome outcome)
    {
        if (_item->Variable < 2)
            RemoveItem();
        else
            _item->Variable--;
        _pack.Changed();
        // Calls Say and not EndSaying, where a Handled outcome would take a second unit.
        return Say(outcome, InventoryUse::UsedRecord);
    }

    ItemUseResult Say(ItemUseOutcome outcome, int dialogId) const
    {
        // Must be built after any removal, because _removed is copied now.
        return {
            .Outcome = outcome,
            .DialogId = dialogId,
            .DialogVar0 = _item->ObjectId,
            .SourceRemoved = _removed,
        };
    }

    /// Most uses end here. An item that did something loses a use.
    ItemUseResult EndSaying(ItemUseOutcome outcome, int dialogId)
    {
        if (outcome == Applied || outcome == Handled)
            SpendUse();
        if (outcome != NoEffect)
            _pack.Changed();
        return Say(outcome, dialogId);
    }

    ItemUseResult End(ItemUseOutcome outcome)
    {
        switch (outcome) {
        case Applied:
            return EndSaying(outcome, InventoryUse::UsedRecord);
        case NoEffect:
            return EndSaying(outcome, SharedDialogs::NoUse);
        default:
            return EndSaying(outcome, 0);
        }
    }

    RuntimeContainer& _pack;
    const RuntimeItemPtr _item;
    const ObjectInfo& _kind;
    const RuntimeItemPtr _target; // null: the item is used alone
    const ObjectInfo& _targetKind;
    const ItemUseContext* _context;
    bool _removed = false;
};

} // namespace

// These are the types whose branch in ItemUse looks at the target, so a new one has to be added in
// both places.
bool InventoryUse::CanUseOnAnotherItem(ObjectType type)
{
    switch (type) {
    case ObjectType::Usable:
    case ObjectType::Repair:
    case ObjectType::Poison:
    case ObjectType::Enhancer:
    case ObjectType::ClericalEnhancer:
    case ObjectType::BowString:
        return true;
    default:
        return false;
    }
}

ItemUseResult InventoryUse::Use(RuntimeContainer& pack, RuntimeItemPtr source, RuntimeItemPtr target,
                                const ObjectInfoSet& objects, const ItemUseContext* context)
{
    // Compares pointers: the very item must be there, not an equal one.
    const auto isHere = [&](const RuntimeItemPtr& item) { return std::ranges::count(pack.Items, item) > 0; };
    if (!objects.GetById(source->ObjectId) || !isHere(source)) // the item may have gone since it was chosen
        return {};
    // A target that is gone, or that is the item itself, counts as none, and the item is then used
    // alone.
    if (target == source || !isHere(target))
        target = nullptr;
    return ItemUse(pack, std::move(source), std::move(target), objects, context).Run();
}

// Puts out whatever is lit in a pack and takes the price for it. A stack of 3 torches ends as 2
// unlit ones, and a last torch vanishes. The ring loses a unit but stays in the pack even at 0,
// and other lights keep their Variable.
bool ItemLight::BurnDown(RuntimeContainer& pack)
{
    bool burned = false;
    std::erase_if(pack.Items, [&](const RuntimeItemPtr& item) {
        if (!item->Has(ItemFlags::Lit))
            return false;
        burned = true;
        item->Clear(ItemFlags::Lit);
        const bool isTorch = item->ObjectId == ItemIds::Torch;
        if (isTorch && item->Variable <= 1)
            return true;
        if (item->Variable > 0 && (isTorch || item->ObjectId == InventoryTransfer::RingOfVelkasId))
            item->Variable--;
        return false;
    });
    if (burned)
        pack.Changed();
    return burned;
}

bool ItemUseSound::Sounds(ItemUseOutcome outcome)
{
    // Returned is silent although something may have happened, as when a light is put out.
    return outcome != NoEffect && outcome != NotPorted && outcome != Returned;
}

} // namespace Quillmere
