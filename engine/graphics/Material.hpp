#pragma once

#include "engine/graphics/Shader.hpp"
#include "engine/graphics/Texture.hpp"

#include <variant>

namespace Quillmere {

/// A value that a shader reads. Whole numbers are floats, too.
using Value = std::variant<float, Vec4, std::vector<Vec4>, TexturePtr>;

/// The name of the value that says which part of a texture is shown: `_MainTexArea` for `_MainTex`.
NameId AreaOf(NameId texture);

/// A shader, and the values that it reads.
///
/// A material keeps values that its shader doesn't read, for the shader may be changed later. Values that were never
/// set are 0, textures white. Without a shader nothing is drawn.
class Material {
public:
    explicit Material(const Shader* shader) : queue(shader ? shader->queue : 2000), _shader(shader) {}

    void Set(NameId, Value);
    void Set(NameId name, float number) { Set(name, Value(number)); }
    /// Null when the value was never set.
    const Value* Find(NameId) const;
    float Number(NameId, float otherwise = 0) const;
    /// Shows only a part of a texture, given by its size and its lower left corner, from 0 to 1.
    void SetArea(NameId texture, Vec2 scale, Vec2 offset);

    const Shader* GetShader() const { return _shader; }
    /// Keeps the values and the queue.
    void SetShader(const Shader* shader) { _shader = shader; }

    /// Unique: a copied material gets a new number.
    std::uint64_t Id() const { return _id; }

    std::string name;
    int queue; // lower ones are drawn first; starts as the shader's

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
