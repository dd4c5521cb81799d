import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { channels, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { STAR_FILLS, STAR_INKS } from '@/mini-apps/mind/gratitude-jar/data';
import { FIFTH, REACH, TURNS } from '@/mini-apps/mind/gratitude-jar/pictures';
import { NOISE } from './shaders';

/**
 * One folded star: a strip of patterned paper, knotted to a pentagon and pinched until it is round.
 * Space: its centre at (0, 0), its points at radius 1. The light stays at the upper left however the star lies.
 */
const STAR = compile(`
uniform float angle;
uniform float pattern;
uniform float3 fill;
uniform float3 ink;
uniform float soft;
${NOISE}
float2 turn(float2 p, float a) { return float2(p.x * cos(a) - p.y * sin(a), p.x * sin(a) + p.y * cos(a)); }
const float SECTOR = 1.2566371;
// Distance to a star with round points, and the place in its arm: x across, y outwards.
float star(float2 p, out float2 arm, out float index) {
  float a = atan(p.x, -p.y);
  index = floor(a / SECTOR + 0.5);
  a -= index * SECTOR;
  float r = length(p);
  arm = float2(sin(a), cos(a)) * r;
  float2 q = float2(abs(arm.x), arm.y);
  float2 tip = float2(0.0, 0.9);
  float2 notch = 0.5 * float2(sin(0.6283185), cos(0.6283185));
  float2 e = notch - tip;
  float2 w = q - tip;
  float2 b = w - e * saturate(dot(w, e) / dot(e, e));
  float side = e.x * w.y - e.y * w.x;
  return (side < 0.0 ? -length(b) : length(b)) - 0.085;
}
half4 main(float2 at) {
  float2 arm; float index; float2 shadowArm; float shadowIndex;
  float2 p = turn(at, -angle);
  float d = star(p, arm, index);
  float cover = 1.0 - smoothstep(-soft, soft, d);
  // The shadow falls to the lower right of the screen.
  float away = star(turn(at - float2(0.095, 0.15), -angle), shadowArm, shadowIndex);
  float shadow = 0.46 * (1.0 - smoothstep(-0.2, 0.24, away));
  // Each arm is a roof with a soft ridge; the middle is blown up like a cushion; the rim turns down.
  float roof = clamp(arm.x / 0.1, -1.0, 1.0) * (0.42 + 0.3 * smoothstep(0.1, 0.6, arm.y));
  float2 outward = normalize(p + 0.0001);
  float armAngle = index * SECTOR;
  float2 across = float2(cos(armAngle), sin(armAngle));
  float2 slope = across * roof + outward * (0.5 * length(p) + 0.75 * smoothstep(-0.17, 0.0, d));
  float3 n = normalize(float3(turn(slope, angle), 1.0));
  float diff = dot(n, normalize(float3(-0.55, -0.73, 0.8)));
  // The band's edge crosses the star from notch to notch.
  float band = arm.y - 0.43 - 0.1 * arm.x;
  float fold = smoothstep(0.035, 0.0, abs(band - 0.012)) * 0.1 - smoothstep(0.06, 0.0, abs(band + 0.03)) * 0.13;
  float crease = smoothstep(0.03, 0.0, abs(arm.x)) * smoothstep(0.3, 0.7, arm.y) * 0.07;
  // The paper's print follows the strip, so it breaks at each fold.
  float2 s = band > 0.0 ? arm : turn(p, 0.5);
  float motif = 0.0;
  if (pattern < 0.5) { float2 g = fract(s * 5.2) - 0.5; motif = smoothstep(0.2, 0.12, length(g)); }
  else if (pattern < 1.5) motif = smoothstep(0.16, 0.06, abs(fract(s.x * 5.0 + s.y * 1.2) - 0.5));
  else if (pattern < 2.5) { float2 g = abs(fract(s * 4.2) - 0.5); motif = smoothstep(0.1, 0.04, min(g.x, g.y)) * step(max(g.x, g.y), 0.28); }
  else motif = 0.55 * smoothstep(0.62, 0.75, vnoise(s * float2(5.0, 16.0) + 9.0));
  float3 paper = mix(fill, pattern < 2.5 ? mix(fill, float3(1.0, 0.98, 0.93), 0.62) : mix(fill, ink, 0.5), motif * 0.6);
  paper *= 0.965 + 0.07 * vnoise(p * 22.0 + index * 7.0);
  float light = 0.32 + 0.86 * saturate(diff) + fold + crease;
  float3 lit = mix(paper * ink * 1.05, paper, saturate(light)) + float3(1.0, 0.93, 0.78) * 0.32 * max(0.0, light - 0.94);
  lit = mix(lit, ink * 0.62, smoothstep(-0.045, 0.0, d) * 0.5);
  float a = cover + shadow * (1.0 - cover);
  return half4(half3(saturate(lit) * cover + float3(0.1, 0.045, 0.06) * shadow * (1.0 - cover)), half(a));
}`);

const shares = (colour: string) => channels(colour).map((channel) => channel / 255);

/** A row of stars for each colour, a column for each turn. A cell is 1 wide. */
export function drawStars(canvas: SkCanvas, detail: number) {
  const paint = newPaint();
  STAR_FILLS.forEach((fill, colour) => {
    for (let turn = 0; turn < TURNS; turn++) {
      const uniforms = [(turn / TURNS) * FIFTH, colour % 4, ...shares(fill), ...shares(STAR_INKS[colour]), (1.4 * REACH) / detail];
      paint.setShader(STAR.makeShader(uniforms));
      canvas.save();
      canvas.translate(turn + 0.5, colour + 0.5);
      canvas.scale(0.5 / REACH, 0.5 / REACH);
      canvas.drawRect(Skia.XYWHRect(-REACH, -REACH, 2 * REACH, 2 * REACH), paint);
      canvas.restore();
    }
  });
}
