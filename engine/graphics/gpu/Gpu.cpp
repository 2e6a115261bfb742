/*
 * Holds the process's Gpu and turns textures, targets and shaders into GL objects when they are
 * first needed. Callers get it from Current or OpenOn, choose a program with Use, bind a
 * destination with DrawInto or BeginFlat, then set values and blending and draw. A texture keeps
 * its GpuTexture, which remembers the leftovers of the Gpu that made it; comparing these shows
 * whether its GL names belong to the present context. Names whose owners are gone wait in the
 * leftovers until Current deletes them.
 */
#include "engine/graphics/gpu/Gpu.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Changes.hpp"
#include "engine/graphics/Levels.hpp"
#include "engine/graphics/gpu/WorldPainter.hpp"

#include <GLES2/gl2ext.h>

namespace Quillmere {

static constinit ProcessWide<std::unique_ptr<Gpu>> _gpu;

namespace {
Rect Whole(const Image& image)
{
    return {0, 0, static_cast<float>(image.width), static_cast<float>(image.height)};
}

/// The whole pixels that a rectangle touches.
struct Area {
    int x, y, width, height;

    // The sizes use x and y, which must therefore stay declared before them. An edge from 1.2 to
    // 3.5 gives x 1 and width 4 - 1 = 3.
    explicit Area(const Rect& r)
        : x(Floor(r.x)), y(Floor(r.y)), width(Ceiling(r.Right()) - x), height(Ceiling(r.Bottom()) - y)
    {
    }
};

Image Dot(Pixel color)
{
    return {1, 1, {color}};
}

GLint Wrapping(Tiling tiling)
{
    switch (tiling) {
    case Tiling::Clamp:
        return GL_CLAMP_TO_EDGE;
    case Tiling::Repeat:
        return GL_REPEAT;
    case Tiling::Mirror:
        return GL_MIRRORED_REPEAT;
    }
    return GL_CLAMP_TO_EDGE;
}
} // namespace

// Marks both copies, since each is sent on its own and may lag behind the other. A second change
// before sending stretches the rectangle over both: 0 to 10 and 20 to 30 become 0 to 30, with the
// untouched pixels between.
void GpuTexture::Outdate(Rect part)
{
    for (Copy* copy : {&bytes, &light}) {
        if (!copy->outdated) {
            copy->outdated = part;
            continue;
        }
        const Rect old = *copy->outdated;
        const float x = std::min(old.x, part.x);
        const float y = std::min(old.y, part.y);
        copy->outdated = Rect{x, y, std::max(old.Right(), part.Right()) - x, std::max(old.Bottom(), part.Bottom()) - y};
    }
}

// Opens a Gpu without a window if there is none. The context is made current before leftovers are
// deleted, because GL deletes names in whichever context is current.
Gpu& Gpu::Current()
{
    if (!*_gpu)
        *_gpu = std::make_unique<Gpu>(nullptr);
    (*_gpu)->_context.Use();
    (*_gpu)->DeleteLeftovers();
    return **_gpu;
}

Gpu& Gpu::OpenOn(SDL_Window* window)
{
    // The old context goes before the new one is made; the assignment alone would build the new
    // one first. References to the old Gpu end here.
    Close();
    *_gpu = std::make_unique<Gpu>(window);
    return **_gpu;
}

void Gpu::Revive(SDL_Window* window)
{
    // Without a window, any open Gpu will do. If a new one is opened, textures no longer match its
    // leftovers and are sent again when next bound, while targets start out cleared.
    const bool isHere = *_gpu && (!window || (*_gpu)->_context.Window() == window);
    if (!isHere || !(*_gpu)->_context.Use())
        OpenOn(window);
}

void Gpu::Close()
{
    _gpu->reset();
}

long Gpu::DrawingsInto(const Target& target)
{
    // A target drawn by an earlier Gpu counts as 0, since its picture went with that context.
    const bool isHere = *_gpu && target._gpu && target._gpu->gpu == (*_gpu)->_leftovers;
    return isHere ? target._gpu->drawings : 0;
}

Gpu::Gpu(SDL_Window* window) : _context(window), _white("white", Dot({255, 255, 255, 255})), _clear("clear", Dot({}))
{
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &_largest);
    const std::string_view renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (window) // tests and tools have none
        Log("").Write(LogLevel::Information, fmt::format("Graphics card: {}", renderer));
    const bool isSoftware = renderer.find("llvmpipe") != renderer.npos; // has slow filters
    if (!isSoftware && Has("GL_EXT_texture_filter_anisotropic"))
        glGetFloatv(GL_MAX_TEXTURE_MAX_ANISOTROPY_EXT, &_mostAnisotropy);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);

    glGenVertexArrays(1, &_flatArray);
    glGenBuffers(1, &_flatVertices);
    glGenBuffers(1, &_flatIndices);
    // The vertex array remembers the index buffer and, for each attribute, the buffer and layout.
    // StreamFlat thus only has to bind it and refill the buffers.
    glBindVertexArray(_flatArray);
    glBindBuffer(GL_ARRAY_BUFFER, _flatVertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _flatIndices);
    const auto attribute = [](GLuint index, GLint size, GLenum type, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(FlatVertex),
                              reinterpret_cast<const void*>(offset));
    };
    attribute(0, 2, GL_FLOAT, offsetof(FlatVertex, place));
    attribute(1, 2, GL_FLOAT, offsetof(FlatVertex, uv));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(FlatVertex, color));
}

