/*
 * Feeds arbitrary bytes to the glTF reader, starting from a document that carries its geometry
 * inside itself. The buffer's 39 bytes are three corners of three 4-byte floats, which makes 36,
 * and three 1-byte indices from offset 36 on.
 */
#include "game/assets/GltfModel.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

/// A triangle below a node.
constexpr std::string_view Triangle = R"({"asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}],
"nodes": [{"translation": [2, 0, 0], "children": [1]}, {"mesh": 0, "matrix": [1,0,0,0,0,1,0,0,0,0,1,0,0,0,0,1]}],
"meshes": [{"primitives": [{"attributes": {"POSITION": 0, "COLOR_0": 0}, "indices": 1, "material": 0}]}],
"materials": [{"pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1], "baseColorTexture": {"index": 0}}}],
"textures": [{"source": 0}], "images": [{"bufferView": 1, "mimeType": "image/png"}],
"accessors": [{"bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3"},
{"bufferView": 1, "componentType": 5121, "count": 3, "type": "SCALAR"}],
"bufferViews": [{"buffer": 0, "byteLength": 36}, {"buffer": 0, "byteOffset": 36, "byteLength": 3}],
"buffers": [{"byteLength": 39, "uri": "data:application/octet-stream;base64,AACAPwAAAAAAAAAAAAAAAAAAgD8AAAAAAAAAAAAAAAAAAIA/AAEC"}]})";

FUZZ(GltfModel, "glTF model", {Bytes(Triangle)})
{
    // The second argument is a path that this target neither creates nor fills.
    GltfModel::Read(data, std::filesystem::temp_directory_path() / "nothing");
}
