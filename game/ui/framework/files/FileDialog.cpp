/*
 * Shows a dialog for one request at a time and answers it through the request's handlers. Pick
 * stores the request, Build makes the view, and ShowFolder reads a folder into _entries, to which
 * the rows and the mark refer by index. Clicks and keys move the mark, change the folder, or end
 * in Accept or Cancel; Choice works out from mark and mode what would be returned. Close drops
 * request and view together, so the methods that touch _view need an open dialog.
 */
#include "game/ui/framework/files/FileDialog.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/widgets/Button.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/files/LongList.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/stone/StoneFrame.hpp"

namespace Quillmere {

namespace {

constexpr float Order = 900; // above all screens and their questions, below the developers' panels
// LongList places the rows by this height: row 3 begins at 156.
constexpr float RowHeight = 52;

// The name also gives the style class: "title" becomes "file-dialog__title".
std::shared_ptr<Ui::Label> AddLabel(Ui::Element& to, std::string name, std::string text = {})
{
    const auto label = std::make_shared<Ui::Label>(name);
    label->SetClass("file-dialog__" + name);
    label->SetText(std::move(text));
    to.Add(label);
    return label;
}

std::shared_ptr<Ui::Button> AddButton(Ui::Element& to, std::string name, std::string_view look, std::string_view text,
                                      Handler<> click)
{
    const auto button = std::make_shared<Ui::Button>(std::move(name));
    button->SetClass(look);
    button->SetText(std::string(text));
    button->OnClick([click = std::move(click)](Ui::Click&) { click(); });
    to.Add(button);
    return button;
}

// The boxes are fractions of the size, so the sign scales with its element. The lighter front is
// painted last and leaves the darker edge showing around it.
void PaintFolder(Ui::Painter& painter, Vec2 size)
{
    const auto box = [&](float left, float top, float right, float bottom, Rgba color) {
        painter.Begin();
        painter.Move({left * size.x, top * size.y});
        painter.Line({right * size.x, top * size.y});
        painter.Line({right * size.x, bottom * size.y});
        painter.Line({left * size.x, bottom * size.y});
        painter.Close();
        painter.Fill(color);
    };
    constexpr Rgba edge{0.43f, 0.31f, 0.2f, 1};
    box(0.04f, 0.14f, 0.46f, 0.4f, edge);
    box(0.04f, 0.24f, 0.96f, 0.88f, edge);
    box(0.09f, 0.36f, 0.91f, 0.82f, {0.84f, 0.63f, 0.17f, 1});
}

// Climbs to the closest folder that exists: /home/ann/gone/deep gives /home/ann if "gone" isn't
// there. A root is its own parent, which ends the loop.
Path NearestFolder(Path path)
{
    // With an error code, a place that can't be examined counts as no folder instead of throwing.
    std::error_code unknown;
    while (!path.empty() && !std::filesystem::is_directory(path, unknown) && path != path.parent_path())
        path = path.parent_path();
    return path;
}

bool IsNamed(const FolderEntry& entry, std::string_view name)
{
    return SameIgnoringCase(entry.Name, name);
}

} // namespace

// Made by Build and destroyed by Close, so _view is null while the dialog is closed.
struct FileDialog::View {
    Ui::ElementPtr document;
    std::shared_ptr<Ui::Element> sheet, path;
    std::shared_ptr<LongList> list;
    std::shared_ptr<Ui::Label> problem, choice;
    std::shared_ptr<Ui::Button> select;
    std::shared_ptr<StoneFrame> frame;
    Connection keys;
};

FileDialog::FileDialog(Needs needs) : _needs(std::move(needs)), _folder(_needs.Folders->home) {}

// Takes an open dialog off the panel without calling Picked or Cancelled.
FileDialog::~FileDialog()
{
    if (_view)
        _view->document->Remove();
}

// ---- What is asked for

void FileDialog::Pick(Request request)
{
    if (IsOpen())
        return;
    // The request comes first, since Build reads its title and ShowFolder its filter.
    _request = std::move(request);
    Build();
    const Path& wanted = _request->InitialPath;
    // A relative path such as "saves" could shrink to nothing in NearestFolder, and ShowPath
    // couldn't offer the folders above it.
    ShowFolder(NearestFolder(std::filesystem::absolute(wanted.empty() ? _folder : wanted)));
    const auto initial = std::ranges::find_if(_entries, [this](const FolderEntry& entry) {
        return !entry.IsFolder && IsNamed(entry, _request->InitialFileName);
    });
    if (initial != _entries.end()) {
        Mark(initial - _entries.begin());
        _view->list->ShowRow(*_marked);
    }
}

void FileDialog::PickZip(std::string title, Handler<const Path&> picked)
{
    Pick({
        .Title = std::move(title),
        .Mode = PickMode::Files,
        .Filter = FilterZips,
        .Picked = std::move(picked),
    });
}

void FileDialog::PickFolder(const Path& initial, std::string title, Handler<const Path&> picked)
{
    Pick({
        .Title = std::move(title),
        .Mode = PickMode::Folders,
        .Filter = FilterDirectoriesOnly,
        .InitialPath = initial,
        .Picked = std::move(picked),
    });
}

void FileDialog::PickGameArchiveFolder(const Path& initial, std::string title, Handler<const Path&> picked)
{
    // Mode Files keeps the select button disabled until the archive itself is marked, so a folder
    // without it can't be chosen.
    Pick({
        .Title = std::move(title),
        .Mode = PickMode::Files,
        .Filter = FilterGameFiles,
        .InitialPath = initial,
        .InitialFileName = std::string(GameFolder::Required[0]),
        .Picked = [picked = std::move(picked)](const Path& file) { picked(file.parent_path()); },
    });
}

bool FileDialog::FilterZips(const FolderEntry& entry)
{
    // Folders pass so that the player can walk through them. The length is checked first because
    // the subtraction would wrap around for a name as short as "a".
    constexpr std::string_view ending = ".zip";
    return entry.IsFolder || (entry.Name.size() >= ending.size() &&
                              SameIgnoringCase(entry.Name.substr(entry.Name.size() - ending.size()), ending));
}

bool FileDialog::FilterGameFiles(const FolderEntry& entry)
{
    return entry.IsFolder || IsNamed(entry, GameFolder::Required[0]);
}

// ---- What is shown

void FileDialog::Build()
{
    _view = std::make_unique<View>();
    View& view = *_view;
    view.document = _needs.Panel->Open("file-dialog", Order);
    const auto scrim = std::make_shared<Ui::Element>();
    scrim->SetClass("file-dialog__scrim");
    view.document->Add(scrim);

    view.sheet = std::make_shared<Ui::Element>("sheet");
    view.sheet->SetClass("file-dialog");
    view.sheet->Style().BackgroundImage(_needs.Art->Find("parchment"));
    scrim->Add(view.sheet);
    view.frame = StoneFrame::Around(_needs.Art, view.sheet);

    AddLabel(*view.sheet, "title", _request->Title);
    view.path = std::make_shared<Ui::Element>("path");
    view.path->SetClass("file-dialog__path");
    view.sheet->Add(view.path);
    view.problem = AddLabel(*view.sheet, "problem");
    view.list = std::make_shared<LongList>("list", RowHeight, [this](std::size_t entry) { return MakeRow(entry); });
    view.list->SetClass("file-dialog__list");
    view.sheet->Add(view.list);

    const auto foot = std::make_shared<Ui::Element>();
    foot->SetClass("file-dialog__foot");
    view.sheet->Add(foot);
    view.choice = AddLabel(*foot, "choice");
    const auto cancel = AddButton(*foot, "cancel", "setup-outline", UiTemplates::EnhancedCancel, [this] { Cancel(); });
    view.select = AddButton(*foot, "select", "setup-primary", UiTemplates::ControlsSelectKey, [this] { Accept(); });
    for (const auto& button : {cancel, view.select}) {
        button->SetClass("file-dialog__button");
        button->SetText(UiTemplates::Format(button->Text()));
    }

    _needs.Panel->Focus(nullptr);
    view.keys = _needs.Layers->Push(ActionLayer{
        .Id = "file-dialog",
        .OnActivate = [this] { Activate(); },
        .OnCancel = [this] { Cancel(); },
        .OnMove = [this](NavDirection way) { Steer(way); },
    });
}

// Takes the path by value, since a crumb passes its own copy, which may go when ShowPath clears
// the crumbs.
void FileDialog::ShowFolder(Path folder)
{
    _folder = std::move(folder);
    // The old mark must go before SetCount makes new rows, or MakeRow would mark the row with the
    // same index in the new folder.
    _marked.reset();
    _isInUse = false;
    std::string problem;
    // A folder that can't be read appears as an empty list with the reason above it, and the
    // crumbs still lead elsewhere.
    try {
        _entries = FolderEntries::Read(_folder, _request->Filter);
    } catch (const Errors::Error& error) {
        _entries.clear();
        problem = error.what();
    }
    _view->problem->SetText(problem);
    _view->problem->Style().Display(problem.empty() ? Ui::Display::None : Ui::Display::Flex);
    _view->list->SetCount(_entries.size());
    ShowPath();
    // The mark is empty already; this brings the choice text and the select button up to date for
    // the new folder.
    Mark({});
}

void FileDialog::ShowPath()
{
    _view->path->Clear();
    Path place;
    // For /home/ann the parts are /, home and ann, and `place` grows from / to /home to /home/ann.
    // Each crumb captures its own copy.
    for (const Path& part : _folder) {
        place /= part;
        // A slash at the end of the path yields an empty last part.
        if (part.empty())
            continue;
        if (place.has_relative_path())
            AddLabel(*_view->path, "step", "›");
        AddButton(*_view->path, "", "file-dialog__crumb", FolderEntries::TextOf(part),
                  [this, place] { ShowFolder(place); });
    }
}

// The list calls this again when a row scrolls back into view, so the look of the row must follow
// from _entries and _marked alone.
std::shared_ptr<Ui::Element> FileDialog::MakeRow(std::size_t index)
{
    const FolderEntry& entry = _entries[index];
    const auto row = std::make_shared<Ui::Button>();
    row->SetFocusable(false); // keys mark rows instead
    row->SetClass("file-dialog__row");
    row->SetClass("file-dialog__row--marked", index == _marked);
    row->SetClass("file-dialog__row--hidden", entry.IsHidden());
    const auto sign = std::make_shared<Ui::Element>();
    sign->SetClass("file-dialog__sign");
    // The sign owns this handler, which therefore holds a plain pointer; a shared one would keep
    // the sign alive for good.
    if (entry.IsFolder)
        sign->OnPaint([at = sign.get()](Ui::Painter& painter) {
            PaintFolder(painter, {at->Layout().box.width, at->Layout().box.height});
        });
    row->Add(sign);
    AddLabel(*row, "name", entry.Name);
    row->OnClick([this, index](Ui::Click& click) {
        // When a double click opens a folder with its first click, the second lands on a row of
        // the new folder with a count of 2 and is ignored. After a single click here, second
        // clicks count too, so a double click on a file marks and accepts it.
        _isInUse |= click.clicks == 1; // the second click of a double click may have been meant for the folder before
        if (_isInUse)
            Open(index);
    });
    return row;
}

// ---- What the player does

void FileDialog::Mark(std::optional<std::size_t> entry)
{
    // A marked row out of view has no element; MakeRow gives it the class when it returns.
    const auto show = [this](bool isMarked) {
        if (const Ui::ElementPtr row = _marked ? _view->list->Row(*_marked) : nullptr)
            row->SetClass("file-dialog__row--marked", isMarked);
    };
    // The old row loses the class before _marked changes, because `show` finds the row through
    // _marked.
    show(false);
    _marked = entry;
    show(true);
    const auto choice = Choice();
    // A root has no file name, so its whole path is shown.
    _view->choice->SetText(choice ? FolderEntries::TextOf(choice->has_filename() ? choice->filename() : *choice) : "");
    _view->select->SetEnabled(choice.has_value());
}

// Enters a marked folder in every mode. To choose that folder itself, the player clicks the select
// button, which goes straight to Accept.
void FileDialog::Activate()
{
    if (_marked && _entries[*_marked].IsFolder)
        Open(*_marked);
    else
        Accept();
}

void FileDialog::Steer(NavDirection way)
{
    using enum NavDirection;
    // A jump by `all` reaches either end from anywhere, as Move clamps the result.
    const int page = static_cast<int>(_view->list->RowsInView()), all = static_cast<int>(_entries.size());
    if (way == Left)
        ShowFolder(_folder.parent_path());
    else if (way == Right && _marked && _entries[*_marked].IsFolder)
        Open(*_marked);
    else if (way != Right)
        Move(way == First                   ? -all
             : way == PageUp                ? -page
             : way == Up || way == Previous ? -1
             : way == PageDown              ? page
             : way == Last                  ? all
                                            : 1);
}

void FileDialog::Move(int rows)
{
    // With no entries `last` would be -1, and std::clamp is undefined when the upper bound is
    // below the lower.
    if (_entries.empty())
        return;
    const int last = static_cast<int>(_entries.size()) - 1;
    // Without a mark, counting starts just outside row 0, so that one step either way lands on it:
    // -1 + 1 or 1 - 1.
    const int from = _marked ? static_cast<int>(*_marked) : rows > 0 ? -1 : 1;
    Mark(static_cast<std::size_t>(std::clamp(from + rows, 0, last)));
    _view->list->ShowRow(*_marked);
}

/// A folder opens at one click; a file is chosen, and taken at the next.
void FileDialog::Open(std::size_t entry)
{
    if (_entries[entry].IsFolder)
        ShowFolder(Path(_entries[entry].Place));
    else if (_marked == entry)
        Accept();
    else
        Mark(entry);
}

std::optional<Path> FileDialog::Choice() const
{
    // With nothing marked, the folder on show is itself the choice, unless files are asked for.
    if (!_marked)
        return _request->Mode == PickMode::Files ? std::nullopt : std::optional(_folder);
    const FolderEntry& entry = _entries[*_marked];
    // FilesAndFolders differs from both values, so any entry fits it.
    const bool fits = _request->Mode != (entry.IsFolder ? PickMode::Files : PickMode::Folders);
    return fits ? std::optional(entry.Place) : std::nullopt;
}

void FileDialog::Accept()
{
    // The choice is copied before Close, which clears the request that Choice reads.
    const auto choice = Choice();
    if (!choice)
        return;
    if (const Request request = Close(); request.Picked)
        request.Picked(*choice);
}

void FileDialog::Cancel()
{
    if (!IsOpen())
        return;
    if (const Request request = Close(); request.Cancelled)
        request.Cancelled();
}

/// Closes the dialog before the caller's handler runs, which may open it again.
auto FileDialog::Close() -> Request
{
    // Moving the request out keeps its handlers alive for the caller while IsOpen is already
    // false.
    Request request = std::move(*_request);
    _request.reset();
    _view->document->Remove();
    _view.reset();
    return request;
}

} // namespace Quillmere
