#pragma once

#include "engine/base/Files.hpp"

#include <deque>

namespace Quillmere::Tools {

/// Where pictures go, and what they show the game on.
struct PicturesWanted {
    Path Folder;
    int Width = 1600, Height = 1200;
    bool InDrawnLetters = false;
};

/// Plays a dialogue as players see it, where a new game begins, and leaves a picture of each page. Picks answers from a
/// list, and the last one when it is empty. False when a text doesn't fit.
bool TalkInPictures(const std::string& gameFolder, int dialogue, std::deque<std::string> answers,
                    const PicturesWanted& wanted);

} // namespace Quillmere::Tools
