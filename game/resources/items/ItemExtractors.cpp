/*
 * Reads the table of object kinds, with the spell prices behind it, and the list of object names.
 * The object table has no count or row offsets: the kinds follow each other in a fixed number of
 * 80-byte rows, so every field must be read with its exact width. Object names come from the
 * shared name table reader.
 */
#include "game/resources/items/ItemExtractors.hpp"

#include "engine/base/Text.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/Cp437Encoding.hpp"

namespace Quillmere {

namespace {

constexpr int KindCount = 138;
constexpr int NameLength = 30;
constexpr std::size_t SpellPriceCount = 45;

/// Removes blanks and zeros at both ends. A zero between letters becomes a blank.
std::string ReadPaddedName(BinaryReader& reader)
{
    // Decoding comes first, so that the trimming below works on whole characters.
    std::u32string name = CodePoints(Cp437Encoding::Decode(reader.Bytes(NameLength)));
    std::ranges::replace(name, U'\0', U' ');
    // In a name of nothing but blanks the search finds no position, and the minimum turns that
    // into the full length. The name becomes empty, and the next line then erases from 0, which is
    // harmless.
    name.erase(0, std::min(name.find_first_not_of(FillingBlanks), name.size()));
    name.erase(name.find_last_not_of(FillingBlanks) + 1);
    return Utf8(name);
}

ObjectInfo ReadKind(BinaryReader& reader, int number, std::string_view id)
{
    // Braces evaluate their initializers from left to right, so the order of the fields is the
    // order in the file.
    return {
        .Name = ReadPaddedName(reader),
        .Field1E = reader.U16(),
        .Flags = ObjectFlags{reader.U16()},
        .WordWrap = reader.U16(),
        .ChapterNumber = reader.U16(),
        .Price = reader.U16(),
        .SwingBaseDamage = reader.I16(),
        .ThrustBaseDamage = reader.I16(),
        .SwingAccuracy_ArmorMod_BowAccuracy = reader.I16(),
        .ThrustAccuracy = reader.I16(),
        .Icon = reader.U16(),
        .InventorySlots = reader.U16(),
        .SoundId = reader.U8(),
        .SoundRepeat = reader.U8(),
        .MaxAmount = reader.U8(),
        .MaxCharges = reader.U8(),
        .Race = Race{reader.U16()},
        .ShopType = reader.U16(),
        .ObjectType = ObjectType{reader.U16()},
        .EffectArgA = reader.U16(),
        .EffectArgB = reader.U16(),
        .UseEffectAmount = reader.U16(),
        .EffectDurationHours = reader.U16(),
        .EquipAttributeMask = ActorAttributeFlag{reader.U16()},
        .EquipModifierAmount = reader.I16(),
        .DegradeChancePercent = reader.U16(),
        .MaxWearPerDegrade = reader.U16(),
        .MinimumQuality = reader.U16(),
        .Number = number,
        .Id = std::string(id),
    };
}

} // namespace

ObjectInfoSet ObjectInfoSetExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    ObjectInfoSet set{.Id = std::string(id)};
    for (int number = 0; number < KindCount; number++)
        set.Items.push_back(ReadKind(reader, number, id));
    // Prices start after 138 * 80 = 11040 bytes. A file that ends early gives a shorter list, and
    // bytes after the 45th price are left unread.
    while (set.SpellPrices.size() < SpellPriceCount && reader.Left() >= 2)
        set.SpellPrices.push_back(reader.I16());
    return set;
}

ObjectNames OnamesExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    return {.Id = std::string(id), .Names = ReadNameTable(id, reader).Names};
}

} // namespace Quillmere
