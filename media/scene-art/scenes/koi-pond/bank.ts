import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint, oval, type Point, placed, shape } from '@/kit/canvas/brush';
import { type Rand, rng } from '@/kit/numbers/random';
import { GRASS, STONES, TUFT } from '@/mini-apps/sleep/koi-pond/pictures';
import { blend, blobPath, drawShade } from './ink';

const STONE_COLOURS = ['#8E8A80', '#7D7A73', '#9A9286', '#6F6C68', '#A39C90'];

/** Fine grain, in grey: noise comes in colours. */
function newGrain(seed: number) {
  const grain = newPaint(BlendMode.SoftLight);
  grain.setShader(Skia.Shader.MakeFractalNoise(0.16, 0.2, 4, seed, 0, 0));
  const grey = [0.5, 0.5, 0, 0, 0];
  grain.setColorFilter(Skia.ColorFilter.MakeMatrix([...grey, ...grey, ...grey, 0, 0, 0, 0, 1]));
  return grain;
}

/** Many small tufts, thinner towards the edge of their cushion. */
function paintMoss(canvas: SkCanvas, x: number, y: number, r: number, rand: Rand) {
  canvas.drawCircle(x, y, r * 0.85, fill('#4C6A32', 0.5, 2.5));
  for (let j = 0; j < 26; j++) {
    const far = r * Math.sqrt(rand()) * 1.05;
    const turn = rand() * 6.28;
    const size = 0.7 + 1.1 * rand();
    canvas.drawCircle(x + Math.cos(turn) * far, y + Math.sin(turn) * far, size, fill(blend('#8FAE58', '#45632E', rand()), 0.6));
  }
}

/** A stone of the edge around (0, 0): moss where it leans on the bank, wet where it stands in the water. */
export function paintStone(canvas: SkCanvas, kind: number, way: number) {
  const rand = rng(4242 + 31 * kind + way);
  const r = STONES.radius;
  const [wx, wy] = [Math.cos((way * Math.PI) / 4), Math.sin((way * Math.PI) / 4)];
  const colour = STONE_COLOURS[(kind + way) % STONE_COLOURS.length];
  const stone = blobPath(0, 0, r, r * (0.78 + 0.2 * rand()), 0.28, rand, 9);
  drawShade(canvas, stone, [1.2, 1.8], 1.6, 0.5);
  const tones = around([-0.35 * r, -0.45 * r], 1.5 * r, [
    [0, blend(colour, '#FFF6E4', 0.42)],
    [0.38, blend(colour, '#FFFFFF', 0.08)],
    [0.78, blend(colour, '#1C1A18', 0.34)],
    [1, blend(colour, '#12201E', 0.68)],
  ]);
  canvas.drawPath(stone, tones);
  inside(canvas, stone, () => {
    if (rand() < 0.3) {
      const turn = rand() * 6.28;
      const [from, to] = [turn, turn + 0.5].map((angle) => [Math.cos(angle) * r, Math.sin(angle) * r]);
      const vein = shape(`M${from}Q${(rand() - 0.5) * r} ${(rand() - 0.5) * r} ${-to[0]} ${-to[1]}`);
      canvas.drawPath(vein, line('#F4EFE2', 0.6 + rand(), 0.35));
    }
    canvas.drawRect(oval(0, 0, 1.3 * r), newGrain(3 + kind));
    const cushions = 2 + Math.floor(3 * rand());
    for (let i = 0; i < cushions; i++) {
      const x = -0.4 * r * wx + (rand() - 0.5) * r;
      const y = -0.4 * r * wy + (rand() - 0.5) * r;
      paintMoss(canvas, x, y, r * (0.25 + 0.25 * rand()), rand);
    }
    canvas.drawCircle(0.9 * r * wx, 0.9 * r * wy, 0.6 * r, fill('#0C2420', 0.42, 3.5));
  });
  canvas.drawOval(oval(-0.35 * r, -0.4 * r, 0.18 * r, 0.12 * r), fill('#FFFFFF', 0.3, 2));
}

/** A blade of grass or an iris leaf: broad at its foot, bent a little, and pointed. */
function blade([x, y]: Point, [tipX, tipY]: Point, width: number, bend: number) {
  const [dx, dy] = [tipX - x, tipY - y];
  const long = Math.hypot(dx, dy) || 1;
  const [nx, ny] = [(-dy / long) * width, (dx / long) * width];
  const [midX, midY] = [x + dx * 0.55 - dy * bend, y + dy * 0.55 + dx * bend];
  const path = Skia.PathBuilder.Make();
  path.moveTo(x - nx / 2, y - ny / 2);
  path.quadTo(midX - nx * 0.55, midY - ny * 0.55, tipX, tipY);
  path.quadTo(midX + nx * 0.55, midY + ny * 0.55, x + nx / 2, y + ny / 2);
  return path.close().detach();
}

