/*
 * Looks for holes in the story's data: dialogues that something asks for but no file holds,
 * branches that lead nowhere, and town scenes that name absent rooms or scripts. Each check first
 * gathers the numbers of the dialogues in the folder, then walks a table or one kind of record and
 * compares what it names with that set. A failure is added to `found.faults` as a line of text and
 * the check goes on, so one run can list many faults. The table at the top pairs record types with
 * their encoders.
 */
#include "engine/base/Text.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/resources/cutscenes/AnimationExtractors.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/Dialogs.hpp"
#include "sample/writer/Scenes.hpp"
#include "sample/writer/ScreenTexts.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

const EncoderAdded encoders[] = {
    Encodes<Dialog>(EncodeDialog),
    Encodes<GdsScene>(EncodeTownScene),
    Encodes<AnimatorResource>(EncodeScripts),
    Encodes<AnimationResource>(EncodeAnimation),
    Encodes<BookResource>(EncodeBook),
    Encodes<CreditsData>(EncodeCredits),
    Encodes<LabelSet>(EncodeLabels),
    Encodes<KeywordList>(EncodeKeywords),
    Encodes<InputForm>(EncodeForm),
};

/// All files of a kind, by name.
template <class Record>
std::map<std::string, std::shared_ptr<Record>> RecordsOf(const CheckedFolder& folder, std::string_view ending,
                                                         std::string_view start = "")
{
    // The map sorts by file name, so checks that walk it report their faults in that order,
    // whatever order the dictionary has.
    std::map<std::string, std::shared_ptr<Record>> records;
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        // Both ends of the name must fit: "GDS" and ".DAT" together take GDS1A.DAT but not
        // KEYWORD.DAT. The empty default for `start` fits every name.
        if (name.ends_with(ending) && name.starts_with(start))
            records[name] = folder.files->GetResource<Record>(name);
    }
    return records;
}

// Gathers the numbers from all DDX files into one set, because a dialogue may be asked for from
// outside its own file. Entries without an `Id` add nothing, and a number used twice counts once.
std::set<int> DialogNumbers(const CheckedFolder& folder)
{
    std::set<int> numbers;
    for (const auto& [name, dialog] : RecordsOf<Dialog>(folder, ".DDX")) {
        for (const DialogEntry& entry : dialog->Entries) {
            if (entry.Id)
                numbers.insert(static_cast<int>(*entry.Id));
        }
    }
    return numbers;
}

/// Ranges of dialogues that the game asks for by number.
constexpr std::pair<int, int> AskedFor[] = {
    {11, 15},           {31, 35},           {47, 47},           {63, 68},           {71, 71},
    {73, 73},           {78, 79},           {81, 86},           {88, 101},          {105, 105},
    {107, 107},         {110, 126},         {128, 133},         {135, 137},         {139, 147},
    {149, 155},         {157, 192},         {194, 195},         {197, 206},         {209, 209},
    {212, 212},         {215, 216},         {223, 232},         {236, 240},         {245, 247},
    {250, 252},         {254, 269},         {276, 277},         {294, 306},         {311, 312},
    {317, 317},         {322, 323},         {325, 326},         {330, 334},         {300029, 300030},
    {1300061, 1300065}, {1300067, 1300067}, {1300074, 1300083}, {1600182, 1600190}, {1700001, 1700001},
    {1800001, 1800010}, {1800012, 1800012}, {1800014, 1800014}, {1800017, 1800017}, {1800019, 1800023},
    {1800025, 1800037}, {1800040, 1800044}, {1800046, 1800051}, {1900017, 1900017}, {2000023, 2000023},
    {2000027, 2000027}, {2100016, 2100019}, {2400027, 2400031},
};

// Both ends of a range belong to it: {11, 15} looks up 11, 12, 13, 14 and 15, and {47, 47} just
// 47. Each absent number gets a fault of its own.
CHECKS(AskedDialogs)
{
    const std::set<int> numbers = DialogNumbers(folder);
    for (const auto& [first, last] : AskedFor) {
        for (int number = first; number <= last; number++) {
            if (!numbers.contains(number))
                found.faults.push_back(fmt::format("dialogue {}: the game asks for it, and nobody wrote it", number));
        }
    }
}

