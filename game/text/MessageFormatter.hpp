#pragma once

#include "game/text/Culture.hpp"

namespace Quillmere {

/// Fills a pattern with arguments, the way translators of many programs know it:
///
///     {name} walks {n, plural, =0 {nowhere} one {# square} other {# squares}}.
///     {case, select, yes {All of it} other {Some of it}}
///
/// "#" is the number of the plural around it. '{', '}' and '#' in single quotes stand for themselves, two single quotes
/// for one; any other single quote is one.
///
/// Throws Format for a pattern with a mistake in it or nested too deeply, MissingKey for an argument that it uses and
/// doesn't get. Patterns are parsed once and kept. Safe from any thread.
std::string FormatMessage(std::string_view pattern, const TextArguments& arguments, const Culture& culture);

} // namespace Quillmere
