//! shader Quillmere/SpellGlow queue=3000 blend=add depth=read
// Sparks and beams of spells.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
uniform float _Billboard; // 1: all corners lie in the middle and are spread here, towards the eye
uniform float _Wider;     // and so much farther
out vec4 tint;
out vec2 texturePlace;

void main()
{
    vec3 fromEye = FromEye(place);
    if (_Billboard > 0.0)
        fromEye += (viewRight.xyz * uv1.x + viewUp.xyz * uv1.y) * (1.0 + _Wider);
    tint = color;
    texturePlace = uv0;
    gl_Position = Project(fromEye, traits.z);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _Gain; // widens the bright middle, and lets it glow white
in vec4 tint;
in vec2 texturePlace;
out vec4 result;

void main()
{
    vec4 texel = texture(_MainTex, texturePlace);
    float white = _Gain > 0.0 ? 0.9 * pow(texel.a, 2.0) : 0.0;
    result = vec4(mix(ToLight(tint.rgb) * texel.rgb, vec3(1.0), white), tint.a * (1.0 - pow(1.0 - texel.a, 1.0 + _Gain)));
}
#endif
