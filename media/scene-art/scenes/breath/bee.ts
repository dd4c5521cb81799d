import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, onto, type Point, placed, shape } from '@/kit/canvas/brush';
import { mix, rgba } from '@/kit/numbers/colour';
import { lerp, rng } from '@/kit/numbers/random';

// A bee from above, 100 long, its head at the top. 0, 0 is where its wings grow. Light falls from the upper left.

const oval = (x: number, y: number, rx: number, ry: number) => Skia.Path.Oval(Skia.XYWHRect(x - rx, y - ry, 2 * rx, 2 * ry));

/** Half the abdomen's width, from its waist to its tip. */
const HALVES = [11, 16.5, 19.6, 21, 21.3, 20.8, 19.5, 17.6, 15.2, 12, 7.6, 1.5];
const [WAIST, TIP] = [11, 66];

/** The rings of the abdomen: where each begins, and whether it is a light one. */
const BANDS: [from: number, to: number, light: boolean][] = [
  [8, 19, true],
  [19, 27, false],
  [27, 34, true],
  [34, 42, false],
  [42, 48, true],
  [48, 55, false],
  [55, 60, true],
  [60, 72, false],
];

const DARK = '#24150D';
const BROWN = '#4A2A14';
const AMBER = '#E08E1F';
const GOLD = '#F7BE4B';
const PALE = '#FFE7A8';

const blend = (from: string, to: string, t: number) => rgba(mix(channels(from), channels(to), Math.min(1, Math.max(0, t))), 1);

export function drawBee(canvas: SkCanvas) {
  const chance = rng(7);
  // Her shadow on the flower.
  for (const [x, y, rx, ry] of [
    [0, -20, 10, 9],
    [0, 0, 16, 15],
    [0, 36, 20, 30],
  ])
    canvas.drawPath(oval(x + 9, y + 4, rx, ry), fill('#1E1204', 0.5, 4.5));
  canvas.saveLayer();
  drawLegs(canvas);
  drawAbdomen(canvas, chance);
  drawHead(canvas, chance);
  drawThorax(canvas, chance);
  const light = across(
    [-18, -24],
    [22, 44],
    [
      [0, '#FFEFC0', 0.3],
      [0.4, '#FFEFC0', 0],
      [0.6, '#2A1206', 0.06],
      [1, '#2A1206', 0.5],
    ],
  );
  canvas.drawRect(Skia.XYWHRect(-60, -60, 120, 140), onto(light));
  canvas.restore();
}

type Chance = () => number;

function hair(canvas: SkCanvas, x: number, y: number, angle: number, length: number, bend: number, width: number, colour: string) {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  const path = Skia.PathBuilder.Make()
    .moveTo(x, y)
    .quadTo(x + 0.5 * length * dx - bend * dy, y + 0.5 * length * dy + bend * dx, x + length * dx, y + length * dy)
    .detach();
  canvas.drawPath(path, line(colour, width));
}

function drawAbdomen(canvas: SkCanvas, chance: Chance) {
  const outline = abdomen();
  canvas.drawPath(outline, fill(BROWN));
  inside(canvas, outline, () => {
    for (const [from, to, light] of BANDS) {
      const band = arcBand(from, to);
      canvas.drawPath(
        band,
        light
          ? across(
              [-20, 0],
              [20, 0],
              [
                [0, '#B5661A'],
                [0.3, GOLD],
                [0.6, AMBER],
                [1, '#8A4712'],
              ],
            )
          : fill(DARK),
      );
    }
    // Each ring is covered a little by the one before.
    for (const [from] of BANDS) canvas.drawPath(arcLine(from), line('#1A0D06', 1.6, 0.45, 1));
    // It is round: darker towards the far side and the tip.
    canvas.drawPath(
      outline,
      across(
        [-22, 20],
        [24, 50],
        [
          [0, '#1A0D06', 0],
          [0.55, '#1A0D06', 0.05],
          [1, '#1A0D06', 0.62],
        ],
      ),
    );
    canvas.drawPath(
      outline,
      across(
        [0, 40],
        [0, 72],
        [
          [0, '#1A0D06', 0],
          [1, '#1A0D06', 0.5],
        ],
      ),
    );
  });
  // A short fur of light hairs at the edge of each ring.
  for (const [from, to, light] of BANDS) {
    const count = light ? 420 : 170;
    for (let i = 0; i < count; i++) {
      const u = 2 * chance() - 1;
      const y = lerp(from, to, chance()) + sag(u);
      const reach = halfAt(y);
      if (reach <= 2) continue;
      const x = u * reach * 0.97;
      const lit = 0.62 - 0.45 * u + 0.25 * (chance() - 0.5);
      const colour = light ? blend('#9A5414', PALE, lit) : blend('#140A05', '#7A4A20', lit * 0.8);
      hair(canvas, x, y, Math.PI / 2 + 0.55 * u + 0.3 * (chance() - 0.5), 2.6 + 2.2 * chance(), 0.4 * u, 0.26, colour);
    }
  }
  canvas.drawPath(oval(-8, 30, 4.5, 15), fill('#FFF3CF', 0.34, 3.6));
}

