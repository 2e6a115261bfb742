#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

class IWindow;

namespace Ui {
class Panel;
}

/// Shows what a camera sees, in the whole window or the right part of it.
class CameraView {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IWindow> Window;
        float Left = 0; // the share of the window that stays free at the left
    };
    CameraView(Needs needs, Handle<WorldCamera> camera);
    CameraView(const CameraView&) = delete;
    ~CameraView();

    WorldCamera& Camera() const { return *_camera; }
    /// To be called in each frame: the window's size may have changed.
    void Fit();
    /// Where a pixel of the window lies in the view, from 0 to 1, from the bottom left. None outside the view.
    std::optional<Vec2> PlaceOf(Vec2 pointer) const;

private:
    int LeftPixels() const;

    const Needs _needs;
    const Handle<WorldCamera> _camera;
    const Ui::ElementPtr _view;
};

} // namespace Quillmere
