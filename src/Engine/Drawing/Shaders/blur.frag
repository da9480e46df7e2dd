in vec2 vUv;
uniform sampler2D uPicture;
#ifdef BRIGHT
uniform vec2 uPixel;
#else
uniform vec2 uStep;    // between the samples
#endif
out vec4 oColour;

void main()
{
    vec3 sum = vec3(0.0);
#ifdef BRIGHT // shrinks the scene to its bright spots
    for (int i = 0; i < 4; i++)
    {
        vec4 spot = texture(uPicture, vUv + uPixel * vec2(i % 2 * 2 - 1, i / 2 * 2 - 1));
        sum += spot.rgb * spot.rgb * spot.a * 0.25;
    }
    oColour = vec4(sqrt(sum), 1.0);
#else
    float total = 0.0;
    for (int i = -4; i <= 4; i++)
    {
        float share = exp(-float(i * i) * 0.14);
        sum += texture(uPicture, vUv + uStep * float(i)).rgb * share;
        total += share;
    }
    oColour = vec4(sum / total, 1.0);
#endif
}