/** Grass that repeats: the eye feels it more than it sees it. */
export function paintGrass(canvas: SkCanvas) {
  const rand = rng(17);
  const { width, height } = GRASS;
  canvas.drawPaint(fill('#4A6639'));
  for (let i = 0; i < 900; i++) {
    const [x, y] = [rand() * width, rand() * height];
    const tip = [(rand() - 0.5) * 7, -(4 + 6 * rand())] as const;
    const grass = blade([0, 0], tip, 1.5, (rand() - 0.5) * 0.4);
    const paint = fill(blend('#7C9E54', '#2C4526', rand()), 0.75);
    for (const dx of [-width, 0, width]) {
      for (const dy of [0, height]) placed(canvas, [x + dx, y + dy], 0, () => canvas.drawPath(grass, paint));
    }
  }
}

export function paintTuft(canvas: SkCanvas, kind: number) {
  const rand = rng(300 + kind);
  const length = -TUFT.top * (0.62 + 0.38 * rand());
  for (let j = 0; j < 6; j++) {
    const lean = 0.25 * (j - 2.5) + 0.2 * (rand() - 0.5);
    const tip = [1.05 * length * Math.sin(lean), -0.85 * length * Math.cos(lean)] as const;
    const grass = blade([(j - 2.5) * 0.9, 0], tip, 2.6, (rand() - 0.5) * 0.3 + lean * 0.2);
    drawShade(canvas, grass, [1.4, 2], 1, 0.3);
    canvas.drawPath(grass, fill(blend('#7FA35A', '#2E4626', 0.6 * rand())));
  }
}

const FALL = shape('M0 0C.2 .5 .62 .72 .98 .26Q.9 0 .98 -.26C.62 -.72 .2 -.5 0 0Z', 12.5, 10);
const STANDARD = shape('M0 0C.2 .5 .62 .72 .98 .26Q.9 0 .98 -.26C.62 -.72 .2 -.5 0 0Z', 9, 6.5);

function paintIrisFlower(canvas: SkCanvas, [x, y]: Point, turned: number) {
  for (const [petal, long, turn] of [
    [FALL, 12.5, 0],
    [STANDARD, 9, Math.PI / 3],
  ] as const) {
    for (let q = 0; q < 3; q++) {
      placed(canvas, [x, y], (2 * Math.PI * q) / 3 - Math.PI / 2 + turn + turned, () => {
        drawShade(canvas, petal, [0.8, 1.2], 1.1, 0.4);
        const hue = q === 0 ? '#9C88E8' : '#7A64D0';
        const tones = across(
          [0, 0],
          [long, 0],
          [
            [0.12, '#FFE27A'],
            [0.32, blend(hue, '#F2ECFF', 0.55)],
            [0.62, hue],
            [1, blend(hue, '#3E2C8E', turn ? 0.1 : 0.4)],
          ],
        );
        canvas.drawPath(petal, tones);
      });
    }
  }
  canvas.drawCircle(x, y, 1.7, fill('#FFD45E'));
}

/** A clump of irises around (0, 0). */
export function paintIris(canvas: SkCanvas) {
  const rand = rng(58);
  for (let k = -4; k <= 4; k++) {
    const angle = -Math.PI / 2 + 0.22 * k;
    const long = 40 + 26 * rand();
    const foot = [3 * k, 22] as const;
    const tip = [foot[0] + long * Math.cos(angle), foot[1] + long * Math.sin(angle)] as const;
    const leaf = blade(foot, tip, 5, k * 0.035);
    const shift = rand();
    drawShade(canvas, leaf, [3, 5], 2.2, 0.34);
    const tones = across(foot, tip, [
      [0, blend('#2F5530', '#16301E', 0.4)],
      [0.5, blend('#6FA05A', '#2F5530', 0.5 * shift)],
      [1, blend('#A5CC7C', '#6FA05A', shift)],
    ]);
    canvas.drawPath(leaf, tones);
    canvas.drawPath(blade(foot, tip, 0.9, k * 0.035), fill('#1F3D22', 0.35));
  }
  for (let m = 0; m < 3; m++) {
    const flower = [16 * (m - 1), -18 - 12 * (m % 2)] as const;
    canvas.drawPath(blade([4 * (m - 1), 22], flower, 3, 0.03 * (1 - m)), fill('#5C8A4A'));
    paintIrisFlower(canvas, flower, 0.12 * Math.sin(m * 2));
  }
}

