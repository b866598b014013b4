/*
 * Draws the canvas's flat quads on the graphics card: a common text places and clips a quad, and
 * three pairs of vertex and fragment texts paint boxes, pictures and letters. Each pair is
 * compiled behind the common text, whose first half is taken when `VERTEX` is defined and whose
 * second half otherwise. A vertex `main` calls `setFrame` to fill the clipping values, and the
 * fragment `main` multiplies its result by `inside`. Inputs 0 to 4 belong to the common text, so a
 * pair's own begin at 5. Tints are multiplied by their alpha before they are blended.
 */
#pragma once

/// The programs of the canvas's painter. The box is the one quad of which panels, buttons, cells, bars and
/// badges are made.
namespace rovane::shaders {

// Where a quad lies. `p` runs from its middle, in the widget's own units, y up.
inline constexpr const char* QuadText = R"(
#ifdef VERTEX
uniform vec2 screen;
layout(location = 0) in vec2 corner;
layout(location = 1) in vec4 axes;
layout(location = 2) in vec4 middleHalf;
layout(location = 3) in vec4 clip;
layout(location = 4) in float softness;
out vec2 p;
flat out vec4 clipped;
flat out float soft;
void setFrame() {
    p = corner * middleHalf.zw;
    vec2 at = middleHalf.xy + axes.xy * p.x + axes.zw * p.y;
    gl_Position = vec4(at / screen * 2. - 1., 0, 1);
    clipped = clip;
    soft = 1. / max(softness, 1.);
}
#else
in vec2 p;
flat in vec4 clipped;
flat in float soft;
// A pixel at the border shows by the share that lies inside.
float inside() {
    vec4 d = clamp(vec4(gl_FragCoord.xy - clipped.xy, clipped.zw - gl_FragCoord.xy) * soft + .5, 0., 1.);
    return d.x * d.y * d.z * d.w;
}
#endif
)";

// With the quad's three it hands on 15 values, all that OpenGL ES 3.0 promises: one more has to share a
// vector.
inline constexpr const char* BoxVertex = R"(
layout(location = 5) in vec4 sizes;    // width, height, radius, edge
layout(location = 6) in vec4 depths;   // lip, sink, shadow's height and blur
layout(location = 7) in vec4 lines;    // ring's width and inset, stripes, diamond
layout(location = 8) in float pixel;
layout(location = 9) in uvec4 colorsA;
layout(location = 10) in uvec4 colorsB;
flat out vec4 s, d, l;
flat out float px;
flat out vec4 top, bottom, edge, lip, shine, shadow, ring, stripe;
vec4 rgba(uint c) { return vec4(c & 255u, c >> 8 & 255u, c >> 16 & 255u, c >> 24) / 255.; }
void main() {
    setFrame();
    s = sizes; d = depths; l = lines; px = pixel;
    top = rgba(colorsA.x); bottom = rgba(colorsA.y);
    edge = rgba(colorsA.z); lip = rgba(colorsA.w);
    shine = rgba(colorsB.x); shadow = rgba(colorsB.y);
    ring = rgba(colorsB.z); stripe = rgba(colorsB.w);
})";

