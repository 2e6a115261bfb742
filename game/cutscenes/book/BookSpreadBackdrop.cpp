#include "game/cutscenes/book/BookSpreadBackdrop.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/options/GameOptions.hpp"

namespace Quillmere {

namespace {
constexpr float BeneathAll = -100, AboveScreens = 11;
constexpr BookSpreadLayout Layout;

Ui::ElementPtr Cover(Ui::Panel& panel, const char* name, float order)
{
    const Ui::ElementPtr cover = panel.Open(name, order);
    cover->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    return cover;
}

/// A dark spot that fades out to its rim. Its quarters are the corners of a shadow.
TexturePtr ShadowSpot()
{
    constexpr int reach = 32, size = 2 * reach + 1;
    Image image{size, size, std::vector<Pixel>(size * size)};
    for (int i = 0; i < size * size; i++) {
        const float far = std::min(1.f, Length(Vec2{static_cast<float>(i % size - reach), //
                                                    static_cast<float>(i / size - reach)}) /
                                            reach);
        image.pixels[i] = ToPixel({0, 0, 0, (1 - far) * (1 - far)});
    }
    return std::make_shared<Texture>("book-shadow", std::move(image), TextureKind{.filter = Filter::Smooth});
}

/// The shadow of a sheet on the table, a little lower than the sheet.
void PaintShadow(Ui::Painter& painter, const TexturePtr& spot, const Rect& sheet)
{
    const float reach = sheet.height * Layout.SheetShadowWidth, drop = sheet.height * Layout.SheetShadowDrop;
    const float xs[] = {sheet.x - reach, sheet.x, sheet.Right(), sheet.Right() + reach};
    const float ys[] = {sheet.y - reach + drop, sheet.y + drop, sheet.Bottom() + drop, sheet.Bottom() + reach + drop};
    constexpr float parts[] = {0, 0.5f, 0.5f, 1};
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++)
            painter.Image({xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]}, Ui::Picture(spot),
                          {parts[column], parts[row], parts[column + 1] - parts[column], parts[row + 1] - parts[row]},
                          {1, 1, 1, Layout.SheetShadowOpacity});
    }
}

/// Draws pieces of the table. Its picture is as high as the window, and is repeated to both sides.
class Wood {
public:
    Wood(TexturePtr picture, const Ui::Element& element) : _picture(std::move(picture)), _element(element) {}

    /// The piece is in units of the element. `left` and `right` are the light at its sides.
    void Add(const Rect& piece, float left, float right)
    {
        const Rect window = _element.Host()->Root().Layout().box;
        const float width =
            window.height * static_cast<float>(_picture->Width()) / static_cast<float>(_picture->Height());
        const auto first = static_cast<std::uint16_t>(_corners.size());
        for (const int corner : {0, 1, 2, 3}) {
            const bool isRight = corner % 2;
            const Vec2 place{isRight ? piece.Right() : piece.x, corner < 2 ? piece.y : piece.Bottom()};
            const Vec2 onWindow = _element.ToPanel(place);
            const float light = isRight ? right : left;
            _corners.push_back({place, {onWindow.x / width, onWindow.y / window.height}, {light, light, light, 1}});
        }
        for (const int corner : {0, 1, 2, 1, 3, 2})
            _triangles.push_back(static_cast<std::uint16_t>(first + corner));
    }
    void Paint(Ui::Painter& painter) const { painter.Mesh(_corners, _triangles, Ui::Picture(_picture)); }

private:
    const TexturePtr _picture;
    const Ui::Element& _element;
    std::vector<Ui::Vertex> _corners;
    std::vector<std::uint16_t> _triangles;
};

/// Paints the table beyond a torn edge, row by row, with the page's shadow on it.
void PaintBeyondTears(Ui::Painter& painter, const Ui::Element& page, const TexturePtr& table, const PageEdge& edge,
                      bool isSpineLeft)
{
    constexpr float shadow = 0.4f;
    const Rect box = page.Layout().box;
    const float height = box.height / static_cast<float>(edge->size());
    Wood wood(table, page);
    for (std::size_t row = 0; row < edge->size(); row++) {
        const float reach = (*edge)[row] * box.width, y = static_cast<float>(row) * height;
        if (isSpineLeft)
            wood.Add({reach, y, box.width - reach, height}, shadow, 1);
        else
            wood.Add({0, y, box.width - reach, height}, 1, shadow);
    }
    wood.Paint(painter);
}

bool IsSeen(const Ui::Element& surface)
{
    return surface.Host() && surface.Bound().width > 0 && surface.Bound().height > 0;
}

float OpacityOf(const Ui::Element& surface)
{
    float opacity = 1;
    for (const Ui::Element* element = &surface; element; element = element->Parent())
        opacity *= element->Resolved().opacity;
    return opacity;
}
} // namespace

BookSpreadBackdrop::BookSpreadBackdrop(std::shared_ptr<Ui::Panel> panel, std::shared_ptr<Assets> art,
                                       std::shared_ptr<IResourceProviderService> resources)
    : _panel(std::move(panel)), _art(std::move(art)), _resources(std::move(resources)),
      _beneath(Cover(*_panel, "OrvBookTable", BeneathAll)), _above(Cover(*_panel, "OrvBookCrease", AboveScreens)),
      _shadow(ShadowSpot())
{
    _beneath->OnPaint([this](Ui::Painter& painter) { PaintTable(painter); });
    _above->OnPaint([this](Ui::Painter& painter) { PaintCrease(painter); });
    _eachFrame = FrameLoop::Current().Each(FramePhase::Layout, [this] { Refresh(); });
}

