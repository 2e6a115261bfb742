/*
 * Draws images from the picture slots: plain or stretched, in four orientations, or turned by an
 * angle. Each handler looks its image up with FindImage and draws nothing if there is none. The
 * sized commands get their stretch from StretchOf; a turned image is first rebuilt pixel by pixel
 * in RotatedDraw and then drawn like the others.
 */
#include "engine/base/Numbers.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/drawing/Drawing.hpp"
#include "game/cutscenes/commands/AnimationCommandMap.hpp"
#include "game/cutscenes/commands/RotatedDraw.hpp"
#include "game/cutscenes/state/CutsceneState.hpp"

namespace Quillmere {

namespace {
using namespace FrameCommands;

/// Null for a missing image. That is logged, unless the number lies beyond the end of the set, as in some old scenes.
std::shared_ptr<const IndexedTexture> FindImage(const DrawImageBase& command, CutsceneState& state)
{
    const int slot = command.ImageSlot, number = command.ImageNumber;
    auto image = state.Pictures.Find(slot, number);
    // LocateFault comes last, since asking it marks the command as faulty and logs its place.
    if (!image && !state.Pictures.IsPastTheEnd(slot, number) && state.LocateFault())
        Logger("DrawImageExtensions").LogWarning("Image not found in slot {Slot} with number {Number}", slot, number);
    return image;
}

/// How much an image is to be stretched to become as large as the command says.
Vec2 StretchOf(const DrawSizedImageBase& command, const IndexedTexture& image)
{
    // A command that asks for a width of 40 shrinks an image 80 wide by 0.5. The two directions
    // are independent, so the proportions may change.
    return {static_cast<float>(command.Width) / image.CanonicalWidth(),
            static_cast<float>(command.Height) / image.CanonicalHeight()};
}

template <class Plain, class Sized>
void AddOrientation(AnimationCommandMap& map, Orientation orientation)
{
    // The orientation is captured by copy, as the handler is used after this function has
    // returned.
    map.On<Plain>([=](const DrawImageBase& c, CutsceneState& state) {
        if (const auto image = FindImage(c, state))
            Drawing::DrawImage(*image, c.X, c.Y, orientation, {1, 1}, state);
    });
    map.On<Sized>([=](const DrawSizedImageBase& c, CutsceneState& state) {
        if (const auto image = FindImage(c, state))
            Drawing::DrawImage(*image, c.X, c.Y, orientation, StretchOf(c, *image), state);
    });
}

void DrawRotated(const DrawImageRotated& command, CutsceneState& state)
{
    const auto image = FindImage(command, state);
    if (!image)
        return;
    const IndexedTexture turned = image->WithTexture(std::make_shared<Texture>(
        image->Texture->Name(),
        RotatedDraw::Turn(image->Texture->Pixels(), {image->Width, image->Height}, command.AngleDegrees),
        image->Texture->Kind()));
    // The stretch is worked out from the image before turning, so the command's size is that of
    // the unturned image. X and Y name the centre: with an X of 200, a turned width of 100 and a
    // stretch of 0.5, the left edge is at 200 - 25 = 175.
    const Vec2 stretch = StretchOf(command, *image);
    Drawing::DrawImage(turned, command.X - RoundAway(turned.CanonicalWidth() * 0.5f * stretch.x),
                       command.Y - RoundAway(turned.CanonicalHeight() * 0.5f * stretch.y), Orientation::Normal, stretch,
                       state);
}
} // namespace

void AddImages(AnimationCommandMap& map)
{
    AddOrientation<DrawImage, DrawImageScaled>(map, Orientation::Normal);
    AddOrientation<DrawImageFlippedHorizontally, DrawImageFlippedHorizontallyScaled>(map,
                                                                                     Orientation::FlippedHorizontally);
    AddOrientation<DrawImageFlippedVertically, DrawImageFlippedVerticallyScaled>(map, Orientation::FlippedVertically);
    AddOrientation<DrawImageRotated180, DrawImageRotated180Scaled>(map, Orientation::Rotated180);
    map.On<DrawImageRotated>(DrawRotated);
}

} // namespace Quillmere
