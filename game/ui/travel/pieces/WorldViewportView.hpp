#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/Element.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

class WorldCamera;

/// Shows on a screen what a camera sees, in `place` or else where the travel screen shows the world. When several views
/// share a camera, only the newest one is updated; its destructor gives the camera back to the one before.
class WorldViewportView {
public:
    WorldViewportView(std::shared_ptr<const WorldViewport> viewport, Handle<WorldCamera> camera,
                      const Ui::ElementPtr& documentRoot, std::optional<Rect> place = {});
    WorldViewportView(const WorldViewportView&) = delete;
    ~WorldViewportView();

    const Ui::ElementPtr& Element() const { return _element; }

private:
    void Place(const Rect& canonical);
    void Fit();

    Rect Wanted(const Rect& stage) const;

    const std::shared_ptr<const WorldViewport> _viewport;
    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _stage;
    const std::optional<Rect> _place; // in pixels of 1600 x 1200
    const Ui::ElementPtr _element;
    std::optional<std::pair<Rect, Rect>> _fittedTo; // where stage and view were on the screen at the last Fit()
    std::shared_ptr<Target> _picture, _before;      // _before: where the camera drew before this view
};

} // namespace Quillmere
