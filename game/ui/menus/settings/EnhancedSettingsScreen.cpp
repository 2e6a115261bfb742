/*
 * Shows the settings as a book with one open page, bookmarks, and buttons to keep or drop the
 * changes. BuildWhileHidden starts an edit and builds the book around it; turning a page builds
 * the whole book anew, while the edit carries the changes over. Save keeps the edit before it
 * closes the screen, the cancel button closes at once, and the cancel key asks first if something
 * has changed. Hiding the screen ends the edit, except during a visit to the mods screen, after
 * which the book goes on with the same edit.
 */
#include "game/ui/menus/settings/EnhancedSettingsScreen.hpp"

#include "engine/base/Text.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "game/audio/MidiPlaybackManager.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/menus/settings/BookFitting.hpp"
#include "game/ui/menus/settings/KeyList.hpp"

namespace Quillmere {

namespace {

// Lower case alone would give "gamefiles" without the hyphen. The result goes into button names
// and style classes, so the style sheet must use the same spelling.
std::string NameOf(SettingsPage page)
{
    return page == SettingsPage::GameFiles ? "game-files" : Lower(ToText(page));
}

std::function<std::string()> Says(std::string_view key)
{
    // Formats the text on each call, not once. Only the view of the key is captured, so the key's
    // characters must outlive the function.
    return [key] { return UiTemplates::Format(key); };
}

} // namespace

EnhancedSettingsScreen::EnhancedSettingsScreen() = default;
EnhancedSettingsScreen::~EnhancedSettingsScreen() = default;

void EnhancedSettingsScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    _rows = std::make_shared<MenuRows>(_needs->Rows);
    // The question has rows of its own, so it can take the keys and be cleared while the rows of
    // the book beneath stay as they are.
    _question = std::make_shared<MenuRows>(_needs->Rows);
    // BookFitting sizes the captions of this screen instead.
    _rows->FitsCaptions = _question->FitsCaptions = false;
    _question->MustBeSeen = true;
    _keyList = std::make_shared<KeyList>(_needs->Keys, _needs->Hands, _rows);
}

// ---- Coming and going

void EnhancedSettingsScreen::BeginEdit()
{
    _edit = std::make_shared<SettingsEdit>(_needs->Keys, SettingsEdit::Program{
                                                             .OwnFiles = _needs->Data / "overrides",
                                                             .UsesBookFont = _needs->Fonts->IsBookFont(),
                                                             .IsDevelopment = _needs->IsDevelopment,
                                                         });
    // Needs the new edit, from which the texts are gathered, and must exist before Build, whose
    // layout handlers each take a copy of the pointer.
    _fitting = std::make_shared<BookFitting>(_needs->Rows.Letters, SettingTexts::BookTexts(*_edit));
}

void EnhancedSettingsScreen::EndEdit()
{
    // Empties the member first, so a second call does nothing. That matters because both hiding
    // and destroying the screen come here.
    if (const auto edit = std::exchange(_edit, nullptr))
        edit->End();
}

void EnhancedSettingsScreen::BuildWhileHidden()
{
    if (!_edit) // a visit to the mods doesn't end the edit
        BeginEdit();
    Root()->SetClass("enhanced-backdrop");
    Root()->Style().BackgroundImage(_needs->Art->Find("marble"));
    Root()->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { PlaceBook(); });
    Build();
}

void EnhancedSettingsScreen::OnAfterShow()
{
    _rows->TakeKeys("enhanced-settings", [this] { Cancel(); });
}

void EnhancedSettingsScreen::OnBeforeHide()
{
    // Whatever may still be waiting for the player (a key, a file dialog, the question) is ended
    // before the edit and the rows go.
    _keyList->Stop();
    _needs->Files->Cancel();
    CloseQuestion();
    _needs->Music->StopPreviewSong();
    // A visit to the mods also hides the book. The edit then stays, and BuildWhileHidden takes it
    // up again with its unsaved changes.
    if (!_isVisitingMods)
        EndEdit();
    _rows->ReleaseKeys();
    _rows->Clear();
}

void EnhancedSettingsScreen::OnDestroy()
{
    EndEdit(); // for a program that ends while the book is open
    _rows->Clear();
    _question->Clear();
}

// ---- A page

