/*
 * Feeds arbitrary text to the message formatter, the old percent formats, the pseudo translation
 * and the reader of interface strings.
 */
#include "game/text/CFormat.hpp"
#include "game/text/MessageFormatter.hpp"
#include "game/text/PseudoLocalization.hpp"
#include "game/text/UiStringCatalog.hpp"
#include "tests/support/Bytes.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

FUZZ(Pattern, "pattern", {Bytes("{n, plural, =0 {'{'none} one {# of {name}} other {{name, select, a {#} other {}}}}")})
{
    // In Polish, 3 belongs to the plural class few, for which the seed has no branch.
    FormatMessage(AsText(data), {{"n", 3}, {"name", "a"}}, Culture::Of("pl"));
}

FUZZ(OldText, "old-text", {Bytes("#1# %2$ld <b>gold</b> {a{b}} @1 and %s 100%%")})
{
    // The seed asks for the second argument, a text, as a number.
    CFormat::Apply(AsText(data), {3, "silver"});
    PseudoLocalization::Of(AsText(data));
}

FUZZ(UiStrings, "ui-strings", {Bytes(R"({"a": "A", "b": null})")})
{
    UiStringCatalog::FromJson(AsText(data));
}
