/*
 * Shows the mods as rows that the player can switch, move, install and uninstall, all on a draft
 * that is loaded anew before each showing. Write builds the rows from the draft, and each row made
 * by AddRow runs its handler and then asks the draft whether a restart is due. A switch changes
 * only captions, while the other edits change the rows themselves and go through Rebuild. Save
 * writes the draft and closes; Cancel closes without writing it, though a mod installed from a
 * file is on the disk already.
 */
#include "game/ui/menus/mods/ModsScreen.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/files/FileDialog.hpp"

namespace Quillmere {

namespace {

std::function<std::string()> Says(std::string_view key)
{
    // Keeps only a view of the key, so the key's text must outlive the returned function.
    return [key] { return UiTemplates::Format(key); };
}

std::string ProblemText(const ModProblem& problem)
{
    const std::string_view key =
        problem.Kind == ModProblemKind::MissingDependency   ? UiTemplates::ModsProblemMissingDependency
        : problem.Kind == ModProblemKind::DependencyVersion ? UiTemplates::ModsProblemDependencyVersion
        : problem.Kind == ModProblemKind::Conflict          ? UiTemplates::ModsProblemConflict
                                                            : UiTemplates::ModsProblemGameVersion;
    return UiTemplates::Format(key, {{"other", OneLine(problem.Other, 48)}});
}

std::string LanguageText(const ModManifest& language)
{
    // A language that this run doesn't know, such as one installed a moment ago, gets the text for
    // new languages.
    const bool isKnown = std::ranges::any_of(ModLayers::Current().Mods.Languages, [&](const InstalledMod& known) {
        return known.Manifest.Id == language.Id;
    });
    return UiTemplates::Format(isKnown ? UiTemplates::ModsLanguage : UiTemplates::ModsNewLanguage,
                               {{"name", OneLine(language.Name, 48)},
                                {"version", OneLine(language.Version.ToText(), 24)},
                                {"page", UiTemplates::Format(UiTemplates::SettingsPageGeneral)}});
}

} // namespace

void ModsScreen::OnBeforeShow()
{
    _draft = ModsDraft::Load();
    // Otherwise an uninstall armed on an earlier visit would need just one press now.
    _armed.clear();
    _view = std::make_shared<Ui::ScrollView>();
    _view->SetClass("enhanced-settings__scroll");
    _view->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Rows().Refresh(); }); // names can be measured now
    _list = Ui::Box("enhanced-settings__mods");
    _view->Add(_list);
}

void ModsScreen::OnBeforeHide()
{
    // The dialog's callback installs into this screen, so it must not come after the screen has
    // hidden.
    _files->Cancel();
    SheetScreen::OnBeforeHide();
}

// ---- What stands on it

void ModsScreen::Write(Ui::Element& paper)
{
    // The list and its scroll view outlive each writing, so the old rows have to be taken out
    // first.
    _list->Clear();
    AddTitle(paper, UiTemplates::ModsTitle);
    paper.Add(_view); // still scrolled as it was

    // Collected before any row is made, since AddMod has to know which shown mod is first and
    // which is last. Language lines go straight into the list and so stand above all mods.
    std::vector<const ModsDraft::Entry*> shown;
    for (const ModsDraft::Entry& mod : _draft->Mods()) {
        if (mod.IsShown())
            shown.push_back(&mod);
        else if (mod.Mod.Manifest.IsLanguage())
            AddLine(*_list, LanguageText(mod.Mod.Manifest));
    }
    // A language line counts as content. Mods that can't be read add no line, so a list of nothing
    // but those gets this text too.
    if (shown.empty() && _list->Children().empty())
        AddLine(*_list, UiTemplates::Format(UiTemplates::ModsNone));
    // A single mod is both first and last, so neither of its move buttons can be used.
    for (const ModsDraft::Entry* const mod : shown)
        AddMod(*mod, mod == shown.front(), mod == shown.back());
    AddExits(paper);
    // Needed here as well as in AddRow: at the first showing no row has been pressed yet.
    _isPending = _draft->Changed();
}

void ModsScreen::AddMod(const ModsDraft::Entry& mod, bool isFirst, bool isLast)
{
    // Copied, since the handlers below live longer than the reference: a move swaps the entries
    // and an install can shift them in memory.
    const std::string id = mod.Id();
    const auto line =
        AddRow(*_list, "mod-" + id, [this, id] { return ModCaption(id); }, [this, id] { _draft->Toggle(id); });
    line->SetClass("enhanced-settings__mod");
    line->Find("caption")->SetClass("game-caption", false); // one long name makes no other text small

    const Ui::ElementPtr buttons = Ui::Box("enhanced-settings__buttons");
    _list->Add(buttons);
    // Up and down differ only in the method they call, so both share one handler that takes it as
    // a pointer.
    const auto move = [&](std::string button, std::string_view key, void (ModsDraft::*way)(const std::string&),
                          bool isEnabled) {
        AddRow(
            *buttons, button, Says(key),
            [this, id, button, way] {
                ((*_draft).*way)(id);
                Rebuild(id, button);
            },
            isEnabled);
    };
    move("up-" + id, UiTemplates::ModsUp, &ModsDraft::MoveUp, !isFirst);
    move("down-" + id, UiTemplates::ModsDown, &ModsDraft::MoveDown, !isLast);
    AddRow(
        *buttons, "uninstall-" + id,
        [this, id] {
            // Asked anew for each caption, so the question goes away when another row is pressed.
            return UiTemplates::Format(_armed == id ? UiTemplates::ModsUninstallConfirm : UiTemplates::ModsUninstall);
        },
        [this, id] { Uninstall(id); });
    for (const ModProblem& problem : ModsDraft::ProblemsFor(id))
        Rows().AddText(*_list, "enhanced-settings__error", ProblemText(problem));
}

