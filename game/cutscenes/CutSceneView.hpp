#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

/// Shows the picture of a cut-scene in the middle of the window, beneath all screens, until this object is destroyed.
class CutSceneView {
public:
    static constexpr float SortingOrder = -50;

    CutSceneView(Ui::Panel& panel, int windowWidth, int windowHeight);
    CutSceneView(const CutSceneView&) = delete;
    CutSceneView& operator=(const CutSceneView&) = delete;
    ~CutSceneView();

    const std::shared_ptr<Target>& Canvas() const { return _canvas; }
    const Ui::ElementPtr& Picture() const { return _picture; } // the element that shows the canvas
    /// Shows the picture. Until then, the previous cut-scene stays visible.
    void Show();
    bool IsShown() const { return _isShown; }

private:
    const std::shared_ptr<Target> _canvas;
    const Ui::ElementPtr _document;
    const Ui::ElementPtr _picture = std::make_shared<Ui::Element>("cut-scene");
    bool _isShown = false;
};

} // namespace Quillmere
