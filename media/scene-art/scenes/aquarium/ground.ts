import { BlendMode, BlurStyle, ClipOp, FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, mottle, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { hash01, lerp } from '@/kit/numbers/random';
import { GROUND } from '@/mini-apps/sleep/aquarium/pictures';

// The floor by day. The tank's shader lets dusk and moonlight fall on it.

const W = GROUND.width;
const H = GROUND.height;
const sand = GROUND.sand;
/** The whole tank is so high. */
const TANK = 812;
const s = 1.04;

const WATER = channels('#4FB3C9');
const FAR = channels('#1F7FA3');
const SAND = [channels('#E6D2A8'), channels('#B89C70')] as const;
const PEBBLES = ['#9C8B78', '#C9B79C', '#6F665F', '#D7CDBE', '#A07F68'].map(channels);
const ROCKS = [channels('#7D7268'), channels('#6A625B')] as const;
const WOOD = [channels('#8E6B4E'), channels('#4A3426')] as const;
const MOSS = channels('#5A9650');

/** What is blurred is painted at a part of its size: it looks the same, and takes a tenth of the time. */
const COARSE = 0.5;

function paintCoarse(canvas: SkCanvas, draw: (canvas: SkCanvas) => void) {
  const image = paintImage(Math.ceil(W * COARSE), Math.ceil(H * COARSE), (coarse) => {
    coarse.scale(COARSE, COARSE);
    draw(coarse);
  });
  const [whole, place] = [Skia.XYWHRect(0, 0, image.width(), image.height()), Skia.XYWHRect(0, 0, W, H)];
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.None);
  image.dispose();
}

/** Water swallows what is far away: hills of sand and, before them, a thicket that has only an outline left. */
function paintDistance(canvas: SkCanvas) {
  let dune = `M-20 ${H}`;
  for (let x = -20; x <= W + 20; x += 10) {
    dune += `L${x} ${sand - 0.1 * TANK - Math.abs(Math.sin(0.012 * x + 1)) * 0.08 * TANK - Math.sin(0.041 * x) * 8 * s}`;
  }
  // Its foot fades into the water.
  const shade = across(
    [0, sand - 0.2 * TANK],
    [0, sand],
    [
      [0, [6, 44, 66], 0.3],
      [1, [6, 44, 66], 0.14],
    ],
  );
  shade.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, 6, true));
  canvas.drawPath(shape(`${dune}L${W + 20} ${H}Z`), shade);

  for (let i = 0; i < 70; i++) {
    const x = W * hash01(1.7 * i + 0.4);
    const aside = Math.abs(x / W - 0.5) * 2;
    const high = TANK * (0.1 + 0.24 * aside * hash01(2.9 * i) + 0.06 * hash01(4.1 * i));
    const lean = (hash01(5.3 * i) - 0.5) * 46 * s;
    const wide = (2 + 4 * hash01(7.9 * i)) * s;
    const leaf = `M${x - wide} ${sand + 6}Q${x - wide} ${sand - high * 0.6} ${x + lean} ${sand - high}Q${x + wide} ${sand - high * 0.5} ${x + wide} ${sand + 6}Z`;
    canvas.drawPath(shape(leaf), fill(mix([4, 50, 74], [10, 78, 70], 0.5 * hash01(i)), 0.42, 1.2 + 2 * hash01(8.3 * i)));
  }
}

