centroid in vec3 vPlace;
#ifdef SKIN
in vec3 vPlane; // the same, but steady across a triangle's edge: only such a place has a slope
flat in float vOwn;
#endif
centroid in vec3 vNormal;
centroid in vec2 vUv;
centroid in vec2 vLightUv;
centroid in vec4 vColour;
flat in int vSlot;

// Three rows a material: colour; glow and roughness; layer of the picture, metal, and whether it glows in its colours.
layout(std140) uniform Palette { vec4 uPalette[MOST_MATERIALS * 3]; };

#ifdef BAKED
uniform sampler2D uPicture;
uniform sampler2D uLightMap;
#ifdef LAYERS
uniform sampler2D uLayers;
#endif
#else
uniform sampler2DArray uPictures;
#endif

#ifdef MIRROR
uniform sampler2D uBefore; // the last picture, and how far away its pixels were
uniform sampler2D uDepthBefore;
#endif

out vec4 oColour;

const float Sharper = -0.5; // pictures may be finer than a pixel: it is mixed from several

#ifdef LAMPS
// Crisp light of the nearest lamps: the baked light is soft and has no highlights.
void addLamps(vec3 normal, vec3 toEye, float roughness, inout vec3 diffuse, inout vec3 shine)
{
    float gloss = mix(160.0, 8.0, sqrt(roughness));
    for (int i = 0; i < int(uCounts.x); i++)
    {
        vec3 away = vPlace - uLampPlace[i].xyz;
        float along = clamp(dot(away, uLampAlong[i].xyz), -uLampPlace[i].w, uLampPlace[i].w);
        vec3 toLamp = uLampAlong[i].xyz * along - away;
        float squared = dot(toLamp, toLamp);
        toLamp *= inversesqrt(squared);
        vec3 light = uLampColour[i].rgb * 9.0 / (2.7 + squared);
        float facing = max(dot(normal, toLamp), 0.0);
        diffuse += light * facing;
        shine += light * facing * pow(max(dot(normal, normalize(toLamp + toEye)), 0.0), gloss) * gloss;
    }
}
#endif

#if defined(POLISH) && !defined(BAKED)
// The probes know no outlines, and metal with nothing to mirror is grey plastic. So it mirrors a photographer's studio, in the light
// of the place: a dark floor, a sharp horizon, a bright wall with two windows.
vec3 studio(vec3 way, float roughness)
{
    float soft = 0.04 + 0.5 * roughness, above = smoothstep(-soft, soft, way.y + 0.12);
    float window = smoothstep(0.25 - soft, 0.25 + soft, sin(way.x * 4.0 + 0.7) * cos(way.z * 3.0));
    vec3 floor = mix(vec3(0.10, 0.07, 0.06), vec3(0.75, 0.55, 0.42), clamp(-way.y, 0.0, 1.0));
    vec3 wall = mix(vec3(1.25, 1.20, 1.15), vec3(0.45, 0.47, 0.55), clamp(way.y, 0.0, 1.0)) + 1.1 * window * above;
    return mix(floor, wall, above);
}
#endif

#ifdef MIRROR
// The light in a finished picture; see toneMap.
vec3 lightOf(vec3 colour)
{
    vec3 shown = min(colour * colour, 0.97), a = 2.51 - 2.43 * shown, b = 0.59 * shown - 0.03;
    return (b + sqrt(b * b + 0.56 * a * shown)) / (2.0 * a * uEye.w);
}

