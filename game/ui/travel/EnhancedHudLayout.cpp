/*
 * Gives the travel screen or a map its enhanced look by moving the old screen's own elements into
 * new boxes, and puts them back when the object dies. TryShow first checks that the required
 * elements exist, so MoveAll can use them without checking. The compass, the spell bar and the
 * ground may be absent. Afterwards Refresh decides what shows, while a timer keeps the line with
 * the day, time and place up to date.
 */
#include "game/ui/travel/EnhancedHudLayout.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/screens/EnhancedLayouts.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Portraits[] = {"hotspot_2", "hotspot_3", "hotspot_4"};
constexpr std::string_view Arrows[] = {"imagebutton_72", "imagebutton_80", "imagebutton_75", "imagebutton_77"};
constexpr std::string_view Compass = "OrvCompassWindow", SpellBar = "OrvSpellEffectCaption",
                           SpellRunes = "OrvSpellEffectCaptionSymbols";

// Lists what the look can't do without. The compass and the spell bar are left out on purpose,
// since MoveAll copes without them.
std::vector<std::string_view> AllOf(const EnhancedHudLayout::Buttons& buttons)
{
    std::vector<std::string_view> all(std::begin(Portraits), std::end(Portraits));
    all.insert(all.end(), buttons.begin(), buttons.end());
    all.insert(all.end(), std::begin(Arrows), std::end(Arrows));
    return all;
}

} // namespace

// The order is that of the column on the screen. The first name matters most, as MoveAll gives its
// slot the style of the top one.
const EnhancedHudLayout::Buttons EnhancedHudLayout::Travel{"toggle_19",      "imagebutton_50", "imagebutton_46",
                                                           "imagebutton_48", "imagebutton_18", "imagebutton_24"};
const EnhancedHudLayout::Buttons EnhancedHudLayout::Map{"toggle_19",      "imagebutton_33", "imagebutton_73",
                                                        "imagebutton_81", "imagebutton_18", "imagebutton_50"};

std::unique_ptr<EnhancedHudLayout> EnhancedHudLayout::TryShow(const Needs& needs, const Buttons& buttons,
                                                              const Ui::ElementPtr& documentRoot,
                                                              const Ui::ElementPtr& world)
{
    if (!MovedElements::HasAll("EnhancedHud", *documentRoot, AllOf(buttons)))
        return nullptr;
    return std::make_unique<EnhancedHudLayout>(needs, buttons, documentRoot, world);
}

EnhancedHudLayout::EnhancedHudLayout(const Needs& needs, const Buttons& buttons, const Ui::ElementPtr& documentRoot,
                                     const Ui::ElementPtr& world)
    : _needs(needs), _root(documentRoot), _hud(Ui::Box("enhanced-hud")),
      _status(std::make_shared<Ui::Label>("enhanced-hud-status")), _town(needs.Session, needs.Resources),
      _window(needs.Viewport->FillWindow())
{
    _hud->SetName("enhanced-hud");
    _status->SetPicking(Ui::Picking::Ignore);
    _status->SetClass("enhanced-hud__status");
    // The old elements move before the HUD joins the document, so it appears with its contents in
    // place.
    MoveAll(buttons, world);
    _root->Add(_hud);

    // The text grows with the height of the HUD. The upright style needs more height than width:
    // 600 by 800 gets it, a square doesn't.
    _hud->On<Ui::GeometryChanged>([this](Ui::GeometryChanged& event) {
        _status->Style().FontSize(Ui::Px(event.after.height * EnhancedTravelLayout().StatusFontFraction));
        _hud->SetClass("enhanced-hud--upright", event.after.height > event.after.width);
    });
    // Fills the line now, as the timer would leave it empty for the first quarter of a second.
    ShowStatus();
    _hud->Every(std::chrono::milliseconds(250), [this] { ShowStatus(); });
}

EnhancedHudLayout::~EnhancedHudLayout()
{
    // The rings end while the portraits are still in the HUD.
    _rings.End();
    // Read before RestoreAll and set again after it, so that putting the buttons back doesn't also
    // bring back outdated faces. A face that was unset stays unset.
    std::vector<std::optional<Ui::Picture>> faces; // the buttons' faces, which may have changed meanwhile
    for (const Ui::ElementPtr& button : _buttons)
        faces.push_back(button->Style().BackgroundImage());
    _moved.RestoreAll();
    for (std::size_t i = 0; i < _buttons.size(); i++)
        _buttons[i]->Style().BackgroundImage(faces[i]);
    // Refresh may have hidden the bar, and the old screen would then be left without it.
    if (_spellBar)
        _spellBar->Style().Display(Ui::Unset);
    // Comes last, when the moved elements have left the HUD.
    _hud->Remove();
}

