#pragma once

#include "game/records/TeleportDestination.hpp"
#include "sample/story/Moment.hpp"
#include "sample/talk/Talks.hpp"

namespace Quillmere::Sample {

/// The flags from here to LastStoryFlag tell how far the story has come; all others are for side matters.
inline constexpr int FirstStoryFlag = 300;
inline constexpr int LastStoryFlag = 309;

/// Whether a condition holds at a moment of the story. None when the moment doesn't tell.
std::optional<bool> Holds(const Condition*, const Moment&);

/// Goes through talks in every way that they can take.
class Conversation {
public:
    /// Called with each moment in which a talk can end, and whether its first answer was given.
    using End = std::function<void(const Moment&, bool yes)>;

    explicit Conversation(const IResourceProvider& files);

    /// Plays a talk. Number 0 is none, and over at once.
    void Hold(int number, const Moment&, const End&);

    /// The texts of this story that no talk has reached yet.
    std::vector<std::string> Unheard() const;

private:
    struct Course {
        const End& end;
        std::set<std::pair<const DialogEntry*, Moment>> heard;
        std::vector<const DialogEntry*> promised; // entries that follow at the end of the talk
    };

    void Speak(const DialogEntry*, Moment, bool yes, Course&);
    void Do(const DialogActionBase&, Moment&) const;

    Talks _talks;
    std::set<const DialogEntry*> _heard;
    std::shared_ptr<const TeleportDestinationSet> _flights;
};

} // namespace Quillmere::Sample
