#pragma once

#include "game/records/BackgroundImage.hpp"

/// The paper of the book. Odd pages turn the picture upside down, so that facing pages look different.
namespace Quillmere::BookParchment {

inline constexpr std::string_view Source = "BOOK.SCX";
inline constexpr std::string_view Even = "BOOK_EVEN.SCX";
inline constexpr std::string_view Odd = "BOOK_ODD.SCX";

/// Whether the id is `Even` or `Odd`, ignoring case.
bool IsVariant(std::string_view resourceId);
BackgroundImage Build(std::string_view variantId, const BackgroundImage& source);

} // namespace Quillmere::BookParchment
