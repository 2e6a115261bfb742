#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

class GameFontText;

/// Writes and draws on a character sheet. Positions are in pixels of 1600 x 1200; pens are colours of the palette.
class SheetWriter {
public:
    /// Adds an empty sheet to the stage, behind everything else. It takes no clicks.
    SheetWriter(Ui::Element& stage, std::string name, std::shared_ptr<const PaletteResource> palette,
                std::shared_ptr<GameFontText> letters);

    const Ui::ElementPtr Sheet;

    enum Side { Begins, Ends }; // whether a text begins or ends at its place
    /// The letters shrink when the text is wider than `room`. With 0, they never do.
    std::shared_ptr<Ui::Label> Write(std::string text, Vec2 at, int pen, int shadowPen, Side side = Begins,
                                     float room = 0) const;
    void Place(const Ui::ElementPtr& element, Vec2 at) const;
    Ui::ElementPtr Box(std::string name, const Rect& place) const;
    Ui::ElementPtr Box(std::string name, const Rect& place, int pen, Rgba fallback) const;
    /// Draws a picture at its own size. Does nothing when the picture is null.
    void Draw(std::string name, const std::shared_ptr<const Sprite>& picture, Vec2 at, ImageFlags flags = {},
              Ui::Element* inside = nullptr) const;
    Rgba ColorOf(int pen, Rgba fallback) const;

private:
    const std::shared_ptr<const PaletteResource> _palette;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
