#include "game/cutscenes/book/PageCurl.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Painter.hpp"
#include "engine/ui/Panel.hpp"
#include "game/cutscenes/CutsceneScreen.hpp"
#include "game/cutscenes/book/BookSpreadBackdrop.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/cutscenes/book/TurningPage.hpp"
#include "game/log/Logger.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/templates/BackgroundImageLoader.hpp"

namespace Quillmere {

namespace {
constexpr float AboveTheBook = 12; // and all screens
constexpr double TurnSeconds = 0.55;
constexpr double LongestStep = 1 / 30.0; // so that a slow frame doesn't make the page jump
// How long one waits for the next page
constexpr double ForPage = 1, ForCutscene = 1.5, ForWhateverComes = 2, ForBook = 3;

/// Runs out after so many seconds, but not within a few slow frames.
class Patience {
public:
    explicit Patience(double seconds) : _seconds(seconds) {}

    bool RunsOut()
    {
        _seconds -= FrameLoop::Current().Now().step;
        return ++_frames >= 3 && _seconds <= 0;
    }

private:
    double _seconds;
    int _frames = 0;
};

CancelToken Quitting()
{
    return FrameLoop::Current().Quitting();
}

Log LogOf()
{
    return Logger::For<PageCurl>();
}
} // namespace

PageCurl::PageCurl(Needs needs) : _needs(std::move(needs)), _cover(_needs.Panel->Open("OrvPageCurl", AboveTheBook))
{
    _cover->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    _cover->OnPaint([this](Ui::Painter& painter) { Paint(painter); });
}

PageCurl::~PageCurl()
{
    _cover->Remove();
}

Connection PageCurl::Suppress()
{
    ++*_suppressed;
    return GiveBack([count = _suppressed] { --*count; });
}

// ---- The picture of the old page

Task<bool> PageCurl::CaptureAsync()
{
    const std::optional<OpenBook> open = _needs.Book->Open();
    if (!open || !open->FacingPage)
        co_return false;
    LetGo();
    const long turn = _turn;
    co_await EndOfFrame(Quitting());
    if (turn != _turn || IsBlack(open->Page))
        co_return false;
    _shot = _needs.Renderer->GrabScreen();
    _from = *open;
    _cover->Repaint();
    co_return true;
}

/// A few spots tell: a fade has been there already.
bool PageCurl::IsBlack(const Rect& page) const
{
    constexpr int rows = 5, columns = 7, dark = 38; // of the three colours together
    const Ui::Panel& panel = *_needs.Panel;
    const Vec2 corner = panel.ToScreen({page.x, page.Bottom()});
    const Vec2 size = Vec2{page.width, page.height} * panel.PixelsPerUnit();
    for (int row = 1; row <= rows; row++) {
        const float y = corner.y + size.y * static_cast<float>(row) / (rows + 1);
        const Image line = _needs.Renderer->ReadScreen(Rect{corner.x, std::floor(y), size.x, 1});
        for (int column = 1; column <= columns && !line.pixels.empty(); column++) {
            const Pixel spot = line.pixels[line.pixels.size() * static_cast<std::size_t>(column) / (columns + 1)];
            if (spot.r + spot.g + spot.b > dark)
                return false;
        }
    }
    return true;
}

void PageCurl::LetGo()
{
    ++_turn;
    _shot = nullptr;
    _from = {};
    _part = -1;
    _isHeld = _isForCutscene = _awaitsFadeIn = false;
    _fadeIn.reset();
    _cover->Repaint();
}

// ---- Where it lands

bool PageCurl::Lands(bool alsoOnItself) const
{
    const std::optional<OpenBook>& open = _needs.Book->Open();
    return open && open->LiesLike(_from) && open->Light >= 1 && (alsoOnItself || open->Surface != _from.Surface);
}

auto PageCurl::NextPage() const -> std::function<Answer()>
{
    constexpr double settling = 0.2;
    return [this, patience = Patience(settling)]() mutable -> Answer {
        if (Lands())
            return true;
        const Ui::ElementPtr& top = _needs.Book->Top();
        return top && top != _from.Surface && patience.RunsOut() ? Answer(false) : std::nullopt;
    };
}

auto PageCurl::CutscenePage() -> std::function<Answer()>
{
    return [this, frames = _cutsceneFrames, next = NextPage()]() -> Answer {
        if (_fadeIn)
            return _fadeIn;
        const Answer answer = next();
        return answer == true && frames == _cutsceneFrames ? std::nullopt : answer;
    };
}

Task<bool> PageCurl::WaitAsync(long turn, double seconds, std::function<Answer()> answer) const
{
    for (Patience patience(seconds); !patience.RunsOut();) {
        co_await NextUpdate(Quitting());
        if (turn != _turn)
            co_return false;
        if (const Answer known = answer())
            co_return *known;
    }
    co_return false;
}

Task<> PageCurl::LandAsync(long turn, double seconds, std::function<Answer()> answer)
{
    const bool lands = co_await WaitAsync(turn, seconds, answer);
    if (turn != _turn)
        co_return;
    if (lands)
        co_await TurnAsync(turn);
    else
        LetGo();
}

// ---- Screens

auto PageCurl::Classify(const ScreenPtr& screen) -> Coming
{
    if (dynamic_cast<CutsceneScreen*>(screen.get()))
        return Coming::Cutscene;
    if (dynamic_cast<BookView*>(screen.get()))
        return Coming::Book;
    const auto* const component = dynamic_cast<Component*>(screen.get());
    return component && component->Object().Find<BackgroundImageLoader>() ? Coming::Page : Coming::NoPage;
}

Task<bool> PageCurl::TryTurnAsync(ScreenPtr incoming, std::function<Task<>()> change)
{
    const Coming coming = Classify(incoming);
    const bool wasHeld = std::exchange(_isHeld, false);
    if (!GameOptions::IsOn(EnhancedFeature::PageTurn) || *_suppressed > 0 || coming == Coming::NoPage) {
        if (wasHeld)
            LetGo();
        co_return false;
    }
    if (!wasHeld && !co_await CaptureAsync())
        co_return false;

    const long turn = _turn;
    _awaitsFadeIn = coming == Coming::Cutscene;
    const Task<> landing = coming == Coming::Cutscene
                               ? LandAsync(turn, ForCutscene, CutscenePage())
                               : LandAsync(turn, coming == Coming::Book ? ForBook : ForPage, NextPage());
    const Task<> changed = Start(change);
    co_await changed.Ended();
    if (changed.Status() != TaskStatus::Succeeded && turn == _turn)
        LetGo();
    co_await changed;
    if (coming == Coming::Page)
        co_await landing;
    else
        Forget(landing, LogOf());
    co_return true;
}

Task<bool> PageCurl::HoldAsync()
{
    if (!GameOptions::IsOn(EnhancedFeature::PageTurn))
        co_return false;
    if (_isHeld)
        co_return true;
    if (!co_await CaptureAsync())
        co_return false;
    _isHeld = true;
    Forget(LetGoUnlessTakenAsync(_turn), LogOf());
    co_return true;
}

Task<> PageCurl::LetGoUnlessTakenAsync(long turn)
{
    const bool lands = co_await WaitAsync(turn, ForWhateverComes, [this]() -> Answer {
        if (!_isHeld)
            return false;
        return !_isForCutscene && Lands() ? Answer(true) : std::nullopt;
    });
    if (turn != _turn || !std::exchange(_isHeld, false))
        co_return;
    if (lands)
        co_await TurnAsync(turn);
    else
        LetGo();
}

// ---- Cut-scenes

void PageCurl::TurnOnNextCutsceneFrame()
{
    _isForCutscene = _isHeld;
}

void PageCurl::CutsceneFrameShown()
{
    ++_cutsceneFrames;
    if (std::exchange(_isForCutscene, false))
        TakeUpHold();
}

bool PageCurl::TakeUpHold()
{
    if (!std::exchange(_isHeld, false))
        return false;
    _needs.Book->LookNow();
    const bool lands = Lands(true);
    if (lands)
        Forget(TurnAsync(_turn), LogOf());
    else
        LetGo();
    return lands;
}

bool PageCurl::TakeFadeIn()
{
    if (_isHeld)
        return TakeUpHold();
    if (!std::exchange(_awaitsFadeIn, false))
        return false;
    _needs.Book->LookNow();
    _fadeIn = Lands();
    if (!*_fadeIn)
        LetGo();
    return _fadeIn.value_or(false);
}

// ---- The turn

Task<> PageCurl::TurnPageAsync(std::function<void()> showNext, std::function<bool()> isHurried)
{
    const bool turns = GameOptions::IsOn(EnhancedFeature::PageTurn) && co_await CaptureAsync();
    const long turn = _turn;
    showNext();
    if (turns)
        co_await TurnAsync(turn, isHurried);
}

Task<> PageCurl::TurnAsync(long turn, std::function<bool()> isHurried)
{
    for (double part = 0; part < 1 && !(isHurried && isHurried());) {
        _part = static_cast<float>(part);
        _cover->Repaint();
        co_await NextUpdate(Quitting());
        if (turn != _turn)
            co_return;
        part += std::min(FrameLoop::Current().Now().step, LongestStep) / TurnSeconds;
    }
    LetGo();
}

void PageCurl::Paint(Ui::Painter& painter) const
{
    if (!_shot)
        return;
    const Rect window = _cover->Layout().box;
    if (_part < 0)
        painter.Image({0, 0, window.width, window.height}, Ui::Picture(_shot));
    else if (const auto& open = _needs.Book->Open())
        PaintTurn(painter, *open);
}

namespace {
using Column = TurningPage::Column;

/// One side of the page, or what lies on it.
class Sheet {
public:
    struct Looks {
        TexturePtr Picture;
        bool IsBack = false;
        Rect Part{0, 0, 1, 1}; // of the picture, from the spine to the free edge
        std::function<Rgba(const Column&)> Tint;
    };
    Sheet(const TurningPage& page, Looks looks) : _page(page), _looks(std::move(looks))
    {
        std::ranges::transform(page.Columns, _tints.begin(), _looks.Tint);
    }

