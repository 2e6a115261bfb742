#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

class GameFontText;

/// Writes and draws on a sheet of the old game, in pens of a palette. Places are canonical.
class SheetWriter {
public:
    /// Adds the sheet to the stage, behind all that stands there. It takes no clicks.
    SheetWriter(Ui::Element& stage, std::string name, std::shared_ptr<const PaletteResource> palette,
                std::shared_ptr<GameFontText> letters);

    const Ui::ElementPtr Sheet;

    enum Side { Begins, Ends }; // whether a text begins or ends at its place
    /// A text that is wider than its room gets smaller letters. 0: there is room for any.
    std::shared_ptr<Ui::Label> Write(std::string text, Vec2 at, int pen, int shadowPen, Side side = Begins,
                                     float room = 0) const;
    void Place(const Ui::ElementPtr& element, Vec2 at) const;
    Ui::ElementPtr Box(std::string name, const Rect& place) const;
    Ui::ElementPtr Box(std::string name, const Rect& place, int pen, Rgba fallback) const;
    /// Draws a picture at its own size. It may be null.
    void Draw(std::string name, const std::shared_ptr<const Sprite>& picture, Vec2 at, ImageFlags flags = {},
              Ui::Element* inside = nullptr) const;
    Rgba ColorOf(int pen, Rgba fallback) const;

private:
    const std::shared_ptr<const PaletteResource> _palette;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
