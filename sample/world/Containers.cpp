/*
 * Turns the lines of a text block into the record of a container as a saved game keeps it.
 * ContainerOf goes through the lines in order and sets plain fields itself, while PutIn fills the
 * slots and ReadTemple takes the lines of a temple. PartOf makes an optional part when a line
 * first needs it and sets its flag in DataTypes at the same time, so the two agree. Order matters
 * for the goods: `is` has to come before `holds`, because it makes the slots. Unknown lines and
 * goods that can't be placed end in an exception.
 */
#include "sample/world/Containers.hpp"

#include "game/records/saves/SaveGameContainerData.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Records.hpp"

namespace Quillmere::Sample {

namespace {

// The upper limit for a container without a `chapters` line.
constexpr int LastChapter = 15;

void Mark(SaveGameContainerData& container, SaveGameContainerDataType type)
{
    // Adds one flag and keeps those already set, so marking a type twice changes nothing. The
    // casts are there because the enum's values are joined as plain numbers.
    container.DataTypes =
        static_cast<SaveGameContainerDataType>(static_cast<int>(container.DataTypes) | static_cast<int>(type));
}

/// The part of the container that a line sets. The first such line makes it.
template <class Part>
Part& PartOf(SaveGameContainerData& container, std::optional<Part>& part, SaveGameContainerDataType type)
{
    Mark(container, type);
    // Later lines get the part that is already there, so `lock` lines add up instead of each
    // starting afresh.
    return part ? *part : part.emplace();
}

/// The fields of a shop mean other things in a temple.
bool ReadTemple(const Field& line, SaveGameContainerData& container)
{
    const auto number = [&](std::size_t i) { return static_cast<std::uint8_t>(line.Number(i)); };
    // Called only inside a branch that matched. Called any earlier, it would give a shop to each
    // container whose lines merely pass through here.
    const auto shop = [&]() -> SaveGameContainerShopData& {
        return PartOf(container, container.ShopData, SaveGameContainerDataType::Shop);
    };
    if (line.name == "temple") {
        shop().ShopType = number(0);
    } else if (line.name == "heals") {
        shop().ShopkeeperSkill = number(0);
    } else if (line.name == "blesses") {
        // `blesses 1 20 2` puts the tier 1 into the markdown, 20 percent into the haggling
        // discount and 2 crowns into the markup.
        shop().MarkDownPercentage = number(0);
        shop().MaxHagglingDiscount = number(1);
        shop().MarkupPercentage = number(2);
    } else if (line.name == "flies") {
        shop().ShopCategories = number(0);
        shop().TeleportParam = number(1);
    } else {
        // Nothing has been changed by now, so ContainerOf can go on to compare the line with its
        // other names.
        return false;
    }
    return true;
}

} // namespace

// Takes the first block whose title is exactly the name; case and spaces count.
int ItemNumber(const Sources& sources, std::string_view name, std::string_view where)
{
    const auto items = sources.Of("item");
    const auto found = std::ranges::find(items, name, &Block::title);
    if (found == items.end())
        throw Errors::InvalidData(fmt::format("{}: there is no item \"{}\"", where, name));
    return (*found)->Number();
}

// Gathers words into a name until a number comes, which ends the name and fills the next slot. For
// "lamp salt 1, torch 3", "lamp" and "salt" join to one name, 1 stores it, and "torch" starts the
// next.
void PutIn(const Sources& sources, SaveGameContainerData& container, const Field& line)
{
    std::string name;
    for (std::string word : line.words) {
        if (word.ends_with(','))
            word.pop_back();
        // Only straight behind a stored item are these words flags; once a name has begun they are
        // part of it. The test for NumberOfItems also keeps the index below from falling under
        // zero.
        if (name.empty() && container.NumberOfItems > 0 && (word == "worn" || word == "poisoned")) {
            auto& item = container.Items[container.NumberOfItems - 1U];
            // "cleaver 90 worn poisoned" first gets 0x40 and 0x20, as 90 is below 100, and then
            // 0x80, together 0xE0. At 100 or more, "worn" sets 0x40 alone.
            item.ItemFlags |= word == "poisoned" ? Poisoned : item.Variable < 100 ? Worn | CanBeMended : Worn;
            continue;
        }
        const bool isNumber = !word.empty() && word.find_first_not_of("0123456789") == word.npos;
        if (!isNumber) {
            name += (name.empty() ? "" : " ") + word;
            continue;
        }
        // Checked before the write, since there are only as many slots as `is` has made. The count
        // runs on across several `holds` lines.
        if (container.NumberOfItems >= container.Capacity)
            throw Errors::InvalidData(fmt::format("{}: it holds only {} things", line.place, container.Capacity));
        container.Items[container.NumberOfItems++] = {
            .ObjectId = static_cast<std::uint8_t>(ItemNumber(sources, name, line.place)),
            .Variable = static_cast<std::uint8_t>(std::stoi(word)),
        };
        name.clear();
    }
    // A name is left over when the line ends without a number for it.
    if (!name.empty())
        throw Errors::InvalidData(fmt::format("{}: how many of \"{}\"?", line.place, name));
}

std::optional<SaveGameContainerData> ContainerOf(const Sources& sources, const Block& block)
{
    using enum SaveGameContainerDataType;
    SaveGameContainerData container{.ContainerType = SaveGameContainerType::FixedWorldItem};
    container.Location.MaxChapter = LastChapter;
    // Stays true while there are only lines about the thing itself. The result is then empty,
    // which differs from a container with no goods.
    bool isPlain = true;
    const auto opens = [&]() -> SaveGameContainerEncounterData& {
        return PartOf(container, container.EncounterData, Encounter);
    };
    for (const Field& line : block.fields) {
        if (line.name == "shape" || line.name == "faces" || line.name == "sunk" || line.name == "fixed")
            continue; // a line about the thing, not the container
        isPlain = false;
        if (line.name == "is") {
            container.ContainerType = FromJson<SaveGameContainerType>(Json(line.Word(0)));
            container.Capacity = static_cast<std::uint8_t>(line.Number(1));
            // Fills all slots with the leftover item. PutIn overwrites them from the front, and
            // NumberOfItems alone tells how many count.
            container.Items.resize(container.Capacity, TakenLongAgo);
        } else if (line.name == "holds") {
            PutIn(sources, container, line);
        } else if (line.name == "lock") {
            SetFields(PartOf(container, container.LockData, Lock), line);
        } else if (line.name == "dialog") {
            SetFields(PartOf(container, container.DialogData, Dialog), line);
        } else if (line.name == "says") {
            // Stores only the number of the text, in the same part that `dialog` lines fill.
            PartOf(container, container.DialogData, Dialog).DialogId = static_cast<std::uint32_t>(line.Number(0));
        } else if (line.name == "shop") {
            SetFields(PartOf(container, container.ShopData, Shop), line);
        } else if (ReadTemple(line, container)) {
            continue;
        } else if (line.name == "scene") {
            opens().GdsNumber = static_cast<std::uint8_t>(line.Number(0));
            opens().GdsLetter = static_cast<std::uint8_t>(line.Number(1));
        } else if (line.name == "trigger") {
            const auto [x, y] = ParsePair(line.Word(0), ",", line.place);
            opens().HasHotspot = 1;
            opens().HotspotX = static_cast<std::uint8_t>(x);
            opens().HotspotY = static_cast<std::uint8_t>(y);
        } else if (line.name == "needs") {
            opens().GlobalDataKey1 = static_cast<std::uint16_t>(line.Number(0));
        } else if (line.name == "appears") {
            container.Location.WorldItemId = static_cast<std::int16_t>(line.Number(0));
        } else if (line.name == "state") {
            container.GlobalStateIndex = static_cast<std::int16_t>(line.Number(0));
            // The index is a plain field of the container, so there is no part to make and the
            // flag is set by hand.
            Mark(container, GlobalState);
        } else if (line.name == "tempts") {
            // The line's words aren't read: its presence sets the flag, and the time starts at 0.
            Mark(container, Timestamp);
            container.Timestamp = 0;
        } else if (line.name == "chapters") {
            container.Location.MinChapter = static_cast<std::uint8_t>(line.Number(0));
            container.Location.MaxChapter = static_cast<std::uint8_t>(line.Number(1));
        } else {
            throw line.Unknown();
        }
    }
    return isPlain ? std::nullopt : std::optional(container);
}

bool IsFixed(const Block& block)
{
    // Only the line's name counts, so whatever stands behind `fixed` makes no difference.
    return std::ranges::find(block.fields, "fixed", &Field::name) != block.fields.end();
}

} // namespace Quillmere::Sample
