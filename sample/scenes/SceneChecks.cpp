/*
 * Pairs each kind of scene record with the function that encodes it, in one table of objects that
 * are built as the program starts.
 */
#include "sample/writer/Check.hpp"
#include "sample/writer/Scenes.hpp"
#include "sample/writer/ScreenTexts.hpp"

namespace Quillmere::Sample {

namespace {

const EncoderAdded encoders[] = {
    Encodes<GdsScene>(EncodeTownScene),          Encodes<AnimatorResource>(EncodeScripts),
    Encodes<AnimationResource>(EncodeAnimation), Encodes<BookResource>(EncodeBook),
    Encodes<CreditsData>(EncodeCredits),         Encodes<LabelSet>(EncodeLabels),
    Encodes<KeywordList>(EncodeKeywords),        Encodes<InputForm>(EncodeForm),
};

} // namespace

} // namespace Quillmere::Sample
