#pragma once

#include "engine/base/Records.hpp"
#include "game/records/ImageResource.hpp"

namespace Quillmere {

/// In files, only ReversedRowColumn and Compressed have an effect. The flips are for the character sheet.
enum class ImageFlags {
    VerticalFlip = 1,
    HorizontalFlip = 2,
    Unknown4 = 4,
    Unknown8 = 8,
    Unknown16 = 16,
    ReversedRowColumn = 32, // the pixels are stored column by column
    Unknown64 = 64,
    Compressed = 128, // with its own run-length coding
};
BOOST_DESCRIBE_ENUM(ImageFlags, VerticalFlip, HorizontalFlip, Unknown4, Unknown8, Unknown16, ReversedRowColumn,
                    Unknown64, Compressed)

struct BmImage : ImageResource {
    static constexpr ResourceType Type = ResourceType::BMX;

    int Size = 0;  // bytes in the file
    int Flags = 0; // ImageFlags

    bool Has(ImageFlags flag) const { return (Flags & static_cast<int>(flag)) != 0; }

    bool operator==(const BmImage&) const = default;
};
BOOST_DESCRIBE_STRUCT(BmImage, (ImageResource), (Size, Flags))

/// The small pictures of one file, in its order.
struct ImageSet {
    static constexpr ResourceType Type = ResourceType::BMX;

    std::vector<BmImage> Images;
    std::string Id;

    /// Throws IndexOutOfRange for an unknown picture.
    const BmImage& GetSubResource(int index) const;

    bool operator==(const ImageSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(ImageSet, (), (Images, Id))
extern template const TypeInfo& TypeOf<ImageSet>();

} // namespace Quillmere
