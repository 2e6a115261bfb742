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

/// What the GPU holds of a texture: a copy for flat drawing, which reads bytes, and one for the world, which reads
/// light. Each is made at its first use.
class GpuTexture {
public:
    explicit GpuTexture(std::shared_ptr<Leftovers> gpu) : gpu(std::move(gpu)) {}

    struct Copy {
        GlTexture texture;
        bool isSentWhole = false;     // after each edit, for its pixels depend on their neighbours
        std::optional<Rect> outdated; // the part that was edited since
    };

    void Outdate(Rect);

    std::shared_ptr<Leftovers> gpu; // tells whose it is
    Copy bytes, light;
    GlFrame frame; // of a target
    GlDepth depth;
    bool drawn = false; // a target that has contents
};

/// The one GPU of the process: its context, and what it holds of textures and shaders.
class Gpu {
public:
    /// Opens one without a window when there is none.
    static Gpu& Current();
    static Gpu& OpenOn(SDL_Window*);
    /// Textures are sent again when a new GPU is opened.
    static void Close();
    /// Opens another GPU when the system has taken this one away, or when it isn't this window's. A null window: any
    /// will do. Between frames only, since frames hold on to it.
    static void Revive(SDL_Window*);
    static bool HasContents(const Target&);

    explicit Gpu(SDL_Window*);
    Gpu(const Gpu&) = delete;
    ~Gpu();

    enum class As { Bytes, Light };
    /// Gives a texture to the shader, and first sends what is new of it; null is white. The answer is how the shader
    /// gets it: a target has one form only.
    As Bind(int unit, const Texture*, As wanted);

    struct Size {
        int width = 0, height = 0;

        bool operator==(const Size&) const = default;
    };
    /// Null is the window.
    Size DrawInto(const Target*);
    /// Null is the window.
    Image Read(const Target*, const Rect& part);
    /// One error line when something was called wrongly since the last call of this.
    static void ReportErrors();
    void GrabWindow(const Target& to);

    /// Makes the shader's program the current one. Null, with one error line, when it doesn't compile here.
    const Program* Use(const Shader&);
    /// Gives the current program the values that it reads from the material.
    void SetValues(const Program&, const Material&, As);
    static void SetBlend(const Material&);

    /// What follows are flat triangles; null is the window. The texture places count as the program wants.
    Size BeginFlat(const Program&, const Target* to);
    void StreamFlat(std::span<const FlatVertex>, std::span<const std::uint32_t> indices);
    /// Limits what is drawn next to a rectangle that counts from the top left of a picture.
    static void Clip(const Rect&, int pictureHeight);

    /// Makes a texture without a size. It is bound, as is the frame below.
    GlTexture NewTexture(const TextureKind&, bool mipmaps);
    /// Makes a frame that draws into a texture. With `depth` it gets one of 24 bits.
    GlFrame NewFrame(GLuint texture, Size, GlDepth* depth);
    bool Has(std::string_view extension) const;

    WorldPainter& World();

    /// Where GL objects of this GPU go in the end. Tells it from GPUs before it.
    const std::shared_ptr<Leftovers>& Rest() const { return _leftovers; }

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