BookSpreadBackdrop::~BookSpreadBackdrop()
{
    _beneath->Remove();
    _above->Remove();
}

TexturePtr BookSpreadBackdrop::LoadArt(const std::string& name, Tiling beside) const
{
    const auto art = _art->Load<Texture>(name);
    if (art.Result())
        return std::make_shared<Texture>(name, art.Result()->Pixels(),
                                         TextureKind{.filter = Filter::Smooth, .tiling = beside});
    _logger.LogError("Book art '{Address}' failed to load, the book is drawn without it", name);
    return nullptr;
}

void BookSpreadBackdrop::Preload()
{
    if (!GameOptions::Enhanced() || std::exchange(_isLoaded, true))
        return;
    _table = LoadArt("BookSpread/table", Tiling::Mirror);
    _creaseArt = LoadArt("BookSpread/crease", Tiling::Clamp);
    if (const auto page = _resources->Load<const Sprite>("DIALOG.SCX"))
        _usualFacing = page->texture;
}

TexturePtr BookSpreadBackdrop::WithTearsOpen(TexturePtr page)
{
    return GameOptions::Enhanced() ? _edges.WithTearsOpen(page) : page;
}

Ui::ElementPtr BookSpreadBackdrop::BeyondTears(const TexturePtr& page)
{
    const SpineSide spine = _edges.SpineOf(page);
    if (!GameOptions::Enhanced() || !_table || spine == SpineSide::NotAPage)
        return nullptr;
    const auto beyond = Ui::Layer("OrvBeyondTears");
    std::erase_if(_beyondTears, [](const auto& table) { return table.expired(); });
    _beyondTears.push_back(beyond);
    beyond->OnPaint([=, table = _table, edge = _edges.EdgeOf(page), element = beyond.get()](Ui::Painter& painter) {
        PaintBeyondTears(painter, *element, table, edge, spine == SpineSide::Left);
    });
    return beyond;
}

void BookSpreadBackdrop::Show(BookPage page)
{
    if (!page.Surface)
        return;
    std::erase_if(_shown, [&](const Shown& shown) { return shown.Surface.lock() == page.Surface; });
    _shown.push_back({page.Surface, page.Page, page.Facing});
    Preload();
}

void BookSpreadBackdrop::Dim(const Ui::ElementPtr& surface, float light)
{
    for (Shown& shown : _shown) {
        if (shown.Surface.lock() == surface)
            shown.Light = std::clamp(light, 0.f, 1.f);
    }
}

void BookSpreadBackdrop::LookNow()
{
    _panel->Update();
    Refresh();
}

void BookSpreadBackdrop::Refresh()
{
    std::optional<OpenBook> open = Look();
    if (open == _open)
        return;
    _open = std::move(open);
    _beneath->Repaint();
    _above->Repaint();
    for (const auto& table : _beyondTears) { // they show the same table
        if (const Ui::ElementPtr beyond = table.lock())
            beyond->Repaint();
    }
}

std::optional<OpenBook> BookSpreadBackdrop::Look()
{
    _top.reset();
    std::erase_if(_shown, [](const Shown& shown) { return shown.Surface.expired(); });
    if (!GameOptions::Enhanced())
        return {};
    for (auto shown = _shown.rbegin(); shown != _shown.rend(); ++shown) {
        const Ui::ElementPtr surface = shown->Surface.lock();
        if (!IsSeen(*surface))
            continue;
        _top = surface;
        if (shown->Page && _edges.SpineOf(shown->Page) == SpineSide::NotAPage)
            return {};
        return LayOut(*shown, surface);
    }
    return {};
}

OpenBook BookSpreadBackdrop::LayOut(const Shown& shown, const Ui::ElementPtr& surface)
{
    OpenBook open{.Surface = surface,
                  .Page = surface->Bound(),
                  .Spine = _edges.SpineOf(shown.Page),
                  .Edge = _edges.EdgeOf(shown.Page),
                  .Light = shown.Light * OpacityOf(*surface)};
    if (open.Spine == SpineSide::NotAPage)
        return open;
    const TexturePtr facing = shown.Facing ? shown.Facing : _usualFacing;
    open.Spread(shown.Facing ? 0 : Layout.FacingPageDrop);
    open.FacingPage = _edges.WithTearsOpen(facing);
    open.IsFacingMirrored = _edges.SpineOf(facing) == open.Spine;
    return open;
}

void BookSpreadBackdrop::PaintTable(Ui::Painter& painter) const
{
    if (!_open)
        return;
    const Rgba light{_open->Light, _open->Light, _open->Light, 1};
    if (_table) {
        Wood wood(_table, *_beneath);
        wood.Add({0, 0, _beneath->Layout().box.width, _beneath->Layout().box.height}, _open->Light, _open->Light);
        wood.Paint(painter);
    }
    if (_open->Spine == SpineSide::NotAPage)
        PaintShadow(painter, _shadow, _open->Page);
    else if (_open->FacingPage)
        painter.Image(_open->Facing, Ui::Picture(_open->FacingPage),
                      _open->IsFacingMirrored ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1}, light);
}

void BookSpreadBackdrop::PaintCrease(Ui::Painter& painter) const
{
    if (_open && _open->Spine != SpineSide::NotAPage && _creaseArt)
        painter.Image(_open->Crease, Ui::Picture(_creaseArt), {0, 0, 1, 1},
                      {_open->Light, _open->Light, _open->Light, Layout.ShadeOpacity});
}

} // namespace Quillmere
