// The shaders of the world. Light is linear; "gamma 2" (square on the way in, root on the way out) stands in for sRGB.
// What is constant over a face is computed per corner: a model's fragment costs one look at the shadows and little
// else.
#pragma once

namespace ember::shaders {

inline constexpr const char* Common = R"(
uniform vec4 uTime;    // seconds, night 0 to 1, distance of the camera
uniform float uMapSize, uWater;
uniform vec3 uEye, uSunFrom, uSun, uSky, uGround, uFog, uFire, uLamp;
uniform vec4 uBeacon;  // place, how fast its light fades
uniform vec4 uClear[2], uDark, uSnow;
uniform vec3 uThawed;
uniform float uDarkSize;
uniform mat4 uThrough, uShadowFrom;
vec3 cloud() { return uFog * .62 + uSun * .31 + uSky * .34; } // between the balls of cloud nothing else shows
)";

inline constexpr const char* Light = R"(
uniform sampler2D uMap, uDarkness;
// How much of the place has been seen: inside one of the circles, with a ragged edge.
float explored(vec2 p, float ragged) {
  float inside = max(uClear[0].z - length(p - uClear[0].xy), uClear[1].z - length(p - uClear[1].xy));
  return smoothstep(-1.2, 1.2, inside - (ragged - .5) * 3.);
}
vec4 map(vec3 p) { return textureLod(uMap, p.xz / uMapSize + .5, 0.); }
float darkness(vec3 p) { return 1. - textureLod(uDarkness, p.xz / uDarkSize + .5, 0.).r; }
void light(vec3 p, vec3 n, float open, float lamp, float dark, out vec3 around, out vec3 sun) {
  around = mix(uGround, uSky, n.y * .5 + .5) * open;
  sun = uSun * max(dot(n, uSunFrom), 0.) * (.55 + .45 * open);
  dark *= uDark.a; around = around * (1. - dark) + uDark.rgb * dark; sun *= 1. - dark;
  vec3 way = uBeacon.xyz - p; float far = dot(way, way);
  around += uFire * (max(dot(n, way) * inversesqrt(far), 0.) * .75 + .25) * open / (1. + far * uBeacon.w);
  around += uLamp * lamp * open * clamp(1.5 - (p.y - uWater) * .33, 0., 1.) * (.75 - n.y * .25);
}
float overcast(vec2 p) { // clouds that pass overhead; see Overcast
  p += uTime.x * vec2(-.9, .25);
  return .5 * smoothstep(.42, .68, sin(p.x * .3 + 1.3 * sin(p.y * .2)) * sin(p.y * .36 + 1.2 * sin(p.x * .14)));
}
float mist(vec3 p, float seen) {
  return max(clamp((length(uEye - p) - uTime.z) / 60., 0., .5), (1. - seen) * .92);
}
void mist(vec3 p, float seen, inout vec3 around, inout vec3 sun) {
  float fog = mist(p, seen);
  around = mix(around, uFog, fog); sun *= 1. - fog;
}
)";

inline constexpr const char* Fragment = R"(
uniform highp sampler2DShadow uShadow;
float lit(vec3 s) { return texture(uShadow, s); }
vec4 grade(vec3 c) { // a soft shoulder, gamma 2, and a little contrast
  c = sqrt(c * (1. + c * .12) / (1. + c * .38) * 1.06);
  return vec4(mix(c, c * c * (3. - 2. * c), .22), 1.);
}
)";

