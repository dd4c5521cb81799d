import { AlphaType, type SkCanvas } from '@shopify/react-native-skia';
import { EDGE, SHARP_PICTURE, SMEARED } from '@/engine/games/fidget-spinner/looks';
import { imageOf } from '../../pixels';
import { type Body, blend, type Matter, render, type Solid } from '../../shared/solids/bodies';
import { guest } from './guest';

/** Red is the body, green the rings, blue what sits in them: the app gives each spinner its own colours. */
const MATTERS: readonly Matter[] = [
  { colour: [1, 0, 0], gloss: 0 },
  { colour: [0, 1, 0], gloss: 0 },
  { colour: [0, 0, 1], gloss: 0 },
];

const ARM = 0.635;

/** A lens of clay: flat, with a round edge. */
function puck(far: number, z: number, radius: number, half: number, round: number) {
  const [a, b] = [far - radius + round, Math.abs(z) - half + round];
  return Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - round;
}

const spinner: Body = (x, y, z, tell) => {
  const turn = Math.atan2(y, x);
  const third = (2 * Math.PI) / 3;
  const own = turn - third * Math.round(turn / third);
  const far = Math.hypot(x, y);
  const [ax, ay] = [far * Math.cos(own), far * Math.sin(own)];
  const lobe = Math.hypot(ax - ARM, ay);
  const flat = blend(lobe - 0.362, far - 0.33, 0.2);
  const [a, b] = [flat + 0.12, Math.abs(z) - 0.14 + 0.12];
  const shell = Math.hypot(Math.max(a, 0), Math.max(b, 0)) + Math.min(Math.max(a, b), 0) - 0.12;
  const hollow = puck(lobe, z - 0.2, 0.272, 0.085, 0.03);
  const body = Math.max(shell, -hollow);
  const ring = Math.max(puck(lobe, z, 0.256, 0.16, 0.085), -puck(lobe, z - 0.2, 0.16, 0.07, 0.03));
  const weight = puck(lobe, z, 0.15, 0.142, 0.06);
  const cap = Math.min(puck(far, z, 0.25, 0.168, 0.08), puck(far, z, 0.2, 0.2, 0.09));
  const near = Math.min(body, ring, weight, cap);
  tell.matter = near === body ? 0 : near === weight ? 2 : 1;
  return near;
};

/** Where two matters meet, their shares make up one: told in the light's own measure, they would shine there. */
function share({ colours }: Solid) {
  for (let n = 0; n < colours.length; n += 4) {
    const parts = [0, 1, 2].map((c) => colours[n + c] ** 2.2);
    const sum = parts[0] + parts[1] + parts[2] + 1e-6;
    for (let c = 0; c < 3; c++) colours[n + c] = (parts[c] / sum) * sum ** (1 / 2.2);
  }
}

let rendered: Solid | undefined;
const DETAIL = 320;
const solid = () => {
  if (rendered) return rendered;
  rendered = render({ width: 2.1, height: 2.1, detail: DETAIL, samples: 3, eye: 60, deep: 1, bare: true }, spinner, MATTERS);
  share(rendered);
  return rendered;
};

/** Seven numbers at a place: the three matters, what it covers, and where it faces, outwards and along its way. */
function at(turn: number, far: number) {
  const { colours, normals, columns } = solid();
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const middle = columns / 2 - 0.5;
  const [px, py] = [middle + far * DETAIL * cos, middle + far * DETAIL * sin];
  const [x, y] = [Math.floor(px), Math.floor(py)];
  const sum = [0, 0, 0, 0, 0, 0];
  for (let i = 0; i < 4; i++) {
    const [cx, cy] = [x + (i % 2), y + (i >> 1)];
    if (cx < 0 || cy < 0 || cx >= columns || cy >= columns) continue;
    const share = (1 - Math.abs(px - cx)) * (1 - Math.abs(py - cy));
    const n = cy * columns + cx;
    const cover = colours[4 * n + 3] * share;
    const [nx, ny] = [normals[3 * n], -normals[3 * n + 1]];
    for (let c = 0; c < 3; c++) sum[c] += colours[4 * n + c] * cover;
    sum[3] += cover;
    sum[4] += (nx * cos + ny * sin) * cover;
    sum[5] += (ny * cos - nx * sin) * cover;
  }
  return sum;
}

/** Places in a pixel: thin edges must not break up into beads. */
const INSIDE = [-0.1, 0.3, 0.7, 1.1].flatMap((i) => [-0.1, 0.3, 0.7, 1.1].map((k) => [i, k]));

function unrolled(columns: number, rows: number, smear: number) {
  const wide = 448;
  const table = Array.from({ length: rows }, (_, row) =>
    Array.from({ length: wide }, (_, column) => {
      const sum = [0, 0, 0, 0, 0, 0];
      for (const [i, k] of INSIDE) {
        const part = at(((column + i) / wide) * ((2 * Math.PI) / 3), ((row + k) / rows) * EDGE);
        for (let c = 0; c < 6; c++) sum[c] += part[c] / INSIDE.length;
      }
      return sum;
    }),
  );
  const reach = Math.round((smear * wide) / 2);
  return table.map((line) =>
    Array.from({ length: columns }, (_, column) => {
      const middle = Math.floor(((column + 0.5) / columns) * wide);
      const sum = [0, 0, 0, 0, 0, 0];
      let all = 0;
      for (let k = -reach; k <= reach; k++) {
        const weight = reach && smear < 1 ? 0.35 + 0.65 * Math.cos((k / reach) * 1.4) : 1;
        const place = line[(((middle + k) % wide) + wide) % wide];
        for (let c = 0; c < 6; c++) sum[c] += weight * place[c];
        all += weight;
      }
      return sum.map((value) => value / all);
    }),
  );
}

let made: Record<string, number[][][]> | undefined;
const tables = () => {
  made ??= {
    sharp: unrolled(SHARP_PICTURE.columns, SHARP_PICTURE.rows, 0),
    smeared: SMEARED.widths.flatMap((width) => unrolled(SMEARED.columns, SMEARED.rows, width)),
  };
  return made;
};

const picture = (name: string, columns: number, rows: number, facing: boolean) => ({
  width: columns,
  height: rows,
  quality: 100,
  draw(canvas: SkCanvas) {
    const pixels = new Uint8Array(4 * columns * rows);
    tables()[name].forEach((line, row) =>
      line.forEach((place, column) => {
        const n = 4 * (row * columns + column);
        if (facing) pixels.set([127.5 + 127.5 * place[4], 127.5 + 127.5 * place[5], 255 * place[3], 255].map(Math.round), n);
        else pixels.set([255 * place[0], 255 * place[1], 255 * place[2], 255].map(Math.round), n);
      }),
    );
    canvas.drawImage(imageOf(pixels, columns, rows, AlphaType.Opaque), 0, 0);
  },
});

const { columns, rows } = SHARP_PICTURE;
const smearedRows = SMEARED.rows * SMEARED.widths.length;
export const pictures = {
  'spinner-matter': picture('sharp', columns, rows, false),
  'spinner-facing': picture('sharp', columns, rows, true),
  'spinner-matter-fast': picture('smeared', SMEARED.columns, smearedRows, false),
  'spinner-facing-fast': picture('smeared', SMEARED.columns, smearedRows, true),
  'spinner-guest': guest,
};
