#pragma once

#include <GLES3/gl3.h>

namespace Quillmere {

/// GL objects whose owners are gone. Owners may go at any moment, so these are deleted when the GPU is next used.
struct Leftovers {
    std::vector<GLuint> textures, buffers, frames, depths, arrays;
};

/// A GL object with one owner.
template <std::vector<GLuint> Leftovers::* Kind>
class GlObject {
public:
    GlObject() = default;
    GlObject(GLuint name, std::shared_ptr<Leftovers> end) : _name(name), _end(std::move(end)) {}
    GlObject(GlObject&& other) noexcept : _name(std::exchange(other._name, 0)), _end(std::move(other._end)) {}
    GlObject& operator=(GlObject&& other) noexcept
    {
        std::swap(_name, other._name);
        std::swap(_end, other._end);
        return *this;
    }
    ~GlObject()
    {
        if (_name)
            ((*_end).*Kind).push_back(_name);
    }

    operator GLuint() const { return _name; }

private:
    GLuint _name = 0;
    std::shared_ptr<Leftovers> _end;
};

using GlTexture = GlObject<&Leftovers::textures>;
using GlBuffer = GlObject<&Leftovers::buffers>;
using GlFrame = GlObject<&Leftovers::frames>;
using GlDepth = GlObject<&Leftovers::depths>;
using GlArray = GlObject<&Leftovers::arrays>;

} // namespace Quillmere
