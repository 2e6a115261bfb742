#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/graphics/Flat.hpp"
#include "engine/graphics/Material.hpp"
#include "engine/graphics/gpu/Context.hpp"
#include "engine/graphics/gpu/GlObject.hpp"
#include "engine/graphics/gpu/Program.hpp"

#include <span>

namespace Quillmere {

class WorldPainter;

/// What the GPU holds of a texture. Flat drawing uses the copy `bytes`, whose colours shaders read as they are stored.
/// The world uses `light`, whose colours they read as linear light. Each copy is made at its first use.
class GpuTexture {
public:
    explicit GpuTexture(std::shared_ptr<Leftovers> gpu) : gpu(std::move(gpu)) {}

    struct Copy {
        GlTexture texture;
        bool isSentWhole = false;     // each edit sends all of it: mipmaps depend on neighbours
        std::optional<Rect> outdated; // edited, but not sent yet
    };

    void Outdate(Rect);

    std::shared_ptr<Leftovers> gpu; // identifies the Gpu that holds this
    Copy bytes, light;
    GlFrame frame; // only for targets, as is `depth`
    GlDepth depth;
    long drawings = 0; // into a target
};

/// The one GPU of the process: its context, and what it holds of textures and shaders.
class Gpu {
public:
    /// Opens a GPU without a window when none is open.
    static Gpu& Current();
    static Gpu& OpenOn(SDL_Window*);
    /// Textures are sent again when a new GPU is opened.
    static void Close();
    /// Opens the GPU anew when the system has taken it away, or when it belongs to another window; null accepts any.
    /// Call it only between frames.
    static void Revive(SDL_Window*);
    /// How often something was drawn into the target. 0 again after the system took the GPU away.
    static long DrawingsInto(const Target&);

    explicit Gpu(SDL_Window*);
    Gpu(const Gpu&) = delete;
    ~Gpu();

    enum class As { Bytes, Light };
    /// Gives a texture to the shader; null is white. Returns which copy the shader got: some textures have only one.
    As Bind(int unit, const Texture*, As wanted);

    struct Size {
        int width = 0, height = 0;

        bool operator==(const Size&) const = default;
    };
    /// Null draws into the window.
    Size DrawInto(const Target*);
    /// Null reads the window.
    Image Read(const Target*, const Rect& part);
    /// Logs one error when OpenGL was called wrongly since the last call of this.
    static void ReportErrors();
    void GrabWindow(const Target& to);

    /// Makes the shader's program the current one. Null, with one error line, when it doesn't compile here.
    const Program* Use(const Shader&);
    /// Gives the current program the values that it reads from the material.
    void SetValues(const Program&, const Material&, As);
    static void SetBlend(const Material&);

    /// Prepares the program and the target for StreamFlat; a null target is the window. Returns the target's size.
    Size BeginFlat(const Program&, const Target* to);
    void StreamFlat(std::span<const FlatVertex>, std::span<const std::uint32_t> indices);
    /// Draws only inside this rectangle from now on. Its y counts from the top of the picture.
    static void Clip(const Rect&, int pictureHeight);

    /// Makes a texture without a size, and binds it.
    GlTexture NewTexture(const TextureKind&, bool mipmaps);
    /// Makes a frame that draws into a texture, and binds it. With `depth` it gets a depth buffer of 24 bits.
    GlFrame NewFrame(GLuint texture, Size, GlDepth* depth);
    bool Has(std::string_view extension) const;

    WorldPainter& World();

    /// The list of GL objects whose owners are gone. Each GPU has its own list, which also identifies the GPU.
    const std::shared_ptr<Leftovers>& LeftoverList() const { return _leftovers; }

private:
    GpuTexture& Of(const Texture&);
    void Send(const Texture&, GpuTexture::Copy&, As);
    void SendWhole(const Texture&, GpuTexture::Copy&, As);
    void SendPart(const Texture&, const GpuTexture::Copy&);
    void MakeTarget(const Target&, GpuTexture&);
    void DeleteLeftovers();

    Context _context;
    std::shared_ptr<Leftovers> _leftovers = std::make_shared<Leftovers>();
    std::unordered_map<const Shader*, std::optional<Program>> _programs;
    GLint _largest = 0;
    float _mostAnisotropy = 1;
    Texture _white, _clear;
    std::unique_ptr<WorldPainter> _world;
    GLuint _flatArray = 0, _flatVertices = 0, _flatIndices = 0;
};

} // namespace Quillmere
