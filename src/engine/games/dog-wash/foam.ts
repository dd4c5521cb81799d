import { FilterMode, MipmapMode, type SkCanvas, type SkImage, TileMode } from '@shopify/react-native-skia';
import { compile, smoothly } from '@/kit/canvas/shader';
import { type Film, newFilm, refreshFilm } from '../../shared/wiping/film';
import type { Lump } from './world';

/** How high the foam stands on his head, in a grid. */
const GRID = { x: -172, y: -224, cell: 8, cols: 43, rows: 51 } as const;
/** Points that a full channel stands for. */
const FULL = 44;

const SHADER = `
uniform shader coat;
uniform shader bubbles;
uniform float4 grid; // left, top, cell, full
${smoothly('coated', 'coat', 'rg')}

// how high the foam stands, and how much mud is in it
float2 high(float2 c) {
  return coated(c) * float2(grid.w, 1.0);
}

half4 main(float2 p) {
  float2 c = (p - grid.xy) / grid.z;
  float2 here = high(c);
  float h = here.x - 7.0;
  float cover = smoothstep(-0.5, 0.5, h);
  float shade = 0.0;
  if (cover < 1.0) shade = 0.34 * smoothstep(-6.0, 5.0, high(c - float2(0.7, 1.1)).x - 7.0) * (1.0 - cover);
  if (cover + shade < 0.004) return half4(0.0);
  float e = 0.5;
  float2 slope = float2(high(c + float2(e, 0.0)).x - here.x, high(c + float2(0.0, e)).x - here.x) / (e * grid.z);
  // towards its edge it turns away from us
  float round = 3.4 / sqrt(max(h, 0.35));
  float4 small = float4(bubbles.eval(p * 1.9)); // where small bubbles look to, and how high they stand
  float3 n = normalize(float3(-slope * (0.75 + round) + (small.rg - 0.502) * 0.5, 1.0));
  float light = dot(n, normalize(float3(-0.46, -0.62, 0.64)));
  float3 colour = mix(float3(0.86, 0.71, 0.78), float3(0.975, 0.93, 0.95), smoothstep(-0.5, 0.45, light));
  colour = mix(colour, float3(1.0), smoothstep(0.35, 0.95, light));
  colour -= 0.07 * (1.0 - small.b) * (1.0 - small.b);
  colour *= mix(float3(1.0), float3(0.80, 0.70, 0.62), 0.75 * here.y);
  float3 dark = float3(0.24, 0.09, 0.10);
  return half4(half3(colour * cover + dark * shade * 0.9), half(cover + shade));
}
`;

type Heap = Pick<Lump, 'x' | 'y' | 'r' | 'mud'>;

export type Foam = {
  film: Film;
  cells: Uint8Array;
  high: Float32Array;
  dirt: Float32Array;
  /** The rows in which foam stood the last time, and the columns. */
  rows: { from: number; to: number };
  columns: { from: number; to: number };
};

export function newFoam(bubbles: SkImage): Foam {
  const texture = bubbles.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);
  const count = GRID.cols * GRID.rows;
  const cells = new Uint8Array(4 * count).fill(255);
  const film = newFilm(compile(SHADER), [GRID.x, GRID.y, GRID.cell, FULL], [texture]);
  film.paint.setAntiAlias(false);
  return {
    film,
    cells,
    high: new Float32Array(count),
    dirt: new Float32Array(count),
    rows: { from: 0, to: GRID.rows },
    columns: { from: 0, to: GRID.cols },
  };
}

/** Each lump is a dome; where they meet, they flow together. */
function pile(lumps: readonly Heap[], { cells, high, dirt, rows: last, columns }: Foam) {
  'worklet';
  const { x: left, y: top, cell, cols, rows } = GRID;
  high.fill(0);
  dirt.fill(0);
  let from: number = rows;
  let to = 0;
  columns.from = cols;
  columns.to = 0;
  for (const { x, y, r, mud } of lumps) {
    const reach = 1.5 * r;
    const fromX = Math.max(0, Math.ceil((x - reach - left) / cell - 0.5));
    const toX = Math.min(cols - 1, Math.floor((x + reach - left) / cell - 0.5));
    const fromY = Math.max(0, Math.ceil((y - reach - top) / cell - 0.5));
    const toY = Math.min(rows - 1, Math.floor((y + reach - top) / cell - 0.5));
    from = Math.min(from, fromY);
    to = Math.max(to, toY + 1);
    columns.from = Math.min(columns.from, fromX);
    columns.to = Math.max(columns.to, toX + 1);
    for (let row = fromY; row <= toY; row++) {
      const dy = (row + 0.5) * cell + top - y;
      for (let column = fromX; column <= toX; column++) {
        const dx = (column + 0.5) * cell + left - x;
        const dome = 1 - (dx * dx + dy * dy) / (reach * reach);
        if (dome <= 0) continue;
        const at = row * cols + column;
        const square = dome * dome * r * r;
        high[at] += square;
        dirt[at] += square * mud;
      }
    }
  }
  const end = Math.max(to, last.to) * cols;
  for (let at = Math.min(from, last.from) * cols; at < end; at++) {
    const sum = high[at];
    cells[4 * at] = sum > 0 ? Math.min(255, (255 * Math.sqrt(sum)) / FULL) : 0;
    if (sum > 0) cells[4 * at + 1] = (255 * dirt[at]) / sum;
  }
  last.from = from;
  last.to = to;
}

export function drawFoam(canvas: SkCanvas, lumps: readonly Heap[], foam: Foam) {
  'worklet';
  if (!lumps.length) return;
  pile(lumps, foam);
  const { x, y, cell, cols, rows } = GRID;
  const { rows: down, columns: across } = foam;
  refreshFilm(foam.film, { cols, rows, cell, cells: foam.cells, sums: [] });
  // a cell further out it has an edge, and below it a shadow
  const left = Math.max(0, across.from - 1);
  const top = Math.max(0, down.from - 1);
  const width = Math.min(cols, across.to + 3) - left;
  const height = Math.min(rows, down.to + 3) - top;
  canvas.drawRect({ x: x + left * cell, y: y + top * cell, width: width * cell, height: height * cell }, foam.film.paint);
}
