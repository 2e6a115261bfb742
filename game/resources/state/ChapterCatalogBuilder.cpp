#include "game/resources/state/ChapterCatalogBuilder.hpp"

namespace Quillmere {

ChapterCatalog ChapterCatalogBuilder::Build(std::string_view id, const IResourceProvider& provider)
{
    ChapterCatalog catalog{.Id = std::string(id)};
    for (int number = 1; number <= ChapterCount; number++) {
        Chapter chapter{
            .Number = number,
            .ContentsActionId = number + 1,
            .IntroAnimation = fmt::format("CHAPTER{}", number),
        };
        for (int part = 1; part <= MaxContentsParts; part++) {
            const std::string name = fmt::format("C{}{}", number, part);
            const bool hasBook = provider.CanProvideResource(name + ".BOK");
            const bool hasAnimation = provider.CanProvideResource(name + ".ADS");
            // As in the old game, a missing part leaves no gap: a chapter that only has a closing one begins with it
            if (hasBook || hasAnimation)
                chapter.Parts.push_back({hasBook ? name + ".BOK" : "", hasAnimation ? name : ""});
        }
        catalog.Chapters.push_back(std::move(chapter));
    }
    return catalog;
}

} // namespace Quillmere
