#pragma once

namespace Quillmere {

class GameSession;

/// What the beginning of a chapter does to the party: its packs, its purse, its lights and its wounds.
namespace ChapterBelongings {

/// Notes the purse, and ends what lasts for a while. Comes before the chapter's own data.
void CloseBooks(GameSession& session, int chapter);
/// Moves goods and heals the party. Comes after the chapter's own data.
void HandOver(GameSession& session, int chapter);

} // namespace ChapterBelongings

} // namespace Quillmere
