uniform vec4 uMiddle, uRight, uUp; // of the pane, and from there to its edges
out vec2 vUv;

// Four corners, as a strip.
void main()
{
    vec2 corner = vec2(gl_VertexID % 2, gl_VertexID / 2) * 2.0 - 1.0;
    vUv = corner * 0.5 + 0.5;
    gl_Position = uToClip * vec4(uMiddle.xyz + uRight.xyz * corner.x + uUp.xyz * corner.y, 1.0);
}