function halfAt(y: number) {
  const at = Math.min(HALVES.length - 1.001, Math.max(0, ((y - WAIST) / (TIP - WAIST)) * (HALVES.length - 1)));
  return lerp(HALVES[Math.floor(at)], HALVES[Math.floor(at) + 1], at % 1);
}

function abdomen() {
  const path = Skia.PathBuilder.Make();
  const at = (i: number, side: number) => [side * HALVES[i], lerp(WAIST, TIP, i / (HALVES.length - 1))] as const;
  path.moveTo(...at(0, -1));
  const outline = [...HALVES.map((_, i) => at(i, -1)), ...HALVES.map((_, i) => at(HALVES.length - 1 - i, 1))];
  // Through the middles of the sides, with the corners as handles: the outline has none left.
  outline.forEach(([x, y], i) => {
    const [nx, ny] = outline[(i + 1) % outline.length];
    path.quadTo(x, y, (x + nx) / 2, (y + ny) / 2);
  });
  return path.close().detach();
}

const sag = (u: number) => 3.4 * (1 - u * u);

const arcLine = (y: number) =>
  Skia.PathBuilder.Make()
    .moveTo(-26, y - 1)
    .quadTo(0, y + 7, 26, y - 1)
    .detach();

const arcBand = (from: number, to: number): SkPath =>
  Skia.PathBuilder.Make()
    .moveTo(-26, from - 1)
    .quadTo(0, from + 7, 26, from - 1)
    .lineTo(26, to - 1)
    .quadTo(0, to + 7, -26, to - 1)
    .close()
    .detach();

function drawThorax(canvas: SkCanvas, chance: Chance) {
  canvas.drawPath(
    oval(0, 0, 16, 15.5),
    around([-4, -5], 22, [
      [0, '#8A5A22'],
      [0.6, '#5E3814'],
      [1, '#2A170A'],
    ]),
  );
  // Long fur, from the rim inwards, so that the hairs of the middle lie on top.
  const hairs = Array.from({ length: 4200 }, () => {
    const r = Math.sqrt(chance());
    const a = 2 * Math.PI * chance();
    return { r, a };
  }).sort((one, other) => other.r - one.r);
  for (const { r, a } of hairs) {
    const x = 15.5 * r * Math.cos(a);
    const y = 15 * r * Math.sin(a);
    const lit = 0.58 - 0.34 * (x / 16) - 0.3 * (y / 16) - 0.22 * r + 0.3 * (chance() - 0.5);
    const bald = Math.hypot(x / 5.5, (y - 1) / 6) < 1; // a darker spot in the middle
    const colour = blend(bald ? '#2E1A0B' : '#5A330F', bald ? '#B97A2C' : '#FFDB8C', lit);
    hair(canvas, x, y, a + 0.5 * (chance() - 0.5), 2.8 + 3 * r + 1.6 * chance(), 1.4 * (chance() - 0.5), 0.24, colour);
  }
}

function drawHead(canvas: SkCanvas, chance: Chance) {
  for (const side of [-1, 1]) {
    // An elbowed feeler.
    const feeler = Skia.PathBuilder.Make()
      .moveTo(side * 3, -27)
      .quadTo(side * 5, -33, side * 9, -35.5)
      .quadTo(side * 13, -38.5, side * 15.5, -45)
      .detach();
    canvas.drawPath(feeler, line('#1B0F08', 1.7));
    canvas.drawPath(feeler, line('#7A5230', 0.5, 0.7));
  }
  const head = shape('M0 -31C6 -31 11.5 -27.5 12 -21.5C12 -16 6.5 -13 0 -13C-6.5 -13 -12 -16 -12 -21.5C-11.5 -27.5 -6 -31 0 -31Z');
  canvas.drawPath(
    head,
    around([-3, -25], 14, [
      [0, '#5A3A20'],
      [1, '#1E110A'],
    ]),
  );
  for (const side of [-1, 1]) {
    const eye = shape('M8 -28.6C12 -27 13.8 -22.6 12.6 -18.4C11.8 -16 9.6 -16 8.6 -18.4C7.4 -21.6 6.6 -25.6 8 -28.6Z', side, 1);
    canvas.drawPath(
      eye,
      across(
        [side * 6, -28],
        [side * 13, -16],
        [
          [0, '#4B3626'],
          [0.5, '#1A0F0A'],
          [1, '#0D0705'],
        ],
      ),
    );
    canvas.drawPath(oval(side * 9.6 - 0.6, -25, 0.9, 2.2), fill('#FFFFFF', side < 0 ? 0.75 : 0.4, 0.5));
  }
  for (let i = 0; i < 700; i++) {
    const u = 2 * chance() - 1;
    const x = 6.5 * u;
    const y = -16 - 13 * chance();
    const lit = 0.55 - 0.4 * u + 0.3 * (chance() - 0.5);
    hair(canvas, x, y, -Math.PI / 2 + 0.9 * u + 0.5 * (chance() - 0.5), 2 + 1.6 * chance(), 0.4, 0.25, blend('#24130A', '#B98646', lit));
  }
}

