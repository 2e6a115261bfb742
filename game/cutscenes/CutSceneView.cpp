/*
 * Creates a canvas as large as the stage fits into the window, and a document with one element
 * that has this canvas as its background. The document stays hidden until Show, so the canvas can
 * be drawn on beforehand.
 */
#include "game/cutscenes/CutSceneView.hpp"

#include "engine/base/Numbers.hpp"
#include "game/ui/framework/CanonicalStage.hpp"

namespace Quillmere {

static std::shared_ptr<Target> CanvasFor(int windowWidth, int windowHeight)
{
    const Rect box = CanonicalStage::ContainedRect({static_cast<float>(windowWidth), static_cast<float>(windowHeight)});
    // Each side is at least 1, because a tiny window could otherwise give a texture without any
    // pixels.
    return std::make_shared<Target>("cut-scene", std::max(1, Truncate(box.width)), std::max(1, Truncate(box.height)));
}

CutSceneView::CutSceneView(Ui::Panel& panel, int windowWidth, int windowHeight)
    : _canvas(CanvasFor(windowWidth, windowHeight)), _document(panel.Open("OrvCutScene", SortingOrder))
{
    _picture->SetPicking(Ui::Picking::Ignore);
    _picture->Style()
        .Position(Ui::Position::Absolute)
        .Inset(Ui::Px(0))
        .BackgroundImage(Ui::Picture(std::shared_ptr<Texture>(_canvas)));
    _document->Style().Visibility(Ui::Visibility::Hidden);
    CanonicalStage::GetOrCreate(_document)->Add(_picture);
}

CutSceneView::~CutSceneView()
{
    _document->Remove();
}

void CutSceneView::Show()
{
    _isShown = true;
    _document->Style().Visibility(Ui::Visibility::Visible);
}

} // namespace Quillmere
