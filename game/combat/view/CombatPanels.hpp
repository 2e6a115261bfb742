#pragma once

#include "game/combat/view/CombatPanelContent.hpp"
#include "game/records/party/ActorAttribute.hpp"

#include <functional>

/// The texts on the parchment of the old screen, in the player's language.
namespace Quillmere {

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

    /// The damage is never below 1, the accuracy never below 2 percent.
    static Attack Of(int strength, int weaponDamage, int accuracyMelee, int weaponAccuracy);

    bool operator==(const Attack&) const = default;
};

CombatPanelContent Content(Attack thrust, const std::optional<Attack>& swing);

} // namespace MeleeStatsPanel

/// What the parchment says while the player chooses a target for a shot.
namespace ShootTargetPanel {

struct Target {
    int HitChance = 0; // percent
    int Damage = 0;
};

/// The name of the quarrels takes one or two lines. Without a target the panel tells how many quarrels are left.
CombatPanelContent Content(const std::vector<std::string>& quarrelName, int quarrelsRemaining,
                           const std::optional<Target>& target);

/// The kind of quarrels that the panel names: that of the button under the pointer if the shooter has any of them, or
/// else the selected one.
int PreviewedKind(int hoveredActionId, int selectedKind, const std::function<int(int kind)>& countOfKind);

} // namespace ShootTargetPanel

/// What the parchment says while the player chooses a target for a spell.
namespace SpellTargetPanel {

struct Target {
    int HitChance = 0; // percent
    int Damage = 0;
};

/// Whether the panel shows the chance to hit and the damage.
bool ShowsTargetStats(bool isLivingEnemy, int targetingType, int spellId);
CombatPanelContent Content(const std::string& spellName, const std::optional<Target>& target);

} // namespace SpellTargetPanel

} // namespace Quillmere
