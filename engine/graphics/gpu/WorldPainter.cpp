#include "engine/graphics/gpu/WorldPainter.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/graphics/gpu/GpuMesh.hpp"

#include <bit>

namespace Quillmere {

namespace {
constexpr int AlphaQueue = 2500;    // from here on far things come first
constexpr double GroundFold = 4200; // all sizes of ground textures divide it

/// The names in the block of shaders/globals.glsl, in their order.
const std::vector<NameId>& NamesOfGlobals()
{
    static const std::vector<NameId> names = [] {
        std::vector<NameId> found;
        std::string_view text = *FindEmbedded("shaders/globals.glsl");
        text = text.substr(0, text.find("};"));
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

float Folded(float place)
{
    return static_cast<float>(std::remainder(static_cast<double>(place), GroundFold));
}

std::uint8_t ToByte(float part)
{
    return RoundEven<std::uint8_t>(part * 255.0);
}

/// From 0 to 1, by the place alone.
float SeedOf(Vec3 place)
{
    const auto bits =
        std::bit_cast<std::uint32_t>(place.x) * 73856093U ^ std::bit_cast<std::uint32_t>(place.z) * 19349663U;
    return static_cast<float>((bits ^ bits >> 15) * 2654435761U >> 8) / 16777216.f;
}

/// The space that a camera sees.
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
        const auto reach = [&](Vec3 axis) {
            return std::abs(Dot(x, axis)) + std::abs(Dot(y, axis)) + std::abs(Dot(z, axis));
        };
        const float depth = Dot(centre, _forward);
        const float deepest = depth + reach(_forward);
        if (deepest < _near || depth - reach(_forward) > _far)
            return false;
        const float spread = _isFlat ? 1 : deepest;
        return std::abs(Dot(centre, _right)) - reach(_right) <= spread * _width &&
               std::abs(Dot(centre, _up)) - reach(_up) <= spread * _height;
    }

private:
    Vec3 _right, _up, _forward;
    float _near, _far, _height, _width;
    bool _isFlat;
};
} // namespace

WorldPainter::WorldPainter(Gpu& gpu) : _gpu(gpu)
{
    std::array<GLuint, 3> names{};
    glGenBuffers(3, names.data());
    _globals = names[0];
    _view = names[1];
    _instanceBuffer = names[2];
    glBindBufferBase(GL_UNIFORM_BUFFER, Program::GlobalsBinding, _globals);
    glBindBufferBase(GL_UNIFORM_BUFFER, Program::ViewBinding, _view);
}

void WorldPainter::SendGlobals()
{
    std::vector<Vec4> values;
    for (const NameId name : NamesOfGlobals())
        values.push_back(Globals::Get(name));
    glBindBuffer(GL_UNIFORM_BUFFER, _globals);
    glBufferData(GL_UNIFORM_BUFFER, static_cast<GLsizeiptr>(values.size() * sizeof(Vec4)), values.data(),
                 GL_STREAM_DRAW);
}

void WorldPainter::SendView(const View& view)
{
    const Camera& camera = view.camera;
    const float near = camera.nearClip;
    const float far = camera.farClip;
    const bool isFlat = camera.orthographicHeight > 0;
    const float scale = 1 / camera.HalfHeight();
    const SunLight sun = view.sun.value_or(SunLight{.intensity = 0});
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
        {},
        {},
        {},
        {},
    };
    glBindBuffer(GL_UNIFORM_BUFFER, _view);
    glBufferData(GL_UNIFORM_BUFFER, sizeof values, values.data(), GL_STREAM_DRAW);
}

void WorldPainter::Collect(const View& view, std::span<const Thing> things)
{
    static const Shader* const hidden = FindShader("Quillmere/HiddenFrame");
    const Sight sight(view.camera);
    _seen.clear();
    _pieces.clear();
    for (std::size_t i = 0; i < things.size(); i++) {
        const Thing& thing = things[i];
        Affine fromEye = thing.world;
        fromEye.place -= view.camera.position; // before anything else: far from the world's middle floats are coarse
        if (!sight.Holds(fromEye, thing.mesh->bounds))
            continue;
        const std::size_t count = std::min(thing.mesh->parts.size(), thing.materials.size());
        const float depth = Dot(fromEye.Point(thing.mesh->bounds.centre), view.camera.Forward());
        for (std::size_t part = 0; part < count; part++) {
            const Material* material = thing.materials[part].get();
            if (!material || !material->GetShader() || material->GetShader() == hidden)
                continue;
            const auto queue = static_cast<std::uint64_t>(std::clamp(material->queue, 0, 0xFFFF)) << 48;
            const auto shader = static_cast<std::uint64_t>(material->GetShader() - AllShaders().data()) & 0xFF;
            const std::uint64_t order =
                material->queue > AlphaQueue
                    ? std::uint64_t{~std::bit_cast<std::uint32_t>(std::max(depth, 0.f))} << 16
                    : shader << 40 | (material->Id() & 0xFFFFF) << 20 | (thing.mesh->id & 0xFFFF) << 4 | (part & 0xF);
            _pieces.push_back(
                {queue | order, static_cast<std::uint32_t>(_seen.size()), static_cast<std::uint32_t>(part)});
        }
        const Rgba& flash = thing.flash;
        _seen.push_back({&thing,
                         {{{{fromEye.x.x, fromEye.y.x, fromEye.z.x, fromEye.place.x},
                            {fromEye.x.y, fromEye.y.y, fromEye.z.y, fromEye.place.y},
                            {fromEye.x.z, fromEye.y.z, fromEye.z.z, fromEye.place.z}}},
                          {ToByte(flash.r), ToByte(flash.g), ToByte(flash.b), ToByte(flash.a)},
                          thing.seeThrough,
                          SeedOf(thing.world.place),
                          static_cast<float>(5 * thing.paintLayer)}});
    }
    std::sort(_pieces.begin(), _pieces.end());
}

