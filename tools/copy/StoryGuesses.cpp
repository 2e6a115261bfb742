/*
 * Searches films, rooms and dialogues for things that the records don't explain or that look odd,
 * and sums them up in a line of text per subject. ForEach brings each method the files that match
 * a pattern and can be read, and the method's lambda adds to local counters. Two methods also open
 * the raw file beside the parsed record, because they need numbers straight from its bytes. These
 * depend on fixed offsets and on parsed lists that run in step with the file.
 */
#include "engine/base/BinaryReader.hpp"
#include "engine/base/Text.hpp"
#include "game/dialogue/rules/DialogKeywords.hpp"
#include "game/locations/rules/GdsSceneInteraction.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/resources/NamePattern.hpp"
#include "tools/copy/CopySections.hpp"

namespace Quillmere::Tools {

namespace {

using Counts = std::map<int, int>;

/// "12 (3), 14 (1)"
std::string List(const Counts& counts, const char* number = "{} ({})")
{
    // The map is sorted, so the numbers come in ascending order. The pattern must take two
    // integers; it is only known at run time, hence fmt::runtime.
    std::string text;
    for (const auto& [what, count] : counts)
        text += (text.empty() ? "" : ", ") + fmt::format(fmt::runtime(number), what, count);
    return text.empty() ? "none" : text;
}

// Files that don't match or can't be read are skipped without a word. The record is passed by
// reference and may be gone after the call, so `look` has to copy what it keeps.
template <IResource T>
void ForEach(const IResourceProvider& files, const char* pattern, const std::function<void(const T&)>& look)
{
    for (const auto& [name, place] : files.GetDictionary(IResourceProvider::Kind::General)) {
        if (const auto file = FitsPattern(name, pattern) ? CopySections::TryRead<T>(files, name) : nullptr)
            look(*file);
    }
}

// True only if the upper one has no condition and is hidden in no chapter, as otherwise the lower
// one could be reached at times. Shared borders count as covered: 10 + 50 reaches past 20 + 30,
// and 10 + 40 just meets 20 + 30.
bool AlwaysCovers(const GdsHotspot& upper, const GdsHotspot& lower)
{
    return !upper.VisibilityGate && upper.HiddenInChapters.empty() && upper.XPosition <= lower.XPosition &&
           upper.YPosition <= lower.YPosition && upper.XPosition + upper.Width >= lower.XPosition + lower.Width &&
           upper.YPosition + upper.Height >= lower.YPosition + lower.Height;
}

} // namespace

std::string CopySections::CutsceneScripts(const IResourceProvider& files)
{
    Counts unknown;
    int several = 0;
    ForEach<AnimatorResource>(files, "*.ADS", [&](const AnimatorResource& film) {
        several += film.ResourceFiles.size() > 1;
        for (const AnimatorScript& script : film.Animations) {
            constexpr std::string_view mark = "UNKNOWN_COMMAND 0x";
            // Each round starts behind the last mark, so several in one script are all found and
            // the loop comes to an end.
            for (std::size_t at = 0; (at = script.Script.find(mark, at)) != std::string::npos;) {
                at += mark.size();
                // Reads the four hexadecimal digits behind the mark: "1A2B" becomes 6699, which
                // List prints as 1A2B again.
                unknown[std::stoi(script.Script.substr(at, 4), nullptr, 16)]++;
            }
        }
    });
    return fmt::format("unknown commands: {}; {} with several files of frames", List(unknown, "{:04X} ({})"), several);
}

std::string CopySections::PlacesInRooms(const IResourceProvider& files)
{
    std::vector<std::string> closed;
    int hidden = 0;
    ForEach<GdsScene>(files, "GDS*.DAT", [&](const GdsScene& room) {
        const auto& places = room.Hotspots;
        // A room without any places counts too, for none_of is true of an empty list.
        if (std::ranges::none_of(places, [&](const auto& it) { return GdsSceneInteraction::LeadsBack(it, room); }))
            closed.push_back(room.Id);
        // Later places in the list are taken to lie above earlier ones. A place counts once,
        // however many cover it.
        for (auto place = places.begin(); place != places.end(); ++place)
            hidden += std::any_of(place + 1, places.end(), [&](const auto& it) { return AlwaysCovers(it, *place); });
    });
    return fmt::format("rooms where none leads back: {}; {} lie wholly under others",
                       closed.empty() ? "none" : ListNames(closed, 6), hidden);
}

std::string CopySections::ConditionsOfRooms(const IResourceProvider& files)
{
    // Offsets in bytes: the condition of place i lies at 43 + i * 36 + 30, so at 73 for the first
    // and 109 for the second.
    constexpr int header = 43, hotspot = 36, condition = 30;
    Counts high;
    int all = 0, endless = 0;
    ForEach<GdsScene>(files, "GDS*.DAT", [&](const GdsScene& room) {
        Stream file = files.GetResourceStream(room.Id);
        BinaryReader reader(file);
        for (int i = 0; i < static_cast<int>(room.Hotspots.size()); i++) {
            file.Seek(header + i * hotspot + condition);
            // Three numbers follow one another: the key, one that is passed over, and the upper
            // limit. Each must be read to reach the next.
            const int key = reader.U16();
            reader.U16();
            const bool isEndless = reader.U16() == 0xFFFF;
            // Key 0 stands for no condition here, so its limit isn't counted either.
            all += key != 0;
            endless += key != 0 && isEndless;
            if (key >= 0x8000)
                high[key]++;
        }
    });
    return fmt::format("{}, {} of them up to 65535; of high numbers: {}", all, endless, List(high));
}

// Walks through the parsed entries and the raw file side by side: the record tells what kind a
// branch or action is, the file gives its numbers. Both lists must therefore keep the order and
// length they have in the file.
std::string CopySections::Talks(const IResourceProvider& files)
{
    constexpr int header = 9;
    constexpr int setGlobalValue = 4;
    Counts keys, actions;
    int lacking = 0, toggling = 0;
    std::ptrdiff_t topics = 0;
    ForEach<Dialog>(files, "*.DDX", [&](const Dialog& talks) {
        Stream file = files.GetResourceStream(talks.Id);
        BinaryReader reader(file);
        for (const DialogEntry& entry : talks.Entries) {
            if (entry.Has(DialogEntryFlags::ChoiceMenu))
                topics = std::max(topics, std::ranges::count_if(entry.Branches, [](const auto& branch) {
                                      return DialogKeywords::KeywordKeyOf(*branch).has_value();
                                  }));
            // Branches and actions take 10 bytes each from here. With two branches, the actions
            // begin at 9 + 2 * 10 = 29 bytes behind the entry's offset.
            file.Seek(entry.Offset + header);
            for (const auto& branch : entry.Branches) {
                reader.U16(); // its key
                const int min = reader.U16(), max = reader.U16();
                reader.Skip(4);
                // For a branch without a condition this is null, and so are the casts below, which
                // then count nothing; its bytes are read all the same to stay in step.
                const auto* const way = dynamic_cast<const ConditionalBranch*>(branch.get());
                const Condition* const condition = way ? way->Condition.get() : nullptr;
                if (const auto* const raw = dynamic_cast<const RawGlobalCondition*>(condition))
                    keys[raw->Key]++;
                const bool asksForOne = dynamic_cast<const HasNoteCondition*>(condition) ||
                                        dynamic_cast<const SpellTimerActiveCondition*>(condition);
                // A limit of 0 on either side means that the condition can hold when the note or
                // spell is absent.
                lacking += asksForOne && (min == 0 || max == 0);
            }
            for (const auto& action : entry.Actions) {
                const int code = reader.U16();
                reader.Skip(4); // a key and two masks
                // The byte is read only for this code, as && stops before it otherwise. The skip
                // below evens that out: 1 + 3 or 0 + 4 bytes, so the next action starts in the
                // right place.
                toggling += code == setGlobalValue && reader.U8() != 0;
                reader.Skip(code == setGlobalValue ? 3 : 4);
                if (dynamic_cast<const UnknownDialogAction*>(action.get()))
                    actions[code]++;
            }
        }
    });
    return fmt::format(
        "unknown conditions: {}; unknown actions: {}; asking for lack of a note or spell: {}; toggles: {}; "
        "at most {} topics at once",
        List(keys), List(actions), lacking, toggling, topics);
}

} // namespace Quillmere::Tools
