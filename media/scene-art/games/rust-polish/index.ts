import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { mapOf, mirrorOf, uniformsOf } from '@/engine/games/rust-polish/art';
import { FIELD, FINDS } from '@/engine/games/rust-polish/finds';
import { GROWTH, PLATE, ROOM_SIDE, SMALL, TOOLS } from '@/engine/games/rust-polish/looks';
import { METAL } from '@/engine/games/rust-polish/shader';
import { across, around, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { clamp, rng } from '@/kit/numbers/random';
import { cloud, noise } from '../../noise';
import { imageOf } from '../../pixels';
import { disc, type Look, march, shadows } from '../../shared/solids/glazed';
import { carve } from '../soap-cutting/carve';

/** How rust grows: in blisters, grains and flakes. */
const growth = {
  width: GROWTH.width,
  height: GROWTH.height,
  quality: 62,
  draw(canvas: SkCanvas) {
    const pixels = new Uint8Array(4 * GROWTH.width * GROWTH.height).fill(255);
    for (let n = 0; n < GROWTH.width * GROWTH.height; n++) {
      const [x, y] = [n % GROWTH.width, Math.floor(n / GROWTH.width)];
      let blister = 0;
      for (const size of [46, 24]) {
        const [i0, j0] = [Math.floor(x / size), Math.floor(y / size)];
        for (let i = i0 - 1; i <= i0 + 1; i++) {
          for (let j = j0 - 1; j <= j0 + 1; j++) {
            const [a, b, c] = [noise(i * 5.3 + 0.4, j * 3.7), noise(i * 2.1, j * 7.9 + 0.4), noise(i * 9.1 + 0.2, j * 1.7)];
            const r = Math.hypot(x - (i + a) * size, y - (j + b) * size) / (size * (0.2 + 0.55 * c));
            blister = Math.max(blister, 1 - r * r);
          }
        }
      }
      const grey = 0.12 + 0.46 * clamp(blister, 0, 1) + 0.34 * cloud(x / 13, y / 13) + 0.1 * (noise(x * 0.9, y * 0.9) - 0.5);
      pixels.fill(clamp(255 * grey, 0, 255), 4 * n, 4 * n + 3);
    }
    canvas.drawImage(imageOf(pixels, GROWTH.width, GROWTH.height), 0, 0);
  },
};

/** The warm room that polished metal shows: a window in the evening, a lamp, books, and who sits on the sill. */
function warmRoom(canvas: SkCanvas) {
  canvas.drawPaint(
    across(
      [0, 0],
      [0, 256],
      [
        [0, '#F7E3C4'],
        [0.3, '#F2CFA0'],
        [0.62, '#D99A66'],
        [0.64, '#8A5238'],
        [1, '#3E2420'],
      ],
    ),
  );
  canvas.drawPaint(
    around([196, 92], 120, [
      [0, '#FFF3CF', 0.95],
      [0.3, '#FFDF9C', 0.6],
      [1, '#FFD080', 0],
    ]),
  );
  // the window
  canvas.drawRect(Skia.XYWHRect(22, 20, 116, 128), fill('#FFFDF4'));
  canvas.drawRect(
    Skia.XYWHRect(28, 26, 104, 116),
    across(
      [0, 26],
      [0, 142],
      [
        [0, '#7FB4E8'],
        [0.5, '#CFE4F4'],
        [0.78, '#FFE2AE'],
        [1, '#FFC27C'],
      ],
    ),
  );
  canvas.drawCircle(104, 112, 11, fill('#FFF6D2'));
  canvas.drawOval(Skia.XYWHRect(20, 122, 80, 40), fill('#7FA36E'));
  canvas.drawRect(Skia.XYWHRect(28, 142, 104, 30), fill('#E8BE90'));
  canvas.drawRect(Skia.XYWHRect(77, 26, 6, 116), fill('#FFFDF4'));
  canvas.drawRect(Skia.XYWHRect(28, 78, 104, 6), fill('#FFFDF4'));
  canvas.drawRect(Skia.XYWHRect(14, 142, 132, 10), fill('#FFF8E8'));
  // a cat
  const cat = fill('#4A3040');
  canvas.drawOval(Skia.XYWHRect(44, 106, 26, 38), cat);
  canvas.drawCircle(57, 100, 11, cat);
  const ears = Skia.Path.MakeFromSVGString('M47 96L48 83L56 91ZM58 91L66 83L67 96ZM66 140Q84 142 82 126Q88 148 64 146Z');
  if (ears) canvas.drawPath(ears, cat);
  // a lamp
  canvas.drawRect(Skia.XYWHRect(194, 96, 4, 70), fill('#7A4A30'));
  const shade = Skia.Path.MakeFromSVGString('M180 62H212L222 100H170Z');
  if (shade)
    canvas.drawPath(
      shade,
      across(
        [170, 62],
        [170, 100],
        [
          [0, '#FFE9A8'],
          [1, '#FFC65C'],
        ],
      ),
    );
  // books and an armchair
  ['#C5523F', '#E8A93C', '#4F7F8E', '#F0D9B0', '#9A4A5A', '#5F8F6A'].forEach((ink, i) =>
    canvas.drawRect(Skia.XYWHRect(226 + 5 * i, 30 + (i % 3) * 4, 4.4, 30 - (i % 3) * 4), fill(ink)),
  );
  canvas.drawRect(Skia.XYWHRect(222, 60, 34, 4), fill('#8A5238'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(146, 150, 74, 52), 16, 16), fill('#B5483E'));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(138, 172, 92, 34), 12, 12), fill('#8F3434'));
  canvas.drawOval(Skia.XYWHRect(20, 196, 210, 44), fill('#C98A5A', 0.55));
}

