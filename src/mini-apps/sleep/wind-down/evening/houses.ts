import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { across, fill, inside, line, polygon, shape } from '@/kit/canvas/brush';
import { alpha } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import { type House, PANE } from './town';

/** How the town looks at dusk, and how by night. */
export type TownLight = {
  /** Roofs in the distance, from the top of the first row down to the mist. */
  far: readonly [top: string, foot: string, mist: string];
  wall: string;
  roof: string;
  foot: string;
  rim: string;
  detail: string;
  glass: string;
  mist: readonly [colour: string, opacity: number];
};

export const TOWN_LIGHTS: TownLight[] = [
  {
    far: ['#84566A', '#6A465E', '#A4706F'],
    wall: '#1F1826',
    roof: '#181320',
    foot: '#120F1A',
    rim: 'rgba(255,190,140,0.62)',
    detail: 'rgba(255,190,150,0.1)',
    glass: 'rgba(214,140,120,0.2)',
    mist: ['#F0A878', 0.34],
  },
  {
    far: ['#0E1326', '#0B0F1F', '#192038'],
    wall: '#080A14',
    roof: '#06080F',
    foot: '#05060C',
    rim: 'rgba(150,172,230,0.34)',
    detail: 'rgba(150,170,230,0.06)',
    glass: 'rgba(110,130,190,0.13)',
    mist: ['#3C4C78', 0.2],
  },
];

const down = (from: number, to: number, ...colours: string[]) =>
  across(
    [0, from],
    [0, to],
    colours.map((colour, i) => [i / (colours.length - 1), colour]),
  );

type Outline = [x: number, y: number][];

function farRoofs(width: number, height: number, roofLine: number, row: number) {
  const roofs: Outline = [[-10, height]];
  for (let x = -10 - 9 * row, i = 40 * row; x < width + 20; i++) {
    const wide = 13 + 19 * hash01(i + 0.3);
    const top = roofLine - 15 * hash01(i * 1.7 + 0.1) - 5 * Math.sin((7 * x) / width + row);
    const gable = hash01(i + 0.8) < 0.75 ? 0.3 * wide : 0;
    roofs.push([x, top], [x + wide / 2, top - gable]);
    if (hash01(i + 0.45) < 0.5) {
      const [left, right, high] = [x + 0.7 * wide, x + 0.7 * wide + 2.6, top - gable - 3];
      roofs.push([left, top - 0.6 * gable], [left, high], [right, high], [right, top - 0.4 * gable]);
    }
    roofs.push([x + wide, top]);
    x += wide;
  }
  return polygon([...roofs, [width + 20, height]]);
}

/** With its spire at 0 and the roofs around it at 46. */
const CHURCH = shape('M-6 66V23H-7.2Q-1.6 17.5 0 0Q1.6 17.5 7.2 23H6V37L9 30H25L29 38V66Z');
const SPIRE = 46;

/** Nothing of the town is higher than this. */
export const topOfTown = (height: number) => Math.min(0.54 * height, 0.775 * height - SPIRE - 6);

/** Roofs and a church beyond the first houses, pale with distance. */
function paintFarTown(canvas: SkCanvas, width: number, height: number, { far, mist: [mist, thick] }: TownLight) {
  const roofLine = 0.775 * height;
  canvas.save();
  canvas.clipRect({ x: 0, y: 0, width, height: 0.87 * height }, ClipOp.Intersect, false); // below, the first houses hide everything
  canvas.save();
  canvas.translate(0.63 * width, roofLine - SPIRE);
  canvas.drawPath(CHURCH, down(SPIRE - 30, SPIRE + 60, far[0], far[1]));
  canvas.drawPath(shape('M0-5V3M-1.7-2.8H1.7'), line(far[0], 0.9));
  canvas.restore();
  for (let row = 0; roofLine + 15 * row < 0.9 * height; row++) {
    const at = roofLine + 15 * row;
    canvas.drawPath(farRoofs(width, height, at, row), down(at - 20, at + 30, far[row ? 1 : 0], far[2]));
  }
  canvas.clipRect({ x: 0, y: 0.72 * height, width, height }, ClipOp.Intersect, false);
  canvas.drawPaint(down(0.72 * height, 0.9 * height, alpha(mist, 0), alpha(mist, thick)));
  canvas.restore();
}

function paintChimney(canvas: SkCanvas, x: number, y: number, { roof, rim }: TownLight) {
  canvas.save();
  canvas.translate(x, y);
  canvas.drawPath(shape('M-2.4 5V-7.2H-3.1V-9H-1.7V-11.4H-.3V-9H.5V-11.4H1.9V-9H3.1V-7.2H2.4V5Z'), fill(roof));
  canvas.drawPath(shape('M2.2-7V0M-2.8-9H2.8'), line(rim, 0.45));
  canvas.restore();
}

