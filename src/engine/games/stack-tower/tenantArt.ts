import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, line, oval, type Point, polygon, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import type { Look } from './looks';
import type { Slab } from './rules';
import { KINDS, stirs, type Tenant, wallOf } from './tenants';

/** What stands still of them, and what moves. All reach out to the left of a wall, whose middle is at 0, 0. */
export type TenantArt = { homes: Still[]; parts: Still[]; light: Soft };

const BOX = [-96, -74, 104, 104] as const;
const DETAIL = 2.4;
/** Around which point a part turns, or where it sits. */
const JOINTS: Record<Tenant['kind'], Point> = {
  bird: [-27, -7],
  neighbour: [-33, -9],
  lamp: [-33, -14],
  washing: [-2, -19],
  cat: [-38, 8],
  stargazer: [-27, -14],
  kite: [-6, 4],
};

type Brush = (text: string, light?: number) => Colour;

/** A thing of clay: lit from the upper left. */
function clay(canvas: SkCanvas, path: ReturnType<typeof shape>, ink: Colour) {
  const { x, y, width, height } = path.getBounds();
  const [from, to]: Point[] = [
    [x, y],
    [x + width, y + height],
  ];
  canvas.drawPath(
    path,
    across(from, to, [
      [0, mix(ink, WHITE, 0.28)],
      [0.45, ink],
      [1, mix(ink, BLACK, 0.26)],
    ]),
  );
}

const box = (x: number, y: number, width: number, height: number, round = 3) =>
  shape(
    `M${x + round} ${y} h${width - 2 * round} q${round} 0 ${round} ${round} v${height - 2 * round} q0 ${round} ${-round} ${round} h${2 * round - width} q${-round} 0 ${-round} ${-round} v${2 * round - height} q0 ${-round} ${round} ${-round}Z`,
  );

function ball(canvas: SkCanvas, x: number, y: number, r: number, ink: Colour) {
  const lit = around([x - 0.35 * r, y - 0.4 * r], 1.6 * r, [
    [0, mix(ink, WHITE, 0.35)],
    [0.5, ink],
    [1, mix(ink, BLACK, 0.3)],
  ]);
  canvas.drawOval(oval(x, y, r), lit);
}

/** A peg with a head, as children have them. */
function doll(canvas: SkCanvas, x: number, coat: Colour, hair: Colour, skin: Colour, dark: Colour) {
  clay(canvas, shape(`M${x - 9} 15 v-17 q0 -11 9 -11 q9 0 9 11 v17Z`), coat);
  ball(canvas, x, -20, 8, skin);
  clay(canvas, shape(`M${x - 8.6} -19 q-0.6 -10 8.6 -10 q9.2 0 8.6 10 q-3 -4.4 -8.6 -4.4 q-5.6 0 -8.6 4.4Z`), hair);
  for (const eye of [-4.4, 0.6]) canvas.drawOval(oval(x + eye, -18.4, 1, 1.3), fill(dark));
  canvas.drawPath(shape(`M${x - 3.6} -15.4 q1.8 1.8 3.8 0`), line(dark, 0.9));
}

function balcony(canvas: SkCanvas, wood: Colour) {
  const rail = line(mix(wood, WHITE, 0.2), 2.2);
  for (let x = -46; x < 0; x += 9) canvas.drawLine(x, 1, x, 15, rail);
  canvas.drawLine(-48, 0, 0, 0, line(mix(wood, WHITE, 0.3), 3));
  clay(canvas, box(-51, 14, 52, 6, 2), wood);
}

const plank = (canvas: SkCanvas, wood: Colour, wide: number) => {
  canvas.drawLine(-0.6 * wide, 15, 0, 26, line(mix(wood, BLACK, 0.25), 3));
  clay(canvas, box(-wide, 10, wide + 1, 5.5, 2), wood);
};

type Picture = (canvas: SkCanvas, ink: Brush) => void;

