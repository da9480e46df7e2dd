centroid in vec3 vPlace;
out vec4 oColour;

// Covered, and how high up.
void main()
{
    oColour = vec4(1.0, vPlace.y, 0.0, 1.0);
}
