/*
 * Makes the text, boxes and pictures of a sheet and puts them at pixel places on one parent. The
 * constructor adds that parent to the stage, and later calls add to it, so the order of calls is
 * the order in which parts overlap. Colours come as pens and are looked up in the palette, with a
 * fallback. The elements ignore the pointer, so that clicks reach what lies beneath.
 */
#include "game/ui/party/SheetWriter.hpp"

#include "engine/ui/PlaceAt.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/FitLine.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/party/CharacterSheet.hpp"

namespace Quillmere {

constexpr Rgba Cream{244 / 255.f, 196 / 255.f, 164 / 255.f, 1};

SheetWriter::SheetWriter(Ui::Element& stage, std::string name, std::shared_ptr<const PaletteResource> palette,
                         std::shared_ptr<GameFontText> letters)
    : Sheet(std::make_shared<Ui::Element>(std::move(name))), _palette(std::move(palette)), _letters(std::move(letters))
{
    Sheet->SetPicking(Ui::Picking::Ignore);
    Sheet->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0)).Overflow(Ui::Overflow::Hidden);
    // First child, so that the stage's other elements lie over the sheet unless a caller moves it.
    stage.Insert(0, Sheet);
}

Rgba SheetWriter::ColorOf(int pen, Rgba fallback) const
{
    return PaletteColors::ResolvePen(_palette.get(), pen, fallback);
}

std::shared_ptr<Ui::Label> SheetWriter::Write(std::string text, Vec2 at, int pen, int shadowPen, Side side,
                                              float room) const
{
    constexpr Vec2 shadow{CharacterSheetLayout::TextShadowOffsetX, CharacterSheetLayout::TextShadowOffsetY};
    const auto label = std::make_shared<Ui::Label>("OrvCharacterSheetText");
    label->SetText(std::move(text));
    label->Style().Color(ColorOf(pen, Cream)).TextShadow(Ui::TextShadow{shadow, 0, ColorOf(shadowPen, Black)});
    // Shifts the label left by its own width, so that `at` is where the text ends: with 820, the
    // text stands to the left of 820.
    if (side == Ends)
        label->Style().Translate(Ui::Percent(-100), Ui::Px(0));
    _letters->Apply(*label);
    // After the font, since the width depends on it. A room of 0 means no limit.
    if (room > 0)
        FitLine(*label, room);
    Place(label, at);
    return label;
}

void SheetWriter::Place(const Ui::ElementPtr& element, Vec2 at) const
{
    element->SetPicking(Ui::Picking::Ignore);
    PlaceAt(*element, at.x, at.y);
    Sheet->Add(element);
}

Ui::ElementPtr SheetWriter::Box(std::string name, const Rect& place) const
{
    const auto box = std::make_shared<Ui::Element>(std::move(name));
    box->Style().Width(Ui::Px(place.width)).Height(Ui::Px(place.height));
    Place(box, {place.x, place.y});
    return box;
}

Ui::ElementPtr SheetWriter::Box(std::string name, const Rect& place, int pen, Rgba fallback) const
{
    const Ui::ElementPtr box = Box(std::move(name), place);
    box->Style().BackgroundColor(ColorOf(pen, fallback));
    return box;
}

void SheetWriter::Draw(std::string name, const std::shared_ptr<const Sprite>& picture, Vec2 at, ImageFlags flags,
                       Ui::Element* inside) const
{
    if (!picture)
        return;
    const Vec2 size = SpriteDisplay::DisplaySize(*picture);
    const Ui::ElementPtr drawn = Box(std::move(name), {at.x, at.y, size.x, size.y});
    SpriteBackground::SetNativeSizeTopLeft(*drawn, *picture);
    const auto has = [&](ImageFlags flag) { return (static_cast<int>(flags) & static_cast<int>(flag)) != 0; };
    // A flip is a scale of -1 along its axis; both flags can be set together.
    if (flags != ImageFlags{})
        drawn->Style().Scale(
            Vec2(has(ImageFlags::HorizontalFlip) ? -1.f : 1.f, has(ImageFlags::VerticalFlip) ? -1.f : 1.f));
    // Box has put the picture on the sheet; this moves it into `inside`, from whose corner `at`
    // then counts.
    if (inside)
        inside->Add(drawn);
}

} // namespace Quillmere