// PARTS: figures with moving parts. LARGE: looks up the lamps for each corner. DEPTH: for the shadows.
// CLOUD, FLAME, FLAT: see Layer. FACETS: faces take everything but their shade from their last corner, so that they can
// share the others.
inline constexpr const char* ModelVertex = R"(
layout(location=0) in vec3 aPlace; layout(location=1) in vec4 aNormal; // and glow
layout(location=2) in vec4 aColor; // and shade
layout(location=3) in vec4 aMore;  // part, sway
layout(location=4) in vec4 iX; layout(location=5) in vec4 iY; layout(location=6) in vec4 iZ;
layout(location=7) in vec4 iTint; layout(location=8) in vec4 iMore; // brightness, parts, fire, ring
layout(location=9) in vec4 iThere; // seen, lamp, dark, frost
#ifdef PARTS
uniform highp sampler2D uParts;
vec4 row(int i) { return texelFetch(uParts, ivec2(i & 1023, i >> 10), 0); }
#endif
#if defined(FLAT)
out vec4 vColor; out vec3 vRing;
#elif defined(FLAME)
out vec3 vColor;
#elif defined(FACETS)
flat out vec3 vAround, vSun, vPlus; out vec4 vShadow; // and how open it is
#else
out vec3 vAround, vSun, vShadow;
#endif
#ifdef CLOUD
out float vFade;
#endif
void main() {
  vec4 p = vec4(aPlace, 1.); vec3 n = aNormal.xyz;
#ifdef PARTS
  int part = int(iMore.y) - 1 + int(aMore.x * 255. + .5) * 3;
  vec4 x = row(part), y = row(part + 1), z = row(part + 2);
  p.xyz = vec3(dot(x, p), dot(y, p), dot(z, p)); n = vec3(dot(x.xyz, n), dot(y.xyz, n), dot(z.xyz, n));
#endif
  vec3 w = vec3(dot(iX, p), dot(iY, p), dot(iZ, p));
  n = normalize(vec3(dot(iX.xyz, n), dot(iY.xyz, n), dot(iZ.xyz, n)));
  float gust = .5 + .5 * sin(uTime.x * .6 - iX.w * .13 - iZ.w * .06); gust *= gust;
  w.xz += aMore.y * (.06 + .14 * gust * gust) * sin(uTime.x * 1.7 + iX.w + iZ.w * .7 + w.y) * vec2(1., .6);
#ifdef FLAT
  vec3 way = uEye - w;
  gl_Position = uThrough * vec4(w + way * (.14 / length(way)), 1.); // a little nearer: never hidden by the ground it lies on
  vColor = vec4(mix(aColor.rgb * aColor.rgb, iTint.rgb, step(.001, iTint.a)) * iMore.x, iTint.a > 0. ? iTint.a : 1.);
  vRing = vec3(aPlace.xz, iMore.w);
#else
  gl_Position = uThrough * vec4(w, 1.);
#endif
#ifdef FLAME
  vColor = mix(vec3(1.9, .95, .16), vec3(1.5, .14, .02), smoothstep(.1, 1.25, aPlace.y));
#endif
#if !defined(DEPTH) && !defined(FLAT) && !defined(FLAME)
  vec3 own = aColor.rgb * aColor.rgb;
  own = mix(own, iTint.rgb * (.35 + .65 * sqrt(dot(own, vec3(.3, .6, .1)))), iTint.a) * iMore.x;
  float seen = iThere.x, lamp = iThere.y;
#ifdef LARGE
  lamp = map(w).r;
#endif
#ifndef CLOUD
  float lies = uSnow.a * smoothstep(.56, .96, n.y + iThere.w * .3) * (1. - aNormal.w);
#ifdef PARTS
  lies *= step(aMore.x, .001); // what moves shakes it off
#endif
  own = mix(own, uSnow.rgb, lies);
  own = mix(own, vec3(.30, .62, .86) * (.45 + .8 * sqrt(dot(own, vec3(.3, .6, .1)))), iThere.w * .62);
#endif
#ifdef FACETS
  light(w, n, 1., lamp, iThere.z, vAround, vSun);
#else
  light(w, n, aColor.a, lamp, iThere.z, vAround, vSun);
#endif
#ifdef CLOUD // white crowns on a blue foot, hardly any other shade, or they turn into balloons
  float high = smoothstep(-.5, 1.1, aPlace.y + .25 * n.y); seen = 1.;
  vAround = mix(uFog * .8 + uSun * .13 + uSky * .16, cloud(), high)
          + max(vAround - uSky, 0.) * .2;
  vSun = uSun * (.2 * max(dot(n, uSunFrom), 0.));
  vFade = smoothstep(.16, .9, dot(n, normalize(uEye - w)));
#endif
  vAround *= own; vSun *= own * (1. - iMore.w);
  float glow = aNormal.w * iMore.z;
  vec3 shine = glow * (aNormal.w > .95 ? own * max(uTime.y, .35) * 1.6 : vec3(1.2, .52, .13) * uTime.y); // lamp or window
#ifdef FACETS
  float fog = mist(w, seen);
  vAround *= 1. - fog; vSun *= 1. - fog; vPlus = mix(shine, uFog, fog);
  vShadow = vec4((uShadowFrom * vec4(w, 1.)).xyz, aColor.a);
#else
  vAround += shine; mist(w, seen, vAround, vSun);
  vShadow = (uShadowFrom * vec4(w + n * .035, 1.)).xyz;
#endif
#endif
}
)";

