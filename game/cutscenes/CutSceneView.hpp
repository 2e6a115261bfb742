#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// Shows the picture of one play, in the middle of the window and beneath all screens, for as long as it lives.
class CutSceneView {
public:
    static constexpr float SortingOrder = -50;

    /// For a window of so many pixels.
    CutSceneView(Ui::Panel& panel, int windowWidth, int windowHeight);
    CutSceneView(const CutSceneView&) = delete;
    CutSceneView& operator=(const CutSceneView&) = delete;
    ~CutSceneView();

    const std::shared_ptr<Target>& Canvas() const { return _canvas; }
    const Ui::ElementPtr& Picture() const { return _picture; } // shows the canvas
    /// Puts the picture up. Until then the play before stays to be seen.
    void Show();

private:
    const std::shared_ptr<Target> _canvas;
    const Ui::ElementPtr _document;
    const Ui::ElementPtr _picture = std::make_shared<Ui::Element>("cut-scene");
};

} // namespace Quillmere
