/*
 * Writes an AsepriteSheet as JSON text in the layout that AsepriteReader takes, with frames as an
 * object keyed by name. Small helpers turn each part into a Json value, and Write joins them under
 * "frames" and "meta". The colours, layer, app, version, format and scale are written too, though
 * the reader here takes nothing from them.
 */
#include "game/resources/creatures/AsepriteDocument.hpp"

namespace Quillmere {

namespace {

// Appends the members in the order given and doesn't look for repeated names. The elements of an
// initializer list are const, so each value is copied out of it, even one that was moved in.
Json Object(std::initializer_list<std::pair<std::string_view, Json>> members)
{
    Json object = Json::Object();
    for (const auto& [name, value] : members)
        object.Members().push_back({std::string(name), value});
    return object;
}

Json WriteRect(const SheetRect& rect)
{
    return Object({{"x", rect.X}, {"y", rect.Y}, {"w", rect.W}, {"h", rect.H}});
}

Json WriteSize(SheetSize size)
{
    return Object({{"w", size.W}, {"h", size.H}});
}

// "rotated" is fixed at false, since the reader refuses rotated frames.
Json WriteFrame(const AsepriteFrame& frame)
{
    return Object({
        {"frame", WriteRect(frame.Frame)},
        {"rotated", false},
        {"trimmed", frame.Trimmed},
        {"spriteSourceSize", WriteRect(frame.SpriteSourceSize)},
        {"sourceSize", WriteSize(frame.SourceSize)},
        {"duration", frame.DurationMs},
    });
}

// Must stay in step with ReadDirection, which throws for a word it doesn't know. Values without a
// case of their own are written as "forward".
std::string_view NameOf(PlayDirection direction)
{
    switch (direction) {
    case PlayDirection::PingPong:
        return "pingpong";
    case PlayDirection::Reverse:
        return "reverse";
    default:
        return "forward";
    }
}

Json WriteTag(const AsepriteTag& tag)
{
    Json written = Object({{"name", tag.Name},
                           {"from", tag.From},
                           {"to", tag.To},
                           {"direction", NameOf(tag.Direction)},
                           {"color", "#000000ff"}});
    // Left out when unset, so that reading the tag back leaves Data unset too.
    if (tag.Data)
        written.Set("data", *tag.Data);
    return written;
}

Json WriteSlice(const AsepriteSlice& slice)
{
    Json keys = Json::Array();
    for (const AsepriteSliceKey& key : slice.Keys) {
        // `written` refers to an element of the array, so the pivot has to be set before the next
        // emplace_back, which may move the elements.
        Json& written = keys.Items().emplace_back(Object({{"frame", key.Frame}, {"bounds", WriteRect(key.Bounds)}}));
        if (key.Pivot)
            written.Set("pivot", Object({{"x", key.Pivot->X}, {"y", key.Pivot->Y}}));
    }
    return Object({{"name", slice.Name}, {"color", "#0000ffff"}, {"keys", std::move(keys)}});
}

} // namespace

std::string AsepriteWriter::Write(const AsepriteSheet& sheet, std::string_view format)
{
    Json frames = Json::Object();
    for (const AsepriteFrame& frame : sheet.Frames) // names may repeat, so `Set` won't do
        frames.Members().push_back({frame.Name, WriteFrame(frame)});
    Json tags = Json::Array(), slices = Json::Array();
    for (const AsepriteTag& tag : sheet.Tags)
        tags.Items().push_back(WriteTag(tag));
    for (const AsepriteSlice& slice : sheet.Slices)
        slices.Items().push_back(WriteSlice(slice));
    const Json layer = Object({{"name", "Layer 1"}, {"opacity", 255}, {"blendMode", "normal"}});
    // `format` is written as given. The caller has to make it agree with the pixels of the picture
    // it saves beside this text.
    return Object({
                      {"frames", std::move(frames)},
                      {"meta", Object({
                                   {"app", "https://www.aseprite.org/"},
                                   {"version", "1.3"},
                                   {"image", sheet.Image},
                                   {"format", format},
                                   {"size", WriteSize(sheet.Size)},
                                   {"scale", "1"},
                                   {"frameTags", std::move(tags)},
                                   {"layers", Json::Array({layer})},
                                   {"slices", std::move(slices)},
                               })},
                  })
        .Write();
}

} // namespace Quillmere