void ModsScreen::AddExits(Ui::Element& paper)
{
    AddRow(paper, "install", Says(UiTemplates::ModsInstallFile), [this] { InstallFromFile(); });
    // Empty for now. Install and Save fill it in place, and a rebuild brings a fresh, empty one.
    _error = Rows().AddText(paper, "enhanced-settings__error", "");
    const Ui::ElementPtr exits = Ui::Box("enhanced-settings__buttons");
    AddRow(
        *exits, "save", [this] { return WithRestart(UiTemplates::Format(UiTemplates::EnhancedSave)); },
        [this] { Save(); });
    AddRow(*exits, "cancel", Says(UiTemplates::EnhancedCancel), [this] { Close(); });
    paper.Add(exits);
}

std::shared_ptr<Ui::Button> ModsScreen::AddRow(Ui::Element& into, std::string name,
                                               std::function<std::string()> caption, Handler<> click, bool isEnabled)
{
    return Rows().Add(into, {.Name = std::move(name),
                             .Class = "enhanced-settings__row",
                             .Caption = std::move(caption),
                             .Click =
                                 [this, click = std::move(click)] {
                                     // Each press disarms first and remembers what was armed. Two
                                     // presses in a row on the uninstall row of A: the first finds
                                     // nothing and arms A, the second finds A and uninstalls. A
                                     // press on any other row in between empties the mark, so the
                                     // question comes again.
                                     _armedAtPress = std::exchange(_armed, {});
                                     click();
                                     // Must follow the click, which may have changed the draft.
                                     _isPending = _draft->Changed();
                                 },
                             .IsEnabled = [isEnabled] { return isEnabled; }});
}

void ModsScreen::Rebuild(const std::string& mod, const std::string& chosen)
{
    WriteAnew();
    Rows().Choose("mod-" + mod); // stays if `chosen` can't be used any more
    Rows().Choose(chosen);
}

std::string ModsScreen::WithRestart(const std::string& text) const
{
    // The hint hangs on captions made through here: those of the mods and of the save button.
    return _isPending ? UiTemplates::Format(UiTemplates::EnhancedPendingKey, {{"text", text}}) : text;
}

std::string ModsScreen::ModCaption(const std::string& id) const
{
    constexpr std::size_t longest = 200;
    // The mod must be in the draft, for the result is used unchecked. Uninstall keeps to this by
    // rebuilding the rows right after it removes one.
    const auto mod = std::ranges::find(_draft->Mods(), id, &ModsDraft::Entry::Id);
    const ModManifest& manifest = mod->Mod.Manifest;
    const std::string name = OneLine(manifest.Name, longest);
    const auto with = [&](std::size_t letters) {
        // The whole caption is measured, restart hint included, because the hint takes room from
        // the name.
        return WithRestart(
            UiTemplates::Format(UiTemplates::ModsRow, {{"on", mod->Enabled ? "x" : " "},
                                                       {"name", OneLine(name, letters)},
                                                       {"version", OneLine(manifest.Version.ToText(), 24)}}));
    };
    const Ui::ElementPtr row = _list->Find("mod-" + id);
    const auto& label = static_cast<const Ui::Label&>(*row->Find("caption"));
    const float room = row->Content().width;
    // Counts code points and not bytes, so that a name with accents isn't taken for longer than it
    // is.
    std::size_t letters = CodePoints(name).size();
    // Takes off one letter at a time until the caption fits: a name of 30 letters with room for 24
    // takes six steps. One letter always stays. Before the first layout the width is 0 and the
    // name is left whole; the refresh on a geometry change then shortens it.
    while (letters > 1 && room > 0 && label.Width(with(letters)) > room)
        letters--;
    return with(letters);
}

// ---- What it does

/// The first press only asks, and the second uninstalls.
void ModsScreen::Uninstall(const std::string& id)
{
    if (_armedAtPress != id) {
        _armed = id;
        return;
    }
    _draft->Uninstall(id);
    // The row that was pressed is gone, so the choice moves to a button that exists whatever mods
    // are left.
    Rebuild({}, "cancel");
}

void ModsScreen::InstallFromFile()
{
    _files->PickZip(UiTemplates::Format(UiTemplates::ModsInstallFile), [this](const Path& zip) { Install(zip); });
}

void ModsScreen::Install(const Path& zip)
{
    try {
        // If this throws, the draft and the rows are as before, and only the error text changes.
        _draft->Install(zip);
        Rebuild({}, "install");
        _view->SetOffset(0); // where the new one stands
    } catch (const std::exception& error) {
        _logger.LogError("Mod {Zip} could not be installed: {Errors}", zip, error.what());
        _error->SetText(UiTemplates::Format(UiTemplates::ModsInstallFailed, {{"reason", OneLine(error.what(), 200)}}));
    }
}

void ModsScreen::Save()
{
    // The screen stays open, so the player can read the reason and try again.
    const auto fail = [this](const char* reason) {
        _logger.LogError("Mods could not be saved: {Reason}", reason);
        _error->SetText(OneLine(reason, 200));
    };
    try {
        _draft->Save();
        // Skipped when Save throws. If a folder couldn't be deleted, the order is saved by then,
        // and another press tries the deletion again.
        Close();
    } catch (const Errors::InputOutput& error) {
        fail(error.what());
    } catch (const Errors::AccessDenied& error) {
        fail(error.what());
    } catch (const std::filesystem::filesystem_error& error) {
        // Errors of other kinds aren't caught here and go on to the caller.
        fail(error.what());
    }
}

} // namespace Quillmere
