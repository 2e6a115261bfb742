/*
 * Puts the spell page on the stage as one sheet, with a box, a line of names and an icon for a
 * school in a row. Draw clears the previous page and fills a new sheet through a SheetWriter,
 * which lives only during the call. The sheet stays in _page, so that Clear can remove it later.
 */
#include "game/ui/party/SpellBookPageView.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/party/SheetWriter.hpp"
#include "game/ui/party/SpellBookPageLayout.hpp"

namespace Quillmere {

void SpellBookPageView::Clear()
{
    // The field is emptied first, so a second Clear finds nothing to remove.
    if (const Ui::ElementPtr page = std::exchange(_page, nullptr))
        page->Remove();
}

static void DrawBox(const SheetWriter& on, int y)
{
    using namespace SpellBookPageLayout;
    constexpr Rgba dark{0.16f, 0.13f, 0.10f, 1}, light{0.55f, 0.45f, 0.30f, 1};
    const Rect place{BoxX, static_cast<float>(y), BoxWidth, BoxHeight};
    const Rect shadow{place.x + ShadowOffsetX, place.y + ShadowOffsetY, place.width, place.height};
    on.Box("OrvSpellBookBoxShadow", shadow, BoxShadowPen, Black);
    on.Box("OrvSpellBookBox", place, BoxFillPen, dark)
        ->Style()
        .BorderWidth(Ui::Px(1))
        .BorderColor(on.ColorOf(BoxOutlinePen, light));
}

static void WriteLine(const SheetWriter& on, int y, std::string names)
{
    using namespace SpellBookPageLayout;
    // A long list wraps within TextWidth; a short one sits at mid-height beside the icon.
    on.Write(std::move(names), {TextX, static_cast<float>(y)}, TextPen, TextShadowPen)
        ->Style()
        .Width(Ui::Px(TextWidth))
        .Height(Ui::Px(TextHeight))
        .WhiteSpace(Ui::WhiteSpace::Normal)
        .TextAnchor(Ui::TextAnchor{Ui::TextAnchor::Down::Middle, Ui::TextAnchor::Across::Left});
}

void SpellBookPageView::Draw(Ui::Element& stage, const SpellBookPage& page, const KnownSpells& known)
{
    using namespace SpellBookPageLayout;
    Clear();
    const SheetWriter on(stage, "OrvSpellBook", _pictures->Load<const PaletteResource>(Palette), _letters);
    _page = on.Sheet;
    for (int row = 0; row < std::min<int>(Rows, static_cast<int>(page.Groups.size())); row++) {
        // RowY counts from 1: row 0 gets y 30 and row 1 gets 222, which leaves 12 pixels between
        // boxes 180 high.
        const int icon = page.Groups[row].Icon, y = RowY(row + 1);
        const auto picture = _pictures->Load<const Sprite>(fmt::format("{}#{}", IconSet, icon));
        // A missing picture costs only the icon: SheetWriter::Draw skips null, and the box and
        // names still appear.
        if (!picture)
            Logger("SpellBookPageView").LogWarning("SpellBookPageView: category icon {Icon} did not load.", icon);
        DrawBox(on, y);
        WriteLine(on, y, Line(page.Groups[row], known));
        on.Draw("OrvSpellBookIcon", picture, {IconX, static_cast<float>(y + IconOffsetY)});
    }
}

} // namespace Quillmere
