#pragma once

#include "engine/base/Geometry.hpp"

#include <deque>
#include <memory>
#include <string>
#include <vector>

namespace Quillmere {

struct AudioResource;
struct DialogEntry;

/// Words that a frame wants shown, or taken away, or a book that it opens.
struct CutsceneDialogRequest {
    std::shared_ptr<const DialogEntry> Entry; // null: the words before go
    std::vector<Rgba> Palette;                // empty: the colours of dialogues stay as they are
    bool WaitForInput = false;
    std::string Book; // a file, in place of words
};

/// What a frame asks of others. The player sees to it.
struct FrameRequests {
    int GotoTag = 0; // the frame that comes next, by its tag; 0: the following one
    bool EndScene = false;
    std::deque<std::shared_ptr<const AudioResource>> Audio;
    std::deque<CutsceneDialogRequest> Dialogs;
};

} // namespace Quillmere
