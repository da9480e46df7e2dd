in vec2 vUv;
uniform sampler2D uPicture; // what the eye behind the pane sees through it
uniform vec4 uSize;
out vec4 oColour;

// Silver that has seen better days: dull, and blind towards its edges.
void main()
{
    vec2 inwards = min(vUv, 1.0 - vUv) * uSize.xy;
    float blind = 0.55 * exp(-min(inwards.x, inwards.y) / 0.15);
    vec3 seen = pow(texture(uPicture, vUv).rgb, vec3(1.0 / 2.2));
    oColour = vec4(mix(seen * 0.88, vec3(0.23, 0.19, 0.14), blind) + 0.02, 0.51); // alpha: it moves, and nothing in it blooms
}