void EnhancedSettingsScreen::Build()
{
    // There is no book yet on the first build. Later ones replace the old book, and its rows are
    // cleared before new ones with the same names are added.
    if (_book)
        _book->Remove();
    _rows->Clear();
    // The preview plays only while the audio page is open, so turning to another page stops it.
    if (_page == SettingsPage::Audio)
        _needs->Music->StartPreviewSong();
    else
        _needs->Music->StopPreviewSong();
    _settings = std::make_shared<SettingRows>(_rows, _edit,
                                              SettingRows::Needs{
                                                  .Resources = _needs->Resources,
                                                  .Sounds = _needs->Sounds,
                                                  .Files = _needs->Files,
                                                  .Keys = _keyList,
                                                  .Data = _needs->Data,
                                                  .VisitMods = [this] { Forget(VisitModsAsync(), _logger); },
                                              });
    // A device with both touch and a mouse gets the ordinary book and hint.
    const bool isForTouch = _needs->Hands->hasTouch && !_needs->Hands->hasMouse;
    _book = Ui::Box("enhanced-book");
    _book->SetClass("enhanced-book--touch", isForTouch);
    _book->Style().BackgroundImage(_needs->Art->Find("book"));
    _rows->AddText(*_book, "enhanced-book__title", UiTemplates::Format(EnhancedSettingsPages::TitleKey(_page)));
    AddPage(*_book);
    _settings->AddHint(*_book, isForTouch ? UiTemplates::SettingsHintIdleTouch : UiTemplates::SettingsHintIdle);
    AddButtons(*_book);
    AddBookmarks(*_book);
    Stage()->Add(_book);
    // Comes after all parts have added their rows.
    _rows->Refresh();
}

void EnhancedSettingsScreen::AddPage(Ui::Element& book)
{
    const Ui::ElementPtr page = Ui::Box("enhanced-book__content");
    for (const SettingItem& item : EnhancedSettingsPages::ItemsOn(_page))
        _settings->Add(*page, item);
    // An empty row in the same page, so the room is measured under the same layout as the real
    // rows.
    const Ui::ElementPtr probe = _settings->AddProbe(*page);
    // The probe is held by a plain pointer and must stay alive as long as the page can send this
    // event. The fitting is shared, so the handler keeps the one it was built with.
    page->On<Ui::GeometryChanged>([fitting = _fitting, probe = probe.get()](Ui::GeometryChanged& event) {
        fitting->FitPage(*event.target, *probe);
    });
    book.Add(page);
}

void EnhancedSettingsScreen::AddButtons(Ui::Element& book)
{
    const Ui::ElementPtr buttons = Ui::Box("enhanced-book__buttons");
    _rows->Add(*buttons, {.Name = "ok",
                          .Class = "enhanced-book__button",
                          .Caption = Says(UiTemplates::SettingsOk),
                          .Click = [this] { Save(); }});
    // Closes without asking, unlike the cancel key, which goes through Cancel. Since Keep isn't
    // called, the edit simply ends.
    _rows->Add(*buttons, {.Name = "cancel",
                          .Class = "enhanced-book__button",
                          .Caption = Says(UiTemplates::EnhancedCancel),
                          .Click = [this] { Close(); }});
    buttons->On<Ui::GeometryChanged>(
        [fitting = _fitting, book = &book](Ui::GeometryChanged&) { fitting->FitButtons(*book); });
    book.Add(buttons);
}

void EnhancedSettingsScreen::AddBookmarks(Ui::Element& book)
{
    _bookmarks = Ui::Box("enhanced-book__bookmarks");
    const TexturePtr ribbon = _needs->Art->Find("bookmark");
    for (const SettingsPage page : EnhancedSettingsPages::Order) {
        const auto mark = _rows->Add(*_bookmarks, {.Name = "bookmark-" + NameOf(page),
                                                   .Class = "enhanced-book__bookmark",
                                                   .Caption = Says(EnhancedSettingsPages::TitleKey(page)),
                                                   .Click = [this, page] { TurnTo(page); }});
        mark->SetClass("enhanced-book__bookmark--" + NameOf(page));
        // FitBookmarks tells the open bookmark from the closed ones by this class.
        mark->SetClass("enhanced-book__bookmark--open", page == _page);
        mark->Style().BackgroundImage(ribbon);
    }
    // PlaceBook compares the width of the bookmarks, so it must run again whenever their layout
    // changes, not only when the window does.
    _bookmarks->On<Ui::GeometryChanged>([this, fitting = _fitting](Ui::GeometryChanged& event) {
        fitting->FitBookmarks(*event.target);
        PlaceBook();
    });
    book.Add(_bookmarks);
}

