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
    vec4 _OrvLamp; // a carried light: where half of it is left, how dark it is without it, how warm it is. 0: it lights all
                   // w: how dark the place is without any light
    vec4 _OrvFlash;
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

// Wyrmlight lays its colour over everything. In the dark what was light stays lighter, so that one finds the way,
// and in the enhanced look by day, too.
vec3 Hazed(vec3 bytes, float share)
{
    float contrast = _OrvLamp.w;
#ifdef ENHANCED
    contrast = 1.0;
#endif
    float lightness = mix(1.0, 0.4 + 1.6 * dot(bytes, vec3(0.3, 0.6, 0.1)), contrast);
    return Blended(bytes, _OrvLightWyrmlight * vec4(vec3(lightness), share));
}

// How much of a carried light comes so far. A map is lit whole.
float LampAt(float distance)
{
    float halves = distance / max(_OrvLamp.x, 1.0);
    return _OrvLamp.x > 0.0 && _MapMode.x == 0.0 ? 1.0 / (1.0 + halves * halves) : 1.0;
}

// The old game lights its world by moving the palette towards other colours.
vec3 PaletteLit(vec3 bytes, float distance)
{
    float share = 1.0 - 0.6 * _MapMode.x; // a map can be read by night, too
    bytes = Hazed(bytes, share);
    float near = LampAt(distance);
    float dark = mix(_OrvLamp.y, _OrvLightDarken.w, near);
    bytes = Blended(bytes, _OrvLightTint * vec4(vec3(1.0), _OrvLamp.x > 0.0 ? 0.3 * near * (1.0 - _MapMode.x) : 1.0));
    bytes = Blended(bytes, vec4(_OrvLightDarken.rgb, dark * share));
    return Blended(bytes, _OrvFlash);
}

// The hour colours what it lights, but not what stands in the light of a lamp.
vec3 WithLamp(vec3 byHour, vec3 light, float distance)
{
    float share = _OrvLamp.x > 0.0 && _MapMode.x == 0.0 ? LampAt(distance) * min(1.3 * _OrvLamp.y, 1.0) : 0.0;
    return mix(byHour, light * mix(vec3(1.0), vec3(1.0, 0.74, 0.42), _OrvLamp.z), share);
}

#ifdef VERTEX
// The hour colours the air as it does the land in it.
vec3 FogLight()
{
    vec3 light = ToLight(PaletteLit(_FogColor.rgb, _Fog.y));
    return _OrvSunTint.w > 0.0 ? light * mix(_OrvShadeTint.rgb, _OrvSunTint.rgb, 0.5) : light;
}
#else
flat in vec3 fogLight; // from Project

vec3 Fogged(vec3 light, float distance, float start, float end)
{
    return end > start ? mix(light, fogLight, clamp((distance - start) / (end - start), 0.0, 1.0)) : light;
}
#endif
