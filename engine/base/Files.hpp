#pragma once

#include "engine/base/Stream.hpp"

#include <optional>
#include <string>
#include <string_view>

namespace Quillmere {

/// Finds a file in this folder only, ignoring case. Of two names that differ only in case the exact one wins, else
/// the first in byte order. A folder that can't be read holds nothing.
std::optional<Path> FindFile(const Path& folder, std::string_view name);

/// Joins a folder and a name. Returns none when the name could lead out of the folder, as "../x" does. Use it for names
/// that come from outside the program, such as from a mod.
std::optional<Path> JoinInside(const Path& root, std::string_view relative);

/// Throws InputOutput when the file is larger than `most` bytes.
Data ReadFile(const Path&, std::uint64_t most);
/// Reads UTF-8, unless a byte-order mark says otherwise; bad bytes become U+FFFD.
std::string ReadText(const Path&, std::uint64_t most);
std::string DecodeText(std::span<const std::byte>);

/// Replaces the file in one step, so that an error leaves the old one whole. Writes to where a link leads, and into
/// pipes.
void WriteFile(const Path&, std::span<const std::byte>);
void WriteFile(const Path&, std::string_view text);
/// For folders that others may have filled, such as saves and mods: what they call so is replaced, even a link or a
/// pipe.
void ReplaceFile(const Path&, std::span<const std::byte>);
void ReplaceFile(const Path&, std::string_view text);
/// Keeps a file that can't be used as "mods.json.failed", in place of an earlier one.
std::error_code SetAside(const Path&);
/// Sets a file aside once the new one is written.
void ReplaceUnreadable(const Path&, std::string_view text);

/// The first file of data/ whose name ends with `nameEnd`. That whole folder is compiled into the program.
std::optional<std::string_view> FindEmbedded(std::string_view nameEnd);
/// The names of the compiled files in a folder of data/, in byte order: "styles" gives "styles/menu.css" and so on.
std::vector<std::string_view> EmbeddedNames(std::string_view folder);

} // namespace Quillmere
