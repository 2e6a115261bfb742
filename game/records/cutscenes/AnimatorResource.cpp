/*
 * Converts a list of numbered files to and from a JSON object, whose member names are text and so
 * need parsing into numbers.
 */
#include "game/records/cutscenes/AnimatorResource.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

FrameFiles FrameFiles::FromJson(const Json& from)
{
    FrameFiles files;
    for (const auto& [number, name] : from.Members())
        files.push_back({ParseInt(number), name.AsString()});
    return files;
}

Json FrameFiles::ToJson() const
{
    Json files = Json::Object();
    for (const auto& [number, name] : *this)
        files.Set(std::to_string(number), name);
    return files;
}

} // namespace Quillmere
