#pragma once

#include "engine/base/Errors.hpp"

namespace Quillmere {

/// Graphics without OpenGL ES 3.0, mostly old ones.
class NoOpenGl : public Errors::NotSupported {
public:
    explicit NoOpenGl(const std::string& reason) : NotSupported("OpenGL ES 3.0 can't be had: " + reason) {}
};

} // namespace Quillmere
