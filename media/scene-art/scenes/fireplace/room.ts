import { readFileSync } from 'node:fs';
import { ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { PAINTED, ROOM_SHEET } from '@/mini-apps/sleep/fireplace/pictures';
import { makeLayout } from '@/mini-apps/sleep/fireplace/sim';
import { type SurfaceName, surfaceFiles } from '../../textures';

const MATERIAL = `
uniform shader map;
uniform shader relief;
uniform float4 box;     // the firebox: left, top, width, height
uniform float2 lamp;    // the middle of the fire
uniform float3 tint;
uniform float fire;     // 0 paints the room in the dark, 1 the light of a white fire

float3 bumps(float2 uv, float strength) {
  float3 n = float3(relief.eval(uv).rgb) * 2.0 - 1.0;
  return normalize(float3(n.xy * strength, n.z));
}
`;

/** The wall. The fire stands a little before it, so that it grazes the bricks. */
const WALL = compile(`${MATERIAL}
uniform float above;    // 1 above the mantel, which keeps most of the light off it
uniform float beam;     // the top of the mantel
half4 main(float2 p) {
  float2 uv = p / 0.32 + 2048.0;
  float3 stone = float3(map.eval(uv).rgb) * tint;
  float3 n = bumps(uv, 1.5);
  if (fire < 0.5) {
    float3 moon = normalize(float3(-0.35, -0.6, 0.75));
    return half4(half3(stone * (0.1 + 0.24 * max(dot(n, moon), 0.0)) * float3(0.92, 0.95, 1.1)), 1.0);
  }
  float3 way = float3(lamp - p, 0.34 * box.z);
  float far = length(way) / box.z;
  float light = max(dot(n, way / length(way)), 0.0) * 2.1 / (0.25 + 2.3 * far * far);
  light *= above > 0.5 ? 0.62 * smoothstep(0.0, 1.0, (beam - p.y) / (0.42 * box.z)) + 0.06 : 1.0;
  return half4(half3(stone * light), 1.0);
}`);

/** The inside of the firebox: a back, two sides and a floor, seen from the armchair. */
const INSIDE = compile(`${MATERIAL}
half4 main(float2 p) {
  const float depth = 0.3;
  float tall = box.w / box.z;
  float2 q = (p - box.xy) / box.z - float2(0.5, 0.42 * tall);
  float ground = 0.58 * tall;
  float2 reach = float2(0.5, ground) / max(abs(q), 0.0001) - 1.0;
  if (q.y < 0.0) reach.y = 9.0;
  float z = min(depth, min(reach.x, reach.y));
  float3 hit = float3(q * (1.0 + z), z);
  float3 out_ = float3(0, 0, -1);
  float2 uv = hit.xy;
  if (z == reach.x) { out_ = float3(-sign(q.x), 0, 0); uv = float2(hit.z * 1.2 + 0.37, hit.y); }
  else if (z == reach.y) { out_ = float3(0, -1, 0); uv = float2(hit.x, hit.z * 1.3 + 0.11); }
  uv = uv * box.z / 0.26 + 4096.0;
  float3 stone = float3(map.eval(uv).rgb) * tint;
  float3 rough = bumps(uv, 1.4);
  float3 n = normalize(out_ + 0.7 * float3(rough.xy, 0.0));

  // Years of smoke: black where the flames lick, paler low at the sides, ash on the floor.
  float up = (ground - hit.y) / tall;
  float soot = smoothstep(0.62, 0.05, abs(hit.x) + 0.12 * rough.x) * smoothstep(0.0, 0.25, up);
  soot = max(soot, smoothstep(0.35, 0.95, up));
  stone = mix(stone, float3(0.045, 0.036, 0.032), 0.86 * soot);
  float ash = smoothstep(0.06, 0.0, up) * (0.5 + 0.5 * float3(map.eval(uv * 0.37).rgb).g);
  stone = mix(stone, float3(0.3, 0.27, 0.25), 0.75 * ash);
  float corner = min(min(0.5 - abs(hit.x), ground - hit.y), 0.12) + min(depth - z, 0.12);
  stone *= smoothstep(-0.05, 0.13, corner);

  if (fire < 0.5) return half4(half3(stone * 0.09), 1.0);
  float3 way = float3(0.0, ground - 0.2, 0.45 * depth) - hit;
  float far = length(way);
  float light = (0.25 + max(dot(n, way / far), 0.0)) * 1.0 / (0.12 + 2.0 * far * far);
  return half4(half3(stone * light), 1.0);
}`);

/** The slate before the fire, running away from the eye; smooth enough to hold a dim image of the flames. */
const HEARTH = compile(`${MATERIAL}
uniform float bottom;
half4 main(float2 p) {
  float edge = box.y + box.w;
  float deep = bottom - edge;
  float k = 1.0 / (p.y - edge + 0.62 * deep);
  float2 uv = float2((p.x - box.x - 0.5 * box.z) * k * 1.62 * deep, 2.4 * deep * deep * k) / 0.42 + 512.0;
  float3 stone = float3(map.eval(uv).rgb) * tint;
  float3 n = bumps(uv, 1.0);
  float away = (p.y - edge) / deep;
  if (fire < 0.5) return half4(half3(stone * (0.2 + 0.1 * n.x - 0.14 * n.y) * float3(0.92, 0.96, 1.1) * smoothstep(0.0, 0.12, away + 0.06)), 1.0);
  float x = (p.x - lamp.x) / box.z;
  float spill = exp(-away * 1.5) / (1.0 + 7.0 * x * x);
  float aside = (x + 0.2 * n.x) / (0.27 + 0.08 * away);
  float mirror = exp(-away * 2.4 - aside * aside) * (0.7 + 0.9 * n.y);
  return half4(half3(stone * 5.2 * spill * (0.75 + 1.2 * n.y) + 0.5 * max(mirror, 0.0)), 1.0);
}`);

/** The beam over the fire: dark walnut, its grain along it, worn at the edges, lit from below. */
const MANTEL = compile(`${MATERIAL}
uniform float2 beam;
half4 main(float2 p) {
  float v = (p.y - beam.x) / (beam.y - beam.x);
  float2 uv = float2(p.y + 90.0, p.x) / 0.4;
  float3 wood = float3(map.eval(uv).rgb) * tint;
  float3 n = bumps(uv, 1.2).yxz;
  float top = smoothstep(0.2, 0.12, v);
  float under = smoothstep(0.8, 0.95, v);
  if (fire < 0.5) return half4(half3(wood * (0.34 + 0.5 * top + 0.1 * n.x - 0.2 * under) * float3(0.96, 0.96, 1.05)), 1.0);
  float x = (p.x - lamp.x) / box.z;
  float light = (0.5 + 0.7 * smoothstep(0.15, 1.0, v) + 2.0 * under) * (1.0 - 0.8 * top) * (1.0 + 0.5 * n.y) / (1.0 + 5.0 * x * x);
  return half4(half3(wood * light * 1.1), 1.0);
}`);

const surface = (name: SurfaceName) =>
  surfaceFiles(name).map((file) => {
    const image = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(readFileSync(file))));
    if (!image) throw new Error(`${file} cannot be read`);
    return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.Linear);
  });

