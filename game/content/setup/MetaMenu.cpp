/*
 * Runs the screen on which the player chooses the old game's files before playing. Show fills the
 * state and calls Build, which makes the document, the file picks and the cards; picks and cards
 * work on the same _state. Render then redraws the card from that state whenever it has changed.
 * Play checks the files once more, stores their folder and sets _played, which ends the task from
 * WaitForDialogAsync. Close takes the screen down again.
 */
#include "game/content/setup/MetaMenu.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/IWindow.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/DocumentFile.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/setup/IAndroidSetupPicker.hpp"
#include "game/content/setup/SetupPicks.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

static constinit ProcessWide<std::optional<SetupPlatform>> platformForTest;

// Returns a reference so that a caller can set it. While it is empty, Show uses the platform for
// which the program was built.
std::optional<SetupPlatform>& MetaMenu::PlatformForTest()
{
    return *platformForTest;
}

static SetupPlatform RunningPlatform()
{
#if defined(__ANDROID__)
    return SetupPlatform::Android;
#elif defined(_WIN32)
    return SetupPlatform::Windows;
#else
    return SetupPlatform::Linux;
#endif
}

MetaMenu::MetaMenu(Needs needs) : _needs(std::move(needs)) {}

MetaMenu::~MetaMenu()
{
    Close();
}

void MetaMenu::Show(std::optional<GameFilesReport> existing)
{
    _state->Platform = PlatformForTest().value_or(RunningPlatform());
    // The report describes the files at the stored game path, so that path counts as chosen only
    // when there is a report.
    _state->Chosen = existing ? Path(OrvResourceSettings::GamePath()) : Path();
    _state->Flow.Start(std::move(existing));
    Build();
    Render();
}

Task<> MetaMenu::WaitForDialogAsync()
{
    // Play sets this event; Close doesn't, so closing the screen leaves a waiting task unfinished.
    return _played.AsTask();
}

void MetaMenu::Close()
{
    // Without a document the screen was never shown or is already closed. This lets the destructor
    // call Close after an explicit call.
    if (!_document)
        return;
    _needs.Dialog->Cancel();
    _keys.End();
    _frame.reset();
    _document->Remove();
    _document.reset();
    // The zoom belongs to the panel, not to the document, and would otherwise stay after this
    // screen.
    _needs.Panel->SetZoom(1);
}

void MetaMenu::Build()
{
    constexpr float order = 0;
    _needs.Panel->AddSheet(Ui::StyleSheet::Load("setup.css"));
    // Needs the platform in _state, which is why Show sets it before it calls Build.
    KeepTouchSizeOnSmallPhones();

    _document = _needs.Panel->Open("MetaMenu", order);
    _document->Add(Ui::DocumentFile().Load("setup.json"));
    const Ui::ElementPtr stone = _document->Find("Setup"), card = _document->Find("Card");
    stone->SetClass("setup--phone", _state->Android());
    stone->Style().BackgroundImage(_needs.Art->Find("marble"));
    card->Style().BackgroundImage(_needs.Art->Find("parchment"));
    _document->Find("Emblem")->Style().BackgroundImage(_needs.Art->Find("quill"));
    _frame = StoneFrame::Around(_needs.Art, card);

    // The screen may close before a search for files has ended.
    const auto life = weak_from_this();
    // The callback keeps only a weak pointer, and locks it so that the screen lives until the call
    // returns. The screen must therefore be owned by a shared_ptr: otherwise the lock fails and
    // nothing is redrawn.
    const auto alive = [this, life](void (MetaMenu::*run)()) {
        return [this, life, run] {
            if (const auto self = life.lock())
                (this->*run)();
        };
    };
    _picks = std::make_shared<SetupPicks>(SetupPicks::Needs{_needs.Folders, _needs.Dialog, _needs.Phone}, _state,
                                          alive(&MetaMenu::Render));
    SetupActions actions{
        .FindFiles = [this] { _picks->FindFiles(); },
        .Browse = [this] { _picks->Browse(); },
        .UseFound = [this] { _picks->UseFolder(FolderEntries::TextOf(_state->Found.filename()), _state->Found); },
        .PickFolderOnPhone = [this] { _picks->PickFolderOnPhone(); },
        .PickFilesOnPhone = [this] { _picks->PickFilesOnPhone(); },
        .ChooseAgain =
            [this] {
                _state->Flow.ChooseAgain();
                _state->Found.clear();
            },
        .Play = [this] { Play(); },
        .OpenPage = [this](const std::string& address) { OpenPage(address); },
        .CopyVersion = [this] { CopyVersion(); },
        .Draw = [this] { Render(); },
    };
    // Stays empty on a desktop without a log file, where there would be no folder to open.
    if (_state->Android() || !_needs.Program.logFile.empty())
        actions.ShareOrOpenLog = [this] { ShareOrOpenLog(); };
    // Render and the cards draw into these four places, so they are looked up before either runs.
    _places = {_document->Find("Top"), _document->Find("Body"), _document->Find("Buttons"), _document->Find("Links")};
    _cards = std::make_unique<SetupCards>(_places, *_state, std::move(actions), Version());
    TakeKeys();
}

