#pragma once

namespace Quillmere {

/// A file of data/ that is compiled in. FindEmbedded and EmbeddedNames read the list; it ends with an empty row.
struct EmbeddedFile {
    const char* name = nullptr;
    const char* begin = nullptr;
    const char* end = nullptr;
};

extern const EmbeddedFile AllEmbeddedFiles[];

} // namespace Quillmere