const wool = (canvas: SkCanvas) => {
  const rand = rng(7);
  canvas.drawOval(oval(0, 2, 41, 33), fill('#4E545E', 0.9, 3));
  for (let i = 0; i < 900; i++) {
    const turn = 6.283 * rand();
    const far = Math.sqrt(rand());
    const [x, y] = [38 * far * Math.cos(turn), 30 * far * Math.sin(turn)];
    const r = 4 + 9 * rand();
    const lit = clamp(0.55 - 0.008 * x - 0.013 * y + 0.35 * (rand() - 0.5) + 0.0004 * i - 0.2, 0.1, 1);
    const grey = Math.round(70 + 170 * lit);
    const thread = line(`rgb(${grey},${grey + 4},${Math.min(255, grey + 12)})`, 0.7 + 0.5 * rand());
    canvas.drawArc(Skia.XYWHRect(x - r, y - r * 0.8, 2 * r, 1.6 * r), 360 * rand(), 90 + 170 * rand(), false, thread);
  }
};

const CLOTH =
  'M-45-26C-46-38-38-40-28-39C-8-36 12-41 32-38C43-37 46-32 45-22C43-6 47 10 45 26C44 37 38 39 28 38C8 36-12 40-32 38C-43 37-46 32-45 22C-43 8-47-8-45-26Z';
const FOLD =
  'M-43-30C-43-37-36-38-28-37C-8-35 12-39 32-36C42-35 44-31 43-22C42-8 44 2 42 12C40 20 30 18 18 19C-4 22-22 17-36 20C-44 20-44 12-43 4C-42-8-44-18-43-30Z';

/** Stitches along three sides. */
const HEM =
  [...Array(8).keys()].map((i) => `M${-34 + 9 * i}-31h5M${-34 + 9 * i} 31h5`).join('') +
  [...Array(4).keys()].map((i) => `M-37 ${-24 + 9 * i}v5M37 ${-24 + 9 * i}v5`).join('');

/** The next find, as rusty as the first. */
const KEY = [
  { path: 'M-6-6H6V42H-6Z', ink: '#C4622F', round: 6, soft: 3 },
  { path: 'M2 20H22V28H2ZM2 33H17V41H2Z', ink: '#B95828', round: 4, soft: 2 },
  { path: 'M0-48A21 21 0 1 1-0.1-48ZM0-36A9 9 0 1 0 0.1-36Z', ink: '#CF6C36', round: 7, rise: 1 },
  { path: 'M-9-4H9V3H-9Z', ink: '#A94E24', round: 4, rise: 2, soft: 2 },
];

