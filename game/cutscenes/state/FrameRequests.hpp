#pragma once

#include "engine/base/Geometry.hpp"

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace Quillmere {

struct AudioResource;
struct DialogEntry;

/// A page of dialogue or a book that a frame opens.
struct CutsceneDialogRequest {
    std::shared_ptr<const DialogEntry> Entry; // null removes the page before
    std::vector<Rgba> Palette;                // empty: the same as for the dialogue before
    bool WaitForInput = false;
    std::string Book; // file of a book to open instead

    bool HasWords() const { return Entry || !Book.empty(); }
};

/// What the commands of a frame ask CutscenePlayer to do.
struct FrameRequests {
    int GotoTag = 0; // tag of the frame to jump to; 0 for no jump
    bool EndScene = false;
    std::deque<std::shared_ptr<const AudioResource>> Audio;
    std::deque<CutsceneDialogRequest> Dialogs;
};

} // namespace Quillmere