void MetaMenu::Render()
{
    // A pick can still report back after Play has finished or Close has removed the document.
    if (_done || !_document)
        return;
    for (const Ui::ElementPtr& place : {_places.Top, _places.Body, _places.Buttons, _places.Links}) {
        place->Clear();
        // Undoes the disabling below from an earlier pass.
        place->SetEnabled(true);
    }
    // exchange stores the current step and returns the one drawn before. The text thus scrolls to
    // its top only when the step changes; a redraw within a step keeps the player's place.
    if (std::exchange(_drawn, _state->Flow.Step()) != _state->Flow.Step())
        static_cast<Ui::ScrollView&>(*_places.Body).SetOffset(0);
    _places.Links->SetClass("setup-links-stacked", _state->Android());
    const std::string line = StepLine();
    auto& step = static_cast<Ui::Label&>(*_document->Find("StepLine"));
    step.SetText(line);
    step.Style().Display(line.empty() ? Ui::Display::None : Ui::Display::Flex);

    _cards->Draw(IsInPlace());
    // While files are being picked or extracted, a second start is blocked here, but the part at
    // the top stays enabled.
    if (_state->Flow.Step() == SetupStep::Find && (_state->Picking || _state->Extracting)) {
        _places.Buttons->SetEnabled(false);
        _places.Links->SetEnabled(false);
    }
    _places.Top->SetClass("setup-top-rule", !_places.Top->Children().empty());
    // The card and its frame hide while the file dialog is open. This is decided only here, so
    // another Render is needed after the dialog opens or closes.
    for (const Ui::ElementPtr& part : _document->Find("Setup")->Children()) // the card and its frame
        part->Style().Visibility(_needs.Dialog->IsOpen() ? std::optional(Ui::Visibility::Hidden) : Ui::Unset);
}

std::string MetaMenu::StepLine() const
{
    const SetupStep step = _state->Flow.Step();
    // Relies on the order of SetupStep: the steps before Help are numbered for the player,
    // counting from 1, and those from Help on have no such line.
    if (step >= SetupStep::Help)
        return {};
    std::string line = UiTemplates::Format(UiTemplates::BootStepOf, {{"n", static_cast<int>(step) + 1}});
    if (step != SetupStep::Check)
        return line;
    // Picked files go before a source name, which is added only when it isn't empty.
    if (_state->FromFiles)
        line += " · " + UiTemplates::Format(UiTemplates::BootFromFiles);
    else if (const std::string& name = _state->Flow.SourceName(); !name.empty())
        line += " · " + UiTemplates::Format(UiTemplates::BootFrom, {{"name", name}});
    return line;
}

bool MetaMenu::IsInPlace() const
{
    // On a desktop, files are played where they lie unless the chosen folder is the one from
    // SetupPicks::Original. With nothing chosen the answer is no.
    return !_state->Android() && !_state->Chosen.empty() && _state->Chosen != SetupPicks::Original(*_needs.Folders);
}

/// Enlarges the screen on small phones, so that buttons aren't too small for fingers.
void MetaMenu::KeepTouchSizeOnSmallPhones() const
{
    constexpr float referenceHeight = 1200;
    const float dpi = _needs.Window->DotsPerInch();
    const int width = _needs.Window->Width(), height = _needs.Window->Height();
    if (!_state->Android() || dpi <= 0)
        return;
    // The shorter side counts, so turning the phone changes nothing. With 1080x2400 at 420 dpi,
    // `wanted` is 2.0 and `usual` 0.9, which gives a scale of about 2.22. With 1600x2560 at 160
    // dpi the quotient is about 0.57, and max keeps the scale at 1, so the screen is never made
    // smaller.
    const float wanted = dpi * 0.7619048f / 160, usual = static_cast<float>(std::min(width, height)) / referenceHeight;
    const float scale = std::max(1.f, wanted / usual);
    _needs.Panel->SetZoom(scale);
    _logger.LogInformation("Setup panel: {Width}x{Height} at {Dpi} dpi, scale {Scale}", width, height, dpi, scale);
}

