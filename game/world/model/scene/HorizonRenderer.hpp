#pragma once

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {

/// How the old game's painted hills scroll: four panels make a ring. Panel sizes are in pixels of 1600 x 1200.
namespace HorizonPanorama {

/// How much of the ring is seen at once, from 0 to 1.
double VisibleRingFraction(int panelWidth);
/// Where on the ring the view's left edge lies, from 0 to 1. For `yaw`, 65536 is a full turn.
double LeftEdgeRingFraction(std::uint16_t yaw, int panelWidth);
/// The hills' height divided by the view's width.
double HeightToWidth(int panelHeight);
std::uint16_t YawFromClockwiseDegrees(double degrees);

} // namespace HorizonPanorama

/// Draws the hills at the horizon, wherever the camera looks.
class HorizonRenderer final : public Component {
public:
    Handle<WorldCamera> Viewer;

    /// Takes the four pictures, and cuts or draws out the others to the size of the first. Throws InvalidData when
    /// there are fewer.
    void Initialize(std::span<const TexturePtr> panels);
    Rgba PanelSkyColor = Black;

    void LateUpdate() override;

private:
    std::shared_ptr<Material> _material;
    int _panelWidth = 0, _panelHeight = 0;
};

} // namespace Quillmere
