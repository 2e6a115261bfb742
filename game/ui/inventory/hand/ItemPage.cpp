/*
 * Shows one item close up over the inventory. The picture flies from its grid cell to a fixed
 * place, texts and description appear, and after the player's last click or key the picture flies
 * back. Clicks and keys don't act directly: they leave a wish, and the reading loop waits for it
 * and carries it out. The loop must have ended and the words must be gone before the return
 * flight. A member asked for while closing is remembered, and that sheet opens once the page is
 * finished.
 */
#include "game/ui/inventory/hand/ItemPage.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/ItemDisplay.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/text/KeyScancode.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/inventory/enhanced/ParchmentPage.hpp"
#include "game/ui/inventory/hand/ItemWords.hpp"

#include <cmath>

namespace Quillmere {

namespace {

// One showing of one item. RunAsync is the whole life of the page; input handlers merely set
// `_wish` and `_sheet`, which the running flow reads later.
class Page final : public OwnsFlows {
public:
    Page(std::shared_ptr<PackView> pack, RuntimeItemPtr item) : _pack(std::move(pack)), _item(std::move(item)) {}

    Task<> RunAsync();
    int AskedFor() const { return _sheet; } // the member whose sheet the player wants to see next, or -1

private:
    // None means that the player hasn't decided yet, and it is what the loop in ReadAsync waits to
    // see changed.
    enum class Wish { None, Numbers, End };

    Task<> ReadAsync(DialogPlayPtr words);
    void ShowNumbers();
    Task<> FlyAsync(Vec2 from, Vec2 to);
    void Build();
    void AddSigns(Vec2 size);
    void AddWords();
    void Write(const ItemWords::Line& line, Rgba color, Rgba shadow);
    void HideMore();
    void ClearWords();
    void Press(Vec2 at);
    void PressKey(char32_t letter);
    void GoOn();
    void End(int sheet = -1);
    void Remove();

