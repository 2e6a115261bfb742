#pragma once

namespace Quillmere {

/// Knows who travels in a chapter, and what else its beginning changes.
class IChapterSetup {
public:
    virtual ~IChapterSetup() = default;

    /// Carries out the old game's set-up dialogue, which has no page.
    virtual void RunChapterSetup(int chapter) = 0;
};

} // namespace Quillmere
