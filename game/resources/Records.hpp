#pragma once

#include "game/resources/ExtractorFactory.hpp"

/// The rows of ExtractorFactory's table. Each folder has a Records.cpp with its own rows, as they are slow to compile.
namespace Quillmere::Records {

std::vector<RecordType> OfPictures();
std::vector<RecordType> OfBooks();
std::vector<RecordType> OfCreatures();
std::vector<RecordType> OfCutscenes();
std::vector<RecordType> OfDefinitions();
std::vector<RecordType> OfDialogue();
std::vector<RecordType> OfItems();
std::vector<RecordType> OfLocations();
std::vector<RecordType> OfRules();
std::vector<RecordType> OfSaves();
std::vector<RecordType> OfScreens();
std::vector<RecordType> OfSounds();
std::vector<RecordType> OfSpells();
std::vector<RecordType> OfState();
std::vector<RecordType> OfTheWorld();

/// `files` are patterns of file names: "REQ_*.DAT SPELL.DAT".
template <auto Extract>
RecordType Row(std::string_view files)
{
    using Record = decltype(Extract({}, std::declval<Stream&>()));
    static_assert(IResource<Record>);
    return {
        .Record = TypeOf<Record>(),
        .Type = Record::Type,
        .Files = files,
        .Extract = [](std::string_view id, Stream& resourceStream) -> std::shared_ptr<void> {
            return std::make_shared<Record>(Extract(id, resourceStream));
        },
        .Make = [](std::string_view id) -> std::shared_ptr<void> {
            auto record = std::make_shared<Record>();
            record->Id = id;
            return record;
        },
    };
}

} // namespace Quillmere::Records