    const std::shared_ptr<PackView> _pack;
    const RuntimeItemPtr _item;
    const Ui::ElementPtr _page = std::make_shared<Ui::Element>("item_page");
    const Ui::ElementPtr _icon = std::make_shared<Ui::Element>("inspect_icon");
    const Ui::ElementPtr _scrim = std::make_shared<Ui::Element>("item_page_scrim");
    // Null during both flights, which Press uses to ignore clicks then.
    Ui::ElementPtr _words; // removed before the item flies back
    // Set only while the button for the numbers is on show. Input handlers take a null here as "no
    // numbers to offer" and close the page instead.
    Ui::ElementPtr _more;
    Wish _wish{};
    int _sheet = -1;
};

constexpr Rgba Cream{244 / 255.f, 196 / 255.f, 164 / 255.f, 1};

Vec2 PointOf(const LayoutHint& hint)
{
    return {hint.Left.Value, hint.Top.Value};
}

Vec2 Paint(Ui::Element& element, const Sprite& picture)
{
    const Vec2 size = SpriteDisplay::DisplaySize(picture);
    element.Style()
        .Width(Ui::Px(size.x))
        .Height(Ui::Px(size.y))
        .BackgroundImage(Ui::Picture(picture))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
    return size;
}

Task<> Page::RunAsync()
{
    const auto about = ItemWords::DescriptionOf(*_item, _pack->KindOf(*_item));
    // The story values are set before the dialog is resolved, so they are in place for everything
    // that follows.
    _pack->Session().Story.SetGlobalValue(GlobalKeys::DialogSubject, about.Argument);
    _pack->Session().Story.SetDialogKeyObjectId(_item->ObjectId);
    const DialogPlayPtr words = _pack->Tools().Dialogs->ResolveById(about.Dialog);
    const ItemGrid::Cell* cell = _pack->Grid().CellOf(_item);
    // An element without a layout has NaN as its width, and the flight couldn't start from there.
    // One frame later the cell is looked up anew, since the old pointer may not outlast the wait.
    if (cell && std::isnan(cell->Box->Layout().box.width)) { // just drawn, and not laid out yet
        co_await EndOfFrame(_pack->Life());
        cell = _pack->Grid().CellOf(_item);
    }
    // Everything below relies on these checks: ReadAsync uses the entry, and AddSigns uses the
    // cell, without testing for null.
    if (!words || !words->Entry || !cell || !_pack->KindOf(*_item).IsKnown()) {
        Logger::For<PackView>().LogInformation("No description for object {Object} (dialog {Dialog}).", _item->ObjectId,
                                               about.Dialog);
        co_return;
    }
    const Vec2 home = _pack->RectOf(*cell->Box).Centre(), close = PointOf(_pack->Layout().InspectIcon);
    // Remove is the clean-up step for the whole showing, so nothing the page has put on screen
    // needs its own removal on other ways out.
    co_await Finally(
        [&]() -> Task<> {
            // `keys` lives until this lambda is left, so the layer covers the flights as well. A
            // cancel during the first flight is kept in `_wish`, and ReadAsync then doesn't wait
            // at all.
            const Connection keys = _pack->Tools().Layers->Push({
                .Id = "item-page",
                .OnActivate = [this] { GoOn(); },
                .OnCancel = [this] { End(); },
                .OnAccelerator =
                    [this](char32_t letter) {
                        // Each letter is reported as handled, even one that means nothing to the
                        // page.
                        PressKey(letter);
                        return true;
                    },
            });
            Build();
            co_await FlyAsync(home, close);
            AddWords();
            co_await ReadAsync(words);
            // The description goes first, so that the picture flies back without any text around
            // it.
            ClearWords();
            co_await FlyAsync(close, home);
        },
        [this] { Remove(); });
    // Selecting comes after the clean-up, when the grid handles items again.
    if (_pack->Errand().CanSelect() && _pack->Grid().CellOf(_item)) // the item may have gone meanwhile
        _pack->Select(_item);
}

Task<> Page::ReadAsync(DialogPlayPtr words)
{
    IDialogManager& dialogs = *_pack->Tools().Dialogs;
    _pack->Messages().ClearPage();
    if (_pack->Enhanced()) {
        ParchmentPage::Build(*_pack, *_item, words->Words(), *_words);
    } else if (!words->Entry->Text.empty()) { // new things of mods have none
        co_await dialogs.DisplayEntry(words);
        dialogs.LetClicksThroughPanel();
    }
    // The numbers are offered outside shops, in the plain layout, and for kinds that have any.
    if (!_pack->Enhanced() && !_pack->Shown()->IsShop && ItemWords::HasNumbers(_pack->KindOf(*_item))) {
        _more = _pack->Place(PackPlace::MoreInfo);
        if (_more) {
            _more->Style().Display(Ui::Display::Flex);
            _more->SetEnabled(true);
            _more->MoveTo(_page->Index()); // above the page
        }
    }
    // Asking for the numbers resets the wish, so the loop waits a second time. End leaves the
    // loop, and if it was set before the loop began, the body never runs.
    while (_wish != Wish::End) {
        co_await Until([this] { return _wish != Wish::None; }, _pack->Life());
        if (_wish == Wish::Numbers) {
            _wish = Wish::None;
            ShowNumbers();
        }
    }
}

void Page::ShowNumbers()
{
    constexpr int boxStyle = 1800040;
    // With the button gone, the next confirmation or click closes the page instead of asking for
    // the numbers again.
    HideMore();
    IDialogManager& dialogs = *_pack->Tools().Dialogs;
    dialogs.ClearDialog();
    if (const DialogPlayPtr style = dialogs.ResolveById(boxStyle); style && style->Entry)
        dialogs.BuildStyledBox(style->Entry, _words);
    const auto kinds = _pack->Session().Containers.ObjectInfo();
    // An item counts as owned when the container on show is a pack. That changes the wording for
    // items that affect their owner.
    const bool isOwned = _pack->Shown()->IsPack();
    for (const ItemWords::Line& line : ItemWords::Numbers(*_item, *kinds, isOwned, _pack->Layout())) {
        if (line.IsLabel)
            Write(line, _pack->Pen(0, Black), _pack->Pen(11, Cream));
        else
            Write(line, _pack->Pen(159, Cream), Black);
    }
}

/// Moves the picture in steps of old pixels, slower and slower.
Task<> Page::FlyAsync(Vec2 from, Vec2 to)
{
    const InventoryLayout& layout = _pack->Layout();
    // At least 1, because positions are divided by these steps.
    const Vec2 step{std::max(std::abs(layout.IconFlightStepX), 1.0f), std::max(std::abs(layout.IconFlightStepY), 1.0f)};
    const auto steps = [&](Vec2 at) { return Vec2{std::nearbyint(at.x / step.x), std::nearbyint(at.y / step.y)}; };
    // Goes a twelfth of the way, rounded down, plus one step. With 30 steps to go it moves 3, with
    // 11 to go it moves 1. For whole numbers it can't overshoot, since the last step left is
    // exactly 1.
    const auto nearer = [](float at, float end) {
        constexpr float part = 12;
        const float way = end - at;
        return way == 0 ? at : at + std::copysign(std::floor(std::abs(way) / part) + 1, way);
    };
    const Vec2 end = steps(to);
    // Both points are rounded to whole steps, so the exact comparison with `end` comes true. The
    // position is set before the test, so the picture is placed even if there is no way to go.
    for (Vec2 at = steps(from);; at = {nearer(at.x, end.x), nearer(at.y, end.y)}) {
        _icon->Style().Left(Ui::Px(at.x * step.x)).Top(Ui::Px(at.y * step.y));
        if (at == end)
            break;
        co_await NextUpdate(_pack->Life());
    }
}

void Page::Build()
{
    _page->SetClass("item-page");
    const Rect& place = _pack->GoodsBox();
    const auto ground = std::make_shared<Ui::Element>("panel_bg");
    ground->SetClass("pack-box");
    PlaceAt(*ground, place);
    _page->Add(ground);
    _icon->SetClass("item-page-icon");
    _page->Add(_icon);
    // If the picture can't be loaded, an empty sprite stands in for it and the page still opens.
    const auto picture = _pack->Tools().Old.Resources->Load<const Sprite>(
        ItemIconResolver::ResolveBmxSubResource(_pack->KindOf(*_item), _item->ItemFlags));
    AddSigns(Paint(*_icon, picture ? *picture : Sprite()));
    _pack->Stage()->Add(_page);
    _scrim->SetClass("qty-picker-scrim");
    // The scrim takes the clicks for the whole screen, so the position is converted to the stage,
    // where Press looks for members and buttons.
    _scrim->On<Ui::PointerDown>([this](Ui::PointerDown& press) { Press(press.Local(*_pack->Stage())); });
    _pack->Root()->Add(_scrim); // covers portraits beside the stage, too
    // Taken back in Remove, so the two calls must stay paired.
    _pack->SetHandling(true);
    if (_pack->Enhanced()) {
        _pack->Enhanced()->SetHint({});
        _pack->Enhanced()->RefreshPanels();
    }
}

/// Adds icons for poison, blessings and the like.
void Page::AddSigns(Vec2 size)
{
    const InventoryLayout& layout = _pack->Layout();
    const ItemGrid::Cell* const cell = _pack->Grid().CellOf(_item);
    const Rect box = _pack->RectOf(*cell->Box);
    // Signs are placed relative to the picture, yet should sit as they do in the cell around it. A
    // picture 40 wide in a cell 60 wide starts 10 inside the cell, so the signs begin at -10 plus
    // the inset.
    Vec2 at{(size.x - box.width) / 2 + layout.StatusIconInsetX, (size.y - box.height) / 2 + layout.StatusIconInsetY};
    for (const int index : ItemStatusIcons::SpriteIndices(_item->ItemFlags)) {
        if (const auto sign = _pack->Tools().Old.Resources->Load<const Sprite>(fmt::format("INVSHP2.BMX#{}", index))) {
            const auto icon = std::make_shared<Ui::Element>(fmt::format("inspect_status_{}", index));
            icon->Style().Position(Ui::Position::Absolute).Left(Ui::Px(at.x)).Top(Ui::Px(at.y));
            Paint(*icon, *sign);
            _icon->Add(icon);
        }
        // Moves on even if a sign has no picture, so the following signs keep their places.
        at.x += layout.StatusIconStepX;
    }
}

void Page::AddWords()
{
    const InventoryLayout& layout = _pack->Layout();
    const ObjectInfo& kind = _pack->KindOf(*_item);
    _words = std::make_shared<Ui::Element>("item_words");
    _words->SetClass("item-page");
    _page->Add(_words);
    const auto add = [&](std::string text, const LayoutHint& place) {
        const Vec2 at = PointOf(place);
        // The width is twice the distance to the box's left edge, less a small margin: a text
        // centred 100 from the edge gets 190.
        const float room = 2 * (at.x - _pack->GoodsBox().x) - 10; // centred text grows to both sides
        if (!text.empty())
            Write({std::move(text), at, room, true}, Cream, Black);
    };
    const std::vector<std::string> name = ObjectNameLines::Split(kind.Name, kind.WordWrap);
    // A name of one line goes into the second line's place, next to the type below it, and the
    // first stays empty.
    if (name.size() > 1)
        add(name[0], layout.InspectNameFirstLine);
    add(name.size() > 1 ? name[1] : name[0], layout.InspectNameSecondLine);
    add(ItemWords::TypeLine(*_item, kind), layout.InspectTypeLine);
    add(ItemWords::StatusLine(*_item, kind, _pack->Shown()->IsPack()), layout.InspectStatusLine);
}

void Page::Write(const ItemWords::Line& line, Rgba color, Rgba shadow)
{
    const InventoryLayout& layout = _pack->Layout();
    const Ui::ElementPtr label = ItemWords::LabelOf(line, *_pack->Tools().Old.Text);
    label->Style().Color(color).TextShadow(
        Ui::TextShadow{{layout.TextShadowOffsetX, layout.TextShadowOffsetY}, 0, shadow});
    _words->Add(label);
}

// During the flights there are no words, and a click does nothing. Otherwise a click beside the
// button closes the page and passes on the member it hit, if any.
void Page::Press(Vec2 at)
{
    if (_more && _pack->IsOver(PackPlace::MoreInfo, at))
        _wish = Wish::Numbers;
    else if (_words)
        End(_pack->MemberAt(at));
}

/// A key does what a click on its place does: it ends the page, and may open a member's sheet.
void Page::PressKey(char32_t letter)
{
    const int place = KeyScancode::Of(letter);
    // Keys for members follow each other without a gap, so the difference is the member's index:
    // the first one gives 0.
    if (place >= PackPlace::FirstMember && place <= PackPlace::LastMember)
        End(place - PackPlace::FirstMember);
    else if (place == PackPlace::MoreInfo)
        _wish = _more ? Wish::Numbers : _wish;
    else if (_pack->Place(place))
        End();
}

void Page::GoOn()
{
    if (_more)
        _wish = Wish::Numbers;
    else
        End();
}

// If the page is already ending, a further call changes nothing, and the sheet asked for first is
// the one that opens.
void Page::End(int sheet)
{
    if (std::exchange(_wish, Wish::End) != Wish::End)
        _sheet = sheet;
}

void Page::HideMore()
{
    if (const auto more = std::exchange(_more, nullptr))
        more->Style().Display(Ui::Display::None);
}

// Runs before the return flight and again in Remove. The exchange leaves null behind, so the
// second run finds nothing to do and doesn't clear a dialog twice.
void Page::ClearWords()
{
    HideMore();
    if (const auto words = std::exchange(_words, nullptr)) {
        words->Remove();
        _pack->Tools().Dialogs->ClearDialog();
    }
}

void Page::Remove()
{
    ClearWords();
    _page->Remove();
    _scrim->Remove();
    _pack->SetHandling(false);
    if (_pack->Enhanced())
        _pack->Enhanced()->RefreshPanels();
}

} // namespace

Task<> ItemPage::ShowAsync(PackView& pack, RuntimeItemPtr item)
{
    const auto page = std::make_shared<Page>(std::static_pointer_cast<PackView>(pack.shared_from_this()), item);
    // The lambda holds the page by shared pointer, so the page lives as long as its flow does.
    co_await pack.HoldAsync([page] { return page->RunAsync(); });
    // Waits for the page to be gone, so that the sheet doesn't open underneath it.
    if (page->AskedFor() >= 0)
        co_await pack.OpenSheetAsync(page->AskedFor());
}

} // namespace Quillmere
