/*
 * Reads a GDS scene: a header of 43 bytes, then as many hotspots of 36 bytes as the header says.
 * Positions and sizes are scaled from VGA coordinates on the way. The last three words of a
 * hotspot are its gate, which ReadGate turns into a condition, mostly by the rules for dialogue
 * branches. No offsets are stored, so unused bytes must be read or skipped too.
 */
#include "game/resources/locations/GdsSceneExtractor.hpp"

#include "game/records/state/GlobalKeys.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "game/resources/state/GlobalRef.hpp"

namespace Quillmere {

using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;
using namespace DialogBranchFactory;

namespace {

ConditionPtr Without(int key)
{
    // Sets nothing but the key, so the meaning rests on the default of FlagCondition::Set.
    auto without = std::make_shared<FlagCondition>();
    without->Flag = key;
    return without;
}

/// Reads a condition as dialogues have it, with two exceptions: "0 to 0" means "not" for notes and spells, too, and
/// a group of flags that names none hides nothing.
ConditionPtr ReadGate(BinaryReader& reader)
{
    using namespace GlobalKeys;
    // The three words are read before any return, since the next hotspot starts right after them.
    const int key = reader.U16();
    const int min = reader.U16();
    const int max = reader.U16();
    // The same test as in DecodeCondition. The two have to stay alike.
    const bool isGroup = key >= FlagBase && (key - FlagBase) % FlagStride == 0;
    const bool namesNoFlag = min >> 8 == 0;
    // A null gate means no condition. For key 56010 with min 0x0001 the upper byte is 0, so no
    // flag is named and the chapters in max are ignored as well.
    if (key == 0 || (isGroup && namesNoFlag))
        return nullptr;
    const bool isNoteOrSpell = IsIn(key, Notes, NoteCount) || IsIn(key, SpellTimers, SpellTimerCount);
    return isNoteOrSpell && min == 0 && max == 0 ? Without(key) : DecodeCondition(key, min, max);
}

GdsHotspot ReadHotspot(BinaryReader& reader)
{
    constexpr int defaultTarget = 0x8000;

    GdsHotspot hotspot{
        .XPosition = ScaleVgaX(reader.I16()),
        .YPosition = ScaleVgaY(reader.I16()),
        .Width = ScaleVgaX(reader.I16()),
        .Height = ScaleVgaY(reader.I16()),
    };
    const int flags = reader.U16();
    // The lower byte is the chapter mask and the top bit is separate: 0x8003 gives the mask 3 and
    // a possible default target.
    hotspot.HiddenInChapters = GlobalRef::ChaptersFromMask(flags & 0xFF);
    hotspot.CanBeDefaultTarget = (flags & defaultTarget) != 0;
    hotspot.Cursor = reader.I16();
    hotspot.ActionCode = reader.U8();
    reader.U8();
    hotspot.NextSceneLetter = reader.I16();
    hotspot.AnimationSceneId = reader.I16();
    hotspot.ActionDialogId = reader.I32();
    hotspot.ExamineDialogId = reader.I32();
    reader.I32();
    hotspot.VisibilityGate = ReadGate(reader);
    return hotspot;
}

} // namespace

GdsScene GdsSceneExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    GdsScene scene{.Id = std::string(id)};
    reader.I16();
    scene.AnimationResource = AsAscii(ReadFixedString(reader, LabelLength));
    scene.EntryFlagWord = reader.I16();
    scene.NextSceneLetter = reader.I16();
    scene.Song = reader.I16();
    scene.Unknown13 = reader.I16();
    scene.EntryAnimationTag = reader.I16();
    scene.TransitionAnimationTag = reader.I16();
    scene.IdleAnimationTag = reader.I16();
    // Kept until the rest of the header has been read. Zero or a negative count gives no hotspots.
    const int hotspots = reader.I16();
    scene.SceneDialogId = reader.I32();
    reader.Skip(8);
    for (int i = 0; i < hotspots; i++)
        scene.Hotspots.push_back(ReadHotspot(reader));
    return scene;
}

// Instantiates the function in this unit, though nothing here calls it.
template const TypeInfo& TypeOf<GdsScene>();

} // namespace Quillmere
