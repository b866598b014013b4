/*
 * Holds GLSL source that turns gathered solids, ground, marks, triangles and discs into pixels.
 * WorldText, PartText and GroundText are preludes: the other strings call functions they don't
 * define themselves, so a prelude must stand before its users, and WorldText before GroundText.
 * The macro VERTEX picks a prelude's vertex or fragment half; FLAT, BALL and GAPS pick variants of
 * a solid. The shadow pass fills the depth map that `lit` reads, so it has to run before whatever
 * is lit. Light is summed in linear values, and `finish` then adds fog, darkens the corners and
 * converts for the screen.
 */
#pragma once

/// The programs of the world's painter. All share one block of numbers, `World`, and its light.
namespace rovane::shaders {

// What every shader of the world knows: the picture's matrices and its light.
inline constexpr const char* WorldText = R"(
layout(std140) uniform World {
    mat4 toClip, toShadow;
    vec4 toSun;      // w: taps of the shadow map, 0 without shadows
    vec4 sun, sky, bounce, fog;
    vec4 fogPlace;   // middle, from, to
    vec4 ink;        // w: its width, in metres at a distance of 1
    vec4 eye;        // w: height of the ground
    vec4 right, up;  // of the camera; w: seconds, how much darker the picture's corners are
    vec4 ground[3];
    vec4 lampPlace[16];  // w: 1 / range²
    vec4 lampColor[16];
    vec4 weather;        // number of lamps, wetness, where the ground's pattern begins
    vec4 frame;          // 2 / the picture's size, and how the light grows across it
};
uniform sampler2DShadow shadows;

float lit(vec3 at) {
    if (toSun.w == 0.) return 1.;
    vec3 place = (toShadow * vec4(at, 1)).xyz;
    // Four soft taps look as smooth as nine hard ones, and cost less without graphics hardware.
    const vec2 t = vec2(.8, -.8) / 2048.;
    vec3 p = place - vec3(0, 0, .0012);
    if (toSun.w < 2.) return texture(shadows, p);
    return .25 * (texture(shadows, p + vec3(t.xx, 0)) + texture(shadows, p + vec3(t.xy, 0)) +
                  texture(shadows, p + vec3(t.yx, 0)) + texture(shadows, p + vec3(t.yy, 0)));
}
vec3 lampsAt(vec3 at) {
    vec3 sum = vec3(0);
    for (int i = 0; i < int(weather.x); ++i) {
        vec3 way = lampPlace[i].xyz - at;
        float near = max(1. - dot(way, way) * lampPlace[i].w, 0.);
        sum += lampColor[i].rgb * near * near;
    }
    return sum;
}
vec3 paintOf(vec3 c) { return pow(c, vec3(2.2)); }
#ifdef VERTEX
// Solids end at the ground and have the near half of all depths. Smoke and light may go on below it.
vec4 endless(vec4 p) { return vec4(p.xy, (p.z - p.w) * .5, p.w); }
#else
// The side towards the sun is brighter, and the corners lie in a cool shade: the eye goes to the middle.
vec3 finish(vec3 c, vec3 at) {
    c = mix(c, fog.rgb, smoothstep(fogPlace.z, fogPlace.w, distance(at.xz, fogPlace.xy)));
    vec2 q = gl_FragCoord.xy * frame.xy - 1.;
    c *= 1. + .13 * up.w + dot(q, frame.zw);
    c *= 1. - up.w * smoothstep(.25, 1.9, dot(q, q)) * vec3(1., .92, .7);
    return pow(c / (1. + .28 * c) * 1.12, vec3(1. / 2.2));
}
#endif
)";

// The same solid in all passes: a unit shape, sized, tapered and leant, then placed.
inline constexpr const char* PartText = R"(
#ifdef VERTEX
layout(location = 0) in vec3 p;
layout(location = 1) in vec3 n;
layout(location = 2) in vec4 row0;
layout(location = 3) in vec4 row1;
layout(location = 4) in vec4 row2;
layout(location = 5) in vec4 sizeGlow;
layout(location = 6) in vec4 topLean;
layout(location = 7) in vec4 color;
layout(location = 8) in float outline;  // its strength

