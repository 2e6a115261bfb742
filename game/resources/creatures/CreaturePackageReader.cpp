/*
 * Builds a CreaturePackage from creature.json, an Aseprite sheet and the sheet's picture.
 * CreatureDocument checks creature.json by itself and gives a Creature; Builder then joins that to
 * the sheet by frame names, picks an anchor for each frame, reads the timing of tags and looks for
 * missing animations. Faults such as a missing idle or a reference to an unknown frame throw
 * InvalidData, while lesser ones, such as an unknown fallback, go into the package's Warnings. A
 * Builder can build only once, because Build moves the package out.
 */
#include "game/resources/creatures/CreaturePackageReader.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/resources/creatures/AsepriteDocument.hpp"

#include <boost/algorithm/string/join.hpp>
#include <unordered_map>

namespace Quillmere {

namespace {

using Kind = CreatureAnimationKind;
// The names accepted in Fallbacks and in tags with a facing, in the order in which CheckRuns warns
// about them.
constexpr Kind Kinds[] = {Kind::Idle, Kind::Death, Kind::Swing, Kind::Thrust, Kind::Crossbow, Kind::Windup, Kind::Cast};

template <class T>
using ByName = std::vector<std::pair<std::string, T>>; // in the document's order

/// The contents of creature.json.
struct Creature {
    // Build refuses 0, so a Creature that it returns has a positive scale.
    float Scale = 0;
    std::optional<double> PixelSize;
    std::optional<SheetPoint> Anchor;
    ByName<double> FrameSizes;
    ByName<OriginalFrameRef> FromOriginal;
    // Animations that may lack tags: CheckRuns gives no warning for them.
    std::vector<std::string> Fallbacks;
};

bool IsKind(std::string_view name)
{
    return std::ranges::any_of(Kinds, [name](Kind kind) { return SameIgnoringCase(ToText(kind), name); });
}

/// Adds a value. If the name repeats, the new value replaces the earlier one in its place.
template <class T>
void Put(ByName<T>& all, std::unordered_map<std::string_view, std::size_t>& places, const std::string& name, T value)
{
    // The map keeps views of the caller's names, not of the copies in `all`, which move when the
    // vector grows. The caller's strings must therefore outlive the map. The names a, b, a give
    // two entries, with the last value of a in first place.
    const auto [place, isNew] = places.try_emplace(name, all.size());
    if (isNew)
        all.emplace_back(name, std::move(value));
    else
        all[place->second].second = std::move(value);
}

/// The first member with this name, ignoring case, that isn't null.
const Json* Prop(const Json& root, std::string_view name)
{
    if (root.Is() != Json::Kind::Object)
        throw Errors::InvalidData("creature.json must be an object.");
    for (const Json::Member& member : root.Members()) {
        if (member.Value.Is() != Json::Kind::Null && SameIgnoringCase(member.Name, name))
            return &member.Value;
    }
    return nullptr;
}

// The Serialization error thrown here doesn't name the package; CreatureDocument::Read adds that.
const Json& Required(const Json& object, std::string_view name)
{
    (void)object.Members();
    const Json* const found = object.Find(name);
    if (!found)
        throw Errors::Serialization(fmt::format("'{}' is missing.", name));
    return *found;
}

bool IsPositive(double number)
{
    // NaN fails the first comparison and infinity the second check.
    return number > 0 && std::isfinite(number);
}

// Reads creature.json without knowing the sheet, so it checks only kinds and ranges; whether the
// frame names exist is left to Builder. It keeps a view of the id, whose text must outlive it.
class CreatureDocument {
public:
    explicit CreatureDocument(std::string_view id) : _id(id) {}

    Creature Read(std::string_view json) const
    {
        // Serialization errors don't say which package is at fault, so they are thrown again as
        // InvalidData with its id, and the first error is passed along.
        try {
            return Build(Json::Parse(json));
        } catch (const Errors::Serialization& error) {
            throw Errors::InvalidData(
                fmt::format("Creature package '{}': creature.json is invalid: {}", _id, error.what()),
                std::current_exception());
        }
    }

private:
    template <class... T>
    Errors::InvalidData Bad(fmt::format_string<T...> what, T&&... arguments) const
    {
        return Errors::InvalidData(
            fmt::format("Creature package '{}': {}", _id, fmt::format(what, std::forward<T>(arguments)...)));
    }

