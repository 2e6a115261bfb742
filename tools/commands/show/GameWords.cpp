/*
 * Words numbers, conditions and effects for the record views. The constructor reads the keyword
 * and item names once, and the lookups put a name after its number when there is one. The two Of
 * methods word the kinds they know, using Item for items, and leave other kinds to ToText. The
 * number is kept in the wording, so a missing name loses nothing.
 */
#include "tools/commands/show/GameWords.hpp"

#include "game/records/KeywordList.hpp"
#include "game/records/items/ObjectInfo.hpp"

#include <fmt/ranges.h>

namespace Quillmere::Tools {

namespace {

std::string Named(int number, const std::string& name)
{
    return name.empty() ? fmt::format("{}", number) : fmt::format("{} {}", number, name);
}

// Without a maximum, 3 gives "at least 3"; 3 and 3 give "3"; 1 and 4 give "1 to 4".
std::string Range(int min, std::optional<int> max)
{
    if (!max)
        return fmt::format("at least {}", min);
    return min == *max ? fmt::format("{}", min) : fmt::format("{} to {}", min, *max);
}

std::string NameIn(const std::map<int, std::string>& names, int number)
{
    const auto name = names.find(number);
    return name == names.end() ? std::string() : name->second;
}

} // namespace

GameWords::GameWords(const IResourceProvider& files)
{
    // Either file may be absent; its names then stay empty and the numbers are printed alone.
    if (files.CanProvideResource("KEYWORD.DAT"))
        _keywords = files.GetResource<KeywordList>("KEYWORD.DAT")->Keywords;
    if (files.CanProvideResource("OBJINFO.DAT")) {
        const auto kinds = files.GetResource<ObjectInfoSet>("OBJINFO.DAT");
        // An item's place in this list is the number it is looked up by, so items without a name
        // must be added too.
        for (const ObjectInfo& item : kinds->Items)
            _items.push_back(item.Name);
    }
}

std::string GameWords::Topic(int keyword) const
{
    // Topics are numbered one above the keys of the keyword list: topic 2 is the word at key 1,
    // though 2 is what gets printed.
    return Named(keyword, NameIn(_keywords, keyword - 1));
}

std::string GameWords::Speaker(int number) const
{
    // Speakers share the keyword list with topics but start further on: speaker 1 is the word at
    // key 293.
    constexpr int firstSpeaker = 292;
    return Named(number, NameIn(_keywords, number + firstSpeaker));
}

std::string GameWords::Item(int number) const
{
    // A negative number becomes a huge index here, so the one comparison below rejects it as well.
    const auto index = static_cast<std::size_t>(number);
    return Named(number, index < _items.size() ? _items[index] : std::string());
}

std::string GameWords::Of(const ConditionPtr& condition) const
{
    // Calls Of again for each part, so groups inside groups are worded to any depth.
    const auto join = [&](const std::vector<ConditionPtr>& parts, std::string_view word) {
        std::vector<std::string> words;
        for (const ConditionPtr& part : parts)
            words.push_back(Of(part));
        return fmt::format("{}", fmt::join(words, word));
    };
    // Must come before the fallback at the end, so that an absent condition has wording of its
    // own. Callers for whom absence means something else have to test for it first.
    if (!condition)
        return "never";
    if (const auto* flag = dynamic_cast<const FlagCondition*>(condition.get()))
        return fmt::format("flag {} is {}", flag->Flag, flag->Set ? "up" : "down");
    if (const auto* value = dynamic_cast<const VarCondition*>(condition.get()))
        return fmt::format("value {} is {}", value->Var, Range(value->Min, value->Max));
    if (const auto* item = dynamic_cast<const HasItemCondition*>(condition.get()))
        return fmt::format("the party has {} of {}", Range(item->AtLeast, item->AtMost), Item(item->Item));
    if (const auto* in = dynamic_cast<const InChapters*>(condition.get()))
        return fmt::format("the chapter is {}", fmt::join(in->Chapters, " or "));
    if (const auto* all = dynamic_cast<const AllOf*>(condition.get()))
        return join(all->Conditions, " and ");
    if (const auto* any = dynamic_cast<const AnyOf*>(condition.get()))
        return join(any->Conditions, " or ");
    return ToText(condition);
}

std::string GameWords::Of(const EffectPtr& effect) const
{
    // A flag set for a time gets an ending: "raises flag 300 for 20 ticks".
    if (const auto* flag = dynamic_cast<const SetFlagEffect*>(effect.get()))
        return fmt::format("{} flag {}{}", flag->Set ? "raises" : "lowers", flag->Flag,
                           flag->ForTicks ? fmt::format(" for {} ticks", *flag->ForTicks) : "");
    if (const auto* value = dynamic_cast<const SetVarEffect*>(effect.get()))
        return fmt::format("makes value {} {}", value->Var, value->Value);
    return ToText(effect);
}

} // namespace Quillmere::Tools
