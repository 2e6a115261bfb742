/*
 * Joins the rows of the record lists into one table and searches it by type, by type name or by
 * file name. A search goes through the rows in order and takes the first that fits, so the order
 * of the lists decides when patterns of two rows fit the same file. The table is built at the
 * first call and doesn't change afterwards, so references and pointers to its rows stay valid.
 */
#include "game/resources/ExtractorFactory.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/NamePattern.hpp"
#include "game/resources/Records.hpp"

namespace Quillmere {

/// Blanks separate the patterns.
static bool FitsAny(std::string_view name, std::string_view patterns)
{
    // Without a blank, end is npos: substr then takes all that is left, and the recursion stops.
    const std::size_t end = patterns.find(' ');
    return FitsPattern(name, patterns.substr(0, end)) ||
           (end != patterns.npos && FitsAny(name, patterns.substr(end + 1)));
}

std::span<const RecordType> ExtractorFactory::RecordTypes()
{
    using namespace Records;
    static const auto all = [] {
        std::vector<RecordType> rows;
        for (const auto list : {OfPictures, OfBooks, OfCreatures, OfCutscenes, OfDefinitions, OfDialogue, OfItems,
                                OfLocations, OfRules, OfSaves, OfScreens, OfSounds, OfSpells, OfState, OfTheWorld}) {
            for (const RecordType& row : list())
                rows.push_back(row);
        }
        return rows;
    }();
    return all;
}

const RecordType& ExtractorFactory::GetExtractor(const TypeInfo& record)
{
    for (const RecordType& row : RecordTypes()) {
        if (row.Record == record)
            return row;
    }
    throw Errors::InvalidOperation(fmt::format("No extractor found for type {}", record.name));
}

const RecordType* ExtractorFactory::FindByName(std::string_view recordName)
{
    const auto rows = RecordTypes();
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& r) { return r.Record.name == recordName; });
    return row == rows.end() ? nullptr : &*row;
}

const RecordType* ExtractorFactory::FindByFile(std::string_view fileName)
{
    // The patterns are in capitals, so the name must be too.
    const std::string name = Upper(fileName);
    const auto rows = RecordTypes();
    const auto row = std::find_if(rows.begin(), rows.end(), [&](const auto& r) { return FitsAny(name, r.Files); });
    return row == rows.end() ? nullptr : &*row;
}

} // namespace Quillmere