const CAT = shape(
  'M0 0C-.6-2.2 .2-3.8 1.4-4.8L1.2-7.4L2.4-6.4L3.6-6.5L4.6-7.5L4.8-5.2C4.8-4.4 4.3-3.9 3.8-3.7C4.4-2.4 4.4-1 4.2 0ZM.4-.1C-1.6 .5-3.4-.2-3.9-2C-4.1-2.9-3.3-3.1-3.1-2.3C-2.7-.9-1.4-.7 .2-1.2Z',
);
/** Where the light falls on its back. */
const FUR = shape('M4.7-7.2L4.8-5.2Q4.7-4.2 3.9-3.7Q4.5-2 4.2-.4');
const AERIAL = shape('M0 0L.6-14M-3-12.6L4.2-13.4M-2.2-10.2L3.4-11M-1.4-8L2.6-8.8');
/** The little house for the stairs. */
const HATCH = shape('M0 0V-8.5H11V0Z');

/** On one of them a cat sits on every evening and looks at the moon. */
function paintFlatRoof(canvas: SkCanvas, { x, width }: House, top: number, seed: number, { roof, rim }: TownLight) {
  const at = (share: number, draw: () => void) => {
    canvas.save();
    canvas.translate(x + share * width, top);
    draw();
    canvas.restore();
  };
  canvas.drawRect({ x: x - 0.8, y: top - 1.8, width: width + 1.6, height: 3.4 }, fill(roof));
  canvas.drawLine(x, top - 1.8, x + width, top - 1.8, line(rim, 0.6));
  if (seed === 5) {
    at(0.22, () => {
      canvas.translate(0, -1.6);
      canvas.drawPath(CAT, fill(roof));
      canvas.drawPath(FUR, line(rim, 0.4));
    });
  }
  if (hash01(seed) < 0.5) {
    at(0.25 + 0.5 * hash01(seed + 0.2), () => canvas.drawPath(AERIAL, line(roof, 0.8)));
  } else {
    at(0.3 + 0.3 * hash01(seed + 0.4), () => {
      canvas.drawPath(HATCH, fill(roof));
      canvas.drawLine(0, -8.5, 11, -8.5, line(rim, 0.5));
    });
  }
}

function paintGable(canvas: SkCanvas, { x, width, gable }: House, top: number, seed: number, light: TownLight) {
  const { roof, rim, detail } = light;
  const [left, ridge, right] = [x - 1.6, x + width / 2, x + width + 1.6];
  if (hash01(seed + 0.6) < 0.75) paintChimney(canvas, ridge + width * (hash01(seed + 0.1) < 0.5 ? 0.24 : -0.26), top - 0.45 * gable, light);
  const outline = polygon([
    [left, top + 1],
    [ridge, top - gable],
    [right, top + 1],
  ]);
  canvas.drawPath(outline, fill(roof));
  inside(canvas, outline, () => {
    const tiles = line(detail, 0.5);
    for (let y = top - 1; y > top - gable; y -= 2.1) canvas.drawLine(left, y, right, y + 0.2, tiles);
  });
  canvas.drawLine(left, top + 0.8, ridge, top - gable, line(rim, 0.45));
  canvas.drawLine(ridge, top - gable, right, top + 0.8, line(rim, 0.8));
}

/** The rooms where nobody has a light: they only mirror the sky. Every house has windows of its own kind. */
function paintDarkPanes(canvas: SkCanvas, { x, width, windows }: House, top: number, bottom: number, seed: number, light: TownLight) {
  const storey = 16 + 7 * hash01(seed + 0.15);
  const shutters = hash01(seed + 0.55) < 0.4 && fill(light.detail);
  const sill = line(light.detail, 0.8);
  const glass = down(0, PANE.height, light.glass, 'rgba(0,0,0,0.25)');
  for (let column = 0; column < Math.floor(width / 13); column++) {
    const left = x + 5 + 12 * column;
    const own = windows.find((window) => window.x === left);
    const first = own ? own.y - storey * Math.floor((own.y - top - 7) / storey) : top + 9 + 4 * hash01(seed);
    for (let y = first; y < bottom - 10; y += storey) {
      if (!own && hash01(seed + y + column) < 0.3) continue;
      canvas.save();
      canvas.translate(left, y);
      canvas.drawRect({ x: 0, y: 0, ...PANE }, glass);
      if (shutters) {
        for (const side of [-2.6, PANE.width + 0.4]) canvas.drawRect({ x: side, y: -0.3, width: 2.2, height: PANE.height + 0.6 }, shutters);
      }
      canvas.drawLine(-0.8, 8.7, 6.8, 8.7, sill);
      canvas.restore();
    }
  }
}

/** The whole town, its roofs and its feet in the mist, with all lights off. */
export function paintTown(canvas: SkCanvas, houses: House[], width: number, height: number, light: TownLight) {
  paintFarTown(canvas, width, height, light);
  for (const [i, house] of houses.entries()) {
    const top = height - house.height;
    if (house.gable) paintGable(canvas, house, top, i, light);
    else paintFlatRoof(canvas, house, top, i, light);
    canvas.drawRect({ x: house.x, y: top, width: house.width + 0.3, height: house.height }, down(top, height, light.wall, light.foot));
    const corner = house.x + house.width - 0.3;
    canvas.drawLine(corner, top + 2, corner, height, line(light.detail, 0.6));
    paintDarkPanes(canvas, house, top, height, i, light);
  }
}
