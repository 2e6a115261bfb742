/*
 * Takes every file of the sample game into memory, changes them step by step and writes them out
 * as a new archive with two loose files beside it. All steps work on one shared OldFiles, either
 * on raw bytes at fixed offsets or by decoding a record and encoding it anew. Decoding goes
 * through the provider over the sample game, not through the bytes in memory, so an encoding step
 * replaces what earlier steps did to the same file. The order of the table near the end therefore
 * matters.
 */
#include "tests/game/core/flow/OtherCopy.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/Pictures.hpp"
#include "sample/writer/Scenes.hpp"
#include "sample/writer/Zones.hpp"
#include "tests/support/SampleGame.hpp"

namespace Quillmere {

namespace {

constexpr std::byte Leftover{0xCD};

struct OldFiles {
    // Names as the provider lists them, until Archive changes them. The order of this list becomes
    // the order in the written archive.
    std::vector<std::pair<std::string, Data>> archived;
    Data start, sounds;
    // Reads from the sample game's own folder, so records decoded here show none of the changes
    // made to the bytes above.
    std::shared_ptr<IResourceProvider> records = ResourceProviderFactory::CreateResourceProvider(SampleGame());

    // An empty beginning or ending fits every name. The comparison heeds upper and lower case. A
    // change may resize the bytes, but must not add or remove files, because the list is being
    // walked.
    void Each(std::string_view begin, std::string_view end,
              const std::function<void(const std::string&, Data&)>& change)
    {
        for (auto& [name, bytes] : archived) {
            if (name.starts_with(begin) && name.ends_with(end))
                change(name, bytes);
        }
    }
    // Replaces the bytes wholesale with what encode returns; their earlier content is not
    // consulted.
    template <class Record>
    void EachRecord(std::string_view begin, std::string_view end, const std::function<Data(Record&)>& encode)
    {
        Each(begin, end,
             [&](const std::string& name, Data& bytes) { bytes = encode(*records->GetResource<Record>(name)); });
    }
};

// Low byte first: 0x2C followed by 0x01 gives 300. Both bytes must lie within the data.
int U16(const Data& bytes, std::size_t at)
{
    return std::to_integer<int>(bytes[at]) | std::to_integer<int>(bytes[at + 1]) << 8;
}

// The end is exclusive, so 0 and 2 fill two bytes. Callers keep both ends within the data.
void Fill(Data& bytes, std::size_t from, std::size_t to, std::byte with = Leftover)
{
    std::fill(bytes.begin() + static_cast<std::ptrdiff_t>(from), bytes.begin() + static_cast<std::ptrdiff_t>(to), with);
}

/// Puts entries of one size into the opposite order.
void TurnRound(Data& bytes, std::size_t from, std::size_t count, std::size_t size)
{
    // Swaps from the outside inwards: of five entries, 0 trades with 4 and 1 with 3, while the
    // middle one stays. Each entry moves as a whole, so its own bytes keep their order.
    for (std::size_t i = 0; i < count / 2; i++) {
        const auto first = bytes.begin() + static_cast<std::ptrdiff_t>(from + i * size);
        const auto last = bytes.begin() + static_cast<std::ptrdiff_t>(from + (count - 1 - i) * size);
        std::swap_ranges(first, first + static_cast<std::ptrdiff_t>(size), last);
    }
}

/// What follows a text's zero in its field.
void LeaveBehindZero(Data& bytes, std::size_t from, std::size_t size)
{
    // With "Ann" in a field of 10, the zero is at 3 and places 4 to 9 become 'x'. A text that
    // fills its field, or whose zero is the last byte, leaves nothing to change.
    std::size_t at = from;
    while (at < from + size && bytes[at] != std::byte{})
        at++;
    if (at + 1 < from + size)
        Fill(bytes, at + 1, from + size, std::byte{'x'});
}

// Always gives the pixels by rows and columns, however they were stored. In a picture 3 wide and 2
// high, pixel (1, 0) is at index 2 when stored by columns and at index 1 when stored by rows.
Sample::Picture OldPixels(const ImageResource& image, bool byColumns)
{
    Sample::Picture picture(image.Columns(), image.Rows());
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++)
            picture.Set(x, y,
                        std::to_integer<Sample::Pen>(
                            image.BitMapData[byColumns ? x * picture.height + y : y * picture.width + x]));
    }
    return picture;
}