vec3 bend(float push) {
    vec3 size = sizeGlow.xyz, l = p * size;
    float h = p.y + .5;
#ifdef BALL
    float r = size.x * .5;
    if (size.y > size.x) l = n * r + vec3(0, sign(p.y) * (size.y * .5 - r), 0);
    return l + n * push;
#else
    l.xz = l.xz * mix(vec2(1), topLean.xy, h) + topLean.zw * h;
    return l + vec3(p.x, sign(p.y) * .5, p.z) * 2. * push;
#endif
}
vec3 put(vec3 l) { return vec3(dot(row0, vec4(l, 1)), dot(row1, vec4(l, 1)), dot(row2, vec4(l, 1))); }
vec3 turnBack(vec3 v) { return row0.xyz * v.x + row1.xyz * v.y + row2.xyz * v.z; }
#else
// What is see-through leaves out pixels: no sorting, and the outline goes along. All else does without, since
// phones then need not paint what will be covered.
void leaveGaps(float opacity) {
#ifdef GAPS
    vec2 p = floor(gl_FragCoord.xy);
    if (opacity < 1. && opacity <= fract(p.x * .5 + p.y * p.y * .75)) discard;
#endif
}
#endif
)";

// Sun and up are turned into the part's space once per solid, so the fragment side need not turn a
// normal for each pixel. `turnBack` multiplies by the transposed rows, which undoes them only
// while they are a pure rotation: scale belongs in `size`, which must not be 0 here. A squashed
// ball needs n / size, but one taller than wide is a capsule and keeps n. A cylinder 2 wide and 4
// high with top 0.5 narrows by 0.5 over its height, so its side normals rise by 0.125.
inline constexpr const char* PartVertex = R"(
out vec3 world;
out vec3 inner;        // boxes: place in the unit cube; else the normal
flat out vec3 sunHere, upHere, size, paint;
flat out float glow, opacity;
void main() {
    vec3 l = bend(0.);
    world = put(l);
    gl_Position = toClip * vec4(world, 1);
    sunHere = normalize(turnBack(toSun.xyz));
    upHere = normalize(turnBack(vec3(0, 1, 0)));
    size = sizeGlow.xyz;
    glow = sizeGlow.w;
    paint = paintOf(color.rgb);
    opacity = color.a;
#ifdef FLAT
    inner = p;
#elif defined(BALL)
    inner = size.y > size.x ? n : n / size;
#else
    float slope = (1. - topLean.x) * size.x * .5 / size.y;
    inner = n.y == 0. ? vec3(n.x, slope, n.z) : n;
#endif
})";

// N is derived from neighbouring pixels' positions, before `leaveGaps`, because derivatives may be
// undefined after a discard. In the FLAT variant k skips the axis the face lies on and fades out
// 0.05 from an edge: at 0.025 it is 0.3, at the edge 0.6. N is in world space and k in the part's,
// so each is multiplied with the sun of its own space; `share` brings the sum back to unit length.
// Alpha stays 1, as opacity has already been spent on dropped pixels.
inline constexpr const char* PartFragment = R"(
in vec3 world;
in vec3 inner;
flat in vec3 sunHere, upHere, size, paint;
flat in float glow, opacity;
out vec4 o;
void main() {
    vec3 N = normalize(cross(dFdy(world), dFdx(world)));
    leaveGaps(opacity);
#ifdef FLAT
    // Near an edge the face leans outwards, which looks rounded.
    vec3 a = abs(inner);
    vec3 k = step(a, vec3(.4995)) * (1. - smoothstep(0., .05, (.5 - a) * size)) * sign(inner) * .6;
    float share = inversesqrt(1. + dot(k, k));
    float facing = (dot(N, toSun.xyz) + dot(k, sunHere)) * share, upward = (N.y + dot(k, upHere)) * share;
#else
    vec3 s = normalize(inner);
    float facing = dot(s, sunHere), upward = dot(s, upHere);
#endif
    // Lamps colour the ground more than what stands on it: a green head must not turn into a yellow hat.
    vec3 lamps = lampsAt(world);
    lamps = mix(vec3(dot(lamps, vec3(.33))), lamps, .35);
    lamps /= 1. + .7 * lamps.g;
    vec3 light = sun.rgb * max(facing, 0.) * lit(world + N * .09) + mix(bounce.rgb, sky.rgb, upward * .5 + .5) +
                 lamps * (.6 + .4 * upward);
    vec3 c = mix(paint * light * mix(.62, 1., smoothstep(0., .9, world.y - eye.w)), paint * 2.2, glow);
    o = vec4(finish(c, world), 1);
})";

