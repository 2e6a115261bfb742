#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"

namespace Quillmere {

class GameFontText;

/// Writes and draws on a sheet of the old game, in the pens of its palette. Places are canonical.
class SheetWriter {
public:
    /// On an element of its own, which covers the stage behind all that stands there, and takes no clicks.
    SheetWriter(Ui::Element& stage, std::string name, std::shared_ptr<const PaletteResource> palette,
                std::shared_ptr<GameFontText> letters);

    const Ui::ElementPtr Sheet;

    enum Side { Begins, Ends }; // at the given place
    /// What is wider than its room gets smaller letters. 0: there is no end.
    std::shared_ptr<Ui::Label> Write(std::string text, Vec2 at, int pen, int shadowPen, Side side = Begins,
                                     float room = 0) const;
    void Place(const Ui::ElementPtr& element, Vec2 at) const;
    Ui::ElementPtr Box(std::string name, const Rect& place) const;
    Ui::ElementPtr Box(std::string name, const Rect& place, int pen, Rgba fallback) const;
    /// At its own size. Null draws nothing.
    void Draw(std::string name, const std::shared_ptr<const Sprite>& picture, Vec2 at, ImageFlags flags = {},
              Ui::Element* inside = nullptr) const;
    Rgba ColorOf(int pen, Rgba fallback) const;

private:
    const std::shared_ptr<const PaletteResource> _palette;
    const std::shared_ptr<GameFontText> _letters;
};

} // namespace Quillmere
