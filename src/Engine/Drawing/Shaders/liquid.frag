// Puts the liquid into the scene: what lies behind it is bent and coloured, the room is mirrored in it.
in vec2 vUv;
uniform sampler2D uPicture; // smoothed distance ahead
uniform sampler2DArray uFluid; // what is absorbed, and how much is covered; what floats in it
uniform sampler2D uBefore; // all solid things
uniform vec4 uRight, uUp, uAhead; // ways through the picture's edges
uniform vec2 uPixel; // of the smoothed distance
out vec4 oColour;

vec3 place(vec2 uv, float ahead)
{
    vec2 at = uv * 2.0 - 1.0;
    return uEye.xyz + (uAhead.xyz + uRight.xyz * at.x + uUp.xyz * at.y) * ahead;
}

// The smaller of two slopes: the other one may lead across an edge.
vec3 slope(vec3 here, vec2 offset)
{
    float one = texture(uPicture, vUv + offset).r, other = texture(uPicture, vUv - offset).r;
    vec3 next = place(vUv + offset, one) - here, last = here - place(vUv - offset, other);
    return abs(dot(next, uAhead.xyz)) < abs(dot(last, uAhead.xyz)) ? next : last;
}

void main()
{
    const float Edge = 0.3;
    vec4 body = texture(uFluid, vec3(vUv, 0.0));
    if (body.a < Edge * 0.6) discard;
    float ahead = texture(uPicture, vUv).r;
    if (ahead > 900.0) discard;
    float cover = clamp((body.a - Edge) / max(fwidth(body.a), 0.02) + 0.5, 0.0, 1.0);
    if (cover < 0.05) discard;

    vec3 here = place(vUv, ahead), toEye = normalize(uEye.xyz - here);
    vec3 normal = normalize(cross(slope(here, vec2(0.0, uPixel.y)), slope(here, vec2(uPixel.x, 0.0))));
    if (dot(normal, toEye) < 0.0) normal = -normal;
    // A little nearer than it is: a thin film must not fight with what it lies on.
    vec4 clip = uToClip * vec4(here + toEye * 0.06, 1.0);
    gl_FragDepth = clip.z / clip.w * 0.5 + 0.5;

    vec4 cloud = texture(uFluid, vec3(vUv, 1.0));
    float hidden = 1.0 - exp(-cloud.a);
    vec3 colour = cloud.rgb / max(cloud.a, 1e-4);

    // White and cloudy is foam: bubbles, not milk.
    float froth = hidden * smoothstep(0.5, 0.75, colour.b / max(colour.r, 0.01));
    vec3 cell = here * 38.0;
    float bubbles = froth * (sin(cell.x + 2.1 * sin(cell.y)) * sin(cell.y * 1.3 + 1.7 * sin(cell.z)) + 0.6 * sin(cell.z * 2.3 + cell.x * 1.9) * sin(cell.y * 2.7));
    normal = normalize(normal + 0.22 * bubbles * vec3(sin(cell.y * 2.0), cos(cell.z * 2.0), sin(cell.x * 2.0)));
    colour *= 1.0 + 0.10 * bubbles;

    vec2 bend = vec2(dot(normal, normalize(uRight.xyz)), dot(normal, normalize(uUp.xyz)));
    vec3 behind = texture(uBefore, vUv - bend * 0.07 / max(ahead, 0.6)).rgb;
    float edge = 1.0 - abs(dot(normal, toEye));
    behind *= behind * exp(-body.rgb) * (1.0 - 0.5 * edge * edge); // light that enters at the outline leaves elsewhere

    vec3 light = ambient(here, normal) * 1.05;
    float strength = dot(light, vec3(0.3, 0.5, 0.2));
    vec3 bare = light / (1.0 + 0.9 * strength); // as on people
    light = bare * colour;
    vec3 mirrored = reflect(-toEye, normal);
    // What is in the picture anyway is mirrored sharply, the rest of the room softly.
    vec4 there = uToClip * vec4(here + mirrored * 1.6, 1.0);
    vec2 spot = there.xy / there.w * 0.5 + 0.5, rim = min(spot, 1.0 - spot);
    float seen = there.w > 0.2 ? smoothstep(0.0, 0.15, min(rim.x, rim.y)) : 0.0;
    vec3 room = vec3(0.35), sharp = texture(uBefore, spot).rgb;
    room = mix(room, sharp, seen);
    room *= room * (1.0 - 0.7 * froth) * (0.03 + 0.5 * pow(edge, 5.0));
    // A lamp overhead is always there, in any bar.
    vec3 shine = bare * pow(max(dot(mirrored, vec3(-0.29, 0.91, -0.29)), 0.0), 60.0) * 0.7 * (1.0 - 0.8 * froth);
    vec3 lit = toneMap(addFog(light, here)), glint = toneMap(shine);
    float calm = smoothstep(Edge, Edge * 3.0, body.a); // the outline is too fine for the passes before: there it would sparkle
    vec3 through = mix(behind, lit * lit, hidden) + calm * (room + glint * glint);
    oColour = vec4(sqrt(clamp(through, 0.0, 1.0)) * cover, cover);
}
