/*
 * Turns a glTF file into a tree of scene objects under one inactive holder. The file is read into
 * a GltfModel, its pictures become materials, and a single pass over the nodes then makes an
 * object for each, with a renderer where the node has a shape. Nodes, shapes and pictures refer to
 * each other by index, so the lists built here keep the model's order. A standard exception on the
 * way ends in a logged warning and a null handle.
 */
#include "game/world/model/scene/GltfModelConverter.hpp"

#include "engine/base/Files.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/GltfModel.hpp"
#include "game/world/model/scene/WorldShaders.hpp"

namespace Quillmere {

using WorldShaders::Surface;

// Passed to ReadFile as its limit; 1 << 28 is 268435456.
constexpr std::uint64_t LargestFile = 1 << 28;

// Gives one material for each picture, at the same index, even where the picture is missing, so
// that the indices in Shape::pictures stay valid. The pictures are moved out of the model, so this
// can be done only once per model.
static std::vector<std::shared_ptr<Material>> MaterialsOf(GltfModel& model)
{
    std::vector<std::shared_ptr<Material>> materials;
    for (auto& picture : model.pictures) {
        materials.push_back(WorldShaders::Create(picture ? Surface::TexturedPolygon : Surface::Polygon));
        if (picture)
            materials.back()->Set(Name("_MainTex"), std::make_shared<Texture>("model", std::move(*picture),
                                                                              TextureKind{.filter = Filter::Mipmaps,
                                                                                          .tiling = Tiling::Repeat}));
    }
    return materials;
}

Handle<SceneObject> GltfModelConverter::BuildVisual(const Path& file)
{
    try {
        GltfModel model = GltfModel::Read(ReadFile(file, LargestFile), file.parent_path());
        const auto pictured = MaterialsOf(model);
        const auto plain = WorldShaders::Create(Surface::Polygon);
        SceneObject& holder = _scene->Create(file.stem().string());
        holder.SetActive(false);
        std::vector<SceneObject*> objects;
        for (const GltfModel::Node& node : model.nodes) {
            // A parent must come before its children in model.nodes, because its object is looked
            // up among those already made. A negative parent means the node hangs directly from
            // the holder.
            SceneObject* const parent = node.parent < 0 ? &holder : objects[node.parent];
            SceneObject& object = *objects.emplace_back(&_scene->Create(node.name, parent));
            object.SetPosition(node.position);
            object.SetRotation(node.rotation);
            object.SetScale(node.scale);
            // A node without a shape still keeps its object: children may hang from it, and later
            // parent indices count it.
            if (node.shape < 0)
                continue;
            const GltfModel::Shape& shape = model.shapes[node.shape];
            auto& shown = object.Add<MeshRenderer>();
            shown.mesh = shape.mesh;
            for (const int picture : shape.pictures)
                shown.materials.push_back(picture < 0 ? plain : pictured[picture]);
        }
        return &holder;
    } catch (const std::exception& error) {
        _logger.LogWarning("glTF load failed for {File}: {Reason}", file.string(), error.what());
        return nullptr;
    }
}

} // namespace Quillmere
