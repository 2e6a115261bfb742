/*
 * Shows a sheet whose contents a derived class supplies through Write, and handles its keys.
 * TakeTools has to run first, since the later steps use _rows and _navigator. BuildWhileHidden
 * then makes the sheet and writes it, OnAfterShow takes the keys, and OnBeforeHide gives them back
 * and clears the rows. Between building and hiding, WriteAnew can replace the contents at any
 * time.
 */
#include "game/ui/menus/SheetScreen.hpp"

#include "engine/scene/SceneObject.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"

namespace Quillmere {

void SheetScreen::TakeTools(Services& services)
{
    _navigator = services.Share<ScreenNavigator>();
    _art = services.Share<EnhancedArt>();
    _rows = std::make_shared<MenuRows>(MenuRows::Tools::Of(services));
}

void SheetScreen::OnDestroy()
{
    if (_rows) // the program may end before the rows are made
        _rows->Clear();
}

// ---- Coming and going

void SheetScreen::BuildWhileHidden()
{
    _sheet = std::make_unique<MenuSheet>(Root(), _art);
    // Set before the call, because WriteAnew returns at once while this is false.
    _isWritten = true;
    WriteAnew();
}

void SheetScreen::OnAfterShow()
{
    _rows->TakeKeys(Object().name, [this] { Leave(); }, [this](NavDirection direction) { return Scroll(direction); });
}

void SheetScreen::OnBeforeHide()
{
    _isWritten = false;
    _rows->ReleaseKeys();
    _rows->Clear();
}

Task<> SheetScreen::ShowUntilClosedAsync()
{
    if (!_shown.IsDone())
        throw Errors::InvalidOperation(fmt::format("{} shows already, and has one answer only.", Object().name));
    // This is no coroutine, so the exception above reaches the caller at the call itself, not at
    // its co_await. _shown keeps the task so that the next call can tell whether the screen is
    // still up.
    return _shown = _navigator->PushAndWaitAsync(Self());
}

void SheetScreen::Close()
{
    Forget(_navigator->Close(*this), Logger(Object().name));
}

// ---- What stands there

SheetScreen::Words::Words(std::string_view key) : Text(UiTemplates::Format(key)) {}

void SheetScreen::WriteAnew()
{
    if (!_isWritten)
        return;
    _rows->Clear();
    _sheet->Paper().Clear();
    // The old list has left the paper. If Write adds no new one, Scroll finds null and leaves the
    // keys alone.
    _list = nullptr;
    try {
        Write(_sheet->Paper());
    } catch (...) {
        // From here on WriteAnew does nothing, until BuildWhileHidden sets the flag for the next
        // showing.
        _isWritten = false;
        Close(); // the button that closes the screen may be missing
        throw;
    }
    _rows->Refresh();
    _rows->RenewKeys();
}

void SheetScreen::AddTitle(Ui::Element& paper, Words words) const
{
    _rows->AddText(paper, "enhanced-settings__title", std::move(words.Text));
}

std::shared_ptr<Ui::Button> SheetScreen::AddButton(Ui::Element& into, std::string name, Words words, Handler<> click)
{
    return _rows->Add(into, {.Name = std::move(name),
                             .Class = "enhanced-settings__row",
                             .Caption = [text = std::move(words.Text)] { return text; },
                             .Click = std::move(click)});
}

Ui::Element& SheetScreen::AddList(Ui::Element& paper, std::string name)
{
    // _list is the list that Scroll moves, so with two lists on a sheet the keys scroll the one
    // added last.
    _list = std::make_shared<Ui::ScrollView>(std::move(name));
    _list->SetClass("enhanced-settings__column");
    paper.Add(_list);
    return *_list;
}

void SheetScreen::AddLine(Ui::Element& list, Words words) const
{
    _rows->AddText(list, "enhanced-settings__label", std::move(words.Text));
}

bool SheetScreen::Scroll(NavDirection direction) const
{
    using enum NavDirection;
    const auto canBeChosen = [](const Ui::Element& element) { return element.Focusable(); };
    if (!_list || !_list->FindAll(canBeChosen).empty()) // keys move from row to row, and the list follows
        return false;
    const float page = _list->Content().height, before = _list->Offset();
    // With a page of 300 and an offset of 100, Down asks for 250 and PageUp for -200. The offset
    // is read back afterwards, so the result tells whether the list really moved.
    const float way = direction == Up         ? -page / 2
                      : direction == Down     ? page / 2
                      : direction == PageUp   ? -page
                      : direction == PageDown ? page
                                              : 0;
    _list->SetOffset(before + way);
    return _list->Offset() != before;
}

} // namespace Quillmere
