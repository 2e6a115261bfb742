#pragma once

#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameFontText;

/// The page beside the ring: the names of spells, or what there is to know of one.
class SpellPageView {
public:
    SpellPageView(Ui::Element& ground, std::shared_ptr<GameFontText> letters);

    void ShowNames(const std::vector<std::string>& names);
    struct Words {
        std::string Title;
        std::vector<std::string> Lines; // empty ones take no row
        std::string Health;             // how the caster feels; may be empty
    };
    void ShowSpell(const Words& words);

private:
    void AddTitle(const std::string& text, int top);
    void AddLine(const std::string& text, int top);

    const std::shared_ptr<GameFontText> _letters;
    const Ui::ElementPtr _page;
};

} // namespace Quillmere