    Creature Build(const Json& root) const
    {
        Creature creature;
        const Json* const scale = Prop(root, "Scale");
        // A missing or null Scale becomes 0 and gets the same message as a bad one. The check
        // comes after the conversion to float, so a number too small for a float, such as 1e-50,
        // is refused as well.
        creature.Scale = scale ? static_cast<float>(scale->AsNumber()) : 0;
        if (!IsPositive(creature.Scale))
            throw Bad("creature.json needs a positive \"Scale\".");
        if (const Json* const size = Prop(root, "PixelSize")) {
            creature.PixelSize = size->AsNumber();
            if (!IsPositive(*creature.PixelSize))
                throw Bad("creature.json \"PixelSize\" must be positive, not {}.", *creature.PixelSize);
        }
        if (const Json* const anchor = Prop(root, "Anchor")) {
            creature.Anchor = ReadPoint(*anchor);
            if (!creature.Anchor)
                throw Bad("\"Anchor\" must be [x, y].");
        }
        if (const Json* const sizes = Prop(root, "FrameSizes"))
            creature.FrameSizes = ReadSizes(*sizes);
        if (const Json* const images = Prop(root, "FromOriginal"))
            creature.FromOriginal = ReadOriginals(*images);
        if (const Json* const fallbacks = Prop(root, "Fallbacks")) {
            // A null entry is kept as an empty name, and CheckNames decides whether to warn about
            // it.
            for (const Json& name : fallbacks->Items())
                creature.Fallbacks.push_back(name.Is() == Json::Kind::Null ? "" : name.AsString());
        }
        return creature;
    }

    /// None unless `from` has exactly two numbers.
    static std::optional<SheetPoint> ReadPoint(const Json& from)
    {
        // [3, 4] gives X 3 and Y 4, while [3] and [3, 4, 5] give none, and the caller words the
        // error.
        const auto numbers = FromJson<std::vector<int>>(Json::Array(from.Items()));
        if (numbers.size() != 2)
            return {};
        return SheetPoint{numbers[0], numbers[1]};
    }

    ByName<double> ReadSizes(const Json& from) const
    {
        ByName<double> sizes;
        std::unordered_map<std::string_view, std::size_t> places;
        for (const auto& [name, value] : from.Members()) {
            const double size = value.AsNumber();
            // The check comes before Put, so a bad size is refused even if a later entry of the
            // same name would replace it.
            if (!IsPositive(size))
                throw Bad("FrameSizes '{}' must be positive, not {}.", name, size);
            Put(sizes, places, name, size);
        }
        return sizes;
    }

    ByName<OriginalFrameRef> ReadOriginals(const Json& from) const
    {
        ByName<OriginalFrameRef> originals;
        std::unordered_map<std::string_view, std::size_t> places;
        for (const auto& [name, value] : from.Members()) {
            const Json& image = Required(value, "Image");
            // A null image becomes empty text, which ReadImage refuses, so the error can name the
            // frame.
            const std::string text = image.Is() == Json::Kind::Null ? "" : image.AsString();
            OriginalFrameRef original;
            if (!ReadImage(text, original))
                throw Bad("FromOriginal '{}' Image '{}' must be <sprite>#<index>.", name, text);
            const auto at = ReadPoint(Required(value, "At"));
            if (!at)
                throw Bad("FromOriginal '{}' At must be [x, y].", name);
            original.At = *at;
            Put(originals, places, name, std::move(original));
        }
        return originals;
    }

    // Splits at the last '#', so the key itself may contain one: "BEAR0_CS2#4" gives the key
    // "BEAR0_CS2" and the index 4. An empty key as in "#4" and a negative index are refused. On
    // false, `original` may be half filled and mustn't be used.
    static bool ReadImage(std::string_view text, OriginalFrameRef& original)
    {
        const std::size_t mark = text.rfind('#');
        if (mark == std::string_view::npos || mark == 0)
            return false;
        try {
            original.Index = ParseInt(text.substr(mark + 1));
        } catch (const Error&) {
            return false;
        }
        original.SpriteKey = text.substr(0, mark);
        return original.Index >= 0;
    }

