/*
 * Reads a glTF or GLB model through tinygltf and rebuilds it as pictures, shapes and a flat list
 * of nodes. Parse lets the library load the file and its neighbours through callbacks tied to one
 * folder, and pictures stay encoded until PictureOf decodes them. Pictures and shapes keep the
 * order of the file, so its indices still hold in the result. Shapes must be there before the
 * nodes, because AddNode checks against them. Vertices and nodes are both mirrored in x, and one
 * can't change without the other.
 */
#include "game/assets/GltfModel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"

#include <cstring>
#include <tiny_gltf.h>

namespace Quillmere {

namespace {

// 256 MiB, for each file read beside the model; the model's own bytes aren't measured against it.
constexpr std::uint64_t LargestFile = 1 << 28;
// Roots have depth 0, so 65 levels pass. This bounds the recursion of AddNode.
constexpr int DeepestNode = 64;

// The library hands back the pointer that FilesBeside gave it, which must point to a Path that is
// still alive.
const Path& FolderOf(void* data)
{
    return *static_cast<const Path*>(data);
}

bool Exists(const std::string& name, void* folder)
{
    const auto file = JoinInside(FolderOf(folder), name);
    return file && std::filesystem::is_regular_file(*file);
}

std::string KeepName(const std::string& name, void*)
{
    return name;
}

// Nothing is thrown through the library: a name without a path inside the folder makes value()
// throw, and that ends as an error text like a failed read.
bool ReadBeside(std::vector<unsigned char>* bytes, std::string* error, const std::string& name, void* folder)
{
    try {
        const Data file = ReadFile(JoinInside(FolderOf(folder), name).value(), LargestFile);
        const auto* const first = reinterpret_cast<const unsigned char*>(file.data());
        bytes->assign(first, first + file.size());
        return true;
    } catch (const std::exception& fault) {
        *error = fault.what();
        return false;
    }
}

[[maybe_unused]] bool MeasureBeside(std::size_t* size, std::string* error, const std::string& name, void* folder)
{
    std::error_code fault;
    *size = std::filesystem::file_size(JoinInside(FolderOf(folder), name).value_or(""), fault);
    *error = fault.message();
    return !fault;
}

/// The library takes all callbacks or none. Before its version 2.9, none was asked for a size.
template <class Callbacks = tinygltf::FsCallbacks>
Callbacks FilesBeside(Path& folder)
{
    // The structure keeps the address of the folder, not a copy, so the folder must outlive the
    // reader that uses it.
    if constexpr (requires { &Callbacks::GetFileSizeInBytes; })
        return {Exists, KeepName, ReadBeside, tinygltf::WriteWholeFile, MeasureBeside, &folder};
    else
        return {Exists, KeepName, ReadBeside, tinygltf::WriteWholeFile, &folder};
}

/// Keeps the bytes of a picture's file. A picture inside a buffer is read later, once its place has been checked.
bool KeepPicture(tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes,
                 int size, void*)
{
    // PictureOf makes the same test to find the bytes again, so the two must agree.
    if (image->bufferView < 0)
        image->image.assign(bytes, bytes + size);
    return true;
}

tinygltf::Model Parse(std::span<const std::byte> bytes, Path folder)
{
    tinygltf::TinyGLTF reader;
    reader.SetFsCallbacks(FilesBeside(folder));
    reader.SetImageLoader(KeepPicture, nullptr);

    const auto size = static_cast<unsigned>(bytes.size());
    // A binary model begins with these four letters; all else is parsed as JSON text.
    const bool isBinary = size > 4 && std::memcmp(bytes.data(), "glTF", 4) == 0;
    tinygltf::Model model;
    std::string error;
    const bool isRead = isBinary
                            ? reader.LoadBinaryFromMemory(&model, &error, nullptr,
                                                          reinterpret_cast<const unsigned char*>(bytes.data()), size)
                            : reader.LoadASCIIFromString(&model, &error, nullptr,
                                                         reinterpret_cast<const char*>(bytes.data()), size, "");
    if (!isRead)
        throw Errors::InvalidData(error);
    return model;
}

// Stops a bad index from the file before it is used. The library writes -1 for a reference that is
// left out, and that throws here too, so callers test optional references first.
template <class T>
const T& At(const std::vector<T>& list, int index)
{
    if (index < 0 || static_cast<std::size_t>(index) >= list.size())
        throw Errors::InvalidData("It names something that it doesn't have.");
    return list[index];
}

// The result points into the model's buffer and is valid only as long as the model.
std::span<const unsigned char> BytesOf(const tinygltf::Model& model, int view)
{
    const tinygltf::BufferView& part = At(model.bufferViews, view);
    const auto& data = At(model.buffers, part.buffer).data;
    // Compares by subtraction, since offset plus length could wrap around and seem to fit.
    if (part.byteOffset > data.size() || part.byteLength > data.size() - part.byteOffset)
        throw Errors::InvalidData("A part of it reaches beyond its buffer.");
    return std::span(data).subspan(part.byteOffset, part.byteLength);
}

template <class T>
double NumberAt(const unsigned char* bytes, bool isShare)
{
    T number{};
    // Copied rather than cast, because the bytes of a list needn't be aligned for T.
    std::memcpy(&number, bytes, sizeof number);
    // A share maps the whole range of the type to 0 to 1: for a byte, 255 becomes 1 and 51 becomes
    // 0.2.
    return isShare ? static_cast<double>(number) / std::numeric_limits<T>::max() : static_cast<double>(number);
}

// Whole 32-bit numbers and floats are taken as they are, even when the list is marked as
// normalized. Signed types end in the exception.
double NumberAt(const unsigned char* bytes, int type, bool isShare)
{
    switch (type) {
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
        return NumberAt<std::uint8_t>(bytes, isShare);
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
        return NumberAt<std::uint16_t>(bytes, isShare);
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
        return NumberAt<std::uint32_t>(bytes, false);
    case TINYGLTF_COMPONENT_TYPE_FLOAT:
        return NumberAt<float>(bytes, false);
    default:
        throw Errors::InvalidData("It has numbers of a kind that doesn't belong there.");
    }
}

using Numbers = std::array<double, 4>;

/// A list of numbers or vectors. Missing parts are 1, such as a colour's alpha.
std::vector<Numbers> NumbersOf(const tinygltf::Model& model, int accessor)
{
    const tinygltf::Accessor& list = At(model.accessors, accessor);
    const auto bytes = BytesOf(model, list.bufferView);
    const int parts = tinygltf::GetNumComponentsInType(static_cast<std::uint32_t>(list.type));
    const int size = tinygltf::GetComponentSizeInBytes(static_cast<std::uint32_t>(list.componentType));
    const int stride = list.ByteStride(At(model.bufferViews, list.bufferView));
    // Also catches the negative stride that the library returns for a bad layout. Past this line
    // the step is above 0, so the division below is sound.
    if (list.sparse.isSparse || parts < 1 || parts > 4 || size < 1 || stride < parts * size)
        throw Errors::InvalidData("It has a list of a kind that can't be read.");
    const auto step = static_cast<std::size_t>(stride), length = static_cast<std::size_t>(parts * size);
    // The last item needs only its own length, not a whole step. With 36 bytes, items of 12 and a
    // step of 12, (36 - 12) / 12 = 2 allows a count of 3 but not 4. Dividing avoids an overflow of
    // count times step, and checking first keeps a false count from reserving huge memory.
    if (list.byteOffset > bytes.size() ||
        (list.count > 0 && (bytes.size() - list.byteOffset < length ||
                            (bytes.size() - list.byteOffset - length) / step < list.count - 1)))
        throw Errors::InvalidData("A list of it reaches beyond its data.");

    std::vector<Numbers> numbers(list.count, Numbers{1, 1, 1, 1});
    for (std::size_t i = 0; i < list.count; i++) {
        const unsigned char* const first = bytes.data() + list.byteOffset + i * step;
        for (int part = 0; part < parts; part++)
            numbers[i][part] = NumberAt(first + part * size, list.componentType, list.normalized);
    }
    return numbers;
}

/// Colours in the file are linear light.
Pixel Tinted(const Numbers& color, const std::vector<double>& times)
{
    Rgba bytes{0, 0, 0, 1};
    float* const parts[] = {&bytes.r, &bytes.g, &bytes.b};
    for (std::size_t i = 0; i < 3; i++) {
        // Multiplies the vertex colour by the material's factor, then applies the sRGB curve:
        // light of 0.5 becomes about 0.735. Alpha isn't taken from either and stays 1.
        const double light = color[i] * (i < times.size() ? times[i] : 1);
        *parts[i] = static_cast<float>(light <= 0.0031308 ? light * 12.92 : 1.055 * std::pow(light, 1 / 2.4) - 0.055);
    }
    return ToPixel(bytes);
}

// Appends one primitive to the mesh that all parts of the shape share. A missing attribute gives
// an empty list, so without places the part stays empty, and missing colours count as white.
void AddPart(GltfModel::Shape& shape, const tinygltf::Model& model, const tinygltf::Primitive& part)
{
    const auto find = [&](const char* name) {
        const auto found = part.attributes.find(name);
        return found == part.attributes.end() ? std::vector<Numbers>() : NumbersOf(model, found->second);
    };
    const auto places = find("POSITION"), pictured = find("TEXCOORD_0"), colors = find("COLOR_0");
    const tinygltf::PbrMetallicRoughness look =
        part.material < 0 ? tinygltf::PbrMetallicRoughness() : At(model.materials, part.material).pbrMetallicRoughness;
    const int texture = look.baseColorTexture.index;

    Mesh& mesh = *shape.mesh;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (std::size_t i = 0; i < places.size(); i++) {
        const auto [x, y, z, _] = places[i];
        const Pixel color = Tinted(i < colors.size() ? colors[i] : Numbers{1, 1, 1, 1}, look.baseColorFactor);
        // Negating x goes from right-handed to left-handed space, as Place does for nodes.
        MeshVertex vertex{
            .place = {static_cast<float>(-x), static_cast<float>(y), static_cast<float>(z)},
            .color = color,
            .mapColor = color,
        };
        // Height in a glTF picture counts from the top, in our textures from the bottom.
        if (i < pictured.size())
            vertex.uv0 = {static_cast<float>(pictured[i][0]), static_cast<float>(1 - pictured[i][1])};
        mesh.vertices.push_back(vertex);
    }
    const auto firstIndex = static_cast<std::uint32_t>(mesh.indices.size());
    // Indices count from the part's own first vertex: if 4 vertices were there before, index 2 is
    // stored as 6. The condition is written as a negation so that NaN from a list of floats is
    // refused too.
    const auto add = [&](double index) {
        if (!(index >= 0 && index < static_cast<double>(places.size())))
            throw Errors::InvalidData("A triangle has a corner that isn't there.");
        mesh.indices.push_back(first + static_cast<std::uint32_t>(index));
    };
    if (part.indices >= 0) {
        for (const Numbers& index : NumbersOf(model, part.indices))
            add(index[0]);
    } else {
        for (std::size_t i = 0; i < places.size(); i++)
            add(static_cast<double>(i));
    }
    // Drops an incomplete triangle at the end, so that the swap below stays inside the list: 8 new
    // indices become 6.
    mesh.indices.resize(mesh.indices.size() - (mesh.indices.size() - firstIndex) % 3);
    for (std::size_t i = firstIndex; i < mesh.indices.size(); i += 3) // mirrored triangles would show their backs
        std::swap(mesh.indices[i + 1], mesh.indices[i + 2]);
    mesh.parts.push_back({firstIndex, static_cast<std::uint32_t>(mesh.indices.size()) - firstIndex});
    const int picture = texture < 0 ? -1 : At(model.textures, texture).source;
    // Checked here, so that whoever uses the shape can look the number up in the model's pictures.
    if (picture >= 0)
        At(model.images, picture);
    // Pushed once for each part, even as -1, to keep this list in step with mesh.parts.
    shape.pictures.push_back(picture);
}

// Primitives that aren't triangle lists are skipped. A mesh without any still gives a shape, since
// nodes refer to meshes by index. The bounds are measured last, when all vertices are in.
GltfModel::Shape ShapeOf(const tinygltf::Model& model, const tinygltf::Mesh& from)
{
    GltfModel::Shape shape{.mesh = std::make_shared<Mesh>(), .pictures = {}};
    shape.mesh->name = from.name;
    for (const tinygltf::Primitive& part : from.primitives) {
        if (part.mode == TINYGLTF_MODE_TRIANGLES || part.mode < 0)
            AddPart(shape, model, part);
    }
    shape.mesh->MeasureBounds();
    return shape;
}

std::optional<Image> PictureOf(const tinygltf::Model& model, const tinygltf::Image& image)
{
    return DecodeImage(std::as_bytes(image.bufferView < 0 ? std::span(image.image) : BytesOf(model, image.bufferView)));
}

/// Mirrors the node at x = 0, since glTF is right-handed.
void Place(GltfModel::Node& node, const tinygltf::Node& from)
{
    const auto number = [](const std::vector<double>& list, std::size_t i, float otherwise) {
        return i < list.size() ? static_cast<float>(list[i]) : otherwise;
    };
    if (from.matrix.size() == 16) {
        // The matrix is stored column by column, so column i begins at 4 * i. Each column comes
        // out with its x mirrored.
        const auto column = [&](std::size_t i) {
            return Vec3{-number(from.matrix, 4 * i, 0), number(from.matrix, 4 * i + 1, 0),
                        number(from.matrix, 4 * i + 2, 0)};
        };
        // The x axis is negated once more because the node's own space is mirrored too: an
        // identity matrix gives (1, 0, 0) again.
        const Vec3 x = -column(0), y = column(1), z = column(2);
        // A matrix that itself mirrors can't be expressed by a rotation, so the sign goes into the
        // scale of x. The rotation is built from z and y alone.
        const float mirrored = Dot(Cross(x, y), z) < 0 ? -1.f : 1.f;
        node.position = column(3);
        node.scale = {mirrored * Length(x), Length(y), Length(z)};
        node.rotation = Quaternion::Looking(z, y);
        return;
    }
    const auto& [at, turn, size] = std::tie(from.translation, from.rotation, from.scale);
    node.position = {-number(at, 0, 0), number(at, 1, 0), number(at, 2, 0)};
    // Under a mirror in x, turns about x stay the same and turns about y and z run the other way.
    // Parts left out give no shift, no turn and a scale of 1.
    node.rotation = {number(turn, 0, 0), -number(turn, 1, 0), -number(turn, 2, 0), number(turn, 3, 1)};
    node.scale = {number(size, 0, 1), number(size, 1, 1), number(size, 2, 1)};
}

// Adds a node before its children, which is what gives a parent the lower index. The limit on the
// count alone would still let a circle recurse as deep as the file has nodes.
void AddNode(GltfModel& to, const tinygltf::Model& model, int index, int parent, int depth)
{
    // Each node has one place in the tree. A longer list or a deeper tree goes round in circles.
    if (depth > DeepestNode || to.nodes.size() >= model.nodes.size())
        throw Errors::InvalidData("Its nodes are no tree.");
    const tinygltf::Node& from = At(model.nodes, index);
    GltfModel::Node node{.name = from.name, .parent = parent, .shape = from.mesh};
    if (from.mesh >= 0)
        At(to.shapes, from.mesh);
    Place(node, from);
    const auto self = static_cast<int>(to.nodes.size());
    to.nodes.push_back(std::move(node));
    for (const int child : from.children)
        AddNode(to, model, child, self, depth + 1);
}

} // namespace

GltfModel GltfModel::Read(std::span<const std::byte> file, const Path& folder)
{
    const tinygltf::Model from = Parse(file, folder);
    GltfModel model;
    for (const tinygltf::Image& image : from.images)
        model.pictures.push_back(PictureOf(from, image));
    for (const tinygltf::Mesh& mesh : from.meshes)
        model.shapes.push_back(ShapeOf(from, mesh));
    // A file without scenes gives no nodes, though its shapes and pictures are kept. If it names
    // no default scene, the index is -1 and the first scene is used.
    if (!from.scenes.empty()) {
        for (const int root : At(from.scenes, std::max(from.defaultScene, 0)).nodes)
            AddNode(model, from, root, -1, 0);
    }
    return model;
}

} // namespace Quillmere
