#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"

namespace Quillmere {

struct UiElement;

/// A list of an old screen, with its bar. The items stay with its source, which is asked each time and lives longer.
class FilePicker final : public Ui::Element {
public:
    FilePicker(const UiElement& entry, const TemplateTools& tools, IFilePickerSource& source);

    /// Draws the list anew, with the chosen item in view.
    void Refresh();
    /// Chooses the item before or after the chosen one.
    void MoveSelection(int step);
    /// The next click begins anew, as after one on another list.
    void EndDoubleClick() { _lastClick = {}; }

private:
    Ui::ElementPtr MakeBar();
    Ui::ElementPtr MakeArrow(int step);
    Ui::ElementPtr MakeRow(int index, bool isSelected);
    std::string NameOf(std::string_view part) const;

    void Populate();
    void PlaceThumb() const;
    /// `isAgain`: where the last press was, and soon after it.
    void Click(int index, bool isAgain);
    void SelectAt(const Ui::PointerEvent& pointer);
    int Count() const { return _source.GetItemCount(_id); }
    int Selected() const { return _source.GetSelectedIndex(_id); }

    const int _id, _visibleRows;
    const TemplateTools _tools;
    IFilePickerSource& _source;
    Ui::ElementPtr _rows, _track, _thumb;
    int _first = 0; // item in view
    struct {
        int index = -1;
        double seconds = 0;
    } _lastClick;
};

} // namespace Quillmere
