#pragma once

#include "engine/graphics/Shader.hpp"

#include <GLES3/gl3.h>

namespace Quillmere {

/// A compiled shader, with the values it reads.
struct Program {
    struct Uniform {
        NameId name;
        bool isValue = false; // set by a Material; such names begin with "_"
        GLint location = -1;
        GLenum type = 0;
        int count = 1;
        int unit = -1; // the texture unit; -1 for other values
    };

    static constexpr GLuint GlobalsBinding = 0, ViewBinding = 1; // binding points of the blocks in shaders/globals.glsl

    GLuint name = 0;
    std::vector<Uniform> uniforms;

    GLint Location(NameId) const; // -1 when the shader doesn't read the value
    /// Does nothing when the shader doesn't read such a texture.
    void Bind(NameId sampler, GLuint texture) const;
};

/// Throws InvalidData with the compiler's words.
Program Compile(const Shader&);

} // namespace Quillmere
