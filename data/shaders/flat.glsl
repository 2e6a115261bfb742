//! shader Engine/Flat depth=off
// The interface and everything else that is flat: bytes times bytes. The result is premultiplied.
#include "light.glsl"

#ifdef VERTEX
uniform vec4 _Screen; // 2 / size, with the direction of y
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
out vec2 texturePlace;
out vec4 tint;

void main()
{
    gl_Position = vec4(place * _Screen.xy + _Screen.zw, 0.0, 1.0);
    texturePlace = vec2(uv.x, 1.0 - uv.y);
    tint = vec4(color.rgb * color.a, color.a);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _IsLight;       // the texture gives light
uniform float _Premultiplied; // its colours are multiplied by their alpha
in vec2 texturePlace;
in vec4 tint;
out vec4 result;

void main()
{
    vec4 texel = texture(_MainTex, texturePlace);
    if (_IsLight > 0.0)
        texel.rgb = ToBytes(texel.rgb);
    if (_Premultiplied == 0.0)
        texel.rgb *= texel.a;
    result = texel * tint;
}
#endif