/** The parts of the room, each cut out of a scene that reaches farther than the screen. */
export function paintRoom(canvas: SkCanvas, fire: 0 | 1) {
  const { W, H, fbX, fbW, fbTop, fbBot, grate, beamTop, beamH } = makeLayout(PAINTED.width, PAINTED.height);
  const [brick, slate, walnut] = (['wall-brick', 'slate-tiles', 'walnut'] as const).map(surface);
  const lamp = [fbX + fbW / 2, grate - 0.28 * (grate - fbTop)];
  const part = (name: keyof typeof ROOM_SHEET.cells, [left, bottom]: number[], effect: typeof WALL, map: typeof brick, rest: number[]) => {
    const { x, y, width, height } = ROOM_SHEET.cells[name];
    const paint = newPaint();
    paint.setDither(true);
    paint.setShader(effect.makeShaderWithChildren([fbX, fbTop, fbW, fbBot - fbTop, ...lamp, ...rest], map));
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, false);
    canvas.translate(x, y + height);
    canvas.scale(ROOM_SHEET.detail, ROOM_SHEET.detail);
    canvas.translate(-left, -bottom);
    canvas.drawPaint(paint);
    canvas.restore();
  };
  part('above', [0, beamTop], WALL, brick, [0.92, 0.64, 0.52, fire, 1, beamTop]);
  part('wall', [0, fbBot], WALL, brick, [0.92, 0.64, 0.52, fire, 0, beamTop]);
  part('inside', [fbX, fbBot], INSIDE, brick, [0.62, 0.44, 0.4, fire]);
  part('hearth', [0, H], HEARTH, slate, [0.62, 0.58, 0.58, fire, H]);
  part('mantel', [0.02 * W, beamTop + beamH], MANTEL, walnut, [0.75, 0.55, 0.42, fire, beamTop, beamTop + beamH]);
}
