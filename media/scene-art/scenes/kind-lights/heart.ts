import { FilterMode, MipmapMode, type SkCanvas, Skia, TileMode } from '@shopify/react-native-skia';
import { fill, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { clamp } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { CLOUDS } from './noise';

/** x to the right, y down, the tip at the bottom. */
const TIP = [0, 0.5];
const CURVES = [
  [-0.2, 0.34, -0.66, 0.06, -0.66, -0.24],
  [-0.66, -0.5, -0.46, -0.64, -0.28, -0.64],
  [-0.13, -0.64, -0.04, -0.56, 0, -0.44],
  [0.04, -0.56, 0.13, -0.64, 0.28, -0.64],
  [0.46, -0.64, 0.66, -0.5, 0.66, -0.24],
  [0.66, 0.06, 0.2, 0.34, 0, 0.5],
];

const LOOKS = { dark: { aura: '#FF8FBF', shade: 0.62 }, light: { aura: '#F27FB0', shade: 0.4 } };

/** A heart of rose quartz in its own light. */
export function drawHeart(canvas: SkCanvas, mode: 'dark' | 'light') {
  const { aura, shade } = LOOKS[mode];
  const outline = Skia.PathBuilder.Make().moveTo(TIP[0], TIP[1]);
  for (const [a, b, c, d, x, y] of CURVES) outline.cubicTo(a, b, c, d, x, y);
  const heart = outline.close().detach();
  canvas.drawPath(heart, fill(aura, 0.75, 0.16));
  const stone = newPaint();
  const depth = depthImage().makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None);
  stone.setShader(STONE.makeShaderWithChildren([shade], [depth]));
  canvas.drawPath(heart, stone);
}

const PIECES = 8;

/** The outline as points. */
function heartEdge() {
  const points = [...TIP];
  let [x0, y0] = TIP;
  for (const [x1, y1, x2, y2, x3, y3] of CURVES) {
    for (let piece = 1; piece <= PIECES; piece++) {
      const t = piece / PIECES;
      const s = 1 - t;
      const [a, b, c, d] = [s * s * s, 3 * s * s * t, 3 * s * t * t, t * t * t];
      points.push(a * x0 + b * x1 + c * x2 + d * x3, a * y0 + b * y1 + c * y2 + d * y3);
    }
    [x0, y0] = [x3, y3];
  }
  return points;
}

const GRID = 96;
/** The part of the heart's plane that the grid covers: a square. */
const [LEFT, TOP, SIDE] = [-0.72, -0.78, 1.44];

/**
 * How deep each place lies inside the heart, and which way it gets deeper: red, green and blue of a small image.
 * The depth is a soft one, without the creases of the true distance. Only with these the stone looks round.
 */
function depthImage() {
  const edge = heartEdge();
  const depth = new Float32Array(GRID * GRID);
  for (let row = 0; row < GRID; row++) {
    for (let column = 0; column < GRID; column++) {
      const [x, y] = [LEFT + (SIDE * (column + 0.5)) / GRID, TOP + (SIDE * (row + 0.5)) / GRID];
      let sum = 0;
      for (let i = 2; i < edge.length; i += 2) {
        const [ax, ay, bx, by] = [edge[i - 2] - x, edge[i - 1] - y, edge[i] - x, edge[i + 1] - y];
        const length = Math.hypot(bx - ax, by - ay);
        const [wx, wy] = [(bx - ax) / length, (by - ay) / length];
        const off = Math.max(0.004, Math.abs(ax * wy - ay * wx));
        sum += ((bx * wx + by * wy) / Math.hypot(bx, by) - (ax * wx + ay * wy) / Math.hypot(ax, ay)) / (off * off);
      }
      depth[row * GRID + column] = Math.sqrt(2 / Math.max(sum, 0.001)) / 0.27;
    }
  }
  const pixels = new Uint8Array(GRID * GRID * 4);
  const raw = (column: number, row: number) => depth[clamp(row, 0, GRID - 1) * GRID + clamp(column, 0, GRID - 1)];
  // The cleft would show as a scratch without this.
  const at = (column: number, row: number) =>
    0.25 * raw(column, row) +
    0.125 * (raw(column - 1, row) + raw(column + 1, row) + raw(column, row - 1) + raw(column, row + 1)) +
    0.0625 * (raw(column - 1, row - 1) + raw(column + 1, row - 1) + raw(column - 1, row + 1) + raw(column + 1, row + 1));
  const steepest = (2 * SIDE) / GRID / 0.27;
  for (let row = 0; row < GRID; row++) {
    for (let column = 0; column < GRID; column++) {
      const slopes = [at(column + 1, row) - at(column - 1, row), at(column, row + 1) - at(column, row - 1)];
      const bytes = [at(column, row), ...slopes.map((slope) => 0.5 + (0.4 * slope) / steepest), 1].map((share) =>
        Math.round(255 * clamp(share, 0, 1)),
      );
      pixels.set(bytes, 4 * (row * GRID + column));
    }
  }
  return imageOf(pixels, GRID, GRID);
}

