#pragma once

#include <compare>
#include <string>
#include <string_view>
#include <vector>

namespace Quillmere {

/// The number of a name, for values that are looked up often. Keep it in a static.
struct NameId {
    int index = -1;

    auto operator<=>(const NameId&) const = default;
};
NameId Name(std::string_view);
const std::string& TextOf(NameId);

/// What must be known of a shader to draw with it. The rest is its file in data/shaders, whose head lines say this.
struct Shader {
    enum class Blend { Replace, Alpha, Add, Multiply2 }; // Multiply2: what is there × 2 × the colour
    enum class Depth { Write, Read, Off };

    std::string name;
    int queue = 2000; // drawn in this order
    Blend blend = Blend::Replace;
    Depth depth = Depth::Write;
    bool cull = false;                // leaves out faces seen from behind
    std::vector<std::string> defines; // several shaders may share a file
    std::string_view file;            // its text
};

/// Null, with one error line, when there is none. Needs no GPU.
const Shader* FindShader(std::string_view name);
const std::vector<Shader>& AllShaders();

/// Reads the head lines of a shader's file:
///
///     //! shader Quillmere/ClassicSprite queue=2000 define=SPRITE
///
/// Further words are blend=alpha|add|multiply2, depth=read|off and cull. Any other throws InvalidData.
std::vector<Shader> ReadHeadLines(std::string_view fileName, std::string_view text);

} // namespace Quillmere
