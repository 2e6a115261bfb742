#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"

namespace Quillmere {

struct UiElement;

/// A list of an old screen, with its scroll bar. `source` has the items and must outlive the list. Call Refresh when
/// they have changed.
class FilePicker final : public Ui::Element {
public:
    /// Style classes of all rows, and of the marked one. A click on any other row only marks it.
    static constexpr std::string_view Row = "file-picker-row", MarkedRow = "file-picker-row--selected";

    FilePicker(const UiElement& entry, const TemplateTools& tools, IFilePickerSource& source);

    void Refresh();
    void MoveSelection(int step);
    /// Call this when the player has used another list.
    void EndDoubleClick() { _lastClick = {}; }

private:
    Ui::ElementPtr MakeBar();
    Ui::ElementPtr MakeArrow(int step);
    Ui::ElementPtr MakeRow(int index, bool isSelected);
    std::string NameOf(std::string_view part) const;

    void Populate();
    void PlaceThumb() const;
    void Click(int index, bool isAgain);
    void SelectAt(const Ui::PointerEvent& pointer);
    int Count() const { return _source.GetItemCount(_id); }
    int Selected() const { return _source.GetSelectedIndex(_id); }

    const int _id, _visibleRows;
    const TemplateTools _tools;
    IFilePickerSource& _source;
    Ui::ElementPtr _rows, _track, _thumb;
    int _first = 0;
    struct {
        int index = -1;
        double seconds = 0;
    } _lastClick;
};

} // namespace Quillmere
