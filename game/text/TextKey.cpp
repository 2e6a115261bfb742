/*
 * Builds the keys under which translations are filed, from a file's stem or a fixed word, then a
 * number, and sometimes a field. The same place must give the same key each time: whoever changes
 * a word here cuts existing translations off from their texts.
 */
#include "game/text/TextKey.hpp"

#include "engine/base/Stream.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"

namespace Quillmere {

// Drops folders and the extension and ignores case, so "req_opt0.dat" and "REQ_OPT0.DAT" lead to
// the same key.
std::string TextKey::Stem(std::string_view resource)
{
    return Upper(Path(resource).stem().string());
}

std::string TextKey::BookParagraph(std::string_view book, int page, int paragraph)
{
    return fmt::format("{}:bok:{}:{}.{}", ContentKey::BaseNamespace, Stem(book), page, paragraph);
}

std::string TextKey::UiLabel(std::string_view req, int element)
{
    return ContentKey::ForBase("req:" + Stem(req), element);
}

std::string TextKey::UiLabelAlt(std::string_view req, int element)
{
    return UiLabel(req, element) + ":alt";
}

std::string TextKey::InputFieldLabel(std::string_view inFile, int field)
{
    return ContentKey::ForBase("in:" + Stem(inFile), field);
}

std::string TextKey::MenuLabel(std::string_view lbl, int label)
{
    return ContentKey::ForBase("lbl:" + Stem(lbl), label);
}

std::string TextKey::Keyword(int number)
{
    return ContentKey::ForBase("keyword", number);
}

std::string TextKey::TownName(int town)
{
    return ContentKey::ForBase("fmap", town);
}

std::string TextKey::MonsterName(int creature)
{
    return ContentKey::ForBase("mnames", creature);
}

// TextInventory::OfGrammar cuts this ending off again, so both must change together.
std::string TextKey::ItemName(int objectId)
{
    return ContentKey::ForBase("objinfo", objectId) + ":name";
}

std::string TextKey::CreditRole(int line)
{
    return ContentKey::ForBase("cred", line) + ":role";
}

std::string TextKey::CreditName(int line)
{
    return ContentKey::ForBase("cred", line) + ":name";
}

std::string TextKey::SpellName(int spell)
{
    return ContentKey::ForBase("spell", spell) + ":name";
}

std::string TextKey::SpellDoc(std::string_view spellKey, SpellDocField field)
{
    return fmt::format("{}:{}", spellKey, FieldName(field));
}

std::string_view TextKey::FieldName(SpellDocField field)
{
    switch (field) {
    // Not "name", because SpellName already ends its keys that way, and the two texts of one spell
    // would share a key.
    case SpellDocField::Name:
        return "doc_name";
    case SpellDocField::Cost:
        return "cost";
    case SpellDocField::Damage:
        return "damage";
    case SpellDocField::Duration:
        return "duration";
    case SpellDocField::LineOfSight:
        return "line_of_sight";
    case SpellDocField::Effect:
        return "effect";
    // EffectLine2 ends up here, as would a field added without a case of its own.
    default:
        return "effect2";
    }
}

} // namespace Quillmere
