#pragma once

namespace Quillmere {

class GameSession;

/// Changes the party's goods, gold, lights and health when a chapter begins.
namespace ChapterBelongings {

/// Call before the chapter's data are loaded. Ends all timed lights and spells, and records the party's gold: a later
/// chapter may give it back.
void CloseBooks(GameSession& session, int chapter);
/// Call after the chapter's data are loaded. Heals the party. Some chapters also move goods or change the gold.
void HandOver(GameSession& session, int chapter);

} // namespace ChapterBelongings

} // namespace Quillmere
