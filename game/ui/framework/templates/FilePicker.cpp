/*
 * Shows a window of rows from a longer list, with arrows and a thumb that follow the chosen item
 * rather than the scroll position. Clicks, wheel, arrows and dragging all report the choice to the
 * source first and then rebuild the rows from Count and Selected. _first is the index of the top
 * row. Refresh scrolls just far enough to show the choice, while Populate draws from _first as it
 * stands, after limiting it to the list.
 */
#include "game/ui/framework/templates/FilePicker.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/PlaceAt.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

static Ui::ElementPtr Make(std::string name, std::initializer_list<std::string_view> classes)
{
    auto element = std::make_shared<Ui::Element>(std::move(name));
    for (const std::string_view one : classes)
        element->SetClass(one);
    return element;
}

FilePicker::FilePicker(const UiElement& entry, const TemplateTools& tools, IFilePickerSource& source)
    : Element(fmt::format("filepicker_{}", entry.ActionId)), _id(entry.ActionId),
      _visibleRows(std::max(source.GetVisibleRows(entry.ActionId), 1)), _tools(tools), _source(source),
      _rows(Make(NameOf("rows"), {"file-picker-rows"}))
{
    SetClass("file-picker");
    SetClass("req-hidden", !entry.Visible);
    PlaceAt(*this, _source.GetPickerRect(_id));
    const auto well = Make(NameOf("list"), {"file-picker-well", "bevel-raised"});
    well->Add(_rows);
    Add(well);
    Add(MakeBar());
    On<Ui::Wheel>([this](Ui::Wheel& event) {
        // An event without vertical movement passes on to other elements. Otherwise one event
        // moves by one item, however large its dy.
        if (event.dy == 0)
            return;
        event.Stop();
        MoveSelection(event.dy > 0 ? 1 : -1);
    });
    // Must come after MakeBar, because placing the thumb uses _track and _thumb.
    Refresh();
}

std::string FilePicker::NameOf(std::string_view part) const
{
    return fmt::format("{}_{}", Name(), part);
}

Ui::ElementPtr FilePicker::MakeBar()
{
    _thumb = Make(NameOf("thumb"), {"file-picker-thumb", "bevel-raised"});
    _tools.Plate->Lay(_thumb);
    _track = Make(NameOf("track"), {"file-picker-track"});
    _track->Add(_thumb);
    _track->On<Ui::PointerDown>([this](Ui::PointerDown& event) {
        if (event.button != PointerButton::Primary)
            return;
        event.Stop();
        // With the capture, a drag goes on when the pointer leaves the narrow track; moves without
        // it are ignored.
        _track->Capture(event.pointer);
        SelectAt(event);
    });
    _track->On<Ui::PointerMove>([this](Ui::PointerMove& event) {
        if (_track->HasCapture(event.pointer))
            SelectAt(event);
    });
    // The thumb can't be placed until the track has a height, so it is placed again whenever the
    // layout changes.
    _track->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { PlaceThumb(); });

    const auto bar = Make(NameOf("bar"), {"file-picker-scrollbar", "bevel-raised"});
    bar->Add(MakeArrow(-1));
    bar->Add(_track);
    bar->Add(MakeArrow(1));
    return bar;
}

Ui::ElementPtr FilePicker::MakeArrow(int step)
{
    const auto glyph = Ui::Inert<ArchiveImage>(_tools.Resources, std::string("BICONS1.BMX#0"));
    glyph->SetClass("file-picker-arrow-glyph");
    glyph->SetClass("file-picker-arrow-glyph--flip", step > 0);
    const auto arrow =
        Make({}, {"file-picker-arrow", step > 0 ? "file-picker-arrow--down" : "file-picker-arrow--up", "bevel-raised"});
    arrow->Add(glyph);
    _tools.Plate->Lay(arrow);
    arrow->OnClick([this, step](Ui::Click&) { MoveSelection(step); });
    return arrow;
}