// What a smooth floor shows, as far as the last picture knows it: then alpha is 1. Walls stand where the air ends in which people can be.
vec4 mirrorRoom(vec3 way)
{
#ifdef LAMPS
    const int Steps = 10;
#else
    const int Steps = 1;
#endif
    vec3 low = uProbeStart.xyz, high = low + (uProbeCount.xyz - 1.0) / uProbeStep.xyz;
    vec2 walls = (mix(low.xz, high.xz, step(0.0, way.xz)) - vPlace.xz) / way.xz;
    float end = min(walls.x, walls.y), before = 0.0;
    if (end < 1.0) end = 24.0;
    for (int i = 1; i <= Steps; i++)
    {
        float share = float(i) / float(Steps), far = end * share * share;
        vec4 clip = uLastToClip * vec4(vPlace + way * far, 1.0);
        vec2 uv = clip.xy / clip.w * 0.5 + 0.5, inwards = min(uv, 1.0 - uv);
        float known = smoothstep(0.0, 0.06, min(inwards.x, inwards.y));
        if (clip.w < 0.1 || known <= 0.0) return vec4(0.0);
        float behind = clip.w - ahead(textureLod(uDepthBefore, uv, 0.0).r, uLastRange.xy);
        if (i == Steps || (behind > 0.0 && behind < 1.5 * (far - before) + 0.4)) return vec4(lightOf(textureLod(uBefore, uv, 0.0).rgb), known);
        before = far;
    }
    return vec4(0.0);
}
#endif

