/*
 * Holds what the player has picked for a cast: the caster, the school, the spell and its powers.
 * The constructor starts from the fight's visit or, outside a fight, from the choice kept in the
 * session. ChooseCaster and ChooseSchool store their changes through Remember. Offered and
 * ChooseSpell both ask PowersFor, so a sign is offered by the same rule by which its spell can be
 * chosen. With turns the chosen spell and a power into the CastChoice.
 */
#include "game/ui/spells/SpellChoice.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellStrength.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

SpellChoice::SpellChoice(std::shared_ptr<GameSession> session, std::shared_ptr<const CastFiles> files,
                         std::optional<CastVisit> fight)
    : _session(std::move(session)), _files(std::move(files)), _fight(std::move(fight))
{
    const GameSession& game = *_session;
    if (_fight) {
        _slot = _fight->PartySlot;
        // A school outside the range moves to the nearest valid one, so -1 becomes 0. Without a
        // shared school the first is shown.
        _school = _fight->School ? std::clamp(*_fight->School, 0, CastMenuSelection::SchoolCount - 1) : 0;
        return;
    }
    std::vector<bool> canCast;
    for (int slot = 0; slot < std::ssize(game.Marching.ActivePartyIndices); slot++)
        canCast.push_back(CanCast(slot));
    _slot = CastMenuSelection::ResolveCasterSlot(game.Spells.CastMenuCasterSlot, canCast);
    _school = CastMenuSelection::ResolveSchool(game.Spells.CastMenuSchool);
    // Stored at once, since resolving may have replaced the remembered slot or school.
    Remember();
}

int SpellChoice::CharacterIn(int slot) const
{
    const auto& party = _session->Marching.ActivePartyIndices;
    // A slot outside the party gives -1, which stands for no character.
    return slot >= 0 && slot < std::ssize(party) ? party[slot] : -1;
}

bool SpellChoice::CanCast(int slot) const
{
    return _session->Party.IsCaster(CharacterIn(slot));
}

/// Called at each choice, because another game may be loaded before the screen has closed.
void SpellChoice::Remember() const
{
    // In a fight only the visit's shared school is updated, if there is one; the session's menu
    // choice stays as it was.
    if (_fight) {
        if (_fight->School)
            *_fight->School = _school;
    } else if (_slot >= 0) {
        // Without a caster's slot the school isn't stored either.
        _session->Spells.CastMenuCasterSlot = _slot;
        _session->Spells.CastMenuSchool = _school;
    }
}

bool SpellChoice::ChooseCaster(int slot)
{
    if (!CanCast(slot))
        return false;
    // The visit fixes the caster in a fight, so the slot stays, though the call still returns true
    // for a slot that holds a caster.
    if (!_fight)
        _slot = slot;
    Remember();
    return true;
}

bool SpellChoice::ChooseSchool(int school)
{
    // False means that this school was already chosen, not that it was refused.
    if (std::exchange(_school, school) == school)
        return false;
    Remember();
    return true;
}

std::vector<SpellSymbolNode> SpellChoice::Offered() const
{
    std::vector<SpellSymbolNode> offered;
    const auto& school = _files->Schools.at(static_cast<std::size_t>(_school));
    if (!school)
        return offered;
    for (const SpellSymbolNode& node : school->Nodes) {
        // A spell gets one sign, even if several nodes carry it: the first node that passes the
        // tests below.
        const bool isNew = std::ranges::find(offered, node.SpellId, &SpellSymbolNode::SpellId) == offered.end();
        if (isNew && _files->Signs && _files->Signs->GlyphFor(node.FontGlyph) && PowersFor(node.SpellId))
            offered.push_back(node);
    }
    return offered;
}

// Collects the spells that the caster knows but that aren't among `offered`. PowersFor isn't
// asked, so spells that can't be cast now are included.
std::vector<SpellSymbolNode> SpellChoice::KnownBesides(std::span<const SpellSymbolNode> offered) const
{
    std::vector<SpellSymbolNode> others;
    const auto& school = _files->Schools.at(static_cast<std::size_t>(_school));
    const KnownSpells* const known = Caster() < 0 ? nullptr : _session->Party.KnownSpellsOf(Caster());
    if (!school || !known)
        return others;
    for (const SpellSymbolNode& node : school->Nodes) {
        const auto isThere = [&](std::span<const SpellSymbolNode> nodes) {
            return std::ranges::find(nodes, node.SpellId, &SpellSymbolNode::SpellId) != nodes.end();
        };
        if (!isThere(offered) && !isThere(others) && _files->Find(node.SpellId) &&
            SpellBook::IsKnown(*known, node.SpellId) && _files->Signs && _files->Signs->GlyphFor(node.FontGlyph))
            others.push_back(node);
    }
    return others;
}

std::string SpellChoice::CasterText() const
{
    const int caster = Caster();
    const ActorStats* const stats = _session->Party.StatsOf(caster);
    if (!stats)
        return {};
    const auto text = [&](std::string_view key, ActorAttribute attribute) {
        return UiTemplates::Format(key, {{"current", (*stats)[attribute].Base}, {"max", (*stats)[attribute].Max}});
    };
    return UiTemplates::Format(UiTemplates::EnhancedCastPool,
                               {{"health", text(UiTemplates::EnhancedCastHealth, ActorAttribute::Health)},
                                {"stamina", text(UiTemplates::EnhancedCastStamina, ActorAttribute::Stamina)}});
}

/// The powers that the caster can give to a spell. Unset when he can't cast it.
std::optional<PowerRange> SpellChoice::PowersFor(int spell) const
{
    const Quillmere::Spell* const record = _files->Find(spell);
    // The two sides must differ: a field spell in a fight and a fight spell outside one are both
    // refused here.
    if (!record || Caster() < 0 || _fight.has_value() == FieldSpells::IsFieldSpell(spell))
        return {};
    SpellCastContext context = RuleContexts::ForCasting(*_session, Caster());
    context.CombatActorCount = _fight ? _fight->FightActorCount : 0;
    if (!SpellCasting::IsCastable(spell, *record, context))
        return {};
    PowerRange powers = SpellCasting::GetPowerRange(*record, context);
    // A maximum of 40 on a ring with 30 places becomes 30.
    if (!powers.IsFixed()) // a fixed power isn't chosen on the ring
        powers.Maximum = std::min(powers.Maximum, _files->PowerPlaces());
    // A range that ends below 1 counts as none, which agrees with CastAsync refusing powers under
    // 1.
    return powers.IsEmpty() || powers.Maximum < 1 ? std::nullopt : std::optional(powers);
}

bool SpellChoice::ChooseSpell(int spell)
{
    // A refused spell leaves the earlier spell and its powers in place.
    const auto powers = PowersFor(spell);
    if (!powers)
        return false;
    _spell = spell;
    _powers = *powers;
    return true;
}

CastChoice SpellChoice::With(int power) const
{
    const Quillmere::Spell* const record = _files->Find(_spell);
    return {.SpellId = _spell, .Power = power, .Duration = record ? record->Duration : 0};
}

int SpellChoice::DamageOf(int spell, int power) const
{
    const Quillmere::Spell* const record = _files->Find(spell);
    // Without a record the magnitude is a fixed one, and the power makes no difference.
    return record ? SpellEffectMagnitude::Calculate(*record, spell, power, false)
                  : SpellEffectMagnitude::TempestOfWrathMagnitude;
}

} // namespace Quillmere