// A branch can name its target in two ways. A number is looked up among the dialogues of the whole
// folder, while an offset counts only among the entries of the file that holds the branch. A
// branch that has both is checked for both.
CHECKS(DialogTargets)
{
    const std::set<int> numbers = DialogNumbers(folder);
    const auto keywords = folder.files->GetResource<KeywordList>("KEYWORD.DAT");
    for (const auto& [name, dialog] : RecordsOf<Dialog>(folder, ".DDX")) {
        // Offset 0 is accepted as a target even when no entry stands there.
        std::set<int> places{0};
        for (const DialogEntry& entry : dialog->Entries)
            places.insert(entry.Offset);
        for (const DialogEntry& entry : dialog->Entries) {
            const auto fault = [&, &file = name](std::string_view what, int number) {
                found.faults.push_back(fmt::format("{}: {} {} {}", file, entry.Key, what, number));
            };
            for (const DialogBranchPtr& branch : entry.Branches) {
                if (branch->TargetId && !numbers.contains(*branch->TargetId))
                    fault("leads to a dialogue that isn't there,", *branch->TargetId);
                if (branch->TargetOffset && !places.contains(*branch->TargetOffset))
                    fault("leads to no entry, byte", *branch->TargetOffset);
                // Keywords count from 1 and the list from 0, so topic 44 is looked up at index 43.
                // Branches of other kinds give null here and are passed over.
                const auto* topic = dynamic_cast<const KeywordChoiceBranch*>(branch.get());
                if (topic && keywords->Keywords[topic->Keyword - 1].empty())
                    fault("offers a topic without a word,", topic->Keyword);
            }
        }
    }
}

/// Checks the dialogues that a definition file's records name.
template <class Entry>
void CheckDefinitions(const CheckedFolder& folder, const std::set<int>& numbers, Findings& found)
{
    // The entry type itself says which file to read, so covering another kind of record takes one
    // more call, as long as its payload has a `DialogId`.
    const auto definitions = folder.files->GetResource<DefFamilyFile<Entry>>(Entry::Kind.File);
    for (const auto& record : definitions->Records) {
        // A record with dialogue 0 asks for none and raises no fault.
        const auto number = static_cast<int>(record.Payload.DialogId);
        if (number != 0 && !numbers.contains(number))
            found.faults.push_back(
                fmt::format("{}: {} asks for dialogue {}, which isn't there", Entry::Kind.File, record.Key, number));
    }
}

CHECKS(DialogsOfTheWorld)
{
    // Built once for the four calls below, since gathering the numbers goes through every DDX
    // file.
    const std::set<int> numbers = DialogNumbers(folder);
    CheckDefinitions<DefTownEntry>(folder, numbers, found);
    CheckDefinitions<DefBkgrEntry>(folder, numbers, found);
    CheckDefinitions<DefBlocEntry>(folder, numbers, found);
    CheckDefinitions<DefDialEntry>(folder, numbers, found);
}

CHECKS(TownScenes)
{
    const std::set<int> numbers = DialogNumbers(folder);
    for (const auto& [name, scene] : RecordsOf<GdsScene>(folder, ".DAT", "GDS")) {
        const auto fault = [&, &file = name](const std::string& what) { found.faults.push_back(file + ": " + what); };
        // Scenes and hotspots use 0 for "no dialogue", so it must not be looked up.
        const auto expectDialog = [&](int number) {
            if (number != 0 && !numbers.contains(number))
                fault(fmt::format("there is no dialogue {}", number));
        };
        // Cuts the last five characters, the room's letter and ".DAT", to get the town's part of
        // the name. From GDS1A.DAT that leaves GDS1, and letter 2 then gives '@' + 2 = 'B', so
        // GDS1B.DAT must exist. Letters of 0 or less lead nowhere and are not checked.
        const auto expectRoom = [&, town = name.substr(0, name.size() - 5)](int letter) {
            const std::string room = fmt::format("{}{}.DAT", town, static_cast<char>('@' + letter));
            if (letter > 0 && !folder.files->CanProvideResource(room))
                fault("leads to " + room + ", which isn't there");
        };
        const std::string scripts = scene->AnimationResource + ".ADS";
        // Without the script file there is nothing to compare the tags with, so this gives one
        // fault instead of one for each script.
        if (!folder.files->CanProvideResource(scripts)) {
            fault("shows " + scripts + ", which isn't there");
        } else {
            const auto animator = folder.files->GetResource<AnimatorResource>(scripts);
            // A set, so that a script shared by several hotspots is reported only once for a
            // scene.
            std::set<int> played{scene->EntryAnimationTag, scene->IdleAnimationTag};
            for (const GdsHotspot& spot : scene->Hotspots)
                played.insert(spot.AnimationSceneId);
            for (const int script : played) {
                if (script > 0 && std::ranges::count(animator->Animations, script, &AnimatorScript::Id) == 0)
                    fault(fmt::format("{} has no script {}", scripts, script));
            }
        }
        expectDialog(scene->SceneDialogId);
        expectRoom(scene->NextSceneLetter);
        for (const GdsHotspot& spot : scene->Hotspots) {
            expectDialog(spot.ActionDialogId);
            expectDialog(spot.ExamineDialogId);
            expectRoom(spot.NextSceneLetter);
        }
    }
}

} // namespace

} // namespace Quillmere::Sample
