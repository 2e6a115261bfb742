#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Quillmere {

/// What is put into a text. An empty one puts in nothing.
struct TextValue : std::variant<std::monostate, int, double, std::string> {
    TextValue() = default;
    TextValue(int number) : variant(number) {}
    TextValue(double number) : variant(number) {}
    TextValue(float number); // as short as it is: 0.1f is 0.1
    TextValue(char letter) : variant(std::string(1, letter)) {}
    TextValue(std::string text) : variant(std::move(text)) {}
    TextValue(std::string_view text) : variant(std::string(text)) {}
    TextValue(const char* text) // null is nothing
    {
        if (text)
            emplace<std::string>(text);
    }
    TextValue(bool) = delete; // a pattern chooses by a word, such as "yes"
};

struct TextArgument {
    std::string Name;
    TextValue Value;
};

/// Written on the spot: {{"name", hero.Name}, {"n", 3}}. Of two with one name the later counts.
using TextArguments = std::vector<TextArgument>;

} // namespace Quillmere
