#include "sample/world/Containers.hpp"

#include "sample/writer/Records.hpp"

namespace Quillmere::Sample {

using enum SaveGameContainerDataType;

namespace {

constexpr int LastChapter = 15;

void Mark(SaveGameContainerData& container, SaveGameContainerDataType type)
{
    container.DataTypes =
        static_cast<SaveGameContainerDataType>(static_cast<int>(container.DataTypes) | static_cast<int>(type));
}

/// The part that a line speaks of, made by its first line.
template <class Part>
Part& PartOf(SaveGameContainerData& container, std::optional<Part>& part, SaveGameContainerDataType type)
{
    Mark(container, type);
    return part ? *part : part.emplace();
}

} // namespace

int ItemNumber(const Sources& sources, std::string_view name, std::string_view where)
{
    const auto items = sources.Of("item");
    const auto found = std::ranges::find(items, name, &Block::title);
    if (found == items.end())
        throw Errors::InvalidData(fmt::format("{}: there is no item \"{}\"", where, name));
    return (*found)->Number();
}

void PutIn(const Sources& sources, SaveGameContainerData& container, const Field& line)
{
    std::string name;
    for (std::string word : line.words) {
        if (word.ends_with(','))
            word.pop_back();
        if (word == "worn" && name.empty() && container.NumberOfItems > 0) {
            container.Items[container.NumberOfItems - 1U].ItemFlags = Worn;
            continue;
        }
        const bool isNumber = !word.empty() && word.find_first_not_of("0123456789") == word.npos;
        if (!isNumber) {
            name += (name.empty() ? "" : " ") + word;
            continue;
        }
        if (container.NumberOfItems >= container.Capacity)
            throw Errors::InvalidData(fmt::format("{}: it holds only {} things", line.place, container.Capacity));
        container.Items[container.NumberOfItems++] = {
            .ObjectId = static_cast<std::uint8_t>(ItemNumber(sources, name, line.place)),
            .Variable = static_cast<std::uint8_t>(std::stoi(word)),
        };
        name.clear();
    }
    if (!name.empty())
        throw Errors::InvalidData(fmt::format("{}: how many of \"{}\"?", line.place, name));
}

std::optional<SaveGameContainerData> ContainerOf(const Sources& sources, const Block& block)
{
    const auto kind = std::ranges::find(block.fields, "is", &Field::name);
    if (kind == block.fields.end())
        return {};
    SaveGameContainerData container;
    container.ContainerType = FromJson<SaveGameContainerType>(Json(kind->Word(0)));
    container.Capacity = static_cast<std::uint8_t>(kind->Number(1));
    container.Items.resize(container.Capacity);
    container.Location.MaxChapter = LastChapter;
    for (const Field& line : block.fields) {
        if (line.name == "holds") {
            PutIn(sources, container, line);
        } else if (line.name == "lock") {
            SetFields(PartOf(container, container.LockData, Lock), line);
        } else if (line.name == "dialog") {
            SetFields(PartOf(container, container.DialogData, Dialog), line);
        } else if (line.name == "shop") {
            SetFields(PartOf(container, container.ShopData, Shop), line);
        } else if (line.name == "scene") {
            auto& scene = PartOf(container, container.EncounterData, Encounter);
            scene.GdsNumber = static_cast<std::uint8_t>(line.Number(0));
            scene.GdsLetter = static_cast<std::uint8_t>(line.Number(1));
        } else if (line.name == "state") {
            container.GlobalStateIndex = static_cast<std::int16_t>(line.Number(0));
            Mark(container, GlobalState);
        } else if (line.name == "chapters") {
            container.Location.MinChapter = static_cast<std::uint8_t>(line.Number(0));
            container.Location.MaxChapter = static_cast<std::uint8_t>(line.Number(1));
        } else if (line.name != "is" && line.name != "shape" && line.name != "faces" && line.name != "fixed") {
            throw line.Unknown();
        }
    }
    return container;
}

bool IsFixed(const Block& block)
{
    return std::ranges::find(block.fields, "fixed", &Field::name) != block.fields.end();
}

} // namespace Quillmere::Sample
