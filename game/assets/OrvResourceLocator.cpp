/*
 * Decides whether a key names something in the old game's files, and makes the location from which
 * it is loaded. Locate cuts the key at '#', normalises the file name, asks IsAvailable, and joins
 * name and remainder again as the id. The list of archived files is read once, in the constructor.
 */
#include "game/assets/OrvResourceLocator.hpp"

#include "engine/base/Text.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/ResourceFilename.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/resources/books/BookParchment.hpp"

namespace Quillmere {

OrvResourceLocator::OrvResourceLocator(std::shared_ptr<const IResourceProvider> files)
    : _files(std::move(files)), _archived(_files->GetDictionary())
{
}

std::vector<std::string> OrvResourceLocator::Keys() const
{
    const auto names = std::views::keys(_archived);
    return {names.begin(), names.end()};
}

bool OrvResourceLocator::IsAvailable(const std::string& name) const
{
    // A variant counts as available when the parchment that it is derived from is in an archive.
    return BookParchment::IsVariant(name) ? _archived.contains(std::string(BookParchment::Source))
                                          : _files->CanProvideResource(name);
}

std::optional<AssetLocation> OrvResourceLocator::Locate(std::string_view key, const TypeInfo* wanted)
{
    const bool isOnlyOfMods = wanted && *wanted == TypeOf<HdFrame>();
    if (isOnlyOfMods || ResourceFilename::IsBuiltInAddress(key))
        return {};
    // Without a '#', the mark is the key's length, so the name is the whole key and the remainder
    // is empty.
    const std::size_t mark = std::min(key.find('#'), key.size());
    std::string name = ResourceFilename::NormalizeImageExtension(Upper(key.substr(0, mark)));
    if (!IsAvailable(name)) {
        _logger.LogDebug("keyName '{KeyName}' not found in Orv resource dictionary or game directory", name);
        return {};
    }
    // A second '#' ends it. Only the name was put in upper case; this part keeps its spelling.
    const std::string_view subResource = key.substr(mark, key.find('#', mark + 1) - mark); // "#3@OPTIONS.PAL"
    std::string id = name + std::string(subResource);
    return AssetLocation{std::move(name), std::move(id), std::string(OrvResourceProvider::ProviderId), wanted};
}

} // namespace Quillmere
