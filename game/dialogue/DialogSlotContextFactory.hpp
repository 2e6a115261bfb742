#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"

namespace Quillmere {

class GameSession;

namespace DialogSlotContextFactory {

/// Collects what a dialogue's texts can name. When the character whom the dialogue is about has left the party, the
/// member who speaks for it in this chapter takes his place, in the session as well.
DialogSlotContext FromSession(const std::shared_ptr<GameSession>& session);

/// Updates the numbers that change while a dialogue plays, such as the party's money.
void RefreshNumbers(DialogSlotContext& context, GameSession& session);

} // namespace DialogSlotContextFactory

} // namespace Quillmere
