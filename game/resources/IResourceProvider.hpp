#pragma once

#include "engine/base/Records.hpp"
#include "engine/base/Stream.hpp"
#include "game/records/IResource.hpp"

#include <optional>

namespace Quillmere {

namespace ResourceExtraction {
/// The kinds of providers. Don't mix it up with Quillmere::ResourceType, the kinds of records.
enum class ResourceType {
    General, // the archive and the loose files of the game folder
    Audio,   // the archive of sounds
};
BOOST_DESCRIBE_ENUM(ResourceType, General, Audio)
} // namespace ResourceExtraction

struct ArchiveLocation {
    std::int64_t Offset = 0;
    std::uint32_t Size = 0;

    bool operator==(const ArchiveLocation&) const = default;
};
BOOST_DESCRIBE_STRUCT(ArchiveLocation, (), (Offset, Size))

/// A source of old files. Ids are file names such as "COMBAT.TBL", in any letter case, or the numbers of sounds.
class IResourceProvider {
public:
    using Kind = ResourceExtraction::ResourceType;

    virtual ~IResourceProvider() = default;

    virtual Kind ResourceType() const = 0;
    virtual bool CanProvideResource(std::string_view resourceId) const = 0;
    /// The file's bytes, not decoded. Throws NotFound.
    virtual Stream GetResourceStream(std::string_view resourceId) const = 0;
    /// The archived files by name. Loose files aren't listed, though all other functions find them.
    virtual std::map<std::string, ArchiveLocation> GetDictionary(std::optional<Kind> type = {}) const = 0;

    /// Decodes a file, anew at each call. Throws NotFound, InvalidOperation when no decoder makes such records, and
    /// whatever the decoder throws.
    template <IResource T>
    std::shared_ptr<T> GetResource(std::string_view resourceId) const
    {
        return std::static_pointer_cast<T>(GetResource(TypeOf<T>(), resourceId));
    }
    /// Does the same for a type that is known only at run time.
    virtual std::shared_ptr<void> GetResource(const TypeInfo& record, std::string_view resourceId) const = 0;
};

} // namespace Quillmere