    /// A piece between two distances from the spine, and between two heights, as parts of the whole.
    Sheet& Add(float from, float to, float top = 0, float bottom = 1)
    {
        const auto beforeFrom = static_cast<std::size_t>(std::max(0, Floor(from * TurningPage::Segments) - 1));
        for (std::size_t i = beforeFrom + 1; i < _page.Columns.size() && _page.Columns[i - 1].Along < to; i++) {
            const Column &near = _page.Columns[i - 1], &far = _page.Columns[i];
            if (far.IsBack != _looks.IsBack || far.Along <= from)
                continue;
            const auto corner = static_cast<std::uint16_t>(_vertices.size());
            AddEdge(i, std::max(from, near.Along), top, bottom);
            AddEdge(i, std::min(to, far.Along), top, bottom);
            for (const int offset : {0, 1, 3, 0, 3, 2})
                _indices.push_back(static_cast<std::uint16_t>(corner + offset));
        }
        return *this;
    }
    void Paint(Ui::Painter& painter) const { painter.Mesh(_vertices, _indices, Ui::Picture(_looks.Picture)); }

private:
    /// In the segment before a column.
    void AddEdge(std::size_t column, float along, float top, float bottom)
    {
        const Column &near = _page.Columns[column - 1], &far = _page.Columns[column];
        const float part = (along - near.Along) / (far.Along - near.Along);
        const float x = std::lerp(near.X, far.X, part), highest = std::lerp(near.Top, far.Top, part),
                    lowest = std::lerp(near.Bottom, far.Bottom, part);
        const Rect& uv = _looks.Part;
        const Rgba& tint = _tints[part < 0.5f ? column - 1 : column];
        for (const float height : {top, bottom})
            _vertices.push_back(
                {{x, std::lerp(highest, lowest, height)}, {uv.x + uv.width * along, uv.y + uv.height * height}, tint});
    }

