/*
 * Composes whole pictures for the sample village, from a view of the scene and from flat pictures.
 * The village is first rendered into its camera's target, which then serves as a texture like the
 * others. OldScreen collects the parts drawn in pens and turns them into one texture, while
 * StoneFrame and LitBench fill targets of their own through materials. Pictures gathers the
 * textures as quads, and the renderer draws them in one frame that is read back as the result.
 * DrawViews therefore has to come before BeginFrame, and ReadScreen last.
 */
#include "sample/village/VillageScreen.hpp"

#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "sample/art/Creatures.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Things.hpp"
#include "sample/village/VillageArt.hpp"

namespace Quillmere::Sample {

namespace {
constexpr int Width = 1600, Height = 1200; // 320 by 200 old pixels, each 5 wide and 6 high
// Places in old pixels. The bench ends at column 307 like the world above it, and Panorama and
// Evening share their columns.
constexpr Area World{13, 11, 294, 101}, Panorama{167, 118, 62, 33}, Evening{167, 154, 62, 33}, Bench{235, 118, 72, 60};

// Old pixels aren't square, so x and y scale differently: Bench at 235,118 with 72 by 60 becomes
// 1175,708 with 360 by 360.
Rect InPixels(const Area& area)
{
    return {static_cast<float>(area.x * 5), static_cast<float>(area.y * 6), static_cast<float>(area.width * 5),
            static_cast<float>(area.height * 6)};
}

/// The screen as the old animations make it: a layer of pens, one of colours above it, and a palette for the pens.
class OldScreen {
public:
    OldScreen() { _palette.Set(Name("_PaletteTex"), PaletteTexture()); }

    // Puts a picture into both layers. Finish lays the colours over the pens, so the picture's
    // rectangle has to be drawn in the colour layer too, there with the cut-out material. Where
    // pictures overlap, the later one wins, so backgrounds go first.
    void Draw(const Picture& picture, int x, int y)
    {
        const TexturePtr pens = InPens(picture);
        const Rect to = InPixels({x, y, picture.width, picture.height});
        Canvas(*_colors).Draw(pens, to, {0, 0, 1, 1}, &_cutOut);
        Canvas(*_pens).Draw(pens, to, {0, 0, 1, 1}, &_pass);
    }

