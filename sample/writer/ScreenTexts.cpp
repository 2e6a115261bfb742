/*
 * Turns credits, labels, keyword lists and input forms into the bytes of their files. Texts are
 * encoded as CP437 with a zero behind each and gathered in a writer of their own, which is joined
 * to the counts, offsets and entries at the end. Credits, labels and forms put the length of the
 * texts before them; keywords don't.
 */
#include "sample/writer/ScreenTexts.hpp"

#include "engine/base/ByteWriter.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/Cp437Encoding.hpp"

namespace Quillmere::Sample {

using namespace AspectCorrection;

Data EncodeCredits(const CreditsData& credits)
{
    // The title is text 0, and line n, counted from 0, has its role at 2n + 1 and its name at 2n +
    // 2.
    std::vector<std::string> texts{credits.Title};
    for (const CreditLine& line : credits.Lines) {
        texts.push_back(line.Role);
        texts.push_back(line.Name);
    }
    ByteWriter to, pool;
    to.U16(static_cast<int>(texts.size()));
    for (const std::string& text : texts) {
        to.U16(static_cast<int>(pool.Size()));
        pool.TextAndZero(Cp437Encoding::Encode(text));
    }
    to.U16(static_cast<int>(pool.Size())).Bytes(pool.Result());
    return to.Take();
}

Data EncodeLabels(const LabelSet& set)
{
    constexpr int titleRole = 10;
    ByteWriter to, texts;
    to.U16(static_cast<int>(set.Labels.size()));
    for (const Label& label : set.Labels) {
        to.U16(label.Offset).U16(label.XPosition / VgaScaleX).U16(label.YPosition / VgaScaleY);
        to.U16(static_cast<int>(label.Attributes)).U8(label.Role == LabelRole::Title ? titleRole : 0).U8(0);
        texts.TextAndZero(Cp437Encoding::Encode(label.Text));
    }
    to.U16(static_cast<int>(texts.Size())).Bytes(texts.Result());
    return to.Take();
}

Data EncodeKeywords(const KeywordList& list)
{
    ByteWriter to, texts;
    // Keyword offsets count from the start of the file, not of the texts: with three keywords the
    // first text lies at 4 + 2 * 3 = 10.
    const std::size_t start = 4 + 2 * list.Keywords.size();
    to.U16(0).U16(static_cast<int>(list.Keywords.size()));
    for (const auto& [number, text] : list.Keywords) {
        to.U16(static_cast<int>(start + texts.Size()));
        texts.TextAndZero(Cp437Encoding::Encode(text));
    }
    to.Bytes(texts.Result());
    return to.Take();
}

Data EncodeForm(const InputForm& form)
{
    constexpr int noLabel = 0xFFFF;
    ByteWriter pool, fields;
    for (const InputField& field : form.Fields) {
        fields.U16(field.ItemCount).U16(field.X / VgaScaleX).U16(field.Y / VgaScaleY).U16(field.Width / VgaScaleX);
        // The offset is taken before the label joins the pool below, so it points at the label's
        // first byte.
        fields.Zeros(5).U16(field.Label.empty() ? noLabel : static_cast<int>(pool.Size()));
        fields.U16(field.LabelX / VgaScaleX).U16(field.LabelY / VgaScaleY).U16(field.AllocateFlag);
        if (!field.Label.empty())
            pool.TextAndZero(Cp437Encoding::Encode(field.Label));
    }
    ByteWriter to;
    to.U16(static_cast<int>(pool.Size())).Bytes(pool.Result());
    to.U16(static_cast<int>(form.Fields.size())).Bytes(fields.Result());
    return to.Take();
}

} // namespace Quillmere::Sample
