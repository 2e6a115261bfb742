/*
 * Edits a working copy of the preferences by the buttons of an old template. `OnBeforeShow` fills
 * `_working`, `Choose` changes it, `GetToggleState` reads it, and `Apply` hands it to the service;
 * leaving by Cancel stores nothing. Choice buttons have consecutive ids in groups, so plain
 * arithmetic turns an id into a value and back. An extra button leads to the settings book, and
 * `_isVisitingBook` protects unsaved choices during that visit.
 */
#include "game/ui/menus/PreferencesMenu.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/menus/settings/SettingTexts.hpp"

namespace Quillmere {

namespace {

// Action ids of the old template. "First..." is the first button of a group.
enum Action {
    CancelKey = 1,
    Ok = 24,
    Defaults = 32,
    Cancel = 46,
    // Each group ends where the next begins, so the range checks below need these five ids in
    // ascending order: step sizes are 192 to 194, turn sizes 195 to 197, details 198 to 201, text
    // speeds 202 to 204.
    FirstStepSize = 192,
    FirstTurnSize = 195,
    FirstDetail = 198,
    FirstTextSpeed = 202,
    FirstSwitch = 205,
};

bool* SwitchOf(Preferences& preferences, int action)
{
    // The order here is the order of the ids: 205 is `Sound`, 207 is `CombatMusic`, 209 is
    // `CdMusic`.
    bool* const switches[] = {&preferences.Sound, &preferences.GameMusic, &preferences.CombatMusic,
                              &preferences.Introduction, &preferences.CdMusic};
    // An action below 205 wraps to a huge index, but the array is read after both checks have
    // passed.
    const auto index = static_cast<std::size_t>(action - FirstSwitch);
    return action >= FirstSwitch && index < std::size(switches) ? switches[index] : nullptr;
}

/// The chosen button in the group of this one. None for buttons without a group.
std::optional<int> ChosenBeside(const Preferences& preferences, int action)
{
    // With a text speed of value 1, each id from 202 to 204 gives 203. This works as long as the
    // enum values run from 0 in the order of the buttons; the other groups rest on the same rule.
    if (action >= FirstTextSpeed && action < FirstSwitch)
        return FirstTextSpeed + static_cast<int>(preferences.TextSpeed);
    if (action >= FirstDetail && action < FirstTextSpeed)
        return FirstDetail + static_cast<int>(preferences.DetailLevel);
    if (action >= FirstTurnSize && action < FirstDetail)
        return FirstTurnSize + static_cast<int>(preferences.TurnSize);
    if (action >= FirstStepSize && action < FirstTurnSize)
        return FirstStepSize + static_cast<int>(preferences.StepSize);
    return {};
}

} // namespace

void PreferencesMenu::OnBeforeShow()
{
    _needs.Preferences->EnsureLoaded();
    if (!_isVisitingBook) // after the book, the choices are as the player left them
        _working = _needs.Preferences->Current();
}

void PreferencesMenu::BuildWhileHidden()
{
    const auto info = Ui::Inert<Ui::Label>("build-info");
    info->SetText(_needs.BuildInfo);
    info->SetClass("build-info");
    Root()->Add(info);
    OldTemplate().RefreshToggles();
    AddWayIntoBook();
}

// ---- The settings book

/// Adds the button under the sizes of turns, as high as "OK".
void PreferencesMenu::AddWayIntoBook()
{
    const auto& old = OldTemplate();
    // `FirstDetail - 1` is the last turn size, 197. If the template lacks one of the four entries,
    // the place can't be worked out and no button is added.
    const auto turns = old.TryGetEntryRect(FirstTurnSize), lastTurn = old.TryGetEntryRect(FirstDetail - 1),
               detail = old.TryGetEntryRect(FirstDetail), ok = old.TryGetEntryRect(Ok);
    if (!turns || !lastTurn || !detail || !ok)
        return;
    const float gap = 0.2f * ok->height;
    // Fills the column from the turn sizes to the details, less a gap. With "OK" 20 high the gap
    // is 4; turns at x 100 ending at y 90, and details at x 180, give a button at (100, 94), 76
    // wide and 20 high.
    const Rect place{turns->x, lastTurn->Bottom() + gap, detail->x - turns->x - gap, ok->height};
    const auto button = std::make_shared<Ui::Button>("enhanced-choice");
    button->SetClass("text-button");
    button->SetClass("enhanced-choice");
    PlaceAt(*button, place);
    _needs.Plate->Lay(button);
    _needs.Letters->Caption(*button, BookCaption());
    const auto visit = [this] { Forget(VisitBookAsync(), Logger::For<PreferencesMenu>()); };
    button->OnClick([visit](Ui::Click&) { visit(); });
    Stage()->Add(button);
    // Starts from the present widgets, so that the new list still holds the old buttons along with
    // this one.
    std::vector<NavWidget> places = old.CurrentNavWidgets();
    places.push_back(
        {.Element = button, .CanonicalRect = [at = button.get()] { return at->Layout().box; }, .Primary = visit});
    Object().Find<MenuLayerHost>()->SetWidgets(std::move(places));
}

std::string PreferencesMenu::BookCaption() const
{
    const bool isOn = GameOptions::Enhanced();
    // Either difference is enough to mark the caption as waiting. The caption is worked out when
    // the button is built, and not again during the visit.
    const bool waits =
        GameOptions::IsOn(EnhancedFeature::BookFont) != _needs.IsBookFont() || SettingsEdit::ModeChangePending(isOn);
    return SettingTexts::BoxText(UiTemplates::EnhancedButtonKey, isOn, true, waits);
}

Task<> PreferencesMenu::VisitBookAsync()
{
    // The flag does a second job: while it is set, `OnBeforeShow` doesn't overwrite `_working`.
    if (!_isVisitingBook) // a second click comes while it opens
        co_await Meanwhile(_isVisitingBook, [&] { return _needs.Navigator->PushAndWaitAsync(_needs.Book()); });
}

// ---- The old choices

bool PreferencesMenu::GetToggleState(int action) const
{
    // `SwitchOf` returns writable pointers for the sake of `Choose`. The value is just read here,
    // so the cast changes nothing.
    if (const bool* const isOn = SwitchOf(const_cast<Preferences&>(_working), action))
        return *isOn;
    // A button without a group gives an empty optional, which equals no id, so the result is
    // false.
    return ChosenBeside(_working, action) == action;
}

// Returns true if the action was a choice and has been carried out; on false, `PrimaryAction` goes
// on to the commands.
bool PreferencesMenu::Choose(int action)
{
    if (bool* const isOn = SwitchOf(_working, action)) {
        *isOn = !*isOn;
        return true;
    }
    if (!ChosenBeside(_working, action))
        return false;
    // The check above leaves ids from 192 to 204, so going down from the highest group needs just
    // the lower bounds. Action 199 fails against 202, passes 198 and sets detail level 1.
    if (action >= FirstTextSpeed)
        _working.TextSpeed = static_cast<TextSpeed>(action - FirstTextSpeed);
    else if (action >= FirstDetail)
        _working.DetailLevel = static_cast<DetailLevel>(action - FirstDetail);
    else if (action >= FirstTurnSize)
        _working.TurnSize = static_cast<TurnSize>(action - FirstTurnSize);
    else
        _working.StepSize = static_cast<StepSize>(action - FirstStepSize);
    return true;
}

void PreferencesMenu::PrimaryAction(int action)
{
    if (Choose(action))
        return;
    switch (action) {
    case CancelKey:
    case Cancel:
        return Close();
    case Ok:
        return Apply();
    case Defaults:
        return Forget(RestoreDefaults(), Logger::For<PreferencesMenu>());
    default:
        Logger::For<PreferencesMenu>().LogDebug("Unhandled preferences action {ActionId}", action);
    }
}

Task<> PreferencesMenu::SecondaryAction(int action)
{
    // 0 stands for no help, which is what the choice buttons get.
    const int help = action == Ok ? 140 : action == Cancel || action == CancelKey ? 141 : action == Defaults ? 142 : 0;
    if (help)
        co_await _needs.Dialogs->ShowById(help);
}

void PreferencesMenu::Apply()
{
    _needs.Preferences->Apply(_working);
    // The callback runs after the preferences are stored. If it returns true, the screen is closed
    // already and must not be closed twice.
    if (!Applied || !Applied())
        Close();
}

void PreferencesMenu::Close()
{
    Forget(_needs.Navigator->Close(*this), Logger::For<PreferencesMenu>());
}

Task<> PreferencesMenu::RestoreDefaults()
{
    constexpr int reallyAll = 114;
    if (!co_await _needs.Dialogs->ShowConfirmById(reallyAll))
        co_return;
    // Replaces the working copy alone: the defaults are stored with "OK", and Cancel still drops
    // them. The toggles must be refreshed, as no button press has changed them.
    _working = _needs.Preferences->GetDefaults();
    OldTemplate().RefreshToggles();
}

} // namespace Quillmere
