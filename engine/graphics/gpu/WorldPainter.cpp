/*
 * Draws one view of the world into a target, with everything placed relative to the eye. Draw
 * first fills two uniform buffers, one with global values and one with the view, because the
 * shadow pass and the materials read from them. Then it renders the shadow map, collects the
 * things in sight into the crowd and lets the crowd draw them, calling Use for each material. The
 * shadow pass and the main pass share one crowd and the GL state, so each sets up what it needs
 * anew.
 */
#include "engine/graphics/gpu/WorldPainter.hpp"

#include "engine/base/Files.hpp"

namespace Quillmere {

namespace {
constexpr double GroundFold = 4200; // a multiple of all sizes of ground textures

/// The names in the block of shaders/globals.glsl, in their order.
const std::vector<NameId>& NamesOfGlobals()
{
    // Read once, at the first call, and kept for the life of the process.
    static const std::vector<NameId> names = [] {
        std::vector<NameId> found;
        std::string_view text = *FindEmbedded("shaders/globals.glsl");
        // Cuts the text at the end of the first block, so declarations after it aren't taken for
        // members.
        text = text.substr(0, text.find("};"));
        // Adding 5 skips "vec4 " but keeps the underscore: "vec4 _Fog;" gives "_Fog". A member
        // written in another way would not be found, and the values after it would land in the
        // wrong places.
        for (std::size_t at = text.find("vec4 _"); at != text.npos; at = text.find("vec4 _", at + 1))
            found.push_back(Name(text.substr(at + 5, text.find(';', at) - at - 5)));
        return found;
    }();
    return names;
}

Vec4 WithW(Vec3 v, float w)
{
    return {v.x, v.y, v.z, w};
}

// The sRGB curve, for values from 0 to 1: 0.5 becomes about 0.21. Dark values up to the threshold
// follow a straight line.
float ToLight(float byte)
{
    return byte <= 0.04045f ? byte / 12.92f : std::pow((byte + 0.055f) / 1.055f, 2.4f);
}

Vec3 ToLight(const Rgba& color)
{
    return {ToLight(color.r), ToLight(color.g), ToLight(color.b)};
}

void Switch(GLenum what, bool on)
{
    (on ? glEnable : glDisable)(what);
}

// Gives a place between -2100 and 2100: 5000 becomes 800. Textures whose size divides the fold
// look the same there, and the small number keeps its precision in the shader.
float Folded(float place)
{
    return static_cast<float>(std::remainder(static_cast<double>(place), GroundFold));
}

/// Tells what lies in a camera's view.
class Sight {
public:
    explicit Sight(const Camera& camera)
        : _right(camera.Right()), _up(camera.Up()), _forward(camera.Forward()), _near(camera.nearClip),
          _far(camera.farClip), _height(camera.HalfHeight()), _width(_height * camera.aspect),
          _isFlat(camera.orthographicHeight > 0)
    {
    }

    /// Whether a box may be seen. Its place is relative to the eye.
    bool Holds(const Affine& thing, const Box& box) const
    {
        const Vec3 centre = thing.Point(box.centre);
        const Vec3 x = thing.x * box.half.x;
        const Vec3 y = thing.y * box.half.y;
        const Vec3 z = thing.z * box.half.z;
        // How far the box extends from its centre along an axis, whichever way it is turned: the
        // sum of what its three half edges add in that direction.
        const auto reach = [&](Vec3 axis) {
            return std::abs(Dot(x, axis)) + std::abs(Dot(y, axis)) + std::abs(Dot(z, axis));
        };
        const float depth = Dot(centre, _forward);
        const float deepest = depth + reach(_forward);
        if (deepest < _near || depth - reach(_forward) > _far)
            return false;
        // In perspective the view widens with depth, so the box is tested at its deepest point: a
        // _width of 0.5 at depth 100 allows 50 units to either side. This may keep a box that is
        // just out of sight, but doesn't drop one that is in view.
        const float spread = _isFlat ? 1 : deepest;
        return std::abs(Dot(centre, _right)) - reach(_right) <= spread * _width &&
               std::abs(Dot(centre, _up)) - reach(_up) <= spread * _height;
    }

private:
    Vec3 _right, _up, _forward;
    // _width is computed from _height, so it has to stay declared after it.
    float _near, _far, _height, _width;
    bool _isFlat;
};
} // namespace

WorldPainter::WorldPainter(Gpu& gpu) : _gpu(gpu), _crowd(gpu), _shadows(gpu), _glow(gpu)
{
    glGenBuffers(1, &_globals);
    glGenBuffers(1, &_view);
    // These bindings last: refilling the buffers later doesn't change them. Compile ties the
    // blocks of each program to the same two points.
    glBindBufferBase(GL_UNIFORM_BUFFER, Program::GlobalsBinding, _globals);
    glBindBufferBase(GL_UNIFORM_BUFFER, Program::ViewBinding, _view);
}

void WorldPainter::SendGlobals()
{
    std::vector<Vec4> values;
    // The shader finds values by position alone, so they go in the order of the names in the
    // block.
    for (const NameId name : NamesOfGlobals())
        values.push_back(Globals::Get(name));
    glBindBuffer(GL_UNIFORM_BUFFER, _globals);
    // Replaces the whole store, so the driver needn't wait until the GPU has finished reading the
    // old values.
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(values.size() * sizeof(Vec4)), values.data(),
                 GL_STREAM_DRAW);
}

