/*
 * Draws a frame in two kinds of pass, views of the world and flat triangles, and decides when
 * earlier pictures can stay. Frame stores a callback and runs it through DrawFrame, at once for a
 * new frame, else when GrabScreen or ReadScreen asks for the picture. HasChanged compares a hash
 * of the scene with the last one and sets the flag by which DrawViews keeps its targets. It has to
 * run before Frame, which clears that flag at its end. Without a window, `_screen` stands in for
 * it; with one, `_screen` is null.
 */
#include "engine/graphics/Renderer.hpp"

#include "engine/base/Errors.hpp"
#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/Changes.hpp"
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Sun.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/graphics/gpu/Ribbons.hpp"
#include "engine/graphics/gpu/WorldPainter.hpp"

namespace Quillmere {

namespace {
/// Measures the time until it is destroyed.
class Stopwatch {
public:
    // Adds to the number instead of setting it, so that several calls of DrawView and DrawFlat sum
    // up within one frame.
    explicit Stopwatch(double& milliseconds) : _milliseconds(milliseconds) {}
    Stopwatch(const Stopwatch&) = delete;
    ~Stopwatch() { _milliseconds += std::chrono::duration<double, std::milli>(Clock::now() - _start).count(); }

private:
    using Clock = std::chrono::steady_clock;

    double& _milliseconds;
    Clock::time_point _start = Clock::now();
};

/// Adds values to a hash. Their types must have no gaps between members.
template <class... T>
void Note(std::size_t& all, const T&... values)
{
    // Hashes the raw bytes: bytes of padding could differ between equal values and make an
    // unchanged scene look changed.
    const auto hash = [](const auto& value) {
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(&value), sizeof value});
    };
    ((all = all * 31 + hash(values)), ...);
}

/// Whether a texture covers the screen pixel by pixel: then none of its pixels' edges lies inside one of the screen's.
bool IsPixelByPixel(const Texture& texture, std::span<const FlatVertex> vertices,
                    std::span<const std::uint32_t> indices)
{
    // Takes each vertex back to where the texture's corner would lie if one texel covered one
    // pixel. With a width of 64, x = 10 at u = 0 and x = 74 at u = 1 both give 10. At double size
    // the second is x = 138 and gives 74, so the test fails. There must be at least one index.
    constexpr float hair = 0.01f; // rounding errors, in pixels
    const Vec2 size{static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
    const auto corner = [&](std::uint32_t index) { return vertices[index].place - vertices[index].uv * size; };
    const Vec2 first = corner(indices[0]);
    // The corner must also lie on a whole pixel: a texture placed at 10.5 has the right scale, but
    // rounds to 11 and misses by half a pixel.
    const Vec2 pixel{std::round(first.x), std::round(first.y)};
    return std::ranges::all_of(indices, [&](std::uint32_t index) { return Length(corner(index) - pixel) < hair; });
}

/// Only what needs it pays for hard pixels, whose edges stay sharp at any size, and for light that becomes bytes.
const Shader& FlatShaderFor(const Texture* texture, std::span<const FlatVertex> vertices,
                            std::span<const std::uint32_t> indices)
{
    // Each name is looked up once. The pointers stay valid, since the list behind AllShaders
    // doesn't change after it is built.
    static const Shader* const plain = FindShader("Engine/Flat");
    static const Shader* const hard = FindShader("Engine/HardFlat");
    static const Shader* const light = FindShader("Engine/LightFlat");
    static const Shader* const hardLight = FindShader("Engine/HardLightFlat");
    const auto* target = dynamic_cast<const Target*>(texture);
    const bool isView = target && target->Use() == Target::For::World;
    const bool isHard = texture && texture->Kind().filter == Filter::Point;
    // Only a view with the point filter pays for the test of its corners; drawn one to one, it
    // looks the same with the cheaper shader.
    if (isView)
        return isHard && !IsPixelByPixel(*texture, vertices, indices) ? *hardLight : *light;
    return isHard ? *hard : *plain;
}

void NoteMaterial(std::size_t& all, const Material* material)
{
    if (material)
        Note(all, material->Id(), material->queue, material->GetShader());
    else
        Note(all, 0); // a hidden part: the frames of a door may differ in nothing else
}
} // namespace

Renderer::Renderer(SDL_Window* window) : _window(window)
{
    Gpu::OpenOn(window);
}

Renderer::Renderer(int width, int height)
    : _screen(
          std::make_shared<Target>("screen", width, height, Target::For::Flat, TextureKind{.filter = Filter::Smooth}))
{
}

Renderer::~Renderer()
{
    // Pairs with OpenOn, which only the constructor with a window calls.
    if (_window)
        Gpu::Close();
}

void Renderer::PrepareWindow()
{
    Context::PrepareWindow();
}

bool Renderer::CompileShaders(std::size_t most)
{
    // `_compiled` remembers the place between calls, so each shader gets one turn here. With 10
    // shaders, 8 of them done, a call for 5 takes the last 2. A failure is reported only by the
    // call that met it, and once none are left the result is true.
    bool all = true;
    for (; most > 0 && _compiled < AllShaders().size(); most--)
        all &= Gpu::Current().Use(AllShaders()[_compiled++]) != nullptr;
    return all;
}

