/*
 * Draws the painted hills on one upright quad that follows the camera, and scrolls a ring-shaped
 * texture across it as the camera turns. Initialize joins the panels side by side into that ring
 * and fills its sky with one key colour. LateUpdate then fits the quad to the view and chooses
 * which window of the ring it shows, using the HorizonPanorama functions. Until Initialize has run
 * and Viewer is set, LateUpdate does nothing.
 */
#include "game/world/model/scene/HorizonRenderer.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/world/model/scene/WorldShaders.hpp"

#include <numbers>

namespace Quillmere {

namespace {
constexpr int PanelCount = 4;
constexpr int ViewWidth = 294, ViewLeft = 13; // the old game's view, in old pixels
constexpr int PixelsAcross = 5;               // canonical width of an old pixel
constexpr float SkyHeight = 34;               // the upper part of the pictures is sky
constexpr float Distance = 400;

// The ring's width in old pixels: a panel 1280 wide gives 256, so the ring is 1024. At least 1 per
// panel keeps the callers from dividing by zero.
int RingWidth(int panelWidth)
{
    return PanelCount * std::max(1, panelWidth / PixelsAcross);
}

std::shared_ptr<Mesh> Quad()
{
    auto quad = std::make_shared<Mesh>();
    quad->name = "HorizonQuad";
    constexpr float foot = -20; // reaches far below the view, for a camera that has risen
    quad->vertices = {{.place = {-0.5f, foot, Distance}, .uv0 = {0, foot}},
                      {.place = {0.5f, foot, Distance}, .uv0 = {1, foot}},
                      {.place = {0.5f, 1, Distance}, .uv0 = {1, 1}},
                      {.place = {-0.5f, 1, Distance}, .uv0 = {0, 1}}};
    quad->indices = {0, 2, 1, 0, 3, 2};
    quad->parts = {{0, 6}};
    quad->MeasureBounds();
    return quad;
}
} // namespace

// For panels 1280 wide this is 294 / 1024, about 0.29 of the ring.
double HorizonPanorama::VisibleRingFraction(int panelWidth)
{
    return static_cast<double>(ViewWidth) / RingWidth(panelWidth);
}

// The shift turns 65536 steps per turn into 1024. With panels 1280 wide, yaw 0 gives (768 + 13) /
// 1024, about 0.76, and a quarter turn, 16384, gives (781 - 256) / 1024, about 0.51. Yaw 65535
// gives 781 - 1023 = -242, which FloorMod brings back into the ring as 782, right beside the place
// for yaw 0.
double HorizonPanorama::LeftEdgeRingFraction(std::uint16_t yaw, int panelWidth)
{
    const int ring = RingWidth(panelWidth), turned = yaw >> 6 & 1023;
    return static_cast<double>(FloorMod(ring * 3 / PanelCount + ViewLeft - turned % ring, ring)) / ring;
}

// The view is 294 * 5 = 1470 canonical pixels wide, so a panel 147 high gives 0.1.
double HorizonPanorama::HeightToWidth(int panelHeight)
{
    return static_cast<double>(panelHeight) / (ViewWidth * PixelsAcross);
}

// Yaw grows against the clock, hence the minus: 90 degrees clockwise gives -16384, which wraps to
// 49152.
std::uint16_t HorizonPanorama::YawFromClockwiseDegrees(double degrees)
{
    return Wrap<std::uint16_t>(RoundEven(degrees / -360 * 65536));
}

void HorizonRenderer::Initialize(std::span<const TexturePtr> panels)
{
    if (panels.size() < PanelCount)
        throw Errors::InvalidData(fmt::format("Hills are {} pictures; there are {}.", PanelCount, panels.size()));
    const Image& first = panels[0]->Pixels();
    const int width = first.width, height = first.height;
    Image ring{PanelCount * width, height, {}};
    ring.pixels.resize(static_cast<std::size_t>(ring.width) * static_cast<std::size_t>(height));
    for (int i = 0; i < PanelCount; i++) {
        const Image& panel = panels[i]->Pixels();
        for (int y = 0; y < height; y++) {
            // Where a panel is smaller than the first, std::min repeats its last column or row
            // instead of reading past its end.
            for (int x = 0; x < width; x++)
                ring.pixels[y * ring.width + i * width + x] =
                    panel.pixels[std::min(y, panel.height - 1) * panel.width + std::min(x, panel.width - 1)];
        }
    }
    // The rows run from the bottom up, so the last row is the top of the sky. Its leftmost pixel
    // becomes the key.
    const Pixel key = ring.pixels[static_cast<std::size_t>(height - 1) * static_cast<std::size_t>(ring.width)];
    const TextureKind kind{.tiling = Tiling::Repeat, .pixelSize = panels[0]->Kind().pixelSize};
    // Paints the whole sky part in the key colour, so that it matches _SkyKey exactly. With a
    // pixelSize.y of 0.5 that is 34 / 0.5 = 68 rows; the limit to height keeps the start inside
    // the buffer for low pictures.
    std::fill(ring.pixels.end() - std::min(Ceiling(SkyHeight / kind.pixelSize.y), height) * ring.width,
              ring.pixels.end(), key);

    const Vec4 keyColor{static_cast<float>(key.r) / 255, static_cast<float>(key.g) / 255,
                        static_cast<float>(key.b) / 255, 1};
    PanelSkyColor = {keyColor.x, keyColor.y, keyColor.z, 1};
    // HorizonPanorama wants canonical sizes, so these come from the texture and not from the
    // image's own pixel counts.
    _panelWidth = panels[0]->Width();
    _panelHeight = panels[0]->Height();
    _material = WorldShaders::Create(WorldShaders::Surface::Horizon);
    _material->Set(Name("_MainTex"), std::make_shared<Texture>("horizon", std::move(ring), kind));
    _material->Set(Name("_SkyKey"), keyColor);
    auto& shown = Object().Add<MeshRenderer>();
    shown.mesh = Quad();
    shown.materials = {_material};
    shown.castsShadow = false;
}

void HorizonRenderer::LateUpdate()
{
    if (!_material || !Viewer)
        return;
    const Camera lens = Viewer->Lens();
    const Vec3 forward = lens.Forward();
    // Only the heading counts: 0 along +z, 90 along +x. Pitch is left out, so the quad stays
    // upright when the camera looks up or down.
    const double degrees = std::atan2(forward.x, forward.z) * 180 / std::numbers::pi;
    Object().SetWorldPosition(lens.position);
    Object().SetWorldRotation(Quaternion::FromDegrees({0, static_cast<float>(degrees), 0}));
    // The width of the view at Distance. Dividing by 360 and not 180 gives half the angle: for 60
    // degrees, tan(30°) * 2 * 400 is about 462 high, and an aspect of 4:3 makes that about 616
    // wide.
    const float width = lens.aspect * std::tan(lens.fieldOfView / 360 * std::numbers::pi_v<float>) * 2 * Distance;
    Object().SetScale({width, width * static_cast<float>(HorizonPanorama::HeightToWidth(_panelHeight)), 1});
    const auto yaw = HorizonPanorama::YawFromClockwiseDegrees(degrees);
    // The quad's u from 0 to 1 now spans the visible part of the ring, beginning at the left edge.
    // Repeat tiling carries it across the seam when the two add up to more than 1.
    _material->SetArea(Name("_MainTex"), {static_cast<float>(HorizonPanorama::VisibleRingFraction(_panelWidth)), 1},
                       {static_cast<float>(HorizonPanorama::LeftEdgeRingFraction(yaw, _panelWidth)), 0});
}

} // namespace Quillmere
