#pragma once

/// The keys by which old files ask for what is no flag: a first one, and how many follow it.
namespace Quillmere::GlobalKeys {

inline constexpr int Vars = 30000, VarCount = 30;               // all up to the chapters are named below
inline constexpr int Chapters = 30020, ChapterCount = 9;        // whether it is this one
inline constexpr int PartyChecks = 40000, PartyCheckCount = 13; // the first is 40001
inline constexpr int Items = 50000, ItemCount = 138;
inline constexpr int Notes = 51000, NoteCount = 100;
inline constexpr int SpellTimers = 52000, SpellTimerCount = 7; // the first is no spell
inline constexpr int Draws = 53000, DrawCount = 101;           // each draws below its own number

// What a dialogue is told before it is shown. Each dialogue takes the values for something else.
inline constexpr int DialogSubject = 30000; // of what or whom it speaks; also how a wager in it ended
inline constexpr int DialogAmount = 30014;  // most often money, in groats
inline constexpr int DialogValue = 30015;
inline constexpr int DialogNote = 30018;

// The running game
inline constexpr int Crowns = 30001, Groats = 30002;
inline constexpr int CanPay = 30003; // the amount of the dialogue
inline constexpr int EventActor = 30004;
inline constexpr int ChapterSpeaker = 30005;
inline constexpr int LastRest = 30006;
inline constexpr int Chapter = 30007;
inline constexpr int IsNight = 30009, IsDay = 30010;
inline constexpr int HourOfDay = 30012;
inline constexpr int Attribute = 30013; // the one that a dialogue has asked for
inline constexpr int PartyDown = 30016;
inline constexpr int EndsTheChapter = 30017;
inline constexpr int Zone = 30019;
inline constexpr int FundIsFilled = 30029; // that of a town's wagers

/// True for the first key of a run and those that follow it.
constexpr bool IsIn(int key, int first, int count)
{
    return key >= first && key < first + count;
}

} // namespace Quillmere::GlobalKeys
