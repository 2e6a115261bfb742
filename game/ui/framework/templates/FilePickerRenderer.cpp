/*
 * Builds scrolling lists with a bar and two arrows, and turns presses, pulls, wheel turns and the
 * up and down keys into scrolling or choices. The items and the chosen index stay with the source;
 * a picker keeps its size, its elements and `first`, the item at the top. Add has to come first,
 * as the other calls work on the lists it has made. The handlers for the finger, the wheel and the
 * bar keep only an id and look the picker up with Find, so they do nothing after Clear. A change
 * of `first` ends in Populate, which clamps it, makes new rows and places the thumb.
 */
#include "game/ui/framework/templates/FilePickerRenderer.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

namespace {
constexpr double DoubleClickSeconds = 0.4;
constexpr double SecondsToSee = 1; // what has appeared under the pointer
constexpr std::string_view Arrow = "BICONS1.BMX#0";

Ui::ElementPtr Make(std::string name, std::initializer_list<std::string_view> classes)
{
    auto element = std::make_shared<Ui::Element>(std::move(name));
    for (const std::string_view one : classes)
        element->SetClass(one);
    return element;
}
} // namespace

void FilePickerRenderer::Add(const UiElement& entry, Ui::Element& stage)
{
    const int id = entry.ActionId;
    // At least one row, even if the source says 0: with no rows and item 4 chosen, Reveal would
    // set `first` to 5, behind that item.
    const auto picker = std::make_shared<Picker>(Picker{id, std::max(_source.GetVisibleRows(id), 1)});
    picker->rows = Make(fmt::format("filepicker_{}_rows", id), {"file-picker-rows"});
    const auto well = Make(fmt::format("filepicker_{}_list", id), {"file-picker-well", "bevel-raised"});
    well->Add(picker->rows);
    FollowFinger(*well, id);
    picker->rows->On<Ui::GeometryChanged>([this, id](Ui::GeometryChanged&) { Refresh(id); });

    const auto widget = Make(fmt::format("filepicker_{}", id), {"file-picker"});
    widget->SetClass("req-hidden", !entry.Visible);
    PlaceAt(*widget, _source.GetPickerRect(id));
    widget->Add(well);
    widget->Add(MakeBar(picker));
    // Whoever clicks everything twice has opened the screen with the first click, and chooses nothing with the second.
    // Nor does another double click there, soon after, mean the game that has appeared: it would be written over.
    const auto now = [] { return FrameLoop::Current().Now().seconds; }; // none while the screen stands still
    // For a press near the place where the pointer was at the opening: after 0.3 seconds it is
    // stopped here, on its way down to the rows. After 0.7 it may choose a row, but `_isSeen` is
    // false, so Click takes no pair for a double click. After 1.1 it counts in full. A press
    // farther away counts in full at once.
    widget->On<Ui::PointerDown>(
        [this, &stage, now, openedAt = _tools.Cursor->CanonicalPosition(), opened = now()](Ui::PointerDown& press) {
            const float slack = 4 * stage.Host()->FingerSlack(); // between two taps
            const bool isElsewhere = Length(press.Local(stage) - openedAt) > slack;
            _isSeen = isElsewhere || now() - opened > SecondsToSee;
            if (!isElsewhere && now() - opened <= DoubleClickSeconds)
                press.Stop();
        },
        Ui::Phase::Down);
    // Who only looks through the list hasn't chosen which game to write over.
    widget->On<Ui::Wheel>([this, id](Ui::Wheel& event) {
        Picker* const picker = Find(id);
        if (!picker || event.dy == 0)
            return;
        event.Stop();
        // One row for each event, however large `dy` is. A step past either end does no harm, as
        // Populate clamps it.
        Scroll(*picker, picker->first + (event.dy > 0 ? 1 : -1));
    });
    stage.Add(widget);
    // The picker must be in `_pickers` before Refresh, which finds it by its id. Until another
    // list is used, the keys move the one that was added last.
    _pickers.push_back(picker);
    _active = id;
    Refresh(id);
}

