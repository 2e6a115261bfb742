/*
 * Builds a marble version of the inventory screen from elements of the old one. TryShow checks
 * that these elements are there; the constructor then moves portraits, purse and buttons into new
 * boxes, adds a hint line and two stones for loot, and hides the old stage. The goods are drawn
 * elsewhere, on Sheet(), and RefreshPanels has to follow so that new panels get their look and the
 * frame is drawn around them. From then on changes of geometry redraw the frame. The destructor
 * takes back the changes that this class made to the old elements.
 */
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"

#include "engine/ui/Inert.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/stone/EnhancedSheet.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Portraits[] = {"hotspot_2", "hotspot_3", "hotspot_4"}, Window = "hotspot_32",
                           Purse = "hotspot_34", Use = "imagebutton_22", Exit = "imagebutton_1", Panel = "panel_bg";

std::string BlankStone()
{
    return UiElement::IconKeyForCombined(50);
}

} // namespace

// Does its checks before anything is moved, so a null result leaves the old screen as it was. The
// constructor uses the purse it finds without a test, so each name it takes from the old screen
// belongs in this list.
auto EnhancedInventoryLayout::TryShow(const Needs& needs, const Ui::ElementPtr& documentRoot, const Rect& goods)
    -> std::shared_ptr<EnhancedInventoryLayout>
{
    constexpr std::string_view all[] = {Portraits[0], Portraits[1], Portraits[2], Window, Purse, Use, Exit};
    // Written as a negation so that a width or height that is not a number is refused too.
    if (!(goods.width > 0 && goods.height > 0)) {
        Log("").Write(LogLevel::Warning,
                      "EnhancedInventory: no px item box in the layout; keeping the faithful layout.");
        return nullptr;
    }
    if (!MovedElements::HasAll("EnhancedInventory", *documentRoot, all))
        return nullptr;
    return std::make_shared<EnhancedInventoryLayout>(needs, documentRoot, goods);
}

EnhancedInventoryLayout::EnhancedInventoryLayout(const Needs& needs, const Ui::ElementPtr& documentRoot,
                                                 const Rect& goods)
    : EnhancedScreen(needs.Art, documentRoot, "enhanced-inv"), _needs(needs),
      _stage(CanonicalStage::GetOrCreate(documentRoot))
{
    const Ui::ElementPtr portraits = AddBox(*Marble(), "portraits");
    _bar = AddBox(*Marble(), "bar");
    _frameBox = AddBox(*Marble(), "frame");
    const Ui::ElementPtr field = AddBox(*_frameBox, "field");
    _sheet = AddSheet(*field, "enhanced-inv-sheet");
    // The rectangle is captured by value, because the handler runs long after the caller's
    // reference may have ended.
    _frameBox->On<Ui::GeometryChanged>([this, goods](Ui::GeometryChanged&) {
        Fit(*_sheet, goods);
        DrawFrame();
    });

    std::vector<Ui::ElementPtr> heads;
    for (const std::string_view name : Portraits) {
        _portraits.push_back(TakeHead(name, *portraits, "name"));
        heads.push_back(_portraits.back().Head);
        // The label belongs to the portrait that was just added, so its index is one less than the
        // number of heads. Labels start out hidden.
        SetLabel(static_cast<int>(heads.size()) - 1, {});
    }
    // Needs the complete list of heads, so it comes after the loop. The destructor ends this
    // connection first.
    _rings = _needs.Pieces->ShowRings(heads);

    Take(Window, _bar, "window", false);
    const Ui::ElementPtr purse = documentRoot->Find(Purse);
    // Read the old position before Take moves the purse into the bar; the canvas below is shifted
    // by it.
    const Vec2 old{purse->Style().Left().value_or(Ui::Length()).value,
                   purse->Style().Top().value_or(Ui::Length()).value};
    Take(Purse, _bar, "purse", false);
    _purse = AddBox(*purse, "purse-canvas");
    // The canvas is shifted back by the purse's old position, so that money can still be drawn at
    // old screen coordinates. With the purse once at 300, 1100, something drawn at 310, 1110
    // appears 10 pixels from the purse's left and top edges.
    _purse->Style().Left(Ui::Px(-old.x)).Top(Ui::Px(-old.y));
    if (const auto design = CanonicalStage::TryGetFrame(*_stage))
        _purse->Style()
            .Width(Ui::Px(static_cast<float>(design->Frame.Width)))
            .Height(Ui::Px(static_cast<float>(design->Frame.Height)));

    _hint = AddText(*_bar, "hint");
    _hint->SetName("enhanced_inv_hint");
    AddStone(ShareAll, UiTemplates::EnhancedInvShareAll, {"top", "left", "right"});
    AddStone(GetAll, UiTemplates::EnhancedInvGetAll, {"one"});
    // Both stones must exist by now, since ShowLootStones uses them without a test.
    ShowLootStones(false);
    _use = Take(Use, _bar, "button", false);
    Take(Exit, _bar, "button", false);

    _stage->Style().Visibility(Ui::Visibility::Hidden);
    // DrawFrame uses this object, so it can't run before this line. The handler above is only
    // registered until then.
    _frame = std::make_unique<StoneFrame>(_needs.Art, Marble(), _frameBox);
}