/** The joints of the three legs of one side, from the body outwards. */
const LEGS: Point[][] = [
  [
    [9, -9],
    [18, -17],
    [22, -27],
    [27, -30],
  ],
  [
    [13, 1],
    [26, 1],
    [35, 8],
    [41, 8],
  ],
  [
    [11, 10],
    [23, 18],
    [30, 33],
    [35, 40],
  ],
];

function drawLegs(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    LEGS.forEach((joints, i) => {
      const widths = [3, i === 2 ? 3.6 : 2.4, 1.3];
      joints.slice(1).forEach(([x, y], k) => {
        const [x0, y0] = joints[k];
        const part = Skia.PathBuilder.Make()
          .moveTo(side * x0, y0)
          .lineTo(side * x, y)
          .detach();
        canvas.drawPath(part, line('#1B0F08', widths[k]));
        canvas.drawPath(part, line('#6E4523', 0.35 * widths[k], 0.8));
      });
    });
    // What she has gathered.
    const load = oval(side * 27, 26, 3.6, 5.4);
    placed(canvas, [0, 0], 0, () =>
      canvas.drawPath(
        load,
        around([side * 27 - 1.2, 23.5], 7, [
          [0, '#FFE08A'],
          [0.6, '#F2A92E'],
          [1, '#A8620F'],
        ]),
      ),
    );
  }
}

const HIND = 'M1 2C7 7 19 18 25 31C28 38 25 43 19 41C10 37 3 19 1 2Z';
const FORE = 'M0 0C10 -5 34 0 50 15C58 23 59 31 50 32C34 33 9 16 0 0Z';
const EDGE = 'M0 0C10 -5 34 0 50 15';
const VEINS = {
  hind: 'M1 2C9 12 17 22 21 37M3 8C7 18 12 28 17 38M9 14C12 15 15 17 17 21M14 25C16 25 18 26 20 29',
  fore: 'M2 0C18 0 36 8 50 23M3 3C16 9 32 20 46 30M4 5C12 14 22 21 34 27M20 3C20 7 21 9 23 13M31 7C31 12 30 15 29 18M40 13C41 18 41 21 38 24M18 12C18 15 17 17 15 18M28 18C28 21 27 23 25 24',
};

/** The two wings of the right side, half open. They grow from 0, 0. */
export function drawWings(canvas: SkCanvas) {
  for (const [wing, veins] of [
    [shape(HIND), VEINS.hind],
    [shape(FORE), VEINS.fore],
  ] as const) {
    canvas.drawPath(
      wing,
      across(
        [0, 0],
        [50, 30],
        [
          [0, '#EBCB92', 0.6],
          [0.25, '#F6F3E8', 0.34],
          [0.7, '#E4EEF4', 0.28],
          [1, '#D3E2EC', 0.4],
        ],
      ),
    );
    inside(canvas, wing, () => {
      // Thin skins shimmer.
      canvas.drawPath(
        wing,
        across(
          [6, 0],
          [32, 36],
          [
            [0, '#FFFFFF', 0],
            [0.4, '#FFFFFF', 0.5],
            [0.52, '#C8DCFF', 0.22],
            [0.7, '#FFD6EA', 0.2],
            [1, '#FFF2C8', 0.1],
          ],
        ),
      );
      canvas.drawPath(shape(veins), line('#5E4026', 0.42, 0.62));
    });
    canvas.drawPath(wing, line('#6B4B2E', 0.45, 0.6));
  }
  canvas.drawPath(shape(EDGE), line('#4E331B', 0.9, 0.75)); // the strong front edge
}

/** The same wings while they beat, too fast for the eye. */
export function drawBeat(canvas: SkCanvas) {
  const beats = 26;
  for (let i = 0; i < beats; i++) {
    const swing = i / (beats - 1);
    const turn = lerp(-0.95, 0.42, swing);
    const edge = (2 * swing - 1) ** 4; // a wing rests a moment where it turns
    placed(canvas, [0, 0], turn, () => {
      canvas.drawPath(shape(FORE), fill('#DCE6EA', 0.045 + 0.09 * edge, 0.8));
      canvas.drawPath(shape(EDGE), line('#5A4026', 0.9, 0.07 + 0.4 * edge, 0.5));
      if (i % 2) canvas.drawPath(shape(HIND), fill('#DCE6EA', 0.045, 0.8));
    });
  }
}
