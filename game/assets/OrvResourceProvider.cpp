/*
 * Loads assets in two stages: a record is extracted from a file, then narrowed to one picture or
 * converted if the request needs it. LoadResource first looks for a result that is still alive in
 * _resources, and otherwise goes through GetOrExtractResource and ProcessResource. Extracted
 * records stay in _extracted until ClearCaches, whereas results are held weakly, with the newest
 * also held by _newest. Failed extractions and conversions are logged and come back as an empty
 * Asset, which Provide turns into NotFound; a lack of memory passes through as it is.
 */
#include "game/assets/OrvResourceProvider.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/PenImage.hpp"
#include "game/assets/RuntimeRecords.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"
#include "game/resources/BuiltInResources.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/PaletteMapping.hpp"

namespace Quillmere {

namespace {
/// "CAST.BMX#3@OPTIONS.PAL" gives "CAST.BMX" and 3.
std::pair<std::string, std::optional<int>> ParseResourcePath(const std::string& path)
{
    const std::string key = PaletteMapping::StripHostPalette(path);
    const std::size_t mark = key.find('#');
    if (mark == key.npos)
        return {key, {}};
    try {
        return {key.substr(0, mark), ParseInt(key.substr(mark + 1))};
    } catch (const Error&) {
        throw Errors::Argument("path", fmt::format("Invalid sub-resource index in path: {}", path));
    }
}

/// The type of record to read from a file, so that the requested type can be made of it.
const TypeInfo& GetRequiredResourceType(const TypeInfo& requestedType, const std::string& resourceId)
{
    // Types that are built in or are records themselves are read as such. Only the others, such as
    // Sprite, go by the extension: a Sprite of "FRAME.SCX" needs a BackgroundImage.
    if (BuiltInResources::Makes(requestedType))
        return requestedType;
    for (const RecordType& type : ExtractorFactory::RecordTypes()) {
        if (type.Record == requestedType)
            return requestedType;
    }
    const std::string extension = Upper(Path(resourceId).extension().string());
    if (extension == ".SCX")
        return TypeOf<BackgroundImage>();
    if (extension == ".BMX")
        return TypeOf<ImageSet>();
    throw Errors::Argument("path", fmt::format("Unsupported file extension: {}", extension));
}

Asset Convert(const Assets& assets, const PenImage& image, const TypeInfo& target, const std::string& path)
{
    if (target == TypeOf<IndexedTexture>())
        return std::make_shared<IndexedTexture>(image);
    // This needs the full path, because the host palette stands after the '@' that
    // ParseResourcePath strips.
    if (target == TypeOf<Sprite>())
        return std::make_shared<Sprite>(
            ImageConverter::ConvertToSprite(assets, image, PaletteMapping::HostPaletteOf(path).value_or("")));
    throw Errors::NotSupported(fmt::format("No converter found for target type {}", target.name));
}

// Accepts single pictures only. A whole ImageSet matches neither type and ends in the exception.
Asset Convert(const Assets& assets, const Asset& record, const TypeInfo& target, const std::string& path)
{
    if (const auto image = record.As<const BmImage>())
        return Convert(assets, PenImage(*image), target, path);
    if (const auto image = record.As<const BackgroundImage>())
        return Convert(assets, PenImage(*image), target, path);
    throw Errors::InvalidOperation("This is no single picture; the key of one ends in its number, such as #0.");
}
} // namespace

// Only a reference to `assets` is kept, so it must outlive this provider.
OrvResourceProvider::OrvResourceProvider(const Assets& assets, std::shared_ptr<const IResourceProvider> files)
    : _assets(assets), _files(std::move(files))
{
}

Asset OrvResourceProvider::Provide(const AssetLocation& location)
{
    try {
        if (Asset found = LoadResource(location.id, *location.wanted))
            return found;
    } catch (...) {
        _logger.LogError(std::current_exception(), "Error in Provide method");
        // Rethrows the same exception, so the caller still sees its type, such as Argument for a
        // malformed number.
        throw;
    }
    throw Errors::NotFound(fmt::format("Resource {} of type {} not found.", location.id, location.wanted->name));
}

void OrvResourceProvider::ClearCaches()
{
    _resources.clear();
    _newest.clear();
    _extracted.clear();
}

Asset OrvResourceProvider::LoadResource(const std::string& path, const TypeInfo& requestedType)
{
    _logger.LogDebug("{ClassName}: Requested {ResourceType} '{Path}'", ProviderId, requestedType.name, path);
    // The type is compared by address. The same path asked for as Sprite and as IndexedTexture
    // gives two entries.
    const Key key(path, &requestedType);
    // For a new key, the brackets create an empty entry, whose lock gives null just like that of
    // an asset that has died.
    if (const auto held = _resources[key].lock()) {
        _logger.LogDebug("{ClassName}: Getting {ResourceType} '{Path}' from cache", ProviderId, requestedType.name,
                         path);
        return {requestedType, held};
    }
    const auto [resourceId, index] = ParseResourcePath(path);
    const Asset record = GetOrExtractResource(resourceId, GetRequiredResourceType(requestedType, resourceId));
    Asset result = record ? ProcessResource(record, requestedType, index, path) : Asset();
    if (result) {
        // Held weakly, so that this map alone doesn't keep the asset alive; the queue does that
        // for a while.
        _resources[key] = result.As(requestedType);
        _newest.push_back(result);
    }
    // At most one is added for each call, so removing one is enough. The 65th pushes out the
    // first, which is loaded anew on the next request unless something else still holds it.
    if (_newest.size() > MostKept)
        _newest.pop_front();
    return result;
}

Asset OrvResourceProvider::GetOrExtractResource(const std::string& resourceId, const TypeInfo& recordType)
{
    const Key key(resourceId, &recordType);
    if (const auto extracted = _extracted.find(key); extracted != _extracted.end()) {
        _logger.LogDebug("{ClassName}: Getting {ResourceType} '{ResourceId}' from extracted cache", ProviderId,
                         recordType.name, resourceId);
        return extracted->second;
    }
    _logger.LogDebug("{ClassName}: Extracting {ResourceType} '{ResourceId}' from archive", ProviderId, recordType.name,
                     resourceId);
    try {
        // Extract runs before the entry is made, so an extraction that throws leaves nothing
        // behind and the next request tries again.
        return _extracted.emplace(key, Extract(resourceId, recordType)).first->second;
    } catch (const std::bad_alloc&) { // no fault of the file
        throw;
    } catch (...) {
        _logger.LogError(std::current_exception(), "Failed to extract resource '{ResourceId}'", resourceId);
        return {};
    }
}

Asset OrvResourceProvider::Extract(const std::string& resourceId, const TypeInfo& recordType) const
{
    const Asset record(recordType, _files->GetResource(recordType, resourceId));
    // Done before the record reaches the cache, so later requests find it completed.
    RuntimeRecords::Complete(record, resourceId, *_files);
    return record;
}

Asset OrvResourceProvider::ProcessResource(Asset record, const TypeInfo& requestedType, std::optional<int> index,
                                           const std::string& path) const
{
    // The index comes first: what follows is judged by the single picture, not by its set. If that
    // already has the wanted type, no conversion is needed.
    if (index)
        record = GetSubResource(record, *index, path);
    if (!record || record.As(requestedType))
        return record;
    _logger.LogDebug("{ClassName}: Converting {ResourceTypeName} to {TargetType}", ProviderId, record.Type()->name,
                     requestedType.name);
    try {
        return Convert(_assets, record, requestedType, path);
    } catch (const std::bad_alloc&) {
        throw;
    } catch (...) {
        _logger.LogError(std::current_exception(), "Failed to convert resource '{ResourceId}' to {TargetType}", path,
                         requestedType.name);
        return {};
    }
}

Asset OrvResourceProvider::GetSubResource(const Asset& record, int index, const std::string& path) const
{
    const auto set = record.As<const ImageSet>();
    if (!set) {
        _logger.LogError("Resource '{ResourceId}' does not support sub-resources", path);
        return {};
    }
    try {
        // Points at the picture inside the set but shares ownership of the set, so nothing is
        // copied and the whole set lives as long as the picture is in use.
        return std::shared_ptr<const BmImage>(set, &set->GetSubResource(index));
    } catch (const Errors::IndexOutOfRange&) {
        _logger.LogDebug("Sub-resource #{SubIndex} is out of range for '{ResourceId}'", index, path);
        return {};
    }
}

} // namespace Quillmere