    const TurningPage& _page;
    const Looks _looks;
    std::array<Rgba, TurningPage::Segments + 1> _tints; // of the columns
    std::vector<Ui::Vertex> _vertices;
    std::vector<std::uint16_t> _indices;
};

/// Parchment in the shade is brown, not grey.
Rgba Shade(const Column& column)
{
    const float light = column.Light;
    return {std::pow(light, 0.85f), light, std::pow(light, 1.2f), 1};
}

void PaintShadow(Ui::Painter& painter, const TurningPage& shape, const Rect& page)
{
    static const auto white = std::make_shared<Texture>("white", Image{1, 1, {{255, 255, 255, 255}}});
    const Rgba dark{0, 0, 0, shape.Shadow.Dark}, none{0, 0, 0, 0};
    const Ui::Vertex corners[] = {{{shape.Shadow.From, page.y}, {}, dark},
                                  {{shape.Shadow.From, page.Bottom()}, {}, dark},
                                  {{shape.Shadow.To, page.Bottom()}, {}, none},
                                  {{shape.Shadow.To, page.y}, {}, none}};
    constexpr std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
    painter.Mesh(corners, triangles, Ui::Picture(white));
}
} // namespace

void PageCurl::PaintTurn(Ui::Painter& painter, const OpenBook& to) const
{
    const bool isSpineLeft = _from.Spine == SpineSide::Left;
    const Rect& page = _from.Page;
    const Rect window = _cover->Layout().box;
    const float outwards = isSpineLeft ? page.width : -page.width;
    const float spine = isSpineLeft ? page.x : page.Right();
    const TurningPage shape = TurningPage::At(_part, page, isSpineLeft, to.Facing.y - to.Page.y);
    PaintShadow(painter, shape, page);

    const Sheet::Looks front{
        .Picture = _shot,
        .Part = {spine / window.width, page.y / window.height, outwards / window.width, page.height / window.height},
        .Tint = Shade};
    // Beyond the torn edge the table was to be seen, which stays where it is
    const std::vector<float>& edge = *_from.Edge;
    const float whole = std::ranges::min(edge), row = 1 / static_cast<float>(edge.size());
    Sheet(shape, front).Add(0, whole).Paint(painter);
    constexpr std::size_t most = 300; // rows, so that even with wide tears a mesh can count its corners
    for (std::size_t first = 0; first < edge.size(); first += most) {
        Sheet torn(shape, front);
        for (std::size_t i = first; i < std::min(first + most, edge.size()); i++)
            torn.Add(whole, edge[i], static_cast<float>(i) * row, static_cast<float>(i + 1) * row);
        torn.Paint(painter);
    }

    const bool endsAtSpine = isSpineLeft != to.IsFacingMirrored;
    Sheet(shape, {.Picture = to.FacingPage,
                  .IsBack = true,
                  .Part = endsAtSpine ? Rect{1, 0, -1, 1} : Rect{0, 0, 1, 1},
                  .Tint = Shade})
        .Add(0, 1)
        .Paint(painter);
    Sheet(shape,
          {.Picture = _needs.Book->Crease(),
           .IsBack = true,
           .Part = {(spine - to.Crease.x) / to.Crease.width, 0, -outwards / to.Crease.width, 1},
           .Tint = [](const Column& column) { return Rgba{1, 1, 1, column.Landed * BookSpreadLayout().ShadeOpacity}; }})
        .Add(0, 1)
        .Paint(painter);
}

} // namespace Quillmere