Gpu::~Gpu() = default; // the context takes everything with it

bool Gpu::Has(std::string_view extension) const
{
    const std::string_view all = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    return all.find(extension) != std::string_view::npos;
}

WorldPainter& Gpu::World()
{
    if (!_world)
        _world = std::make_unique<WorldPainter>(*this);
    return *_world;
}

void Gpu::DeleteLeftovers()
{
    // Clearing the list matters as much as deleting: GL may hand out a deleted name again, and a
    // second deletion would then hit a living object.
    const auto empty = [](std::vector<GLuint>& names, void (*destroy)(GLsizei, const GLuint*)) {
        if (!names.empty())
            destroy(static_cast<GLsizei>(names.size()), names.data());
        names.clear();
    };
    empty(_leftovers->frames, glDeleteFramebuffers);
    empty(_leftovers->textures, glDeleteTextures);
    empty(_leftovers->depths, glDeleteRenderbuffers);
    empty(_leftovers->arrays, glDeleteVertexArrays);
    empty(_leftovers->buffers, glDeleteBuffers);
}

const Program* Gpu::Use(const Shader& shader)
{
    // A shader is compiled at first use. If that fails, the empty entry stays, so the error is
    // logged once and later calls give null without another try.
    const auto [found, isNew] = _programs.try_emplace(&shader);
    if (isNew) {
        try {
            found->second = Compile(shader);
        } catch (const Errors::InvalidData& error) {
            Log("").Write(LogLevel::Error, error.what());
        }
    }
    if (!found->second)
        return nullptr;
    glUseProgram(found->second->name);
    return &*found->second;
}

GpuTexture& Gpu::Of(const Texture& texture)
{
    // Only targets get storage here, as they have no pixels to send. Other textures stay empty
    // until Bind sends them.
    if (!texture._gpu || texture._gpu->gpu != _leftovers) {
        texture._gpu = std::make_shared<GpuTexture>(_leftovers);
        if (const auto* target = dynamic_cast<const Target*>(&texture))
            MakeTarget(*target, *texture._gpu);
    }
    return *texture._gpu;
}

// Leaves the new texture bound, and callers rely on that when they give it storage or levels next.
GlTexture Gpu::NewTexture(const TextureKind& kind, bool mipmaps)
{
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    const GLint near = kind.filter == Filter::Point ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_LINEAR : near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, Wrapping(kind.tiling));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, Wrapping(kind.tiling));
    if (kind.anisotropy > 1 && _mostAnisotropy > 1)
        glTexParameterf(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT,
                        std::min(static_cast<float>(kind.anisotropy), _mostAnisotropy));
    return {name, _leftovers};
}

GlFrame Gpu::NewFrame(GLuint texture, Size size, GlDepth* depth)
{
    GLuint name = 0;
    glGenFramebuffers(1, &name);
    // The frame takes the name before the variable is used again for the depth buffer. It also
    // stays bound, so that MakeTarget can clear it.
    GlFrame frame(name, _leftovers);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (depth) {
        glGenRenderbuffers(1, &name);
        *depth = {name, _leftovers};
        glBindRenderbuffer(GL_RENDERBUFFER, name);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, size.width, size.height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, name);
    }
    return frame;
}

