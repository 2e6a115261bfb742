#pragma once

#include <compare>
#include <string>
#include <string_view>
#include <vector>

namespace Quillmere {

/// Stands for a name, so that values are found quickly. Keep it in a static.
struct NameId {
    int index = -1;

    auto operator<=>(const NameId&) const = default;
};
NameId Name(std::string_view);
const std::string& TextOf(NameId);

/// How to draw with a shader. The head lines of its file in data/shaders say this.
struct Shader {
    enum class Blend { Replace, Alpha, Add, Multiply2 }; // Multiply2: the colour below × 2 × the new one
    enum class Depth { Write, Read, Off };

    std::string name;
    int queue = 2000; // lower ones are drawn first
    Blend blend = Blend::Replace;
    Depth depth = Depth::Write;
    bool cull = false;                // leaves out faces seen from behind
    bool turns = false;               // its pictures turn to the viewer, and their shadows to the sun
    std::vector<std::string> defines; // for the preprocessor: several shaders may share a file
    std::string_view file;            // the text of the file
};

/// Null, with an error in the log, when there is no such shader. Needs no GPU.
const Shader* FindShader(std::string_view name);
const std::vector<Shader>& AllShaders();

/// Reads the head lines of a shader's file:
///
///     //! shader Quillmere/ClassicSprite queue=2000 define=SPRITE
///
/// Further words are blend=alpha|add|multiply2, depth=read|off, cull and turns. Any other throws InvalidData.
std::vector<Shader> ReadHeadLines(std::string_view fileName, std::string_view text);

} // namespace Quillmere
