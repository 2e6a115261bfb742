/*
 * Draws the scenes of one animation command by command and compares them with stored pictures. For
 * each sheet the empty stage is drawn first, then the frames of the listed scenes; what equals the
 * stage is blackened, and the rest is laid out in one large image for the comparison.
 */
#include "tests/support/Pictures.hpp"
#include "engine/graphics/Canvas.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SceneFrames.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr int Width = 640, Height = 480, Columns = 4;

/// Where it is the same as the empty stage a picture is left black, so that only what a command does is compared.
Image Changed(Image picture, const Image& stage)
{
    for (std::size_t i = 0; i < picture.pixels.size(); i++)
        if (picture.pixels[i] == stage.pixels[i])
            picture.pixels[i] = {0, 0, 0, 255};
    return picture;
}

/// Side by side, a few in each row.
Image Sheet(const std::vector<Image>& pictures)
{
    // Rounds up, so that a last row that is not full still gets its space: 7 pictures need 2 rows.
    const int rows = (static_cast<int>(pictures.size()) + Columns - 1) / Columns;
    Image sheet{Columns * Width, rows * Height, {}};
    sheet.pixels.resize(static_cast<std::size_t>(sheet.width) * static_cast<std::size_t>(sheet.height));
    for (int i = 0; i < std::ssize(pictures); i++) {
        // Images begin with their lowest line, so the first row of pictures goes to the end of the
        // sheet. Of 7 pictures, number 5 gets bottom (2 - 1 - 1) * 480 = 0 and left 1 * 640.
        const int bottom = (rows - 1 - i / Columns) * Height, left = i % Columns * Width;
        for (int row = 0; row < Height; row++)
            std::copy_n(pictures[i].pixels.begin() + row * Width, Width,
                        sheet.pixels.begin() + (bottom + row) * sheet.width + left);
    }
    return sheet;
}
} // namespace

/// The scenes of G_MISC show each command that no story needs.
TEST(CutscenePictures, EachCommandDrawsAsItShould)
{
    HeadlessGame game({}, Width, Height);
    const auto animation = game.services.Get<IResourceProviderService>().Load<const AnimationResource>("G_MISC.TTM");
    const struct {
        const char* picture;
        std::vector<int> scenes;
    } sheets[] = {
        {"scene-images", {10, 11, 12, 13, 14, 15, 16}},
        {"scene-areas", {20, 21, 22, 23, 24, 25, 26, 27}},
        {"scene-changes", {30, 31, 32, 33, 34, 35, 36, 37, 44}},
        {"scene-words", {50, 51}},
    };
    for (const auto& sheet : sheets) {
        SceneFrames scene(game.services, animation, Width, Height);
        const auto draw = [&](std::size_t frame) {
            game.Finish(scene.Frames->DrawAsync(frame, [] { return Task<>(); }));
            return scene.View->Canvas()->Read();
        };
        // Scene 1 sets up the stage the others play on, so it has to be drawn before them.
        const Image stage = draw(scene.Frames->FirstOf(1).value());
        scene.Frames->Next();
        std::vector<Image> pictures;
        for (const int number : sheet.scenes) {
            int drawn = 0;
            for (auto frame = scene.Frames->FirstOf(number); frame; frame = scene.Frames->Next()) {
                Image picture = draw(*frame);
                // Keeps the first three of every five frames. The others are drawn all the same,
                // since a frame may build on the one before.
                if (drawn++ % 5 < 3) // of long rows not all
                    pictures.push_back(Changed(std::move(picture), stage));
            }
        }
        ExpectPicture(Sheet(pictures), sheet.picture, 0.0003);
    }
}