void WorldPainter::SendView(const View& view)
{
    const Camera& camera = view.camera;
    const float near = camera.nearClip;
    const float far = camera.farClip;
    // The fourth vector below holds the projection. In perspective its third number multiplies
    // depth and its fourth is added: near 1 and far 101 give 1.02 and -2.02, so depth 1 ends at -1
    // and depth 101 at 101, which is 1 after the division by depth. When flat they swap roles:
    // 0.02 multiplies and -1.02 is added.
    const bool isFlat = camera.orthographicHeight > 0;
    const float scale = 1 / camera.HalfHeight();
    // Without a sun the light is black, but it still has a direction, which Aim needs.
    const SunLight sun = view.sun.value_or(SunLight{.direction = {0, 1, 0}, .intensity = 0});
    // Runs even when no shadows are drawn, as the block has to be filled. ShadowMap keeps the rows
    // for its own Draw.
    const auto toMap = _shadows.Aim(camera.position, camera.Forward(), sun.direction);
    // In the order of the block in shaders/globals.glsl.
    const std::array<Vec4, 11> values{
        WithW(camera.Right(), 0),
        WithW(camera.Up(), 0),
        WithW(camera.Forward(), 0),
        {scale / camera.aspect, scale, (isFlat ? -1 : 1) * (far + near) / (far - near),
         (isFlat ? 2 : -2 * far * near) / (far - near)},
        {Folded(camera.position.x), Folded(camera.position.y), Folded(camera.position.z), isFlat ? 1.f : 0.f},
        WithW(sun.direction, 0),
        WithW(ToLight(sun.color) * sun.intensity, sun.intensity),
        {sun.shadow, 1.f / ShadowMap::Pixels, 0, 0},
        toMap[0],
        toMap[1],
        toMap[2],
    };
    glBindBuffer(GL_UNIFORM_BUFFER, _view);
    glBufferData(GL_UNIFORM_BUFFER, sizeof values, values.data(), GL_STREAM_DRAW);
}

// Sets each state outright instead of relying on the last material or the shadow pass. On false
// nothing has been set, and the material can't be drawn.
bool WorldPainter::Use(const Material& material)
{
    const Shader& shader = *material.GetShader();
    const Program* program = _gpu.Use(shader);
    if (!program)
        return false;
    _gpu.SetValues(*program, material, Gpu::As::Light);
    _shadows.Bind(*program);
    Gpu::SetBlend(material);
    Switch(GL_DEPTH_TEST, shader.depth != Shader::Depth::Off);
    glDepthMask(shader.depth == Shader::Depth::Write);
    Switch(GL_CULL_FACE, shader.cull);
    return true;
}

Crowd::Figures WorldPainter::Draw(const View& view, std::span<const Thing> things, const Target& to)
{
    const Vec3 eye = view.camera.position;
    // Both buffers must be filled before the shadow pass, whose shaders need the rows from Aim.
    SendGlobals();
    SendView(view);
    glDepthFunc(GL_LEQUAL);
    // Clockwise triangles are fronts here, the opposite of GL's default.
    glFrontFace(GL_CW);
    // When this is skipped the map keeps its old content, while the view's block tells shaders a
    // shadow strength of 0.
    if (view.sun && view.sun->shadow > 0)
        _shadows.Draw(_crowd, eye, things);

    const Sight sight(view.camera);
    _crowd.Clear();
    for (const Thing& thing : things) {
        Affine fromEye = thing.world;
        fromEye.place -= eye; // before anything else: far from the world's middle floats are coarse
        if (sight.Holds(fromEye, thing.mesh->bounds))
            _crowd.Add(thing, fromEye, Dot(fromEye.Point(thing.mesh->bounds.centre), view.camera.Forward()));
    }

    // Has to follow the shadow pass, which leaves its own frame and viewport set.
    const Gpu::Size size = _gpu.DrawInto(&to);
    const bool glows = view.glow > 0 && _glow.IsPossible();
    if (glows)
        _glow.Begin(size);
    const Vec3 background = ToLight(view.background);
    glClearColor(background.x, background.y, background.z, view.background.a);
    // glClear leaves depth alone while the mask is off, and an earlier material may have switched
    // it off.
    glDepthMask(GL_TRUE);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glLineWidth(std::max(1.f, static_cast<float>(size.height) / 200)); // one old pixel, where the GPU can
    const Crowd::Figures figures = _crowd.Draw([this](const Material& material) { return Use(material); });
    if (glows)
        _glow.End(to, view.glow);
    return figures;
}

} // namespace Quillmere