function paintSand(canvas: SkCanvas) {
  const bed = shape(`M0 ${sand + 6 * s}C${0.3 * W} ${sand - 8 * s} ${0.65 * W} ${sand + 10 * s} ${W} ${sand - 2 * s}V${H}H0Z`);
  const [bright, dark] = SAND;
  canvas.saveLayer();
  inside(canvas, bed, () => {
    canvas.drawPaint(
      across(
        [0, sand - 10],
        [0, H],
        [
          [0, bright, 1],
          [1, dark, 1],
        ],
      ),
    );
    paintCoarse(canvas, (coarse) => {
      coarse.clipRect(Skia.XYWHRect(0, sand - 10 * s, W, H), ClipOp.Intersect, false);
      coarse.drawPaint(mottle(mix(dark, BLACK, 0.55), [90 * s, 16 * s], 0.34, 3));
      coarse.drawPaint(mottle(mix(bright, WHITE, 0.4), [70 * s, 12 * s], 0.2, 8));
    });
    // Ripples that the water has left: low ridges, closer together the farther away they lie.
    for (let i = 0; i < 15; i++) {
      const near = (i + 0.5) / 15;
      const y = sand + (H - sand) * near ** 1.5 + 3 * s;
      const high = lerp(1.2, 6, near) * s;
      let ridge = `M-10 ${y}`;
      for (let x = -10; x <= W + 20; x += 14)
        ridge += `L${x} ${y + Math.sin(x * 0.021 + i * 1.3) * high + Math.sin(x * 0.057 + i * 2.1) * high * 0.5}`;
      canvas.drawPath(shape(ridge), line(mix(dark, BLACK, 0.5), high * 1.3, 0.16, high * 0.5));
      canvas.save();
      canvas.translate(0, -high);
      canvas.drawPath(shape(ridge), line(mix(bright, WHITE, 0.3), high * 0.8, 0.2, high * 0.4));
      canvas.restore();
    }
    canvas.drawPaint(mottle(BLACK, [0.9, 0.7], 0.2, 5, 1));
    for (let i = 0; i < 260; i++) {
      const x = W * hash01(1.1 * i);
      const y = sand + (H - sand) * hash01(2.3 * i);
      canvas.drawCircle(x, y, 0.8 + 0.9 * hash01(3.1 * i), fill(BLACK, 0.06 + 0.06 * hash01(i)));
      canvas.drawCircle(x + 0.6, y - 0.6, 0.5, fill(WHITE, 0.16));
    }
  });
  // Far sand fades into the water, whatever light that is in.
  canvas.drawPaint(
    across(
      [0, sand - 10],
      [0, sand + 40 * s],
      [
        [0, BLACK, 0.66],
        [1, BLACK, 0],
      ],
      BlendMode.DstOut,
    ),
  );
  canvas.restore();
}

function paintPebbles(canvas: SkCanvas) {
  const pebbles = Array.from({ length: 46 }, (_, i) => ({
    i,
    x: W * hash01(4.4 * i),
    y: sand + 8 * s + hash01(6.6 * i) ** 0.8 * (H - sand - 10 * s),
  }));
  for (const { i, x, y } of pebbles.sort((a, b) => a.y - b.y)) {
    const r = (3 + 6 * hash01(8.8 * i)) * s * lerp(0.55, 1.1, (y - sand) / (H - sand));
    const colour = PEBBLES[i % PEBBLES.length];
    canvas.save();
    canvas.translate(x, y);
    canvas.drawOval(Skia.XYWHRect(-r * 1.15, -0.15 * r, 2.5 * r, 0.95 * r), fill(BLACK, 0.34, 0.22 * r));
    canvas.rotate((hash01(9.1 * i) - 0.5) * 26, 0, 0);
    const stone = Skia.XYWHRect(-r, -0.7 * r, 2 * r, (1.1 + 0.3 * hash01(3.7 * i)) * r);
    canvas.drawOval(
      stone,
      around([-0.25 * r, -0.55 * r], 1.5 * r, [
        [0, mix(colour, WHITE, 0.42), 1],
        [0.4, colour, 1],
        [1, mix(colour, BLACK, 0.62), 1],
      ]),
    );
    canvas.restore();
  }
}

/** Tufts of moss: many small leaves, dark below and light on top. */
function paintMoss(canvas: SkCanvas, x: number, y: number, r: number, colour: Colour, seed: number) {
  for (let i = 0; i < 26; i++) {
    const turn = hash01(seed + 1.3 * i) * Math.PI * 2;
    const far = r * Math.sqrt(hash01(seed + 2.7 * i));
    const up = Math.sin(turn) * far * 0.6;
    const tone = mix(mix(colour, BLACK, 0.6), mix(colour, [220, 240, 150], 0.45), lerp(0.5 - (0.5 * up) / r, hash01(seed + 4.9 * i), 0.4));
    canvas.drawCircle(x + Math.cos(turn) * far, y + up, r * (0.12 + 0.14 * hash01(seed + 3.9 * i)), fill(tone, 0.8));
  }
}

const between = ([a, b, c, d]: number[], t: number) => (1 - t) ** 3 * a + 3 * t * (1 - t) ** 2 * b + 3 * t * t * (1 - t) * c + t ** 3 * d;

