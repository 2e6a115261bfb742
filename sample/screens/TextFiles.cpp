/*
 * Makes the files for labels, input forms, credits and keywords, each from blocks of its own kind.
 * The functions are independent of each other: each takes its blocks' lines in order and fills one
 * record, which is then encoded and archived. Labels and forms get a file for each block, while
 * all keyword blocks go into one list.
 */
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/ScreenTexts.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;
using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

// Makes texts on screens, lines to type into, topics of talks, and the credits.

namespace {

/// `title 20 | Options` stands in the middle, `at 33 38 | Folders` at its place.
LabelSet Labels(const Block& block)
{
    LabelSet set;
    int offset = 0;
    for (const Field& line : block.fields) {
        Label label{.Offset = offset, .Text = line.text};
        if (line.name == "title") {
            label.YPosition = line.Number(0);
            label.Attributes = LabelAttributes::Centered;
            label.Role = LabelRole::Title;
        } else if (line.name == "at") {
            label.XPosition = line.Number(0);
            label.YPosition = line.Number(1);
        } else {
            throw line.Unknown();
        }
        // Each label's offset is the sum of the texts before it, with one byte more for each.
        // After "Options", the next one starts at 8. The encoded text is measured, since a letter
        // may take more bytes in the source than in the file.
        offset += static_cast<int>(Cp437Encoding::Encode(line.text).size()) + 1;
        set.Labels.push_back(std::move(label));
    }
    CanonicalSpace::Apply(set);
    return set;
}

/// `field 33 130 85`: its place and width.
InputForm Form(const Block& block)
{
    InputForm form;
    for (const Field& line : block.fields) {
        if (line.name != "field")
            throw line.Unknown();
        // Places are scaled right here, whereas Labels leaves them as written until
        // CanonicalSpace::Apply.
        form.Fields.push_back({
            .ItemCount = 1,
            .X = ScaleVgaX(line.Number(0)),
            .Y = ScaleVgaY(line.Number(1)),
            .Width = ScaleVgaX(line.Number(2)),
            .Label = line.text,
        });
    }
    return form;
}

/// `Oars and nets | Marjoram`: a role and a name.
CreditsData Credits(const Block& block)
{
    CreditsData credits{.Title = block.title};
    for (const Field& line : block.fields) {
        // The line was split into a name and words, so the role is put together again with single
        // spaces: "Oars", "and" and "nets".
        std::string role = line.name;
        for (const std::string& word : line.words)
            role += " " + word;
        credits.Lines.push_back({.Role = role, .Name = line.text});
    }
    return credits;
}

/// Topics and answers count from 1; names have the numbers of their speakers.
KeywordList Keywords(const Sources& sources)
{
    constexpr int count = 346;
    constexpr int firstSpeaker = 292;

    KeywordList list;
    // Merely naming a number creates its empty entry, so the list is complete even where the
    // sources say nothing. It also lets at() below accept 0 to 345 and throw for anything else.
    for (int i = 0; i < count; i++)
        list.Keywords[i];
    for (const Block* block : sources.Of("keywords")) {
        // Topic 1 goes to entry 0. Speaker 1 goes to 293, and speaker 53 to 345, the last one.
        const int before = block->number == "speakers" ? firstSpeaker : -1;
        for (const Field& line : block->fields)
            list.Keywords.at(before + ParseInt(line.name)) = line.text;
    }
    return list;
}

} // namespace

MAKES(ScreenTexts, "labels", "form", "credits", "keywords")
{
    for (const Block* block : sources.Of("labels"))
        files.Archive(fmt::format("LBL_{}.DAT", block->number), EncodeLabels(Labels(*block)));
    for (const Block* block : sources.Of("form"))
        files.Archive(fmt::format("IN_{}.DAT", block->number), EncodeForm(Form(*block)));
    for (const Block* block : sources.Of("credits"))
        files.Archive("CRED.DAT", EncodeCredits(Credits(*block)));
    // Without this test, sources without keywords would still get a file full of empty entries.
    if (!sources.Of("keywords").empty())
        files.Archive("KEYWORD.DAT", EncodeKeywords(Keywords(sources)));
}
