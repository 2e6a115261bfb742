#pragma once

#include "engine/base/Records.hpp"
#include "game/records/FullMapIcon.hpp"
#include "game/records/IResource.hpp"
#include "game/records/Location.hpp"

namespace Quillmere {

/// An opening or a closing of a chapter: a page of its book, an animation, or both.
struct ChapterPart {
    std::string Book;
    std::string Animation;

    bool operator==(const ChapterPart&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterPart, (), (Book, Animation))

struct Chapter {
    int Number = 0;
    int ContentsActionId = 0; // the chapter's button on the page of contents
    std::string IntroAnimation;
    std::vector<ChapterPart> Parts;

    bool operator==(const Chapter&) const = default;
};
BOOST_DESCRIBE_STRUCT(Chapter, (), (Number, ContentsActionId, IntroAnimation, Parts))

/// All chapters, put together from the books and animations that exist.
struct ChapterCatalog {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr std::string_view ResourceId = "CHAPTERS.DAT";

    std::string Id;
    std::vector<Chapter> Chapters;

    bool operator==(const ChapterCatalog&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterCatalog, (), (Id, Chapters))

/// Where and how a chapter begins.
struct ChapterStartData {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    int ChapterNumber = 0;
    int Gold = 0;               // added to the purse
    int GameTimeIn2Seconds = 0; // time of day
    int TimeSnapshot = 0;
    std::uint8_t PartyDeathState = 0;
    std::uint8_t ChapterTransitionPending = 0;
    Location StartLocation;
    int PositionX = 0;
    int PositionY = 0;
    Quillmere::FullMapIcon FullMapIcon;

    bool operator==(const ChapterStartData&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterStartData, (),
                      (Id, ChapterNumber, Gold, GameTimeIn2Seconds, TimeSnapshot, PartyDeathState,
                       ChapterTransitionPending, StartLocation, PositionX, PositionY, FullMapIcon))
extern template const TypeInfo& TypeOf<ChapterStartData>();

} // namespace Quillmere