// Keeps each picture's storage order as a flag, so that encoding the result again stores it the
// same way unless a caller changes the flag.
std::vector<Sample::SetPicture> PicturesOf(const ImageSet& set)
{
    std::vector<Sample::SetPicture> pictures;
    for (const BmImage& image : set.Images)
        pictures.push_back({OldPixels(image, image.Has(ImageFlags::ReversedRowColumn))});
    return pictures;
}

// ---- What is odd

void Archive(OldFiles& files)
{
    // Has to be the last step: the others look for names in capitals and would find nothing once
    // these are lowered.
    std::ranges::reverse(files.archived);
    for (auto& [name, bytes] : files.archived)
        name = Lower(name);
}

void Templates(OldFiles& files)
{
    // The count is at 28 and the entries of 33 bytes begin at 30.
    files.Each("REQ_", ".DAT", [](const std::string&, Data& bytes) {
        TurnRound(bytes, 30, static_cast<std::size_t>(U16(bytes, 28)), 33);
    });
}

void Palettes(OldFiles& files)
{
    files.Each("", ".PAL", [](const std::string&, Data& bytes) {
        // Leaves the first 16 bytes alone and sets the two highest bits of the rest, so 0x3F
        // becomes 0xFF.
        for (std::size_t i = 16; i < bytes.size(); i++)
            bytes[i] |= std::byte{0xC0}; // which no card looks at
    });
}

void Screens(OldFiles& files)
{
    // Counts just the screens that are 320 wide, which take turns: the first goes in unpacked, the
    // second run-length packed, and so on.
    int i = 0;
    files.EachRecord<BackgroundImage>("", ".SCX", [&](const BackgroundImage& image) {
        if (image.Columns() != 320) // the page of books
            return Sample::EncodeScreen(OldPixels(image, false), Sample::Packing::None);
        Data pens = image.BitMapData;
        pens.resize(pens.size() + 320, std::byte{255}); // a row that nobody sees
        return ByteWriter()
            .U16(0x27B6)
            .Bytes(Sample::CompressedBlock(i++ % 2 ? Sample::Packing::Rle : Sample::Packing::None, pens))
            .Take();
    });
}

/// With four bits a pixel, as the oldest sets have them.
Data WithSixteenPens(const std::vector<Sample::SetPicture>& pictures)
{
    // Works on copies, since the remainder loses colours: pen 35 becomes 3.
    std::vector<Sample::Picture> plain;
    for (const auto& stored : pictures) {
        for (Sample::Pen& pen : plain.emplace_back(stored.picture).pens)
            pen %= 16;
    }
    return Sample::EncodeSixteenPenSet(plain);
}

void PictureSets(OldFiles& files)
{
    using enum Sample::SetPacking;
    constexpr Sample::SetPacking packings[] = {None, Block, Lzss, Rle};
    // Runs on across all sets, so that even small ones differ from each other. Adding pictures or
    // sets shifts the choices for all that follow.
    int i = 0;
    files.EachRecord<ImageSet>("", ".BMX", [&](const ImageSet& set) {
        const bool isCounted = set.Id.starts_with("Z0"); // the numbers of a zone's pictures go on in its next set
        auto pictures = PicturesOf(set);
        if (set.Id == "BOOK.BMX")
            return WithSixteenPens(pictures);
        for (auto& picture : pictures) {
            // The increment here comes before the next line's test. Pictures 0 to 5 are thus
            // stored by columns at 1, 3 and 5 and packed at 2 and 5, which brings up all four
            // combinations.
            picture.byColumns = i++ % 2;
            picture.packed = i % 3 == 0;
        }
        // An empty picture at the end would shift the numbers in a zone's next set, so zone sets
        // go without it.
        if (!isCounted)
            pictures.push_back({Sample::Picture(0, 0)});
        // Uses the count after this set's pictures: if the first set has five, 5 % 4 picks Block.
        return Sample::EncodeImageSet(pictures, packings[i % std::size(packings)]);
    });
}

void Creatures(OldFiles& files)
{
    // Comes after PictureSets in the table and replaces its work on these files, because the
    // pictures are decoded afresh.
    for (const char* const ending : {"0.BMX", "1.BMX", "2.BMX"}) {
        files.EachRecord<ImageSet>("", ending, [](const ImageSet& set) {
            auto pictures = PicturesOf(set);
            for (auto& [picture, packed, byColumns] : pictures) {
                // The old pixels stay at the upper left; three columns on the right and a row at
                // the bottom are new.
                Sample::Picture wider(picture.width + 3, picture.height + 1);
                for (int y = 0; y < picture.height; y++)
                    for (int x = 0; x < picture.width; x++)
                        wider.Set(x, y, picture.At(x, y));
                picture = wider;
            }
            return Sample::EncodeImageSet(pictures);
        });
    }
}

