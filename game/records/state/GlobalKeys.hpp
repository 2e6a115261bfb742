#pragma once

/// The keys by which old files ask for what is no flag: a first one, and how many follow it.
namespace Quillmere::GlobalKeys {

inline constexpr int Vars = 30000, VarCount = 30;
inline constexpr int Zone = 30019;
inline constexpr int Chapters = 30020, ChapterCount = 9;        // whether it is this one
inline constexpr int PartyChecks = 40000, PartyCheckCount = 13; // the first is 40001
inline constexpr int Items = 50000, ItemCount = 138;
inline constexpr int Notes = 51000, NoteCount = 100;
inline constexpr int SpellTimers = 52000, SpellTimerCount = 7; // the first is no spell
inline constexpr int Draws = 53000, DrawCount = 101;           // each draws below its own number

/// True for the first key of a run and those that follow it.
constexpr bool IsIn(int key, int first, int count)
{
    return key >= first && key < first + count;
}

} // namespace Quillmere::GlobalKeys
