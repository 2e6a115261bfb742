#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/records/Area.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "tools/dev/Canvas.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/GameAssets.hpp"

#include <ranges>

using namespace Quillmere;
using namespace AspectCorrection;

namespace {

constexpr Pixel Ground{44, 42, 54, 255};
constexpr Pixel Stone{104, 98, 108, 255};
constexpr Pixel Light{168, 162, 170, 255};
constexpr Pixel Dark{40, 36, 46, 255};
constexpr Pixel Mark{252, 176, 76, 255}; // round places where nothing is to be seen
constexpr Rgba Cream{0.96f, 0.92f, 0.79f, 1};
constexpr Rgba Shadow{0.12f, 0.08f, 0.06f, 1};

/// Draws in the game's own letters.
class Writer {
public:
    explicit Writer(const Tools::GameAssets& assets)
        : _font(assets.Get<FontResource>("GAME.FNT")), _letters(FontGlyphConverter::ToSprites(*_font, Cream)),
          _shadows(FontGlyphConverter::ToSprites(*_font, Shadow))
    {
    }

    int Height() const { return _font->Height * VgaScaleY; }

    void Write(Tools::Canvas& to, int left, int top, std::string_view text) const
    {
        WriteWith(_shadows, to, left + VgaScaleX, top + VgaScaleY, text);
        WriteWith(_letters, to, left, top, text);
    }

    void WriteCentred(Tools::Canvas& to, const Area& box, std::string_view text) const
    {
        int width = 0;
        for (const char32_t letter : CodePoints(text))
            width += WidthOf(letter);
        Write(to, box.X + (box.Width - width) / 2, box.Y + (box.Height - Height()) / 2 + VgaScaleY, text);
    }

private:
    using Letters = std::map<int, Sprite>;

    int WidthOf(char32_t letter) const
    {
        const FontGlyph* glyph = _font->GlyphFor(static_cast<int>(letter));
        return glyph ? glyph->Width * VgaScaleX : 0;
    }

    void WriteWith(const Letters& letters, Tools::Canvas& to, int left, int top, std::string_view text) const
    {
        for (const char32_t letter : CodePoints(text)) {
            if (const auto sprite = letters.find(static_cast<int>(letter)); sprite != letters.end())
                to.Draw(sprite->second.texture->Pixels(), left, top);
            left += WidthOf(letter);
        }
    }

    std::shared_ptr<const FontResource> _font;
    Letters _letters, _shadows;
};

/// A box with one colour at its upper left edges and another at the lower right ones.
void DrawEdges(Tools::Canvas& to, const Area& box, Pixel upperLeft, Pixel lowerRight)
{
    to.Fill(box.X, box.Y + box.Height - VgaScaleY, box.Width, VgaScaleY, lowerRight);
    to.Fill(box.X + box.Width - VgaScaleX, box.Y, VgaScaleX, box.Height, lowerRight);
    to.Fill(box.X, box.Y, box.Width, VgaScaleY, upperLeft);
    to.Fill(box.X, box.Y, VgaScaleX, box.Height, upperLeft);
}

void DrawElement(Tools::Canvas& to, const Tools::GameAssets& assets, const Writer& writer, const UiElement& element,
                 const Area& box)
{
    constexpr int disabledIcon = 50;
    switch (element.ElementType) {
    case ElementType::ImageButton:
    case ElementType::Toggle: {
        const std::string key = UiElement::IconKeyForCombined(element.Disabled ? disabledIcon : element.IconBase);
        if (element.Visible)
            to.Draw(assets.Get<Sprite>(key)->texture->Pixels(), box.X, box.Y);
        break;
    }
    case ElementType::TextButton:
        to.Fill(box.X, box.Y, box.Width, box.Height, Stone);
        DrawEdges(to, box, Light, Dark);
        writer.WriteCentred(to, box, element.Label.value_or(""));
        break;
    case ElementType::FilePicker:
        to.Fill(box.X, box.Y, box.Width, box.Height, Ground);
        DrawEdges(to, box, Dark, Light);
        break;
    default:
        DrawEdges(to, box, Mark, Mark);
    }
}

void DrawLabels(Tools::Canvas& to, const Writer& writer, const LabelSet& set, int width)
{
    for (const Label& label : set.Labels) {
        if ((static_cast<int>(label.Attributes) & static_cast<int>(LabelAttributes::Centered)) != 0)
            writer.WriteCentred(to, {0, label.YPosition, width, writer.Height()}, label.Text);
        else
            writer.Write(to, label.XPosition, label.YPosition, label.Text);
    }
}

void DrawForm(Tools::Canvas& to, const Writer& writer, const InputForm& form)
{
    for (const InputField& field : form.Fields)
        DrawEdges(to, {field.X, field.Y, field.Width, writer.Height() + 4 * VgaScaleY}, Dark, Light);
}

/// The files of the screen with this template. A screen that nobody knows has only that.
ScreenFiles FilesOf(const std::string& name, const IResourceProvider& files)
{
    for (const auto& [screen, known] : FindScreenFiles(files))
        if (SameIgnoringCase(known.Template, name))
            return known;
    return {.Template = name};
}

} // namespace

COMMAND(Screen, "screen", "FOLDER NAME.DAT OUT.png", "draws a screen with its buttons, texts and places to click")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const Tools::GameAssets assets(arguments[0]);
    const ScreenFiles parts = FilesOf(arguments[1], *files);
    const auto screen = assets.Get<UserInterface>(parts.Template);
    const Writer writer(assets);

    Tools::Canvas canvas(CanonicalWidth, CanonicalHeight, Ground);
    if (!parts.Background.empty())
        canvas.Draw(assets.Get<Sprite>(parts.Background)->texture->Pixels(), 0, 0);
    const Area panel{screen->XPosition, screen->YPosition, screen->Width, screen->Height};
    if (screen->UserInterfaceType == UserInterfaceType::Overlay) {
        canvas.Fill(panel.X, panel.Y, panel.Width, panel.Height, Dark);
        DrawEdges(canvas, panel, Light, Light);
        writer.WriteCentred(canvas, {panel.X, panel.Y + screen->YOffset, panel.Width, writer.Height()},
                            screen->Title.value_or(""));
    }
    for (const UiElement& e : std::views::reverse(screen->MenuEntries)) // of those in one place the first is seen
        DrawElement(canvas, assets, writer, e, {panel.X + e.XPosition, panel.Y + e.YPosition, e.Width, e.Height});
    if (!parts.Labels.empty())
        DrawLabels(canvas, writer, *assets.Get<LabelSet>(parts.Labels), panel.Width);
    if (!parts.Form.empty())
        DrawForm(canvas, writer, *assets.Get<InputForm>(parts.Form));
    WriteFile(arguments[2], EncodePng(canvas.Result()));
    return 0;
}
