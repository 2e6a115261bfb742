/*
 * Keeps elements just for the rows near the view, inside a container as tall as all rows together,
 * which gives the scroll range. Fill does the work: it runs on layout changes, on a timer and
 * after SetCount or ShowRow, drops rows that went out of view and makes those that came in.
 */
#include "game/ui/framework/files/LongList.hpp"

namespace Quillmere {

LongList::LongList(std::string name, float rowHeight, Maker make)
    : ScrollView(std::move(name)), _rowHeight(rowHeight), _make(std::move(make))
{
    _rows->SetPicking(Ui::Picking::Ignore);
    // Otherwise the layout could squeeze the tall container into the view.
    _rows->Style().FlexShrink(0);
    Add(_rows);
    On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Fill(); });
    _rows->On<Ui::GeometryChanged>([this](Ui::GeometryChanged&) { Fill(); });
    Every(std::chrono::milliseconds(0), [this] { Fill(); }); // the list may have scrolled
}

void LongList::SetCount(std::size_t count)
{
    _rows->Clear();
    _made.clear();
    // A row still waiting to be shown belonged to the old contents.
    _next.reset();
    _count = count;
    _rows->Style().Height(Ui::Px(_rowHeight * static_cast<float>(count)));
    SetOffset(0);
    Fill();
}

void LongList::ShowRow(std::size_t row)
{
    _next = row;
    Fill();
}

std::size_t LongList::RowsInView() const
{
    const float height = Content().height;
    return height > _rowHeight ? static_cast<std::size_t>(height / _rowHeight) : 1;
}

Ui::ElementPtr LongList::Row(std::size_t row) const
{
    const auto made = _made.find(row);
    return made == _made.end() ? nullptr : made->second;
}

void LongList::Fill()
{
    const float height = Content().height;
    // After SetCount the container keeps its old height until the next layout. The negated
    // comparisons also return for NaN.
    if (!(height > 0) || !(std::abs(_rows->Layout().box.height - _rowHeight * static_cast<float>(_count)) < 1))
        return; // not laid out yet; GeometryChanged calls again
    // Taken once, so that later calls don't undo the player's scrolling. In a view 500 high with
    // rows of 52, row 12 ends at 676, which moves the offset from 0 to 176.
    if (const auto row = std::exchange(_next, {})) {
        const float top = static_cast<float>(*row) * _rowHeight;
        if (top < Offset())
            SetOffset(top);
        else if (top + _rowHeight > Offset() + height)
            SetOffset(top + _rowHeight - height);
    }
    const auto first = static_cast<std::size_t>(Offset() / _rowHeight);
    // Two more rows cover those cut off at top and bottom: at offset 100 in that view, rows 1 to
    // 11 are made.
    const std::size_t end = std::min(_count, first + RowsInView() + 2);
    std::erase_if(_made, [&](const auto& made) {
        const bool isGone = made.first < first || made.first >= end;
        if (isGone)
            made.second->Remove();
        return isGone;
    });
    for (std::size_t row = first; row < end; row++) {
        if (_made.contains(row))
            continue;
        const Ui::ElementPtr made = _make(row);
        made->Style()
            .Position(Ui::Position::Absolute)
            .Left(Ui::Px(0))
            .Right(Ui::Px(0))
            .Top(Ui::Px(static_cast<float>(row) * _rowHeight))
            .Height(Ui::Px(_rowHeight));
        _rows->Add(made);
        _made.emplace(row, made);
    }
}

} // namespace Quillmere
