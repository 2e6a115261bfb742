#pragma once

#include "sample/world/Model.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// The pictures of a zone by their names. Their heights in the world aren't known yet.
using ZonePictures = std::map<std::string, StandingPicture, std::less<>>;

/// Reads the names from blocks such as `pictures Z01SLOT0`, in the order of the pictures.
ZonePictures ReadPictures(const Sources&, int zone);

/// The words of a line about a shape, taken one after the other. Errors name the line.
class ShapeWords {
public:
    ShapeWords(const Field& line, const ZonePictures& pictures) : _line(line), _pictures(pictures) {}

    std::size_t Left() const { return _line.words.size() - std::min(_next, _line.words.size()); }
    Errors::InvalidData Error(const std::string& what) const;

    const std::string& Next() { return _line.Word(_next++); }
    float Number() { return static_cast<float>(_line.Number(_next++)); }
    float NumberOr(float other) { return Left() > 0 ? Number() : other; }

    Vec3 GroundPoint();
    Vec3 Point();
    /// Reads points, or two corners of a level rectangle and its height if that isn't 0. Returns them anticlockwise.
    std::vector<Vec3> Outline();
    /// Reads how far to the right and ahead, and maybe the degrees of a turn and the height.
    Spot Place();

    const StandingPicture& Picture();
    /// Reads a pen, the name of a ramp or that of a picture.
    Skin Surface();

private:
    const Field& _line;
    const ZonePictures& _pictures;
    std::size_t _next = 0;
};

} // namespace Quillmere::Sample
