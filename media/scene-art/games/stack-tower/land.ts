import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { HILL, HOMES, homeSize, MEADOW, MEADOW_END } from '@/engine/games/stack-tower/sheet';
import { across, around, channels, fill, inside, line, onto, type Point, polygon, shape } from '@/kit/canvas/brush';
import { hex, mix } from '@/kit/numbers/colour';
import { hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { cloud } from '../../noise';

const SHADE = '#3D2B4A';
const BLADES = ['#C6DC8C', '#A8CB78', '#86B66A', '#6BA364', '#568F5E'].map(channels);

/** Grass grows in tufts; a tuft has a colour, and the light comes over the hill from the left. */
function grass(canvas: SkCanvas, places: Point[], size: (x: number, y: number) => number, light: (x: number, y: number) => number) {
  for (const [n, [x, y]] of places.entries()) {
    const high = size(x, y) * (0.6 + 0.8 * hash01(n));
    const tone = Math.min(3.99, Math.max(0, 4 * (1 - light(x, y)) + 1.6 * (cloud(x / 34, y / 17) - 0.5) + 1.1 * (hash01(n + 900) - 0.5)));
    const colour = hex(mix(BLADES[Math.floor(tone)], BLADES[Math.floor(tone) + 1], tone % 1));
    const lean = (hash01(n + 77) - 0.4) * high * 0.7;
    const blade = line(colour, Math.max(0.5, 0.16 * high), 0.85);
    canvas.drawPath(shape(`M${x} ${y} Q${x + 0.1 * lean} ${y - 0.6 * high} ${x + lean} ${y - high}`), blade);
  }
}

function flower(canvas: SkCanvas, x: number, y: number, size: number, kind: number) {
  const petal = fill(['#FFFDF4', '#F7D65C', '#F2A79A'][kind]);
  canvas.drawOval({ x: x - size * 1.1, y: y + size * 0.5, width: 2.4 * size, height: size * 0.9 }, fill(SHADE, 0.13));
  for (let n = 0; n < 6; n++) {
    const turn = (n / 6) * 2 * Math.PI + x;
    canvas.drawOval(
      {
        x: x + 0.62 * size * Math.cos(turn) - 0.42 * size,
        y: y + 0.42 * size * Math.sin(turn) - 0.3 * size,
        width: 0.84 * size,
        height: 0.6 * size,
      },
      petal,
    );
  }
  canvas.drawCircle(x, y - 0.06 * size, 0.36 * size, fill(kind === 0 ? '#F0BE45' : '#FFF3CF'));
}

const SLOPE = 'M-620 350 C-420 60 -220 -52 10 -52 C240 -52 430 50 620 350 Z';
/** How high the hill's edge is at `x`. */
const ridge = (x: number) => -52 + 0.00118 * (x - 10) ** 2;

export function drawHill(canvas: SkCanvas) {
  const [left, top, width, height] = HILL;
  canvas.translate(-left, -top);
  const hill = shape(SLOPE);
  canvas.drawPath(
    hill,
    around([-130, -60], 520, [
      [0, '#BDD888'],
      [0.2, '#A9CC7A'],
      [0.62, '#79AF69'],
      [1, '#5A955F'],
    ]),
  );
  const light = (x: number, y: number) => 1 - smoothstep(20, 500, Math.hypot(x + 130, 1.25 * (y + 60)));
  const places = Array.from({ length: 15_000 }, (_, n): Point => {
    const x = left + width * hash01(n + 0.31);
    const from = ridge(x) + 1;
    return [x, lerp(from, top + height, hash01(1.7 * n + 5) ** 1.25)];
  }).sort((a, b) => a[1] - b[1]);
  grass(canvas, places, (_, y) => 2.6 + 0.021 * (y + 60), light);
  for (let n = 0; n < 95; n++) {
    const [x, y] = [left + width * hash01(n + 4000), lerp(-30, 330, hash01(n + 5000) ** 1.2)];
    // They grow in patches, and none below the tower.
    if (y < ridge(x) + 8 || cloud(x / 60 + 9, y / 40) < 0.5 || (Math.abs(x) < 110 && Math.abs(y) < 46)) continue;
    flower(canvas, x, y, 2 + 0.0075 * (y + 60), cloud(x / 90, y / 90) < 0.46 ? 1 : n % 9 === 0 ? 2 : 0);
  }
  // What the tower throws on the grass, and the dark seam below it.
  const foot = (grow: number, x: number, y: number) => {
    const [wide, deep] = [(100 + 2 * grow) * 0.86, (100 + 2 * grow) * 0.27];
    return polygon([
      [x, y - deep],
      [x + wide, y],
      [x, y + deep],
      [x - wide, y],
    ]);
  };
  canvas.drawPath(foot(0, 34, 9), fill(SHADE, 0.3, 8));
  canvas.drawPath(foot(1.5, 3, 2), fill(SHADE, 0.4, 2.2));
  // It melts into the meadow when the view steps back.
  const melt = onto(
    across(
      [0, 250],
      [0, 348],
      [
        [0, '#000000', 0],
        [1, '#000000', 1],
      ],
    ),
    BlendMode.DstOut,
  );
  canvas.drawRect({ x: left, y: 250, width, height: 110 }, melt);
  for (const side of [-1, 1]) {
    const edge = onto(
      across(
        [side * 236, 0],
        [side * 326, 0],
        [
          [0, '#000000', 0],
          [1, '#000000', 1],
        ],
      ),
      BlendMode.DstOut,
    );
    canvas.drawRect({ x: side > 0 ? 236 : left, y: top, width: 94, height }, edge);
  }
}

function tree(canvas: SkCanvas, x: number, y: number, size: number, n: number) {
  const haze = smoothstep(8, -24, y) * 0.45;
  const tone = (text: string) => hex(mix(channels(text), channels('#B7D3D6'), haze));
  canvas.drawOval(
    { x: x - 0.35 * size, y: y - 0.14 * size, width: 1.9 * size, height: 0.34 * size },
    fill(SHADE, 0.16 * (1 - haze), 0.06 * size),
  );
  canvas.drawRect({ x: x - 0.06 * size, y: y - 0.7 * size, width: 0.12 * size, height: 0.72 * size }, fill(tone('#6E5148')));
  const poplar = n % 4 === 0;
  const crown = poplar
    ? [[0, -1.5, 0.34, 1.1]]
    : [
        [-0.26, -0.95, 0.42, 0.4],
        [0.28, -0.92, 0.4, 0.38],
        [0.02, -1.3, 0.46, 0.44],
      ];
  for (const [dx, dy, rx, ry] of crown) {
    const at: Point = [x + (dx - 0.3 * rx) * size, y + (dy - 0.45 * ry) * size];
    const leaves = around(at, 1.5 * ry * size, [
      [0, tone('#B5D483')],
      [0.35, tone('#84B56D')],
      [1, tone('#4F8A5F')],
    ]);
    canvas.drawOval({ x: x + (dx - rx) * size, y: y + (dy - ry) * size, width: 2 * rx * size, height: 2 * ry * size }, leaves);
  }
}

function cottage(canvas: SkCanvas, x: number, y: number, size: number, roof: string) {
  const s = size;
  canvas.drawOval({ x: x - 0.6 * s, y: y - 0.12 * s, width: 2.1 * s, height: 0.3 * s }, fill(SHADE, 0.17, 0.05 * s));
  canvas.drawPath(
    polygon([
      [x - 0.6 * s, y],
      [x - 0.6 * s, y - 0.5 * s],
      [x - 0.15 * s, y - 0.86 * s],
      [x + 0.25 * s, y - 0.46 * s],
      [x + 0.25 * s, y + 0.04 * s],
    ]),
    fill('#FBF1DE'),
  );
  canvas.drawPath(
    polygon([
      [x + 0.25 * s, y + 0.04 * s],
      [x + 0.25 * s, y - 0.46 * s],
      [x + 0.95 * s, y - 0.54 * s],
      [x + 0.95 * s, y - 0.06 * s],
    ]),
    fill('#D9C3B4'),
  );
  canvas.drawPath(
    polygon([
      [x - 0.2 * s, y - 0.92 * s],
      [x + 0.55 * s, y - 0.98 * s],
      [x + 1.04 * s, y - 0.5 * s],
      [x + 0.3 * s, y - 0.4 * s],
    ]),
    fill(roof),
  );
  canvas.drawLine(x - 0.2 * s, y - 0.92 * s, x - 0.68 * s, y - 0.44 * s, line(roof, 0.09 * s));
  canvas.drawRect({ x: x - 0.3 * s, y: y - 0.36 * s, width: 0.24 * s, height: 0.36 * s }, fill('#A9705A'));
  canvas.drawRect({ x: x + 0.5 * s, y: y - 0.36 * s, width: 0.18 * s, height: 0.17 * s }, fill('#7F98AE'));
}

/** Far hills, fields between hedges, a brook and a way to the town. */
export function drawMeadow(canvas: SkCanvas) {
  const [, top, width, height] = MEADOW;
  const low = top + height;
  canvas.translate(0, -top);
  const hills = (y: number, high: number, seed: number) =>
    polygon([
      ...Array.from({ length: 85 }, (_, n): Point => [5 * n - 4, y - high * (0.5 + 1.1 * cloud((5 * n) / 88 + seed, seed))]),
      [width + 4, low],
      [-4, low],
    ]);
  canvas.drawPath(
    hills(-24, 44, 3),
    across(
      [0, -80],
      [0, -16],
      [
        [0, '#A9C6D4', 0.75],
        [1, '#BBD5CE', 0.95],
      ],
    ),
  );
  canvas.drawPath(
    hills(-17, 26, 11),
    across(
      [0, -50],
      [0, -6],
      [
        [0, '#9CC3B4'],
        [1, '#B4D2A8'],
      ],
    ),
  );
  const land = hills(-11, 9, 21);
  canvas.drawPath(
    land,
    across(
      [0, -14],
      [0, low],
      [
        [0, '#B6D592'],
        [0.3, '#A2CA80'],
        [1, MEADOW_END.day],
      ],
    ),
  );
  inside(canvas, land, () => {
    // Fields lie flat: far ones are narrow strips.
    for (let n = 0; n < 26; n++) {
      const y = lerp(-8, 150, hash01(n + 11) ** 1.8);
      const [wide, deep] = [lerp(44, 150, hash01(n + 21)), 2.5 + 0.11 * (y + 12)];
      const x = width * hash01(n + 31);
      const field = polygon([
        [x - wide / 2 + deep, y - deep],
        [x + wide / 2 + deep, y - 0.8 * deep],
        [x + wide / 2 - deep, y + deep],
        [x - wide / 2 - deep, y + 0.7 * deep],
      ]);
      canvas.drawPath(
        field,
        fill(['#D8DE8E', '#8FC07A', '#C6DC92', '#7FB573', '#E3D48A'][n % 5], 0.34 * smoothstep(170, 60, y), 0.5 + 0.02 * y),
      );
    }
    const way = shape(
      'M176 300 C150 236 246 196 236 140 C230 98 172 84 190 52 C200 34 214 22 207 2 L209 2 C219 24 210 38 203 54 C192 84 262 96 268 140 C274 200 202 238 258 300 Z',
    );
    canvas.drawPath(
      way,
      across(
        [0, 0],
        [0, 290],
        [
          [0, '#F1E2BC', 0.85],
          [0.6, '#EAD6A8', 0.8],
          [1, '#E0CB9A', 0],
        ],
      ),
    );
    const tufts = Array.from({ length: 5200 }, (_, n): Point => [width * hash01(n + 0.7), lerp(8, low - 2, hash01(n + 9000) ** 0.8)]).sort(
      (a, b) => a[1] - b[1],
    );
    const offWay = tufts.filter(([x, y]) => !way.contains(x, y) && !(y > low - 50 && hash01(x + y) < (y - low + 50) / 45));
    grass(
      canvas,
      offWay,
      (_, y) => 1 + 0.021 * y,
      (x, y) => 0.62 - 0.0011 * y + 0.0004 * (200 - x),
    );
    for (let n = 0; n < 150; n++) {
      const [x, y] = [width * hash01(n + 640), lerp(50, 240, hash01(n + 740))];
      if (cloud(x / 40, y / 30) > 0.52 && !way.contains(x, y)) flower(canvas, x, y, 0.7 + 0.008 * y, n % 5 === 0 ? 2 : n % 3 ? 0 : 1);
    }
  });
  const things = [
    ...Array.from({ length: 30 }, (_, n) => ({ x: width * hash01(9 * n + 2), y: lerp(-12, 16, hash01(4 * n + 1)), n, size: 8 })),
    ...[
      [18, 44],
      [52, 66],
      [352, 40],
      [396, 72],
      [318, 60],
      [104, 38],
    ].map(([x, y], n) => ({ x, y, n: n + 1, size: 8 })),
  ].filter(({ x, y }) => y < 18 || Math.abs(x - 206) > 60);
  const all = [
    ...things.map((t) => ({ y: t.y, draw: () => tree(canvas, t.x, t.y, t.size + 0.16 * (t.y + 12), t.n) })),
    ...HOMES.map((h) => ({ y: h.y, draw: () => cottage(canvas, h.x, h.y, homeSize(h.y), h.roof) })),
  ];
  for (const { draw } of all.sort((a, b) => a.y - b.y)) draw();
}