const HOMES: Record<Tenant['kind'], Picture> = {
  bird(canvas, ink) {
    canvas.drawLine(-24, 9, 0, 3, line(ink('#8A5A3C'), 4));
    clay(canvas, box(-41, -20, 28, 30), ink('#E8C48C'));
    clay(
      canvas,
      polygon([
        [-46, -18],
        [-27, -35],
        [-8, -18],
      ]),
      ink('#D9604E'),
    );
    canvas.drawOval(oval(-27, -6, 7), fill(ink('#4A3028')));
    canvas.drawLine(-27, 5, -33, 7, line(ink('#8A5A3C'), 2.4));
  },
  neighbour(canvas, ink) {
    doll(canvas, -24, ink('#4F93B8'), ink('#6B4028'), ink('#F2C6A0'), ink('#3A2A30'));
    balcony(canvas, ink('#B98254'));
  },
  lamp(canvas, ink) {
    canvas.drawPath(shape('M0 4 C-12 -2 -14 -24 -33 -22 V-16'), line(ink('#3E4A63'), 3.2));
    canvas.drawLine(-1, -6, -1, 10, line(ink('#3E4A63'), 4));
  },
  washing(canvas, ink) {
    canvas.drawLine(0, -14, -84, -22, line(ink('#B98254'), 3.4));
    canvas.drawLine(0, 0, -22, -15, line(ink('#8A5A3C'), 2.4));
  },
  cat(canvas, ink) {
    plank(canvas, ink('#B98254'), 52);
    const fur = ink('#E59A4C');
    clay(canvas, shape('M-42 11 C-45 -4 -30 -9 -20 -8 C-8 -8 -6 3 -7 11Z'), fur);
    clay(
      canvas,
      polygon([
        [-24, -15],
        [-23, -27],
        [-15, -20],
      ]),
      fur,
    );
    clay(
      canvas,
      polygon([
        [-13, -20],
        [-5, -27],
        [-4, -15],
      ]),
      fur,
    );
    ball(canvas, -14, -11, 10, fur);
    for (const eye of [-18.5, -10]) canvas.drawPath(shape(`M${eye - 1.8} -11 q1.8 2 3.6 0`), line(ink('#5A3420'), 1.1));
    canvas.drawOval(oval(-14, -8, 1.4, 1), fill(ink('#C8605A')));
    for (const stripe of [-34, -29, -24]) canvas.drawLine(stripe, -5, stripe + 1, 0, line(ink('#C07432'), 2));
  },
  stargazer(canvas, ink) {
    doll(canvas, -18, ink('#7A62A8'), ink('#D9604E'), ink('#E2AE86'), ink('#3A2A30'));
    ball(canvas, -10, -31, 3, ink('#FFF4DC'));
    balcony(canvas, ink('#B98254'));
  },
  kite(canvas, ink) {
    doll(canvas, -12, ink('#E0A83C'), ink('#3E2C28'), ink('#B9805C'), ink('#2A2024'));
    balcony(canvas, ink('#B98254'));
  },
};