// The outline is the same solid pushed outwards. Multiplying by plain.w, which grows with distance
// in perspective, keeps its width constant on the screen: with ink.w 0.002 it is 0.02 at distance
// 10 and 0.04 at 20. The push can carry a corner past the far plane, where it would be clipped, so
// its depth is held at that plane if the unpushed corner lay before it.
inline constexpr const char* InkVertex = R"(
out vec3 at;
flat out float opacity;
void main() {
    vec3 world = put(bend(0.));
    at = world;
    opacity = color.a;
    vec4 plain = toClip * vec4(world, 1), edge = toClip * vec4(put(bend(outline * ink.w * plain.w)), 1);
    if (plain.z < plain.w) edge.z = min(edge.z, edge.w);  // the lower border of what stands on the ground
    gl_Position = edge;
})";
inline constexpr const char* InkFragment = R"(
in vec3 at;
flat in float opacity;
out vec4 o;
void main() {
    leaveGaps(opacity);
    o = vec4(finish(paintOf(ink.rgb), at), 1);  // fades in the fog, too
})";

// `toShadow` yields texture coordinates from 0 to 1, as `lit` needs them, so they are stretched
// here to the -1 to 1 of clip space: 0.5 becomes 0. Only w is left alone, and it must come out as
// 1, since `lit` does not divide by it. Change the matrix's range and both places have to follow.
inline constexpr const char* ShadowVertex = R"(
void main() {
    gl_Position = toShadow * vec4(put(bend(0.)), 1) * vec4(2, 2, 2, 1) - vec4(1, 1, 1, 0);
})";
// Depth is written without any code. As `leaveGaps` is not called, a see-through solid in this
// pass throws a full shadow.
inline constexpr const char* ShadowFragment = "void main() {}";

// The plane itself and the marks on it share one light.
inline constexpr const char* GroundText = R"(
uniform sampler2D noise;
#ifndef VERTEX
vec4 shine(vec3 paint, vec3 at, float glow) {
    vec3 light = sun.rgb * toSun.y * lit(at) + sky.rgb + lampsAt(at);
    vec3 c = paint * light;
    if (weather.y > 0.) {  // puddles show the sky
        float low = texture(noise, at.xz / 71.).g * .8 + texture(noise, at.zx / 19.).a * .2;
        c *= 1. - .2 * weather.y * smoothstep(.6, .66, low);  // damp around them
        c = mix(c, sky.rgb * .55 + c * .3, smoothstep(.68, .69, low) * weather.y * .85);
    }
    return vec4(finish(mix(c, paint * 1.25, glow), at), 1);
}
// Paint on the ground is worn: patches and fine grain.
vec3 worn(vec3 paint, vec3 at) {
    vec4 n = texture(noise, at.zx / 13.);
    return paint * (.93 + .09 * smoothstep(.5, .53, n.r * .6 + n.a * .4) - .07 * smoothstep(.64, .66, n.b) +
                    .06 * n.a);
}
#endif
)";

