/*
 * Sorts the parts of many things by a 64-bit key and draws neighbours with the same mesh, part and
 * material in one instanced call. Add makes a Member for a thing and a Piece for each part that
 * can be drawn. Draw sorts the pieces, uploads an Instance for each in that order and walks the
 * runs, so a piece's index in the list is also its index in the buffer. Members only point at
 * their things, which is why these must live until Clear.
 */
#include "engine/graphics/gpu/Crowd.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/gpu/GpuMesh.hpp"

#include <bit>

namespace Quillmere {

namespace {
constexpr int LastSolidQueue = 2500;

std::uint8_t ToByte(float part)
{
    return RoundEven<std::uint8_t>(part * 255.0);
}

/// A random number from 0 to 1 that depends on the place alone, so it outlives a change of picture.
float SeedOf(Vec3 place)
{
    const auto bits =
        std::bit_cast<std::uint32_t>(place.x) * 73856093U ^ std::bit_cast<std::uint32_t>(place.z) * 19349663U;
    // The last shift leaves 24 bits, which a float holds exactly. Divided by 2 to the 24th, they
    // give 0 up to just below 1.
    return static_cast<float>((bits ^ bits >> 15) * 2654435761U >> 8) / 16777216.f;
}

/// Sorts transparent things. Those that lie flat below the eye, such as marks on the ground, come first: the lowest
/// plane before all others and in one plane the lowest layer. All else follows, far things first.
std::uint64_t OrderOf(const Thing& thing, const Affine& fromEye, float depth)
{
    const Box& box = thing.mesh->bounds;
    const Vec3 x = fromEye.x * box.half.x, y = fromEye.y * box.half.y, z = fromEye.z * box.half.z;
    const float height = std::abs(x.y) + std::abs(y.y) + std::abs(z.y);
    const float width =
        std::max(std::abs(x.x) + std::abs(y.x) + std::abs(z.x), std::abs(x.z) + std::abs(y.z) + std::abs(z.z));
    // Flat means at most a fiftieth as high as wide: 0.25 by 20 passes, 1 by 20 does not. For the
    // rest, bits of positive floats sort like the floats, so inverted bits put far things first:
    // depth 2 gives 0xBFFFFFFF, depth 1 gives 0xC07FFFFF.
    if (height * 50 > width || fromEye.Point(box.centre).y >= 0)
        return std::uint64_t{~std::bit_cast<std::uint32_t>(std::max(depth, 0.f))} << 16;
    constexpr std::int64_t sea = 1 << 29; // height 0, in the middle of the range
    // Planes are told apart in steps of 1/64, so height 0.5 gives 32 above the middle. The clamp
    // ends at 2 to the 30th, below any inverted depth, whose value is at least 2 to the 31st less
    // one. That keeps flat things first.
    const auto plane = RoundEven<std::int64_t>(thing.world.Point(box.centre).y * 64.0) + sea;
    return static_cast<std::uint64_t>(std::clamp(plane, std::int64_t{0}, 2 * sea)) << 16 |
           static_cast<std::uint64_t>(thing.paintLayer & 0xFFFF);
}
} // namespace

Crowd::Crowd(Gpu& gpu) : _gpu(gpu)
{
    glGenBuffers(1, &_buffer);
}

void Crowd::Clear()
{
    _members.clear();
    _pieces.clear();
}

void Crowd::Add(const Thing& thing, const Affine& fromEye, float depth)
{
    static const Shader* const hidden = FindShader("Quillmere/HiddenFrame");
    // The index this thing gets when it is pushed at the end.
    const auto member = static_cast<std::uint32_t>(_members.size());
    const std::size_t parts = std::min(thing.mesh->parts.size(), thing.materials.size());
    for (std::size_t part = 0; part < parts; part++) {
        const Material* material = thing.materials[part].get();
        if (!material || !material->GetShader() || material->GetShader() == hidden)
            continue;
        // Things at or below BeneathAll leave their material's queue for 2500. The rest of the key
        // still follows the material's own queue, so transparent ones among them are sorted by
        // plane or depth.
        const int wanted = thing.paintLayer > MeshRenderer::BeneathAll ? material->queue : LastSolidQueue;
        // Numbers are cut to fit. If two then look alike, it only costs a call.
        const auto queue = static_cast<std::uint64_t>(std::clamp(wanted, 0, 0xFFFF)) << 48;
        const auto shader = static_cast<std::uint64_t>(material->GetShader() - AllShaders().data()) & 0xFF;
        // Solid things are keyed for few changes of state, as the depth buffer settles what hides
        // what. Transparent ones need their order of drawing instead.
        const std::uint64_t order =
            material->queue > LastSolidQueue
                ? OrderOf(thing, fromEye, depth)
                : shader << 40 | (material->Id() & 0xFFFFF) << 20 | (thing.mesh->id & 0xFFFF) << 4 | (part & 0xF);
        _pieces.push_back({queue | order, member, static_cast<std::uint32_t>(part)});
    }
    const Rgba& flash = thing.flash;
    _members.push_back({&thing,
                        {{{{fromEye.x.x, fromEye.y.x, fromEye.z.x, fromEye.place.x},
                           {fromEye.x.y, fromEye.y.y, fromEye.z.y, fromEye.place.y},
                           {fromEye.x.z, fromEye.y.z, fromEye.z.z, fromEye.place.z}}},
                         {ToByte(flash.r), ToByte(flash.g), ToByte(flash.b), ToByte(flash.a)},
                         thing.seeThrough,
                         SeedOf(thing.world.place),
                         static_cast<float>(5 * thing.paintLayer)}});
}

auto Crowd::Draw(const std::function<bool(const Material&)>& use) -> Figures
{
    // Pieces with equal keys are ordered by member and part, so things added in the same order are
    // drawn in the same order.
    std::sort(_pieces.begin(), _pieces.end());
    SendInstances();
    Figures figures{.things = static_cast<int>(_members.size())};
    const Material* current = nullptr;
    bool isUsable = false;
    for (std::size_t first = 0; first < _pieces.size();) {
        const auto [mesh, material] = Shown(_pieces[first]);
        const std::uint32_t part = _pieces[first].part;
        std::size_t end = first + 1;
        // Compares pointers rather than keys, so materials whose cut numbers collide are not drawn
        // as one.
        while (end < _pieces.size() && _pieces[end].part == part && Shown(_pieces[end]) == std::pair(mesh, material))
            end++;
        // `use` runs only when the material changes, and its answer holds until the next change. A
        // material that comes back later is prepared and counted again.
        if (std::exchange(current, material) != material) {
            isUsable = use(*material);
            figures.materials += isUsable;
        }
        if (isUsable) {
            DrawInstances(*mesh, part, first, end - first);
            figures.draws++;
        }
        first = end;
    }
    return figures;
}

void Crowd::SendInstances()
{
    _instances.clear();
    for (const Piece& piece : _pieces)
        _instances.push_back(_members[piece.member].instance);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(_instances.size() * sizeof(Instance)), _instances.data(),
                 GL_STREAM_DRAW);
}