const GOLD: Record<string, string> = { '#C4622F': '#E6B450', '#B95828': '#D9A23C', '#CF6C36': '#F2C765', '#A94E24': '#C48E30' };

const tools = {
  width: TOOLS.count * TOOLS.side,
  height: TOOLS.side,
  quality: 86,
  draw(canvas: SkCanvas) {
    canvas.save();
    canvas.scale(TOOLS.side / 108, TOOLS.side / 108);
    canvas.translate(54, 54);
    wool(canvas);
    canvas.restore();
    canvas.translate(TOOLS.side, 0);
    carve(
      canvas,
      [
        { path: CLOTH, ink: '#FFCB33', round: 9 },
        { path: FOLD, ink: '#FFD650', round: 9, rise: 5 },
        { path: HEM, groove: 1.3 },
        { path: 'M-26 4C-14-4-8-10 2-12M14 8C20-2 28-6 32-16', groove: 2.4 },
      ],
      TOOLS.side,
    );
    canvas.translate(TOOLS.side, 0);
    carve(canvas, KEY, TOOLS.side);
    canvas.translate(TOOLS.side, 0);
    carve(
      canvas,
      KEY.map((part) => ({ ...part, ink: GOLD[part.ink] })),
      TOOLS.side,
    );
  },
};

const ROOM: Look = {
  lean: 0.36,
  room: [
    [0.62, 0.7, 0.86],
    [0.97, 0.98, 1],
  ],
  dusk: [0.6, 0.66, 0.8],
};
const plate = {
  width: Math.round(PLATE.width * PLATE.detail),
  height: Math.round(PLATE.height * PLATE.detail),
  quality: 84,
  draw(canvas: SkCanvas) {
    const { x, y, detail } = PLATE;
    canvas.save();
    canvas.scale(detail, detail);
    shadows(
      canvas,
      [0.16, 0.2, 0.42],
      [-x, -y + 8],
      [190, 72],
      [
        [13, 0.4, 9, 18, -6],
        [5, 0.35, 3, 10, -6],
      ],
    );
    canvas.restore();
    const solid = (px: number, py: number, pz: number) => 0.9 * disc(Math.hypot(px, pz), py + 0.17, 1.96, 0.17, 0.12);
    march(plate.width, plate.height, [-x * detail, -y * detail], detail, solid, () => [0.78, 0.85, 0.97], ROOM)(canvas);
  },
};

const room = {
  width: ROOM_SIDE,
  height: ROOM_SIDE,
  quality: 80,
  draw(canvas: SkCanvas) {
    canvas.scale(ROOM_SIDE / 256, ROOM_SIDE / 256);
    warmRoom(canvas);
  },
};

/** All finds, bright and small, for the wall. */
const finds = {
  width: FINDS.length * SMALL.width * SMALL.detail,
  height: SMALL.height * SMALL.detail,
  quality: 84,
  draw(canvas: SkCanvas) {
    const mirror = mirrorOf(paintImage(ROOM_SIDE, ROOM_SIDE, warmRoom));
    const bright = Skia.Shader.MakeColor(Skia.Color('#00FF00'));
    const grown = Skia.Shader.MakeColor(Skia.Color('#606060'));
    FINDS.forEach((find, n) => {
      const { map, mapSize } = mapOf(find);
      const paint = newPaint();
      const uniforms = uniformsOf(mapSize, { x: 0, y: 0 }, 0, 1, 0);
      paint.setShader(compile(METAL).makeShaderWithChildren(uniforms, [map, grown, bright, mirror]));
      canvas.save();
      canvas.translate(n * SMALL.width * SMALL.detail, 0);
      const scale = (SMALL.height * SMALL.detail) / FIELD.height;
      canvas.scale(scale, scale);
      canvas.drawRect(Skia.XYWHRect(0, 0, FIELD.width, FIELD.height), paint);
      canvas.restore();
    });
  },
};

export const pictures = { 'rust-growth': growth, 'rust-room': room, 'rust-tools': tools, 'rust-plate': plate, 'rust-finds': finds };
