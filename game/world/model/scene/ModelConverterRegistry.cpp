/*
 * Keeps converters in a map under lower-case extensions; storing and searching both lower the key,
 * so they agree.
 */
#include "game/world/model/scene/ModelConverterRegistry.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

// A second converter for an extension replaces the first. Null is refused, so a null from Find
// means that none is registered.
void ModelConverterRegistry::Register(std::string_view extension, std::shared_ptr<IModelVisualConverter> converter)
{
    if (!converter)
        throw Errors::ArgumentNull("converter");
    _converters[Lower(extension)] = std::move(converter);
}

std::shared_ptr<IModelVisualConverter> ModelConverterRegistry::Find(std::string_view extension) const
{
    const auto found = _converters.find(Lower(extension));
    return found == _converters.end() ? nullptr : found->second;
}

// In lower case and sorted, as the map keeps them.
std::vector<std::string> ModelConverterRegistry::Extensions() const
{
    const auto extensions = std::views::keys(_converters);
    return {extensions.begin(), extensions.end()};
}

} // namespace Quillmere