/** A rock's outline from its left foot over the top to its right foot, with the edges that water has left. */
function rockEdge(x: number, w: number, h: number) {
  const sides = [
    { across: [-0.5, -0.55, -0.25, 0.05], up: [-10 / h, 0.6, 1, 0.95] },
    { across: [0.05, 0.35, 0.55, 0.5], up: [0.95, 0.9, 0.4, -10 / h] },
  ];
  return sides.flatMap((side, half) =>
    Array.from({ length: 7 }, (_, i) => {
      const jag = 0.07 * (hash01(x + 3.1 * i + 11 * half) - 0.5);
      return [x + (between(side.across, i / 7) + jag) * w, sand - (between(side.up, i / 7) + jag) * h] as [number, number];
    }).concat(half ? [[x + 0.5 * w, sand + 10 * s]] : []),
  );
}

function paintRock(canvas: SkCanvas, x: number, w: number, h: number, colour: Colour) {
  const foot = sand + 10 * s;
  canvas.drawOval(Skia.XYWHRect(x - 0.6 * w, sand + 2 * s, 1.2 * w, 16 * s), fill(BLACK, 0.4, 6));
  const edge = rockEdge(x, w, h);
  const rock = shape(`M${edge.join('L')}Q${x} ${foot + 6 * s} ${edge[0]}Z`);
  const ridge: [number, number] = [x - 0.04 * w, sand - 0.62 * h];
  inside(canvas, rock, () => {
    canvas.drawPaint(
      across(
        [x - 0.3 * w, sand - h],
        [x + 0.4 * w, sand],
        [
          [0, mix(colour, WHITE, 0.2), 1],
          [0.45, colour, 1],
          [1, mix(colour, BLACK, 0.5), 1],
        ],
      ),
    );
    // Broken faces, each as bright as it looks up to the light.
    edge.forEach(([x1, y1], i) => {
      const [x2, y2] = edge[(i + 1) % edge.length];
      const up = (x2 - x1) / Math.hypot(x2 - x1, y2 - y1) - 0.35 * ((x1 - x) / w) + 0.5 * (hash01(x + 1.9 * i) - 0.5);
      const face = shape(
        `M${x1} ${y1}L${x2} ${y2}L${ridge[0] + (hash01(x + i) - 0.5) * 0.3 * w} ${ridge[1] + hash01(x + 2 * i) * 0.45 * h}Z`,
      );
      canvas.drawPath(face, fill(up > 0.4 ? mix(colour, WHITE, 0.7) : BLACK, Math.min(0.42, Math.abs(up - 0.4) * 0.55), 1.1 * s));
    });
    canvas.drawPaint(mottle(mix(colour, BLACK, 0.85), [22 * s, 13 * s], 0.42, x));
    canvas.drawPaint(mottle(mix(colour, WHITE, 0.6), [12 * s, 8 * s], 0.42, x + 7));
    canvas.drawPaint(mottle(BLACK, [3 * s, 2.4 * s], 0.3, x + 9, 2));
    canvas.drawPath(rock, line(mix(WATER, WHITE, 0.5), 2.4 * s, 0.35, 1.2));
    canvas.drawPaint(
      across(
        [0, sand - 0.45 * h],
        [0, foot],
        [
          [0, BLACK, 0],
          [1, BLACK, 0.45],
        ],
      ),
    );
  });
  // Sand has drifted against its foot.
  canvas.drawOval(Skia.XYWHRect(x - 0.58 * w, foot - 3 * s, 1.16 * w, 9 * s), fill(mix(SAND[0], FAR, 0.42), 0.85, 2.6));
  for (let j = 0; j < 14; j++) {
    const [x1, y1] = edge[2 + Math.floor(hash01(j + x) * 8)];
    const [x2, y2] = [x1 + (hash01(1.7 * j + x) - 0.5) * 0.12 * w, y1 + (2 + 7 * hash01(2 * j + x)) * s];
    paintMoss(canvas, x2, y2, (2.5 + 4 * hash01(3 * j + x)) * s, MOSS, j + x);
  }
}