void EnhancedHudLayout::MoveAll(const Buttons& buttons, const Ui::ElementPtr& world)
{
    const auto find = [this](std::string_view name) { return _root->Find(name); };
    const Ui::ElementPtr portraits = Ui::Box("enhanced-hud__portraits"), column = Ui::Box("enhanced-hud__buttons"),
                         top = Ui::Box("enhanced-hud__top"), arrows = Ui::Box("enhanced-hud__arrows");
    for (const Ui::ElementPtr& box : {portraits, column, top, arrows})
        _hud->Add(box);

    // Keeps the order of Portraits, in which the rings are handed out.
    std::vector<Ui::ElementPtr> heads;
    for (const std::string_view name : Portraits) {
        heads.push_back(find(name));
        _moved.Move(heads.back(), portraits, "enhanced-hud__portrait", true);
    }
    _rings = _needs.Pieces->ShowRings(heads);
    for (const std::string_view name : buttons)
        MoveButton(find(name), column);
    // Needs at least one button, which both lists provide.
    column->Children().front()->SetClass("enhanced-hud__slot--top");
    if (const Ui::ElementPtr compass = find(Compass)) // it isn't there without its picture, nor is the spell bar
        _moved.Move(compass, top, "enhanced-hud__compass", false);
    top->Add(_status);
    // The runes go into the bar, so the bar moves first. Once `_spellBar` is set, Refresh relies
    // on `_spellRunes` too. The background and the shift set on the elements themselves are
    // cleared, which leaves both to the style sheet.
    if ((_spellBar = find(SpellBar))) {
        _spellRunes = find(SpellRunes);
        _moved.Move(_spellBar, top, "enhanced-hud__spellbar", true);
        _spellBar->Style().BackgroundImage(Ui::Unset);
        _moved.Move(_spellRunes, _spellBar, "enhanced-hud__spellrunes", false);
        _spellRunes->Style().Translate(Ui::Unset);
    }
    for (const std::string_view name : Arrows)
        _moved.Move(find(name), arrows, "enhanced-hud__arrow", false);
    // The ground goes into `world` and not into the HUD, so hiding the HUD doesn't take it away.
    if (const Ui::ElementPtr ground = find(GroundName)) // clicks count wherever the land is seen
        _moved.Move(ground, world, "enhanced-hud__world", true);
}

/// Puts a button into a slot, and scales it to the slot's height.
void EnhancedHudLayout::MoveButton(const Ui::ElementPtr& button, const Ui::ElementPtr& column)
{
    const Ui::ElementPtr slot = Ui::Box("enhanced-hud__slot");
    column->Add(slot);
    _moved.Move(button, slot, "enhanced-hud__button", false);
    _buttons.push_back(button);
    // A slot 48 high scales a button 32 high by 1.5. Before the button has a layout its height may
    // be 0, and the division then gives infinity or no number at all, which the check skips. The
    // handler holds a plain pointer, since the button lies in the slot and a shared one would make
    // them keep each other alive. `_buttons` owns it meanwhile.
    slot->On<Ui::GeometryChanged>([stone = button.get()](Ui::GeometryChanged& event) {
        const float scale = event.after.height / stone->Layout().box.height;
        if (scale > 0 && std::isfinite(scale))
            stone->Style().Scale(Vec2{scale, scale});
    });
}

void EnhancedHudLayout::Refresh(bool isShown)
{
    // A dialogue page that covers the world hides the HUD, even if the caller wants it shown.
    isShown = isShown && !_needs.Dialogs->PageOverTheWorld();
    _hud->Style().Display(isShown ? Ui::Display::Flex : Ui::Display::None);
    // Without runes the bar would be an empty strip. Otherwise no display is set here, and the
    // style sheet decides.
    if (_spellBar)
        _spellBar->Style().Display(_spellRunes->Children().empty() ? std::optional(Ui::Display::None) : std::nullopt);
}

void EnhancedHudLayout::ShowStatus()
{
    const GameClock& clock = _needs.Session->Clock;
    // Minutes get two digits, so 5 past 9 has the minute "05", while the hour stays "9".
    std::string status = UiTemplates::Format(
        UiTemplates::EnhancedStatusKey,
        {{"day", clock.Day()}, {"hour", clock.HourOfDay()}, {"minute", fmt::format("{:02}", clock.MinuteOfHour())}});
    // Where there is a town, the finished text becomes a part of a second template, which adds the
    // name. Elsewhere it stays as it is.
    if (const std::string& town = _town.Current(); !town.empty())
        status = UiTemplates::Format(UiTemplates::EnhancedStatusAtKey, {{"place", town}, {"status", status}});
    _status->SetText(std::move(status));
}

} // namespace Quillmere
