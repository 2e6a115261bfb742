#pragma once

#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class GameFontText;
namespace Ui {
class Label;
}

/// The page of the casting screen that lists the spells, or describes one of them.
class SpellPageView {
public:
    /// `look` is a style sheet class for all lines.
    SpellPageView(Ui::Element& ground, std::shared_ptr<GameFontText> letters, std::string look = {});

    /// `dull` are the names of further spells, which can't be cast now.
    void ShowNames(const std::vector<std::string>& names, const std::vector<std::string>& dull = {});
    struct Words {
        std::string Title;
        std::vector<std::string> Lines; // empty lines take no room
        std::string Health;             // the caster's health and stamina; may be empty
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
