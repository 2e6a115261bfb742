/*
 * Turns each "room" block into a GDS file with the room's scene. Scene reads the lines in order,
 * and those it doesn't know itself go to ReadSpotLine, which applies them to the spot added last.
 * So a spot's line must come before its details. Spot fills in what follows from the action, such
 * as the pointer, and the details may then replace it.
 */
#include "game/resources/AspectCorrection.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Scenes.hpp"
#include "sample/writer/StoryState.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;
using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

// The streets and rooms of towns.

namespace {

/// The pointers' words, from number 4 of their set on. Only the aiming one is a picture.
constexpr std::string_view Pointers[] = {"Talk", "Enter", "Leave", "Look", "Sleep", "Buy",       "Mend",
                                         "Play", "Fly",   "Heal",  "Take", "Open",  "Up",        "Down",
                                         "Read", "Aim",   "Inn",   "Shop", "Mill",  "Small Lamp"};

// The number follows from the word's place in the list: "Talk" is 5, "Leave" is 7. The list's
// order is thus part of the data, and a word put in between would shift all later ones.
int PointerNamed(std::string_view word, const Field& line)
{
    constexpr int first = 5; // the numbers in hotspots are one higher
    const auto* pointer = std::ranges::find(Pointers, word);
    if (pointer == std::end(Pointers))
        throw Errors::InvalidData(fmt::format("{}: no pointer says \"{}\"", line.place, word));
    return first + static_cast<int>(pointer - std::begin(Pointers));
}

struct Action {
    std::string_view name;
    int code;
    std::string_view pointer;
};
// Each pointer must be a word from Pointers, or any spot with that action is refused.
constexpr Action Actions[] = {
    {"talk", 2, "Talk"}, {"out", 3, "Leave"}, {"to", 4, "Enter"},     {"goods", 5, "Take"}, {"inn", 7, "Sleep"},
    {"play", 9, "Play"}, {"fly", 11, "Fly"},  {"temple", 13, "Heal"}, {"ends", 15, "Talk"}, {"mend", 16, "Mend"},
};

// Counts letters from 1, so "C" is 3. Only the first letter of the word matters.
int LetterOf(const std::string& word)
{
    return word[0] - 'A' + 1;
}

/// `spot 37 30 58 57 to C`: a rectangle, an action, and its target.
GdsHotspot Spot(const Field& line)
{
    const std::string& name = line.Word(4);
    const auto* action = std::ranges::find(Actions, name, &Action::name);
    if (action == std::end(Actions))
        throw Errors::InvalidData(fmt::format("{}: nothing in a town does \"{}\"", line.place, name));
    GdsHotspot spot{
        .XPosition = ScaleVgaX(line.Number(0)),
        .YPosition = ScaleVgaY(line.Number(1)),
        .Width = ScaleVgaX(line.Number(2)),
        .Height = ScaleVgaY(line.Number(3)),
        .Cursor = PointerNamed(action->pointer, line),
        .ActionCode = action->code,
    };
    // The sixth word is a room's letter after "to" and must be there. After any other action it is
    // the number of a dialogue and may be left out.
    if (name == "to")
        spot.NextSceneLetter = LetterOf(line.Word(5));
    else if (line.words.size() > 5)
        spot.ActionDialogId = line.Number(5);
    return spot;
}

/// Lines below a spot belong to it.
void ReadSpotLine(const Field& line, GdsHotspot& spot)
{
    if (line.name == "look") {
        spot.ExamineDialogId = line.Number(0);
    } else if (line.name == "asks") {
        // This also gives a dialogue to a "to" spot, whose own line has no place for one.
        spot.ActionDialogId = line.Number(0);
    } else if (line.name == "pointer") {
        spot.Cursor = PointerNamed(line.Word(0), line);
    } else if (line.name == "hidden") {
        // Each word is the number of one chapter, and several such lines add up.
        for (std::size_t i = 0; i < line.words.size(); i++)
            spot.HiddenInChapters.push_back(line.Number(i));
    } else if (line.name == "if") {
        // This and "value" below set the same gate, so a spot has one condition and the later line
        // wins.
        auto gate = std::make_shared<FlagCondition>();
        gate->Flag = line.Number(0);
        gate->Set = true;
        spot.VisibilityGate = gate;
    } else if (line.name == "value") {
        spot.VisibilityGate = ReadValue(line);
    } else if (line.name == "plays") {
        spot.AnimationSceneId = line.Number(0);
    } else if (line.name == "arrival") {
        spot.CanBeDefaultTarget = true;
    } else {
        throw line.Unknown();
    }
}

GdsScene Scene(const Block& block)
{
    constexpr int isTemple = 128;
    GdsScene scene;
    // The room's own words are tested first, so they may also stand after spots. An "out" at the
    // start of a line is the room's exit letter, while "out" within a spot's line is its action.
    for (const Field& line : block.fields) {
        if (line.name == "spot") {
            scene.Hotspots.push_back(Spot(line));
        } else if (line.name == "shows") {
            scene.AnimationResource = line.Word(0);
            scene.EntryAnimationTag = line.Number(1);
            // The third word may be missing and then counts as 0.
            scene.IdleAnimationTag = line.words.size() > 2 ? line.Number(2) : 0;
        } else if (line.name == "song") {
            scene.Song = line.Number(0);
        } else if (line.name == "says") {
            scene.SceneDialogId = line.Number(0);
        } else if (line.name == "out") {
            scene.NextSceneLetter = LetterOf(line.Word(0));
        } else if (line.name == "temple") {
            // The temple's number is added to a fixed 128, so temple 3 gives 131.
            scene.EntryFlagWord = isTemple + line.Number(0);
        } else if (!scene.Hotspots.empty()) {
            // Before the first spot there is nothing to attach such a line to, so it is refused as
            // unknown.
            ReadSpotLine(line, scene.Hotspots.back());
        } else {
            throw line.Unknown();
        }
    }
    return scene;
}

} // namespace

MAKES(TownScenes, "room")
{
    for (const Block* block : sources.Of("room"))
        files.Archive(fmt::format("GDS{}.DAT", block->number), EncodeTownScene(Scene(*block)));
}
