#include "game/records/saves/SaveGame.hpp"
#include "sample/story/Walker.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

// A new game can be played to its end, whatever happens on the way, and each text and trigger is met on some way
CHECKS(Story)
{
    Walker walker(*folder.files);
    const auto start = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto lost = walker.DeadEnds(start->Data.value());
    if (!lost.empty())
        found.faults.push_back(fmt::format("the story: nobody gets to its end from {} moments, such as {}", lost.size(),
                                           lost.front().Name()));
    else
        for (const std::string& one : walker.Unseen())
            found.faults.push_back(fmt::format("the story: nobody comes to {}", one));
}

} // namespace Quillmere::Sample
