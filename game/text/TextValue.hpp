#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Quillmere {

/// A value to put into a text. An empty one adds nothing.
struct TextValue : std::variant<std::monostate, int, double, std::string> {
    TextValue() = default;
    TextValue(int number) : variant(number) {}
    TextValue(double number) : variant(number) {}
    TextValue(float number); // 0.1f becomes 0.1, and not 0.10000000149
    TextValue(char letter) : variant(std::string(1, letter)) {}
    TextValue(std::string text) : variant(std::move(text)) {}
    TextValue(std::string_view text) : variant(std::string(text)) {}
    TextValue(const char* text) // null adds nothing
    {
        if (text)
            emplace<std::string>(text);
    }
    TextValue(bool) = delete; // pass "yes" or "no": patterns of texts compare words
};

struct TextArgument {
    std::string Name;
    TextValue Value;
};

/// Written as {{"name", hero.Name}, {"n", 3}}. When a name comes twice, the later one counts.
using TextArguments = std::vector<TextArgument>;

} // namespace Quillmere
