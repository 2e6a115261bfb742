/*
 * Copies a mesh into GPU buffers on construction and records in a vertex array where each
 * attribute lies. The mesh's id and the GPU's leftover list are kept as the key by which IsOf
 * tells whether these buffers still fit.
 */
#include "engine/graphics/gpu/GpuMesh.hpp"

namespace Quillmere {

GpuMesh::GpuMesh(const Mesh& mesh, const Gpu& gpu) : _mesh(mesh.id), _gpu(gpu.LeftoverList())
{
    std::array<GLuint, 2> buffers{};
    GLuint name = 0;
    glGenVertexArrays(1, &name);
    glGenBuffers(2, buffers.data());
    array = {name, _gpu};
    _vertices = {buffers[0], _gpu};
    _indices = {buffers[1], _gpu};

    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh.vertices.size() * sizeof(MeshVertex)),
                 mesh.vertices.data(), GL_STATIC_DRAW);
    // The vertex array stores this binding, so it has to be bound before. It doesn't store
    // GL_ARRAY_BUFFER: each glVertexAttribPointer below takes over the buffer bound there at that
    // moment.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh.indices.size() * sizeof(std::uint32_t)),
                 mesh.indices.data(), GL_STATIC_DRAW);
    // Bytes are normalized, so a colour part of 255 reaches the shader as 1.0.
    const auto attribute = [](GLuint index, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(MeshVertex),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(MeshVertex, place));
    attribute(1, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color));
    attribute(2, 2, GL_FLOAT, offsetof(MeshVertex, uv0));
    attribute(3, 2, GL_FLOAT, offsetof(MeshVertex, uv1));
    attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, mapColor));
}

} // namespace Quillmere
