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

    /// This part was edited.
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
    /// All of it goes; textures are sent again when a new one is opened.
    static void Close();
    /// Opens another one when the system has taken this one away, or when it isn't this window's. Null: any will do.
    /// Between frames only: some hold on to it.
    static void Revive(SDL_Window*);
    static bool HasContents(const Target&);

    explicit Gpu(SDL_Window*);
    Gpu(const Gpu&) = delete;
    ~Gpu();

    enum class As { Bytes, Light };
    /// Gives a texture to the shader, and first sends what is new of it; null is white. The answer is how the shader
    /// gets it: a target has one form only, and so has a texture whose pixels were dropped.
    As Bind(int unit, const Texture*, As wanted);

    struct Size {
        int width = 0, height = 0;

        bool operator==(const Size&) const = default;
    };
    /// What follows is drawn into it. Null is the window.
    Size DrawInto(const Target*);
    /// Null is the window.
    Image Read(const Target*, const Rect& part);
    /// One error line when something was called wrongly since it was last asked.
    static void ReportErrors();
    /// Copies the window.
    void GrabWindow(const Target& to);

    /// Makes it the current one. Null, with one error line, when it doesn't compile here.
    const Program* Use(const Shader&);
    /// Gives the current program what the material has of its values.
    void SetValues(const Program&, const Material&, As);
    static void SetBlend(const Material&);

    /// Draws flat triangles into a target; null is the window. The texture places count as the program wants.
    Size BeginFlat(const Program&, const Target* to);
    void StreamFlat(std::span<const FlatVertex>, std::span<const std::uint32_t> indices);
    /// Limits what follows to a rectangle that counts from the top left of a picture.
    static void Clip(const Rect&, int pictureHeight);

    /// Whether the GPU has an extension.
    bool Has(std::string_view extension) const;

    /// Draws the world.
    WorldPainter& World();

    /// Where its objects go in the end; tells it from GPUs before it.
    const std::shared_ptr<Leftovers>& Rest() const { return _leftovers; }

private:
    GpuTexture& Of(const Texture&);
    void Send(const Texture&, GpuTexture::Copy&, As);
    void SendCopy(const Texture&, GpuTexture::Copy&, As);
    void SendWhole(const Texture&, GpuTexture::Copy&, As);
    void SendPart(const Texture&, const GpuTexture::Copy&);
    void MakeTarget(const Target&, GpuTexture&);
    GlTexture NewTexture(const TextureKind&, bool mipmaps);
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
