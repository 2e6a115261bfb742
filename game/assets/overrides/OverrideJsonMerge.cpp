/*
 * Lays a mod's JSON document over the JSON of a shipped resource. OntoBaseline parses the
 * document, brings the names of creature animations into their shipped spelling, has Reviewer log
 * what will have no effect, and then merges. Reviewer changes nothing; it only tells the mod's
 * author. Durations get special care on the way because they come in two forms, a number or an
 * object, and ReadDuration accepts both when the result is read.
 */
#include "game/assets/overrides/OverrideJsonMerge.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/log/Logger.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Duration = "Duration"; // of a creature's animation: a number, or an object

bool IsContainer(const Json& value)
{
    return value.Is() == Json::Kind::Object || value.Is() == Json::Kind::Array;
}

// The names are made once and kept, so the span stays valid after the call.
std::span<const std::string> Animations()
{
    using enum CreatureAnimationKind;
    static const std::string names[] = {ToText(Idle),     ToText(Death),  ToText(Swing), ToText(Thrust),
                                        ToText(Crossbow), ToText(Windup), ToText(Cast)};
    return names;
}

/// Turns a duration that only has "Ms" into a number, so that it replaces the old duration as a whole.
void FixedDurationAsNumber(Json& animation)
{
    for (auto& [name, value] : animation.Members()) {
        if (!SameIgnoringCase(name, Duration))
            continue;
        // {"Ms": 250} becomes 250, while {"Ms": 250, "Min": 100} stays an object. So does an "Ms"
        // that isn't an integer.
        if (value.Is() == Json::Kind::Object && value.Members().size() == 1) {
            const auto& [unit, time] = value.Members().front();
            // `time` lies inside `value`, so it is copied before the assignment replaces the
            // object that holds it.
            if (SameIgnoringCase(unit, "Ms") && time.Is() == Json::Kind::Integer)
                value = Json(time);
        }
        return;
    }
}

// Builds the animations anew under their shipped names and then puts them in place of the given
// ones. Names that are no animation are dropped with a warning. Without an object "Animations" the
// document stays as it is.
void Normalise(Json& document)
{
    const Logger logger("CreatureAnimationOverlay");
    constexpr std::string_view id = CreatureAnimationRules::ResourceId;
    Json* const given = document.Find("Animations");
    if (!given || given->Is() != Json::Kind::Object)
        return;
    // With "idle" written before "Idle", the exact name still comes first and "idle" is merged
    // onto it. Among the others, the order of the document is kept.
    std::ranges::stable_partition(given->Members(), [](const auto& member) { // the others are merged into these
        return std::ranges::find(Animations(), member.Name) != Animations().end();
    });
    Json animations = Json::Object();
    for (const auto& [name, value] : given->Members()) {
        const auto known =
            std::ranges::find_if(Animations(), [&](const std::string& one) { return SameIgnoringCase(one, name); });
        if (known == Animations().end()) {
            logger.LogWarning("{Id}: '{Name}' is not a creature animation ({Known}); it is ignored.", id, name,
                              fmt::format("{}", fmt::join(Animations(), ", ")));
            continue;
        }
        if (name != *known)
            logger.LogWarning("{Id}: animation '{Name}' is read as '{Shipped}'; write the names in PascalCase.", id,
                              name, *known);
        Json* const earlier = animations.Find(*known);
        // Two spellings of one animation are joined only if both are objects. Otherwise the later
        // one replaces the earlier.
        if (earlier && earlier->Is() == Json::Kind::Object && value.Is() == Json::Kind::Object)
            Merge(*earlier, value, Duration);
        else
            animations.Set(*known, value);
    }
    // Done after the spellings are joined, so that it judges the duration that finally counts.
    for (auto& [name, value] : animations.Members()) {
        if (value.Is() == Json::Kind::Object)
            FixedDurationAsNumber(value);
    }
    *given = std::move(animations);
}

// Walks through both documents side by side and logs the parts of the mod's that don't fit. It
// holds a view of the resource's name, so that text must outlive it.
class Reviewer {
public:
    explicit Reviewer(std::string_view resource) : _resource(resource) {}

    void Compare(const Json& shipped, const Json& own, const std::string& path) const
    {
        // A null has no kind to compare with, so nothing below it is looked at.
        if (own.Is() == Json::Kind::Null || shipped.Is() == Json::Kind::Null)
            return;
        // An object or array must meet its own kind, and a plain value only needs another plain
        // value. An object in place of an array is reported; the text "5" in place of the number 5
        // isn't.
        if (IsContainer(shipped) ? own.Is() != shipped.Is() : IsContainer(own))
            _logger.LogWarning("Override document for {Resource} sets '{Path}' to {OverrideType} where the shipped "
                               "resource has {BaselineType}; the merge discards it, so this part of the document has "
                               "no effect.",
                               _resource, Named(path), NameOf(own.Is()), NameOf(shipped.Is()));
        else if (own.Is() == Json::Kind::Object)
            CompareMembers(shipped, own, path);
        else if (own.Is() == Json::Kind::Array)
            CompareItems(shipped.Items(), own.Items(), path);
    }

private:
    static std::string Named(const std::string& path) { return path.empty() ? "(the document root)" : path; }

