/*
 * Turns a failed lookup of an embedded file into an exception that names it, so callers get the
 * text directly.
 */
#include "game/records/EmbeddedDocument.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"

namespace Quillmere {

std::string_view EmbeddedDocument(std::string_view name)
{
    if (const auto document = FindEmbedded(name))
        return *document;
    throw Errors::InvalidOperation(fmt::format("{} is not embedded in GameData.", name));
}

} // namespace Quillmere