/** Short grass that creeps over the far sand, thicker where stones and wood give shelter. */
function paintTurf(canvas: SkCanvas) {
  const shelters = [0.18, 0.42, 0.72, 0.84];
  for (let i = 0; i < 420; i++) {
    const aside = (hash01(1.9 * i) + hash01(2.3 * i) - 1) * 0.2;
    const x = W * (i % 3 ? shelters[i % 4] + aside : hash01(0.7 * i));
    const near = i / 420;
    const y = sand + (2 + 17 * near ** 1.4) * s;
    const high = (4 + 10 * hash01(3.3 * i)) * s * (0.7 + 0.5 * near);
    const lean = (hash01(4.7 * i) - 0.5) * high;
    const tone = mix(mix(MOSS, [30, 80, 60], 0.7 * hash01(5.9 * i)), FAR, 0.5 * (1 - near));
    canvas.drawPath(
      shape(`M${x} ${y}Q${x} ${y - 0.6 * high} ${x + lean} ${y - high}`),
      line(mix(tone, BLACK, 0.35 * hash01(i)), 1.3 * s, 0.85),
    );
  }
}

function paintWood(canvas: SkCanvas) {
  const [bright, dark] = WOOD;
  const at = (x: number, up: number) => `${x * W} ${sand - up * s}`;
  const trunk = shape(`M${at(0.36, -8)}C${at(0.42, 30)} ${at(0.5, 46)} ${at(0.6, 62)}C${at(0.61, 56)} ${at(0.53, 36)} ${at(0.47, -8)}Z`);
  const branch = shape(`M${at(0.5, 28)}C${at(0.56, 40)} ${at(0.6, 34)} ${at(0.66, 40)}C${at(0.62, 30)} ${at(0.57, 30)} ${at(0.51, 20)}Z`);
  canvas.drawOval(Skia.XYWHRect(0.33 * W, sand + 2 * s, 0.2 * W, 12 * s), fill(BLACK, 0.45, 5));
  for (const wood of [branch, trunk]) {
    inside(canvas, wood, () => {
      canvas.drawPaint(
        across(
          [0.44 * W, sand - 44 * s],
          [0.52 * W, sand - 8 * s],
          [
            [0, mix(bright, WHITE, 0.12), 1],
            [0.5, bright, 1],
            [1, mix(dark, BLACK, 0.4), 1],
          ],
        ),
      );
      canvas.save();
      canvas.rotate(-38, 0.47 * W, sand - 20 * s);
      canvas.drawPaint(mottle(mix(dark, BLACK, 0.7), [60 * s, 5 * s], 1.1, 4));
      canvas.drawPaint(mottle(mix(bright, WHITE, 0.5), [50 * s, 4 * s], 0.5, 9));
      canvas.restore();
      canvas.drawPath(wood, line(mix(WATER, WHITE, 0.55), 2 * s, 0.4, 1));
    });
  }
  for (let i = 0; i < 6; i++) paintMoss(canvas, W * (0.4 + 0.032 * i), sand - (19 + 8.2 * i) * s, (3 + 2.5 * hash01(i)) * s, MOSS, 3.3 * i);
}

function paintAirStone(canvas: SkCanvas) {
  const stone = Skia.RRectXY(Skia.XYWHRect(0.08 * W - 10 * s, sand + 2 * s, 20 * s, 9 * s), 4 * s, 4 * s);
  canvas.drawOval(Skia.XYWHRect(0.08 * W - 13 * s, sand + 7 * s, 28 * s, 7 * s), fill(BLACK, 0.4, 2));
  canvas.drawRRect(
    stone,
    across(
      [0, sand + 2 * s],
      [0, sand + 11 * s],
      [
        [0, [138, 143, 158], 1],
        [0.4, [92, 95, 107], 1],
        [1, [40, 42, 52], 1],
      ],
    ),
  );
  for (let i = 0; i < 24; i++)
    canvas.drawCircle(0.08 * W + (hash01(i) - 0.5) * 17 * s, sand + (3.5 + 6 * hash01(2.2 * i)) * s, 0.6 * s, fill(BLACK, 0.35));
}

/** The floor of the tank, in points. */
export function paintGround(canvas: SkCanvas) {
  paintCoarse(canvas, paintDistance);
  paintSand(canvas);
  paintWood(canvas);
  paintRock(canvas, 0.7 * W, 56 * s, 34 * s, ROCKS[1]);
  paintRock(canvas, 0.18 * W, 110 * s, 70 * s, ROCKS[0]);
  paintRock(canvas, 0.82 * W, 86 * s, 54 * s, ROCKS[0]);
  paintTurf(canvas);
  paintPebbles(canvas);
  paintAirStone(canvas);
}