int Renderer::Width() const
{
    // Asks for pixels, which can be more than the window's own units on a dense display, and asks
    // anew each time, so that resizing needs no notice.
    int width = 0;
    if (_window)
        SDL_GL_GetDrawableSize(_window, &width, nullptr);
    return _window ? width : _screen->Width();
}

int Renderer::Height() const
{
    int height = 0;
    if (_window)
        SDL_GL_GetDrawableSize(_window, nullptr, &height);
    return _window ? height : _screen->Height();
}

void Renderer::BeginFrame()
{
    // Figures gather from one BeginFrame to the next, so drawing outside the callback counts
    // towards the frame begun last.
    _last = std::exchange(_now, {});
    Gpu::Revive(_window);
    Gpu& gpu = Gpu::Current();
    Gpu::ReportErrors();
    gpu.DrawInto(_screen.get());
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::Frame(std::function<void()> draw, bool isNew)
{
    // Replaces a callback that hasn't run yet. One that isn't new may run much later, so what it
    // refers to must live until it has run or the next call of Frame.
    _frame = std::move(draw);
    _isNew = isNew;
    // One shader a frame spreads the compiling out, even over frames that aren't drawn.
    if (_window)
        CompileShaders(1);
    if (isNew) {
        _changes = ~std::uint64_t{0}; // if drawing fails, the next frame tries again
        DrawFrame();
        _changes = changesOfPictures; // includes changes that the frame itself made
    }
    _keepsViews = false; // a frame that is drawn later gets fresh views
}

bool Renderer::HasChanged(const Scene& scene, std::uint64_t looks)
{
    // Stays 0 when no enabled camera has a target; then nothing in the scene can show, and its
    // objects aren't hashed.
    std::size_t now = 0;
    for (const WorldCamera* camera : WorldCamera::On(scene)) {
        if (camera->enabled && camera->target)
            Note(now, camera->target->Id(), camera->Lens(), camera->background, camera->sees, camera->glow);
    }
    if (now != 0) {
        for (const Sun* sun : Sun::On(scene))
            Note(now, sun->Object().World(), sun->color, sun->intensity, sun->shadow);
        // Layers that no camera sees are hashed too: a change there costs a needless drawing, but
        // never leaves an old picture.
        for (const MeshRenderer* shown : MeshRenderer::On(scene)) {
            if (!shown->shown || !shown->mesh)
                continue;
            const Mesh& mesh = *shown->mesh;
            Note(now, mesh.id, mesh.bounds, shown->Object().World(), shown->Object().layer, shown->paintLayer,
                 shown->flash, shown->seeThrough, shown->castsShadow);
            for (const auto& material : shown->materials)
                NoteMaterial(now, material.get());
        }
        for (const LineRenderer* line : LineRenderer::On(scene)) {
            Note(now, line->Object().World(), line->Object().layer, line->inWorld, line->closed, line->width,
                 line->inPixels, line->color);
            NoteMaterial(now, line->material.get());
            for (const Vec3 point : line->points)
                Note(now, point);
        }
    }
    // The new hash is stored even when the result is false. At first `_changes` matches no
    // ordinary count, so the first call reports a change even for an empty scene.
    _keepsViews = std::exchange(_seen, now) == now && _changes == changesOfPictures;
    // The exchange comes first so that `looks` is stored even when the scene has changed too;
    // otherwise the next call would report the same number again. If only `looks` goes from 4 to
    // 5, this returns true while `_keepsViews` stays true: the frame is drawn, but its views are
    // kept.
    return std::exchange(_looks, looks) != looks || !_keepsViews;
}

void Renderer::DrawFrame()
{
    // Empties `_frame` before the call, so a callback runs once at most, and one that itself calls
    // GrabScreen doesn't start over.
    if (const auto draw = std::exchange(_frame, {})) {
        BeginFrame();
        draw();
    }
}

void Renderer::DrawViews(const Scene& scene)
{
    auto cameras = WorldCamera::On(scene);
    // DrawView throws for a camera without a target, so such cameras are dropped here.
    std::erase_if(cameras, [](const WorldCamera* camera) { return !camera->enabled || !camera->target; });
    const auto hasPicture = [](const WorldCamera* camera) { return camera->target->HasContents(); };
    // One target without contents is enough to draw all the views again.
    if (_keepsViews && std::ranges::all_of(cameras, hasPicture))
        return;
    std::ranges::sort(cameras, {}, &WorldCamera::Order);
    for (const WorldCamera* camera : cameras)
        DrawView(*camera);
}

void Renderer::DrawView(const WorldCamera& camera, Target* instead)
{
    const Target* target = instead ? instead : camera.target.get();
    if (!target || target->Use() != Target::For::World)
        throw Errors::InvalidOperation("A view needs a target for the world.");
    const Stopwatch watch(_now.milliseconds);
    const Scene& scene = camera.Object().In();
    // The mask keeps the shift within 0 to 31. If `sees` is binary 100, layer 2 is seen, and so is
    // layer 34, which shares its bit.
    const auto sees = [&](const Component& shown) { return camera.sees >> (shown.Object().layer & 31) & 1; };
    View view{.camera = camera.Lens(), .background = camera.background, .glow = camera.glow};
    if (const auto suns = Sun::On(scene); !suns.empty()) {
        const Sun& sun = *suns.front();
        // Turned round, the axis along which the light shines points towards the sun; the world
        // matrix may scale it, hence the normalizing.
        view.sun = {-Normalized(sun.Object().World().z), sun.color, sun.intensity, sun.shadow};
    }

    // These entries point into meshes, materials and the local `ribbons`, so they are good only
    // until this call ends.
    std::vector<Thing>& things = _things;
    things.clear();
    for (const MeshRenderer* shown : MeshRenderer::On(scene)) {
        if (shown->shown && shown->mesh && sees(*shown))
            things.push_back({shown->mesh.get(), shown->materials, shown->Object().World(), shown->paintLayer,
                              shown->flash, shown->seeThrough, shown->castsShadow});
    }
    // Lines with the same material share a mesh and so become one thing. The ribbons are built
    // anew for each view, as they depend on its camera and the target's height.
    std::vector<std::pair<std::shared_ptr<Material>, Mesh>> ribbons; // one mesh a material
    for (const LineRenderer* line : LineRenderer::On(scene)) {
        if (!line->material || !sees(*line))
            continue;
        auto found = std::ranges::find(ribbons, line->material, &decltype(ribbons)::value_type::first);
        if (found == ribbons.end())
            found = ribbons.emplace(found, line->material, Mesh{});
        AddRibbon(found->second, *line, view.camera, target->Height());
    }
    // Pointers into `ribbons` are taken only now that it has stopped growing; an earlier one would
    // dangle after the vector moved its elements.
    for (auto& [material, mesh] : ribbons) {
        mesh.parts = {{0, static_cast<std::uint32_t>(mesh.indices.size())}};
        mesh.MeasureBounds();
        // The mesh is placed at the camera, so its vertices have to count from there.
        things.push_back({.mesh = &mesh,
                          .materials = std::span(&material, 1),
                          .world = {.place = view.camera.position},
                          .paintLayer = 4,
                          .castsShadow = false});
    }

    const auto figures = Gpu::Current().World().Draw(view, things, *target);
    _now.things += figures.things;
    _now.draws += figures.draws;
    _now.materials += figures.materials;
}

void Renderer::DrawFlat(std::span<const FlatVertex> vertices, std::span<const std::uint32_t> indices,
                        std::span<const FlatBatch> batches, Target* to)
{
    static const NameId premultiplied = Name("premultiplied");

    const Stopwatch watch(_now.milliseconds);
    if (indices.empty())
        return;
    Gpu& gpu = Gpu::Current();
    gpu.StreamFlat(vertices, indices);
    glEnable(GL_BLEND);
    // The colours that arrive are already multiplied by their alpha. Half transparent red, (0.5,
    // 0, 0) with alpha 0.5, over white gives (1, 0.5, 0.5).
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    const Program* current = nullptr;
    int height = 0;
    for (const FlatBatch& batch : batches) {
        const auto drawn = indices.subspan(batch.first, batch.count);
        // An empty batch must not reach FlatShaderFor, which may read the first index. A shader
        // that can't be used costs only its own batches.
        const Program* program = drawn.empty() ? nullptr : gpu.Use(FlatShaderFor(batch.texture, vertices, drawn));
        if (!program)
            continue;
        // Neighbouring batches with one program share its setup. This also sets `height`, which
        // the clipping below needs.
        if (std::exchange(current, program) != program)
            height = gpu.BeginFlat(*program, to ? to : _screen.get()).height;
        // The scissor stays on from batch to batch, so one without a clip has to switch it off.
        if (batch.clip)
            Gpu::Clip(*batch.clip, height);
        else
            glDisable(GL_SCISSOR_TEST);
        gpu.Bind(0, batch.texture, Gpu::As::Bytes);
        glUniform1f(program->Location(premultiplied), batch.premultiplied);
        // With an index buffer bound, the last argument is an offset in bytes: a batch that starts
        // at index 6 passes 24.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t{batch.first} * sizeof(std::uint32_t)));
    }
    _now.draws += static_cast<int>(batches.size());
}

TexturePtr Renderer::GrabScreen()
{
    // Runs the callback if it is still waiting; otherwise the picture already drawn is taken. The
    // copy is a target of its own, so later frames don't change it.
    DrawFrame();
    auto grabbed = std::make_shared<Target>("grabbed screen", Width(), Height(), Target::For::Flat,
                                            TextureKind{.filter = Filter::Smooth});
    if (_screen)
        Copy(*_screen, *grabbed);
    else
        Gpu::Current().GrabWindow(*grabbed);
    return grabbed;
}

Image Renderer::ReadScreen(std::optional<Rect> part)
{
    DrawFrame();
    const Rect whole{0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
    // A part that reaches beyond the screen is cut to it.
    return Gpu::Current().Read(_screen.get(), part ? whole.Intersect(*part) : whole);
}

} // namespace Quillmere
