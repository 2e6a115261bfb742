#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"

namespace Quillmere {

class GameSession;

namespace DialogSlotContextFactory {

/// Collects what a dialogue's texts can name. If the session's EventActor isn't in the party, the chapter's speaker
/// replaces him.
DialogSlotContext FromSession(const std::shared_ptr<GameSession>& session);

/// Updates what changes while a dialogue plays: the party, its money, and whom conditions and actions have noted, such
/// as the one who carries what they ask for.
void Refresh(DialogSlotContext& context, GameSession& session);

} // namespace DialogSlotContextFactory

} // namespace Quillmere
