#pragma once

#include "engine/ui/widgets/Label.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

class GameFontText;
class GameSession;

/// The table of camps and inns: each member's rations, and the sum of his health and stamina.
class RestPartyTableView {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<GameFontText> Letters;
        std::shared_ptr<const PaletteResource> Pens;
    };
    /// `layer` must be 1600 x 1200 pixels large.
    RestPartyTableView(Ui::Element& layer, Needs needs);

    void Refresh();

private:
    void AddRow(int slot, int character);
    std::shared_ptr<Ui::Label> Centred(std::string text, int column, int y) const;
    std::shared_ptr<Ui::Label> Write(std::string text, int x, int y, int pen) const;
    Rgba Ink(int pen) const;

    const Needs _needs;
    const Ui::ElementPtr _rows;
};

} // namespace Quillmere