    const std::string_view _id;
};

/// Tags of animations are stored in small letters: "IDLE_0" as "idle_0". Other tags aren't used.
std::string KeyOf(const std::string& tag)
{
    // The last two characters are the facing: in "Idle_3" the mark is 4, and "Idle" before it must
    // be a known animation. "Idle_8" stays as it is, because facings run from 0 to 7. The minimum
    // keeps the subtraction from wrapping for tags shorter than two.
    const std::size_t mark = tag.size() - std::min<std::size_t>(tag.size(), 2);
    const bool isSide = tag.size() > 2 && tag[mark] == '_' && tag[mark + 1] >= '0' && tag[mark + 1] <= '7';
    return isSide && IsKind(std::string_view(tag).substr(0, mark)) ? Lower(tag) : tag;
}

// {"random":[100,300],"first":50} gives Min 100, Max 300 and First 50. Either member is enough by
// itself, equal bounds are allowed, and other names are ignored. Errors thrown here end up as a
// warning in TagDuration.
AnimationDuration ReadTiming(std::string_view data)
{
    const Json root = Json::Parse(data);
    if (root.Is() != Json::Kind::Object)
        throw Errors::Serialization("not an object");
    AnimationDuration timing;
    for (const auto& [name, value] : root.Members()) {
        if (SameIgnoringCase(name, "random")) {
            const auto range = FromJson<std::vector<int>>(Json::Array(value.Items()));
            if (range.size() != 2 || range[1] < range[0])
                throw Errors::Serialization("random must be [min, max]");
            timing.Min = range[0];
            timing.Max = range[1];
        } else if (SameIgnoringCase(name, "first")) {
            timing.First = FromJson<int>(value);
        }
    }
    // Min and Max are set together, so testing one of them is enough.
    if (!timing.Min && !timing.First)
        throw Errors::Serialization("neither random nor first");
    return timing;
}

// Timing is optional, so bad user data costs the tag only its timing: the error becomes a warning
// and the package still loads. Missing or blank data gives none without a warning.
std::optional<AnimationDuration> TagDuration(std::string_view id, const AsepriteTag& tag,
                                             std::vector<std::string>& warnings)
{
    // The letter is taken as unsigned because std::isspace is undefined for negative values, which
    // a plain char can have in UTF-8 text.
    if (!tag.Data || std::ranges::all_of(*tag.Data, [](unsigned char letter) { return std::isspace(letter); }))
        return {};
    try {
        return ReadTiming(*tag.Data);
    } catch (const Error& error) {
        warnings.push_back(fmt::format("Creature package '{}': tag '{}' user data '{}' is not "
                                       "{{\"random\":[min,max],\"first\":ms}} ({}); ignored.",
                                       id, tag.Name, *tag.Data, error.what()));
        return {};
    }
}

/// The anchor of each frame, from the slice "anchor".
std::vector<std::optional<SheetPoint>> SliceAnchors(const AsepriteSheet& sheet)
{
    std::vector<std::optional<SheetPoint>> anchors(sheet.Frames.size());
    const auto slice = std::ranges::find_if(
        sheet.Slices, [](const AsepriteSlice& one) { return SameIgnoringCase(one.Name, "anchor"); });
    if (slice == sheet.Slices.end())
        return anchors;
    // The loop below needs the keys in frame order, and the sheet is const, so a copy is sorted.
    // The sort is stable: of two keys for the same frame, the later one in the document wins.
    auto keys = slice->Keys;
    std::ranges::stable_sort(keys, {}, &AsepriteSliceKey::Frame);
    std::optional<SheetPoint> anchor;
    for (std::size_t frame = 0, next = 0; frame < anchors.size(); frame++) {
        // A key holds until the next one. With keys at frames 2 and 5 of 8, frames 0 and 1 have no
        // anchor, 2 to 4 use the first key and 5 to 7 the second.
        for (; next < keys.size() && keys[next].Frame <= static_cast<std::int64_t>(frame); next++) {
            const SheetRect& bounds = keys[next].Bounds;
            // The pivot is relative to the bounds and defaults to the middle of their bottom edge.
            // Bounds at 10,4 of 8x20 give the pivot 4,20 and the anchor 14,24. The sums are made
            // as doubles and saturated, because two large ints could overflow.
            const SheetPoint pivot = keys[next].Pivot.value_or(SheetPoint{bounds.W / 2, bounds.H});
            anchor = SheetPoint{Saturate<int>(static_cast<double>(bounds.X) + pivot.X),
                                Saturate<int>(static_cast<double>(bounds.Y) + pivot.Y)};
        }
        anchors[frame] = anchor;
    }
    return anchors;
}

// Joins a checked Creature to its sheet. The steps in Build share _package, and each adds its part
// or its warnings to it.
class Builder {
public:
    Builder(std::string_view id, Creature creature, AsepriteSheet sheet)
        : _id(id), _creature(std::move(creature)), _sheet(std::move(sheet))
    {
        // The number goes up even when the name is already there, so it stays the position in the
        // sheet: frames a, a, b give a 0 and b 2.
        for (int i = 0; const AsepriteFrame& frame : _sheet.Frames)
            _frames.try_emplace(frame.Name, i++);
        _package.Id = id;
        _package.Scale = _creature.Scale;
        _package.PixelSize = _creature.PixelSize;
    }

