#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"

namespace Quillmere {

class GameSession;

namespace DialogSlotContextFactory {

/// What dialogues can name as the game stands. An event about a character who has left the party is about the chapter's
/// speaker from now on.
DialogSlotContext FromSession(const std::shared_ptr<GameSession>& session);

/// Money, prices and throws change while people talk.
void RefreshNumbers(DialogSlotContext& context, GameSession& session);

} // namespace DialogSlotContextFactory

} // namespace Quillmere