void Fonts(OldFiles& files)
{
    for (const char* const name : {"GAME.FNT", "BOOK.FNT"}) {
        files.EachRecord<FontResource>(name, "", [](FontResource& font) {
            // Height and rows have to grow together: each glyph gets one blank row on top, as wide
            // as its first. A glyph without rows would break the call to front.
            font.Height++;
            font.Baseline = 0;
            for (FontGlyph& glyph : font.Glyphs)
                glyph.Rows.insert(glyph.Rows.begin(), Data(glyph.Rows.front().size()));
            return Sample::EncodeFont(font);
        });
    }
}

void Dialogues(OldFiles& files)
{
    files.Each("DIAL_", ".DDX", [](const std::string&, Data& bytes) {
        // The count is at 0 and entries of 8 bytes follow from 2. The extra bytes go behind
        // everything, so no offset in the file shifts.
        TurnRound(bytes, 2, static_cast<std::size_t>(U16(bytes, 0)), 8);
        bytes.insert(bytes.end(), 5, Leftover); // of one that was longer
    });
}

void Goods(OldFiles& files)
{
    files.Each("OBJINFO.DAT", "", [](const std::string&, Data& bytes) {
        constexpr std::size_t size = 80, nameLength = 30;
        // Entries are 80 bytes long; the last 90 bytes of the file are no entries and stay as they
        // are.
        for (std::size_t at = 0; at + size <= bytes.size() - 90; at += size) {
            // Pads the name with spaces up to its full 30 bytes, so that no zero ends it.
            for (std::size_t i = at; i < at + nameLength; i++)
                bytes[i] = bytes[i] == std::byte{} ? std::byte{' '} : bytes[i];
            Fill(bytes, at + nameLength, at + nameLength + 2);
            bytes[at + 32] |= std::byte{0x0C}; // flags without a meaning
            bytes[at + 33] |= std::byte{0x44};
        }
    });
}

/// Pointers, places on screens and the like, which the old program left in its saves.
void FillWhatIsOnlyKept(OldFiles& files)
{
    using namespace SaveGameOffsets;
    // Takes a start and a size, unlike Fill, which takes a start and an end.
    const auto fill = [&](int from, int size) { Fill(files.start, from, from + size); };
    // The pairs are offset and size within one entry. For zone data, {10, 12} covers bytes 10 to
    // 21, the rest of an entry of 22.
    const auto fillEach = [&](int table, int count, int stride, std::initializer_list<std::pair<int, int>> fields) {
        for (int i = 0; i < count; i++) {
            for (const auto& [from, size] : fields)
                fill(table + i * stride + from, size);
        }
    };
    fill(ChapterTransitionPending + 1, 1);
    fill(Rotation + 2, LastSeenStepSpeed - Rotation - 2);
    fill(ActivePartyMembers + ActivePartySlots, 9);
    fill(ActorStatusEffects - 12, 12);
    fill(CastMenuSchool + 2, GlobalFlags - CastMenuSchool - 2);
    fillEach(ZoneDataEntries, ZoneDataEntryCount, 22, {{2, 4}, {10, 12}});
    fillEach(PartyActors, PartyActorCount, PartyActorStride, {{0, 2}, {88, 7}});
    fillEach(RosterActors, RosterActorCount, PartyActorStride, {{0, 2}, {88, 7}});
    fillEach(CombatDataOffset, CombatSlotCount, CombatRecordSize, {{0, 2}, {6, 2}, {9, 6}, {18, 4}});

    const auto save = files.records->GetResource<SaveGame>("STARTUP.GAM");
    for (const auto& zone : save->Data.value().ZoneContainerStateData.Zones) {
        for (int i = 0; const SaveGameContainerData& container : zone.Containers) {
            const int record = ContainerGeometry::ContainerBodyOffset(zone.TempGamFileOffset, zone.Containers, i++);
            // Each item takes 4 bytes. With 3 items and room for 10, the 28 bytes from 12 onwards
            // are filled: just the empty slots, never an item.
            fill(record + ContainerGeometry::ItemArrayOffset + 4 * container.NumberOfItems,
                 4 * (container.Capacity - container.NumberOfItems));
        }
    }
}

