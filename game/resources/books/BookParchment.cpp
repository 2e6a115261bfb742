/*
 * Makes both page backgrounds from one source picture: each is a copy under the variant's id, and
 * the odd one also has its pixel rows flipped. Build does no check of its own, so an id that isn't
 * `Odd` gets the plain copy.
 */
#include "game/resources/books/BookParchment.hpp"

#include "engine/base/Text.hpp"
#include "game/resources/ImageTransforms.hpp"

namespace Quillmere {

bool BookParchment::IsVariant(std::string_view resourceId)
{
    return SameIgnoringCase(resourceId, Even) || SameIgnoringCase(resourceId, Odd);
}

BackgroundImage BookParchment::Build(std::string_view variantId, const BackgroundImage& source)
{
    BackgroundImage page = source;
    page.Id = variantId;
    if (SameIgnoringCase(variantId, Odd))
        page.BitMapData = ImageTransforms::FlipVerticalRows(source.BitMapData, source.Columns(), source.Rows());
    return page;
}

} // namespace Quillmere
