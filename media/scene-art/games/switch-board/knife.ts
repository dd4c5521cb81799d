import { KNIFE, KNIFE_PLATE, KNIFE_TURN, SLATE, WINDOW } from '@/engine/games/switch-board/sheet';
import { at, bat, box, disc, turned, union, without } from './bodies';
import type { Part, Rgb, Skin } from './march';
import { mix, OFF, SLOT, screw, VIOLET, warmth } from './switches';

const COPPER: Skin = { colour: [0.86, 0.5, 0.31], shine: 0.8, metal: true };
const PORCELAIN: Rgb = [0.9, 0.85, 0.81];

const { left, right, hinge, long, fuse, fuseY } = KNIFE;
const bites = hinge - long;
const CLIP = 32;

/** Two cheeks that hold a blade between them, on a foot. */
const jaw = (x: number, y: number) =>
  at(x, y, 0, union(box(24, 22, -2, 3, 3, 1), at(-8, 0, 0, box(6, 24, 0, 13, 2, 1.4)), at(8, 0, 0, box(6, 24, 0, 13, 2, 1.4))));
const strip = (x: number, fromY: number, toY: number) => at(x, (fromY + toY) / 2, 0, box(9, Math.abs(toY - fromY) + 9, -2, 2.6, 2.5, 1));
const lead = (fromX: number, toX: number, y: number) => at((fromX + toX) / 2, y, 0, box(Math.abs(toX - fromX) + 9, 9, -2, 2.6, 2.5, 1));
const bolt = (x: number, y: number, turn: number) =>
  at(x, y, 0, without(disc(8, -2, 6, 1.8), turned(turn, box(18, 2.2, 4.2, 9, 0.5, 0.4))));

/** The plate with all that stands still on it: jaws, clips, and the copper that leads the current round, and through the fuse. */
export function knifePlate(): Part[] {
  const edge = KNIFE_PLATE / 2 - 9;
  const foot = SLATE.y + SLATE.height / 2 - 12;
  const opening = ({ y, width, height, corner }: typeof SLATE, from: number, to: number, less = 0) =>
    at(0, y, 0, box(width - less, height - less, from, to, corner, 1));
  const copper = union(
    jaw(left, hinge),
    jaw(right, hinge),
    jaw(left, bites),
    jaw(right, bites),
    at(fuse, fuseY - CLIP, 0, box(26, 15, -2, 7, 3, 1.6)),
    at(fuse, fuseY + CLIP, 0, box(26, 15, -2, 7, 3, 1.6)),
    strip(left, hinge, foot),
    lead(right, fuse, bites),
    strip(fuse, bites, fuseY - CLIP),
    strip(fuse, fuseY + CLIP, foot),
    bolt(left, foot, 0.5),
    bolt(fuse, foot, 2),
  );
  return [
    {
      body: without(box(KNIFE_PLATE, KNIFE_PLATE, -12, 0, 13, 2.6), opening(SLATE, -4, 8), opening(WINDOW, -11, 8)),
      skin: { colour: VIOLET, shine: 0.16 },
    },
    { body: at(0, SLATE.y, 0, box(SLATE.width - 5, SLATE.height - 5, -8, 0, 14, 3)), skin: { colour: PORCELAIN, shine: 0.3 } },
    { body: union(opening(SLATE, -8, -3), opening(WINDOW, -12, -10)), skin: { colour: SLOT } },
    { body: copper, skin: COPPER },
    screw(-edge, -edge, 0.3),
    screw(edge, edge, 1.9),
    screw(edge, -edge, 2.6),
    screw(-edge, edge, 1),
  ];
}

/** The bar that joins the blades. */
export const bar = (): Part[] => {
  const half = (right - left) / 2 + 10;
  return [{ body: bat([-half, 0, 0], 8.5, [half, 0, 0], 8.5), skin: { colour: mix(SLOT, VIOLET, 0.25), shine: 0.5 } }];
};

/** The grip that stands out from it. */
export function grip(on: number): Part[] {
  const angle = KNIFE_TURN[0] + on * (KNIFE_TURN[1] - KNIFE_TURN[0]);
  const reach = (far: number) => [0, -Math.sin(angle) * far, Math.cos(angle) * far] as const;
  return [{ body: bat(reach(9), 7.5, reach(30), 12.5), skin: { colour: warmth(on), shine: 0.62, glow: 0.06 * on } }];
}

export const blade = (): Part[] => [{ body: box(9, 90, 0, 12, 2, 1.4), skin: COPPER }];

export function fuseOf(): Part[] {
  const wire = (x: number, y: number) => Math.abs(x - 2.2 * Math.sin(y * 0.22)) < 0.9;
  const glass = (x: number, y: number): Rgb => (wire(x, y) ? [0.62, 0.36, 0.3] : mix(OFF, [0.8, 0.8, 0.92], 0.4));
  return [
    { body: bat([0, -24, 8], 8.4, [0, 24, 8], 8.4), skin: { colour: glass, shine: 0.9 } },
    { body: union(at(0, -28, 8, box(20, 16, -10, 10, 4, 4)), at(0, 28, 8, box(20, 16, -10, 10, 4, 4))), skin: COPPER },
  ];
}
