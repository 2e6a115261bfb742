#include "sample/writer/Check.hpp"
#include "sample/writer/Dialogs.hpp"

namespace Quillmere::Sample {

namespace {

const EncoderAdded encoders[] = {Encodes<Dialog>(EncodeDialog)};

} // namespace

} // namespace Quillmere::Sample
