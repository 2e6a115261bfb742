/*
 * Puts together the desktop display of a fight: a banner and a framed view of the world above, and
 * a band of four slots below with the actor, the members, the ledger and the command buttons. Draw
 * passes the current model to every part, and each part updates itself. Resize runs whenever the
 * root's geometry changes and works out the sizes that depend on the real height of the band. What
 * the player does leaves through the signals of the display, which the foe sheet and the buttons
 * get by reference.
 */
#include "engine/ui/widgets/Button.hpp"
#include "game/combat/controls/hud/CombatHud.hpp"
#include "game/combat/controls/hud/desktop/ActorCorner.hpp"
#include "game/combat/controls/hud/desktop/CommandStones.hpp"
#include "game/combat/controls/hud/desktop/FoeSheet.hpp"
#include "game/combat/controls/hud/desktop/Ledger.hpp"
#include "game/combat/controls/hud/desktop/MemberCards.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

#include <numeric>

namespace Quillmere {

using namespace HudKit;

namespace {

/// The sign above the world that tells whose turn it is.
struct Banner {
    explicit Banner(Ui::Element& parent)
        : Root(Add(parent, "ec-desk-banner", "ec-desk-banner")),
          Sentence(Add<Ui::Label>(*Root, "ec-desk-banner__text", "ec-desk-banner-text")),
          Round(Add<Ui::Label>(*Root, "ec-desk-banner__round", "ec-desk-banner-round"))
    {
    }

    void Show(const CombatHudModel& model)
    {
        Root->SetClass("ec-desk-banner--theirs", model.TheirTurn);
        SetOrHide(*Sentence, model.Sentence);
        SetOrHide(*Round, CombatHudText::Round(model.Round));
        // The sentence and the round hide separately, and the whole sign goes only when there is
        // neither: a sentence in round 0 still shows.
        ShowIf(*Root, !model.Sentence.empty() || model.Round > 0);
    }

    Ui::ElementPtr Root;
    LabelPtr Sentence, Round;
};

/// Adds the four parts of the band, side by side. The two in the middle are of parchment.
std::array<Ui::ElementPtr, 4> AddSlots(Ui::Element& band, const HudNeeds& needs)
{
    const auto& widths = needs.Layout.BandSlotWidths;
    // The widths are shares, not percentages, so they need not add up to 100. Widths of 1, 2, 2
    // and 1 add up to 6, and the first slot gets 100 / 6, about 16.7 percent.
    const float all = std::accumulate(widths.begin(), widths.end(), 0.f);
    std::array<Ui::ElementPtr, 4> inner;
    for (std::size_t i = 0; i < inner.size(); i++) {
        const auto slot = Add(band, "ec-desk-slot", fmt::format("ec-desk-slot-{}", i));
        slot->Style().Width(Ui::Percent(widths[i] * 100 / all)).FlexShrink(0.f);
        inner[i] = Add(*slot, "ec-desk-slot__inner", fmt::format("ec-desk-slot-inner-{}", i));
    }
    inner[0]->SetClass("ec-desk-slot-0");
    for (const Ui::ElementPtr& page : {inner[1], inner[2]}) {
        page->SetClass("ec-desk-parchment");
        SetArt(*page, *needs.Art, "parchment");
    }
    return inner;
}

struct DesktopCombatHud final : CombatHud {
    DesktopCombatHud(Ui::Element& parent, const HudNeeds& needs);
    ~DesktopCombatHud() override { Root->Remove(); }

    void Hide() override;
    std::vector<NavWidget> NavStones() override;

    void Resize();
    void Draw() override;