void Gpu::MakeTarget(const Target& target, GpuTexture& gpu)
{
    const bool isWorld = target.Use() == Target::For::World;
    // A target fills just one of the two copies, and Bind later tells its kind by which one has a
    // texture.
    GpuTexture::Copy& copy = isWorld ? gpu.light : gpu.bytes;
    copy.texture = NewTexture(target.Kind(), false);
    glTexStorage2D(GL_TEXTURE_2D, 1, isWorld ? GL_SRGB8_ALPHA8 : GL_RGBA8, target.Width(), target.Height());
    gpu.frame = NewFrame(copy.texture, {target.Width(), target.Height()}, isWorld ? &gpu.depth : nullptr);
    // Clearing obeys the scissor, so a clip left over from earlier drawing would leave part of the
    // target unclear.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Gpu::Send(const Texture& texture, GpuTexture::Copy& copy, As as)
{
    const Image& image = texture._levels[0];
    const bool isTooLarge = image.width > _largest || image.height > _largest;
    // A part can be sent alone only if the copy holds the image's own pixels at their own places.
    // Changed pixels, smaller levels made here and scaled images have to be worked out from the
    // whole again.
    if (!copy.texture || copy.isSentWhole || isTooLarge)
        SendWhole(texture, copy, as);
    else if (copy.outdated)
        SendPart(texture, copy);
    copy.outdated.reset();
}

// Replaces the copy's texture instead of refilling it, since size, filter and number of levels may
// all differ. The new texture stays bound.
void Gpu::SendWhole(const Texture& texture, GpuTexture::Copy& copy, As as)
{
    TextureKind kind = texture.Kind();
    bool hasMipmaps = kind.filter == Filter::Mipmaps;
    if (as == As::Light && kind.tiling == Tiling::Repeat && kind.filter == Filter::Point) {
        // Ground of hard pixels repeats far into the distance, and would flicker there. Near ones are kept hard by the
        // shader.
        kind.filter = Filter::Smooth;
        kind.anisotropy = 4;
        hasMipmaps = true;
    }
    copy.texture = NewTexture(kind, hasMipmaps);

    // Stays empty unless the pixels must change; `levels` then refers to the texture's own images
    // without copying them.
    std::vector<Image> made;
    if (kind.isPremultiplied)
        std::ranges::transform(texture._levels, std::back_inserter(made), Divided);
    const Image& first = made.empty() ? texture._levels[0] : made[0];
    // Each side is cut to the limit by itself, and all levels give way to this one. With a limit
    // of 4096, an image of 8192 by 1024 becomes 4096 by 1024; texture coordinates run from 0 to 1,
    // so they still fit.
    if (first.width > _largest || first.height > _largest)
        made = {Scaled(first, std::min(first.width, _largest), std::min(first.height, _largest))};
    const std::vector<Image>& levels = made.empty() ? texture._levels : made;

    const bool isOpaque = std::ranges::all_of(levels[0].pixels, [](Pixel p) { return p.a == 255; });
    const bool isReady = levels.size() > 1 && made.empty(); // the mipmaps were made beforehand
    // Smooth filters mix the hidden colour of clear pixels into their neighbours. Opaque images
    // have no such pixels, point filters do not mix, and data must keep its exact values.
    const bool hasRims = !isOpaque && !isReady && kind.holds == Holds::Color && kind.filter != Filter::Point;
    // Remembered for Send: in these cases the GPU's pixels differ from the image's, or the smaller
    // levels were made by hand, and SendPart can do neither.
    copy.isSentWhole = kind.isPremultiplied || hasRims || (hasMipmaps && !isOpaque);
    const auto send = [&](int level, const Image& image) {
        const Image cleaned = hasRims ? WithoutRims(image) : Image();
        const Image& sent = hasRims ? cleaned : image;
        // With sRGB storage the GPU turns colours into linear light when it reads them. Plain
        // RGBA8 gives the stored values as they are.
        glTexImage2D(GL_TEXTURE_2D, level, as == As::Light ? GL_SRGB8_ALPHA8 : GL_RGBA8, sent.width, sent.height, 0,
                     GL_RGBA, GL_UNSIGNED_BYTE, sent.pixels.data());
    };
    send(0, levels[0]);
    if (!hasMipmaps)
        return;
    if (levels.size() > 1) {
        for (std::size_t i = 1; i < levels.size(); i++)
            send(static_cast<int>(i), levels[i]);
        // GL treats a texture as incomplete if its chain stops before 1 by 1, unless it is told
        // the last level: 3 for four levels.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, static_cast<GLint>(levels.size()) - 1);
    } else if (isOpaque) {
        glGenerateMipmap(GL_TEXTURE_2D);
    } else { // the GPU would mix the colour of clear pixels into their neighbours
        Image smaller = levels[0];
        // Goes on until both sides are 1, where GL expects the chain to end.
        for (int level = 1; smaller.width > 1 || smaller.height > 1; level++) {
            smaller = Halved(smaller);
            send(level, smaller);
        }
    }
}

void Gpu::SendPart(const Texture& texture, const GpuTexture::Copy& copy)
{
    const Image& image = texture._levels[0];
    // Cut to the image, so that the pointer below stays inside its pixels. In an image 100 wide, a
    // part at x 5, y 2 starts at pixel 205.
    const Area area(Whole(image).Intersect(*copy.outdated));
    const Pixel* first = image.pixels.data() + static_cast<std::ptrdiff_t>(area.y) * image.width + area.x;
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    // The rows of the part lie a whole image width apart in memory. The setting goes back to 0
    // afterwards, as other uploads have rows packed at their own width.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, image.width);
    glTexSubImage2D(GL_TEXTURE_2D, 0, area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, first);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    // Repeating textures are included because SendWhole may have given mipmaps to one with a point
    // filter.
    if (texture.Kind().filter == Filter::Mipmaps || texture.Kind().tiling == Tiling::Repeat)
        glGenerateMipmap(GL_TEXTURE_2D);
}

// Gives back the copy that was really bound, which can differ from the wanted one: data is bound
// as bytes, and a target has only the copy it was made with. A null texture becomes white.
Gpu::As Gpu::Bind(int unit, const Texture* texture, As wanted)
{
    if (!texture)
        texture = &_white;
    // Asked before Of, which would give an undrawn target its storage. Such a target is shown as a
    // clear dot instead.
    const bool isHere = texture->_gpu && texture->_gpu->gpu == _leftovers;
    if (texture->_levels.empty() && !isHere) // a target that was never drawn
        texture = &_clear;
    GpuTexture& gpu = Of(*texture);
    if (texture->Kind().holds == Holds::Data)
        wanted = As::Bytes;
    if (texture->_levels.empty()) // a target
        wanted = gpu.bytes.texture ? As::Bytes : As::Light;
    GpuTexture::Copy& copy = wanted == As::Bytes ? gpu.bytes : gpu.light;
    // The unit is chosen before Send, which binds the texture while sending it. Both ways below
    // thus end with the texture on this unit.
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    if (!copy.texture || copy.outdated)
        Send(*texture, copy, wanted);
    else
        glBindTexture(GL_TEXTURE_2D, copy.texture);
    return wanted;
}

// Null stands for the window, whose size is asked in real pixels, as these can outnumber the
// window's own units on dense displays. The viewport covers the whole picture and any earlier clip
// ends.
Gpu::Size Gpu::DrawInto(const Target* target)
{
    Size size;
    if (target) {
        GpuTexture& gpu = Of(*target);
        gpu.drawings++;
        changesOfPictures++;
        glBindFramebuffer(GL_FRAMEBUFFER, gpu.frame);
        size = {target->Width(), target->Height()};
    } else {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        SDL_GL_GetDrawableSize(_context.Window(), &size.width, &size.height);
    }
    glViewport(0, 0, size.width, size.height);
    glDisable(GL_SCISSOR_TEST);
    return size;
}

Image Gpu::Read(const Target* target, const Rect& part)
{
    // Widened to whole pixels, so the image can be larger than the part asked for. Rows are
    // counted and returned in GL's order, from the lower edge of the frame up.
    const Area area(part);
    Image image{area.width, area.height, {}};
    image.pixels.resize(static_cast<std::size_t>(area.width) * static_cast<std::size_t>(area.height));
    glBindFramebuffer(GL_FRAMEBUFFER, target ? Of(*target).frame : 0);
    glReadPixels(area.x, area.y, area.width, area.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    ReportErrors();
    return image;
}

void Gpu::ReportErrors()
{
    // Reading the error also clears it. It may stem from any GL call since the last check, not
    // just from the latest one.
    if (const GLenum error = glGetError(); error != GL_NO_ERROR)
        Log("").Write(LogLevel::Error, fmt::format("OpenGL reports error {:#x}.", error));
}

void Gpu::GrabWindow(const Target& to)
{
    DrawInto(&to); // drawn rather than copied, since the window has no alpha and the texture has
    // DrawInto bound the target for reading and drawing alike. Only the reading side moves to the
    // window, so the blit runs from window to target.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, to.Width(), to.Height(), 0, 0, to.Width(), to.Height(), GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

// The program must be in use already, as glUniform acts on the current one. A program keeps its
// uniforms between draws, so what the material lacks is sent too, as zeros or the white texture;
// otherwise the last material's values would show.
void Gpu::SetValues(const Program& program, const Material& material, As as)
{
    for (const Program::Uniform& uniform : program.uniforms) {
        if (!uniform.isValue)
            continue;
        const Value* value = material.Find(uniform.name);
        if (uniform.unit >= 0) {
            const TexturePtr* texture = value ? std::get_if<TexturePtr>(value) : nullptr;
            Bind(uniform.unit, texture ? texture->get() : nullptr, as);
            continue;
        }
        std::array<Vec4, 16> vectors{};
        // Bounds both the copy and the upload to 16 vectors. A list shorter than the uniform
        // leaves zeros behind it: 2 vectors for a uniform of 4 are followed by 2 zeros.
        const auto count = std::min(static_cast<std::size_t>(uniform.count), vectors.size());
        if (!value)
            ;
        else if (const auto* number = std::get_if<float>(value))
            vectors[0] = {*number, 0, 0, 0};
        else if (const auto* vector = std::get_if<Vec4>(value))
            vectors[0] = *vector;
        else if (const auto* list = std::get_if<std::vector<Vec4>>(value))
            std::copy_n(list->begin(), std::min(list->size(), count), vectors.begin());
        if (uniform.type == GL_FLOAT)
            glUniform1f(uniform.location, vectors[0].x);
        else
            glUniform4fv(uniform.location, static_cast<GLsizei>(count), &vectors[0].x);
    }
}

void Gpu::SetBlend(const Material& material)
{
    static const NameId destination = Name("_DstBlend");
    using enum Shader::Blend;
    struct Factors {
        GLenum source, destination, alphaSource, alphaDestination;
    };
    const Shader::Blend blend = material.GetShader()->blend;
    // Multiply2 adds source times destination to destination times source, twice their product, so
    // a source of 0.5 leaves the picture as it is. Add and Multiply2 keep the target's alpha. The
    // last row overwrites everything, as if blending were off.
    Factors factors = blend == Alpha ? Factors{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA}
                      : blend == Add ? Factors{GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE}
                      : blend == Multiply2 ? Factors{GL_DST_COLOR, GL_SRC_COLOR, GL_ZERO, GL_ONE}
                                           : Factors{GL_ONE, GL_ZERO, GL_ONE, GL_ZERO};
    // The material may replace the destination factor for colour, while the factors for alpha
    // stay. Numbers other than 10 and 1 drop the old colour.
    if (material.Find(destination)) {
        const int wanted = RoundEven(material.Number(destination));
        factors.destination = wanted == 10 ? GL_ONE_MINUS_SRC_ALPHA : wanted == 1 ? GL_ONE : GL_ZERO;
    }
    glEnable(GL_BLEND);
    glBlendFuncSeparate(factors.source, factors.destination, factors.alphaSource, factors.alphaDestination);
}

void Gpu::Clip(const Rect& rect, int pictureHeight)
{
    // Rounds the edges rather than the size, so neighbours that share an edge at 10.4 both meet at
    // pixel 10, without gap or overlap. The lower bounds keep sizes from turning negative, which
    // glScissor rejects.
    const int left = Floor(rect.x + 0.5);
    const int top = Floor(rect.y + 0.5);
    const int right = std::max(left, Floor(rect.Right() + 0.5));
    const int bottom = std::max(top, Floor(rect.Bottom() + 0.5));
    glEnable(GL_SCISSOR_TEST);
    // GL counts from the bottom: in a picture 100 high, top 10 and bottom 30 give y 70 and height
    // 20.
    glScissor(left, pictureHeight - bottom, right - left, bottom - top);
}

// Expects the program to be in use, since it sets one of its uniforms. A world target is refused
// before anything is bound or counted.
Gpu::Size Gpu::BeginFlat(const Program& program, const Target* to)
{
    static const NameId screen = Name("screen");
    if (to && to->Use() != Target::For::Flat)
        throw Errors::Argument("to", fmt::format("'{}' is a target for the world.", to->Name()));
    const Size size = DrawInto(to);
    // Scale and shift from pixels, with y downwards, to GL's range. At 800 by 600, x 0 becomes -1
    // and 800 becomes 1, while y 0 becomes 1 and 600 becomes -1.
    glUniform4f(program.Location(screen), 2 / static_cast<float>(size.width), -2 / static_cast<float>(size.height), -1,
                1);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    return size;
}

// Binding the array brings its index buffer along, but GL_ARRAY_BUFFER is no part of an array's
// state and needs its own call. Both buffers get new storage, so earlier draws can finish with the
// old. The array stays bound, ready for glDrawElements.
void Gpu::StreamFlat(std::span<const FlatVertex> vertices, std::span<const std::uint32_t> indices)
{
    glBindVertexArray(_flatArray);
    glBindBuffer(GL_ARRAY_BUFFER, _flatVertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(),
                 GL_STREAM_DRAW);
}

} // namespace Quillmere