void NewGame(OldFiles& files)
{
    // Six names of 10 bytes each, from 59 to 118.
    for (std::size_t i = 0; i < 6; i++)
        LeaveBehindZero(files.start, 59 + 10 * i, 10);
    // Finds the end of the data from behind and keeps 64 more zeros after it: if the last byte in
    // use is 999, filling starts at 1064. This goes before FillWhatIsOnlyKept, whose leftovers
    // could move that end.
    std::size_t used = files.start.size();
    while (files.start[used - 1] == std::byte{})
        used--;
    Fill(files.start, used + 64, files.start.size());
    FillWhatIsOnlyKept(files);
}

void Rooms(OldFiles& files)
{
    files.Each("GDS", ".DAT", [](const std::string&, Data& bytes) {
        Fill(bytes, 0, 2);
        LeaveBehindZero(bytes, 2, 13);
        Fill(bytes, 21, 23);
        Fill(bytes, 35, 43);
        // Entries of 36 bytes follow a head of 43; an incomplete one at the end is left alone.
        for (std::size_t at = 43; at + 36 <= bytes.size(); at += 36) {
            Fill(bytes, at + 13, at + 14);
            Fill(bytes, at + 26, at + 30);
        }
    });
}

void Tiles(OldFiles& files)
{
    // There is no count, so it comes from the size. The division drops a remainder, which stays at
    // the end.
    files.Each("T0", ".WLD", [](const std::string&, Data& bytes) { TurnRound(bytes, 0, bytes.size() / 20, 20); });
}

void Camera(OldFiles& files)
{
    files.EachRecord<ZoneDefinition>("Z", "DEF.DAT", [](ZoneDefinition& zone) {
        // As a signed 16-bit number this is -384.
        zone.DefaultCameraPitch = 0xFE80; // a little down
        return Sample::Encode(zone);
    });
}

void Triggers(OldFiles& files)
{
    files.Each("T0", ".DAT", [](const std::string&, Data& bytes) {
        // Blocks of 192 bytes hold a count and up to ten entries of 19, since 2 + 10 * 19 is 192.
        // With 3 entries, bytes 59 to 191 are filled. The size must be a multiple of 192, so
        // EndMarks may not come earlier.
        for (std::size_t at = 0; at < bytes.size(); at += 192) {
            const auto count = static_cast<std::size_t>(U16(bytes, at));
            TurnRound(bytes, at + 2, count, 19);
            Fill(bytes, at + 2 + 19 * count, at + 192);
        }
    });
}

void Definitions(OldFiles& files)
{
    const auto fill = [&](std::string_view name, std::size_t size, std::initializer_list<std::size_t> unused) {
        files.Each(name, "", [&](const std::string&, Data& bytes) {
            // After 4 bytes, each entry takes one byte more than its size: with 8, they begin at
            // 4, 13 and 22. Places run from 0 to size, and the loop's condition keeps the last one
            // inside the file.
            for (std::size_t at = 4; at + size < bytes.size(); at += size + 1) {
                for (const std::size_t place : unused)
                    bytes[at + place] = Leftover; // 0 is the entry's status
            }
        });
    };
    fill("DEF_BKGR.DAT", 21, {0, 1, 2, 5, 6, 11, 12, 13, 14, 20, 21});
    fill("DEF_TOWN.DAT", 21, {0, 1, 2, 5, 6, 11, 12, 13, 14, 20, 21});
    fill("DEF_BLOC.DAT", 8, {0, 1, 2, 7, 8});
    fill("DEF_DIAL.DAT", 8, {0, 1, 2, 7, 8});
    fill("DEF_COMB.DAT", 399, {0, 1, 2, 15, 18});
    fill("DEF_TRAP.DAT", 409, {0, 1, 2, 15, 16, 17, 18});
    fill("DEF_ZONE.DAT", 19, {0, 1, 2, 18, 19});
}

void Missing(OldFiles& files)
{
    // Compares whole names in capitals, so this too has to run before Archive.
    std::erase_if(files.archived, [](const auto& file) {
        constexpr std::string_view spared[] = {"CHAPSONG.DAT", "CRED.DAT",     "DEFAULT.DAT",  "ENCAMP.BMX",
                                               "FMAP_TWN.DAT", "FMAP_XY.DAT",  "LBL_SMP3.DAT", "POINTERG.BMX",
                                               "SPELLRES.DAT", "SPELLWEA.DAT", "GRID.DAT",     "COMPASS.BMX",
                                               "HEADS.BMX",    "INVMISC.BMX",  "RED.RMP",      "SPELLDOC.DAT"};
        return std::ranges::find(spared, file.first) != std::end(spared);
    });
}