    void CompareMembers(const Json& shipped, const Json& own, const std::string& path) const
    {
        // The path grows with the descent, as in "Animations.Idle", so a warning names the exact
        // place. A name that the shipped resource lacks is reported once and its contents aren't
        // searched. A Duration of another kind is left out, since a number may stand for an object
        // there and the other way round.
        for (const auto& [name, value] : own.Members()) {
            const std::string place = path.empty() ? name : path + "." + name;
            const Json* const other = shipped.Find(name);
            if (!other)
                _logger.LogWarning("Override document for {Resource} names '{Path}', which is not a field of the "
                                   "shipped resource; it will be ignored. Check the spelling against the generated "
                                   "JSON for this resource.",
                                   _resource, place);
            else if (name != Duration || other->Is() == value.Is())
                Compare(*other, value, place);
        }
    }

    void CompareItems(const std::vector<Json>& shipped, const std::vector<Json>& own, const std::string& path) const
    {
        if (own.size() > shipped.size())
            _logger.LogWarning("Override document for {Resource} gives '{Path}' {OverrideCount} entries, but the "
                               "shipped resource has {BaselineCount}. Entries past the shipped length are kept, yet "
                               "nothing reads them — the game only ever indexes the shipped range.",
                               _resource, Named(path), own.size(), shipped.size());
        // Only the entries that both have are compared: with 3 shipped and 5 given, those at 0 to
        // 2. The rest is covered by the one warning above.
        for (std::size_t i = 0; i < std::min(own.size(), shipped.size()); i++) {
            // This has to be reported here, because Compare returns at once when the shipped entry
            // is null.
            if (shipped[i].Is() == Json::Kind::Null && own[i].Is() != Json::Kind::Null)
                _logger.LogWarning("Override document for {Resource} fills in '{Path}[{Index}]', which the shipped "
                                   "resource ships as null — an index that exists as padding and that nothing ever "
                                   "reads. Your entry is kept, but it will not change anything you can see. To address "
                                   "a LATER entry, pad with leading nulls: [null, null, {{ ... }}] reaches index 2.",
                                   _resource, path, i);
            Compare(shipped[i], own[i], fmt::format("{}[{}]", path, i));
        }
    }

    const std::string_view _resource;
    const Logger _logger{"OverrideJsonMerge"};
};

// The number 250 sets Ms alone. In an object, a part that is missing or null stays without a
// value, which keeps it apart from a 0. Every kind but Integer and Object is refused.
AnimationDuration ReadDuration(const Json& from)
{
    if (from.Is() == Json::Kind::Integer)
        return {.Ms = FromJson<int>(from)};
    if (from.Is() != Json::Kind::Object)
        throw Errors::Serialization(fmt::format("A duration is a number or an object, not {}.", NameOf(from.Is())));
    const auto part = [&from](std::string_view name) {
        const Json* const value = from.Find(name);
        return value && value->Is() != Json::Kind::Null ? std::optional(FromJson<int>(*value)) : std::nullopt;
    };
    return {.Ms = part("Ms"), .First = part("First"), .Min = part("Min"), .Max = part("Max")};
}

} // namespace

// `baseline` is the caller's copy to give: it is changed here and returned as the result.
Json OverrideJsonMerge::OntoBaseline(std::string_view document, Json baseline, const TypeInfo& resource)
{
    Json own = Json::Parse(document);
    // Checked at once, since Normalise and the comparison look for members by name.
    if (own.Is() != Json::Kind::Object)
        throw Errors::Serialization(
            fmt::format("An override document for {} must be a JSON object, but the file's root is a {}.",
                        resource.name, NameOf(own.Is())));
    const bool isOfCreatures = resource == TypeOf<CreatureAnimationRules>();
    // Must come before the comparison, or an animation in another letter case would be reported as
    // an unknown field.
    if (isOfCreatures)
        Normalise(own);
    // Must come before Merge, which changes `baseline`: afterwards the mod's document would be
    // compared with its own values.
    Reviewer(resource.name).Compare(baseline, own, "");
    Merge(baseline, own, isOfCreatures ? Duration : "");
    return baseline;
}

const JsonReading& OverrideJsonMerge::Reading()
{
    // Built on the first call and kept until the program ends, so callers may hold the reference.
    static const JsonReading reading = JsonReading().Form<AnimationDuration>(ReadDuration);
    return reading;
}

} // namespace Quillmere
