/*
 * Clips a stage to a rectangle by nesting two elements: the frame is the visible part, and the
 * inside has the size of the stage.
 */
#include "game/dialogue/overlay/StageWindow.hpp"

#include "engine/ui/PlaceAt.hpp"

namespace Quillmere {

StageWindow::StageWindow(Ui::Element& parent, Vec2 stage, std::string name)
    : _stage(stage), _frame(std::make_shared<Ui::Element>(std::move(name))), _inside(std::make_shared<Ui::Element>())
{
    for (const Ui::ElementPtr& element : {_frame, _inside})
        element->SetPicking(Ui::Picking::Ignore);
    _frame->Add(_inside);
    parent.Add(_frame);
    ShowAll();
}

void StageWindow::Show(const Rect& seen)
{
    PlaceAt(*_frame, seen);
    // The negative offset cancels the frame's: with `seen.x` at 100, stage point 150 stays at 150.
    PlaceAt(*_inside, {-seen.x, -seen.y, _stage.x, _stage.y});
    _frame->Style().Overflow(Ui::Overflow::Hidden);
}

void StageWindow::ShowAll()
{
    Show({0, 0, _stage.x, _stage.y});
    // Must follow Show, which sets Hidden.
    _frame->Style().Overflow(Ui::Overflow::Visible);
}

} // namespace Quillmere
