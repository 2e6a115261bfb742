#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/Element.hpp"
#include "game/world/play/IWorldViewport.hpp"

namespace Quillmere {

class WorldCamera;

/// Shows on a screen what a camera sees: in the old screen's window, or in another rectangle of the stage. Of several
/// views that share a camera the latest has it, and gives it back when it goes.
class WorldViewportView {
public:
    WorldViewportView(const IWorldViewport& viewport, Handle<WorldCamera> camera, const Ui::ElementPtr& documentRoot,
                      std::optional<Rect> place = {});
    WorldViewportView(const WorldViewportView&) = delete;
    ~WorldViewportView();

    const Ui::ElementPtr& Element() const { return _element; }

private:
    void Place(const Rect& canonical);
    /// Once a frame: the picture covers whole pixels of the screen, and has as many.
    void Fit();

    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _stage;
    const Rect _place; // canonical
    const Ui::ElementPtr _element;
    std::optional<Rect> _fittedTo;             // the stage on the screen
    std::shared_ptr<Target> _picture, _before; // before: whose camera this was
};

} // namespace Quillmere
