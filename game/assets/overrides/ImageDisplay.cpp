/*
 * Reads the small JSON document beside a picture and works out from it how wide a sprite is shown.
 * Fields that are missing become 0, which stands for "not set" throughout.
 */
#include "game/assets/overrides/ImageDisplay.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"

namespace Quillmere {

std::optional<ImageDisplay> ImageDisplay::Read(const Path& image)
{
    constexpr std::uint64_t longest = 1 << 20;
    Path file = image;
    file.replace_extension(".json");
    if (!std::filesystem::exists(file))
        return {};
    try {
        const Json document = Json::Parse(ReadText(file, longest));
        // Names match in any letter case. A value that is there but is no number isn't taken for
        // 0; it is left to AsNumber.
        const auto number = [&document](std::string_view name) {
            const Json* const value = document.FindIgnoringCase(name);
            return value ? static_cast<float>(value->AsNumber()) : 0.f;
        };
        // Limited before the cast, since converting a float beyond the range of int is undefined.
        // Fractions are dropped, so 0.5 becomes 0 and counts as not set.
        return ImageDisplay{.Width = static_cast<int>(std::clamp(number("Width"), 0.f, 1e6f)),
                            .ScaleX = number("ScaleX"),
                            .ScaleY = number("ScaleY"),
                            .VarySize = number("VarySize"),
                            .VaryColor = number("VaryColor")};
    } catch (const Errors::Serialization& error) { // the log names the picture
        throw Errors::InvalidData(fmt::format("{}: {}", file.filename().string(), error.what()));
    }
}

float ImageDisplay::WidthFor(const Path& image) const
{
    // Width wins over ScaleX. Without either, or with a negative ScaleX, the result is 0.
    if (Width > 0)
        return static_cast<float>(Width);
    const bool isOfBook = SameIgnoringCase(image.parent_path().filename().string(), "BOOK");
    const int whole = isOfBook ? AspectCorrection::BookWidth : AspectCorrection::CanonicalWidth;
    return std::max(ScaleX, 0.f) * static_cast<float>(whole);
}

} // namespace Quillmere