    // Pens need the palette to become colours, whereas the colour layer passes through as it is.
    // It goes on second, since it lies above. Both layers stay as they are, and each call makes a
    // new target.
    TexturePtr Finish() const
    {
        auto finished = std::make_shared<Target>("finished", Width, Height);
        Canvas(*finished).Fill(_pens, _palette);
        Canvas(*finished).Fill(_colors, _pass);
        return finished;
    }

private:
    std::shared_ptr<Target> _pens = std::make_shared<Target>("pens", Width, Height);
    std::shared_ptr<Target> _colors = std::make_shared<Target>("colours", Width, Height);
    Material _palette{FindShader("Custom/CutScenes/IndexedTexture")};
    Material _pass{FindShader("Custom/TextureWithZeroClip")};
    Material _cutOut{FindShader("Custom/CutScenes/CutOut")};
};

Picture Moth()
{
    Picture picture(Evening.width, Evening.height);
    Sky(picture, {0, 0, picture.width, picture.height}, Hour::Night, 6);
    // The foot lies at half the width of 62 and one row below the picture's 33 rows.
    LampMoth({}).DrawOn(picture, {.foot = {31, 34}, .scale = 7.5f, .turn = 20});
    return picture;
}

void DrawPack(OldScreen& screen)
{
    const std::array<Clay, 8> things{Things::Sword(),
                                     Things::Torch(true),
                                     Things::Flask(Pens::Water),
                                     Things::Bread(),
                                     Things::Lantern(Pens::Flame),
                                     Things::Key({Pens::Straw, 0, 0.5f}, 2),
                                     Things::Shield(Pens::Iron, Pens::Red, {Pens::Straw, 0, 0.5f}),
                                     Things::Book(Pens::Plum, {Pens::Straw, 0.1f, 0.5f})};
    // Two rows of four slots. Thing 5 is in column 1 of row 1, so its slot starts at 13 + 38 = 51
    // and 118 + 36 = 154. The last column ends at 163, left of the panorama at 167.
    for (int i = 0; i < 8; i++) {
        const Area slot{13 + i % 4 * 38, 118 + i / 4 * 36, 36, 33};
        Picture picture(slot.width, slot.height);
        Stone(picture, {0, 0, slot.width, slot.height}, Pens::Linen, 0.45, i);
        Bevel(picture, {0, 0, slot.width, slot.height}, Pens::Linen, true);
        // The foot is the middle of the slot of 36 by 33, not its lower edge. A change of the
        // slot's size has to change this point too.
        things[i].DrawOn(picture, {.foot = {18, 16.5f}, .scale = 9.5f, .tilt = 0});
        screen.Draw(picture, slot.x, slot.y);
    }
}

TexturePtr StoneTexture(Ramp ramp, double tone, int seed)
{
    Picture stone(256, 160);
    Stone(stone, {0, 0, stone.width, stone.height}, ramp, tone, seed);
    // The stone isn't drawn to repeat. Mirrored tiling puts each edge against itself, so no seam
    // shows where a material uses it beyond its size.
    return InColor(stone, {.filter = Filter::Smooth, .tiling = Tiling::Mirror});
}

TexturePtr StoneFrame()
{
    // Margin and Band add 54 pixels on each side, so the frame is 1578 by 714 around a world of
    // 1470 by 606. DrawVillageScreen places it with the same 54 and 108 written out: whoever
    // changes these two must change those as well.
    constexpr float Margin = 32, Band = 22;
    const Rect world = InPixels(World);
    const float width = world.width + 2 * (Margin + Band);
    const float height = world.height + 2 * (Margin + Band);
    Material material(FindShader("Quillmere/CastFrame"));
    material.Set(Name("_Size"), Vec4{width, height, 0, 0});
    material.Set(Name("_Outer"), Vec4{Margin, Margin, width - Margin, height - Margin});
    material.Set(Name("_Bar"), Vec4{Band, -1, 0, 0});
    material.Set(Name("_Tile"), Vec4{720, 480, 0, 0});
    material.Set(Name("_Shadow"), Vec4{8, 10, 14, 0.7f});
    auto frame = std::make_shared<Target>("frame", static_cast<int>(width), static_cast<int>(height));
    Canvas(*frame).Fill(StoneTexture(Pens::Moss, 0.55, 12), material);
    return frame;
}

TexturePtr LitBench()
{
    Material material(FindShader("Quillmere/CastBenchLight"));
    std::vector<Vec4> places;
    for (int i = 0; i < 6; i++) {
        // 1.0472 is a sixth of a full turn in radians, so the six lights stand evenly round the
        // middle, turned by 0.4. Places are fractions of the bench, and the circle stays round
        // because the target is square. Light 1, near 0.53,0.76, is the bright one.
        const float angle = static_cast<float>(i) * 1.0472f + 0.4f;
        places.push_back(
            {0.5f + 0.26f * std::cos(angle), 0.5f + 0.26f * std::sin(angle), 0.26f, i == 1 ? 1.1f : 0.45f});
    }
    material.Set(Name("_Tile"), Vec4{0.9f, 1.35f, 0, 0});
    material.Set(Name("_Gain"), 1.25f); // this stone is paler than the game's marble
    material.Set(Name("_Ring"), Vec4{0.5f, 0.5f, 0.30f, 0.33f});
    // The count and both lists have to agree, so the count and the number of colours are taken
    // from `places`.
    material.Set(Name("_LightCount"), static_cast<float>(places.size()));
    material.Set(Name("_LightPos"), places);
    material.Set(Name("_LightColor"), std::vector<Vec4>(places.size(), Vec4{1, 0.147f, 0.04f, 1}));
    auto bench = std::make_shared<Target>("bench", 360, 360);
    Canvas(*bench).Fill(StoneTexture(Pens::Linen, 0.62, 3), material);
    return bench;
}

/// Draws pictures onto the screen, one after the other.
class Pictures {
public:
    void Add(const TexturePtr& texture, const Rect& to, std::optional<Rect> clip = {})
    {
        const Pixel white{255, 255, 255, 255};
        const auto first = static_cast<std::uint32_t>(_vertices.size());
        _vertices.insert(_vertices.end(), {{{to.x, to.y}, {0, 0}, white},
                                           {{to.Right(), to.y}, {1, 0}, white},
                                           {{to.Right(), to.Bottom()}, {1, 1}, white},
                                           {{to.x, to.Bottom()}, {0, 1}, white}});
        // The batch is stored before its indices, because the size of `_indices` at this moment is
        // where they will start. The second picture gets vertices from 4 and a batch at index 6,
        // with the indices 4, 5, 6, 4, 6, 7.
        _batches.push_back({texture.get(), static_cast<std::uint32_t>(_indices.size()), 6, clip});
        _indices.insert(_indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        // A batch has only a raw pointer. This shared one keeps the texture alive until DrawOn,
        // even if the caller passed a temporary such as Finish().
        _kept.push_back(texture);
    }
    void DrawOn(Renderer& renderer) const { renderer.DrawFlat(_vertices, _indices, _batches); }

private:
    std::vector<FlatVertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<FlatBatch> _batches;
    std::vector<TexturePtr> _kept;
};
} // namespace

Image DrawVillageScreen(Hour hour, bool enhanced)
{
    Renderer renderer(Width, Height);
    Scene scene(FrameLoop::Current());
    const Rect world = InPixels(World);
    Village village(scene, hour, enhanced, world.width / world.height);
    // The target has the same proportions as the aspect ratio given to the village, so the view
    // isn't stretched when it is drawn into `world`.
    village.Camera().target = std::make_shared<Target>("view", static_cast<int>(world.width),
                                                       static_cast<int>(world.height), Target::For::World);
    renderer.DrawViews(scene);

    OldScreen screen;
    Picture stone(320, 200);
    Stone(stone, {0, 0, 320, 200}, Pens::Slate, 0.4, 3);
    // Each bevel runs one old pixel outside its window, so the picture laid on the window later
    // doesn't cover it.
    for (const Area& window : {World, Panorama, Evening, Bench})
        Bevel(stone, window.Inside(-1), Pens::Slate, true);
    // The stone fills the whole old screen, so it has to come before the moth and the pack.
    screen.Draw(stone, 0, 0);
    screen.Draw(Moth(), Evening.x, Evening.y);
    DrawPack(screen);

    Pictures pictures;
    // Covers the whole screen and so has to be the first picture; the others lie on its windows.
    pictures.Add(screen.Finish(), {0, 0, Width, Height});
    pictures.Add(village.Camera().target, world);
    if (enhanced)
        pictures.Add(StoneFrame(), {world.x - 54, world.y - 54, world.width + 108, world.height + 108});
    const Rect window = InPixels(Panorama);
    // 1024 old pixels of 5 make the width of 5120. The panorama starts 900 pixels left of its
    // window, and the clip leaves 310 of them, the columns 180 to 241 of the hills.
    pictures.Add(InColor(VillageArt::Hills()), {window.x - 900, window.y, 5120, window.height}, window);
    pictures.Add(LitBench(), InPixels(Bench));
    renderer.BeginFrame();
    pictures.DrawOn(renderer);
    return renderer.ReadScreen();
}

Image DrawVillageFight()
{
    // Only the size of the world's window counts here: the view starts at 0,0 and fills the whole
    // image, without the old screen round it.
    const Rect view = InPixels({0, 0, World.width, World.height});
    Renderer renderer(static_cast<int>(view.width), static_cast<int>(view.height));
    Scene scene(FrameLoop::Current());
    Village village(scene, Hour::Day, false, view.width / view.height);
    // Has to come before DrawViews, which renders the scene as it stands then.
    village.BeginFight();
    village.Camera().target = std::make_shared<Target>("view", renderer.Width(), renderer.Height(), Target::For::World);
    renderer.DrawViews(scene);
    Pictures pictures;
    pictures.Add(village.Camera().target, view);
    renderer.BeginFrame();
    pictures.DrawOn(renderer);
    return renderer.ReadScreen();
}

} // namespace Quillmere::Sample