// Each move is reckoned from the press and not from the move before it, so that rounding to whole
// rows doesn't add up. The press is noted for every kind of pointer, but only a touch pulls the
// list.
void FilePickerRenderer::FollowFinger(Ui::Element& well, int id)
{
    well.On<Ui::PointerDown>(
        [this, id](Ui::PointerDown& event) {
            if (Picker* const picker = Find(id)) {
                picker->pressedAt = event.position.y;
                picker->firstThen = picker->first;
            }
        },
        Ui::Phase::Down);
    well.On<Ui::PointerMove>(
        [this, id, &well](Ui::PointerMove& event) {
            // The test for rows matters: front() below is undefined on an empty list.
            Picker* const picker = Find(id);
            if (!picker || event.kind != Ui::PointerKind::Touch || !event.held.Any() ||
                picker->rows->Children().empty())
                return;
            const float way = event.position.y - picker->pressedAt;
            // The well takes the pointer, not a row, because Scroll throws the rows away and makes
            // new ones during the pull.
            if (!well.HasCapture(event.pointer)) {
                if (std::abs(way) <= well.Host()->FingerSlack())
                    return;
                well.Capture(event.pointer); // the row under the finger gets no click
            }
            // Pulling down brings earlier items: with rows 20 high, `firstThen` 7 and a pull of
            // 40, `first` becomes 5.
            const float row = picker->rows->Children().front()->Bound().height;
            Scroll(*picker, picker->firstThen - RoundAway<int>(way / row));
        },
        Ui::Phase::Down);
}

// The track handles the press and, while it holds the pointer, the moves. Both go through
// SelectAt, so a press beside the thumb jumps there and a drag goes on from that place. The thumb
// gets no handler of its own here.
Ui::ElementPtr FilePickerRenderer::MakeBar(const std::shared_ptr<Picker>& picker)
{
    const int id = picker->id;
    picker->thumb = Make(fmt::format("filepicker_{}_thumb", id), {"file-picker-thumb", "bevel-raised"});
    _tools.Plate->Lay(picker->thumb);
    picker->track = Make(fmt::format("filepicker_{}_track", id), {"file-picker-track"});
    picker->track->Add(picker->thumb);
    Ui::Element& track = *picker->track;
    track.On<Ui::PointerDown>([this, id, &track](Ui::PointerDown& event) {
        Picker* const picker = Find(id);
        if (!picker || event.button != PointerButton::Primary)
            return;
        event.Stop();
        _active = id;
        track.Capture(event.pointer);
        SelectAt(*picker, event);
    });
    track.On<Ui::PointerMove>([this, id, &track](Ui::PointerMove& event) {
        if (Picker* const picker = Find(id); picker && track.HasCapture(event.pointer))
            SelectAt(*picker, event);
    });
    // PlaceThumb can do nothing while the track has no height, so it runs again whenever the
    // layout changes.
    track.On<Ui::GeometryChanged>([this, id](Ui::GeometryChanged&) {
        if (const Picker* const picker = Find(id))
            PlaceThumb(*picker);
    });

    const auto bar = Make(fmt::format("filepicker_{}_bar", id), {"file-picker-scrollbar", "bevel-raised"});
    bar->Add(MakeArrow(picker, -1));
    bar->Add(picker->track);
    bar->Add(MakeArrow(picker, 1));
    return bar;
}

Ui::ElementPtr FilePickerRenderer::MakeArrow(const std::shared_ptr<Picker>& picker, int step)
{
    const auto glyph = Ui::Inert<ArchiveImage>(_tools.Resources, std::string(Arrow));
    glyph->SetClass("file-picker-arrow-glyph");
    // Both arrows use the same image; this class is set only for the one that steps forward.
    glyph->SetClass("file-picker-arrow-glyph--flip", step > 0);
    const auto arrow =
        Make({}, {"file-picker-arrow", step > 0 ? "file-picker-arrow--down" : "file-picker-arrow--up", "bevel-raised"});
    arrow->Add(glyph);
    _tools.Plate->Lay(arrow);
    // As with the bar, an arrow moves the choice if there is one, and else only the view.
    arrow->OnClick([this, id = picker->id, step](Ui::Click&) {
        Picker* const picker = Find(id);
        if (picker && HasChoice(*picker))
            MoveSelection(*picker, step);
        else if (picker)
            Scroll(*picker, picker->first + step);
    });
    return arrow;
}

