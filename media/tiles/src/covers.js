// The covers of the categories: node src/covers.js [--out folder] [id ...]
//
// One large still life each, in the manner of the tiles. It stands to the right and high, because white words lie on the
// lower left, and because a banner shows only the middle third of the height. Below, the light fades.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { createCanvas, ImageData } from '@napi-rs/canvas';
import { smooth } from './light.js';
import { ball, blob, box, disc, egg, pose, ring, rod, settle, stick, symbol, turned } from './parts.js';
import { render } from './render.js';
import { around, candleFlame, LEAF, lamp, SIDES, star, times } from './stills/props.js';
import { compose, rings } from './studio.js';

const SIZE = Number(process.env.SIZE) || 1080;
const THUMB = 256;

const SLEEPING = 'M2 8Q12 19 22 8L20.4 6.6Q12 15.4 3.6 6.6Z';
/** Closed eyes and cheeks on the front of a round face. */
const face = (wide, size, ink, cheek) =>
  SIDES.flatMap((s) => [
    symbol(SLEEPING, [s * wide, 0, 0], size, ink, { puff: 0.06 }).turn(-4, s * 20),
    egg([s * wide * 1.55, -size * 0.55, -0.03], [size * 0.36, size * 0.24, 0.04], cheek).turn(0, s * 28),
  ]);
/** A tube along points [x, y, z], thinner towards its end. */
const tube = (points, r, paint, end = r) =>
  points.slice(1).map((to, i) => {
    const width = (k) => r + ((end - r) * k) / (points.length - 1);
    return stick(points[i], to, width(i), paint, width(i + 1));
  });
const puffs = (at, size, paint) =>
  blob(
    at,
    [
      [-0.5, 0, 0, 0.18],
      [-0.22, 0.08, 0, 0.25],
      [0.16, 0.04, 0.02, 0.28],
      [0.5, 0, 0, 0.2],
      [0.72, -0.05, 0, 0.13],
      [-0.02, -0.07, 0.12, 0.2],
    ].map((drop) => drop.map((v) => v * size)),
    paint,
    0.05,
  );
