#include "game/cutscenes/book/BookSpreadBackdrop.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Painter.hpp"
#include "engine/ui/Panel.hpp"
#include "game/assets/IResourceCache.hpp"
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
        image.pixels[static_cast<std::size_t>(i)] = ToPixel({0, 0, 0, (1 - far) * (1 - far)});
    }
    return std::make_shared<Texture>("book-shadow", std::move(image), TextureKind{.filter = Filter::Smooth});
}

/// Around a sheet, and a little below it.
void PaintShadow(Ui::Painter& painter, const TexturePtr& spot, const Rect& sheet, float height)
{
    const float reach = height * Layout.SheetShadowWidth, drop = height * Layout.SheetShadowDrop;
    const float xs[] = {sheet.x - reach, sheet.x + reach, sheet.Right() - reach, sheet.Right() + reach};
    const float ys[] = {sheet.y - reach + drop, sheet.y + reach + drop, sheet.Bottom() - reach + drop,
                        sheet.Bottom() + reach + drop};
    constexpr float parts[] = {0, 0.5f, 0.5f, 1};
    for (int row = 0; row < 3; row++) {
        for (int column = 0; column < 3; column++)
            painter.Image({xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]}, Ui::Picture(spot),
                          {parts[column], parts[row], parts[column + 1] - parts[column], parts[row + 1] - parts[row]},
                          {1, 1, 1, Layout.SheetShadowOpacity});
    }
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
                                       std::shared_ptr<IResourceCache> resources)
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

// ---- Pictures

TexturePtr BookSpreadBackdrop::LoadArt(const std::string& name) const
{
    const auto art = _art->Load<Texture>(name);
    if (!art.Result())
        _logger.LogError("Book art '{Address}' failed to load, the book is drawn without it", name);
    return art.Result();
}

Task<> BookSpreadBackdrop::PreloadAsync()
{
    if (GameOptions::Enhanced() && !std::exchange(_isLoading, true))
        _loaded = Start([this]() -> Task<> {
            _table = LoadArt("BookSpread/table");
            if (const TexturePtr crease = LoadArt("BookSpread/crease"))
                _creaseArt = std::make_shared<Texture>(crease->Name(), crease->Pixels(),
                                                       TextureKind{.filter = Filter::Smooth}); // nothing beside it
            if (const auto page = co_await _resources->GetOrLoadAsync<const Sprite>("DIALOG.SCX"))
                _usualFacing = page->texture;
        });
    return _loaded;
}

TexturePtr BookSpreadBackdrop::WithTearsOpen(TexturePtr page)
{
    return GameOptions::Enhanced() ? _edges.WithTearsOpen(page) : page;
}

// ---- What lies on the table

void BookSpreadBackdrop::Show(BookPage page)
{
    if (!page.Surface)
        return;
    std::erase_if(_shown, [&](const Shown& shown) { return shown.Surface.lock() == page.Surface; });
    _shown.push_back({page.Surface, page.Page, page.Facing});
    Forget(PreloadAsync(), _logger);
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
}

std::optional<OpenBook> BookSpreadBackdrop::Look()
{
    std::erase_if(_shown, [](const Shown& shown) { return shown.Surface.expired(); });
    _top = nullptr;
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
    const Rect window = _beneath->Layout().box;
    if (_table) { // as high as the window, and mirrored again and again
        const float width = window.height * static_cast<float>(_table->Width()) / static_cast<float>(_table->Height());
        for (int i = 0; static_cast<float>(i) * width < window.width; i++)
            painter.Image({static_cast<float>(i) * width, 0, width, window.height}, Ui::Picture(_table),
                          i % 2 ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1}, light);
    }
    const Rect& page = _open->Page;
    if (!_open->FacingPage)
        return PaintShadow(painter, _shadow, page, page.height);
    const Rect& facing = _open->Facing;
    const float torn = page.width * 0.03f; // beyond the edges that the shadow falls from
    PaintShadow(painter, _shadow,
                {std::min(page.x, facing.x) + torn, page.y, page.width + facing.width - 2 * torn, page.height},
                page.height);
    painter.Image(facing, Ui::Picture(_open->FacingPage),
                  _open->IsFacingMirrored ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1}, light);
}

void BookSpreadBackdrop::PaintCrease(Ui::Painter& painter) const
{
    if (_open && _open->Spine != SpineSide::NotAPage && _creaseArt)
        painter.Image(_open->Crease, Ui::Picture(_creaseArt), {0, 0, 1, 1},
                      {_open->Light, _open->Light, _open->Light, Layout.ShadeOpacity});
}

} // namespace Quillmere
