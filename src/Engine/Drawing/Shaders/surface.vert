in vec3 aPosition;
in vec3 aNormal;
in vec2 aUv;
in vec2 aLightUv;
in vec4 aColour;
in vec4 aJoints;
in vec4 aWeights;
in float aSlot;
in vec4 aRow0, aRow1, aRow2; // the object's matrix; for people, which bruises show, and whether it is the player's own body
#ifdef OUTLINE
in vec4 aHighlight;
#endif

centroid out vec3 vPlace;
#ifdef SKIN
out vec3 vPlane;
flat out float vOwn;
#endif
centroid out vec3 vNormal;
centroid out vec2 vUv;
centroid out vec2 vLightUv;
centroid out vec4 vColour;
flat out int vSlot;
#ifdef OUTLINE
flat out vec4 vHighlight;
#endif
invariant gl_Position; // depth is drawn first, and compared to the bit

#ifdef SKIN
layout(std140) uniform Bones { vec4 uBones[MOST_BONES * 3]; };

mat3x4 bend()
{
    mat3x4 sum = mat3x4(0.0);
    for (int i = 0; i < 4; i++)
    {
        int at = int(aJoints[i]) * 3;
        sum += aWeights[i] * mat3x4(uBones[at], uBones[at + 1], uBones[at + 2]);
    }
    return sum;
}
#endif

#ifdef TOGETHER
layout(std140) uniform Bones { vec4 uBones[MOST_TOGETHER * 3]; };
#endif

void main()
{
#if defined(SKIN)
    mat3x4 pose = bend();
#elif defined(TOGETHER)
    int at = int(aJoints.x) * 3;
    mat3x4 pose = mat3x4(uBones[at], uBones[at + 1], uBones[at + 2]);
#else
    mat3x4 pose = mat3x4(aRow0, aRow1, aRow2);
#endif
    vPlace = vec4(aPosition, 1.0) * pose;
#ifdef SKIN
    vPlane = vPlace;
    vOwn = aRow0.z;
#endif
    vNormal = vec4(aNormal, 0.0) * pose;
    vUv = aUv;
    vLightUv = aLightUv;
    vColour = aColour * aColour;
#ifdef SKIN
    vColour.rgb *= mix(vec3(1.0), vec3(0.42, 0.20, 0.30), dot(aLightUv, aRow0.xy));
#endif
    vSlot = int(aSlot);
#ifdef OUTLINE
    vHighlight = aHighlight;
#endif
    gl_Position = uToClip * vec4(vPlace, 1.0);
    gl_ClipDistance[0] = dot(uCut, vec4(vPlace, 1.0));
}
