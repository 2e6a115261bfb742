#pragma once

namespace Quillmere {

class GameSession;

/// Changes the party's goods, gold, lights and health when a chapter begins.
namespace ChapterBelongings {

/// Ends all timed lights and spells, and records the party's gold: a later chapter may give it back.
void BeforeChapterData(GameSession& session, int chapter);
/// Heals the party. Some chapters also move goods or change the gold.
void AfterChapterData(GameSession& session, int chapter);

} // namespace ChapterBelongings

} // namespace Quillmere
