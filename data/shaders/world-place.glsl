// The vertex stage's part of the world: what a mesh and the thing that shows it bring.
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 uv0;
layout(location = 3) in vec2 uv1;
layout(location = 4) in vec4 mapColor;
layout(location = 5) in vec4 thingX; // rows of its axes, with its place relative to the eye
layout(location = 6) in vec4 thingY;
layout(location = 7) in vec4 thingZ;
layout(location = 8) in vec4 flash;
layout(location = 9) in vec3 traits; // how much of it is seen, its seed, its paint steps

flat out vec3 fogLight; // the same in the whole picture: so pixels needn't work it out

vec3 FromEye(vec3 p)
{
    return vec3(dot(thingX, vec4(p, 1.0)), dot(thingY, vec4(p, 1.0)), dot(thingZ, vec4(p, 1.0)));
}

const float beneathAll = -500.0; // steps

// What lies in one plane is pulled towards the eye, step by step: the pixel stays, the depth shrinks. What lies beneath
// everything else has the greatest depth there is, and the far end never cuts it off. The sky, the hills and the ground
// beyond the land are drawn in this order after all other solid things, so that what those hide costs nothing.
vec4 Project(vec3 fromEye, float steps)
{
    fogLight = FogLight();
    float kept = 1.0 - 0.0005 * steps;
    float distance = dot(fromEye, viewForward.xyz);
    vec2 across = vec2(dot(fromEye, viewRight.xyz), dot(fromEye, viewUp.xyz)) * lens.xy;
    vec4 place = eye.w > 0.0 ? vec4(across, lens.z + lens.w * distance * kept, 1.0)
                             : vec4(across, lens.z * distance + lens.w / kept, distance);
    return steps > beneathAll ? place : place.xyww;
}
