#pragma once

#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/InventoryUse.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

class GameSession;

/// Collects what rules need from the running game. A context points into the session, so make a new one for each call
/// and keep none across a wait.
namespace RuleContexts {

TransferContext ForTransfer(GameSession& session);
/// None for an unknown character. Callers in a fight or a town scene set InCombat or InLocationScene.
std::optional<ItemUseContext> ForItemUse(GameSession& session, int character);
/// The context is for casting outside fights. In a fight the caller sets CombatActorCount.
SpellCastContext ForCasting(GameSession& session, int character);

} // namespace RuleContexts

} // namespace Quillmere
