#pragma once

#include "game/rules/spells/SpellCasting.hpp"
#include "game/ui/spells/CastFiles.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

class GameSession;

/// What the player has chosen on the casting screen: caster, school, spell and power. The game remembers caster and
/// school for the next time; in a fight, each fighter has his own school.
class SpellChoice {
public:
    /// `fight` is unset while the party travels.
    SpellChoice(std::shared_ptr<GameSession> session, std::shared_ptr<const CastFiles> files,
                std::optional<CastVisit> fight);

    /// The caster's place in the party; -1 when nobody can cast.
    int Slot() const { return _slot; }
    int Caster() const { return CharacterIn(_slot); }
    /// The character at a place in the party; -1 for an empty place.
    int CharacterIn(int slot) const;
    /// False when the member can't cast. Changes nothing in a fight, where the caster is the fighter who has the turn.
    bool ChooseCaster(int slot);

    int School() const { return _school; }
    /// False when the school was chosen already.
    bool ChooseSchool(int school);

    /// The school's spells that the caster can cast here and now.
    std::vector<SpellSymbolNode> Offered() const;
    /// The school's other spells that the caster knows.
    std::vector<SpellSymbolNode> KnownBesides(std::span<const SpellSymbolNode> offered) const;

    /// False when the spell isn't offered.
    bool ChooseSpell(int spell);
    /// -1 until a spell is chosen.
    int Spell() const { return _spell; }
    void DropSpell() { _spell = -1; }
    PowerRange Powers() const { return _powers; }
    CastChoice With(int power) const;

    /// Such as "Health 30/40 · Stamina 25/35".
    std::string CasterText() const;
    /// The spell's damage, or the points that it heals. 0 and SpellEffectMagnitude::TempestOfWrathMagnitude mean that
    /// there is no number to show.
    int DamageOf(int spell, int power) const;

private:
    bool CanCast(int slot) const;
    std::optional<PowerRange> PowersFor(int spell) const;
    void Remember() const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<const CastFiles> _files;
    const std::optional<CastVisit> _fight;
    int _slot = -1;
    int _school = 0;
    int _spell = -1;
    PowerRange _powers;
};

} // namespace Quillmere
