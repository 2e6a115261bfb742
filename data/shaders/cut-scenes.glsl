//! shader Custom/CutScenes/IndexedTexture depth=off define=INDEXED
//! shader Custom/TextureWithZeroClip depth=off define=ZERO_CLIP
//! shader Custom/CutScenes/CutOut depth=off define=CUT_OUT
//! shader Custom/ClearToTransparent depth=off
//! shader Engine/Picture depth=off define=PICTURE
// The layers of the old animations: what they write replaces what is there.
#include "flat-place.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform sampler2D _PaletteTex;
uniform float multiplies; // the picture holds colours that aren't multiplied by their alpha yet

void main()
{
    vec4 texel = texture(_MainTex, texturePlace);
#ifdef INDEXED // red holds the pen
    result = texelFetch(_PaletteTex, ivec2(int(texel.r * 255.0 + 0.5), 0), 0);
    result.rgb *= result.a;
#else
#if defined(ZERO_CLIP) || defined(CUT_OUT)
    if (texel.a == 0.0)
        discard;
#endif
#if defined(ZERO_CLIP) || defined(PICTURE)
    result = vec4(texel.rgb * (multiplies > 0.0 ? texel.a : 1.0), texel.a);
#else // clear: everywhere, or under the ink
    result = vec4(0.0);
#endif
#endif
}
#endif