/** Lobes of a maple leaf: where they point, and how far they reach. The stem leaves opposite the longest. */
const LOBES = [
  [0, 1],
  [0.8, 0.94],
  [1.62, 0.72],
  [2.42, 0.4],
  [-2.42, 0.4],
  [-1.62, 0.72],
  [-0.8, 0.94],
];

/** A leaf of a Japanese maple: slender lobes with deep cuts between them. */
function mapleLeaf(cx: number, cy: number, r: number, turn: number) {
  const path = Skia.PathBuilder.Make();
  const at = (angle: number, far: number) => [cx + Math.cos(turn + angle) * far * r, cy + Math.sin(turn + angle) * far * r] as const;
  path.moveTo(...at(-0.4, 0.3));
  for (const [i, [angle, long]] of LOBES.entries()) {
    const next = LOBES[(i + 1) % LOBES.length][0];
    const cut = i === 3 ? Math.PI : angle + (next - angle) / 2;
    path.cubicTo(...at(angle - 0.42, 0.52 * long), ...at(angle - 0.13, 0.78 * long), ...at(angle, 1.12 * long));
    path.cubicTo(...at(angle + 0.13, 0.78 * long), ...at(angle + 0.42, 0.52 * long), ...at(i === 6 ? -0.4 : cut, i === 3 ? 0.08 : 0.3));
  }
  return path.close().detach();
}

/** Where the branch is, from the pond's corner at 0 to its tip at 1. */
const alongBranch = (t: number) =>
  [(1 - t) ** 2 * 4 - 2 * t * (1 - t) * 60 - t * t * 130, (1 - t) ** 2 * -4 + 2 * t * (1 - t) * 30 + t * t * 36] as const;

/** A maple that reaches in from the upper right corner, which is (0, 0). */
export function paintMaple(canvas: SkCanvas) {
  const rand = rng(77);
  const leaves = Array.from({ length: 16 }, () => {
    const g = rand();
    return { x: -(10 + 120 * g), y: 6 + 90 * rand() * (1 - 0.6 * g), r: 11 + 8 * rand(), turn: 6.28 * rand(), red: rand() };
  });
  for (const { x, y, r, turn } of leaves) drawShade(canvas, mapleLeaf(x, y, 1.2 * r, turn), [-18, 34], 8, 0.28);

  const bark = across(
    [-66, 18],
    [-60, 31],
    [
      [0, '#7A5A42'],
      [0.5, '#4A3324'],
      [1, '#2A1B14'],
    ],
  );
  canvas.drawPath(shape('M4 -7.5Q-60 27.5 -130 35.5Q-60 33 4 .5Z'), bark);
  for (const { x, y, r, turn } of leaves) {
    // Each leaf hangs on a twig from the nearest place of the branch.
    const [wx, wy] = alongBranch(Math.min(1, Math.max(0, (-x - 14) / 134)));
    const [sx, sy] = [x - Math.cos(turn) * r * 0.3, y - Math.sin(turn) * r * 0.3];
    canvas.drawPath(shape(`M${wx} ${wy}Q${(wx + sx) / 2 + 5} ${(wy + sy) / 2} ${sx} ${sy}`), line('#4A3324', 1.3));
  }
  for (const { x, y, r, turn, red } of leaves) {
    const leaf = mapleLeaf(x, y, r, turn);
    drawShade(canvas, leaf, [1.5, 3], 1.8, 0.42);
    const tones = across(
      [x - 0.7 * r, y - 0.8 * r],
      [x + 0.7 * r, y + 0.8 * r],
      [
        [0, blend('#F08A3C', '#FFD27A', 0.35 + 0.3 * red), 0.97],
        [0.45, blend('#D9482E', '#F08A3C', red), 0.97],
        [1, blend('#A82A1E', '#D9482E', red), 0.97],
      ],
    );
    canvas.drawPath(leaf, tones);
    for (const [angle, long] of LOBES)
      canvas.drawLine(
        x,
        y,
        x + Math.cos(turn + angle) * 0.9 * long * r,
        y + Math.sin(turn + angle) * 0.9 * long * r,
        line('#7A1E14', 0.6, 0.5),
      );
  }
}
