#pragma once

namespace Quillmere {

/// A file of data/, compiled into the program. To find one, call FindEmbedded. The list ends with an empty row.
struct EmbeddedFile {
    const char* name = nullptr;
    const char* begin = nullptr;
    const char* end = nullptr;
};

extern const EmbeddedFile AllEmbeddedFiles[];

} // namespace Quillmere
