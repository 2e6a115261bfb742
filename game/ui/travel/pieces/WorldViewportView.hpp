#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/Element.hpp"
#include "game/world/play/IWorldViewport.hpp"

namespace Quillmere {

class WorldCamera;

/// Shows on a screen what a camera sees: where the world is seen, or in another rectangle of the stage. Of several
/// views that share a camera the latest has it, and gives it back when it goes.
class WorldViewportView {
public:
    WorldViewportView(std::shared_ptr<const IWorldViewport> viewport, Handle<WorldCamera> camera,
                      const Ui::ElementPtr& documentRoot, std::optional<Rect> place = {});
    WorldViewportView(const WorldViewportView&) = delete;
    ~WorldViewportView();

    const Ui::ElementPtr& Element() const { return _element; }

private:
    void Place(const Rect& canonical);
    /// At once, and once a frame: the picture covers whole pixels of the screen, and has as many.
    void Fit();

    /// In pixels.
    Rect Wanted(const Rect& stage) const;

    const std::shared_ptr<const IWorldViewport> _viewport;
    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _stage;
    const std::optional<Rect> _place; // canonical
    const Ui::ElementPtr _element;
    std::optional<std::pair<Rect, Rect>> _fittedTo; // the stage on the screen, and the view
    std::shared_ptr<Target> _picture, _before;      // before: whose camera this was
};

} // namespace Quillmere