    CreaturePackage Build(std::shared_ptr<const IndexedImage> indexed, Data sheetPng)
    {
        CheckNames();
        // This must come before `indexed` is moved into the package, which leaves it null.
        AddOriginals(indexed != nullptr);
        AddFrames();
        // Keys are normalised first, so "IDLE_0" and "idle_0" are the same tag and the later one
        // replaces the earlier.
        for (const AsepriteTag& tag : _sheet.Tags)
            _package.Tags[KeyOf(tag.Name)] = {.From = tag.From,
                                              .To = tag.To,
                                              .Direction = tag.Direction,
                                              .Random = TagDuration(_id, tag, _package.Warnings)};
        _package.IndexedSheet = std::move(indexed);
        _package.SheetPng = std::move(sheetPng);
        // This needs the finished tags, so it runs after they are stored.
        CheckRuns();
        // A member isn't moved by a plain return, so without std::move the whole package would be
        // copied.
        return std::move(_package);
    }

private:
    void CheckNames()
    {
        std::vector<std::string> unknown;
        for (const auto& [name, size] : _creature.FrameSizes) {
            if (!_frames.contains(name))
                unknown.push_back(name);
        }
        if (!unknown.empty())
            Warn("creature.json FrameSizes names no frame of the sheet: {}; ignored.",
                 boost::algorithm::join(unknown, ", "));
        std::set<std::string> seen;
        for (const std::string& name : _creature.Fallbacks) {
            // The name is inserted before it is judged, so a repeated unknown name gives one
            // warning, even in different case.
            if (seen.insert(Lower(name)).second && !IsKind(name))
                Warn("creature.json Fallbacks names no animation: '{}'; ignored.", name);
        }
    }

    void AddOriginals(bool isIndexed)
    {
        if (_creature.FromOriginal.empty())
            return;
        // CreaturePackageComposer writes palette indices into the indexed sheet, so there must be
        // one to write to.
        if (!isIndexed)
            throw Errors::InvalidData(
                fmt::format("Creature package '{}': \"FromOriginal\" needs an indexed sheet.", _id));
        if (_creature.Scale != 1)
            throw Errors::InvalidData(fmt::format("Creature package '{}': \"FromOriginal\" needs \"Scale\": 1, not {}.",
                                                  _id, _creature.Scale));
        for (auto& [name, original] : _creature.FromOriginal) {
            const auto frame = _frames.find(name);
            if (frame == _frames.end())
                throw Errors::InvalidData(
                    fmt::format("Creature package '{}': FromOriginal names no frame of the sheet: '{}'.", _id, name));
            // If several frames share the name, only the first gets the picture. FrameSizes
            // differ: AddFrames looks them up for each frame, so all frames of that name get the
            // size.
            _package.FromOriginal[frame->second] = std::move(original);
        }
    }

