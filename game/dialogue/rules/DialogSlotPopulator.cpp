#include "game/dialogue/rules/DialogSlotPopulator.hpp"

#include "game/dialogue/rules/GermanCaseCodes.hpp"
#include "game/rules/party/ActorLabels.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/text/UiStrings.hpp"

namespace Quillmere::DialogSlotPopulator {

namespace {

// Ends the search when no member can fit, such as KindRandomOneHalf in a party of characters 0 and
// 1.
constexpr int RandomDrawLimit = 500;

// What Fill hands to Assign. `kind` is a character number, CreatureActor or NoActor, and `noun`
// stays empty for characters, money and numbers.
struct Slot {
    std::string name;
    int kind = DialogSlotTable::NoActor;
    std::string noun;
};

Slot Actor(int actorId, const DialogSlotContext& context)
{
    return {context.NameOf(actorId), actorId};
}

bool SatisfiesKind(int kind, int candidate, const DialogSlotContext& context)
{
    switch (kind) {
    case KindRandomOneHalf:
        return candidate == 2 || candidate == 3 || candidate == 5;
    case KindRandomOtherHalf:
        return candidate == 0 || candidate == 1 || candidate == 4;
    case KindRandomLast:
        return candidate == 1 || candidate == 5;
    // KindRandomFirst has no case of its own and accepts anybody through the default.
    case KindRandomNotSpeaker:
        return candidate != context.ChapterSpeakerId;
    default:
        return true;
    }
}

/// Draws until a member fits and isn't in an earlier slot. Each draw uses up a roll, so their number matters.
std::optional<Slot> RandomActor(const DialogSlotTable& table, int slot, int kind, int aux,
                                const DialogSlotContext& context)
{
    const int count = static_cast<int>(context.PartyRoster.size());
    // Without members there is nobody to fall back on either, so the slot keeps its name.
    if (count == 0)
        return {};
    for (int draw = 0; draw < RandomDrawLimit; draw++) {
        // Without a generator each draw is the first member, so either that one fits or the loop
        // runs out. A roll outside the roster also counts as the first member.
        const int roll = context.Random ? context.Random(count) : 0;
        const int candidate = context.PartyRoster[roll >= 0 && roll < count ? roll : 0];
        if (!table.IsTakenBelow(slot, candidate) && SatisfiesKind(kind, candidate, context))
            return Actor(candidate, context);
    }
    // `aux` counts slots from 1, so 5 copies the character in slot 4. With 0 the first member is
    // taken, even one who is already in an earlier slot.
    const bool copies = aux >= 1 && aux <= DialogSlotTable::SlotCount;
    return Actor(copies ? table.Kinds[aux - 1] : context.PartyRoster.front(), context);
}

/// Returns none when the slot keeps its name.
std::optional<Slot> Fill(const DialogSlotTable& table, int slot, int kind, int aux, const DialogSlotContext& context)
{
    const auto money = [](int groats) { return MoneyFormatter::Format(groats, CurrencyStyle::CrownsAndGroats); };
    // Kind 1 is character 0 and kind 6 is character 5. They needn't be in the party.
    if (kind >= 1 && kind <= 6)
        return Actor(kind - 1, context);
    switch (kind) {
    case KindChapterSpeaker:
        return Actor(context.ChapterSpeakerId, context);
    case KindPrimaryActor:
    case KindPrimaryActorAlt:
        return Actor(context.PrimaryActorId, context);
    case KindSecondaryActor:
        return Actor(context.SecondaryActorId, context);
    case KindTertiaryActor:
        return Actor(context.TertiaryActorId, context);
    case KindRandomFirst:
    case KindRandomOneHalf:
    case KindRandomOtherHalf:
    case KindRandomLast:
    case KindRandomNotSpeaker:
        return RandomActor(table, slot, kind, aux, context);
    case KindCreatureName:
        return Slot{context.CreatureNameOf ? context.CreatureNameOf(context.CreatureType) : "",
                    DialogSlotTable::CreatureActor, GermanCaseCodes::CreatureNoun(context.CreatureType)};
    case KindObjectName:
        return Slot{.name = context.ObjectNameOf ? context.ObjectNameOf(context.KeyObjectId) : "",
                    .noun = GermanCaseCodes::ObjectNoun(context.KeyObjectId)};
    case SourceQuotedMoney:
        return Slot{money(context.QuotedAmount)};
    case SourcePartyMoney:
        return Slot{money(context.PartyMoneyInGroats)};
    case SourceQuotedNumber:
        return Slot{std::to_string(context.QuotedAmount)};
    case SourceGlobal30015:
        return Slot{std::to_string(context.Global30015)};
    case SourceGlobal30018:
        return Slot{std::to_string(context.Global30018)};
    case KindShopOrTavernKeeper:
        return Slot{UiStrings::Get(context.IsRestEncounter ? "base:uistring:npc.tavernkeeper"
                                                           : "base:uistring:npc.shopkeeper")};
    case KindAttributeName:
        return Slot{ActorLabels::AttributeName(context.Global30018)};
    // KindAttributeNameAndValue ends up here too, because Assign writes its two names itself.
    default:
        return {};
    }
}

} // namespace

DialogSlotTable CreateForPlay(const DialogSlotContext& context)
{
    DialogSlotTable table;
    ReplaceThoseWhoLeft(table, context);
    return table;
}

void ReplaceThoseWhoLeft(DialogSlotTable& table, const DialogSlotContext& context)
{
    // The order matters, since a draw avoids the people in lower slots. With chapter speaker 0 and
    // the party 0, 1, 2, slot 4 gets 0, slot 5 must then take 1, slot 3 gets 2, and slot 0 is 1 or
    // 2. Slot 0 has no slots below it, so it may repeat somebody.
    constexpr std::pair<int, int> standing[] = {
        {4, KindChapterSpeaker}, {5, KindRandomOtherHalf}, {3, KindRandomOneHalf}, {0, KindRandomNotSpeaker}};
    for (const auto& [slot, kind] : standing) {
        // A new table holds NoActor, which is in no roster, so its four slots are all filled.
        // Later calls leave alone those whose people are still in the party.
        if (table.Chosen.contains(slot) || std::ranges::count(context.PartyRoster, table.Kinds[slot]) > 0)
            continue;
        Assign(table, slot, kind, 0, context);
        table.Chosen.erase(slot);
    }
}

bool StillFits(const DialogSlotTable& table, int slot, const DialogSlotContext& context)
{
    if (slot < 0 || slot >= DialogSlotTable::SlotCount)
        return false;
    const int somebody = table.Kinds[static_cast<std::size_t>(slot)];
    return std::ranges::count(context.PartyRoster, somebody) > 0 && !table.IsTakenBelow(slot, somebody);
}

void Assign(DialogSlotTable& table, int slot, int kind, int aux, const DialogSlotContext& context)
{
    if (slot < 0 || slot >= DialogSlotTable::SlotCount)
        return;
    // The mark is set even when Fill finds nothing, so ReplaceThoseWhoLeft leaves the slot alone
    // from now on.
    table.Chosen.insert(slot);
    const auto index = static_cast<std::size_t>(slot);
    const std::optional<Slot> filled = Fill(table, slot, kind, aux, context);
    // Number and noun are reset for an unknown kind although the name stays, so the slot no longer
    // refers to a character.
    table.Kinds[index] = filled ? filled->kind : DialogSlotTable::NoActor;
    table.Nouns[index] = filled ? filled->noun : "";
    if (filled)
        table.Names[index] = filled->name;
    // The names go to slots 0 and 1 whatever `slot` says, while the mark and the reset above apply
    // to `slot`. The value is that of CurrentActorId, or 0 without a function to ask.
    if (kind == KindAttributeNameAndValue) {
        const int attribute = context.Global30015;
        table.Names[0] = ActorLabels::AttributeName(attribute);
        table.Names[1] =
            std::to_string(context.AttributeValueOf ? context.AttributeValueOf(context.CurrentActorId, attribute) : 0);
    }
}

void ApplyEntryActions(DialogSlotTable& table, const DialogEntry& entry, const DialogSlotContext& context)
{
    // Later actions see the slots that earlier ones filled, and overwrite them when they name the
    // same slot.
    for (const DialogActionPtr& action : entry.Actions) {
        if (const auto* fills = dynamic_cast<const SetTextVariableAction*>(action.get()))
            Assign(table, fills->Slot, fills->Source, fills->Aux, context);
    }
    // This comes last, so that the amount replaces whatever an action put into slot 0.
    NameAmountOfGift(table, entry);
}

void NameAmountOfGift(DialogSlotTable& table, const DialogEntry& entry)
{
    if (entry.Key != "base:ddx:dial_z13:14835")
        return;
    for (const DialogActionPtr& action : entry.Actions) {
        // The first gift counts. Its amount replaces just the name, not the number or the noun of
        // the slot.
        if (const auto* gift = dynamic_cast<const GiveItemAction*>(action.get())) {
            table.Names[0] = std::to_string(gift->Amount);
            return;
        }
    }
}

} // namespace Quillmere::DialogSlotPopulator