// The blank stone and the purse canvas are children of elements from the old screen, so they are
// removed here by hand. The stage's visibility is unset rather than set to visible, which leaves
// it to the usual style rules again.
EnhancedInventoryLayout::~EnhancedInventoryLayout()
{
    _rings.End();
    ShowUseFace(true);
    _purse->Remove();
    _stage->Style().Visibility(Ui::Unset);
}

// The handlers keep a reference to `loot`, so it must live as long as the stone can get events.
// The members GetAll and ShareAll do; a local variable would not.
void EnhancedInventoryLayout::AddStone(LootStone& loot, std::string_view word, std::initializer_list<const char*> bags)
{
    loot.Word = UiTemplates::Format(word);
    loot.Stone = std::make_shared<ArchiveImage>(_needs.Resources, BlankStone());
    // The number of bags decides the name: a single bag makes the stone that gets all, several
    // make the one that shares.
    loot.Stone->SetName(bags.size() == 1 ? "get_all" : "share_all");
    loot.Stone->SetClass(ClassOf("loot-stone"));
    loot.Stone->SetFocusable(true);
    for (const char* const place : bags) {
        const auto bag = Ui::Inert<ArchiveImage>(_needs.Resources, "INVMISC.BMX#0", ArchiveImage::Size::Own);
        bag->SetClass(ClassOf("loot-bag"));
        bag->SetClass(ClassOf(fmt::format("loot-bag--{}", place)));
        loot.Stone->Add(bag);
    }
    loot.Stone->On<Ui::PointerMove>([this, &loot](Ui::PointerMove& event) {
        SetHint(loot.Word);
        event.Stop();
    });
    loot.Stone->On<Ui::PointerLeave>([this](Ui::PointerLeave&) { SetHint({}); });
    loot.Stone->OnClick([&loot](Ui::Click&) { loot.Pressed.Raise(); });
    _bar->Add(loot.Stone);
}

void EnhancedInventoryLayout::ShowLootStones(bool isOn)
{
    for (const LootStone* const loot : {&GetAll, &ShareAll})
        loot->Stone->Style().Display(isOn ? Ui::Display::Flex : Ui::Display::None);
}

// Covers the button's picture with a blank stone instead of changing the picture itself. The
// former cover goes first in either case, so repeated calls never stack two of them.
void EnhancedInventoryLayout::ShowUseFace(bool hasFace)
{
    if (const auto before = std::exchange(_blank, nullptr))
        before->Remove();
    if (hasFace)
        return;
    _blank = Ui::Inert<ArchiveImage>(_needs.Resources, BlankStone());
    _blank->SetName("enhanced-inv-blank-stone");
    _blank->Style().Position(Ui::Position::Absolute).Inset(Ui::Px(0));
    _use->Add(_blank);
}

// Portraits are shown from the front: a count of 2 shows places 0 and 1 and hides place 2. A count
// above the number of portraits shows them all.
void EnhancedInventoryLayout::ShowMembers(int count)
{
    for (int i = 0; i < std::ssize(_portraits); i++)
        _portraits[i].Box->Style().Display(i < count ? Ui::Display::Flex : Ui::Display::None);
}