// `area` holds the middle in x and z, then the scale, then the height; p.y is ignored. With area
// (10, -4, 60, 0) the corner at 0.5, 0.5 lands at x 40, z 26.
inline constexpr const char* GroundVertex = R"(
layout(location = 0) in vec3 p;
uniform vec4 area;
out vec3 world;
void main() {
    world = vec3(p.x * area.z + area.x, area.w, p.z * area.z + area.y);
    gl_Position = toClip * vec4(world, 1);
})";
inline constexpr const char* GroundFragment = R"(
in vec3 world;
out vec4 o;
void main() {
    vec2 at = world.xz + weather.zw;
    vec4 a = texture(noise, at / 61.), b = texture(noise, (at * mat2(.8, .6, -.6, .8)) / 23.);
    float pale = smoothstep(.5, .515, a.r * .75 + b.g * .25);
    float green = smoothstep(.56, .6, a.b * .8 + b.r * .2);
    vec3 paint = mix(ground[1].rgb, ground[0].rgb, pale);
    // A patch throws a soft darker rim, as if it lay a finger higher.
    float rim = smoothstep(.42, .5, a.r * .75 + b.g * .25) * (1. - pale);
    paint *= 1. - .13 * rim;
    paint = mix(paint, ground[2].rgb, green * .85);
    paint *= .96 + .07 * smoothstep(.5, .53, b.a) + .05 * smoothstep(.66, .68, b.a) - .05 * smoothstep(.62, .64, b.b);
    o = shine(paint, world, 0.);
})";

// q is the place in metres along the mark's own axes, which holds only if cosine and sine have
// unit length. The quad is larger than the mark, so that soft or crumbling borders are not cut
// off: half size 2 by 1 with softness 0.3 reaches 2.4 by 1.4. border.w is the roughness.
inline constexpr const char* MarkVertex = R"(
layout(location = 0) in vec3 p;
layout(location = 1) in vec4 place;    // middle, half size
layout(location = 2) in vec4 turn;     // cosine, sine, radius, ring
layout(location = 3) in vec4 border;   // ink width, softness, glow
layout(location = 4) in vec4 fill;
layout(location = 5) in vec4 edge;
uniform float height;
out vec3 world;
out vec2 q;
flat out vec4 shape, band, color, edgeColor;
void main() {
    q = p.xz * 2. * (place.zw + border.y + border.w + .1);
    world = vec3(place.x + q.x * turn.x - q.y * turn.y, height, place.y + q.x * turn.y + q.y * turn.x);
    gl_Position = toClip * vec4(world, 1);
    shape = vec4(place.zw, turn.zw);
    band = border;
    color = vec4(paintOf(fill.rgb), fill.a);
    edgeColor = vec4(paintOf(edge.rgb), edge.a);
})";
inline constexpr const char* MarkFragment = R"(
in vec3 world;
in vec2 q;
flat in vec4 shape, band, color, edgeColor;
out vec4 o;
float box(vec2 q, vec2 h, float r) { q = abs(q) - h + r; return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - r; }
void main() {
    float d = box(q, shape.xy, shape.z), px = fwidth(q.x) + fwidth(q.y);
    if (band.w > 0.) d += band.w * (texture(noise, world.xz / 13.).a + texture(noise, world.zx / 4.).g * .5 - .6);
    if (shape.w > 0.) d = abs(d + shape.w * .5) - shape.w * .5;
    float soft = max(px * .7, band.y), inside = clamp(.5 - d / soft, 0., 1.);
    vec4 c = mix(edgeColor, color, band.x > 0. ? clamp(.5 - (d + band.x) / soft, 0., 1.) : 1.);
    float a = c.a * inside;
    if (a <= 0.) discard;
    if (band.z < 0.) {  // water: two patterns drift through each other, and foam licks the shore
        vec2 at = world.xz;
        float one = texture(noise, at / 37. + vec2(.006, .010) * right.w).g,
              two = texture(noise, at.yx / 29. - vec2(.009, .005) * right.w).a;
        vec3 paint = c.rgb * (.78 + .34 * one);
        paint += c.rgb * .5 * smoothstep(.035, .0, abs(one - two));
        paint = mix(paint, c.rgb * 1.6 + .05, smoothstep(-5., 0., d) * .55);
        float lick = abs(d + 1. + .45 * sin(right.w * .9 + one * 9.));
        paint = mix(paint, vec3(.75, .82, .8), smoothstep(.3, .18, lick) * .8);
        vec3 light = sun.rgb * toSun.y * (.45 + .55 * lit(world)) + sky.rgb + lampsAt(world);
        o = vec4(finish(paint * light, world) * a, a);
        return;
    }
    o = vec4(shine(band.z > 0. ? c.rgb : worn(c.rgb, world), world, band.z).rgb * a, a);
})";