inline constexpr const char* ModelFragment = R"(
out vec4 color;
#ifdef FACETS
flat in vec3 vAround, vSun, vPlus; in vec4 vShadow;
void main() { color = grade(vAround * vShadow.w + vPlus + vSun * ((.55 + .45 * vShadow.w) * lit(vShadow.xyz))); }
#else
in vec3 vAround, vSun, vShadow;
#ifdef CLOUD
in float vFade; // soft towards the outline
void main() { color = grade(vAround + vSun) * (vFade * .96); }
#else
void main() { color = grade(vAround + vSun * lit(vShadow)); }
#endif
#endif
)";

inline constexpr const char* DepthFragment = "void main() {}";
inline constexpr const char* FlameFragment = "in vec3 vColor; out vec4 color; void main() { color = grade(vColor); }";
inline constexpr const char* FlatFragment = R"(
in vec4 vColor; in vec3 vRing; out vec4 color;
void main() {
  float cover = vColor.a;
  if (vRing.z < 0.) cover *= pow(max(1. - dot(vRing.xy, vRing.xy), 0.), 2.); // a soft blot
  else if (vRing.z > 0.) { // a disc of radius 1 with a strong edge
    float r = length(vRing.xy), soft = fwidth(r);
    cover *= (.18 + .82 * smoothstep(1. - vRing.z - soft, 1. - vRing.z + soft, r)) * (1. - smoothstep(1. - soft, 1., r));
  }
  color = vec4(sqrt(vColor.rgb), 1.) * cover;
}
)";

inline constexpr const char* GroundVertex = R"(
layout(location=0) in vec3 aPlace; layout(location=1) in vec3 aNormal;
#ifndef DEPTH
out vec3 vAround, vSun, vShadow; out vec2 vMap; out float vSeen;
#endif
void main() {
  gl_Position = uThrough * vec4(aPlace, 1.);
#ifndef DEPTH
  vec4 m = map(aPlace); light(aPlace, aNormal, 1., m.r, darkness(aPlace), vAround, vSun);
  vSun *= 1. - overcast(aPlace.xz);
  vSeen = explored(aPlace.xz, m.g); vMap = aPlace.xz / uMapSize + .5;
  vShadow = (uShadowFrom * vec4(aPlace + aNormal * .03, 1.)).xyz;
#endif
}
)";
inline constexpr const char* GroundFragment = R"(
uniform sampler2D uPaint, uMap; in vec3 vAround, vSun, vShadow; in vec2 vMap; in float vSeen; out vec4 color;
void main() {
  vec3 own = texture(uPaint, vMap).rgb; float open = texture(uMap, vMap).a;
#ifdef SNOW // lamps and fires melt it; what is no snow, such as paths, stays
  float rough = texture(uMap, vMap * 6.).g, warm = texture(uMap, vMap).r + rough * .34;
  vec3 grass = sqrt(uThawed) * (.92 + .16 * smoothstep(.5, .54, texture(uMap, vMap * 3.).g));
  float snow = smoothstep(-.06, .0, own.b - own.r);
  own = mix(own, mix(grass * .82, grass, smoothstep(.84, .87, warm)), smoothstep(.78, .81, warm) * snow);
#endif
  vec3 c = own * own * (vAround * open + vSun * (lit(vShadow) * (.5 + .5 * open)));
  color = grade(mix(cloud(), c, .08 + .92 * vSeen));
}
)";

