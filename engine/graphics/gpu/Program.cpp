/*
 * Turns a shader's text into a linked GL program and a list of the uniforms it reads. One text
 * serves both stages: includes are resolved once, then each stage is compiled with a head that
 * defines VERTEX or FRAGMENT. After linking, the uniform blocks get their binding points and the
 * samplers their texture units, so later code only has to bind buffers and textures there. A
 * missing include, a failed stage or a failed link ends in InvalidData.
 */
#include "engine/graphics/gpu/Program.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"

namespace Quillmere {

namespace {
constexpr std::string_view IncludeWord = "#include \"";

/// Replaces each include line by the file from data/shaders. Included files include no others.
std::string WithIncludes(std::string_view text)
{
    std::string whole;
    int line = 0;
    while (!text.empty()) {
        const std::string_view current = text.substr(0, std::min(text.find('\n') + 1, text.size()));
        text.remove_prefix(current.size());
        line++;
        if (!current.starts_with(IncludeWord)) {
            whole += current;
            continue;
        }
        const std::string_view name = current.substr(IncludeWord.size(), current.rfind('"') - IncludeWord.size());
        const auto included = FindEmbedded(fmt::format("shaders/{}", name));
        if (!included)
            throw Errors::InvalidData(fmt::format("There is no shaders/{} to include", name));
        whole += fmt::format("#line 1 1\n{}\n#line {} 0\n", *included, line + 1);
    }
    return whole;
}

// Serves shaders and programs alike, as both GL functions have the same signature. Logs are cut to
// 1999 characters.
std::string InfoLog(GLuint object, decltype(glGetShaderInfoLog) read)
{
    std::array<char, 2000> text{};
    read(object, static_cast<GLsizei>(text.size()), nullptr, text.data());
    return text.data();
}

GLuint CompileStage(const Shader& shader, GLenum stage, const std::string& text)
{
    // The version has to stand before everything else, so the defines can't be put in front of it.
    std::string head = "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2D;\n";
    head += stage == GL_VERTEX_SHADER ? "#define VERTEX\n" : "#define FRAGMENT\n";
    for (const std::string& word : shader.defines)
        head += fmt::format("#define {}\n", word);
    // Restarts the count, so that line numbers in errors are those of the shader's text without
    // this head.
    head += "#line 1 0\n";

    const GLuint name = glCreateShader(stage);
    const std::array<const char*, 2> texts{head.c_str(), text.c_str()};
    glShaderSource(name, 2, texts.data(), nullptr);
    glCompileShader(name);
    GLint compiled = 0;
    glGetShaderiv(name, GL_COMPILE_STATUS, &compiled);
    if (!compiled)
        throw Errors::InvalidData(
            fmt::format("{} doesn't compile: {}", shader.name, InfoLog(name, glGetShaderInfoLog)));
    return name;
}

// The program must be the current one, because glUniform1i writes into the current program.
std::vector<Program::Uniform> UniformsOf(GLuint program)
{
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    std::vector<Program::Uniform> uniforms;
    int units = 0;
    for (GLuint i = 0; i < static_cast<GLuint>(count); i++) {
        std::array<char, 100> text{};
        Program::Uniform uniform;
        glGetActiveUniform(program, i, static_cast<GLsizei>(text.size()), nullptr, &uniform.count, &uniform.type,
                           text.data());
        uniform.location = glGetUniformLocation(program, text.data());
        if (uniform.location < 0) // a member of a block
            continue;
        const std::string_view name = text.data();
        // GL reports an array as "name[0]". Without a bracket, find returns npos and the whole
        // name is kept.
        uniform.name = Name(name.substr(0, name.find('[')));
        uniform.isValue = name.starts_with('_');
        if (uniform.type == GL_SAMPLER_2D || uniform.type == GL_SAMPLER_2D_SHADOW) {
            // Samplers are numbered from 0 in the order GL lists them. The unit is written into
            // the program once; from then on, textures are bound to that unit.
            uniform.unit = units++;
            glUniform1i(uniform.location, uniform.unit);
        }
        uniforms.push_back(uniform);
    }
    return uniforms;
}
} // namespace

// The -1 may be handed to glUniform calls, which ignore it.
GLint Program::Location(NameId wanted) const
{
    const auto found = std::ranges::find(uniforms, wanted, &Uniform::name);
    return found != uniforms.end() ? found->location : -1;
}

void Program::Bind(NameId sampler, GLuint texture) const
{
    const auto found = std::ranges::find(uniforms, sampler, &Uniform::name);
    if (found == uniforms.end())
        return;
    // Leaves this unit active, so texture calls that follow act on it.
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(found->unit));
    glBindTexture(GL_TEXTURE_2D, texture);
}

Program Compile(const Shader& shader)
{
    const std::string text = WithIncludes(shader.file);
    const GLuint vertex = CompileStage(shader, GL_VERTEX_SHADER, text);
    const GLuint fragment = CompileStage(shader, GL_FRAGMENT_SHADER, text);
    Program program{.name = glCreateProgram()};
    glAttachShader(program.name, vertex);
    glAttachShader(program.name, fragment);
    glLinkProgram(program.name);
    // Attached shaders are only marked here; GL frees them together with the program.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    GLint linked = 0;
    glGetProgramiv(program.name, GL_LINK_STATUS, &linked);
    if (!linked)
        throw Errors::InvalidData(
            fmt::format("{} doesn't link: {}", shader.name, InfoLog(program.name, glGetProgramInfoLog)));
    // GLSL ES 3.00 can't state the binding of a block in its text, so it is set here. A block that
    // the program doesn't use has no index and is skipped.
    for (const auto& [block, binding] :
         {std::pair("Globals", Program::GlobalsBinding), std::pair("View", Program::ViewBinding)}) {
        const GLuint index = glGetUniformBlockIndex(program.name, block);
        if (index != GL_INVALID_INDEX)
            glUniformBlockBinding(program.name, index, binding);
    }
    glUseProgram(program.name);
    program.uniforms = UniformsOf(program.name);
    return program;
}

} // namespace Quillmere
