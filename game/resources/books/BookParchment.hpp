#pragma once

#include "game/records/BackgroundImage.hpp"

/// The pages of the book: one picture for both, so that its right pages don't look like its left ones.
namespace Quillmere::BookParchment {

inline constexpr std::string_view Source = "BOOK.SCX";
inline constexpr std::string_view Even = "BOOK_EVEN.SCX"; // the source as it is
inline constexpr std::string_view Odd = "BOOK_ODD.SCX";   // the source on its head

/// In any letter case.
bool IsVariant(std::string_view resourceId);
BackgroundImage Build(std::string_view variantId, const BackgroundImage& source);

} // namespace Quillmere::BookParchment
