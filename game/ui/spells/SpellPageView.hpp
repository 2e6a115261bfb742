#pragma once

#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameFontText;
namespace Ui {
class Label;
}

/// The page beside the ring: the names of spells, or what there is to know of one.
class SpellPageView {
public:
    /// `look` is a class for the style of all lines.
    SpellPageView(Ui::Element& ground, std::shared_ptr<GameFontText> letters, std::string look = {});

    /// `dull` are names of spells that can't be cast now.
    void ShowNames(const std::vector<std::string>& names, const std::vector<std::string>& dull = {});
    struct Words {
        std::string Title;
        std::vector<std::string> Lines; // empty ones take no row
        std::string Health;             // of the caster; may be empty
    };
    void ShowSpell(const Words& words);

private:
    Ui::ElementPtr AddTitle(const std::string& text, int top);
    std::shared_ptr<Ui::Label> MakeLine(const std::string& text, int left, int top) const;
    void AddLine(const std::string& text, int top);

    const std::shared_ptr<GameFontText> _letters;
    const std::string _look;
    const Ui::ElementPtr _page;
};

} // namespace Quillmere