void FilePickerRenderer::Clear()
{
    _pickers.clear();
    _active = -1;
    // Else the first click in a later list with the same id and row could pass for the second half
    // of a double click.
    _lastClick.index = -1;
}

// Null if no list has this id, as after Clear. Click and SelectAt call this after they have told
// the source of a choice, since the lists may have been cleared meanwhile.
auto FilePickerRenderer::Find(int actionId) const -> Picker*
{
    const auto found = std::ranges::find(_pickers, actionId, [](const auto& picker) { return picker->id; });
    return found == _pickers.end() ? nullptr : found->get();
}

// Reveal goes first, since Populate draws from `first` on. Populate then corrects `first` if the
// list has become shorter.
void FilePickerRenderer::Refresh(int actionId)
{
    if (Picker* const picker = Find(actionId)) {
        Reveal(*picker, _source.GetSelectedIndex(actionId));
        Populate(*picker);
    }
}

// Moves the view no farther than needed. With 10 rows from item 0 on, item 12 sets `first` to 3
// and so stands in the last row, while item 5 changes nothing.
void FilePickerRenderer::Reveal(Picker& picker, int index) const
{
    if (index < 0)
        return; // whoever has removed a game goes on where he was
    if (index < picker.first)
        picker.first = index;
    else if (index >= picker.first + picker.visibleRows)
        picker.first = index + 1 - picker.visibleRows;
}

void FilePickerRenderer::Scroll(Picker& picker, int first)
{
    picker.first = first;
    Populate(picker);
}

/// Else a new name stands in the field. The bar only scrolls then: whoever looks through the list keeps the name.
bool FilePickerRenderer::HasChoice(const Picker& picker) const
{
    return _source.GetSelectedIndex(picker.id) >= 0;
}

void FilePickerRenderer::Populate(Picker& picker)
{
    const int count = _source.GetItemCount(picker.id), selected = _source.GetSelectedIndex(picker.id);
    // With 25 items in 10 rows, `first` can be 0 to 15. The inner max keeps the upper bound from
    // falling below 0 when there are fewer items than rows, which std::clamp doesn't allow.
    picker.first = std::clamp(picker.first, 0, std::max(count - picker.visibleRows, 0));
    picker.rows->Clear();
    for (int i = picker.first; i < std::min(picker.first + picker.visibleRows, count); i++)
        picker.rows->Add(MakeRow(picker, i, i == selected));
    PlaceThumb(picker);
}

/// No caption: one long name would make all letters of the screen small. It is cut at the edge instead.
Ui::ElementPtr FilePickerRenderer::MakeRow(const Picker& picker, int index, bool isSelected)
{
    const auto row = std::make_shared<Ui::Label>();
    row->SetText(_source.GetItemLabel(picker.id, index));
    row->SetClass("file-picker-row");
    row->SetClass("file-picker-row--selected", isSelected);
    row->SetClass("bevel-raised", isSelected);
    row->Style().WhiteSpace(Ui::WhiteSpace::Pre);
    _tools.Text->Apply(*row);
    row->OnClick([this, id = picker.id, index](Ui::Click&) { Click(id, index); });
    return row;
}

// A choice makes new rows, so two clicks are matched by list and index and not by the element that
// was hit.
void FilePickerRenderer::Click(int actionId, int index)
{
    _active = actionId;
    const Time& now = FrameLoop::Current().Now();
    const bool isSecond = _isSeen && _lastClick.id == actionId && _lastClick.index == index &&
                          now.frame > _lastClick.frame && // else they have piled up while the screen stood still
                          now.realSeconds - _lastClick.seconds <= DoubleClickSeconds;
    // After a double click the index is -1, which fits no row: a quick third click only chooses
    // and doesn't activate the item again.
    _lastClick = {actionId, isSecond ? -1 : index, now.frame, now.realSeconds};
    if (isSecond) {
        _source.OnItemActivated(actionId, index);
        return;
    }
    _source.OnItemSelected(actionId, index);
    // The clicked row is in view already, so Populate is enough, without Reveal.
    if (Picker* const picker = Find(actionId))
        Populate(*picker);
}