/// A row is no caption, for one long name would shrink all captions of the screen. It is cut at the edge instead.
Ui::ElementPtr FilePicker::MakeRow(int index, bool isSelected)
{
    const auto row = std::make_shared<Ui::Label>();
    row->SetText(_source.GetItemLabel(_id, index));
    row->SetClass(Row);
    row->SetClass(MarkedRow, isSelected);
    row->SetClass("bevel-raised", isSelected);
    row->Style().WhiteSpace(Ui::WhiteSpace::Pre);
    _tools.Text->Apply(*row);
    row->OnClick([this, index](Ui::Click& click) { Click(index, click.clicks > 1); });
    return row;
}

// ---- What it shows

void FilePicker::Refresh()
{
    const int selected = Selected();
    if (selected >= 0) // after a removal the list stays where it was
        _first = std::clamp(_first, selected + 1 - _visibleRows, selected);
    Populate();
}

void FilePicker::Populate()
{
    const int count = Count(), selected = Selected();
    // Stops at the last full window: 20 items with 8 visible rows allow 12 at most, and a list
    // shorter than the window starts at 0.
    _first = std::clamp(_first, 0, std::max(count - _visibleRows, 0));
    _rows->Clear();
    for (int i = _first; i < std::min(_first + _visibleRows, count); i++)
        _rows->Add(MakeRow(i, i == selected));
    PlaceThumb();
}

/// The thumb stands where the chosen item stands in the whole list.
void FilePicker::PlaceThumb() const
{
    const float room = _track->Content().height - _thumb->Layout().box.height;
    if (!(room > 0)) // not laid out yet
        return;
    // Item 5 of 11 gives 5 / 10, half of the room. The divisor is at least 1 for a list of one
    // item, and a selection of -1 is clamped to the top.
    const float way = static_cast<float>(Selected()) / static_cast<float>(std::max(Count() - 1, 1));
    _thumb->Style().Top(Ui::Px(room * std::clamp(way, 0.f, 1.f)));
}

// ---- What the player does

void FilePicker::Click(int index, bool isAgain)
{
    constexpr double doubleClickSeconds = 0.4;
    const double now = FrameLoop::Current().Now().realSeconds;
    // The first click rebuilds the rows, so the second one lands on a new label. The pair is
    // therefore recognised by index and time, and the item must still be the selected one.
    const bool isSecond =
        isAgain && index == _lastClick.index && index == Selected() && now - _lastClick.seconds <= doubleClickSeconds;
    // After an activation the index is cleared, so a third quick click selects again instead of
    // activating twice.
    _lastClick = {isSecond ? -1 : index, now};
    if (isSecond) {
        _source.OnItemActivated(_id, index);
    } else {
        _source.OnItemSelected(_id, index);
        Populate();
    }
}

void FilePicker::MoveSelection(int step)
{
    const int count = Count(), selected = Selected(), gap = _source.GetGap(_id);
    // A gap lies between two items: at gap 3, a step back chooses 2 and a step forward 3. With
    // neither gap nor selection, a step back starts at the last item and a step forward at -1 + 1
    // = 0.
    const int wanted = gap >= 0 ? gap - (step < 0) : selected < 0 && step < 0 ? count - 1 : selected + step;
    const int next = std::clamp(wanted, 0, std::max(count - 1, 0));
    // At a gap the choice is reported even if the index equals the selected one; otherwise a step
    // beyond either end changes nothing.
    if (count == 0 || (gap < 0 && next == selected))
        return;
    _source.OnItemSelected(_id, next);
    Refresh();
}

void FilePicker::SelectAt(const Ui::PointerEvent& pointer)
{
    const int count = Count();
    const Rect track = _track->Content();
    const float thumb = _thumb->Layout().box.height, room = track.height - thumb;
    // The reverse of PlaceThumb, with the thumb's middle under the pointer: on a track of 200 with
    // a thumb of 20, a pointer at 100 gives 90 / 180, which is item 5 of 11.
    const float way = room > 0 ? (pointer.Local(*_track).y - track.y - thumb / 2) / room : 0;
    const int index = RoundAway<int>(std::clamp(way, 0.f, 1.f) * static_cast<float>(count - 1));
    if (count == 0 || index == Selected())
        return;
    _source.OnItemSelected(_id, index);
    // Puts the choice near the middle of the window: item 10 with 8 rows starts the list at 6.
    // Populate corrects values beyond the ends.
    _first = index - _visibleRows / 2;
    Populate();
}

} // namespace Quillmere
