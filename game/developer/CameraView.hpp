#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class IWindow;

namespace Ui {
class Panel;
}

/// What a camera sees, over the window or the right part of it.
class CameraView {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IWindow> Window;
        float Left = 0; // the share of the window that something else has
    };
    CameraView(Needs needs, Handle<WorldCamera> camera);
    CameraView(const CameraView&) = delete;
    ~CameraView();

    WorldCamera& Camera() const { return *_camera; }
    /// In each frame: the window may have another size.
    void Fit();
    /// Where the pointer is in it, as `Camera::ThroughView` counts. None when it is elsewhere.
    std::optional<Vec2> PlaceOf(Vec2 pointer) const;

private:
    int LeftPixels() const;

    const Needs _needs;
    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _view;
};

} // namespace Quillmere
