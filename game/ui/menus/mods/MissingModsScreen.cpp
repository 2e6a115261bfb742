/*
 * Lists the mods in which a saved game differs from this run, and turns the player's reply into a
 * bool. AskAsync stores the issues, shows the sheet and waits; Write makes the lines and buttons;
 * Answer records the choice and closes, which lets AskAsync go on.
 */
#include "game/ui/menus/mods/MissingModsScreen.hpp"

#include "engine/ui/Inert.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

static std::string Line(const SaveModIssue& issue)
{
    constexpr std::size_t longestName = 48, longestVersion = 24;
    const std::string version = OneLine(issue.SavedVersion, longestVersion);
    if (issue.Kind == SaveModIssueKind::Missing)
        return UiTemplates::Format(UiTemplates::ModsMissingLine,
                                   {{"name", OneLine(issue.Id, longestName)}, {"version", version}});
    const auto& active = ModLayers::Current().Mods.Active;
    const auto mod = std::ranges::find(active, issue.Id,
                                       [](const InstalledMod& one) -> const std::string& { return one.Manifest.Id; });
    // Falls back to the id if the mod isn't active or its manifest has an empty name.
    const bool hasName = mod != active.end() && !mod->Manifest.Name.empty();
    return UiTemplates::Format(UiTemplates::ModsMajorLine,
                               {{"name", OneLine(hasName ? mod->Manifest.Name : issue.Id, longestName)},
                                {"version", version},
                                {"installed", OneLine(issue.InstalledVersion.value_or(""), longestVersion)}});
}

Task<bool> MissingModsScreen::AskAsync(std::vector<SaveModIssue> issues)
{
    _issues = std::move(issues);
    // A choice left from an earlier question would make Answer return at once, and the screen
    // would never close.
    _choice.reset();
    co_await ShowUntilClosedAsync();
    co_return _choice.value_or(false);
}

void MissingModsScreen::Write(Ui::Element& paper)
{
    // One missing mod is enough for the title about missing mods, even if the other issues are
    // about versions.
    const bool misses = std::ranges::find(_issues, SaveModIssueKind::Missing, &SaveModIssue::Kind) != _issues.end();
    AddTitle(paper, misses ? UiTemplates::ModsMissingTitle : UiTemplates::ModsMismatchTitle);
    Ui::Element& list = AddList(paper, "missing-mods");
    for (const SaveModIssue& issue : _issues)
        AddLine(list, Line(issue));
    Rows().MustBeSeen = true;
    const Ui::ElementPtr buttons = Ui::Box("enhanced-settings__buttons");
    AddButton(*buttons, "load-anyway", UiTemplates::ModsLoadAnyway, [this] { Answer(true); });
    AddButton(*buttons, "cancel", UiTemplates::ModsCancel, [this] { Answer(false); });
    paper.Add(buttons);
}

void MissingModsScreen::Answer(bool loads)
{
    // The first answer counts. Leave answers false, and must not turn an earlier yes into a no.
    if (_choice)
        return;
    _choice = loads;
    Close();
}

} // namespace Quillmere