void Crowd::DrawInstances(const Mesh& mesh, std::size_t part, std::size_t first, std::size_t count)
{
    if (!mesh.gpu || !mesh.gpu->IsOf(mesh, _gpu))
        mesh.gpu = std::make_shared<GpuMesh>(mesh, _gpu);
    glBindVertexArray(mesh.gpu->array);
    glBindBuffer(GL_ARRAY_BUFFER, _buffer);
    const auto attribute = [&](GLuint index, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribDivisor(index, 1);
        // ES 3.0 cannot start at a later instance, so the start of the run goes into the pointers:
        // with `first` 10, the rows begin at byte 640. They are therefore set again for each call.
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(Instance),
                              reinterpret_cast<const void*>(first * sizeof(Instance) + offset));
    };
    for (GLuint row = 0; row < 3; row++)
        attribute(5 + row, 4, GL_FLOAT, row * sizeof(Vec4));
    attribute(8, 4, GL_UNSIGNED_BYTE, offsetof(Instance, flash));
    // Reads seeThrough, seed and steps as one vector, so these three must stay neighbours in
    // Instance.
    attribute(9, 3, GL_FLOAT, offsetof(Instance, seeThrough));
    const Mesh::Part& range = mesh.parts[part];
    glDrawElementsInstanced(
        mesh.kind == Mesh::Kind::Lines ? GL_LINES : GL_TRIANGLES, static_cast<GLsizei>(range.count), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(std::size_t{range.first} * sizeof(std::uint32_t)), static_cast<GLsizei>(count));
}

auto Crowd::Shown(const Piece& piece) const -> std::pair<const Mesh*, const Material*>
{
    const Thing& thing = *_members[piece.member].thing;
    return {thing.mesh, thing.materials[piece.part].get()};
}

} // namespace Quillmere