void WorldPainter::SendInstances()
{
    _instances.clear();
    for (const Piece& piece : _pieces)
        _instances.push_back(_seen[piece.thing].instance);
    glBindBuffer(GL_ARRAY_BUFFER, _instanceBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_instances.size() * sizeof(Instance)), _instances.data(),
                 GL_STREAM_DRAW);
}

void WorldPainter::UseMesh(const Mesh& mesh)
{
    if (!mesh.gpu || !mesh.gpu->IsOf(mesh, _gpu))
        mesh.gpu = std::make_shared<GpuMesh>(mesh, _gpu);
    glBindVertexArray(mesh.gpu->array);
}

void WorldPainter::DrawInstances(const Mesh& mesh, std::size_t part, std::size_t first, std::size_t count)
{
    glBindBuffer(GL_ARRAY_BUFFER, _instanceBuffer);
    const auto attribute = [&](GLuint index, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribDivisor(index, 1);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Instance),
                              reinterpret_cast<const void*>(first * sizeof(Instance) + offset));
    };
    for (GLuint row = 0; row < 3; row++)
        attribute(5 + row, 4, GL_FLOAT, row * sizeof(Vec4));
    attribute(8, 4, GL_UNSIGNED_BYTE, offsetof(Instance, flash));
    attribute(9, 3, GL_FLOAT, offsetof(Instance, seeThrough));
    const Mesh::Part& range = mesh.parts[part];
    glDrawElementsInstanced(
        mesh.kind == Mesh::Kind::Lines ? GL_LINES : GL_TRIANGLES, static_cast<GLsizei>(range.count), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(std::size_t{range.first} * sizeof(std::uint32_t)), static_cast<GLsizei>(count));
}

bool WorldPainter::UseMaterial(const Material& material)
{
    const Shader& shader = *material.GetShader();
    const Program* program = _gpu.Use(shader);
    if (!program)
        return false;
    _gpu.SetValues(*program, material, Gpu::As::Light);
    Gpu::SetBlend(material);
    Switch(GL_DEPTH_TEST, shader.depth != Shader::Depth::Off);
    glDepthMask(shader.depth == Shader::Depth::Write);
    Switch(GL_CULL_FACE, shader.cull);
    return true;
}

auto WorldPainter::Draw(const View& view, std::span<const Thing> things, const Target& to) -> Figures
{
    Collect(view, things);
    SendGlobals();
    SendView(view);
    SendInstances();

    const Gpu::Size size = _gpu.DrawInto(&to);
    const Vec3 background = ToLight(view.background);
    glClearColor(background.x, background.y, background.z, view.background.a);
    glDepthMask(GL_TRUE);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CW);
    glLineWidth(std::max(1.f, static_cast<float>(size.height) / 200)); // one old pixel, where the GPU can

    Figures figures{.things = static_cast<int>(_seen.size())};
    const Material* current = nullptr;
    bool isUsable = false;
    for (std::size_t first = 0; first < _pieces.size();) {
        const auto [mesh, material] = Shown(_pieces[first]);
        const std::uint32_t part = _pieces[first].part;
        std::size_t end = first + 1;
        while (end < _pieces.size() && _pieces[end].part == part && Shown(_pieces[end]) == std::pair(mesh, material))
            end++;
        if (std::exchange(current, material) != material) {
            isUsable = UseMaterial(*material);
            figures.materials++;
        }
        if (isUsable) {
            UseMesh(*mesh);
            DrawInstances(*mesh, part, first, end - first);
            figures.draws++;
        }
        first = end;
    }
    return figures;
}

auto WorldPainter::Shown(const Piece& piece) const -> std::pair<const Mesh*, const Material*>
{
    const Thing& thing = *_seen[piece.thing].thing;
    return {thing.mesh, thing.materials[piece.part].get()};
}

} // namespace Quillmere