void main()
{
#if defined(SKIN) && defined(POLISH)
    // Strands of hair begin and end one after another: alpha says how many are there. Bare skin has none, everything else all of it.
    if (vColour.a > 0.02 && vColour.a < fract(sin(floor(vUv.x * 340.0) * 12.9898) * 43758.5453)) discard;
#endif
#ifdef SKIN
    // Linings are an inside already, and lie in the white corner of the picture.
    if (!gl_FrontFacing && max(vUv.x, vUv.y) < 0.012) discard;
#endif
    vec4 look = uPalette[vSlot * 3];
    vec4 glow = uPalette[vSlot * 3 + 1];
    vec4 finish = uPalette[vSlot * 3 + 2];
    vec3 normal = normalize(vNormal);
#ifdef SKIN
    if (!gl_FrontFacing) normal = -normal;
#endif
    vec3 toEye = normalize(uEye.xyz - vPlace);
    float roughness = glow.w;
#ifdef SKIN
    // Where cloth is stretched far, as in the armpit of a raised arm, the bent normals lie along the surface. The triangle's own only
    // keeps them from turning away: more of it would show each triangle, and a rim of light there would be a torn seam.
    vec3 flatNormal = normalize(cross(dFdx(vPlane), dFdy(vPlane)));
    if (dot(flatNormal, toEye) < 0.0) flatNormal = -flatNormal;
    float bent = dot(flatNormal, normal);
    normal = normalize(normal + flatNormal * max(0.0, 0.2 - bent));
#endif
#ifndef POLISH
    finish.y = 0.0; // metal is nothing without its reflections
#endif

#ifdef BAKED
    vec4 picture = texture(uPicture, vUv, Sharper);
    vec3 light = texture(uLightMap, vLightUv).rgb;
    light *= 4.0 * light;
#ifdef LAYERS
    vec4 groups = texture(uLayers, vLightUv);
    groups *= 4.0 * groups;
    for (int i = 0; i < MOST_GROUPS; i++) light += groups[i] * uGroupColour[i].rgb;
#endif
#else
    vec4 picture = finish.x < 0.0 ? vec4(1.0) : texture(uPictures, vec3(vUv, finish.x), Sharper);
#ifdef SKIN
    // The player's own hands: a room's soft light leaves them flat, and would paint a dark spot on whatever faces him. So light comes
    // from above, and skin lets some red through below.
    float own = vOwn * smoothstep(2.6, 1.9, distance(vPlace, uEye.xyz));
    vec3 light = ambient(vPlace, normalize(normal + vec3(0.0, 0.5 * own, 0.0)));
    light *= mix(1.0, max(1.0, 0.5 / max(dot(light, vec3(0.3, 0.5, 0.2)), 0.05)), own); // or a dark door would give him somebody else's skin
    float above = smoothstep(-0.75, 0.95, dot(normal, normalize(vec3(0.0, 1.0, 0.0) + 0.35 * toEye)));
    light *= mix(vec3(1.0), mix(vec3(0.36, 0.20, 0.16), vec3(0.92, 0.84, 0.77), above), own);
#else
    vec3 light = ambient(vPlace, normal);
#endif
    // Skin bleaches in the light that a room needs: bright light is held back, and loses some of its colour.
    float strength = dot(light, vec3(0.3, 0.5, 0.2));
#ifdef SKIN
    // Soft light alone leaves faces flat: whoever stands near is modelled a little from above and from one side, as by a lamp of the room.
    float near = smoothstep(16.0, 7.0, distance(vPlace, uEye.xyz)) * (1.0 - own);
    vec3 key = normalize(vec3(0.0, 1.0, 0.0) + 0.55 * toEye + 0.45 * cross(vec3(0.0, 1.0, 0.0), toEye));
    float lit = smoothstep(-0.8, 0.9, dot(normal, key));
    light = mix(vec3(strength), light, mix(0.55, 0.7, own)) * 1.1 / (1.0 + 0.9 * strength);
    // An eye that looks at somebody gets used to his dark corner: nobody who is near stands there as a shadow.
    light *= mix(1.0, max(1.0, 0.38 / max(dot(light, vec3(0.3, 0.5, 0.2)), 0.1)), near);
    light *= mix(vec3(1.0), mix(vec3(0.60, 0.50, 0.48), vec3(1.16), lit), near);
#else
    light = mix(vec3(strength), light, 0.7) * 1.1 / (1.0 + 0.9 * strength);
#endif
#endif
#if defined(BAKED) && !defined(POLISH)
    // Water is painted black, and mirrors nothing in a small picture: there it would be a hole.
    if (normal.y > 0.9 && roughness < 0.3) picture.rgb = max(picture.rgb, vec3(0.05, 0.06, 0.08));
#endif
    vec4 base = picture * look * vColour;

    float open = 1.0;
#ifdef SHADOWS
#ifdef BAKED
    const float Above = 0.05;
#else
    const float Above = 0.35; // table tops and seats: what is thinner would lie in its own shadow
#endif
    if (normal.y > 0.4) open = mix(1.0, openSky(vPlace + vec3(0.0, Above, 0.0)), smoothstep(0.4, 0.7, normal.y));
    light *= open;
#endif
#ifdef LAMP_SHADOWS
    light *= lampShadow(vPlace, normal, light);
#endif

    vec3 beam = coneLight(vPlace, normal);
#ifndef BAKED
    beam /= 1.0 + 0.9 * dot(beam, vec3(0.3, 0.5, 0.2)); // as the light of the room: faces would be white
#endif
    light += beam;

    float edge = 1.0 - abs(dot(normal, toEye));
    vec3 mirror = mix(vec3(0.04), base.rgb, finish.y);
    vec3 shine = vec3(0.0);
#ifdef LAMPS
    vec3 diffuse = vec3(0.0), glint = vec3(0.0);
    addLamps(normal, toEye, roughness, diffuse, glint);
#ifndef BAKED
    light += diffuse * 0.075;
#endif
#ifdef SKIN
    light *= mix(1.0, min(1.0, 0.7 / max(dot(light, vec3(0.3, 0.5, 0.2)), 0.1)), own); // hands before a lamp would be white
#endif
    shine += glint * mirror * (1.0 - roughness) * 0.05 * open;
#endif

#ifdef POLISH
    // The room mirrored in polish, and as a rim around people that lifts them off a dark wall.
    float fresnel = pow(edge, 5.0);
    vec3 mirrored = reflect(-toEye, normal), around = min(ambient(vPlace, mirrored), vec3(1.5));
#ifdef BAKED
    vec3 share = mirror + fresnel * (1.0 - roughness);
#ifdef MIRROR
    if (normal.y > 0.9 && roughness < 0.4 && uLastRange.z > 0.0)
    {
        // Where something smooth is painted black, water stands on it.
        float wet = roughness < 0.3 ? smoothstep(0.030, 0.012, dot(picture.rgb, vec3(0.3, 0.5, 0.2))) : 0.0;
        float film = mix(0.06 + 0.9 * edge * edge, 0.08 + 0.85 * edge, wet); // water between dark walls would be a hole in the floor
        share = mix(share, vec3(film), max(wet, 0.4 * smoothstep(0.32, 0.12, roughness)));
        roughness = mix(roughness, 0.03, wet);
        // Each picture looks a little elsewhere, the more so the rougher the floor: together they are as soft as it is.
        float chance = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))) + 0.618 * uLastRange.z);
        vec2 aside = roughness * roughness * sqrt(fract(chance * 7.13)) * vec2(cos(6.283 * chance), sin(6.283 * chance));
        vec3 way = reflect(-toEye, normalize(normal + vec3(aside.x, 0.0, aside.y)));
        vec4 seen = mirrorRoom(vec3(way.x, max(way.y, 0.02), way.z));
        // Whoever looks down at water sees the night in it, and no lamps: these are what the light comes from, all in one place.
        around *= mix(vec3(1.0), vec3(0.16, 0.20, 0.26), wet);
