#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/Element.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

class WorldCamera;

/// Shows on a screen what a camera sees, in the old window or in another rectangle of the stage. Of several views that
/// share a camera the latest has it, and its destructor gives the camera back.
class WorldViewportView {
public:
    WorldViewportView(std::shared_ptr<const WorldViewport> viewport, Handle<WorldCamera> camera,
                      const Ui::ElementPtr& documentRoot, std::optional<Rect> place = {});
    WorldViewportView(const WorldViewportView&) = delete;
    ~WorldViewportView();

    const Ui::ElementPtr& Element() const { return _element; }

private:
    void Place(const Rect& canonical);
    /// Once a frame. The picture covers whole pixels of the screen, and has as many.
    void Fit();

    Rect Wanted(const Rect& stage) const;

    const std::shared_ptr<const WorldViewport> _viewport;
    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _stage;
    const std::optional<Rect> _place; // canonical
    const Ui::ElementPtr _element;
    std::optional<std::pair<Rect, Rect>> _fittedTo; // the stage on the screen, and the view
    std::shared_ptr<Target> _picture, _before;      // before: the camera's target until now
};

} // namespace Quillmere
