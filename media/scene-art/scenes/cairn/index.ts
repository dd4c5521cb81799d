import { FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { channels, newPaint, oval, placed } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintImage } from '@/kit/canvas/paint';
import { compile, HASH } from '@/kit/canvas/shader';

const SIDE = 720;

export const pictures = { cairn: { width: SIDE, height: SIDE, quality: 90, draw: drawCairn } };

type Stone = { cx: number; cy: number; rx: number; ry: number; tilt: number; colours: [string, string, string]; vein: number };

/** From the ground up, in parts of the picture's side; angles in radians. */
const STONES: Stone[] = [
  { cx: 0.5, cy: 0.74, rx: 0.3, ry: 0.12, tilt: 0.03, colours: ['#B9BDB4', '#8C9289', '#646A62'], vein: 0.5 },
  { cx: 0.52, cy: 0.54, rx: 0.22, ry: 0.095, tilt: -0.06, colours: ['#D6CBB8', '#AFA28B', '#7F735F'], vein: 0 },
  { cx: 0.49, cy: 0.38, rx: 0.15, ry: 0.075, tilt: 0.08, colours: ['#C9D1C9', '#9AA79C', '#6E7C71'], vein: 1 },
  { cx: 0.51, cy: 0.255, rx: 0.085, ry: 0.05, tilt: -0.04, colours: ['#E3D9C6', '#BFB096', '#8E8068'], vein: 0 },
];

/** Four stones that somebody has balanced. */
function drawCairn(canvas: SkCanvas) {
  canvas.scale(SIDE, SIDE);
  placed(canvas, [0.53, 0.85], 0, () => {
    canvas.scale(1, 0.13);
    const shadow = softLight('#1E1A14', [
      [0, '#1E1A14', 0.5],
      [0.55, '#1E1A14', 0.34],
      [1, '#1E1A14', 0],
    ]);
    drawLight(canvas, 0, 0, 0.38, 1, shadow);
  });

  const clouds = noiseTile();
  STONES.forEach(({ cx, cy, rx, ry, tilt, colours, vein }, i) => {
    const above = STONES[i + 1];
    const shaded = above ? [above.cx, above.cy, above.rx, above.ry] : [0, 0, 0, 0];
    const shades = colours.flatMap(channels).map((channel) => channel / 255);
    const paint = newPaint();
    paint.setShader(STONE.makeShaderWithChildren([cx, cy, rx, ry, tilt, i * 1.7 + 0.6, ...shades, ...shaded, vein, 1 / SIDE], [clouds]));
    canvas.drawRect(oval(cx, cy, 1.08 * rx, 1.25 * ry), paint);
  });
}

const TILE = 256;

/** Three clouds of noise, one for each channel, that repeat without a seam. */
function noiseTile() {
  const image = paintImage(TILE, TILE, (canvas) => {
    const paint = newPaint();
    paint.setShader(Skia.Shader.MakeFractalNoise(8 / TILE, 8 / TILE, 5, 11, TILE, TILE));
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([1.7, 0, 0, 0, -0.35, 0, 1.7, 0, 0, -0.35, 0, 0, 1.7, 0, -0.35, 0, 0, 0, 0, 1]));
    canvas.drawPaint(paint);
  });
  return image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
}

/** One river stone, lit from the upper left. */
const STONE = compile(`
uniform float2 middle;
uniform float2 radii;
uniform float tilt;
uniform float seed;
uniform float3 light;
uniform float3 body;
uniform float3 deep;
uniform float4 above;
uniform float vein;
uniform float pixel;
uniform shader tile;
${HASH}
float3 clouds(float2 p) {
  return float3(tile.eval(p * 32.0).rgb);
}
/** Grains of all sizes, one in some of the cells. */
float specks(float2 p, float share) {
  float2 cell = floor(p);
  float2 d = fract(p) - 0.5 - 0.44 * (float2(hash(cell + 3.1), hash(cell + 17.7)) - 0.5);
  float turn = 6.28 * hash(cell + 41.0);
  d = float2(cos(turn) * d.x - sin(turn) * d.y, (sin(turn) * d.x + cos(turn) * d.y) * 1.7);
  float size = 0.3 * hash(cell + 29.3);
  return (hash(cell) < share ? 1.0 : 0.0) * (1.0 - smoothstep(size * 0.5, size + 0.06, length(d)));
}
half4 main(float2 at) {
  float2 q = at - middle;
  float c = cos(tilt), s = sin(tilt);
  float2 p = float2(c * q.x + s * q.y, -s * q.x + c * q.y) / radii;
  float angle = atan(p.y, p.x);
  // Water has worn it almost round, but not quite; it lies on its flatter side.
  float worn = 1.0 + 0.018 * sin(2.0 * angle + seed) + 0.014 * sin(3.0 * angle + 2.3 * seed) + 0.008 * sin(5.0 * angle + 4.1 * seed);
  float r = pow(pow(abs(p.x), 2.25) + pow(abs(p.y), 2.25), 1.0 / 2.25) / worn;
  float inside = 1.0 - smoothstep(1.0 - 1.2 * pixel / radii.y, 1.0, r);
  if (inside <= 0.0) return half4(0);

  // The light falls from a point above and left of the middle and fades through three colours.
  float far = length((q - float2(-0.35, -0.6) * radii) / (1.25 * radii.x));
  float3 colour = far < 0.55 ? mix(light, body, far / 0.55) : mix(body, deep, clamp((far - 0.55) / 0.45, 0.0, 1.0));

  float3 n = normalize(float3(p * pow(min(r, 1.0), 1.4), sqrt(max(0.02, 1.0 - r * r))));
  float2 grit = q * 26.0 + seed * 7.0;
  float rough = clouds(grit).r;
  float2 bump = float2(clouds(grit + float2(0.14, 0)).r, clouds(grit + float2(0, 0.14)).r) - rough;
  n = normalize(n + float3(bump * 0.7, 0));
  float lit = dot(n, normalize(float3(-0.42, -0.72, 0.56)));
  colour *= 0.74 + 0.44 * max(0.0, lit);

  // Minerals: clouds, dark and pale grains, and in some stones a vein of quartz.
  float3 drift = clouds(p * float2(1.1, 1.7) + seed * 3.1);
  colour *= 0.9 + 0.2 * drift.r;
  colour *= 1.0 - 0.24 * specks(q * 120.0 + seed * 11.0, 0.42);
  colour += 0.13 * specks(q * 190.0 + seed * 23.0, 0.4) * (0.3 + max(0.0, lit));
  float path = p.y + 0.42 * p.x * sin(seed) - 0.16 + 0.26 * (drift.g - 0.5) + 0.12 * p.x * p.x;
  float width = 0.035 + 0.05 * drift.b;
  float quartz = vein * (1.0 - smoothstep(width * 0.5, width, abs(path)));
  colour = mix(colour, light * (0.66 + 0.42 * max(0.0, lit)), 0.55 * quartz);

  // Light comes back from the ground, and the stone above keeps some away.
  colour += float3(0.1, 0.085, 0.06) * smoothstep(0.72, 1.0, r) * max(0.0, n.y) * (1.0 - smoothstep(0.3, 1.0, p.y) * 0.5);
  colour *= 1.0 - 0.32 * smoothstep(0.5, 1.05, p.y);
  if (above.z > 0.0) {
    float2 d = (at - above.xy - float2(0.06 * above.z, 0.92 * above.w)) / float2(0.86 * above.z, 0.6 * above.w);
    colour *= 1.0 - 0.62 * exp(-2.1 * dot(d, d));
  }
  return half4(half3(clamp(colour, 0.0, 1.0)), 1.0) * inside;
}`);
