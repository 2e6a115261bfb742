/*
 * Turns the blank button's sprite into a tiled stone background for captions. Lay builds the plate
 * on its first success and keeps it, so later elements share one texture and size. Cut does the
 * pixel work and touches no state.
 */
#include "game/ui/framework/templates/StonePlate.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/PixelsOf.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

namespace {
constexpr int BlankButton = 50;
constexpr float EdgeX = 2 * AspectCorrection::VgaScaleX, EdgeY = 2 * AspectCorrection::VgaScaleY;
constexpr float Contrast = 0.55f, Light = 0.64f;
constexpr float Brightest = 104; // keeps letters readable, whatever stone the player's copy has
} // namespace

Image StonePlate::Cut(const Image& button, int edgeX, int edgeY)
{
    const int width = button.width - 2 * edgeX, height = button.height - 2 * edgeY;
    // Edges that use up the whole button leave nothing to tile. Lay takes the empty image as a
    // failure.
    if (width <= 0 || height <= 0)
        return {};
    const auto at = [&](int x, int y) { return button.pixels[(edgeY + y) * button.width + edgeX + x]; };

    Vec3 mean;
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++)
            mean = mean + Vec3{float(at(x, y).r), float(at(x, y).g), float(at(x, y).b)};
    }
    mean = mean / static_cast<float>(width * height);
    const float brightness = 0.3f * mean.x + 0.59f * mean.y + 0.11f * mean.z;
    // Stone brighter than 162.5 gets less than Light: at 200 the factor is 104 / 200 = 0.52. The
    // floor of 1 avoids a division by zero on black stone.
    const float light = std::min(Light, Brightest / std::max(brightness, 1.f));
    // Pulls a value towards its channel's mean, then darkens it: with light 0.64 and mean 100, 140
    // becomes 0.64 * (100 + 0.55 * 40) = 78.
    const auto calm = [light](std::uint8_t value, float mean) {
        return static_cast<std::uint8_t>(
            std::clamp(RoundEven<int>(light * (mean + Contrast * (value - mean))), 0, 255));
    };

    Image plate{2 * width, 2 * height, {}};
    for (int y = 0; y < plate.height; y++) {
        for (int x = 0; x < plate.width; x++) {
            // Past the middle the index runs back: a width of 3 is read as 0 1 2 2 1 0, so
            // neighbouring tiles meet on equal pixels.
            const Pixel stone = at(std::min(x, plate.width - 1 - x), std::min(y, plate.height - 1 - y));
            plate.pixels.push_back({calm(stone.r, mean.x), calm(stone.g, mean.y), calm(stone.b, mean.z), 255});
        }
    }
    return plate;
}

void StonePlate::Lay(const Ui::ElementPtr& element)
{
    // After a failure _plate stays null, and the next call tries again.
    if (!_plate) {
        const auto button = _resources->Load<const Sprite>(UiElement::IconKeyForCombined(BlankButton));
        if (!button)
            return; // the style sheet's colour stays
        const Vec2 pixel = button->texture->Kind().pixelSize * (SpriteDisplay::PixelsPerUnit / button->pixelsPerUnit);
        Image plate = Cut(PixelsOf(*button), RoundEven<int>(EdgeX / pixel.x), RoundEven<int>(EdgeY / pixel.y));
        if (plate.pixels.empty())
            return;
        _size = Vec2{static_cast<float>(plate.width), static_cast<float>(plate.height)} * pixel;
        _plate = std::make_shared<Texture>("plate", std::move(plate), TextureKind{.tiling = Tiling::Repeat});
    }
    element->Style()
        .BackgroundImage(_plate)
        .BackgroundSize(Ui::Px(_size.x), Ui::Px(_size.y))
        .BackgroundRepeat(Ui::BackgroundRepeat::Repeat);
}

} // namespace Quillmere
