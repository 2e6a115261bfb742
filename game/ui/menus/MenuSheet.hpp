#pragma once

#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

/// The sheet of parchment for the mods' screens, in a frame of stone on marble. It is as high as what stands on it.
class MenuSheet {
public:
    MenuSheet(const Ui::ElementPtr& root, const std::shared_ptr<EnhancedArt>& art);
    MenuSheet(const MenuSheet&) = delete;

    Ui::Element& Paper() const { return *_sheet; }

private:
    void DrawFrame();

    const Ui::ElementPtr _stage, _sheet;
    StoneFrame _frame;
};

/// Makes a text fit on one line: replaces line feeds by blanks, and cuts it to `most` letters.
std::string OneLine(std::string_view text, std::size_t most);

} // namespace Quillmere
