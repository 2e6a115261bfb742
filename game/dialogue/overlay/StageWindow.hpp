#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// Shows a rectangle of a larger area, the stage. Elements inside keep their place when the rectangle changes.
class StageWindow {
public:
    StageWindow(Ui::Element& parent, Vec2 stage, std::string name = {}); // `stage` is the stage's size

    const Ui::ElementPtr& Frame() const { return _frame; }
    const Ui::ElementPtr& Inside() const { return _inside; }

    void Show(const Rect& seen);
    /// Shows the whole stage, and what reaches beyond its edges.
    void ShowAll();

private:
    Vec2 _stage;
    Ui::ElementPtr _frame, _inside;
};

} // namespace Quillmere
