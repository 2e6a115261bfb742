#pragma once

#include "game/records/ChapterData.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::ChapterCatalogBuilder {

inline constexpr int ChapterCount = 9;
inline constexpr int MaxContentsParts = 2; // the opening and the closing of a chapter

/// All chapters, each with the parts whose files exist.
ChapterCatalog Build(std::string_view id, const IResourceProvider& provider);

} // namespace Quillmere::ChapterCatalogBuilder
