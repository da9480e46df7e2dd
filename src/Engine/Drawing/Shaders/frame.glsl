// What every shader of one camera's picture knows. Mirrors FrameConstants.cs.
layout(std140) uniform Frame
{
    mat4 uToClip;
    vec4 uEye;          // w: exposure
    vec4 uFog;          // w: share a unit of air adds
    vec4 uProbeStart;   // first probe
    vec4 uProbeStep;    // 1 / distance between probes
    vec4 uProbeCount;
    vec4 uGround;       // the shadow map's area: x and z of its corner, 1 / width, 1 / depth
    vec4 uCounts;       // lamps, lamps with shadows, cones
    vec4 uCut;          // nothing is drawn behind this plane
    vec4 uLampPlace[MOST_LAMPS]; // w: half length, for neon
    vec4 uLampColour[MOST_LAMPS];
    vec4 uLampAlong[MOST_LAMPS];
    vec4 uShadowPlace[MOST_SHADOWS]; // lamps whose shadows are known
    mat4 uShadowToClip[MOST_SHADOWS];
    vec4 uGroupColour[MOST_GROUPS];  // lamps that can be switched, as bright as they are now
    vec4 uConePlace[MOST_CONES];     // w: 1 / reach²
    vec4 uConeWay[MOST_CONES];       // w: cosine of half its angle
    vec4 uConeColour[MOST_CONES];
    mat4 uLastToClip;    // where the last picture showed a place
    vec4 uLastRange;     // nearest and farthest that it saw, its number; nothing but 0 while there is none
};

uniform sampler3D uProbes;
uniform sampler2D uGroundShadow;
uniform sampler2DShadow uLampShadows;

// Film-like curve; the square root stands for the screen's gamma.
vec3 toneMap(vec3 light)
{
    light *= uEye.w;
    light = light * (2.51 * light + 0.03) / (light * (2.43 * light + 0.59) + 0.14);
    return sqrt(clamp(light, 0.0, 1.0));
}

vec3 addFog(vec3 colour, vec3 place)
{
    return mix(uFog.rgb, colour, exp(-distance(place, uEye.xyz) * uFog.w));
}

// A depth in units, from the nearest to the farthest that a camera sees.
float ahead(float depth, vec2 range) { return range.x * range.y / (range.y - depth * (range.y - range.x)); }

// The picture darkens a little towards its corners.
float corners(vec2 uv) { return 1.0 - 0.55 * dot(uv - 0.5, uv - 0.5); }

// To whoever faints: first colours drain a little, then red edges close in.
vec3 faint(vec3 colour, vec2 uv, float howMuch)
{
    float edge = min(1.0, 1.5 * howMuch * howMuch) * smoothstep(0.25, 0.7, length(uv - 0.5));
    colour = mix(colour, vec3(dot(colour, vec3(0.3, 0.59, 0.11))), min(howMuch, 0.4) * 0.75);
    return mix(colour, vec3(0.5, 0.01, 0.01) + 0.4 * colour * vec3(1.0, 0.1, 0.1), edge);
}

// How much of a bright spot spills over into its surroundings; kept in the picture's alpha for the bloom.
float overflow(vec3 light)
{
    return 1.0 - exp(-1.2 * max(dot(light, vec3(0.3, 0.5, 0.2)) * uEye.w - 1.0, 0.0));
}

// Light that arrives at a place on a surface facing this way: six colours a probe, stacked in depth.
vec3 ambient(vec3 place, vec3 normal)
{
    vec3 cell = clamp((place - uProbeStart.xyz) * uProbeStep.xyz, vec3(0.0), uProbeCount.xyz - 1.0);
    vec2 uv = (cell.xy + 0.5) / uProbeCount.xy;
    vec3 share = normal * normal;
    vec3 block = vec3(normal.x > 0.0 ? 0.0 : 1.0, normal.y > 0.0 ? 2.0 : 3.0, normal.z > 0.0 ? 4.0 : 5.0);
    vec3 depth = (block * uProbeCount.z + cell.z + 0.5) / (6.0 * uProbeCount.z);
    return share.x * texture(uProbes, vec3(uv, depth.x)).rgb
         + share.y * texture(uProbes, vec3(uv, depth.y)).rgb
         + share.z * texture(uProbes, vec3(uv, depth.z)).rgb;
}

