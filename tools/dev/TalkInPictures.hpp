#pragma once

#include "engine/base/Files.hpp"

#include <deque>

namespace Quillmere::Tools {

/// Where pictures are saved, and how the game looks on them.
struct PicturesWanted {
    Path Folder;
    int Width = 1600, Height = 1200;
    bool InDrawnLetters = false;
};

/// Plays a dialogue as players see it and saves a picture of each page. Picks the given answers, then always the last
/// one. False when a text doesn't fit.
bool TalkInPictures(const std::string& gameFolder, int dialogue, std::deque<std::string> answers,
                    const PicturesWanted& wanted);

} // namespace Quillmere::Tools
