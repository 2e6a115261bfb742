#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"

namespace Quillmere {

class GameSession;

namespace DialogSlotContextFactory {

/// Collects what a dialogue's texts can name. When the event's character has left the party, the chapter's speaker
/// takes his place, in the session as well.
DialogSlotContext FromSession(const std::shared_ptr<GameSession>& session);

/// Updates the numbers that change while a dialogue plays, such as the party's money.
void RefreshNumbers(DialogSlotContext& context, GameSession& session);

} // namespace DialogSlotContextFactory

} // namespace Quillmere