    // Members are built in this order, and it matters: Slots needs Band, and the parts after it
    // are built inside Slots or Root.
    Banner Top;
    const Ui::ElementPtr Camera, Band;
    const std::array<Ui::ElementPtr, 4> Slots;
    ActorCorner Actor;
    MemberCards Members;
    Ledger Book;
    FoeSheet Foes;
    CommandStones Stones;
    StoneFrame Frame;
};

DesktopCombatHud::DesktopCombatHud(Ui::Element& parent, const HudNeeds& needs)
    : CombatHud(parent, "ec-desk", needs), Top(*Root), Camera(Add(*Root, "ec-desk-cam", "ec-desk-cam")),
      Band(Add(*Root, "ec-desk-band", "ec-desk-band")), Slots(AddSlots(*Band, needs)), Actor(*Slots[0], needs),
      Members(*Slots[1]), Book(*Slots[2], needs), Foes(*Root, needs, *this), Stones(*Slots[3], *Root, needs, *this),
      Frame(needs.Art, Root, Top.Root)
{
    // The foe sheet stands on the band and may grow as tall as the band is. With a BandHeight of
    // 0.25, the band fills the lowest quarter and the sheet at most the quarter above it.
    const Ui::Length bandHeight = Ui::Percent(Layout.BandHeight * 100);
    Band->SetPicking(Ui::Picking::Position);
    Band->Style().Height(bandHeight);
    SetArt(*Band, *needs.Art, "marble");
    Foes.Root->Style().Bottom(bandHeight).MaxHeight(bandHeight);

    const auto reset = Add<Ui::Button>(*Camera, "ec-desk-cam__button", "ec-cam-reset");
    reset->SetPicking(Ui::Picking::Position);
    reset->SetFocusable(false); // arrow keys only move between commands
    reset->SetText(UiTemplates::Format(UiTemplates::HudReset));
    reset->OnClick([this](Ui::Click&) { ResetViewPressed.Raise(); });
    OnOtherButton(*Actor.Medallion(), [this] { HeroCardRequested.Raise(); });
    Root->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Resize(); });
    // Fills the parts at once, so the display isn't blank before the first Show. Every part must
    // exist by now.
    Draw();
}

void DesktopCombatHud::Resize()
{
    const Rect root = Root->Layout().box, band = Band->Layout().box;
    // Before the first layout the boxes have no size, and a band as tall as the root would leave
    // no room for the world. Written as a negation, the test also refuses sizes that aren't
    // numbers.
    if (!(root.width > 0) || !(band.height > 0) || band.height >= root.height)
        return;
    // Three buttons stand side by side, so a disc may take at most a third of the slot. If the
    // band allows 96 but the slot is 270 wide, the disc gets 90.
    const float faceRoom = Slots.front()->Layout().box.width, stoneRoom = Slots.back()->Layout().box.width / 3;
    Actor.Resize(std::min(band.height * Layout.MedallionBandFraction, 0.9f * faceRoom),
                 root.height * Layout.PartyCoinPx / Layout.DesktopReferenceHeightPx);
    Stones.Resize(std::min(band.height * Layout.StoneBandFraction, stoneRoom));

    // Children of Slots are the inner boxes, so the parent is the slot itself, and the foe sheet
    // lines up with its full width.
    const Ui::Element& last = *Slots.back()->Parent();
    Foes.Root->Style().Left(Ui::Px(last.Layout().box.x)).Width(Ui::Px(last.Layout().box.width));

    // The world gets what the band leaves: a root 1080 high with a band of 270 has an arena 810
    // high.
    const Rect arena{0, 0, root.width, root.height - band.height};
    Frame.Draw(arena, Layout.ArenaFrameBand);
    std::vector<StoneFrame::Spot> straps;
    StoneFrame::AddSides(straps, arena, Layout.ArenaFrameBand, {});
    Frame.Strap(straps, Layout.ArenaFrameBand);
    // Moving both to the end of the root puts them over the frame. The tip goes last and so lies
    // over the foe sheet too.
    for (const Ui::ElementPtr& above : {Foes.Root, Ui::ElementPtr(Stones.Tip)})
        above->MoveTo(Root->Children().size());
}

void DesktopCombatHud::Draw()
{
    Top.Show(*Model);
    Actor.Show(*Model);
    Members.Show(*Model);
    Book.Show(*Model);
    Foes.Show(*Model);
    Stones.Show(*Model);
}

void DesktopCombatHud::Hide()
{
    // Forgetting the hovered button matters because its leave event may not come once the display
    // is gone, and the tip would be back at the next Show.
    CombatHud::Hide();
    Stones.HideTip();
}

std::vector<NavWidget> DesktopCombatHud::NavStones()
{
    std::vector<NavWidget> widgets;
    // Each entry refers to a button inside this display, so the list must not be used after the
    // display is destroyed. The command is read when pressed, like that of a click.
    for (const CommandStones::Stone& stone : Stones.All())
        widgets.push_back({.Element = stone.Root,
                           .Label = stone.Root->Name(),
                           .CanonicalRect = [element = stone.Root] { return CanonicalRectOf(*element); },
                           .Primary = [this, &stone] { StoneActivated.Raise(stone.Now.Command); }});
    return widgets;
}

} // namespace

std::shared_ptr<ICombatHud> CombatHud::ForDesktop(Ui::Element& parent, const HudNeeds& needs)
{
    // Callers know just the interface, since the class is local to this file.
    return std::make_shared<DesktopCombatHud>(parent, needs);
}

} // namespace Quillmere
