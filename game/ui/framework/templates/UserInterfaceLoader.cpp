/*
 * Turns a template of the old game into buttons, file lists, labels and input fields on one stage,
 * and answers questions about them by action id. Build loads the template and keeps a copy;
 * BuildEntries draws from that copy, so SetMenuEntries can swap the entries and draw again without
 * loading the template. Buttons live in _entries, lists in _filePickers and fields in _form, and
 * these three are emptied together before a build and when the screen goes. Built hands listeners
 * the entries that keys can choose, and Cleared tells them to let go of the old ones.
 */
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/records/screens/InputForm.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/templates/FilePicker.hpp"
#include "game/ui/framework/templates/MenuLabelRenderer.hpp"

namespace Quillmere {

namespace {
/// "REQ_OPT0.DAT" gives "req_opt0dat".
std::string AddressToStyleClassName(std::string_view address)
{
    std::string name;
    // A slash and an opening bracket become two underscores each; a dot, a closing bracket and
    // other signs are dropped. So "A/B[1].REQ" gives "a__b__1req".
    for (const char letter : Lower(address)) {
        if (letter == '/' || letter == '[')
            name += "__";
        else if (std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-')
            name += letter;
    }
    return name;
}

bool IsOnScreen(const Rect& place)
{
    // One visible corner is enough. Touching the edge from outside isn't: a place at x = -10 that
    // is 10 wide ends at 0 and counts as off the screen.
    return place.x < Canonical::Width && place.y < Canonical::Height && place.Right() > 0 && place.Bottom() > 0;
}
} // namespace

UserInterfaceLoader::UserInterfaceLoader(std::string screen, std::string cursorSet,
                                         std::shared_ptr<ScreenFinder> finder, TemplateTools tools)
    : _screen(std::move(screen)), _finder(std::move(finder)), _tools(std::move(tools)),
      _entries(_tools, std::move(cursorSet)), _form(_tools.Text)
{
}

// ---- Life

void UserInterfaceLoader::OnCreate()
{
    _entries.Handler = Object().Find<IActionHandler>();
    // Asked anew each time, since the answer changes while the entries stay.
    _entries.IsInUse = [this] { return IsInUse(); };
    _pickerSource = Object().Find<IFilePickerSource>();
}

void UserInterfaceLoader::OnEnable()
{
    _entries.Watch(Root());
}

void UserInterfaceLoader::OnDisable()
{
    _tools.Cursor->SetByIndex(-1);
    _tools.Cursor->HideTouchWord();
    _entries.Clear();
    _form.Clear();
    _filePickers.clear();
    _isBuilt = false;
    // Raised last, so a listener that asks IsBuilt already gets false.
    Cleared.Raise();
}

bool UserInterfaceLoader::IsInUse() const
{
    return Object().Find<ScreenDocument>()->IsInUse && !_tools.Screens->IsChanging();
}

Ui::ElementPtr UserInterfaceLoader::Root() const
{
    return Object().Find<ScreenDocument>()->Root();
}

void UserInterfaceLoader::SetScreen(std::string screen)
{
    // Comes before the check for a showing screen, so naming the same template again is no error
    // at any time.
    if (screen == _screen)
        return;
    if (IsActiveAndEnabled())
        _logger.LogError("Refusing to swap {Old} for {New} on a screen that is already showing; set Address before the "
                         "screen is pushed.",
                         _screen, screen);
    else
        _screen = std::move(screen);
}

// ---- Building

void UserInterfaceLoader::Build()
{
    const std::string address = Files().Template;
    const auto loaded = _tools.Resources->Load<const UserInterface>(address);
    // Without NeedsButtons, a missing template becomes an empty one, and the build goes on with no
    // entries.
    if (!loaded && NeedsButtons)
        throw Errors::NotFound(
            fmt::format("Failed to load user interface from address \"{}\" for {}", address, _screen));
    // A copy, because SetMenuEntries writes into it and the loaded resource is const.
    _template = loaded ? *loaded : UserInterface();
    BuildEntries();
}

void UserInterfaceLoader::SetMenuEntries(std::vector<UiElement> entries)
{
    _template.MenuEntries = std::move(entries);
    Cleared.Raise();
    BuildEntries();
}

// Draws what _template holds now. It may run on a screen that is already built, so it first drops
// the old entries, fields and lists, and resets the cursor and its touch word, which may belong to
// an entry that is going.
void UserInterfaceLoader::BuildEntries()
{
    const Ui::ElementPtr root = Root();
    const ScreenFiles files = Files();
    _isBuilt = false;
    _entries.Clear();
    _form.Clear();
    _filePickers.clear();
    _tools.Cursor->SetByIndex(-1);
    _tools.Cursor->HideTouchWord();
    root->SetClass(AddressToStyleClassName(files.Template));
    root->SetClass(fmt::format("colorset-{}", static_cast<int>(_template.Colorset)));

    const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(root, _template.Frame);
    // The stage may be left over from an earlier build and still hold its elements.
    stage->Clear();
    for (const UiElement& entry : _template.MenuEntries)
        Add(entry, *stage);
    _entries.Finish();

    if (!files.Labels.empty()) {
        if (const auto labels = _tools.Resources->Load<const LabelSet>(files.Labels))
            MenuLabelRenderer::BuildLabels(*labels, *stage, _template.Width, *_tools.Text);
        // Needs both the entries and the labels on the stage, as it compares them with each other.
        TextOverflowReport::CheckLabelsAgainstSiblings(stage, "req-label");
    }
    if (!files.Form.empty()) {
        if (const auto form = _tools.Resources->Load<const InputForm>(files.Form))
            _form.BuildFields(*form, *stage);
    }
    // Set before Built is raised, so that listeners find the screen built.
    _isBuilt = true;
    _tools.Sound->Warmup();
    Built.Raise(_entries.NavWidgets());
}

void UserInterfaceLoader::Add(const UiElement& entry, Ui::Element& stage)
{
    switch (entry.ElementType) {
    case ElementType::ClickArea:
    case ElementType::ImageButton:
    case ElementType::Toggle:
    case ElementType::TextButton: {
        // Entries are measured from the corner of the panel. Its position goes along, so that they
        // can be placed on the stage.
        const Rect panel = PanelRect();
        const Rect place = _entries.Add(entry, {panel.x, panel.y}, stage);
        // Such an entry is built all the same; the log only helps to find it.
        if (!IsOnScreen(place))
            _logger.LogWarning("Entry {ActionId} of {Address} lies off the screen.", entry.ActionId, _template.Id);
        return;
    }
    case ElementType::FilePicker:
        if (_pickerSource)
            AddFilePicker(entry, stage);
        else
            _logger.LogWarning("Skipping FilePicker {ActionId}: no IFilePickerSource component on the screen.",
                               entry.ActionId);
        return;
    // These kinds are known but get nothing here. They return without a word, so that the warning
    // below stays for unknown kinds.
    case ElementType::InputField: // the input form draws them
    case ElementType::TextLink:
    case ElementType::StatefulIcon:
    case ElementType::CompassWindow:
        return;
    }
    _logger.LogWarning("Skipping entry {ActionId} of {Address}: kind {Kind} is unknown.", entry.ActionId, _template.Id,
                       static_cast<int>(entry.ElementType));
}

void UserInterfaceLoader::AddFilePicker(const UiElement& entry, Ui::Element& stage)
{
    const auto picker = std::make_shared<FilePicker>(entry, _tools, *_pickerSource);
    // Runs in the down phase of a press or wheel turn on a list, and makes it the active one. If
    // another list was active, its half-done double click ends there, so that clicks on two lists
    // don't add up to one.
    const auto use = [this, id = entry.ActionId](Ui::Event&) {
        if (const int before = std::exchange(_activePicker, id); before != id)
            _filePickers.at(before)->EndDoubleClick();
    };
    picker->On<Ui::PointerDown>(use, Ui::Phase::Down);
    picker->On<Ui::Wheel>(use, Ui::Phase::Down);
    stage.Add(picker);
    _filePickers[entry.ActionId] = picker;
    // The list added last starts as the active one, so the first press finds a valid id in
    // _filePickers.
    _activePicker = entry.ActionId;
}

// ---- Questions and changes

Rect UserInterfaceLoader::PanelRect() const
{
    return Rect(_template.XPosition, _template.YPosition, _template.Width, _template.Height);
}

std::optional<Rect> UserInterfaceLoader::TryGetElementRect(int actionId) const
{
    // Searches the template, not the built entries. So it also finds kinds that Add passes over,
    // such as input fields.
    const auto found = std::ranges::find(_template.MenuEntries, actionId, &UiElement::ActionId);
    if (found == _template.MenuEntries.end())
        return {};
    return Rect(found->XPosition, found->YPosition, found->Width, found->Height);
}

std::optional<Rect> UserInterfaceLoader::TryGetEntryRect(int actionId) const
{
    const TemplateEntry* const entry = _entries.First(actionId);
    return entry ? std::optional(entry->AuthoredRect()) : std::nullopt;
}

std::optional<int> UserInterfaceLoader::TryGetIconBase(int actionId) const
{
    const TemplateEntry* const entry = _entries.First(actionId);
    return entry ? std::optional(entry->IconBase()) : std::nullopt;
}

bool UserInterfaceLoader::SetEntryState(int actionId, bool isVisible, bool isNavigable)
{
    if (!_entries.SetState(actionId, isVisible, isNavigable))
        return false;
    // The set of entries that keys can choose may have changed, so listeners get it again, though
    // nothing was rebuilt.
    Built.Raise(_entries.NavWidgets());
    return true;
}

void UserInterfaceLoader::RefreshFilePicker(int actionId)
{
    if (const auto found = _filePickers.find(actionId); found != _filePickers.end())
        found->second->Refresh();
}

bool UserInterfaceLoader::TryMovePickerSelection(NavDirection direction, int actionId)
{
    const auto picker = _filePickers.find(actionId);
    // Before any list was added the active id is -1, which normally finds no list and gives false.
    if (picker == _filePickers.end() || (direction != NavDirection::Up && direction != NavDirection::Down))
        return false;
    // Down counts as one row forward, up as one row back.
    picker->second->MoveSelection(direction == NavDirection::Down ? 1 : -1);
    return true;
}

} // namespace Quillmere
