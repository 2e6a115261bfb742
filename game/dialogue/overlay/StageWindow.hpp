#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

/// A window onto something as large as a stage: what lies in it keeps its place, wherever the window is.
class StageWindow {
public:
    /// Shows the whole stage at first.
    StageWindow(Ui::Element& parent, Vec2 stage, std::string name = {});

    const Ui::ElementPtr& Frame() const { return _frame; }
    const Ui::ElementPtr& Inside() const { return _inside; }

    void Show(const Rect& seen);
    /// Shows the whole stage, and what reaches beyond it.
    void ShowAll();

private:
    Vec2 _stage;
    Ui::ElementPtr _frame, _inside;
};

} // namespace Quillmere
