#pragma once

#include "game/combat/view/CombatPanelContent.hpp"
#include "game/records/party/ActorAttribute.hpp"

#include <functional>

/// What the parchment tells of a choice, in the current language and at the places of CombatPanelLayout.
namespace Quillmere {

/// A fighter's health, stamina, speed and strength.
namespace ActorStatsPanel {

inline constexpr std::array<ActorAttribute, 4> Rows{ActorAttribute::Health, ActorAttribute::Stamina,
                                                    ActorAttribute::Speed, ActorAttribute::Strength};

CombatPanelContent Content(const std::string& name, const std::array<int, Rows.size()>& values);

} // namespace ActorStatsPanel

/// What a thrust and a swing would do.
namespace MeleeStatsPanel {

struct Attack {
    int Damage = 0;
    int Accuracy = 0; // percent

    /// Never less than there is of either.
    static Attack Of(int strength, int weaponDamage, int accuracyMelee, int weaponAccuracy);

    bool operator==(const Attack&) const = default;
};

/// Without a swing when that isn't possible.
CombatPanelContent Content(Attack thrust, const std::optional<Attack>& swing);

} // namespace MeleeStatsPanel

/// What the parchment says while the player chooses a target for a shot.
namespace ShootTargetPanel {

struct Target {
    int HitChance = 0; // percent
    int Damage = 0;
};

/// The name of the quarrels stands on one or two lines. Without a target it tells how many are left.
CombatPanelContent Content(const std::vector<std::string>& quarrelName, int quarrelsRemaining,
                           const std::optional<Target>& target);

/// The kind that it tells of: the one below the pointer, if there are any, or else the one that is chosen.
int PreviewedKind(int hoveredActionId, int selectedKind, const std::function<int(int kind)>& countOfKind);

} // namespace ShootTargetPanel

/// The same for a spell.
namespace SpellTargetPanel {

struct Target {
    int HitChance = 0; // percent
    int Damage = 0;
};

/// Only spells that can miss tell more than their name.
bool ShowsTargetStats(bool isLivingEnemy, int targetingType, int spellId);
CombatPanelContent Content(const std::string& spellName, const std::optional<Target>& target);

} // namespace SpellTargetPanel

} // namespace Quillmere
