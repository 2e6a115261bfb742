/*
 * Turns creature animation rules from JSON text into records, and frame times both ways. One table
 * of names and member pointers serves reading and writing of a duration, so a field added there
 * takes part in both. Reading a duration checks only its form; whether the times make sense is a
 * separate question for IsValid.
 */
#include "game/records/creatures/CreatureAnimationRules.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/EmbeddedDocument.hpp"

namespace Quillmere {

namespace {
constexpr std::pair<std::string_view, std::optional<int> AnimationDuration::*> DurationFields[] = {
    {"Ms", &AnimationDuration::Ms},
    {"First", &AnimationDuration::First},
    {"Min", &AnimationDuration::Min},
    {"Max", &AnimationDuration::Max},
};
} // namespace

bool AnimationDuration::IsValid() const
{
    // A fixed time excludes all others: Ms 100 with First 50 is invalid, although both are
    // positive.
    if (Ms)
        return *Ms >= 1 && !First && !Min && !Max;
    // A missing First counts as 1 and passes. Min 80 with Max 120 is valid, Min 120 with Max 80 is
    // not.
    return Min && Max && *Min >= 1 && *Min <= *Max && First.value_or(1) >= 1;
}

AnimationDuration AnimationDuration::FromJson(const Json& from)
{
    // A bare number is short for Ms alone: 120 gives Ms = 120 and leaves the rest unset.
    if (from.Is() == Json::Kind::Integer)
        return {.Ms = Quillmere::FromJson<int>(from)};
    if (from.Is() != Json::Kind::Object)
        throw Errors::Serialization("A duration is a number or an object.");
    AnimationDuration duration;
    for (const Json::Member& member : from.Members()) {
        const auto* field =
            std::ranges::find(DurationFields, member.Name, [](const auto& named) { return named.first; });
        if (field == std::end(DurationFields))
            throw Errors::Serialization(fmt::format("Unknown duration field '{}'.", member.Name));
        ReadInto(duration.*(field->second), member.Value);
    }
    return duration;
}

Json AnimationDuration::ToJson() const
{
    // The short form is used only when it loses nothing; Ms beside another time is written as an
    // object.
    if (Ms && !First && !Min && !Max)
        return *Ms;
    Json document = Json::Object();
    for (const auto& [name, field] : DurationFields) {
        if (this->*field)
            document.Set(name, *(this->*field));
    }
    return document;
}

CreatureAnimationRules CreatureAnimationRules::CreateShipped(std::string_view id)
{
    CreatureAnimationRules rules = FromJson(EmbeddedDocument(EmbeddedName));
    rules.Id = id;
    return rules;
}

CreatureAnimationRules CreatureAnimationRules::FromJson(std::string_view json)
{
    const Json document = Json::Parse(json);
    if (document.Is() == Json::Kind::Null)
        throw Errors::InvalidData("Empty creature animation rules document.");
    return Quillmere::FromJson<CreatureAnimationRules>(document);
}

} // namespace Quillmere
