#pragma once

#include "game/text/TextValue.hpp"

#include <functional>

namespace Quillmere {

/// How a language writes numbers, and which form of a word it takes with them. Safe from any thread.
class Culture {
public:
    /// The culture of a language, by its name: "de", "pt-BR" or "pt_BR". No name means English, an unknown one
    /// Invariant. The reference holds until the program ends.
    static const Culture& Of(std::string_view locale);
    /// For texts of no language: writes "-" and ".", and has one plural form for all numbers.
    static const Culture& Invariant();

    const std::string& Name() const { return _name; }
    /// What a language calls itself: "Deutsch". Its code when it is unknown.
    static std::string OwnName(std::string_view locale);

    /// "zero", "one", "two", "few", "many" or "other".
    std::string PluralCategory(double number) const;

    /// Writes a number in its shortest form, without grouping: 12345, -3, 12.5. A text stays as it is.
    std::string Write(const TextValue&) const;

private:
    std::string _name;
    std::string _minus = "-";
    std::string _decimalPoint = ".";
    std::function<std::string(double)> _category; // empty: always "other"
};

} // namespace Quillmere