inline constexpr const char* SeaVertex = R"(
layout(location=0) in vec2 aPlace; uniform vec2 uCorner;
out vec3 vAround, vSun, vShadow, vMist; out vec2 vPlace; out float vFog;
void main() {
  vec3 p = vec3(aPlace.x + uCorner.x, uWater, aPlace.y + uCorner.y); gl_Position = uThrough * vec4(p, 1.);
  vec4 m = map(p); light(p, vec3(0, 1, 0), 1., m.r, darkness(p), vAround, vSun);
  vSun *= 1. - overcast(p.xz);
  vPlace = p.xz; vShadow = (uShadowFrom * vec4(p, 1.)).xyz;
  float far = (length(uEye - p) - uTime.z) / 60.;
  float hidden = 1. - explored(p.xz, m.g);
  vFog = max(clamp(far, 0., .5) + smoothstep(.2, .5, far) * .5, hidden * .92); vMist = mix(uFog, cloud(), hidden);
}
)";
inline constexpr const char* SeaFragment = R"(
uniform sampler2D uMap, uNoise; uniform vec3 uShallow, uMiddle, uDeep;
in vec3 vAround, vSun, vShadow, vMist; in vec2 vPlace; in float vFog; out vec4 color;
void main() {
  float t = uTime.x, root = texture(uMap, vPlace / uMapSize + .5).b, shore = root * root * 6.;
  vec2 n = texture(uNoise, vPlace * .05 + vec2(t * .006, t * .004)).rg; // a web of light, soft noise
  float web = texture(uNoise, vPlace * vec2(.15, .19) + (n.g - .5) * .22 - vec2(t * .010, t * .007)).r;
  float w = shore + (n.g - .5) * .8, sun = lit(vShadow);
  vec3 c = mix(mix(uShallow, uMiddle, smoothstep(.0, 1.7, w)), uDeep, smoothstep(1.4, 5.2, w)) * (.68 + .32 * sun);
  c += c * web * (1. - .6 * uTime.y) * smoothstep(.35, .75, n.g) * (.75 - .4 * smoothstep(0., 4., shore)) * (.3 + .7 * sun);
  float swell = fract(shore * .55 + t * .14 + n.g * .5); // lines of foam run ashore
  float foam = smoothstep(.0, .16, .24 + .05 * sin(t * 1.3 + n.g * 9.) - w) * .85
             + smoothstep(.84, .93, swell) * smoothstep(1., .96, swell) * (1. - smoothstep(.5, 1.9, shore)) * smoothstep(.38, .55, n.g) * .7;
  c = mix(c, vAround * 1.15 + vSun * sun * .8, clamp(foam, 0., 1.));
  c += max(vAround - uSky, 0.) * (.05 + .16 * web); // warm glints of fire and lamps
  color = grade(mix(c, vMist, vFog));
}
)";

inline constexpr const char* FleckVertex = R"(
layout(location=0) in vec2 aPlace; layout(location=1) in vec4 iPlace; // and size
layout(location=2) in vec4 iColor; layout(location=3) in vec4 iMore;  // turn, shape, glow, lying
uniform vec3 uRight, uUp; out vec2 vSheet; out vec4 vColor;
void main() {
  vSheet = vec2((aPlace.x * .5 + .5 + iMore.y) / 8., .5 - aPlace.y * .5);
  float c = cos(iMore.x), s = sin(iMore.x); vec2 p = vec2(c * aPlace.x - s * aPlace.y, s * aPlace.x + c * aPlace.y);
  vColor = vec4(sqrt(iColor.rgb), 1. - iMore.z) * iColor.a;
  vec3 right = mix(uRight, vec3(1, 0, 0), iMore.w), up = mix(uUp, vec3(0, 0, -1), iMore.w);
  gl_Position = uThrough * vec4(iPlace.xyz + (right * p.x + up * p.y) * iPlace.w, 1.);
}
)";
inline constexpr const char* FleckFragment = R"(
uniform sampler2D uSheet; in vec2 vSheet; in vec4 vColor; out vec4 color;
void main() { color = vColor * texture(uSheet, vSheet).a; }
)";

} // namespace ember::shaders
