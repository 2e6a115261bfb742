#pragma once

#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

/// A sheet of parchment in a frame of stone, on marble: what the screens for mods are written on. The sheet is as high
/// as what stands on it.
class MenuSheet {
public:
    /// `root` is that of a screen's document.
    MenuSheet(const Ui::ElementPtr& root, const std::shared_ptr<EnhancedArt>& art);
    MenuSheet(const MenuSheet&) = delete;

    Ui::Element& Paper() const { return *_sheet; }

private:
    void DrawFrame();

    const Ui::ElementPtr _stage, _sheet;
    StoneFrame _frame;
};

/// A text of a stranger for one line: without line feeds, and cut after so many letters.
std::string OneLine(std::string_view text, std::size_t most);

} // namespace Quillmere
