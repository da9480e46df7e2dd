in vec3 aPosition;
in vec2 aUv;
in vec4 aColour; // light, and how much of what lies behind it hides
in float aSlot;  // strength

out vec3 vPlace;
out vec2 vUv;
flat out vec4 vColour;
out float vStrength;

void main()
{
    vPlace = aPosition;
    vUv = aUv;
    vColour = aColour;
    vStrength = aSlot;
    gl_Position = uToClip * vec4(aPosition, 1.0);
}