// Corners arrive in world space already. `endless` moves the far plane's depth to the middle of
// the range, so triangles are clipped only at three times that clip depth.
inline constexpr const char* MeshVertexText = R"(
layout(location = 0) in vec3 p;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
out vec3 world;
out vec2 uv;
out vec4 tint;
void main() {
    world = p;
    gl_Position = endless(toClip * vec4(p, 1));
    uv = texel;
    tint = color;
})";
// Without an image uv.x serves as coverage: tint alpha 0.8 at uv.x 0.5 gives 0.4. Colour is
// multiplied by alpha in both cases, so the lit path divides it out before `paintOf`, which is not
// linear, and multiplies it in again afterwards. The discard before it also prevents a division by
// 0. Unlit triangles skip `finish` and so get no fog.
inline constexpr const char* MeshFragmentText = R"(
uniform sampler2D image;
uniform float hasImage, isLit;
in vec3 world;
in vec2 uv;
in vec4 tint;
out vec4 o;
void main() {
    vec4 c = hasImage > 0. ? texture(image, uv) * vec4(tint.rgb * tint.a, tint.a)
                           : vec4(tint.rgb, 1) * tint.a * clamp(uv.x, 0., 1.);
    if (c.a <= 0.) discard;
    o = isLit > 0. ? shine(worn(paintOf(c.rgb / c.a), world), world, 0.) * c.a : c;
})";

// Only the corners are turned, not q, so a ball's shading and a star's spokes turn with the disc.
// A flat disc lies 0.05 above its place, which keeps it from fighting for depth with ground at
// that height.
inline constexpr const char* PuffVertex = R"(
layout(location = 0) in vec3 p;
layout(location = 1) in vec4 place;  // and radius
layout(location = 2) in vec3 turnShape;  // and whether it is flat
layout(location = 3) in vec4 color;
out vec2 q;
out float farAway;
flat out vec4 tint;
flat out float shape;
void main() {
    q = p.xz * 2.;
    shape = turnShape.y;
    float c = cos(turnShape.x), s = sin(turnShape.x);
    vec2 t = vec2(q.x * c - q.y * s, q.x * s + q.y * c) * place.w;
    vec3 world = place.xyz + (turnShape.z > 0. ? vec3(t.x, .05, t.y) : right.xyz * t.x + up.xyz * t.y);
    gl_Position = endless(toClip * vec4(world, 1));
    farAway = smoothstep(fogPlace.z, fogPlace.w, distance(world.xz, fogPlace.xy));
    tint = color;
})";
// Shapes are compared halfway between whole numbers, in the order of `Puff::Shape`. A soft disc
// has 0.5625 of its strength at half its radius; the cosine of 2.5 times the angle makes five
// spokes without a seam. Distance fades a disc to nothing instead of into the fog's colour. For a
// light alpha is 0, so that blending with premultiplied colour adds it without dimming what lies
// behind.
inline constexpr const char* PuffFragment = R"(
uniform float isLight;
in vec2 q;
in float farAway;
flat in vec4 tint;
flat in float shape;
out vec4 o;
void main() {
    float r = length(q), a;
    vec3 c = tint.rgb;
    if (shape < .5) {
        a = max(1. - r * r, 0.);
        a *= a;
    } else if (shape < 1.5) {
        float px = fwidth(r);
        a = clamp((1. - r) / px + .5, 0., 1.);
        c = mix(c, c * .72, smoothstep(-.1, .25, r - .62 - q.y * .35));
        c = mix(c, paintOf(ink.rgb), clamp((r - .86) / px, 0., 1.) * .8);
    } else if (shape < 2.5) {
        float spoke = .45 + .55 * pow(abs(cos(atan(q.y, q.x) * 2.5)), 3.);
        a = 1. - smoothstep(spoke * .6, spoke, r);
    } else {
        a = smoothstep(.72, .82, r) * (1. - smoothstep(.9, 1., r));
    }
    a *= tint.a * (1. - farAway);
    if (a <= 0.) discard;
    o = vec4(c * a, isLight > 0. ? 0. : a);
})";

}  // namespace rovane::shaders
