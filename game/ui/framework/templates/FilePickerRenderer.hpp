#pragma once

#include "engine/ui/Element.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/templates/TemplateTools.hpp"

namespace Quillmere {

struct UiElement;

/// The lists of an old screen, each with its bar. It keeps no items: its source is asked each time.
class FilePickerRenderer {
public:
    FilePickerRenderer(TemplateTools tools, IFilePickerSource& source) : _tools(std::move(tools)), _source(source) {}

    void Add(const UiElement& entry, Ui::Element& stage);
    /// Draws a list anew, with its chosen item in view.
    void Refresh(int actionId);
    /// Up and down choose in the list that was used last.
    bool TryMoveSelection(NavDirection direction);
    void Clear();

private:
    struct Picker {
        int id;
        int visibleRows;
        Ui::ElementPtr rows, track, thumb;
        int first = 0; // item in view
        float pressedAt = 0;
        int firstThen = 0;
    };

    /// A finger pulls the list along.
    void FollowFinger(Ui::Element& well, int id);
    Ui::ElementPtr MakeBar(const std::shared_ptr<Picker>& picker);
    Ui::ElementPtr MakeArrow(const std::shared_ptr<Picker>& picker, int step);
    void Scroll(Picker& picker, int first);
    bool HasChoice(const Picker& picker) const;
    void Populate(Picker& picker);
    Ui::ElementPtr MakeRow(const Picker& picker, int index, bool isSelected);
    void Click(int actionId, int index);
    void MoveSelection(Picker& picker, int step);
    void Reveal(Picker& picker, int index) const;
    void SelectAt(Picker& picker, const Ui::PointerEvent& pointer);
    void PlaceThumb(const Picker& picker) const;
    Picker* Find(int actionId) const;

    const TemplateTools _tools;
    IFilePickerSource& _source;
    std::vector<std::shared_ptr<Picker>> _pickers;
    int _active = -1;
    bool _isSeen = false; // what lies under the latest press
    struct {
        int id = -1, index = -1;
        long frame = 0;
        double seconds = 0;
    } _lastClick;
};

} // namespace Quillmere