#ifdef LAMPS
        const float Dull = 0.4;
#else
        const float Dull = 0.27; // a slow computer has too few pictures to make them soft: rougher floors would be dotted
#endif
        around = mix(around, seen.rgb, seen.a * smoothstep(Dull, Dull - 0.1, roughness));
        around = max(around, wet * vec3(0.026, 0.034, 0.050)); // no night is as black as a hole
    }
#endif
    shine += around * share * (1.0 - roughness) * open;
#else
    around *= mix(vec3(1.0), studio(mirrored, roughness), finish.y);
    float rim = 0.28 * pow(edge, 3.5);
#ifdef SKIN
    rim *= 0.35 + 0.65 * smoothstep(0.0, 0.3, dot(base.rgb, vec3(0.4))); // dark skin and hair would have a white outline
    rim *= smoothstep(0.3, 0.85, bent);
    rim *= smoothstep(-0.55, 0.35, normal.y) * (1.0 - 0.6 * near);       // and chins, noses and hems one of the bright floor's light
#else
    rim *= mix(1.0, smoothstep(0.0, 0.3, dot(base.rgb, vec3(0.4))), smoothstep(0.7, 0.9, roughness)); // dark cloth would look like foil
#endif
    shine += around * (mirror * (1.0 - roughness) + rim);
#endif
#endif

    // Glass round a strong light is hot in its middle, the more the darker its colour, and deepens towards its edge. Screens are even.
    float most = max(max(glow.r, glow.g), max(glow.b, 0.001)), facing = (1.0 - edge) * (1.0 - edge);
    vec3 deep = glow.rgb / most;
    float hot = 0.34 * smoothstep(1.4, 3.0, most) * (1.0 - dot(deep, vec3(0.3, 0.5, 0.2))) * facing * facing;
    vec3 bulb = mix(glow.rgb, vec3(most), hot) * mix(0.45 * deep, vec3(1.0), facing);
    glow.rgb = mix(bulb, glow.rgb * picture.rgb, finish.z);
    vec3 colour = base.rgb * (1.0 - finish.y) * light + shine + glow.rgb;
#ifdef SKIN
    if (!gl_FrontFacing) colour *= 0.3; // as dark as a lining
#endif
#ifdef GLASS
    float cover = clamp(base.a + 0.6 * pow(edge, 3.0), 0.0, 1.0);
    oColour = vec4(toneMap(addFog(colour, vPlace)) * cover, cover);
#else
    float bloom = overflow(colour);
#if defined(STEADY) && defined(BAKED)
    bloom *= 0.49; // what stands still says so
#elif defined(STEADY)
    bloom = 0.51 + 0.49 * bloom;
#endif
    oColour = vec4(toneMap(addFog(colour, vPlace)), bloom);
#endif
}