/** Rose quartz with a light in it. */
const STONE = compile(`${CLOUDS}
uniform shader depth;
uniform float shade;

half4 main(float2 p) {
  float3 field = float3(depth.eval((p - float2(${LEFT}, ${TOP})) * ${(GRID / SIDE).toFixed(4)}).rgb);
  float t = clamp(field.x, 0.0, 1.0);
  float thick = sqrt(t * (2.0 - t));
  float2 slope = (field.yz - 0.5) / 0.4 / 0.27;
  float3 up = normalize(float3(-0.3 * slope * (1.0 - t) / max(thick, 0.08), 1.0));

  // Clouds in the stone.
  float2 warp = float2(noise(p * 3.6 + 3.0), noise(p * 3.0 + 9.0)) - 0.5;
  float cloud = clouds(p * float2(3.4, 2.6) + 2.2 * warp + 5.0);
  float far = length(p - float2(-0.1, -0.25)) / 0.95 + 0.3 * (cloud - 0.5);
  float3 colour = mix(float3(1.0, 0.851, 0.91), float3(1.0, 0.722, 0.831), smoothstep(0.0, 0.35, far));
  colour = mix(colour, float3(0.961, 0.639, 0.78), smoothstep(0.3, 0.6, far));
  colour = mix(colour, float3(0.851, 0.376, 0.561), smoothstep(0.5, 1.0, far));

  // A light within: bright where the stone is thick, deep rose towards the edge.
  float3 rose = float3(0.8, 0.24, 0.45);
  colour = mix(mix(rose, colour, 0.22), colour, smoothstep(0.2, 1.0, thick));
  float3 sun = normalize(float3(-0.45, -0.7, 0.75));
  float lit = dot(up, sun);
  float shadow = shade * (0.3 - 0.34 * smoothstep(-0.4, 0.95, lit));
  colour *= 1.0 - shadow * float3(0.45, 1.3, 0.95); // it stays rosy where it is dark
  float2 from = p - float2(0.0, -0.1);
  float near = exp(-dot(from, from) / 0.1);
  colour = mix(colour, float3(1.0, 0.66, 0.78), 0.16);
  colour += float3(0.05, 0.1, 0.05) * near * (0.4 + 0.8 * cloud);
  // Some rose quartz shows a star of six rays where the light falls in.
  float star = 0.0;
  for (int i = 0; i < 3; i++) {
    float turn = 0.26 + 1.0472 * float(i);
    float off = dot(from + 0.05 * warp, float2(-sin(turn), cos(turn)));
    star += exp(-off * off / 0.0016) + 0.35 * exp(-off * off / 0.008);
  }
  colour += float3(0.06, 0.09, 0.075) * min(star, 1.9) * thick * exp(-3.0 * length(from)) * (0.5 + cloud);
  // Light that went through the stone comes out at the far side.
  float edge = 1.0 - up.z;
  colour += float3(0.32, 0.15, 0.14) * smoothstep(0.0, 0.8, -lit + 0.45) * edge;
  colour += float3(0.3, 0.24, 0.25) * edge * smoothstep(0.2, 1.0, lit);
  float shine = max(0.0, dot(reflect(-sun, up), float3(0.0, 0.0, 1.0)));
  colour += float3(0.12, 0.1, 0.1) * pow(shine, 5.0);
  colour += (hash(p * 700.0) - 0.5) * 0.012;
  return half4(half3(clamp(colour, float3(0.0), float3(1.0))), 1.0);
}`);
