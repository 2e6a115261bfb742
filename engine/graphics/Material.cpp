/*
 * Keeps the named values that shaders read: a material's own in a list that is searched in order,
 * the shared ones in a process-wide map. Setting a different value raises changesOfPictures, which
 * asks for a new frame.
 */
#include "engine/graphics/Material.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Changes.hpp"

namespace Quillmere {

static constinit ProcessWide<std::map<NameId, Vec4>> _globals;

NameId AreaOf(NameId texture)
{
    return Name(TextOf(texture) + "Area");
}

void Material::Set(NameId name, Value value)
{
    for (auto& [known, old] : _values) {
        if (known == name) {
            // Adds 1 only if the value differs, and must compare before the move.
            changesOfPictures += old != value;
            old = std::move(value);
            return;
        }
    }
    changesOfPictures++;
    _values.emplace_back(name, std::move(value));
}

const Value* Material::Find(NameId name) const
{
    // The pointer returned holds only until a new name is set, which may move the list.
    for (const auto& [known, value] : _values) {
        if (known == name)
            return &value;
    }
    return nullptr;
}

float Material::Number(NameId name, float otherwise) const
{
    const Value* value = Find(name);
    const float* number = value ? std::get_if<float>(value) : nullptr;
    return number ? *number : otherwise;
}

void Material::SetArea(NameId texture, Vec2 scale, Vec2 offset)
{
    Set(AreaOf(texture), Vec4{scale.x, scale.y, offset.x, offset.y});
}

void Globals::Set(NameId name, Vec4 value)
{
    // An unknown name starts at zero, so setting it to zero first counts as no change.
    Vec4& old = (*_globals)[name];
    changesOfPictures += old != value;
    old = value;
}

Vec4 Globals::Get(NameId name)
{
    const auto found = _globals->find(name);
    return found != _globals->end() ? found->second : Vec4{};
}

} // namespace Quillmere
