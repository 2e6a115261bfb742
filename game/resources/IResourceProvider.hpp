#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <optional>

namespace Quillmere {

namespace ResourceExtraction {
/// The kinds of sources. Not to be mixed up with the kinds of records.
enum class ResourceType {
    General, // the archive and the loose files of the game folder
    Audio,   // the archive of sounds
};
BOOST_DESCRIBE_ENUM(ResourceType, General, Audio)
} // namespace ResourceExtraction

/// Where an entry's data lie in its archive.
struct ArchiveLocation {
    std::int64_t Offset = 0;
    std::uint32_t Size = 0;

    bool operator==(const ArchiveLocation&) const = default;
};
BOOST_DESCRIBE_STRUCT(ArchiveLocation, (), (Offset, Size))

/// A source of old files. Ask for them by their old names, such as "COMBAT.TBL", in any letter case; for sounds by
/// their numbers.
class IResourceProvider {
public:
    using Kind = ResourceExtraction::ResourceType;

    virtual ~IResourceProvider() = default;

    virtual Kind ResourceType() const = 0;
    virtual bool CanProvideResource(std::string_view resourceId) const = 0;
    /// The bytes as they are stored. Throws NotFound.
    virtual Stream GetResourceStream(std::string_view resourceId) const = 0;
    /// What the archives hold, by name. Loose files are found but never listed.
    virtual std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const = 0;

    /// Decodes a file into a record. Nothing is kept: the next call decodes it again. Throws NotFound, InvalidOperation
    /// when no decoder makes such records, and whatever the decoder throws.
    template <IResource T>
    std::shared_ptr<T> GetResource(std::string_view resourceId) const
    {
        return std::static_pointer_cast<T>(GetResource(TypeOf<T>(), resourceId));
    }
    /// For a type that is known only when the program runs.
    virtual std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const = 0;
};

} // namespace Quillmere
