//! shader Engine/Sprite queue=3000 blend=alpha depth=read define=TEXTURE
//! shader Quillmere/Backdrop queue=1000 blend=alpha define=TEXTURE define=FLASHED
//! shader Engine/Unlit queue=2000 define=ONE_COLOR
//! shader Engine/Overlay queue=4000 blend=alpha depth=off
//! shader Quillmere/LitMark queue=3000 blend=alpha depth=read define=MARK
//! shader Quillmere/GroundLighten queue=3000 blend=multiply2 depth=read define=GREY
// Lines, letters, marks: colours without sun or fog.
#include "light.glsl"
#include "globals.glsl"

#ifdef VERTEX
#include "world-place.glsl"
out vec4 tint;
out vec2 texturePlace;

void main()
{
    tint = color;
    texturePlace = uv0;
    gl_Position = Project(FromEye(place), traits.z + uv1.x);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _BaseColor;
uniform float _LightFollow; // the share of the palette blends that it takes
in vec4 tint;
in vec2 texturePlace;
out vec4 result;

void main()
{
#ifdef GREY // comes as light: the ground times two times this
    result = tint;
#else
#ifdef ONE_COLOR
    vec4 bytes = _BaseColor;
#else
    vec4 bytes = tint;
#endif
#ifdef MARK
    bytes.rgb = mix(bytes.rgb, PaletteLit(bytes.rgb, 1.0 / gl_FragCoord.w), _LightFollow);
#endif
    result = vec4(ToLight(bytes.rgb), bytes.a);
#ifdef TEXTURE
    result *= texture(_MainTex, texturePlace);
#endif
#ifdef FLASHED
    result.rgb = ToLight(Blended(ToBytes(result.rgb), _OrvFlash));
#endif
#endif
}
#endif
