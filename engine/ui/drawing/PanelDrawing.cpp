/*
 * Holds a panel's fonts, letter atlas and draw list, and sends the list to the renderer. Draw
 * fills the list again only when the panel's looks or the screen's size have changed; otherwise it
 * sends the old one. FindFont goes from the family to the default font and then to the embedded
 * last font.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/ElementDrawing.hpp"

namespace Quillmere::Ui {

struct Panel::Drawing {
    // `lastFace` is declared first and so copies the pointer before `lastFont` moves it away.
    explicit Drawing(std::shared_ptr<FontFace> face)
        : lastFace(face), lastFont(std::make_shared<const Font>(Font{std::move(face)}))
    {
    }

    std::shared_ptr<const FontFace> lastFace;
    std::shared_ptr<const Font> lastFont;                                  // a font of the last face alone
    std::map<std::string, std::shared_ptr<const Font>, std::less<>> fonts; // by family; "" is the default
    Atlas atlas;
    DrawList list{atlas};

    std::uint64_t looks = 0; // Panel::Looks when the list was filled
    int width = 0, height = 0;
};

std::shared_ptr<Panel::Drawing> Panel::MakeDrawing()
{
    const auto file = std::as_bytes(std::span(FindEmbedded("DejaVuSans.ttf").value()));
    return std::make_shared<Drawing>(FontFace::Load({file.begin(), file.end()}, "default.ttf"));
}

void Panel::SetDefaultFont(std::shared_ptr<const Font> font)
{
    AddFont("", std::move(font));
}

void Panel::AddFont(std::string family, std::shared_ptr<const Font> font)
{
    // A font without a regular face is stored as null, which FindFont treats like an unknown
    // family.
    _drawing->fonts[std::move(family)] = font && font->regular ? std::move(font) : nullptr;
    // Every element is told, since any text may have been measured with another font.
    for (const ElementPtr& element : _root->FindAll([](const Element&) { return true; }))
        element->ContentChanged();
}

const std::shared_ptr<const Font>& Panel::FindFont(std::string_view family) const
{
    auto& fonts = _drawing->fonts;
    if (const auto found = fonts.find(family); found != fonts.end() && found->second)
        return found->second;
    if (family.empty())
        return _drawing->lastFont;
    // The null entry keeps the next search from logging again, and a later AddFont replaces it.
    // The call with "" below ends at the default or last font, so it goes no deeper.
    if (fonts.emplace(family, nullptr).second) // logged once
        Log("").Write(LogLevel::Warning, fmt::format("No font \"{}\"; its texts are set in the default font", family));
    return FindFont("");
}

const std::shared_ptr<const FontFace>& Panel::LastFace() const
{
    return _drawing->lastFace;
}

void Panel::Draw(Renderer& renderer)
{
    Drawing& drawing = *_drawing;
    const int width = renderer.Width(), height = renderer.Height();
    if (drawing.looks != _looks || drawing.width != width || drawing.height != height) {
        // Noted before drawing, so a change of looks while elements are drawn fills the list again
        // next time.
        drawing.looks = _looks;
        drawing.width = width;
        drawing.height = height;
        drawing.atlas.BeginFrame();
        drawing.list.Stream().Begin(width, height);
        const float scale = PixelsPerUnit();
        DrawElement(drawing.list, *_root, {{scale, 0}, {0, scale}, {}});
    }
    drawing.list.Stream().Send(renderer);
}

} // namespace Quillmere::Ui
