/*
 * Turns the current step of the flow in SetupState into a card made of texts, buttons and links,
 * which are added to four places. Draw chooses the card method, and the card methods share small
 * helpers. Nothing here empties the places, so elements of an earlier card stay until the caller
 * removes them. A press runs its action on the shared state and then SetupActions::Draw, so that
 * the card can be built again from the new state. The buttons for Help, Stuck and Back hold this
 * object by a plain pointer, so it must outlive their presses.
 */
#include "game/content/setup/SetupCards.hpp"

#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/content/setup/GameFilesText.hpp"
#include "game/options/WebAddresses.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/files/FolderEntries.hpp"

#include <boost/algorithm/string/split.hpp>

namespace Quillmere {

namespace {

std::string T(std::string_view key, const TextArguments& arguments = {})
{
    return UiTemplates::Format(key, arguments);
}

Ui::ElementPtr Mark(bool isOk)
{
    const auto mark = std::make_shared<Ui::Element>();
    mark->SetClass("setup-mark");
    mark->SetClass(isOk ? "setup-ok" : "setup-bad");
    // The handler is stored in the element itself, so it takes a plain pointer. A shared pointer
    // would make the element own itself, and it would never be freed.
    mark->OnPaint([at = mark.get(), isOk](Ui::Painter& painter) {
        constexpr float width = 4;
        const Rect place = at->Content();
        // Maps fractions of the content box to positions. In a box at x = 100 with a width of 40,
        // an x of 0.1 becomes 104, so the strokes scale with the row.
        const auto point = [&](float x, float y) {
            return Vec2{place.x + x * place.width, place.y + y * place.height};
        };
        painter.Begin();
        if (isOk) {
            painter.Move(point(0.1f, 0.55f));
            painter.Line(point(0.4f, 0.85f));
            painter.Line(point(0.9f, 0.15f));
        } else {
            painter.Move(point(0.15f, 0.15f));
            painter.Line(point(0.85f, 0.85f));
            painter.Move(point(0.85f, 0.15f));
            painter.Line(point(0.15f, 0.85f));
        }
        // The colour comes from the resolved style, so the class set above can decide it and no
        // colour is fixed here.
        painter.Stroke(at->Resolved().color, width, Ui::Cap::Round);
    });
    return mark;
}

} // namespace

SetupCards::SetupCards(Places places, SetupState& state, SetupActions actions, std::string version)
    : _places(std::move(places)), _state(state), _actions(std::move(actions)), _version(std::move(version))
{
}

void SetupCards::Draw(bool isInPlace)
{
    switch (_state.Flow.Step()) {
    case SetupStep::Welcome:
        return Welcome();
    case SetupStep::Find:
        // The platform is tested first, so a phone gets its own card whatever Found holds. On a
        // computer the card depends on whether the search left a folder in Found.
        return _state.Android() ? FindOnPhone() : _state.Found.empty() ? Browse() : Found();
    case SetupStep::Check:
        return Check(isInPlace);
    case SetupStep::Help:
        return Help();
    case SetupStep::Stuck:
        return Stuck();
    }
}

void SetupCards::Welcome()
{
    Title(UiTemplates::BootWelcomeTitle);
    Text(UiTemplates::BootWelcomeBody);
    Text(UiTemplates::BootNoGame, true);
    Primary(UiTemplates::BootFindFiles, _actions.FindFiles);
    // Both ways lead to Help. On a phone it is a full button among the buttons, on a computer a
    // link beside the other links.
    if (_state.Android())
        Outline(UiTemplates::BootWhereLink, [this] { _state.Flow.OpenHelp(); });
    else
        WhereLink();
    PageLink(UiTemplates::BootBuyLink, WebAddresses::Store(), "setup-link");
    StuckLink();
}

void SetupCards::FindOnPhone()
{
    Title(UiTemplates::BootChooseFolderTitle);
    StatusOrNote();
    // While a pick runs, StatusOrNote shows the progress and not the message, so an old error must
    // not shorten the card. After an error the short body leaves room for the message, except that
    // "nothing here" keeps the download note instead.
    if (_state.Flow.Message().empty() || _state.Picking) {
        Text(UiTemplates::BootChooseFolderBodyAndroid);
        Text(UiTemplates::BootDownloadNote, true);
    } else if (KeepsSideRemark()) {
        Text(UiTemplates::BootDownloadNote, true);
    } else {
        Text(UiTemplates::BootChooseFolderBodyShortAndroid);
    }
    Primary(UiTemplates::BootChooseFolder, _actions.PickFolderOnPhone);
    Outline(UiTemplates::BootPhoneHelpLink, [this] { _state.Flow.OpenHelp(); });
    Link(UiTemplates::BootPickOtherAndroid, _actions.PickFilesOnPhone);
    StuckLink();
}

void SetupCards::Found()
{
    Title(UiTemplates::BootFoundTitle);
    StatusOrNote();
    Text(_state.FoundGog ? UiTemplates::BootFoundBody : UiTemplates::BootFoundBodyOther);
    Folder(_state.Found);
    Primary(UiTemplates::BootUseThis, _actions.UseFound);
    Outline(UiTemplates::BootChooseAnother, _actions.Browse);
    WhereLink();
    StuckLink();
}

void SetupCards::Browse()
{
    Title(UiTemplates::BootChooseFolderTitle);
    StatusOrNote();
    Text(UiTemplates::BootChooseFolderBodyDesktop);
    if (KeepsSideRemark())
        Text(UiTemplates::BootCaseNote, true);
    Primary(UiTemplates::BootBrowse, _actions.Browse);
    WhereLink();
    StuckLink();
}

void SetupCards::Check(bool isInPlace)
{
    // value() throws when there is no report. SetupFlow::Start and SetupFlow::Picked store one
    // whenever they move to this step, and leaving the card keeps it.
    const GameFilesReport& report = _state.Flow.Report().value();
    const auto has = [&](GameFileState state) {
        return static_cast<int>(
            std::ranges::count_if(report.Files, [&](const auto& file) { return file.second == state; }));
    };
    const int ok = has(GameFileState::Ok);
    const bool isWhole = report.AllOk();
    // Both counting titles show the number of Ok files. With two Ok and one Damaged the title is
    // BootOkCount with 2. With two Ok and none Empty or Damaged it is BootFoundCount with 2.
    if (isWhole)
        Title(UiTemplates::BootAllSet);
    else if (has(GameFileState::Empty) + has(GameFileState::Damaged) > 0)
        AddLabel(T(UiTemplates::BootOkCount, {{"ok", ok}}), {"setup-title"});
    else
        AddLabel(T(UiTemplates::BootFoundCount, {{"found", ok}}), {"setup-title"});
    // The rows follow the order of GameFolder::Required. at() throws for a name the report doesn't
    // have, so a report needs an entry for each required file, also for one that is missing.
    for (const std::string_view name : GameFolder::Required)
        FileRow(std::string(name), report.Files.at(std::string(name)) == GameFileState::Ok);

    if (isWhole) {
        if (_state.Android())
            Text(UiTemplates::BootCopiedNote);
        else if (!_state.Chosen.empty())
            Folder(_state.Chosen);
        if (!_state.Closed.empty())
            Note(T(UiTemplates::BootNothingIsKept, {{"path", FolderEntries::TextOf(_state.Closed)}}));
        // Primary returns the button so that its state can be set here. The flow's own rule
        // decides, which asks for the Check step and a complete report.
        Primary(UiTemplates::BootPlay, _actions.Play)->SetEnabled(_state.Flow.CanPlay());
        if (!_state.Android())
            WhereLink();
    } else {
        // The folder is named only when its files are played where they lie.
        if (isInPlace)
            Folder(_state.Chosen);
        Note(GameFilesText::Problems(report, isInPlace));
        Primary(UiTemplates::BootChooseAgain, _actions.ChooseAgain);
        if (_state.Android())
            Outline(UiTemplates::BootPhoneHelpLink, [this] { _state.Flow.OpenHelp(); });
        else
            WhereLink();
    }
    StuckLink();
}

void SetupCards::Help()
{
    BackLink();
    Title(_state.Android() ? UiTemplates::BootHelpTitleAndroid : UiTemplates::BootHelpTitleDesktop);
    const std::string_view platforms[] = {"android", "windows", "linux"};
    const std::string_view bodies[] = {UiTemplates::BootHelpBodyAndroid, UiTemplates::BootHelpBodyWindows,
                                       UiTemplates::BootHelpBodyLinux};
    // The platform's number indexes both arrays, so their order must match the values of
    // SetupPlatform: 1 takes "windows" and BootHelpBodyWindows. A new platform needs an entry in
    // both, or the index runs past their end.
    const auto platform = static_cast<std::size_t>(_state.Platform);
    HelpBody(bodies[platform]);
    // The emptiness must be tested before the platform is appended, because PageLink would then
    // see "linux" instead of an empty address and add a dead button. The platform is appended as
    // it is, without a separator.
    if (const std::string page = WebAddresses::Help(); !page.empty())
        PageLink(UiTemplates::BootMoreHelpWeb, page + std::string(platforms[platform]), "setup-outline");
    StuckLink();
}

void SetupCards::Stuck()
{
    BackLink();
    Title(UiTemplates::BootStuckTitle);
    if (!WebAddresses::Forum().empty())
        Text(UiTemplates::BootStuckBody);
    Text(_state.Android() ? UiTemplates::BootVersionCopyAndroid : UiTemplates::BootVersionCopy, true);
    // The version is itself the button. After a copy the same button shows the confirmation for as
    // long as Copied is set.
    AddButton(_state.Copied ? T(UiTemplates::BootCopied) : _version, "setup-link", _places.Body, _actions.CopyVersion);
    PageLink(UiTemplates::BootAskForum, WebAddresses::Forum(), "setup-primary");
    if (_actions.ShareOrOpenLog)
        Outline(_state.Android() ? UiTemplates::BootShareLog : UiTemplates::BootOpenLogFolder, _actions.ShareOrOpenLog);
}

void SetupCards::Title(std::string_view key)
{
    AddLabel(T(key), {"setup-title"});
}

void SetupCards::Text(std::string_view key, bool isRemark)
{
    AddLabel(T(key), {"setup-text", isRemark ? "setup-dim" : ""});
}

void SetupCards::AddLabel(std::string text, std::initializer_list<std::string_view> classes)
{
    const auto label = std::make_shared<Ui::Label>();
    label->SetText(std::move(text));
    for (const std::string_view name : classes) {
        // Text passes an empty second name for a text that isn't a remark.
        if (!name.empty())
            label->SetClass(name);
    }
    _places.Body->Add(label);
}

void SetupCards::StatusOrNote()
{
    // This tests whether a percentage is present, not its value, so 0 percent already counts as
    // running. Progress goes before the flow's message, which stays hidden until the work ends. On
    // a computer Picking alone isn't shown as copying, since the message still applies there.
    if (_state.Extracting)
        AddLabel(T(UiTemplates::BootExtracting, {{"percent", *_state.Extracting}}), {"setup-text"});
    else if (_state.Copying || (_state.Picking && _state.Android()))
        Text(UiTemplates::BootCopying);
    else
        Note(_state.Flow.Message());
}

void SetupCards::Note(std::string text)
{
    if (!text.empty())
        AddLabel(std::move(text), {"setup-note"});
}

void SetupCards::Folder(const Path& folder)
{
    AddLabel(T(UiTemplates::BootFolder, {{"path", FolderEntries::TextOf(folder)}}), {"setup-text", "setup-dim"});
}

/// Empty lines separate the parts of the text. The first line of a numbered part is its heading.
void SetupCards::HelpBody(std::string_view key)
{
    std::string text = T(key);
    // For "1. A\nB\n\nC" the first round adds the heading "1. A" and the text "B", the second
    // round adds "C".
    while (!text.empty()) {
        const std::size_t end = text.find("\n\n");
        const std::string part = text.substr(0, end);
        // The last part has no empty line behind it, so end is npos and everything is erased,
        // which ends the loop. Without this case npos + 2 would wrap round to 1, and the rest
        // would be shown again, one character shorter each time.
        text.erase(0, end == text.npos ? end : end + 2);
        const std::size_t line = part.find('\n');
        // part[0] is read only after a line break was found behind at least one character, so an
        // empty part is never indexed. A numbered part of a single line stays a plain text.
        if (line != part.npos && line > 0 && part[0] >= '0' && part[0] <= '9') {
            AddLabel(part.substr(0, line), {"setup-text", "setup-help-head"});
            AddLabel(part.substr(line + 1), {"setup-text"});
        } else {
            AddLabel(part, {"setup-text"});
        }
    }
}

void SetupCards::FileRow(const std::string& name, bool isOk)
{
    const auto row = std::make_shared<Ui::Element>();
    row->SetClass("setup-row");
    row->Add(Mark(isOk));
    const auto label = std::make_shared<Ui::Label>();
    label->SetClass("setup-text");
    label->SetText(name);
    row->Add(label);
    _places.Body->Add(row);
}

Ui::ElementPtr SetupCards::AddButton(std::string text, std::string_view look, Ui::ElementPtr to, Handler<> action)
{
    const auto button = std::make_shared<Ui::Button>();
    button->SetClass(look);
    button->SetRuns({{.text = std::move(text), .underline = look == "setup-link"}});
    // The action comes first, so that the drawing sees the changed state. Clicks and keys share
    // this one handler and therefore redraw alike.
    const Handler<> press = [action = std::move(action), draw = _actions.Draw] {
        action();
        draw();
    };
    button->OnClick([press](Ui::Click&) { press(); });
    button->data = press; // MetaMenu calls this for keys
    to->Add(button);
    return button;
}

Ui::ElementPtr SetupCards::Primary(std::string_view key, Handler<> action)
{
    return AddButton(T(key), "setup-primary", _places.Buttons, std::move(action));
}

void SetupCards::Outline(std::string_view key, Handler<> action)
{
    AddButton(T(key), "setup-outline", _places.Buttons, std::move(action));
}

void SetupCards::Link(std::string_view key, Handler<> action)
{
    AddButton(T(key), "setup-link", _places.Links, std::move(action));
}

/// Adds nothing for a page without an address.
void SetupCards::PageLink(std::string_view key, const std::string& address, std::string_view look)
{
    // The look also decides the place: "setup-link" goes to the links, any other look to the
    // buttons. The handler keeps its own copy of the address, because the caller's string may be a
    // temporary that is gone by the time of the click.
    if (!address.empty())
        AddButton(T(key), look, look == "setup-link" ? _places.Links : _places.Buttons,
                  [open = _actions.OpenPage, address] { open(address); });
}

void SetupCards::WhereLink()
{
    Link(UiTemplates::BootWhereLink, [this] { _state.Flow.OpenHelp(); });
}

void SetupCards::StuckLink()
{
    Link(UiTemplates::BootStuckLink, [this] { _state.Flow.OpenStuck(); });
}

void SetupCards::BackLink()
{
    AddButton(T(UiTemplates::BootBack), "setup-link", _places.Top, [this] { _state.Flow.Back(); });
}

/// An error message replaces the card's remark, except the one that nothing was found.
bool SetupCards::KeepsSideRemark() const
{
    // The flow keeps finished texts and not keys, so the message is compared with the formatted
    // text. This matches only while SetupPicks::Fail formats the same key without arguments.
    return _state.Flow.Message().empty() || _state.Flow.Message() == T(UiTemplates::BootNothingHere);
}

} // namespace Quillmere
