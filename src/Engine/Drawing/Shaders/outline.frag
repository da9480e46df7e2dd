in vec2 vUv;
uniform sampler2D uPicture; // the shapes, in the colour of their line
uniform vec2 uStep;         // the line's width
uniform vec4 uTint;
out vec4 oColour;

const int Around = 12;
const float Lit = 0.13, Plain = 0.9; // what has a plain line round it shines itself

// The more of what lies around a place is inside, the nearer it is: so slanted edges get no steps.
void main()
{
    vec4 here = texture(uPicture, vUv);
    if (here.a > 0.5 / 255.0)
    {
        oColour = vec4(here.rgb * uTint.rgb * (Lit * step(Plain, here.a)), 0.0); // added to the thing
        return;
    }
    if (here.r > 0.0) discard; // or whatever stands on a table would seem to be meant with it
    vec4 most = vec4(0.0);
    float inside = 0.0;
    for (int i = 0; i < Around; i++)
    {
        float turn = 6.2832 * float(i) / float(Around);
        vec4 there = texture(uPicture, vUv + uStep * vec2(cos(turn), sin(turn)));
        if (there.a > most.a) most = there;
        inside += step(0.5 / 255.0, there.a);
    }
    float cover = most.a * smoothstep(0.0, 0.22, inside / float(Around));
    oColour = vec4(most.rgb * uTint.rgb * cover, cover);
}
