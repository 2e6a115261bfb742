#pragma once

#include "game/records/TeleportDestination.hpp"
#include "sample/story/Moment.hpp"
#include "sample/talk/Talks.hpp"

namespace Quillmere::Sample {

/// The flags that tell how far the story has come. The others are for things beside its way.
inline constexpr int FirstStoryFlag = 300;
inline constexpr int LastStoryFlag = 309;

/// None for what isn't known of a moment: it may be either.
std::optional<bool> Holds(const Condition*, const Moment&);

/// Goes through talks in all ways that they can take.
class Conversation {
public:
    /// Hears of each moment in which a talk can end, and whether its first answer was given.
    using End = std::function<void(const Moment&, bool yes)>;

    explicit Conversation(const IResourceProvider& files);

    /// Number 0 is no talk, and over at once.
    void Hold(int number, const Moment&, const End&);

    /// What nobody has said yet, of the words of this story.
    std::vector<std::string> Unheard() const;

private:
    struct Course {
        const End& end;
        std::set<std::pair<const DialogEntry*, Moment>> heard;
        std::vector<const DialogEntry*> promised; // for the end of the talk
    };

    void Speak(const DialogEntry*, Moment, bool yes, Course&);
    void Do(const DialogActionBase&, Moment&) const;

    Talks _talks;
    std::set<const DialogEntry*> _heard;
    std::shared_ptr<const TeleportDestinationSet> _flights;
};

} // namespace Quillmere::Sample