/** What moves: painted around the point where it turns. */
const PARTS: Record<Tenant['kind'], Picture> = {
  bird(canvas, ink) {
    ball(canvas, 0, 0, 5.4, ink('#5BA0C8'));
    canvas.drawOval(oval(-1.6, -1.4, 1.2), fill(ink('#26303E')));
    clay(
      canvas,
      polygon([
        [-4.6, -0.4],
        [-9.6, 1.4],
        [-4.4, 2.8],
      ]),
      ink('#F0B040'),
    );
  },
  neighbour(canvas, ink) {
    canvas.drawLine(0, 0, -7, -13, line(ink('#4F93B8'), 5));
    ball(canvas, -8, -15, 3.4, ink('#F2C6A0'));
  },
  lamp(canvas, ink) {
    clay(
      canvas,
      polygon([
        [-9, 2],
        [0, -5],
        [9, 2],
      ]),
      ink('#3E4A63'),
    );
    canvas.drawPath(
      box(-7, 2, 14, 15, 2),
      around([0, 9], 12, [
        [0, [255, 250, 225]],
        [1, [255, 196, 96]],
      ]),
    );
    canvas.drawPath(box(-7, 2, 14, 15, 2), line(ink('#3E4A63'), 1.6));
    canvas.drawLine(0, 2, 0, 17, line(ink('#3E4A63'), 1.2));
  },
  washing(canvas, ink) {
    const sock = 'h8 v12 q0 3 -3 3 h-8 q-3 -5 3 -6Z';
    clay(canvas, shape(`M-14 0 ${sock}`), ink('#E0604E'));
    clay(canvas, shape('M-48 -3 l5 -1 q4 3 9 1 l6 1 l5 9 l-5 3 l-2 -3 v21 h-16 v-21 l-2 3 l-5 -3Z'), ink('#FFF6E4'));
    clay(canvas, shape(`M-62 -5 ${sock}`), ink('#E0604E'));
    clay(canvas, shape('M-81 -7 h15 l1 24 h-6 l-2 -15 l-3 15 h-6Z'), ink('#4F93B8'));
  },
  cat(canvas, ink) {
    canvas.drawPath(shape('M0 0 C-9 2 -9 12 -6 18 C-4 22 -8 25 -11 23'), line(ink('#E59A4C'), 5));
    canvas.drawPath(shape('M-6.4 19 C-5 22 -8 25 -11 23'), line(ink('#FFF2DC'), 4.6));
  },
  stargazer(canvas, ink) {
    canvas.drawLine(0, 0, 5, 14, line(ink('#3E4A63'), 2));
    canvas.drawLine(3, 2, -20, -15, line(ink('#C89A48'), 6.5));
    canvas.drawLine(-14, -10.6, -24, -18, line(ink('#E4BC6A'), 8.5));
  },
  kite(canvas, ink) {
    canvas.drawPath(shape('M0 0 Q-34 -14 -62 -44'), line(ink('#FFFDF6'), 0.9, 0.8));
    clay(
      canvas,
      polygon([
        [-70, -66],
        [-52, -56],
        [-56, -36],
        [-78, -50],
      ]),
      ink('#E0604E'),
    );
    canvas.drawPath(
      polygon(
        [
          [-70, -66],
          [-56, -36],
        ],
        false,
      ),
      line(ink('#FFF2DC'), 1.6),
    );
    canvas.drawPath(
      polygon(
        [
          [-52, -56],
          [-78, -50],
        ],
        false,
      ),
      line(ink('#FFF2DC'), 1.6),
    );
    canvas.drawPath(shape('M-56 -36 q8 6 2 13 q-6 6 2 13'), line(ink('#F0B040'), 2));
  },
};

export function paintTenants({ night, shade }: Look): TenantArt {
  const evening = parseColor(shade) ?? BLACK;
  const ink: Brush = (text) => mix(parseColor(text) ?? WHITE, evening, night ? 0.36 : 0);
  const paint = (pictures: typeof HOMES) => KINDS.map((kind) => paintStill(BOX, (canvas) => pictures[kind](canvas, ink), DETAIL));
  return { homes: paint(HOMES), parts: paint(PARTS), light: newSoft('#FFCF7A', 48) };
}

export function tenantPictures({ homes, parts, light }: TenantArt) {
  'worklet';
  return [...homes, ...parts, light.spot];
}

/** They come with a little leap. */
function arrived(age: number) {
  'worklet';
  return age > 1.2 ? 1 : 1 - Math.exp(-7 * age) * Math.cos(13 * age);
}

/** Draws who lives on a tower, in its own measure. `seconds` stands still where nothing shall move. */
export function drawTenant(canvas: SkCanvas, tenant: Tenant, slabs: readonly Slab[], seconds: number, art: TenantArt, over: SkPaint) {
  'worklet';
  const { kind, slab, left, age } = tenant;
  if (!slabs[slab]) return;
  const { x, y } = wallOf(slabs[slab], slab, left);
  const size = arrived(age);
  const stir = stirs(tenant, seconds);
  const at = KINDS.indexOf(kind);
  const [jointX, jointY] = JOINTS[kind];
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(left ? size : -size, size);
  drawStamp(canvas, art.homes[at], 0, 0, 1, over);
  canvas.translate(jointX, jointY);
  if (kind === 'bird') canvas.translate(5 - 6 * stir, 1);
  else if (kind === 'neighbour') canvas.rotate(22 * Math.sin(9 * seconds) * stir + 60 * (stir - 1), 0, 0);
  else if (kind === 'washing') canvas.skew(0.16 * Math.sin(2.1 * seconds) * (0.4 + stir), 0.02 * Math.sin(2.6 * seconds));
  else canvas.rotate((kind === 'kite' ? 7 : kind === 'stargazer' ? 4 : 9) * Math.sin(1.6 * seconds + slab), 0, 0);
  if (kind === 'lamp') drawSoft(canvas, 0, 9, 46, 0.75, art.light);
  drawStamp(canvas, art.parts[at], 0, 0, 1, over);
  canvas.restore();
}