// `box` gives the distance to a rounded border, negative inside, and `lay` blends a colour over
// what is there, half covered at distance 0. So the order of calls is the order of layers, from
// shadow to ring. With a lip of 6 and a sink of 2 the top comes down by 2, the bottom stays, and 4
// of the lip show. Stripes are as wide as their gaps: a width of 8 repeats after 16 across the
// slant. A ring with inset 2 and width 3 covers from 2 to 5 units inside the border.
inline constexpr const char* BoxFragment = R"(
flat in vec4 s, d, l;
flat in float px;
flat in vec4 top, bottom, edge, lip, shine, shadow, ring, stripe;
out vec4 o;
float box(vec2 q, vec2 h, float r) {
    if (l.w > 0.) q = vec2(q.x + q.y, q.y - q.x) * .70711;
    q = abs(q) - h + r;
    return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - r;
}
void lay(vec4 c, float distance, float soft) {
    float a = c.a * clamp(.5 - distance / soft, 0., 1.);
    o = vec4(c.rgb * a, a) + o * (1. - a);
}
void main() {
    vec2 half_ = s.xy * .5, inner = half_ - s.w;
    float r = max(s.z - s.w, 0.), height = max(d.x - d.y, 0.);
    vec2 at = vec2(p.x, -p.y);  // y down from here
    o = vec4(0);
    if (shadow.a > 0.) {
        float a = clamp(.5 - box(at - vec2(0, d.z), half_, s.z) / max(d.w, px), 0., 1.);
        a *= a * (3. - 2. * a) * shadow.a;
        o = vec4(shadow.rgb * a, a);
    }
    // The whole box goes down with a pressed face; the edge stays around what is left of it.
    vec2 sunk = at - vec2(0, d.y * .5), less = vec2(0, d.y * .5);
    if (s.w > 0.) lay(edge, box(sunk, half_ - less, s.z), px);
    if (d.x > 0.) lay(lip, box(sunk, inner - less, r), px);
    vec2 f = inner - less - vec2(0, height * .5), q = sunk + vec2(0, height * .5);
    float face = box(q, f, r);
    vec4 c = mix(top, bottom, clamp(q.y / f.y * .5 + .5, 0., 1.));
    if (stripe.a > 0.) {
        float band = abs(fract((at.x + at.y) * .70711 / l.z * .5) - .5) * 2. * l.z - l.z * .5;
        c = mix(c, stripe, clamp(band / px + .5, 0., 1.) * stripe.a);
    }
    lay(c, face, px);
    if (shine.a > 0.) lay(shine, max(face, -box(q - vec2(0, 3), f, r)), px);
    if (ring.a > 0.) {
        float line = box(at, half_ - l.y, max(s.z - l.y, 0.));
        lay(ring, max(line, -line - l.x), px);
    }
    o *= inside();
})";

inline constexpr const char* PictureVertex = R"(
layout(location = 5) in vec4 uvArea;
layout(location = 6) in vec4 tint;
layout(location = 7) in vec4 fillTiles;  // direction, share, tiles
layout(location = 8) in vec3 greyShift;
out vec2 share, tile;
flat out vec4 area, color, fill;
flat out float isGrey;
void main() {
    setFrame();
    share = corner + .5;
    area = uvArea;
    color = vec4(tint.rgb * tint.a, tint.a);
    fill = fillTiles;
    isGrey = greyShift.x;
    tile = share * fill.zw + greyShift.yz;
})";
// Wrapping is done by hand because `area` may be just a part of the texture, which the sampler
// could not repeat by itself. A single unshifted tile skips `fract`, which would turn its far end
// from 1 into 0. Direction 1 fills from the left, 2 from the bottom, and 3 clockwise from the top.
// A share of .25 in direction 1 keeps the left quarter, and -.25 the right one.
inline constexpr const char* PictureFragment = R"(
uniform sampler2D image;
in vec2 share, tile;
flat in vec4 area, color, fill;
flat in float isGrey;
out vec4 o;
void main() {
    // Its own slopes: where one tile ends and the next begins, the jump would look like a far-away picture.
    vec2 at = fill.z > 1. || fill.w > 1. || tile.x > 1. || tile.y > 1. ? fract(tile) : tile;
    vec4 c = textureGrad(image, area.xy + area.zw * at, dFdx(tile) * area.zw, dFdy(tile) * area.zw);
    c *= color;
    if (isGrey > 0.) c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(.3, .55, .15))), .9) * .8;
    if (fill.x > 0.) {
        float at = fill.x < 1.5 ? share.x : fill.x < 2.5 ? share.y : fract(atan(share.x - .5, share.y - .5) / 6.28319 + 1.);
        if (fill.y < 0. ? 1. - at > -fill.y : at > fill.y) discard;
    }
    o = c * inside();
})";

// The place in the texture is blended across the quad, so a letter may be stretched or turned with
// its axes.
inline constexpr const char* LetterVertex = R"(
layout(location = 5) in vec4 uvArea;
layout(location = 6) in vec4 tint;
out vec2 uv;
flat out vec4 color;
void main() {
    setFrame();
    uv = uvArea.xy + uvArea.zw * (corner + .5);
    color = vec4(tint.rgb * tint.a, tint.a);
})";
inline constexpr const char* LetterFragment = R"(
uniform sampler2D image;
in vec2 uv;
flat in vec4 color;
out vec4 o;
void main() { o = color * texture(image, uv).r * inside(); })";

}  // namespace rovane::shaders