// What lights that move add; nothing of them is in the baked light.
vec3 coneLight(vec3 place, vec3 normal)
{
    vec3 sum = vec3(0.0);
    for (int i = 0; i < int(uCounts.z); i++)
    {
        vec3 toLight = uConePlace[i].xyz - place;
        float squared = dot(toLight, toLight), far = squared * uConePlace[i].w;
        if (far > 1.0) continue;
        toLight *= inversesqrt(squared);
        float edge = uConeWay[i].w, inside = smoothstep(edge, mix(edge, 1.0, 0.4), -dot(toLight, uConeWay[i].xyz));
        sum += uConeColour[i].rgb * inside * max(dot(normal, toLight), 0.0) * (1.0 - far) * (1.0 - far) / (0.25 + 3.0 * far);
    }
    return sum;
}

// Soft shadow of everything that stands above this place. The map was drawn from below: how much of a pixel is covered,
// and how high up. Near things are read sharp, far ones from the small levels of the map.
float openSky(vec3 place)
{
    vec2 uv = (place.xz - uGround.xy) * uGround.zw;
    vec2 inwards = min(uv, 1.0 - uv);
    float known = smoothstep(0.0, 0.06, min(inwards.x, inwards.y)); // beyond its edge the map would only repeat itself
    if (known <= 0.0) return 1.0;
    vec2 wide = textureLod(uGroundShadow, uv, 5.0).rg;
    if (wide.r < 0.002) return 1.0;
    vec2 sharp = textureLod(uGroundShadow, uv, 2.0).rg, soft = textureLod(uGroundShadow, uv, 3.6).rg;
    float sharpUp = (sharp.g / max(sharp.r, 0.001) - place.y) / 3.0;
    float softUp = (soft.g / max(soft.r, 0.001) - place.y) / 3.0;
    float wideUp = (wide.g / wide.r - place.y) / 3.0;
    float open = 1.0 - 0.75 * min(sharp.r * 2.4, 1.0) * exp(-3.0 * max(sharpUp - 0.03, 0.0)) * step(-0.03, sharpUp);
    open *= 1.0 - 0.55 * min(soft.r * 1.7, 1.0) * exp(-0.9 * max(softUp, 0.0)) * step(-0.03, softUp) * (1.0 - smoothstep(1.1, 2.1, softUp));
    open *= 1.0 - 0.32 * min(wide.r * 2.0, 1.0) * exp(-0.5 * max(wideUp, 0.0)) * step(-0.03, wideUp) * (1.0 - smoothstep(1.1, 2.1, wideUp));
    return mix(1.0, open, known);
}

#ifdef LAMP_SHADOWS
// What is left of the baked light behind people and furniture. A lamp's share of it follows from its distance.
float lampShadow(vec3 place, vec3 normal, vec3 light)
{
    const float Power = 75.0;
    float brightness = max(dot(light, vec3(0.3, 0.5, 0.2)), 0.02), left = 1.0;
    for (int i = 0; i < int(uCounts.y); i++)
    {
        vec3 toLamp = uShadowPlace[i].xyz - place;
        float squared = dot(toLamp, toLamp);
        float near = inversesqrt(squared), down = toLamp.y * near;
        float share = min(Power * dot(normal, toLamp) * near / (squared * brightness), 0.7);
        share *= smoothstep(0.42, 0.6, down); // beyond that the lamp's shade is in the way
        vec4 clip = uShadowToClip[i] * vec4(place, 1.0);
        vec3 at = clip.xyz / clip.w;
        if (share < 0.02 || clip.w < 0.5 || max(abs(at.x), abs(at.y)) > 0.98) continue;
        at = at * 0.5 + 0.5;
        float blur = 0.004, open = 0.0;
        for (int tap = 0; tap < 4; tap++)
        {
            vec2 uv = at.xy + blur * vec2(tap % 2 * 2 - 1, tap / 2 * 2 - 1);
            open += 0.25 * texture(uLampShadows, vec3((uv.x + float(i)) / float(MOST_SHADOWS), uv.y, at.z));
        }
        left *= 1.0 - share * (1.0 - open);
    }
    return left;
}
#endif
