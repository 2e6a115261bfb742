/*
 * Turns the settings of a page into rows, radio groups, sliders and folder pickers. Add picks the
 * builder by the kind of the item; the callbacks that it makes read from the shared SettingsEdit
 * and write back to it, and MenuRows runs the refresh callbacks that bring icons and paths up to
 * date. Those callbacks hold the item by reference, so items must outlive the rows. The object
 * must be owned by a shared_ptr, because painting and hints reach it through weak_from_this and do
 * nothing without an owner.
 */
#include "game/ui/menus/settings/SettingRows.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Slider.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/PressFace.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"
#include "game/ui/menus/settings/KeyList.hpp"
#include "game/ui/menus/settings/SettingTexts.hpp"

namespace Quillmere {

namespace {

// Pictures of the old buttons. The next number is the same button while it is pressed.
constexpr int CheckOnIcon = 123, CheckOffIcon = 125, RadioOnIcon = 127, RadioOffIcon = 129;

// Goes to the next quarter and starts again at 0 after the full level. A level between quarters is
// rounded after the step: 0.3 gives 2.2, rounded to 2, so 0.5. From 0.9 the sum is 4.6, rounded to
// 5, and min() cuts 1.25 to 1.
float NextStep(float level)
{
    return level >= 0.999f ? 0 : std::min(1.f, static_cast<float>(RoundEven(level * 4 + 1)) / 4);
}

} // namespace

void SettingRows::Add(Ui::Element& page, const SettingItem& item)
{
    // A choice with too few possibilities adds nothing. Without this count its hint would go to
    // the setting above it.
    const std::size_t before = page.Children().size();
    switch (item.Kind) {
    case SettingKind::Check:
        AddLine(page, {.Name = std::string(item.Id),
                       .Caption = [edit = _edit, &item] { return SettingTexts::Caption(item, *edit); },
                       .Icon = [edit = _edit, &item] { return edit->ValueOf(item) == 1 ? CheckOnIcon : CheckOffIcon; },
                       .Click = [edit = _edit, &item] { edit->SetValue(item, 1 - edit->ValueOf(item)); },
                       .IsEnabled = [edit = _edit, &item] { return edit->Enabled(item); }});
        break;
    case SettingKind::Choice:
        AddChoice(page, item);
        break;
    case SettingKind::Slider:
        AddSlider(page, item);
        break;
    case SettingKind::Path:
        AddPath(page, item);
        break;
    case SettingKind::Action:
        // The click runs VisitMods whatever the id of the item, so a second action needs a
        // callback of its own.
        _rows->Add(page, {.Name = std::string(item.Id),
                          .Class = "enhanced-book__button",
                          .Caption = [&item] { return UiTemplates::Format(item.LabelKey); },
                          .Click = _needs.VisitMods});
        break;
    case SettingKind::KeyList:
        _needs.Keys->AddTo(page, item.Id);
        break;
    }
    if (page.Children().size() > before)
        Explain(*page.Children().back(), item.HintKey);
}

// ---- Rows

Ui::ElementPtr SettingRows::AddLine(Ui::Element& into, LineOf line)
{
    // MenuRows makes the button with its caption, and the icon is then put in front of it.
    const auto row = _rows->Add(into, {.Name = std::move(line.Name),
                                       .Class = "enhanced-book__line",
                                       .Caption = std::move(line.Caption),
                                       .Click = std::move(line.Click),
                                       .IsEnabled = std::move(line.IsEnabled)});
    const Ui::ElementPtr icon = Ui::Box("enhanced-book__icon");
    row->Insert(0, icon);
    // Shared by the two callbacks below: the press handler writes it and `paint` reads it.
    const auto isHeld = std::make_shared<bool>(false);
    // Adding the bool picks the pressed picture: a ticked box is 123, and 124 while it is held.
    // The weak pointers keep the row from owning itself through its own callback.
    const auto paint = [self = weak_from_this(), weak = std::weak_ptr(icon), which = std::move(line.Icon), isHeld] {
        const auto rows = self.lock();
        const Ui::ElementPtr shown = weak.lock();
        if (rows && shown)
            rows->Paint(*shown, UiElement::IconKeyForCombined(which() + *isHeld));
    };
    PressFace::Register(*row, [paint, isHeld, button = std::weak_ptr(row)](bool isPressed) {
        // A press on a disabled row keeps the unpressed picture.
        const auto held = button.lock();
        *isHeld = isPressed && held && held->Enabled();
        paint();
    });
    // A click on one radio button changes its neighbours too, so the icons are painted again on
    // refresh and not just on a press.
    _rows->OnRefresh(paint);
    return row;
}

void SettingRows::Paint(Ui::Element& icon, const std::string& key) const
{
    // `data` holds the key of the picture painted last, so a refresh without a change loads
    // nothing. On a new icon it holds no string, the cast gives null and the first paint goes
    // through.
    if (const auto* const shown = std::any_cast<std::string>(&icon.data); shown && *shown == key)
        return;
    icon.data = key;
    if (const auto sprite = _needs.Resources->Load<const Sprite>(key))
        SpriteBackground::SetNativeSizeTopLeft(icon, *sprite);
}

Ui::ElementPtr SettingRows::AddProbe(Ui::Element& page)
{
    // Built by AddLine like a real row, so that its icon and caption take the same room. It has no
    // setting behind it, and its click does nothing.
    const Ui::ElementPtr row = AddLine(page, {.Name = "probe",
                                              .Caption = [] { return std::string(); },
                                              .Icon = [] { return CheckOffIcon; },
                                              .Click = [] {}});
    row->SetClass("enhanced-book__probe");
    return row;
}

Ui::ElementPtr SettingRows::AddGroup(Ui::Element& page, const SettingItem& item)
{
    const Ui::ElementPtr group = Ui::Box("enhanced-book__group");
    group->SetName(std::string(item.Id));
    group->SetPicking(Ui::Picking::Position); // explains the setting under the heading, too
    _rows->AddText(*group, "enhanced-book__heading", UiTemplates::Format(item.LabelKey));
    page.Add(group);
    return group;
}

void SettingRows::AddChoice(Ui::Element& page, const SettingItem& item)
{
    // Counted before the group is made, or a lone language would leave a heading with nothing to
    // choose.
    const std::vector<std::string> choices = SettingTexts::ChoicesOf(item, *_edit);
    if (choices.size() < 2)
        return;
    const Ui::ElementPtr group = AddGroup(page, item);
    // Goes by the item's fixed keys and not by `choices`, which for the language come from the
    // edit.
    group->SetClass("enhanced-book__group--three", item.ChoiceKeys.size() == 3);
    for (int i = 0; i < static_cast<int>(choices.size()); i++) {
        // The caption below keeps a copy of this text, since `choices` is gone when the method
        // returns. The index is the value that gets stored, so the order of the choices matters.
        const std::string& choice = choices[i];
        AddLine(*group,
                {.Name = fmt::format("{}-{}", item.Id, i),
                 .Caption = [edit = _edit, &item, choice,
                             i] { return SettingTexts::ChoiceCaption(item, choice, i, *edit); },
                 .Icon = [edit = _edit, &item, i] { return edit->ValueOf(item) == i ? RadioOnIcon : RadioOffIcon; },
                 .Click = [edit = _edit, &item, i] { edit->SetValue(item, i); },
                 .IsEnabled = [edit = _edit, &item] { return edit->Enabled(item); }});
    }
}

void SettingRows::AddSlider(Ui::Element& page, const SettingItem& item)
{
    const Ui::ElementPtr group = AddGroup(page, item);
    const Ui::ElementPtr row = Ui::Box("enhanced-book__slider-row");
    group->Add(row);
    const auto slider = std::make_shared<Ui::Slider>(fmt::format("{}-slider", item.Id));
    slider->SetClass("enhanced-book__slider");
    // Set before OnChange is attached, so that building the page doesn't count as a change by the
    // player.
    slider->SetValue(_edit->ValueOf(item));
    row->Add(slider);
    const auto percent = _rows->AddText(*row, "enhanced-book__percent", SettingTexts::PercentOf(slider->Value()));
    percent->SetName(fmt::format("{}-percent", item.Id));
    percent->Style().WhiteSpace(Ui::WhiteSpace::NoWrap);
    // The percent text is set here directly, so dragging needs no refresh of the whole page.
    slider->OnChange([edit = _edit, &item, percent](float level) {
        edit->SetValue(item, level);
        percent->SetText(SettingTexts::PercentOf(level));
    });
    // For sliders other than the sound volume the pointer is null and nothing is played.
    const Handler<> tryOut = [sounds = item.Id == "sound_volume" ? _needs.Sounds : nullptr] {
        if (sounds)
            sounds->Cue(SoundIds::Press); // lets the player hear how loud sounds are
    };
    // Plays when the pointer lets go of the slider, not at each step of a drag.
    slider->On<Ui::CaptureLost>([tryOut](Ui::CaptureLost&) { tryOut(); });
    // Lets the slider be used like a button: a press moves it on by a quarter, as NextStep does.
    _rows->AddPlace(slider, [weak = std::weak_ptr(slider), tryOut] {
        if (const auto one = weak.lock()) {
            one->SetValue(NextStep(one->Value()));
            tryOut();
        }
    });
}

void SettingRows::AddPath(Ui::Element& page, const SettingItem& item)
{
    const bool isGame = item.Id == "game_folder";
    const Ui::ElementPtr group = AddGroup(page, item);
    group->SetClass("enhanced-book__group--path");
    const auto path = _rows->AddText(*group, "enhanced-settings__path", "");
    // A path that is too long loses its beginning, so the last folder stays readable.
    path->Style()
        .WhiteSpace(Ui::WhiteSpace::NoWrap)
        .Overflow(Ui::Overflow::Hidden)
        .TextOverflow(Ui::TextOverflow::EllipsisStart);
    // Refers into `_edit`. The callbacks that use it also hold the edit, directly or through
    // `take`, which keeps the reference valid.
    std::string& chosen = isGame ? _edit->Folders.GamePath : _edit->Folders.OverridePath;
    _rows->OnRefresh([edit = _edit, &item, path, &chosen] {
        const std::string text = SettingTexts::Shown(chosen);
        path->SetText(edit->Pending(item.Id) ? SettingTexts::WithRestart(text) : text);
    });

    // Only the game folder is checked. For the other folder `error` is null, and `take` accepts
    // what the player picks.
    const auto error = isGame ? std::make_shared<Ui::Label>() : nullptr;
    // A folder that fails the check leaves the earlier choice as it was and shows the error. A
    // good one replaces the choice and clears an older error.
    const auto take = [edit = _edit, rows = std::weak_ptr(_rows), &chosen, error](const Path& folder) {
        const bool isGood = !error || GameFilesCheck::Check(folder).AllOk();
        if (isGood)
            chosen = folder.string();
        if (error)
            error->SetText(isGood ? "" : UiTemplates::Format(UiTemplates::EnhancedBadGameFolder));
        if (const auto shown = rows.lock())
            shown->Refresh();
    };
    // With no game folder chosen yet, the search starts in the data folder. The button for the
    // override folder works only while overrides are switched on.
    _rows->Add(*group, {.Name = fmt::format("{}-browse", item.Id),
                        .Class = "enhanced-book__button",
                        .Caption = [] { return UiTemplates::Format(UiTemplates::EnhancedBrowse); },
                        .Click =
                            [files = _needs.Files, isGame, &chosen, take, home = _needs.Data] {
                                const std::string title = UiTemplates::Format(UiTemplates::EnhancedBrowse);
                                if (isGame)
                                    files->PickGameArchiveFolder(chosen.empty() ? home : Path(chosen), title, take);
                                else
                                    files->PickFolder(chosen, title, take);
                            },
                        .IsEnabled = [edit = _edit, isGame] { return isGame || edit->Folders.OverrideEnabled; }});
    if (error) {
        error->SetClass("enhanced-settings__error");
        error->SetPicking(Ui::Picking::Ignore);
        // This label wasn't made by MenuRows, so it has to be given the game's letters here.
        _rows->With().Letters->Apply(*error);
        group->Add(error);
    }
}

// ---- Hints

void SettingRows::AddHint(Ui::Element& book, std::string_view idle)
{
    // Kept as a weak pointer and looked up when a hint is due, so the hint may be added before or
    // after the rows that it explains.
    const auto hint = _rows->AddText(book, "enhanced-book__hint", UiTemplates::Format(idle));
    hint->SetName("hint");
    _hint = hint;
}

void SettingRows::Explain(Ui::Element& element, std::string_view key)
{
    // `key` is kept as a view in the handlers below, so its text must live as long as the element.
    const auto say = [self = weak_from_this()](std::string text) {
        const auto rows = self.lock();
        if (const auto hint = rows ? rows->_hint.lock() : nullptr)
            hint->SetText(std::move(text));
    };
    element.On<Ui::PointerEnter>([say, key](Ui::PointerEnter&) { say(UiTemplates::Format(key)); });
    // Listens on the way down, before a button inside the element can use up the press. This also
    // serves touch, where nothing hovers first.
    element.On<Ui::PointerDown>([say, key](Ui::PointerDown&) { say(UiTemplates::Format(key)); }, Ui::Phase::Down);
    element.On<Ui::FocusIn>([say, key](Ui::FocusIn&) { say(UiTemplates::Format(key)); });
    // A finger leaves as soon as it lifts, so only the mouse brings back the idle text. After a
    // touch the explanation stays to be read.
    element.On<Ui::PointerLeave>([say](Ui::PointerLeave& leave) {
        if (leave.kind == Ui::PointerKind::Mouse)
            say(UiTemplates::Format(UiTemplates::SettingsHintIdle));
    });
}

} // namespace Quillmere
