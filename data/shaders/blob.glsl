//! shader Quillmere/EnhancedBlob queue=2600 blend=alpha depth=read
// The soft shadow under a thing.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
out vec2 texturePlace;
out vec3 fromEye;

void main()
{
    texturePlace = uv0 * 2.0 - 1.0;
    fromEye = FromEye(place);
    gl_Position = Project(fromEye, traits.z + 1.0);
}
#endif

#ifdef FRAGMENT
in vec2 texturePlace;
in vec3 fromEye;
out vec4 result;

void main()
{
    float fog = _Fog.y > _Fog.x ? clamp((length(fromEye) - _Fog.x) / (_Fog.y - _Fog.x), 0.0, 1.0) : 0.0;
    float dark = 1.0 - smoothstep(0.1, 1.0, length(texturePlace));
    result = vec4(vec3(0.0), 0.45 * dark * (1.0 - fog));
}
#endif
