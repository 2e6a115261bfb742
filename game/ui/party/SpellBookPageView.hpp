#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellBook.hpp"

namespace Quillmere {

class GameFontText;
class IResourceProviderService;

/// Draws the page that lists a character's spells by school.
class SpellBookPageView final : public OwnsFlows {
public:
    SpellBookPageView(std::shared_ptr<IResourceProviderService> pictures, std::shared_ptr<GameFontText> letters)
        : _pictures(std::move(pictures)), _letters(std::move(letters))
    {
    }

    void Draw(Ui::ElementPtr stage, std::shared_ptr<const SpellBookPage> page, KnownSpells known);
    void Clear();

private:
    const std::shared_ptr<IResourceProviderService> _pictures;
    const std::shared_ptr<GameFontText> _letters;
    Ui::ElementPtr _page;
    long _drawing = 0; // the number of the newest drawing; older ones stop
};

} // namespace Quillmere