    void AddFrames()
    {
        const std::unordered_map<std::string_view, double> sizes(_creature.FrameSizes.begin(),
                                                                 _creature.FrameSizes.end());
        const auto anchors = SliceAnchors(_sheet);
        for (std::size_t i = 0; i < _sheet.Frames.size(); i++) {
            const AsepriteFrame& frame = _sheet.Frames[i];
            // The last choice for the anchor, after the slice "anchor" and the "Anchor" of
            // creature.json: the middle of the bottom edge, so a source of 48x64 gives 24,64.
            const SheetPoint foot{frame.SourceSize.W / 2, frame.SourceSize.H};
            const auto size = sizes.find(frame.Name);
            _package.Frames.push_back({
                .SheetRect = frame.Frame,
                .SpriteSourceSize = frame.SpriteSourceSize,
                .SourceSize = frame.SourceSize,
                .AnchorInFrame = anchors[i] ? *anchors[i] : _creature.Anchor.value_or(foot),
                .Ticks = CreatureAnimationResolver::MsToTicks(frame.DurationMs),
                .WorldPerOriginalPixel = size == sizes.end() ? std::nullopt : std::optional(size->second),
            });
        }
    }

    void CheckRuns()
    {
        using namespace CreatureAnimationResolver;
        // Other animations without a tag play the idle, so nothing can stand in for the idle
        // itself. Naming it in Fallbacks doesn't help, because this check comes first.
        if (!LowestFacing(_package, Kind::Idle))
            throw Errors::InvalidData(fmt::format("Creature package '{}' has no idle tag (idle_0 .. idle_7).", _id));
        for (const Kind kind : Kinds) {
            const std::string name = ToText(kind);
            if (std::ranges::any_of(_creature.Fallbacks,
                                    [&name](const std::string& other) { return SameIgnoringCase(name, other); }))
                continue;
            const auto lowest = LowestFacing(_package, kind);
            if (!lowest) {
                Warn("{} has no tag and plays the idle.", name);
                continue;
            }
            constexpr int octants[] = {0, 1, 2, 3, 4, 5, 6, 7};
            // One facing without a run is enough for the warning, and there is one warning for the
            // animation, not one for each facing.
            if (!std::ranges::all_of(octants,
                                     [&](int octant) { return TryRunFor(_package, kind, octant).has_value(); }))
                Warn("{} is missing some facings, which play {} unmirrored.", name, lowest->Tag);
        }
    }

    template <class... T>
    void Warn(fmt::format_string<T...> what, T&&... arguments)
    {
        _package.Warnings.push_back(
            fmt::format("Creature package '{}': {}", _id, fmt::format(what, std::forward<T>(arguments)...)));
    }

    const std::string_view _id;
    Creature _creature;
    // The keys of _frames are views of the names in here, so this must be declared first and stay
    // unchanged. A copied or moved Builder would keep views of the old sheet's names.
    const AsepriteSheet _sheet;
    std::unordered_map<std::string_view, int> _frames; // the first frame of each name
    CreaturePackage _package;
};

} // namespace

CreaturePackage CreaturePackageReader::Read(std::string_view id, std::string_view creatureJson,
                                            std::string_view sheetJson, std::shared_ptr<const IndexedImage> indexed,
                                            Data sheetPng)
{
    // creature.json is read first, so when both texts are bad, its error is the one reported.
    Creature creature = CreatureDocument(id).Read(creatureJson);
    AsepriteSheet sheet = AsepriteReader::Read(sheetJson);
    if (sheet.Frames.empty())
        throw Errors::InvalidData(fmt::format("Creature package '{}': the sheet has no frames.", id));
    return Builder(id, std::move(creature), std::move(sheet)).Build(std::move(indexed), std::move(sheetPng));
}

} // namespace Quillmere
