#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"

namespace Quillmere {

class GameSession;

namespace DialogSlotContextFactory {

/// Collects what a dialogue's texts can name. If the session's EventActor isn't in the party, the chapter's speaker
/// replaces him.
DialogSlotContext FromSession(const std::shared_ptr<GameSession>& session);

/// Updates the numbers that change while a dialogue plays, such as the party's money.
void RefreshNumbers(DialogSlotContext& context, GameSession& session);

} // namespace DialogSlotContextFactory

} // namespace Quillmere
