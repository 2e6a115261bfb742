/*
 * Reads small glTF models from a scratch folder, and checks the numbers that GltfModel makes of
 * them and what GltfModelConverter leaves in a scene. Triangle writes the JSON from a set of Words
 * whose defaults describe a sound model, so a test can change one word to break one thing. The
 * fixture lays down the binary data and the picture beforehand, and File adds the JSON that refers
 * to them.
 */
#include "game/assets/GltfModel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/world/model/scene/GltfModelConverter.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Words {
    std::string count = "3", triangles = "triangle.bin", picture = "red.png", child = "1", source = "0";
};

/// A triangle with a picture. Its node stands to the left, below another one.
std::string Triangle(const Words& words)
{
    return fmt::format(R"({{"asset": {{"version": "2.0"}}, "scene": 0, "scenes": [{{"nodes": [0]}}],
        "nodes": [{{"name": "cart", "translation": [2, 0, 0], "children": [{}]}},
                  {{"name": "flag", "mesh": 0, "rotation": [0, 0.70710678, 0, 0.70710678], "scale": [1, 2, 1]}}],
        "meshes": [{{"primitives": [{{"attributes": {{"POSITION": 0, "TEXCOORD_0": 1}}, "material": 0}}]}}],
        "materials": [{{"pbrMetallicRoughness": {{"baseColorTexture": {{"index": 0}}}}}}],
        "textures": [{{"source": {}}}], "images": [{{"uri": "{}"}}],
        "accessors": [{{"bufferView": 0, "componentType": 5126, "count": {}, "type": "VEC3"}},
                      {{"bufferView": 1, "componentType": 5126, "count": 3, "type": "VEC2"}}],
        "bufferViews": [{{"buffer": 0, "byteLength": 36}}, {{"buffer": 0, "byteOffset": 36, "byteLength": 24}}],
        "buffers": [{{"uri": "{}", "byteLength": 60}}]}})",
                       words.child, words.source, words.picture, words.count, words.triangles);
}

class Models : public testing::Test {
protected:
    Models()
    {
        // Three places of 12 bytes, then three texture coordinates of 8: 36 + 24 = 60 bytes, as
        // the buffer views in Triangle say.
        constexpr float numbers[] = {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 1, 0, 0, 1};
        std::filesystem::create_directory(folder / "models");
        WriteFile(folder / "models/triangle.bin", std::as_bytes(std::span(numbers)));
        // The same bytes also lie outside the models folder, so a path that leaves it is refused
        // for where it leads and not because a file is lost.
        WriteFile(folder / "triangle.bin", std::as_bytes(std::span(numbers)));
        WriteFile(folder / "models/red.png", EncodePng({1, 1, {{255, 0, 0, 255}}}));
    }
    // Each call overwrites the same file, so a model has to be read before the next one is
    // written.
    Path File(const Words& words)
    {
        WriteFile(folder / "models/flag.gltf", Triangle(words));
        return folder / "models/flag.gltf";
    }

    TestFolder folder;
};

TEST_F(Models, AreTurnedToOurSpace)
{
    const GltfModel model = GltfModel::Read(ReadFile(File({}), 10000), folder / "models");
    ASSERT_EQ(model.nodes.size(), 2u);
    // The x axis is mirrored: a translation of 2 becomes -2, and the rotation that took z to x now
    // takes it to -x.
    EXPECT_EQ(model.nodes[0].position, (Vec3{-2, 0, 0}));
    EXPECT_EQ(model.nodes[1].parent, 0);
    const Vec3 forward = model.nodes[1].rotation * Vec3{0, 0, 1}; // was turned from z to x
    EXPECT_NEAR(forward.x, -1, 1e-5);
    const Mesh& flag = *model.shapes.at(0).mesh;
    EXPECT_EQ(flag.vertices.at(0).place, (Vec3{-1, 0, 0}));
    // The file has (0, 0) for this corner; v is counted from the other end, 1 - 0 = 1.
    EXPECT_EQ(flag.vertices[0].uv0, (Vec2{0, 1}));
    ASSERT_EQ(flag.indices.size(), 3u);
    const auto corner = [&](std::size_t i) { return flag.vertices[flag.indices[i]].place; };
    // Mirroring turns a triangle's back to the front unless two corners are swapped. In the file's
    // order the mirrored places would give (1, -1, -1).
    const Vec3 front = Cross(corner(1) - corner(0), corner(2) - corner(0));
    EXPECT_EQ(front, (Vec3{-1, 1, 1})) << "its front is still the front";
    EXPECT_EQ(model.pictures.at(0)->pixels.at(0), (Pixel{255, 0, 0, 255}));
}

TEST_F(Models, ThatAreBrokenLeaveNothing)
{
    const auto scene = std::make_shared<Scene>(FrameLoop::Current());
    const auto converter = std::make_shared<GltfModelConverter>(scene);
    const auto build = [&](const Path& file) { return converter->BuildVisual(file); };
    // Four places would take 48 bytes of a view that has 36. The huge count is 2^62, and at 12
    // bytes each that is 3 * 2^64, which wraps to 0 in 64 bits and would slip through a plain
    // comparison of sizes.
    const Words broken[] = {
        {.count = "4"},                   // reaches into the next list
        {.count = "4611686018427387904"}, // 64 bits aren't enough for its size
        {.triangles = "../triangle.bin"}, // outside its folder
        {.triangles = "%2e%2e/triangle.bin"},
        {.child = "0"}, // below itself
        {.child = "7"},
        {.source = "7"},
    };
    for (const Words& words : broken)
        EXPECT_FALSE(build(File(words))) << Triangle(words);
    EXPECT_FALSE(build(folder / "models/none.glb"));
    // A model that fails halfway must not leave behind renderers that were already made for it.
    EXPECT_TRUE(scene->All<MeshRenderer>(true).empty());

    const auto flag = build(File({.picture = "lost.png"}));
    ASSERT_TRUE(flag) << "a picture alone costs only itself";
    EXPECT_EQ(flag->name, "flag");
    EXPECT_FALSE(flag->IsActive());
    EXPECT_EQ(flag->FindAll<MeshRenderer>(true).size(), 1u);
}

} // namespace