/// Makes the book narrower when there is no room for the bookmarks beside it.
void EnhancedSettingsScreen::PlaceBook()
{
    const float stage = CanonicalStage::Find(Root())->Layout().box.width;
    // The free width on one side of the centred stage. With a root 1920 wide and a stage of 1440
    // it is 240, so bookmarks 260 wide make the book narrow and bookmarks 200 wide don't.
    const float beside = (Root()->Layout().box.width - stage) / 2;
    _book->SetClass("enhanced-book--narrow", beside < _bookmarks->Layout().box.width);
}

void EnhancedSettingsScreen::TurnTo(SettingsPage page)
{
    // Must be set before Build, which reads it for the title, the rows, the music and the open
    // bookmark.
    _page = page;
    Build();
    // Build has replaced all the buttons, so the keys are renewed and the focus is put on the new
    // bookmark of the same name.
    _rows->RenewKeys();
    _rows->Choose("bookmark-" + NameOf(page));
}

// ---- The ways out

void EnhancedSettingsScreen::Save()
{
    // Must come before Close, because hiding the screen ends the edit.
    _edit->Keep();
    Close();
}

void EnhancedSettingsScreen::Close()
{
    Forget(_needs->Navigator->Close(*this), _logger);
}

void EnhancedSettingsScreen::Cancel()
{
    if (_edit->HasChanges())
        AskToKeep();
    else
        Close();
}

// Lays a question over the book. Yes saves and closes, no closes without saving, and the cancel
// key only takes the question away, so the player is back in the book with his changes.
void EnhancedSettingsScreen::AskToKeep()
{
    const auto scrim = std::make_shared<Ui::Element>("keep-changes"); // keeps clicks from all that lies beneath
    scrim->SetClass("enhanced-book__scrim");
    const Ui::ElementPtr question = Ui::Box("enhanced-book__question");
    question->Style().BackgroundImage(_needs->Art->Find("parchment"));
    _question->AddText(*question, "enhanced-book__question-text",
                       UiTemplates::Format(UiTemplates::SettingsKeepChanges));
    const Ui::ElementPtr buttons = Ui::Box("enhanced-book__question-buttons");
    // Both buttons differ only in name, text and the method that runs once the question is closed.
    const auto add = [&](std::string name, std::string_view key, void (EnhancedSettingsScreen::*answer)()) {
        _question->Add(
            *buttons,
            {.Name = std::move(name), .Class = "enhanced-book__button", .Caption = Says(key), .Click = [this, answer] {
                 CloseQuestion();
                 (this->*answer)();
             }});
    };
    add("keep-yes", UiTemplates::SettingsYes, &EnhancedSettingsScreen::Save);
    add("keep-no", UiTemplates::SettingsNo, &EnhancedSettingsScreen::Close);
    question->Add(buttons);
    scrim->Add(question);
    _book->Add(scrim);
    _question->Refresh();
    // The layout handler for the buttons sits on the row at the foot of the book, so the new yes
    // and no buttons have to be fitted here.
    _fitting->FitButtons(*_book);
    _question->TakeKeys("enhanced-settings-question", [this] { CloseQuestion(); });
    _question->Choose("keep-yes");
}

// May be called when no question is open, as OnBeforeHide does each time: without a scrim there is
// nothing to remove.
void EnhancedSettingsScreen::CloseQuestion()
{
    _question->ReleaseKeys();
    _question->Clear();
    if (const Ui::ElementPtr scrim = _book ? _book->Find("keep-changes") : nullptr)
        scrim->Remove();
}

Task<> EnhancedSettingsScreen::VisitModsAsync()
{
    // A second press during a visit does nothing, so the mods screen isn't pushed twice.
    // OnBeforeHide reads the same flag and relies on it being true while the push hides the book.
    if (!_isVisitingMods)
        co_await Meanwhile(_isVisitingMods, [&] { return _needs->Navigator->PushAndWaitAsync(_needs->Mods()); });
}

} // namespace Quillmere
