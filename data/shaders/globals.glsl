// What all shaders of the world share: values of the scene, and the view that is being drawn.
// All of Globals are vec4; a number sits in x.
layout(std140) uniform Globals {
    vec4 _Fog; // where it starts and where it hides all
    vec4 _FogColor;
    vec4 _Ambient;
    vec4 _MapMode;
    vec4 _OrvSpriteFogStart;
    vec4 _OrvSpriteFogEnd;
    vec4 _OrvSpriteNearHide;
    vec4 _OrvSpriteNearShow;
    vec4 _OrvLightWyrmlight; // palette blends: towards a colour, and how far
    vec4 _OrvLightTint;
    vec4 _OrvLightDarken;
    vec4 _OrvFlash;
    vec4 _OrvFightLight; // in a fight one sees more in dark and haze: shares of them that go, of the land and of pictures in it
    vec4 _OrvSunTint;
    vec4 _OrvShadeTint;
    vec4 _OrvSunShadow;
    vec4 _OrvSkyOn;
    vec4 _OrvHaze;
    vec4 _OrvSkySunDir;
    vec4 _OrvSkySunColor;
    vec4 _OrvSkyZoneColor;
    vec4 _OrvSkyAnchor;
    vec4 _OrvSkyMoonDir0;
    vec4 _OrvSkyMoonDir1;
    vec4 _OrvSkyMoonDir2;
    vec4 _OrvSkyMoonPhase;
    vec4 _OrvSkyMoonBright;
    vec4 _OrvSkyMoonLight;
    vec4 _OrvSkyCloud;
    vec4 _OrvSkyStarRot;
};

// Places are relative to the eye.
layout(std140) uniform View {
    vec4 viewRight;
    vec4 viewUp;
    vec4 viewForward;
    vec4 lens;         // scales of x and y; depth is z + w / distance, without perspective z + w * distance
    vec4 eye;          // where it stands, folded so that textures of the ground fit; w: 1 without perspective
    vec4 sunDirection; // towards it
    vec4 sunLight;     // 0 when there is none
    vec4 sunShadow;    // how dark, size of a pixel of the map
    vec4 shadowX;      // from a place to the map
    vec4 shadowY;
    vec4 shadowZ;
};

vec3 Blended(vec3 bytes, vec4 towards)
{
    return mix(bytes, towards.rgb, clamp(towards.w, 0.0, 1.0));
}

// A haze of one colour. What was light stays lighter than what was dark, or nobody would find his way.
vec3 Hazed(vec3 bytes, float lamp)
{
    float lightness = dot(bytes, vec3(0.3, 0.6, 0.1));
    return Blended(bytes, _OrvLightWyrmlight * vec4(vec3(0.4 + 1.6 * lightness), 1.0 - lamp));
}

// The old game lights its world by moving the palette towards other colours.
vec3 PaletteLit(vec3 bytes, float lamp)
{
    lamp = max(lamp, 0.6 * _MapMode.x); // a map can be read by night, too
    bytes = Hazed(bytes, lamp);
    bytes = Blended(bytes, _OrvLightTint);
    bytes = Blended(bytes, vec4(_OrvLightDarken.rgb, _OrvLightDarken.w * (1.0 - lamp)));
    return Blended(bytes, _OrvFlash);
}

vec3 PaletteLit(vec3 bytes)
{
    return PaletteLit(bytes, _OrvFightLight.x);
}

// The hour colours the air as it does the land in it.
vec3 FogLight()
{
    vec3 light = ToLight(PaletteLit(_FogColor.rgb));
    return _OrvSunTint.w > 0.0 ? light * mix(_OrvShadeTint.rgb, _OrvSunTint.rgb, 0.5) : light;
}

vec3 Fogged(vec3 light, float distance, float start, float end)
{
    return end > start ? mix(light, FogLight(), clamp((distance - start) / (end - start), 0.0, 1.0)) : light;
}
