#pragma once

#include "game/text/Culture.hpp"

namespace Quillmere {

/// Fills a pattern with arguments:
///
///     {name} walks {n, plural, =0 {nowhere} one {# square} other {# squares}}.
///     {case, select, yes {All of it} other {Some of it}}
///
/// "#" is the number by which the plural chooses. '{', '}' and '#' in single quotes stand for themselves, and two
/// single quotes for one.
///
/// Throws Format for a faulty pattern, and MissingKey when an argument is missing. Safe from any thread.
std::string FormatMessage(std::string_view pattern, const TextArguments& arguments, const Culture& culture);

} // namespace Quillmere
