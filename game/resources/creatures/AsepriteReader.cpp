/*
 * Turns the JSON of a sprite sheet into an AsepriteSheet. Read parses the text and hands the root
 * to Build, which reads the frames first because the range of each tag is checked against their
 * number. Required members go through MemberOf and throw when absent, whereas Optional treats a
 * member of another kind like an absent one. Read turns the Serialization errors of the JSON layer
 * into InvalidData, so the helpers let them through.
 */
#include "engine/base/Errors.hpp"
#include "game/resources/creatures/AsepriteDocument.hpp"

namespace Quillmere {

namespace {

// The result refers into `object`, which has to outlive it.
const Json& MemberOf(const Json& object, std::string_view name)
{
    const Json* const found = object.Find(name);
    if (!found)
        throw Errors::InvalidData(fmt::format("Missing '{}'.", name));
    return *found;
}

/// Null when the member is absent or of another kind. Throws Serialization when `object` isn't one.
const Json* Optional(const Json& object, std::string_view name, Json::Kind kind)
{
    (void)object.Members();
    const Json* const found = object.Find(name);
    return found && found->Is() == kind ? found : nullptr;
}

int Number(const Json& object, std::string_view name)
{
    return FromJson<int>(MemberOf(object, name));
}

std::string Name(const Json& object, std::string_view name)
{
    // A null name counts as empty, but a missing one throws.
    const Json& text = MemberOf(object, name);
    return text.Is() == Json::Kind::Null ? "" : text.AsString();
}

SheetRect ReadRect(const Json& rect)
{
    return {.X = Number(rect, "x"), .Y = Number(rect, "y"), .W = Number(rect, "w"), .H = Number(rect, "h")};
}

SheetSize ReadSize(const Json& size)
{
    return {.W = Number(size, "w"), .H = Number(size, "h")};
}

AsepriteFrame ReadFrame(std::string name, const Json& frame)
{
    if (frame.Is() != Json::Kind::Object)
        throw Errors::InvalidData(fmt::format("Frame '{}' is not an object.", name));
    if (const Json* const rotated = Optional(frame, "rotated", Json::Kind::Boolean); rotated && rotated->AsBoolean())
        throw Errors::InvalidData(
            fmt::format("Frame '{}' is rotated — rotated frames are not supported — export without rotation.", name));
    const SheetRect place = ReadRect(MemberOf(frame, "frame"));
    const Json* const trimmed = Optional(frame, "trimmed", Json::Kind::Boolean);
    // These three use Find and not Optional, so a member of the wrong kind reaches its reader
    // instead of being silently replaced by the default.
    const Json* const source = frame.Find("spriteSourceSize");
    const Json* const size = frame.Find("sourceSize");
    const Json* const duration = frame.Find("duration");
    // Without trimming data the frame counts as whole: a place of 20 by 30 pixels gets the source
    // rectangle 0, 0, 20, 30 and the source size 20 by 30. A frame without a duration lasts 100
    // ms.
    return {
        .Name = std::move(name),
        .Frame = place,
        .Trimmed = trimmed && trimmed->AsBoolean(),
        .SpriteSourceSize = source ? ReadRect(*source) : SheetRect{0, 0, place.W, place.H},
        .SourceSize = size ? ReadSize(*size) : SheetSize{place.W, place.H},
        .DurationMs = duration ? FromJson<int>(*duration) : 100,
    };
}

// Takes both layouts of the list. In an object the member's name is the frame's name, in an array
// it is "filename". The order is kept, since tags refer to frames by index.
std::vector<AsepriteFrame> ReadFrames(const Json& frames)
{
    std::vector<AsepriteFrame> all;
    if (frames.Is() == Json::Kind::Object) {
        for (const Json::Member& frame : frames.Members())
            all.push_back(ReadFrame(frame.Name, frame.Value));
    } else if (frames.Is() == Json::Kind::Array) {
        for (const Json& frame : frames.Items())
            all.push_back(ReadFrame(Name(frame, "filename"), frame));
    } else {
        throw Errors::InvalidData("Aseprite 'frames' must be an object or an array.");
    }
    return all;
}

PlayDirection ReadDirection(const Json& tag)
{
    // A missing direction, or one that isn't a string, means forward. An unknown word throws.
    const Json* const found = Optional(tag, "direction", Json::Kind::String);
    const std::string_view direction = found ? std::string_view(found->AsString()) : "forward";
    if (direction == "forward")
        return PlayDirection::Forward;
    if (direction == "reverse")
        return PlayDirection::Reverse;
    // Both words give the same value, so the end at which a "pingpong_reverse" tag starts is not
    // kept.
    if (direction == "pingpong" || direction == "pingpong_reverse")
        return PlayDirection::PingPong;
    throw Errors::InvalidData(fmt::format("Unknown tag direction '{}'.", direction));
}

AsepriteTag ReadTag(const Json& from, int frames)
{
    AsepriteTag tag{.Name = Name(from, "name"), .From = Number(from, "from"), .To = Number(from, "to")};
    // `To` is inclusive: with 4 frames 0..3 is valid, while 2..4 throws because the last index is
    // 3. For a sheet without frames the upper end isn't checked.
    if (tag.From < 0 || tag.To < tag.From || (frames > 0 && tag.To >= frames))
        throw Errors::InvalidData(fmt::format("Tag '{}' has an invalid frame range {}..{} (sheet has {} frames).",
                                              tag.Name, tag.From, tag.To, frames));
    tag.Direction = ReadDirection(from);
    if (const Json* const data = Optional(from, "data", Json::Kind::String))
        tag.Data = data->AsString();
    return tag;
}

AsepriteSliceKey ReadKey(const Json& from)
{
    AsepriteSliceKey key;
    // A key may lack a pivot, but not its frame or bounds.
    if (const Json* const pivot = Optional(from, "pivot", Json::Kind::Object))
        key.Pivot = {Number(*pivot, "x"), Number(*pivot, "y")};
    key.Frame = Number(from, "frame");
    key.Bounds = ReadRect(MemberOf(from, "bounds"));
    return key;
}

AsepriteSlice ReadSlice(const Json& from)
{
    AsepriteSlice slice;
    // A slice without a "keys" array is kept, with no keys.
    if (const Json* const keys = Optional(from, "keys", Json::Kind::Array)) {
        for (const Json& key : keys->Items())
            slice.Keys.push_back(ReadKey(key));
    }
    slice.Name = Name(from, "name");
    return slice;
}

AsepriteSheet Build(const Json& root)
{
    const Json* const frames = root.Find("frames");
    if (!frames)
        throw Errors::InvalidData("Aseprite JSON has no 'frames'.");
    AsepriteSheet sheet{.Frames = ReadFrames(*frames)};
    // All of "meta" is optional. Without it the sheet consists of its frames alone.
    const Json* const meta = Optional(root, "meta", Json::Kind::Object);
    if (!meta)
        return sheet;
    if (const Json* const image = Optional(*meta, "image", Json::Kind::String))
        sheet.Image = image->AsString();
    if (const Json* const size = meta->Find("size"))
        sheet.Size = ReadSize(*size);
    if (const Json* const tags = Optional(*meta, "frameTags", Json::Kind::Array)) {
        for (const Json& tag : tags->Items())
            sheet.Tags.push_back(ReadTag(tag, static_cast<int>(sheet.Frames.size())));
    }
    if (const Json* const slices = Optional(*meta, "slices", Json::Kind::Array)) {
        for (const Json& slice : slices->Items())
            sheet.Slices.push_back(ReadSlice(slice));
    }
    return sheet;
}

} // namespace

AsepriteSheet AsepriteReader::Read(std::string_view json)
{
    Json root;
    try {
        root = Json::Parse(json);
    } catch (const Errors::Serialization& error) {
        // The current exception is passed along as the cause. Parsing and building are caught
        // apart so that the message tells broken JSON from JSON of the wrong shape.
        throw Errors::InvalidData(fmt::format("Not valid JSON: {}", error.what()), std::current_exception());
    }
    try {
        return Build(root);
    } catch (const Errors::Serialization& error) {
        throw Errors::InvalidData(fmt::format("Malformed Aseprite sheet JSON: {}", error.what()),
                                  std::current_exception());
    }
}

} // namespace Quillmere
