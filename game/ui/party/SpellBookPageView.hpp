/*
 * Declares a view that keeps one page at a time: Draw replaces the page before it, and Clear
 * removes it.
 */
#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellBook.hpp"

namespace Quillmere {

class GameFontText;
class IResourceProviderService;

/// Draws the page that lists a character's spells by school.
class SpellBookPageView {
public:
    SpellBookPageView(std::shared_ptr<IResourceProviderService> pictures, std::shared_ptr<GameFontText> letters)
        : _pictures(std::move(pictures)), _letters(std::move(letters))
    {
    }

    void Draw(Ui::Element& stage, const SpellBookPage& page, const KnownSpells& known);
    void Clear();

private:
    const std::shared_ptr<IResourceProviderService> _pictures;
    const std::shared_ptr<GameFontText> _letters;
    // The sheet on the stage; null before the first Draw and after Clear.
    Ui::ElementPtr _page;
};

} // namespace Quillmere