void EndMarks(OldFiles& files)
{
    // A name has just one of these endings and so gets one mark. It comes after the steps that
    // work out entries from a file's size.
    for (const char* const ending : {".DAT", ".WLD", ".BOK", ".TBL", ".ADS", ".TTM", ".PAL", ".FNT", ".RMP"})
        files.Each("", ending, [](const std::string&, Data& bytes) { bytes.push_back(std::byte{0x1A}); });
}

void Chapters(OldFiles& files)
{
    files.Each("CHAP", ".DAT", [](const std::string& name, Data& bytes) {
        // Lets in "CHAP1.DAT" with its nine characters, but not "CHAPSONG.DAT".
        if (name.size() != 9)
            return;
        Fill(bytes, 10, 14);      // when they last slept
        bytes[14] = std::byte{2}; // somebody had fallen
        bytes[15] = std::byte{1}; // and another chapter began
    });
}

void Sounds(OldFiles& files)
{
    // The count is at 18 and the entries of 6 bytes begin at 21. This file lies outside the
    // archive, so it is changed directly.
    const auto count = static_cast<std::size_t>(U16(files.sounds, 18));
    TurnRound(files.sounds, 21, count, 6);
}

void Books(OldFiles& files)
{
    files.EachRecord<BookResource>("", ".BOK", [](BookResource& book) {
        for (Page& page : book.Pages) {
            page.PageDisplayNumber += 468;
            for (Paragraph& paragraph : page.Paragraphs) {
                paragraph.Alignment = TextAlignment{};
                for (TextSegment& text : paragraph.TextSegments)
                    text.Text += "  ";
            }
        }
        return Sample::EncodeBook(book);
    });
}

void Scripts(OldFiles& files)
{
    files.EachRecord<AnimatorResource>("", ".ADS", [](AnimatorResource& scripts) {
        scripts.Version = "4.09x";
        for (AnimatorScript& script : scripts.Animations)
            script.Tag.clear();
        return Sample::EncodeScripts(scripts);
    });
}

struct Oddity {
    std::string_view name;
    void (*make)(OldFiles&);
};
// Run from top to bottom. "creatures" must follow "sets", and "missing", "endmarks" and "archive"
// stay at the end in this order. No name may be part of another, or asking for the longer one
// would bring both.
constexpr Oddity Oddities[] = {
    {"templates", Templates}, {"palettes", Palettes}, {"sets", PictureSets},
    {"creatures", Creatures}, {"fonts", Fonts},       {"dialogues", Dialogues},
    {"goods", Goods},         {"newgame", NewGame},   {"rooms", Rooms},
    {"camera", Camera},       {"tiles", Tiles},       {"triggers", Triggers},
    {"chapters", Chapters},   {"sounds", Sounds},     {"definitions", Definitions},
    {"books", Books},         {"scripts", Scripts},   {"screens", Screens},
    {"missing", Missing},     {"endmarks", EndMarks}, {"archive", Archive},
};

} // namespace

void WriteOtherCopy(const Path& folder)
{
    OldFiles files;
    for (const auto& [name, place] : files.records->GetDictionary(IResourceProvider::Kind::General)) {
        Stream stream = files.records->GetResourceStream(name);
        Data bytes(static_cast<std::size_t>(stream.Length()));
        stream.ReadExactly(bytes);
        files.archived.emplace_back(name, std::move(bytes));
    }
    constexpr std::uint64_t most = 1 << 24;
    files.start = ReadFile(SampleGame() / "STARTUP.GAM", most);
    files.sounds = ReadFile(SampleGame() / "ZAZ.IR", most);
    const char* const wanted = std::getenv("QUILLMERE_ODDITIES");
    for (const Oddity& oddity : Oddities) {
        // Without the variable, every oddity is made; otherwise those whose names occur anywhere
        // in its text.
        if (!wanted || std::string_view(wanted).find(oddity.name) != std::string_view::npos)
            oddity.make(files);
    }
    ByteWriter archive;
    // Entries follow each other without an index: a name field of 13, the size in 32 bits, then
    // the bytes. The size is taken here, after all steps, because many change it.
    for (const auto& [name, bytes] : files.archived)
        archive.Text(name, 13).U32(static_cast<std::int64_t>(bytes.size())).Bytes(bytes);
    std::filesystem::create_directories(folder);
    WriteFile(folder / "VELMARK.001", archive.Result());
    WriteFile(folder / "STARTUP.GAM", files.start);
    WriteFile(folder / "ZAZ.IR", files.sounds);
}

} // namespace Quillmere
