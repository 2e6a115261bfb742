#pragma once

/// Keys that old files use for values that aren't flags. Each group has its first key and the number of its keys.
namespace Quillmere::GlobalKeys {

inline constexpr int Vars = 30000, VarCount = 30;               // named one by one below
inline constexpr int Chapters = 30020, ChapterCount = 9;        // one for each chapter: 1 while it runs
inline constexpr int PartyChecks = 40000, PartyCheckCount = 13; // the keys are 40001 to 40013
inline constexpr int Items = 50000, ItemCount = 256;            // old files use 138; mods bring more
inline constexpr int Notes = 51000, NoteCount = 100;
inline constexpr int SpellTimers = 52000, SpellTimerCount = 7; // the first isn't used
inline constexpr int Draws = 53000, DrawCount = 101;           // 53000 + n draws a number below n

// Arguments of a dialogue, set before it is shown. Their meaning depends on the dialogue.
inline constexpr int DialogSubject = 30000; // of what or whom the dialogue speaks; after a wager, who won
inline constexpr int DialogAmount = 30014;  // most often money, in groats
inline constexpr int DialogValue = 30015;
inline constexpr int DialogNote = 30018;

// The running game
inline constexpr int Crowns = 30001, Groats = 30002;
inline constexpr int CanPay = 30003; // whether the party has DialogAmount
inline constexpr int EventActor = 30004;
inline constexpr int ChapterSpeaker = 30005;
inline constexpr int LastRest = 30006;
inline constexpr int Chapter = 30007;
inline constexpr int IsNight = 30009, IsDay = 30010;
inline constexpr int HourOfDay = 30012;
inline constexpr int Attribute = 30013; // the answer to GetPartyAttributeAction
inline constexpr int PartyDown = 30016;
inline constexpr int EndsTheChapter = 30017;
inline constexpr int Zone = 30019;
inline constexpr int FundIsFilled = 30029; // whether the visited inn has money left for bards and wagers

constexpr bool IsIn(int key, int first, int count)
{
    return key >= first && key < first + count;
}

} // namespace Quillmere::GlobalKeys
