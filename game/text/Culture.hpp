#pragma once

#include "game/text/TextValue.hpp"

#include <functional>

namespace Quillmere {

/// How a language writes numbers, and which form of a word it takes with them. Safe from any thread.
class Culture {
public:
    /// Finds a language by its name, "de", "pt-BR" or "pt_BR"; without one it is English. An unknown language gets
    /// Invariant. Lives as long as the program.
    static const Culture& Of(std::string_view locale);
    /// Belongs to no language: plain signs, and one form for every number.
    static const Culture& Invariant();

    const std::string& Name() const { return _name; }
    /// What a language calls itself, with a capital: "Deutsch". Its code when it is unknown.
    static std::string OwnName(std::string_view locale);

    /// "zero", "one", "two", "few", "many" or "other".
    std::string PluralCategory(double number) const;

    /// Writes numbers without grouping and as short as they are: 12345, -3, 12.5.
    std::string Write(const TextValue&) const;

private:
    std::string _name;
    std::string _minus = "-";
    std::string _decimalPoint = ".";
    std::function<std::string(double)> _category; // empty: always "other"
};

} // namespace Quillmere
