#pragma once

#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// The block of a creature by its name. `where` names the line in errors.
const Block& Creature(const Sources& sources, std::string_view name, std::string_view where);

} // namespace Quillmere::Sample
