/*
 * Feeds arbitrary text to the parsers for what mods and translations bring along: manifests,
 * aliases, message catalogues, bitmap fonts and JSON overrides. The last two kinds are merged into
 * existing data, so their targets first build a base to merge into.
 */
#include "engine/base/Errors.hpp"
#include "game/assets/overrides/OverrideJsonMerge.hpp"
#include "game/content/mods/ModAliases.hpp"
#include "game/content/mods/ModManifest.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/text/BdfFont.hpp"
#include "game/text/PoLanguagePack.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

FUZZ(ModManifests, "mod manifests",
     {Bytes(R"({"schema": 1, "id": "ab", "name": "A", "version": "1.0.0", "game": ">=1.2.0", "modes": ["classic"],
                "dependencies": {"cc": "^1.0.0"}, "conflicts": ["dd"], "kinds": ["text"]})")})
{
    std::vector<std::string> errors;
    ModManifest::Parse(AsText(data), errors);
    ModAliases::Parse(AsText(data));
}

FUZZ(Catalogues, "catalogues",
     {Bytes("msgid \"\"\nmsgstr \"\"\n\"X-Drop-Caps: A=1, B=2\\n\"\n\n#, fuzzy\nmsgctxt \"a\"\nmsgid \"b\\\"\"\n"
            "msgid_plural \"c\"\nmsgstr[0] \"d\"\n")})
{
    // The seed's header lacks this field, so the seed itself takes the path of a failed search.
    PoLanguagePack::HeaderField(AsText(data), "X-Status");
    PoLanguagePack::Read(AsText(data), "xx");
}

FUZZ(LanguageFonts, "language fonts",
     {Bytes("STARTCHAR a\nENCODING 331\nDWIDTH 3 0\nBBX 2 3 1 -1\nBITMAP\n80\nC0\n40\nENDCHAR\n")})
{
    // The base font has one glyph, for 'A', with eight rows of one byte to match the height of 8.
    FontResource font{.Id = "T.FNT", .Height = 8, .FirstCharacter = 'A'};
    font.Glyphs.push_back({.Width = 2, .BytesPerRow = 1, .Rows = std::vector<Data>(8, Data(1, std::byte{64}))});
    BdfFont::MergeInto(font, AsText(data));
}

FUZZ(OverrideDocuments, "override documents",
     {Bytes(R"({"Animations": {"swing": {"Duration": {"Ms": 70}, "Slot": 9}, "Idle": {"Duration": 3}, "Jump": [1]}})")})
{
    CreatureAnimationRules rules = CreatureAnimationRules::CreateShipped();
    // The text is laid over the shipped rules in their JSON form, and the result is read back into
    // the same rules object.
    const Json merged = OverrideJsonMerge::OntoBaseline(AsText(data), ToJson(rules), TypeOf<CreatureAnimationRules>());
    ReadInto(rules, merged, OverrideJsonMerge::Reading());
}
