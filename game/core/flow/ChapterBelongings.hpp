#pragma once

namespace Quillmere {

class GameSession;

/// Changes the party's goods, gold, lights and health when a chapter begins.
namespace ChapterBelongings {

/// Call before the chapter's data are loaded. Records the party's gold, and ends all timed lights and spells.
void CloseBooks(GameSession& session, int chapter);
/// Call after the chapter's data are loaded. Moves goods and heals the party.
void HandOver(GameSession& session, int chapter);

} // namespace ChapterBelongings

} // namespace Quillmere
