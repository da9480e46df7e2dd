in vec3 aPosition;
in vec2 aUv;
in vec4 aColour;
in vec4 aRow0; // half width, half height, rounding; what it is

out vec2 vUv;
flat out vec4 vColour;
flat out vec4 vShape;

void main()
{
    vUv = aUv;
    vColour = aColour;
    vShape = aRow0;
    gl_Position = uToClip * vec4(aPosition, 1.0);
}
