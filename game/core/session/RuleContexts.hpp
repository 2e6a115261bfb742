#pragma once

#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/items/InventoryUse.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

class GameSession;

/// What rules want to know of the running game. Make a context anew for each call: it points into the session, which
/// may hold another game after a wait.
namespace RuleContexts {

TransferContext ForTransfer(GameSession& session);
/// None for a character that doesn't exist. A caller in a fight or a location says so in the context.
std::optional<ItemUseContext> ForItemUse(GameSession& session, int character);
/// What a caster can do outside fights. In a fight the caller adds how many fight.
SpellCastContext ForCasting(GameSession& session, int character);

} // namespace RuleContexts

} // namespace Quillmere
