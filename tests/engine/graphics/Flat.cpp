/*
 * Draws flat boxes with a Renderer and reads the screen or a Target back to compare bytes. DrawBox
 * turns a rectangle into four corners and one batch; a picture on the screen starts with
 * BeginFrame, and ReadScreen gives rows from the bottom up although places count from the top. A
 * Texture keeps its pixels in memory and can be sent to the GPU again, whereas the contents of a
 * Target are lost with the GPU. Several cases take the GPU or the window's context away, or let
 * drawing fail, and expect the next frame to recover.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/gpu/Gpu.hpp"
#include "engine/platform/Window.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr Pixel White8{255, 255, 255, 255};
constexpr Pixel Red{255, 0, 0, 255};
constexpr Pixel Green{0, 255, 0, 255};
constexpr Pixel Black8{0, 0, 0, 255};

/// Draws one rectangle in pixels from the top left.
void DrawBox(Renderer& renderer, const Rect& box, FlatBatch batch, Pixel color = White8, Target* to = nullptr)
{
    // Two triangles share these corners; the texture's (0, 0) goes to the top left of the box.
    const FlatVertex corners[] = {{{box.x, box.y}, {0, 0}, color},
                                  {{box.Right(), box.y}, {1, 0}, color},
                                  {{box.Right(), box.Bottom()}, {1, 1}, color},
                                  {{box.x, box.Bottom()}, {0, 1}, color}};
    const std::uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    // Callers set texture, clip and the like; the count is filled in here, in a copy of their
    // batch. Without a target the box goes to the screen.
    batch.count = 6;
    renderer.DrawFlat(corners, indices, std::span(&batch, 1), to);
}
} // namespace

TEST(Flat, PlacesCountFromTheTopAndPicturesStandUpright)
{
    Renderer renderer(3, 3);
    renderer.BeginFrame();
    const Texture texture("two", {1, 2, {Red, Green}}); // green above red
    DrawBox(renderer, {0, 0, 1, 2}, {.texture = &texture});
    DrawBox(renderer, {0, 0, 3, 3}, {.clip = Rect{1, 0, 2, 1}});
    // Green lies in the top row and so near the end of the list. The clip lets the white box
    // through in that row at x = 1 and 2.
    EXPECT_EQ(renderer.ReadScreen().pixels,
              (std::vector<Pixel>{Black8, Black8, Black8, Red, Black8, Black8, Green, White8, White8}));
}

TEST(Flat, BytesAreBlendedAsTheyAre)
{
    Renderer renderer(1, 1);
    renderer.BeginFrame();
    DrawBox(renderer, {0, 0, 1, 1}, {}, {100, 200, 50, 255});
    DrawBox(renderer, {0, 0, 1, 1}, {}, {200, 0, 50, 51});
    // An alpha of 51 is a fifth: 200 / 5 + 100 * 4 / 5 = 120, and 200 * 4 / 5 = 160. Mixing in
    // linear light would give other bytes.
    EXPECT_EQ(renderer.ReadScreen().pixels[0], (Pixel{120, 160, 50, 255}));
}

TEST(Flat, APanelDrawnIntoATargetLooksAsIfDrawnOnTheScreen)
{
    Renderer renderer(1, 1);
    Target target("panel", 1, 1);
    const Pixel halfRed{255, 0, 0, 128};
    EXPECT_FALSE(target.HasContents());
    DrawBox(renderer, {0, 0, 1, 1}, {}, halfRed, &target);
    EXPECT_TRUE(target.HasContents());

    renderer.BeginFrame();
    DrawBox(renderer, {0, 0, 1, 1}, {}, Green);
    // The target holds red already multiplied by its alpha. Without premultiplied it would be
    // multiplied a second time and add about 64 instead of 128.
    DrawBox(renderer, {0, 0, 1, 1}, {.texture = &target, .premultiplied = true});
    const auto shown = renderer.ReadScreen().pixels;
    renderer.BeginFrame();
    DrawBox(renderer, {0, 0, 1, 1}, {}, Green);
    DrawBox(renderer, {0, 0, 1, 1}, {}, halfRed);
    EXPECT_EQ(shown, renderer.ReadScreen().pixels);
}

TEST(Flat, AnEditSendsItsPartAgain)
{
    Renderer renderer(3, 2);
    const auto texture = std::make_shared<Texture>("edited", Image{3, 2, std::vector<Pixel>(6, Red)});
    renderer.BeginFrame();
    // Puts the unedited picture on the GPU first, so that the edits below have something outdated
    // to replace.
    DrawBox(renderer, {0, 0, 3, 2}, {.texture = texture.get()});
    // The rectangle names the part that changes, but the index counts through the whole picture: 1
    // * 3 + 1 = 4.
    texture->Edit(Rect{1, 1, 1, 1})[4] = Green;
    // A second edit before the next draw must not make the first one forgotten.
    texture->Edit(Rect{2, 0, 1, 1})[2] = White8;
    DrawBox(renderer, {0, 0, 3, 2}, {.texture = texture.get()});
    EXPECT_EQ(renderer.ReadScreen().pixels, texture->Pixels().pixels);
    EXPECT_EQ(renderer.ReadScreen(Rect{1, 1, 1, 1}).pixels, std::vector<Pixel>{Green});
}

TEST(Flat, TexturesComeBackAfterTheGpuWasTakenAway)
{
    const Texture kept("kept", {1, 1, {Green}});
    Target target("target", 1, 1);
    // A Target has no pixels in memory to hand out; Read fetches what was drawn.
    EXPECT_THROW(target.Pixels(), Errors::InvalidOperation);
    for (const bool lost : {false, true}) {
        SCOPED_TRACE(lost);
        Renderer renderer(1, 1);
        renderer.BeginFrame();
        // The first round drew into the target, but by the second its contents are gone, while the
        // texture kept its own pixels.
        EXPECT_FALSE(target.HasContents());
        DrawBox(renderer, {0, 0, 1, 1}, {.texture = &kept});
        EXPECT_EQ(renderer.ReadScreen().pixels[0], Green);
        DrawBox(renderer, {0, 0, 1, 1}, {.texture = &kept}, White8, &target);
        EXPECT_EQ(target.Read().pixels[0], Green);
        // Runs while the renderer still exists, so the renderer's destructor has to cope with a
        // process already reset.
        ResetProcess();
    }
}

TEST(Flat, TheWindowIsDrawnAgainAfterItsContextWasLost)
{
    // SDL reads this when its video part starts, so it has to be set before the window is made; no
    // display is needed then.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const Window window("Quillmere", 32, 20);
    Renderer renderer(window.Handle());
    const auto shown = [&] {
        renderer.BeginFrame();
        DrawBox(renderer, {0, 0, 32, 20}, {}, Red);
        return renderer.ReadScreen().pixels.back();
    };
    EXPECT_EQ(shown(), Red);
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext()); // as when the system takes it
    EXPECT_EQ(shown(), Red);

    Gpu::Close(); // as when no new one could be had at first, and somebody else needed one
    // Asked for without naming the window, so the next frame has to make the window current again,
    // which the last check confirms.
    Gpu::Current();
    EXPECT_EQ(shown(), Red);
    EXPECT_EQ(SDL_GL_GetCurrentWindow(), window.Handle());
}

TEST(Flat, APictureThatCouldNotBeDrawnIsStillNew)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const Window window("Quillmere", 32, 20);
    Renderer renderer(window.Handle());
    const Scene scene(FrameLoop::Current());
    const auto isNew = [&] { return renderer.HasChanged(scene, 1); };
    EXPECT_TRUE(isNew());
    // The exception leaves Frame before the picture is done, so the scene must not be noted as
    // shown.
    EXPECT_THROW(renderer.Frame([] { throw Errors::NotSupported("The display still sleeps."); }, true),
                 Errors::NotSupported);
    EXPECT_TRUE(isNew());
    renderer.Frame([] {}, true);
    EXPECT_FALSE(isNew());
}

TEST(Flat, ATargetThatWasNeverDrawnIsClear)
{
    Renderer renderer(2, 1);
    const Target view("view", 2, 1, Target::For::World);
    renderer.BeginFrame();
    // A target without contents leaves the black ground as it was.
    DrawBox(renderer, {0, 0, 1, 1}, {.texture = &view});
    DrawBox(renderer, {1, 0, 1, 1}, {}, Red); // lands on the screen all the same
    EXPECT_EQ(renderer.ReadScreen().pixels, (std::vector<Pixel>{Black8, Red}));
}

TEST(Flat, TheGrabbedScreenOutlivesTheFrame)
{
    Renderer renderer(2, 1);
    renderer.BeginFrame();
    DrawBox(renderer, {0, 0, 1, 1}, {}, Red);
    // The grab has to be a copy, since BeginFrame below clears the screen it came from.
    const TexturePtr grabbed = renderer.GrabScreen();
    renderer.BeginFrame();
    DrawBox(renderer, {0, 0, 2, 1}, {.texture = grabbed.get()});
    EXPECT_EQ(renderer.ReadScreen().pixels, (std::vector<Pixel>{Red, Black8}));
}

TEST(Flat, ClearPixelsLeaveNoEdgesInSmallerLevels)
{
    Renderer renderer(2, 2);
    renderer.BeginFrame();
    // About a third of the pixels become clear black. Averaging colours without regard to alpha
    // would darken the smaller levels, and the leaves would show grey on the white ground.
    std::vector<Pixel> pixels(64, White8);
    for (std::size_t i = 0; i < pixels.size(); i += 3)
        pixels[i] = {}; // clear, and black if one looked
    const Texture texture("leaves", {8, 8, pixels}, {.filter = Filter::Mipmaps});
    DrawBox(renderer, {0, 0, 2, 2}, {});
    // Eight pixels shrink to two, so the smaller levels are what gets drawn.
    DrawBox(renderer, {0, 0, 2, 2}, {.texture = &texture});
    EXPECT_EQ(renderer.ReadScreen().pixels, std::vector<Pixel>(4, White8));
}
