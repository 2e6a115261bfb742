/*
 * Assembles the touch display from its parts and keeps them in step with one model. Draw hands the
 * current model to each part, and runs once at the end of the constructor, so the base class must
 * have a model by then. Resize runs apart from that, whenever the root's geometry changes, and
 * fits the Safe element to the usable screen. Presses travel the other way: the parts raise the
 * display's events, and the constructor links those that must also close the sheet or the tip.
 */
#include "engine/platform/IWindow.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/combat/controls/hud/CombatHud.hpp"
#include "game/combat/controls/hud/phone/PhoneButtons.hpp"
#include "game/combat/controls/hud/phone/PhonePeek.hpp"
#include "game/combat/controls/hud/phone/PhoneSheet.hpp"
#include "game/combat/controls/hud/phone/PhoneTopRow.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"

namespace Quillmere {

using namespace HudKit;

namespace {

struct FoeChip {
    FoeChip(Ui::Element& parent, const EnhancedCombatLayout& layout, ICombatHud& hud)
        : Root(Add(parent, "ec-phone-foe")), Letter(Add<Ui::Label>(*Root, "ec-phone-foe__letter")),
          Note(Add<Ui::Label>(*Root, "ec-phone-foe__note ec-phone-tiny"))
    {
        Root->SetPicking(Ui::Picking::Position);
        SetSize(*Root, layout.FoeChipPt, layout.FoeChipPt);
        // Captures the element rather than the chip, as the chip is returned by value and may move
        // while its element stays put. The slot is read when pressed, so a reused chip reports the
        // foe it shows now.
        OnTapOrHold(*Root, layout, [&hud, chip = Root.get()](bool isHeld) {
            (isHeld ? hud.FoeRowHeld : hud.FoeRowChosen).Raise(std::any_cast<EnemyIndex>(chip->data));
        });
    }

    void Show(const FoeRowModel& foe, int target)
    {
        // The handler reads this back with any_cast, which throws unless the stored type is
        // exactly EnemyIndex.
        Root->data = foe.Slot;
        Letter->SetText(std::string(1, foe.Letter));
        // A known aim percentage takes the place of the note on how the foe is seen.
        SetOrHide(*Note, foe.AimPercent ? UiTemplates::Percent(*foe.AimPercent) : CombatHudText::Seen(foe.Seen));
        Root->SetClass("ec-phone-foe--chosen", static_cast<int>(foe.Slot) == target);
        Root->SetClass("ec-phone-foe--acting", foe.Acting);
        Root->SetClass("ec-phone-foe--down", foe.Down);
    }

    Ui::ElementPtr Root;
    LabelPtr Letter, Note;
};

void AddCameraButton(Ui::Element& parent, std::string name, std::string text, float size, std::function<void()> press)
{
    const auto button = Add<Ui::Button>(parent, "ec-phone-button ec-phone-tiny", std::move(name));
    button->SetPicking(Ui::Picking::Position);
    SetSize(*button, size, size);
    button->SetText(std::move(text));
    // The caller gets no pointer back, so what the button does is settled here.
    button->OnClick([press = std::move(press)](Ui::Click&) { press(); });
}

/// Adds an element below the top row.
Ui::ElementPtr AddBelow(Ui::Element& parent, const std::string& name, const EnhancedCombatLayout& layout)
{
    // The name serves as both the class and the element's own name.
    const auto box = Add(parent, name, name);
    box->Style().Top(Ui::Px(layout.PhoneTopRowPt + layout.PhoneGapPt));
    return box;
}

struct PhoneCombatHud final : CombatHud {
    PhoneCombatHud(Ui::Element& parent, const HudNeeds& needs);
    // The handlers on the elements refer to this object and its members, so the tree is taken off
    // the screen before those are destroyed.
    ~PhoneCombatHud() override { Root->Remove(); }

    void Resize();
    void Draw() override;