// The result is true even if the choice is at the end of the list and can't move. If `_active`
// fits no list, the first one is used.
bool FilePickerRenderer::TryMoveSelection(NavDirection direction)
{
    if (_pickers.empty() || (direction != NavDirection::Up && direction != NavDirection::Down))
        return false;
    Picker* const active = Find(_active);
    MoveSelection(active ? *active : *_pickers.front(), direction == NavDirection::Down ? 1 : -1);
    return true;
}

void FilePickerRenderer::MoveSelection(Picker& picker, int step)
{
    const int id = picker.id, count = _source.GetItemCount(id), selected = _source.GetSelectedIndex(id);
    _active = id;
    if (count == 0)
        return;
    // With nothing chosen, down starts at the first item and up at the last. Otherwise the choice
    // stops at the ends: of 5 items, down from index 4 stays at 4, and the source isn't told.
    const int wanted = selected < 0 ? (step < 0 ? count - 1 : 0) : std::clamp(selected + step, 0, count - 1);
    if (wanted == selected)
        return;
    // `picker` isn't touched after this call, since the source may have had the lists cleared;
    // Refresh looks it up anew.
    _source.OnItemSelected(id, wanted);
    Refresh(id);
}

/// Where the chosen item stands in the whole list; without one, what is in view.
void FilePickerRenderer::PlaceThumb(const Picker& picker) const
{
    const int count = _source.GetItemCount(picker.id);
    // With index 5 of 21 items chosen, `last` is 20 and the way 0.25, so 100 of room puts the
    // thumb at 25. Without a choice, the same way is measured in `first`, whose greatest value is
    // `count - visibleRows`.
    const int place = HasChoice(picker) ? _source.GetSelectedIndex(picker.id) : picker.first;
    const int last = HasChoice(picker) ? count - 1 : count - picker.visibleRows;
    const float room = picker.track->Content().height - picker.thumb->Layout().box.height;
    if (!(room > 0))
        return;
    // `last` is below 1 for a single chosen item, or for an unchosen list that fits into its rows.
    // The thumb then stays at the top, and nothing is divided by zero.
    const float way = last < 1 ? 0 : static_cast<float>(place) / static_cast<float>(last);
    picker.thumb->Style().Top(Ui::Px(room * std::min(way, 1.f)));
}

// Turns PlaceThumb's reckoning round. Half the thumb is taken off so that its middle goes to the
// pointer: in a track of 120 with a thumb of 20, a pointer 60 below the top gives (60 - 10) / 100
// = 0.5, which is index 10 of 21 items. Past the ends of the track, the first or last item is
// meant.
void FilePickerRenderer::SelectAt(Picker& picker, const Ui::PointerEvent& pointer)
{
    const int id = picker.id, count = _source.GetItemCount(id);
    if (count == 0)
        return;
    const Rect track = picker.track->Content();
    const float thumb = picker.thumb->Layout().box.height, room = track.height - thumb;
    const float way = room > 0 ? (pointer.Local(*picker.track).y - track.y - thumb / 2) / room : 0;
    const auto at = [&](int last) { return RoundAway<int>(std::clamp(way, 0.f, 1.f) * static_cast<float>(last)); };
    // With fewer items than rows, the number passed here is negative; Populate makes 0 of the
    // result.
    if (!HasChoice(picker))
        return Scroll(picker, at(count - picker.visibleRows));
    const int index = at(count - 1);
    // A drag sends many moves, and the source hears only of those that reach another item.
    if (index == _source.GetSelectedIndex(id))
        return;
    _source.OnItemSelected(id, index);
    // Puts the chosen item near the middle of the view: index 10 in 10 rows gives `first` 5. Near
    // the ends Populate clamps it.
    if (Picker* const still = Find(id))
        Scroll(*still, index - still->visibleRows / 2);
}

} // namespace Quillmere
