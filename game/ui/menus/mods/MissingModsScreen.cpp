#include "game/ui/menus/mods/MissingModsScreen.hpp"

#include "engine/ui/ScrollView.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/MovedElements.hpp"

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
    const bool hasName = mod != active.end() && !mod->Manifest.Name.empty();
    return UiTemplates::Format(UiTemplates::ModsMajorLine,
                               {{"name", OneLine(hasName ? mod->Manifest.Name : issue.Id, longestName)},
                                {"version", version},
                                {"installed", OneLine(issue.InstalledVersion.value_or(""), longestVersion)}});
}

void MissingModsScreen::Construct(Needs needs)
{
    _needs = std::move(needs);
    _rows = std::make_shared<MenuRows>(_needs->Rows);
}

Task<bool> MissingModsScreen::AskAsync(std::vector<SaveModIssue> issues)
{
    _issues = std::move(issues);
    _choice.reset();
    co_await _needs->Navigator->PushAndWaitAsync(std::static_pointer_cast<MissingModsScreen>(shared_from_this()));
    co_return _choice.value_or(false);
}

Task<> MissingModsScreen::BuildWhileHiddenAsync()
{
    _sheet = std::make_unique<MenuSheet>(Root(), _needs->Art);
    const bool misses = std::ranges::find(_issues, SaveModIssueKind::Missing, &SaveModIssue::Kind) != _issues.end();
    _rows->AddText(_sheet->Paper(), "enhanced-settings__title",
                   UiTemplates::Format(misses ? UiTemplates::ModsMissingTitle : UiTemplates::ModsMismatchTitle));
    _list = std::make_shared<Ui::ScrollView>("missing-mods"); // somebody may have had very many
    _list->SetClass("enhanced-settings__column");
    for (const SaveModIssue& issue : _issues)
        _rows->AddText(*_list, "enhanced-settings__label", Line(issue));
    _sheet->Paper().Add(_list);
    const Ui::ElementPtr buttons = MovedElements::Box("enhanced-settings__buttons");
    AddAnswer(*buttons, "load-anyway", UiTemplates::ModsLoadAnyway, true);
    AddAnswer(*buttons, "cancel", UiTemplates::ModsCancel, false);
    _sheet->Paper().Add(buttons);
    _rows->Refresh();
    return {};
}

void MissingModsScreen::AddAnswer(Ui::Element& into, std::string name, std::string_view key, bool loads)
{
    _rows->Add(into, {.Name = std::move(name),
                      .Class = "enhanced-settings__row",
                      .Caption = [key] { return UiTemplates::Format(key); },
                      .Click = [this, loads] { Close(loads); }});
}

void MissingModsScreen::OnAfterShow()
{
    _rows->TakeKeys(
        "missing-mods", [this] { Close(false); }, [this](NavDirection direction) { return Scroll(direction); });
}

void MissingModsScreen::OnBeforeHide()
{
    _rows->ReleaseKeys();
    _rows->Clear();
}

bool MissingModsScreen::Scroll(NavDirection direction) const
{
    using enum NavDirection;
    const float page = _list->Content().height, before = _list->Offset();
    const float way = direction == Up         ? -page / 2
                      : direction == Down     ? page / 2
                      : direction == PageUp   ? -page
                      : direction == PageDown ? page
                                              : 0;
    _list->SetOffset(before + way);
    return _list->Offset() != before;
}

void MissingModsScreen::Close(bool loads)
{
    if (_choice)
        return;
    _choice = loads;
    Forget(_needs->Navigator->Close(*this), Logger("MissingModsScreen"));
}

} // namespace Quillmere