void EnhancedInventoryLayout::MarkPortrait(Mark mark, int member, bool isOn)
{
    // Indexed by the value of Mark, so the order here must be the order of the enum.
    constexpr const char* parts[] = {"portrait--active", "portrait--holder", "portrait--target", "portrait--hover"};
    // A negative member turns into a huge index, for which at() throws. Only MarkOnly takes -1.
    _portraits.at(static_cast<std::size_t>(member)).Box->SetClass(ClassOf(parts[static_cast<int>(mark)]), isOn);
}

void EnhancedInventoryLayout::MarkOnly(Mark mark, int member)
{
    // No index equals -1, so with -1 each portrait loses the mark.
    for (int i = 0; i < std::ssize(_portraits); i++)
        MarkPortrait(mark, i, i == member);
}

void EnhancedInventoryLayout::SetLabel(int member, std::string text)
{
    Ui::Label& label = *_portraits.at(static_cast<std::size_t>(member)).Text;
    // Test the text before the next line moves it away; afterwards its content can't be relied on.
    label.Style().Display(text.empty() ? Ui::Display::None : Ui::Display::Flex);
    label.SetText(std::move(text));
}

void EnhancedInventoryLayout::RefreshPanels()
{
    // A panel without data has not been seen yet. Setting data below marks it as done, so a second
    // call doesn't give it a second handler.
    const auto added = _sheet->FindAll([](const Ui::Element& e) { return e.Name() == Panel && !e.data.has_value(); });
    for (const Ui::ElementPtr& panel : added) {
        panel->data = this;
        panel->SetClass("pack-box", false);
        panel->SetClass(ClassOf("panel"));
        panel->Style().BackgroundImage(Art().Find("marble"));
        panel->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { DrawFrame(); });
    }
    if (added.empty())
        DrawFrame(); // some may have gone; new ones have no place before they are laid out
}

/// Draws one frame around all panels, with a bar between two of them.
void EnhancedInventoryLayout::DrawFrame()
{
    // The box's padding is also the thickness of the frame, so a change of the style sheet changes
    // both.
    const float band = _frameBox->Layout().padding.left;
    std::vector<Rect> panels;
    for (const Ui::ElementPtr& panel : _sheet->FindAll([](const Ui::Element& e) { return e.Name() == Panel; })) {
        if (const auto place = PlaceOf(*panel))
            panels.push_back(*place);
    }
    // The frame box is only the fallback for a sheet without placed panels, but without its place
    // nothing is drawn at all.
    auto outer = PlaceOf(*_frameBox);
    if (!outer)
        return;
    std::optional<StoneFrame::Bar> bar;
    if (!panels.empty()) {
        Rect all;
        for (const Rect& panel : panels)
            all = EnhancedSheet::Union(all, panel);
        // The frame lies outside the panels. With a band of 20, panels that span 100 to 700 get a
        // frame from 80 to 720, which is 640 wide.
        outer = Rect{all.x - band, all.y - band, all.width + 2 * band, all.height + 2 * band};
    }
    if (panels.size() == 2) {
        // The order in which the panels were found says nothing about their sides, so they are
        // sorted by x.
        const auto& [left, right] =
            std::minmax(panels[0], panels[1], [](const Rect& a, const Rect& b) { return a.x < b.x; });
        // The bar fills the gap exactly: if the left panel ends at 400 and the right one begins at
        // 440, its centre is 420 and its width 40. Panels that touch or overlap get no bar.
        if (right.x > left.Right())
            bar = StoneFrame::Bar{(left.Right() + right.x) / 2, right.x - left.Right()};
    }
    std::vector<StoneFrame::Spot> spots;
    StoneFrame::AddSides(spots, *outer, band, {});
    if (bar)
        StoneFrame::AddMiddle(spots, *outer, *bar);
    _frame->Draw(*outer, band, bar);
    _frame->Strap(spots, band);
    _frameBox->MoveTo(Marble()->Children().size() - 1); // dragged items and questions show above the straps
}

} // namespace Quillmere
