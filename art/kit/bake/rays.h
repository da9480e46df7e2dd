// Vectors, and a tree of boxes in which rays find triangles.
#include <math.h>
#include <stdint.h>
#include <stdlib.h>

typedef struct { float x, y, z; } V;

static inline V v(float x, float y, float z) { return (V){x, y, z}; }
static inline V add(V a, V b) { return v(a.x + b.x, a.y + b.y, a.z + b.z); }
static inline V sub(V a, V b) { return v(a.x - b.x, a.y - b.y, a.z - b.z); }
static inline V mul(V a, float s) { return v(a.x * s, a.y * s, a.z * s); }
static inline float dot(V a, V b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
static inline V cross(V a, V b) { return v(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x); }
static inline float length(V a) { return sqrtf(dot(a, a)); }
static inline V unit(V a) { float l = length(a); return l > 1e-12f ? mul(a, 1 / l) : v(0, 0, 1); }
static inline V lower(V a, V b) { return v(fminf(a.x, b.x), fminf(a.y, b.y), fminf(a.z, b.z)); }
static inline V upper(V a, V b) { return v(fmaxf(a.x, b.x), fmaxf(a.y, b.y), fmaxf(a.z, b.z)); }
static inline float axis(V a, int i) { return i == 0 ? a.x : i == 1 ? a.y : a.z; }

typedef struct { V low, high; } Box;

static const Box NOTHING = {{1e9f, 1e9f, 1e9f}, {-1e9f, -1e9f, -1e9f}};

static inline Box around(Box box, V point) { return (Box){lower(box.low, point), upper(box.high, point)}; }
static inline Box both(Box a, Box b) { return (Box){lower(a.low, b.low), upper(a.high, b.high)}; }
static float surface(Box box) { V d = sub(box.high, box.low); return d.x * d.y + d.y * d.z + d.z * d.x; }

// A triangle of the place. `uv` is in texels, `piece` −1 shows itself, and through what isn't solid light passes.
typedef struct { V p[3], n[3]; float uv[3][2], albedo[3]; int32_t piece, solid; } Triangle;

typedef struct { Box box; int first, count; } Node;            // count 0: `first` is the left child, the right one follows it
typedef struct { V corner, a, b; int triangle; } Hull;         // what a ray needs of a triangle

static const Triangle *triangles;
static Node *nodes;
static Hull *hulls;
static int nodeCount;

static Box bounds(const Triangle *t) { return around(around(around(NOTHING, t->p[0]), t->p[1]), t->p[2]); }

// Splits where both halves together are the smallest; small groups stay as they are.
static void split(int at, int first, int count, const V *middles, int *order)
{
    enum { BINS = 16 };
    Box box = NOTHING, spread = NOTHING;
    for (int i = first; i < first + count; i++) {
        box = both(box, bounds(&triangles[order[i]]));
        spread = around(spread, middles[order[i]]);
    }
    nodes[at] = (Node){box, first, count};
    if (count <= 3) return;

    float best = 1e30f, border = 0;
    int way = -1;
    for (int a = 0; a < 3; a++) {
        float from = axis(spread.low, a), reach = axis(spread.high, a) - from;
        if (reach < 1e-6f) continue;
        Box boxes[BINS];
        int counts[BINS] = {0};
        for (int b = 0; b < BINS; b++) boxes[b] = NOTHING;
        for (int i = first; i < first + count; i++) {
            int b = (int)((axis(middles[order[i]], a) - from) / reach * (BINS - 0.001f));
            boxes[b] = both(boxes[b], bounds(&triangles[order[i]]));
            counts[b]++;
        }
        float above[BINS];
        Box right = NOTHING, left = NOTHING;
        int rights = 0, lefts = 0;
        for (int b = BINS - 1; b > 0; b--) {
            right = both(right, boxes[b]);
            rights += counts[b];
            above[b] = rights ? surface(right) * rights : 0;
        }
        for (int b = 0; b < BINS - 1; b++) {
            left = both(left, boxes[b]);
            lefts += counts[b];
            float cost = (lefts ? surface(left) * lefts : 0) + above[b + 1];
            if (!lefts || lefts == count || cost >= best) continue;
            best = cost;
            way = a;
            border = from + reach * (b + 1) / (BINS - 0.001f);
        }
    }
    if (way < 0 || (best >= surface(box) * count && count <= 8)) return;

    int i = first, j = first + count - 1;
    while (i <= j) {
        if (axis(middles[order[i]], way) < border) { i++; continue; }
        int other = order[i];
        order[i] = order[j];
        order[j--] = other;
    }
    int half = i - first;
    if (half == 0 || half == count) half = count / 2;
    int left = nodeCount;
    nodeCount += 2;
    nodes[at].first = left;
    nodes[at].count = 0;
    split(left, first, half, middles, order);
    split(left + 1, first + half, count - half, middles, order);
}

static void grow(const Triangle *all, int total)
{
    int *order = malloc(sizeof(int) * (total + 1)), count = 0;
    V *middles = malloc(sizeof(V) * (total + 1));
    triangles = all;
    for (int i = 0; i < total; i++) {
        middles[i] = mul(add(add(all[i].p[0], all[i].p[1]), all[i].p[2]), 1 / 3.0f);
        if (all[i].solid) order[count++] = i;
    }
    nodes = malloc(sizeof(Node) * (count * 2 + 2));
    nodeCount = 1;
    split(0, 0, count, middles, order);
    hulls = malloc(sizeof(Hull) * (count + 1));
    for (int i = 0; i < count; i++) {
        const V *p = all[order[i]].p;
        hulls[i] = (Hull){p[0], sub(p[1], p[0]), sub(p[2], p[0]), order[i]};
    }
    free(order);
    free(middles);
}

static void fell(void)
{
    free(nodes);
    free(hulls);
}

static inline float entry(const Node *node, V from, V inverse, float far)
{
    V a = sub(node->box.low, from), b = sub(node->box.high, from);
    a = v(a.x * inverse.x, a.y * inverse.y, a.z * inverse.z);
    b = v(b.x * inverse.x, b.y * inverse.y, b.z * inverse.z);
    V in = lower(a, b), out = upper(a, b);
    float near = fmaxf(fmaxf(in.x, in.y), fmaxf(in.z, 0));
    return near <= fminf(fminf(out.x, out.y), fminf(out.z, far)) ? near : 1e30f;
}

typedef struct { const Hull *hull; float u, v; } Hit;

// The nearest hull between `near` and `far` times the way, or the first one found when only a shadow is asked for.
static Hit trace(V from, V way, float near, float far, int any)
{
    enum { DEEPEST = 64 };
    V inverse = v(1 / (fabsf(way.x) > 1e-9f ? way.x : 1e-9f), 1 / (fabsf(way.y) > 1e-9f ? way.y : 1e-9f),
        1 / (fabsf(way.z) > 1e-9f ? way.z : 1e-9f));
    int waiting[DEEPEST], count = 0, at = 0;
    Hit hit = {0};
    if (entry(&nodes[0], from, inverse, far) > 1e29f) return hit;
    for (;;) {
        const Node *node = &nodes[at];
        for (int i = node->first; i < node->first + node->count; i++) {
            const Hull *h = &hulls[i];
            V p = cross(way, h->b);
            float area = dot(h->a, p);
            if (fabsf(area) < 1e-12f) continue;
            V s = sub(from, h->corner), q = cross(s, h->a);
            float u = dot(s, p) / area, w = dot(way, q) / area, t = dot(h->b, q) / area;
            if (u < 0 || w < 0 || u + w > 1 || t <= near || t >= far) continue;
            far = t;
            hit = (Hit){h, u, w};
            if (any) return hit;
        }
        if (!node->count) {
            int a = node->first, b = a + 1;
            float ta = entry(&nodes[a], from, inverse, far), tb = entry(&nodes[b], from, inverse, far);
            int nearer = ta <= tb ? a : b;
            if (fminf(ta, tb) < 1e29f) {
                if (fmaxf(ta, tb) < 1e29f) waiting[count++] = a + b - nearer;
                at = nearer;
                continue;
            }
        }
        if (!count) return hit;
        at = waiting[--count];
    }
}
