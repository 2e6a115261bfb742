#pragma once

#include "game/rules/spells/SpellCasting.hpp"
#include "game/ui/spells/CastFiles.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

class GameSession;

/// Who casts what, and how much of it: caster, school, spell and power, one after the other. The session remembers
/// caster and school, a fighter his own school.
class SpellChoice {
public:
    /// Without a fight the party is on its way.
    SpellChoice(std::shared_ptr<GameSession> session, std::shared_ptr<const CastFiles> files,
                std::optional<CastVisit> fight);

    /// A place in the party; -1 when nobody can cast.
    int Slot() const { return _slot; }
    /// A character, or -1.
    int Caster() const { return CharacterIn(_slot); }
    /// -1 for an empty place.
    int CharacterIn(int slot) const;
    /// False for somebody who can't cast. In a fight it is whoever has the turn.
    bool ChooseCaster(int slot);

    int School() const { return _school; }
    /// False for the one that is chosen already.
    bool ChooseSchool(int school);

    /// Those of the school that the caster can cast here and now: each spell once, and only with a power to choose.
    std::vector<SpellSymbolNode> Offered() const;

    /// The others that the caster knows.
    std::vector<SpellSymbolNode> KnownBesides(std::span<const SpellSymbolNode> offered) const;

    /// False for a spell that isn't offered.
    bool ChooseSpell(int spell);
    /// -1 until one is chosen.
    int Spell() const { return _spell; }
    void DropSpell() { _spell = -1; }
    PowerRange Powers() const { return _powers; }
    CastChoice With(int power) const;

    /// How the caster feels, in words.
    std::string CasterText() const;
    /// What the spell does with that power; see SpellInfoPanel::DamageLineIsReplaced.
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
