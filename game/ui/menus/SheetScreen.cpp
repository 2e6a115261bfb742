#include "game/ui/menus/SheetScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

auto SheetScreen::Tools::Of(Services& services) -> Tools
{
    return {.Navigator = services.Share<IScreenNavigator>(),
            .Art = services.Share<EnhancedArt>(),
            .Rows = MenuRows::Tools::Of(services)};
}

void SheetScreen::Construct(Tools tools)
{
    _tools = std::move(tools);
    _rows = std::make_shared<MenuRows>(_tools->Rows);
}

// ---- Coming and going

Task<> SheetScreen::BuildWhileHiddenAsync()
{
    _sheet = std::make_unique<MenuSheet>(Root(), _tools->Art);
    WriteAnew();
    return {};
}

void SheetScreen::OnAfterShow()
{
    _rows->TakeKeys(Object().name, [this] { Leave(); }, [this](NavDirection direction) { return Scroll(direction); });
}

void SheetScreen::OnBeforeHide()
{
    _rows->ReleaseKeys();
    _rows->Clear();
}

Task<> SheetScreen::ShowUntilClosedAsync()
{
    return _tools->Navigator->PushAndWaitAsync(std::static_pointer_cast<SheetScreen>(shared_from_this()));
}

void SheetScreen::Close()
{
    Forget(_tools->Navigator->Close(*this), Logger(Object().name));
}

// ---- What stands there

void SheetScreen::WriteAnew()
{
    _rows->Clear();
    _sheet->Paper().Clear();
    _list = nullptr;
    Write(_sheet->Paper());
    _rows->Refresh();
    _rows->RenewKeys();
}

void SheetScreen::AddTitle(Ui::Element& paper, std::string_view key) const
{
    _rows->AddText(paper, "enhanced-settings__title", UiTemplates::Format(key));
}

std::shared_ptr<Ui::Button> SheetScreen::AddButton(Ui::Element& into, std::string name, std::string_view key,
                                                   Handler<> click)
{
    return _rows->Add(into, {.Name = std::move(name),
                             .Class = "enhanced-settings__row",
                             .Caption = [key] { return UiTemplates::Format(key); },
                             .Click = std::move(click)});
}

Ui::Element& SheetScreen::AddList(Ui::Element& paper, std::string name)
{
    _list = std::make_shared<Ui::ScrollView>(std::move(name));
    _list->SetClass("enhanced-settings__column");
    paper.Add(_list);
    return *_list;
}

void SheetScreen::AddLine(Ui::Element& list, std::string text) const
{
    _rows->AddText(list, "enhanced-settings__label", std::move(text));
}

bool SheetScreen::Scroll(NavDirection direction) const
{
    using enum NavDirection;
    if (!_list)
        return false;
    const float page = _list->Content().height, before = _list->Offset();
    const float way = direction == Up         ? -page / 2
                      : direction == Down     ? page / 2
                      : direction == PageUp   ? -page
                      : direction == PageDown ? page
                                              : 0;
    _list->SetOffset(before + way);
    return _list->Offset() != before;
}

} // namespace Quillmere
