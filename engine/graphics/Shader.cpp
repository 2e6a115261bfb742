/*
 * Builds the list of shaders from the head lines of embedded files, and gives names small numbers.
 * AllShaders runs ReadHeadLines over each file once; that splits a line into words and lets Read
 * apply them to a Shader. FindShader then searches the finished list. Apart from this, Name and
 * TextOf share one table that lasts as long as the program.
 */
#include "engine/graphics/Shader.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"

#include <charconv>
#include <deque>

namespace Quillmere {

namespace {
// A text's position is its number, and the keys are views of the same strings, so texts may be
// added but never removed or reordered.
struct Names {
    std::deque<std::string> texts; // a deque, since shaders point into the texts
    std::unordered_map<std::string_view, int> numbers;
};

Names& AllNames()
{
    static Names names;
    return names;
}

std::vector<std::string_view> Split(std::string_view text, char at)
{
    // Drops empty parts, so double spaces and blank lines don't matter. The parts are views and
    // live only as long as `text`.
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(at), text.size());
        if (end > 0)
            parts.push_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

/// Takes one word of a head line. False when it isn't known.
bool Read(Shader& shader, std::string_view word)
{
    // Splits at the first equals sign: "define=A=1" defines "A=1", while "cull" is all key and has
    // an empty value.
    const std::size_t equals = std::min(word.find('='), word.size());
    const std::string_view key = word.substr(0, equals);
    const std::string_view value = word.substr(std::min(equals + 1, word.size()));
    if (key == "define") {
        shader.defines.emplace_back(value);
        return !value.empty();
    }
    // The number must fill the whole value, so "20x" is refused. An empty value would pass that
    // test, hence the second one.
    if (key == "queue")
        return std::from_chars(value.begin(), value.end(), shader.queue).ptr == value.end() && !value.empty();

    static const std::map<std::string_view, void (*)(Shader&)> words = {
        {"blend=alpha", [](Shader& s) { s.blend = Shader::Blend::Alpha; }},
        {"blend=add", [](Shader& s) { s.blend = Shader::Blend::Add; }},
        {"blend=multiply2", [](Shader& s) { s.blend = Shader::Blend::Multiply2; }},
        {"depth=read", [](Shader& s) { s.depth = Shader::Depth::Read; }},
        {"depth=off", [](Shader& s) { s.depth = Shader::Depth::Off; }},
        {"cull", [](Shader& s) { s.cull = true; }},
        {"turns", [](Shader& s) { s.turns = true; }},
    };
    // Looks up the whole word with its value, so an unknown kind of blend fails like an unknown
    // key.
    const auto found = words.find(word);
    if (found != words.end())
        found->second(shader);
    return found != words.end();
}
} // namespace

NameId Name(std::string_view text)
{
    Names& names = AllNames();
    if (const auto found = names.numbers.find(text); found != names.numbers.end())
        return {found->second};
    const int number = static_cast<int>(names.texts.size());
    // The text is stored first, so that the key views the table's own copy and not the caller's,
    // which may soon be gone.
    names.numbers.emplace(names.texts.emplace_back(text), number);
    return {number};
}

const std::string& TextOf(NameId name)
{
    // A NameId that was never set holds -1, which becomes a huge index here and makes `at` throw.
    return AllNames().texts.at(static_cast<std::size_t>(name.index));
}

std::vector<Shader> ReadHeadLines(std::string_view fileName, std::string_view text)
{
    std::vector<Shader> shaders;
    for (const std::string_view line : Split(text, '\n')) {
        // The head ends at the first line that has text but not this mark; later marks aren't
        // read.
        if (!line.starts_with("//!"))
            break;
        const auto words = Split(line.substr(3), ' ');
        if (words.size() < 2 || words[0] != "shader")
            throw Errors::InvalidData(fmt::format("{}: \"{}\" doesn't name a shader", fileName, line));
        // `file` is only a view, so the text must outlive the shader.
        Shader shader{.name = std::string(words[1]), .file = text};
        for (std::size_t i = 2; i < words.size(); i++) {
            if (!Read(shader, words[i]))
                throw Errors::InvalidData(
                    fmt::format("{}: unknown word \"{}\" for {}", fileName, words[i], shader.name));
        }
        shaders.push_back(std::move(shader));
    }
    return shaders;
}

const std::vector<Shader>& AllShaders()
{
    // Built at the first call and never changed, so pointers to its elements stay valid. If a head
    // line throws, the list stays unbuilt and the next call tries again.
    static const std::vector<Shader> shaders = [] {
        std::vector<Shader> all;
        for (const std::string_view name : EmbeddedNames("shaders")) {
            for (Shader& shader : ReadHeadLines(name, *FindEmbedded(name)))
                all.push_back(std::move(shader));
        }
        return all;
    }();
    return shaders;
}

const Shader* FindShader(std::string_view name)
{
    // If two shaders share a name, the first one wins.
    for (const Shader& shader : AllShaders()) {
        if (shader.name == name)
            return &shader;
    }
    Log("").Write(LogLevel::Error, fmt::format("There is no shader \"{}\"; what uses it isn't drawn.", name));
    return nullptr;
}

} // namespace Quillmere