/** The colour at `t` of a row of them. */
const blend = (colors, t) => {
  const at = Math.min(colors.length - 1.001, t * (colors.length - 1));
  const [a, b] = [0, 1].map((k) => [1, 3, 5].map((i) => Number.parseInt(colors[(at | 0) + k].slice(i, i + 2), 16)));
  return `#${a
    .map((v, i) =>
      Math.round(v + (b[i] - v) * (at % 1))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;
};

/** A jigsaw piece, 13 units wide; its sides (top, right, bottom, left) are knobs (1) or holes (-1). */
const piece = (...sides) =>
  `M5.5 5.5${sides
    .map((knob, i) => {
      const [x, y, u, v] = [
        [5.5, 5.5, 1, 0],
        [18.5, 5.5, 0, 1],
        [18.5, 18.5, -1, 0],
        [5.5, 18.5, 0, -1],
      ][i];
      const at = (a, b) => `${(x + 13 * (a * u + b * knob * v)).toFixed(2)} ${(y + 13 * (a * v - b * knob * u)).toFixed(2)}`;
      return `L${at(0.4, 0)}C${at(0.44, 0.06)} ${at(0.32, 0.08)} ${at(0.32, 0.16)}C${at(0.32, 0.31)} ${at(0.68, 0.31)} ${at(0.68, 0.16)}C${at(0.68, 0.08)} ${at(0.56, 0.06)} ${at(0.6, 0)}L${at(1, 0)}`;
    })
    .join('')}Z`;
const PIPS = [
  [7, 7],
  [17, 7],
  [12, 12],
  [7, 17],
  [17, 17],
]
  .map(([x, y]) => `M${x - 2} ${y}a2 2 0 1 0 4 0a2 2 0 1 0 -4 0Z`)
  .join('');

// The outline of a king on a lathe; its cross is added apart.
const KING =
  'M12 3.6H13.6Q15.4 3.8 15.2 4.8L14.4 8.4H15Q15.6 8.8 15 9.3H14.2Q13.6 14 14.8 17.4H15.8Q16.4 18 15.8 18.6Q17.4 19.4 17.6 20.4Q18.4 20.8 18.2 21.6V23H12Z';

const RAINBOW = ['#F0708C', '#F8A05C', '#FAD46C', '#7CCB98', '#5FB4DC', '#9A88E0'];

/** Each cover: the colour of its backdrop, and what stands before it. */
const COVERS = {
  // A cloud breathes out.
  breathe: {
    ground: '#3F8EA6',
    view: [8, 0.66, 1.3],
    shade: 0.84,
    parts: () => {
      const curl = (x, y, long, r, up) =>
        tube(
          times(40, (i) => {
            if (i < 10) return [[x - (long * i) / 10, y + 0.03 * Math.sin(i * 0.63), 0.2]];
            const a = ((i - 10) / 29) * 4.9,
              k = r * (1 - 0.6 * ((i - 10) / 29) ** 1.5);
            return [[x - long - Math.sin(a) * k, y + up * (r - Math.cos(a) * k), 0.2]];
          }),
          0.04,
          '#D6F0EE clay',
          0.02,
        );
      return [
        blob(
          [0.48, 0.86, 0],
          [
            [-0.06, 0.04, 0.06, 0.38],
            [-0.38, -0.1, 0, 0.22],
            [0.3, 0.12, -0.04, 0.34],
            [0.04, 0.28, -0.1, 0.3],
            [0.56, -0.08, 0, 0.24],
            [0.2, -0.14, 0.06, 0.24],
            [0.36, -0.12, 0.02, 0.2],
            [-0.14, -0.16, 0.06, 0.2],
          ],
          '#F9FCFC clay',
          0.06,
        ),
        ...pose(face(0.15, 0.15, '#3E5C70 clay', '#F7B6AC clay'), [0.38, 0.94, 0.44], 0, -8),
        ball([0.34, 0.8, 0.45], 0.042, '#3E5C70 clay'),
        ...curl(0.04, 0.96, 0.44, 0.16, 1),
        ...curl(0.04, 0.82, 0.76, 0.12, -1),
      ];
    },
  },
  // A light on still water.
  meditate: {
    ground: '#4C4488',
    view: [27, 0.3, 1.04],
    stage: { water: 0.45, bump: rings(20, 0.08, 0.5, 3, [0.3, 0]) },
    light: { key: [0.72, 0.68, 0.84], sky: [0.42, 0.42, 0.6], rim: [0.7, 0.5, 0.5] },
    lamps: [lamp(0.3, 0.7, 0.1, 0.4)],
    parts: () => {
      const petal = (yaw, nod, size, paint, out) => {
        const a = (yaw * Math.PI) / 180;
        return pose(
          [
            symbol(
              'M12 0.4C14 4.5 18.6 8.4 18.2 14.4C17.9 19 15 22 12 23.4C9 22 6.1 19 5.8 14.4C5.4 8.4 10 4.5 12 0.4Z',
              [0, size * 0.42, 0],
              size,
              paint,
              { puff: 0.035, thick: 0.01 },
            ),
          ],
          [0.3 + Math.sin(a) * out, 0.1, Math.cos(a) * out],
          nod,
          yaw,
        );
      };
      return [
        ...times(10, (i) => petal(i * 36, 72, 0.8, '#E58FB4 clay', 0.1)),
        ...times(9, (i) => petal(i * 40 + 18, 52, 0.74, '#F2A9C2 clay', 0.12)),
        ...times(8, (i) => petal(i * 45, 30, 0.62, '#FBCBD4 clay', 0.14)),
        disc([0.3, 0.24, 0], 0.13, 0.12, 0.02, '#FFF0D8 wax'),
        ...candleFlame([0.3, 0.6, 0], 0.44),
      ];
    },
  },
  // A spring that walks.
  fidget: {
    ground: '#A2506A',
    view: [12, 0.34, 1.08],
    parts: () =>
      pose(
        times(52, (i) => {
          const t = i / 51,
            a = Math.PI * t;
          return ring([-Math.cos(a) * 0.52, 0.05 + Math.sin(a) * 0.56, 0], 0.3, 0.017, `${blend(RAINBOW, t)} ceramic`).turn(
            0,
            0,
            90 - (a * 180) / Math.PI - 90,
          );
        }),
        [0.24, 0, 0],
        0,
        -24,
      ),
  },
  // Sweets in a perfect row.
  satisfying: {
    ground: '#7C5AA0',
    shade: 0.86,
    view: [20, 0.3, 1.06],
    parts: () =>
      times(7, (i) => {
        const paint = blend(['#F48FB0', '#F9B48C', '#FBE08C', '#A6DDB0', '#8CCBEA', '#B8A4EE'], i / 6);
        return pose(
          [
            ...SIDES.flatMap((s) => [
              disc([0, s * 0.115, 0], 0.42, 0.072, 0.07, `${paint} clay`),
              ring([0, s * 0.065, 0], 0.395, 0.03, `${paint} felt`),
            ]),
            disc([0, 0, 0], 0.4, 0.045, 0.02, '#FFF4E4 wax'),
          ],
          [-0.86 + i * 0.3, 0.42, -0.5 + i * 0.14],
          90,
          56,
          0,
        );
      }),
  },
  // A brush and the fresh stroke behind it.
  create: {
    ground: '#4A5A8C',
    shade: 0.66,
    view: [50, 0.08, 1.06],
    parts: () => {
      const lane = (k) =>
        times(30, (i) => {
          const t = i / 29;
          return [[-1.5 + t * 1.62, 0.02, -0.08 + 0.3 * Math.sin(t * 5.2 + 0.6) + (k - 2) * 0.13 * (1 - 0.5 * t ** 3)]];
        });
      return [
        ...['#F0708C', '#F8A05C', '#FAD46C', '#7CCB98', '#5FB4DC'].flatMap((color, k) => tube(lane(k), 0.08, `${color} ceramic`, 0.055)),
        ...pose(
          [
            turned('M12 1C12.8 5 17.6 8.6 17.6 14.4C17.6 18 16 21 15.2 23H12Z', [0, 0.3, 0], 0.62, '#F4E2C6 felt').stamp(
              'M0 0H24V8Q12 13 0 8Z',
              0.62,
              '#5FB4DC ceramic',
              { raise: 0 },
            ),
            disc([0, -0.06, 0], 0.105, 0.15, 0.01, '#E3BE78 brass'),
            rod([0, -0.72, 0], 0.56, 0.045, '#E8664E ceramic', 0.095),
          ],
          [0.42, 0.26, -0.2],
          0,
          24,
          112,
        ),
      ];
    },
  },
  // The last piece.
  puzzle: {
    ground: '#34689A',
    view: [54, 0, 1.02],
    parts: () => {
      const size = 1.1,
        step = (size * 13) / 24;
      const at = (c, r) => [0.3 + c * step, 0.03, 0.06 + r * step];
      const odd = (c, r) => (c + r) & 1;
      const flat = (c, r, paint) =>
        symbol(piece(...(odd(c, r) ? [-1, 1, -1, 1] : [1, -1, 1, -1])), at(c, r), size, paint, { puff: 0.03, thick: 0.035 }).turn(-90);
      return [
        ...times(7, (i) =>
          times(7, (j) => (i === 4 && j === 3 ? [] : [flat(i - 4, j - 3, (i * 2 + j * 3) % 5 ? '#4682B8 clay' : '#5C9ACC clay')])),
        ),
        ...pose(
          [symbol(piece(1, -1, 1, -1), [0, 0, 0], size, '#F8A860 ceramic', { puff: 0.03, thick: 0.035 }).turn(-90)],
          [0.36, 0.36, -0.06],
          14,
          16,
          -10,
        ),
      ];
    },
  },
  // A card, a king and two dice.
  classic: {
    ground: '#2F6B54',
    view: [14, 0.46, 1.08],
    parts: () => {
      const sheet = (x, z, sign, ink, yaw, tilt) =>
        settle([
          box([x, 0.6, z], [0.36, 0.52, 0.018], 0.018, '#FBF5E9 paper').stamp(sign, 0.56, ink, { raise: 0.004 }).turn(-10, yaw, tilt),
        ]);
      const die = (at, yaw, paint) =>
        box(at, [0.17, 0.17, 0.17], 0.05, paint).stamp(PIPS, 0.34, 'light ceramic', { raise: -0.008 }).turn(0, yaw);
      return [
        ...sheet(0.14, -0.3, 'cards-spade', '#2F3B38 clay', 8, 10),
        ...sheet(0.68, -0.2, 'cards-heart', '#D0483F clay', -4, -8),
        turned(KING, [-0.36, 0.55, 0.16], 1.2, '#6A3A2E ceramic'),
        box([-0.36, 1.05, 0.16], [0.028, 0.1, 0.028], 0.012, '#E3BE78 brass'),
        box([-0.36, 1.07, 0.16], [0.07, 0.026, 0.028], 0.012, '#E3BE78 brass'),
        die([0.14, 0.17, 0.46], 24, '#F0604C ceramic'),
        die([0.52, 0.17, 0.58], -18, '#F8C04C ceramic'),
      ];
    },
  },
  // A soft gamepad.
  arcade: {
    ground: '#4450A4',
    view: [10, 0.6, 1.1],
    parts: () => {
      const pad =
        'M7 5.5H17C20.5 5.5 22 8 22.6 11.4C23.3 15.4 23.4 19 20.6 19C18.4 19 17.4 15.4 15.4 15.4H8.6C6.6 15.4 5.6 19 3.4 19C.6 19 .7 15.4 1.4 11.4C2 8 3.5 5.5 7 5.5Z';
      return pose(
        [
          symbol(pad, [0, 0, 0], 1.7, '#8FE0CC clay', { puff: 0.11, thick: 0.03 }),
          ...[0, 90].map((tilt) => box([-0.43, 0.15, 0.2], [0.15, 0.052, 0.04], 0.02, '#3E4C88 clay').turn(0, 0, tilt)),
          ...around(4, 0.12, (x, y, _, i) =>
            ball([0.43 + x, 0.15 + y, 0.225], 0.072, `${['#F0708C', '#FAD46C', '#5FB4DC', '#F8A05C'][i]} ceramic`),
          ),
          ...SIDES.flatMap((s) => [
            disc([s * 0.17, -0.08, 0.2], 0.1, 0.04, 0.03, '#3E4C88 clay').turn(90),
            disc([s * 0.17, -0.08, 0.26], 0.075, 0.03, 0.025, '#5668B0 rubber').turn(90),
          ]),
        ],
        [0.24, 0.84, 0],
        -14,
        -14,
        -8,
      );
    },
  },
  // A small guitar.
  music: {
    ground: '#74406E',
    view: [12, 0.6, 1.05],
    parts: () => {
      const body =
        'M12 1.5C15.6 1.5 18 3.6 18 6.8C18 9 17 10 17 11.6C17 13.4 19.6 14.6 19.6 17.6C19.6 21 16.4 23 12 23S4.4 21 4.4 17.6C4.4 14.6 7 13.4 7 11.6C7 10 6 9 6 6.8C6 3.6 8.4 1.5 12 1.5Z';
      return pose(
        [
          symbol(body, [0, 0, 0], 1.25, '#F2A24E clay', { puff: 0.05, thick: 0.09 }),
          disc([0, 0.06, 0.16], 0.16, 0.008, 0.004, '#FBE3B4 clay').turn(90),
          disc([0, 0.06, 0.165], 0.125, 0.01, 0.004, '#5B2E2C clay').turn(90),
          box([0, -0.32, 0.18], [0.16, 0.03, 0.03], 0.015, '#7A3E34 wood'),
          box([0, 0.73, 0.175], [0.06, 0.5, 0.035], 0.02, '#7A3E34 wood'),
          ...times(6, (i) => box([0, 0.44 + i * 0.13, 0.211], [0.06, 0.006, 0.006], 0.004, '#E3BE78 brass')),
          box([0, 1.3, 0.165], [0.1, 0.16, 0.035], 0.03, '#7A3E34 wood'),
          ...SIDES.flatMap((s) => [0, 1].map((k) => ball([s * 0.13, 1.23 + k * 0.14, 0.12], 0.035, '#FFF4E4 ceramic'))),
          ...times(4, (i) => stick([-0.045 + i * 0.03, -0.32, 0.222], [-0.036 + i * 0.024, 1.2, 0.218], 0.004, '#FFF4E4 ceramic')),
        ],
        [0.42, 0.72, 0],
        -8,
        0,
        58,
      );
    },
  },
  // Flowers grow out of a quiet head.
  mind: {
    ground: '#3F7F78',
    view: [10, 0.76, 1.2],
    parts: () => {
      const pot = '#F7B79C clay',
        x = 0.5;
      const bloom = (at, size, paint, nod, yaw) =>
        pose(
          [
            ...around(6, size * 0.6, (u, v, deg) => egg([u, v, 0], [size * 0.5, size * 0.34, size * 0.14], paint).turn(0, 0, deg)),
            ball([0, 0, 0.03], size * 0.34, '#F6C65A clay'),
          ],
          at,
          nod,
          yaw,
        );
      return [
        egg([x, 0.56, 0], [0.46, 0.5, 0.44], pot),
        disc([x, 0.07, 0], 0.24, 0.07, 0.03, pot),
        ring([x, 0.94, 0], 0.3, 0.05, pot),
        disc([x, 0.93, 0], 0.28, 0.03, 0.01, '#6A4A3C felt'),
        ...pose(face(0.17, 0.17, '#5A4640 clay', '#E0705E clay'), [x, 0.62, 0.41], 0, 0),
        egg([x, 0.54, 0.44], [0.04, 0.055, 0.05], pot),
        symbol(SLEEPING, [x, 0.43, 0.43], 0.13, '#8A4A40 clay', { puff: 0.05 }).turn(14),
        ...[
          [-0.3, 1.14, 40],
          [0.34, 1.16, -40],
          [-0.14, 1.26, 14],
          [0.16, 1.28, -16],
          [0.46, 1.02, -68],
          [-0.44, 1.0, 66],
        ].map(([u, y, tilt], i) =>
          symbol(LEAF, [x + u, y, i % 2 ? 0.06 : -0.06], 0.42, i % 2 ? '#7CC08A clay' : '#5FA878 clay', { puff: 0.045 }).turn(10, 0, tilt),
        ),
        ...bloom([x - 0.2, 1.12, 0.24], 0.15, '#F58FA4 clay', -14, -12),
        ...bloom([x + 0.12, 1.2, 0.2], 0.18, '#FFF4EA clay', -10, 6),
        ...bloom([x + 0.32, 1.02, 0.24], 0.12, '#F8B060 clay', -10, 20),
      ];
    },
  },
  // The moon in its nightcap, on a bed of clouds.
  sleep: {
    ground: '#2F357A',
    view: [8, 0.78, 1.1],
    light: { key: [0.56, 0.62, 0.84], sky: [0.32, 0.38, 0.56], rim: [0.9, 0.66, 0.46] },
    lamps: [lamp(0.3, 0.9, 0.5, 0.14)],
    parts: (random) => [
      ...times(14, (i) =>
        star([-1.2 + i * 0.19, random(i < 6 ? 1 : 1.75, 2.15), -1.4], random(0.05, 0.13), '#FFE6AE glow', 0, 0, random(0, 60)),
      ),
      symbol('M15.6 2.4A10 10 0 1 0 21.6 15.8A8.4 8.4 0 0 1 15.6 2.4Z', [0.5, 0.94, 0], 1.1, '#FFDC94 moon', { puff: 0.14 }).turn(0, -8, 8),
      puffs([0.46, 0.36, 0.22], 1, '#F2F4FF clay'),
      puffs([-0.2, 0.2, -0.5], 0.8, '#B4BEEC clay'),
      puffs([1.15, 0.5, -0.6], 0.8, '#B4BEEC clay'),
    ],
  },
};

export const COVER_IDS = Object.keys(COVERS);

/** The picture in pixels. Its foot lies in the shade of the backdrop's own colour. */
function paint(id, size) {
  const { ground, parts, stage = {}, shade = 0.76, ...still } = COVERS[id];
  const entry = { id: `cover-${id}`, colors: ['#FFFFFF', ground], category: 'mind' };
  const pixels = render(
    compose(entry, (random) => ({ ...still, ground, stage, parts: parts(random) })),
    size,
  );
  const tint = [1, 3, 5].map((i) => Number.parseInt(ground.slice(i, i + 2), 16) / 255);
  for (let i = 0; i < pixels.length; i += 4) {
    const x = ((i / 4) % size) / size,
      y = ((i / 4 / size) | 0) / size,
      k = shade * smooth(0.28, 0.82, y + 0.3 * (0.62 - x));
    for (let c = 0; c < 3; c++) pixels[i + c] *= 1 - k * (0.88 - 0.38 * tint[c]);
  }
  return pixels;
}

function main() {
  const ids = process.argv.slice(2);
  const at = ids.indexOf('--out');
  const folder = at < 0 ? fileURLToPath(new URL('../../../assets/images', import.meta.url)) : ids.splice(at, 2)[1];
  const unknown = ids.filter((id) => !COVER_IDS.includes(id));
  if (unknown.length) throw new Error(`No such cover: ${unknown.join(', ')}`);
  for (const sub of ['categories', 'thumbs/categories']) mkdirSync(join(folder, sub), { recursive: true });
  for (const id of ids.length ? ids : COVER_IDS) {
    const picture = createCanvas(SIZE, SIZE);
    const thumb = createCanvas(THUMB, THUMB);
    const small = thumb.getContext('2d');
    picture.getContext('2d').putImageData(new ImageData(paint(id, SIZE), SIZE, SIZE), 0, 0);
    small.imageSmoothingQuality = 'high';
    small.drawImage(picture, 0, 0, THUMB, THUMB);
    writeFileSync(join(folder, `categories/${id}.jpg`), picture.toBuffer('image/jpeg', 85));
    writeFileSync(join(folder, `thumbs/categories/${id}.webp`), thumb.toBuffer('image/webp', 82));
    console.log(id);
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) main();