    const std::shared_ptr<IWindow> Window;
    // Members are built in the order they are declared. Safe has to come first, because the others
    // are added to it, and their order is also that of its children.
    const Ui::ElementPtr Safe, Camera, FoeBox;
    Rows<FoeChip> Foes;
    PhoneTopRow Top;
    PhoneConfirm Confirm;
    PhonePeek Peek;
    PhoneTiles Tiles;
    PhoneSheet Sheet;
};

PhoneCombatHud::PhoneCombatHud(Ui::Element& parent, const HudNeeds& needs)
    : CombatHud(parent, "ec-phone", needs), Window(needs.Window), Safe(Add(*Root, "ec-phone-safe", "ec-phone-safe")),
      Camera(AddBelow(*Safe, "ec-phone-cam", Layout)), FoeBox(AddBelow(*Safe, "ec-phone-foes", Layout)),
      Top(*Safe, needs), Confirm(*Safe, needs, *this,
                                 [this] {
                                     // Sheet and Tiles are built after Confirm. The callback may
                                     // name them because it runs on a press, not during
                                     // construction.
                                     Sheet.Close();
                                     Tiles.HideTip();
                                 }),
      Peek(*Safe, needs, *this), Tiles(*Safe, needs, *this), Sheet(*Safe, needs)
{
    Safe->Style().FontSize(Ui::Px(Layout.PhoneBodyTextPt));
    const float chip = Layout.FoeChipPt;
    AddCameraButton(*Camera, "ec-cam-reset", UiTemplates::Format(UiTemplates::HudReset), chip,
                    [this] { ResetViewPressed.Raise(); });
    // Copies the pointer out of `needs`, which need not live as long as the button.
    AddCameraButton(*Camera, "ec-cam-grid", "#", chip, [touch = needs.Touch] { touch->RequestGridToggle(); });
    // Room for two chips and the gap between them: chips of 44 with a gap of 8 give 96.
    FoeBox->Style().Width(Ui::Px(Layout.PhoneGapPt + 2 * chip));
    Foes = Rows<FoeChip>(FoeBox, [this](Ui::Element& in) { return FoeChip(in, Layout, *this); });

    Top.HeroChip()->OnClick([this](Ui::Click&) {
        // Reads the model at the time of the click, so the sheet gets the hero of the latest one.
        Sheet.Toggle(Model->Hero);
        HeroCardRequested.Raise();
    });
    Root->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Resize(); });
    Draw();
}

/// Lays everything out in points, and scales it to the screen. On a screen that is too small, all shrinks together.
void PhoneCombatHud::Resize()
{
    constexpr Vec2 roomAcross{768, 360}, roomUpright{368, 548}; // points
    const Ui::Panel* const panel = Root->Host();
    // Without a panel there is no scale to work with. The next geometry change tries again.
    if (!panel)
        return;
    const Rect safe = Window->SafeArea(); // pixels from the bottom left
    // Screen heights count upwards here, so Bottom() is the upper edge and pairs with the left
    // side to give the top left corner in panel units.
    const Vec2 corner = panel->FromScreen({safe.x, safe.Bottom()}), end = panel->FromScreen({safe.Right(), safe.y});
    const Vec2 size = end - corner;
    const bool isUpright = size.y > size.x;
    const Vec2 leastRoom = isUpright ? roomUpright : roomAcross;
    // The size of a point in panel units, from the screen's density with at least one pixel to a
    // point, limited so that the least room still fits. A safe area of 384 by 360 allows at most
    // 384 / 768 = 0.5.
    const float point = std::min({std::max(Window->DotsPerInch() / Layout.PointsPerInch, 1.f) / panel->PixelsPerUnit(),
                                  size.x / leastRoom.x, size.y / leastRoom.y});
    // Written this way to turn away NaN as well as zero and negative sizes, since the point is a
    // divisor below.
    if (!(point > 0))
        return;
    Root->SetClass("ec-phone--upright", isUpright);
    Peek.Place(isUpright);
    // Sizes Safe in points, then scales it back. At 0.5, an area of 384 by 360 is laid out as 768
    // by 720 and drawn at half size.
    SetSize(*Safe, size.x / point, size.y / point);
    Safe->Style().Left(Ui::Px(corner.x)).Top(Ui::Px(corner.y)).Scale(Vec2{point, point});
}

void PhoneCombatHud::Draw()
{
    Top.Show(*Model);
    // Without a forecast NoTarget is passed on, so that no chip is marked as chosen.
    const int target = Model->Forecast ? Model->Forecast->TargetSlot : CombatForecast::NoTarget;
    Foes.Show(Model->Foes, [&](FoeChip& chip, const FoeRowModel& foe) { chip.Show(foe, target); });
    Confirm.Show(*Model);
    Peek.Show(*Model);
    Tiles.Show(*Model);
    Sheet.Show(Model->Hero);
}

} // namespace

std::shared_ptr<ICombatHud> CombatHud::ForPhone(Ui::Element& parent, const HudNeeds& needs)
{
    return std::make_shared<PhoneCombatHud>(parent, needs);
}

} // namespace Quillmere
