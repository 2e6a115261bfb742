#pragma once

#include "engine/graphics/Shader.hpp"
#include "engine/graphics/Texture.hpp"

#include <variant>

namespace Quillmere {

/// A value of a shader. Whole numbers are floats too.
using Value = std::variant<float, Vec4, std::vector<Vec4>, TexturePtr>;

/// The name under which shaders read which part of a texture is shown: `_MainTexArea`.
NameId AreaOf(NameId texture);

/// A shader with its values.
///
/// Keeps any value, also one that its shader doesn't read, so that the shader may be changed later. Values that were
/// never set are 0, textures white. Without a shader nothing is drawn.
class Material {
public:
    explicit Material(const Shader* shader) : queue(shader ? shader->queue : 2000), _shader(shader) {}

    void Set(NameId, Value);
    void Set(NameId name, float number) { Set(name, Value(number)); }
    /// Null when it was never set.
    const Value* Find(NameId) const;
    float Number(NameId, float otherwise = 0) const;
    /// Which part of a texture is shown: its size and its lower left corner.
    void SetArea(NameId texture, Vec2 scale, Vec2 offset);

    const Shader* GetShader() const { return _shader; }
    /// Values and queue stay.
    void SetShader(const Shader* shader) { _shader = shader; }

    /// A copy gets a number of its own.
    std::uint64_t Id() const { return _id; }

    std::string name;
    int queue; // drawn in this order; starts as the shader's

private:
    Identity _id;
    const Shader* _shader;
    std::vector<std::pair<NameId, Value>> _values;
};

/// Values that all shaders share. A number sits in x; what was never set is 0.
namespace Globals {
void Set(NameId, Vec4);
Vec4 Get(NameId);
} // namespace Globals

} // namespace Quillmere
