/*
 * Keeps a set of buttons whose captions and enabled states come from callbacks, and makes them
 * usable by pointer and by keys. Both ways end in `Click`, which runs the row's handler and then
 * refreshes the whole set. The key layer gets a snapshot of rows and places, so `RenewKeys` has to
 * follow later changes. Handlers hold weak pointers, which turns presses on cleared rows into
 * nothing. The object must be owned by a `shared_ptr`, or those pointers stay empty.
 */
#include "game/ui/menus/MenuRows.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/input/NavigableLayer.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/PressFace.hpp"

namespace Quillmere {

namespace {

const Ui::ScrollView* ListAround(const Ui::Element& element)
{
    const Ui::Element* around = element.Parent();
    while (around && around->Kind() != "ScrollView")
        around = around->Parent();
    // The cast rests on the kind checked in the loop. Without a list around the element, null
    // passes through.
    return static_cast<const Ui::ScrollView*>(around);
}

Rect CanonicalRect(const Ui::Element& element)
{
    const Ui::Element* stage = &element;
    while (stage && stage->Name() != CanonicalStage::StageName)
        stage = stage->Parent();
    // An element that stands on no stage gets a default `Rect`.
    return stage ? CanonicalStage::PartInSight(*stage, element) : Rect();
}

/// Brings the rows before and after this one into view, too, so that the player sees where the list goes on.
void ScrollTo(const Ui::Element& row)
{
    const Ui::ScrollView* const list = ListAround(row);
    if (!list)
        return;
    // Climbs from the row to the element that counts as a line: a child of the list, or of the
    // list's direct child. A row may lie deeper, inside a group that forms one line.
    const Ui::Element* line = &row;
    while (line->Parent() != list && line->Parent()->Parent() != list)
        line = line->Parent();
    const auto lines = line->Parent()->Children();
    const std::size_t place = line->Index();
    auto& view = const_cast<Ui::ScrollView&>(*list);
    // The order matters: the line itself comes last, so it wins where its neighbours don't fit as
    // well. For place 4 of 10 the calls go to 5, 3 and 4; the first and last lines have one
    // neighbour and skip the other.
    if (place + 1 < lines.size())
        view.ScrollTo(*lines[place + 1]);
    if (place > 0)
        view.ScrollTo(*lines[place - 1]);
    view.ScrollTo(*line);
}

} // namespace

auto MenuRows::Tools::Of(Services& services) -> Tools
{
    return services.Fill<Tools>();
}

MenuRows::~MenuRows() = default;

std::shared_ptr<Ui::Button> MenuRows::Add(Ui::Element& into, Row row)
{
    const auto button = std::make_shared<Ui::Button>(row.Name);
    button->SetClass(row.Class);
    // Name and class are read above, because `std::move(row)` empties `row` here. The caption
    // starts empty and gets its text from `Refresh`.
    const auto entry = std::make_shared<Entry>(Entry{std::move(row), button, _tools.Letters->Caption(*button, "")});
    entry->Caption->SetClass("game-caption", FitsCaptions);
    // The entry owns the button, so a strong pointer to the entry in the button's handler would
    // make a cycle that is never freed.
    button->OnClick([rows = weak_from_this(), entry = std::weak_ptr(entry)](Ui::Click&) {
        if (const auto self = rows.lock(); self && !entry.expired())
            self->Click(*entry.lock());
    });
    // Keeps the list from scrolling while a pointer presses a row.
    PressFace::Register(*button, [entry = std::weak_ptr(entry)](bool isPressed) {
        if (const auto pressed = entry.lock())
            pressed->IsPressed = isPressed;
    });
    button->On<Ui::FocusIn>([entry = std::weak_ptr(entry)](Ui::FocusIn& event) {
        if (const auto chosen = entry.lock(); chosen && !chosen->IsPressed)
            ScrollTo(*event.target);
    });
    into.Add(button);
    _rows.push_back(entry);
    return button;
}

// A place has no entry: `Refresh` leaves it alone, and a key runs `use` directly, without the
// refresh that follows a row's click.
void MenuRows::AddPlace(const Ui::ElementPtr& element, Handler<> use)
{
    _places.emplace_back(element, std::move(use));
}

std::shared_ptr<Ui::Label> MenuRows::AddText(Ui::Element& into, std::string_view cls, std::string text) const
{
    const auto label = _tools.Letters->Write(std::move(text));
    label->SetClass(cls);
    into.Add(label);
    return label;
}

void MenuRows::Click(const Entry& entry)
{
    // `Refresh` still needs the members after the click, which may drop another owner of this
    // object.
    const auto keep = shared_from_this();
    const Handler<> click = entry.What.Click; // a copy, for the click may clear the rows
    click();
    Refresh();
}

void MenuRows::Refresh()
{
    // Loops over copies, so that a callback may add or clear rows without breaking the iteration.
    for (const auto& row : std::vector(_rows)) {
        row->Caption->SetText(row->What.Caption());
        row->Button->SetEnabled(!row->What.IsEnabled || row->What.IsEnabled());
    }
    for (const Handler<>& run : std::vector(_others))
        run();
}

// Empties the lists alone. The buttons stay in their parent element, and a key layer keeps its old
// widgets until `RenewKeys`.
void MenuRows::Clear()
{
    _rows.clear();
    _places.clear();
    _others.clear();
}

// ---- Keys

std::vector<NavWidget> MenuRows::Widgets()
{
    std::vector<NavWidget> widgets;
    const auto add = [&](const Ui::ElementPtr& element, std::string label, Handler<> use) {
        // The rectangle is worked out at each call, not stored, so it follows scrolling and
        // changes of layout.
        widgets.push_back({.Element = element,
                           .Label = std::move(label),
                           .CanonicalRect = [at = element.get()] { return CanonicalRect(*at); },
                           .Primary = std::move(use)});
    };
    for (const auto& row : _rows) {
        add(row->Button, row->Caption->Text(), [rows = weak_from_this(), entry = std::weak_ptr(row)] {
            if (const auto self = rows.lock(); self && !entry.expired())
                self->Click(*entry.lock());
        });
    }
    for (const auto& [element, use] : _places)
        add(element, element->Name(), use);
    return widgets;
}

void MenuRows::TakeKeys(std::string layer, Handler<> cancel, std::function<bool(NavDirection)> scroll)
{
    _layer = std::make_shared<NavigableLayer>(NavigableLayer::Habits{.Id = std::move(layer),
                                                                     .OnCancel = std::move(cancel),
                                                                     .TrySelectionNav = std::move(scroll)},
                                              Widgets(), _tools.Cursor);
    // Copies the flag, so `MustBeSeen` has to be set before `TakeKeys`.
    _layer->MustBeSeen = [is = MustBeSeen] { return is; };
    _pushed = _tools.Layers->Push(_layer);
}

void MenuRows::ReleaseKeys()
{
    _pushed.End();
    // Without a layer, a later `RenewKeys` does nothing.
    _layer = nullptr;
}

void MenuRows::RenewKeys()
{
    if (_layer)
        _layer->SetWidgets(Widgets());
}

void MenuRows::Choose(std::string_view name) const
{
    // The first row wins if names repeat. An unknown name, or a button without a host, leaves the
    // focus where it is.
    const auto row = std::ranges::find(_rows, name, [](const auto& one) { return std::string_view(one->What.Name); });
    if (row != _rows.end() && (*row)->Button->Host())
        (*row)->Button->Host()->Focus((*row)->Button);
}

} // namespace Quillmere
