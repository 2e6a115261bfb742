#pragma once

namespace Quillmere {

class GameSession;

/// What the beginning of a chapter does to the party: its packs, its purse, its lights and its wounds.
namespace ChapterBelongings {

/// Before the chapter's own data are applied: the purse is noted, and what lasts for a while ends.
void CloseBooks(GameSession& session, int chapter);
/// After them: goods change hands, and everybody is well.
void HandOver(GameSession& session, int chapter);

} // namespace ChapterBelongings

} // namespace Quillmere