void MetaMenu::TakeKeys()
{
    // The layer is held in _keys until Close ends it.
    _keys = _needs.Layers->Push(ActionLayer{
        .Id = "set-up",
        .OnActivate =
            [this] {
                const auto buttons = Buttons();
                const auto chosen = std::ranges::find(buttons, _needs.Panel->Focused());
                if (!buttons.empty())
                    Press(chosen == buttons.end() ? buttons.front() : *chosen);
            },
        .OnCancel =
            [this] {
                // The first element at the top serves as the way back. When that place is empty,
                // cancelling does nothing.
                if (const auto& back = _places.Top->Children(); !back.empty())
                    Press(back.front());
            },
        .OnMove = [this](NavDirection way) { Lead(way); },
    });
}

std::vector<Ui::ElementPtr> MetaMenu::Buttons() const
{
    // Whatever can take the focus counts as a button, so its data must hold the handler that Press
    // calls.
    return _document->FindAll([this](const Ui::Element& element) { return _needs.Panel->CanFocus(element); });
}

void MetaMenu::Lead(NavDirection way) const
{
    using enum NavDirection;
    const auto buttons = Buttons();
    const int count = static_cast<int>(buttons.size());
    const int now = static_cast<int>(std::ranges::find(buttons, _needs.Panel->Focused()) - buttons.begin());
    const bool goesBack = way == Previous || way == Up || way == Left;
    // The focus wraps around. With three buttons, going back from 0 gives -1 and so 2, and going
    // on from 2 gives 3 and so 0. Without a focused button `now` is 3: going on starts at 0, going
    // back at 2.
    if (count > 0)
        _needs.Panel->Focus(buttons[FloorMod(goesBack ? now - 1 : now == count ? 0 : now + 1, count)]);
}

/// Takes the button by value, because pressing it redraws the card.
void MetaMenu::Press(Ui::ElementPtr button) const
{
    // The handler is called by reference inside the button's data, so `button` must keep the
    // element alive until it returns. Data of another type makes any_cast throw.
    std::any_cast<const Handler<>&>(button->data)();
}

void MetaMenu::Play()
{
    if (!_state->Flow.CanPlay())
        return;
    if (GameFilesReport now = GameFilesCheck::Check(_state->Chosen); !now.AllOk()) { // the disk may have been unplugged
        // The flow gets the fresh report under the same source name, and the game doesn't start.
        _state->Flow.Picked(_state->Flow.SourceName(), std::move(now));
        return;
    }
    const bool isKept = OrvResourceSettings::SetGamePath(_state->Chosen.string());
    // Closed also marks that the warning was given: empty at the first failure, filled at the
    // second press.
    if (!isKept && _state->Closed.empty()) {
        // the card warns that the choice isn't kept; a second press plays anyway
        _state->Closed = _needs.Folders->settings;
        return;
    }
    LanguagePacks::Reload();
    // Set before _played, so that a Render called by whoever was waiting already finds the screen
    // finished.
    _done = true;
    _played.Set();
}

void MetaMenu::OpenPage(const std::string& address) const
{
    if (!OpenAddress(address))
        _logger.LogWarning("The page {Address} could not be opened.", address);
}

std::string MetaMenu::Version() const
{
    const TextValue version(_needs.Program.version);
    if (_state->Android())
        return UiTemplates::Format(UiTemplates::BootVersion, {{"version", version}});
    // Away from phones the text also names the log file. CopyVersion copies this same text.
    return UiTemplates::Format(UiTemplates::BuildInfoKey,
                               {{"version", version}, {"log", _needs.Program.logFile.string()}});
}

void MetaMenu::CopyVersion()
{
    using namespace std::chrono_literals;
    SetClipboard(Version());
    _state->Copied = true;
    _places.Body->After(1500ms, [this] {
        _state->Copied = false;
        // After 1.5 seconds the mark is cleared on whatever step the player is, but only the step
        // Stuck is redrawn for it.
        if (_state->Flow.Step() == SetupStep::Stuck)
            Render();
    });
}

void MetaMenu::ShareOrOpenLog() const
{
    if (!_state->Android()) {
        // Opens the folder that holds the log, not the log itself.
        OpenFolder(_needs.Program.logFile.parent_path());
        return;
    }
    try {
        // There may be no picker, and then nothing is shared. A failure to share is only logged,
        // so the screen goes on.
        if (IAndroidSetupPicker* const phone = _needs.Phone())
            phone->ShareLog();
    } catch (const Errors::InputOutput&) {
        _logger.LogError(std::current_exception(), "Sharing the log failed");
    }
}

} // namespace Quillmere
