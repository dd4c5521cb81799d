import { PLATE } from '@/engine/games/switch-board/sheet';
import { at, bat, box, disc, melted, tipped, turned, without } from './bodies';
import type { Body, Part, Rgb } from './march';

export const OFF: Rgb = [0.91, 0.87, 0.83];
export const ON: Rgb = [0.97, 0.4, 0.3];
export const VIOLET: Rgb = [0.57, 0.48, 0.76];
export const SLOT: Rgb = [0.2, 0.17, 0.3];
const STEEL: Rgb = [0.72, 0.64, 0.84];

export const mix = (a: Rgb, b: Rgb, t: number): Rgb => [0, 1, 2].map((i) => a[i] + (b[i] - a[i]) * t) as unknown as Rgb;
const smooth = (from: number, to: number, x: number) => {
  const t = Math.min(1, Math.max(0, (x - from) / (to - from)));
  return t * t * (3 - 2 * t);
};
/** White when off, red when on; held halfway it is warming up. */
export const warmth = (on: number) => mix(OFF, ON, smooth(0.3, 0.7, on));

const DEEP = -9;
const hollow = {
  lever: box(17, 54, DEEP, 4, 8.5),
  rocker: box(42, 62, DEEP, 4, 7),
  slide: box(58, 17, DEEP, 4, 8.5),
  button: disc(22, DEEP, 4),
  knob: disc(27, DEEP, 4),
} satisfies Record<string, Body>;
export type Small = keyof typeof hollow;

const floorOf = (kind: Small): Part => ({
  body: at(0, 0, DEEP + 1, box(66, 66, -2, 0, 6)),
  // The slide uncovers red enamel where it has left.
  skin: { colour: kind === 'slide' ? (x) => (x < -4 ? ON : SLOT) : SLOT, shine: 0.05 },
});

export const screw = (x: number, y: number, angle: number): Part => ({
  body: at(x, y, 0, without(disc(3.4, -2, 1.2, 0.8), turned(angle, box(8, 1.2, 0.4, 3, 0.2, 0.2)))),
  skin: { colour: STEEL, shine: 0.5 },
});

export function plateOf(kind: Small, bare = false): Part[] {
  const turn = { lever: 0.4, rocker: 1.3, slide: 2.2, button: 0.9, knob: 2.7 }[kind];
  const edge = PLATE / 2 - 7.5;
  const collar: Record<Small, Body | undefined> = {
    lever: without(box(25, 62, -3, 1.6, 12.5, 1.4), hollow.lever),
    rocker: without(box(48, 68, -3, 1.4, 9, 1.2), hollow.rocker),
    slide: undefined,
    button: without(disc(27, -3, 3, 1.5), hollow.button),
    knob: undefined,
  };
  const rim = collar[kind];
  const plate: Part[] = [
    { body: without(box(PLATE, PLATE, -12, 0, 10, 2.4), hollow[kind]), skin: { colour: VIOLET, shine: 0.16 } },
    floorOf(kind),
  ];
  if (rim) plate.push({ body: rim, skin: { colour: mix(VIOLET, SLOT, kind === 'button' ? 0.5 : 0.12), shine: 0.35 } });
  if (bare) return plate;
  plate.push(screw(-edge, -edge, turn), screw(edge, edge, turn + 1.1));
  if (kind === 'knob') {
    for (let mark = 0; mark < 7; mark++) {
      const angle = ((mark / 6) * 2 - 1) * KNOB_REACH;
      const body = at(Math.sin(angle) * 33.5, -Math.cos(angle) * 33.5, 0, disc(mark % 6 ? 1.3 : 2.2, -1, 0.8, 0.6));
      plate.push({ body, skin: { colour: mark === 6 ? ON : OFF, shine: 0.2 } });
    }
  }
  return plate;
}

export const KNOB_REACH = (56 * Math.PI) / 180;
const LEVER_REACH = (50 * Math.PI) / 180;

function lever(on: number): Part[] {
  const angle = (on * 2 - 1) * LEVER_REACH;
  const reach = (far: number) => [0, -Math.sin(angle) * far, -5 + Math.cos(angle) * far] as const;
  return [{ body: bat(reach(2), 5.6, reach(33), 12.6), skin: { colour: warmth(on), shine: 0.62, glow: 0.07 * on } }];
}

/** Two faces that meet in a shallow valley. Whichever is pressed lies flush, the other stands out. */
function rocker(on: number): Part[] {
  const lean = (on * 2 - 1) * 0.17;
  const faces: Body = (x, y, z) => {
    const top = -5 + 0.13 * Math.abs(y);
    return Math.max(box(38, 58, -16, 16, 5, 1)(x, y, z), (z - 6 - top) * 0.98);
  };
  const colour = (x: number, y: number): Rgb => {
    const line = Math.abs(x) < 1.7 && Math.abs(y + 15) < 5.5;
    const ring = Math.abs(Math.hypot(x, y - 15) - 4.6) < 1.2;
    if (line) return mix([0.55, 0.42, 0.5], ON, smooth(0.3, 0.7, on));
    return ring ? [0.55, 0.5, 0.6] : OFF;
  };
  return [{ body: tipped(lean, faces), skin: { colour, shine: 0.35, glow: 0.05 * on } }];
}

function slide(): Part[] {
  const grooves = [-6, 0, 6].map((x) => at(x, 0, 0, box(2.4, 20, 8.4, 14, 1.2, 0.6)));
  return [{ body: without(box(25, 33, -6, 10, 6, 3.2), ...grooves), skin: { colour: OFF, shine: 0.4 } }];
}

function button(on: number): Part[] {
  const top = 11 - 7.5 * on;
  const dish: Body = (x, y, z) => Math.hypot(x, y, z - top - 41) - 42.6;
  return [{ body: without(disc(20, -12, top, 3.4), dish), skin: { colour: warmth(on), shine: 0.5, glow: 0.05 * on } }];
}

function knob(on: number): Part[] {
  const angle = (on * 2 - 1) * KNOB_REACH;
  const skirt = turned(angle, disc(25, -6, 5, 2, 28));
  const bar = turned(angle, box(13, 46, 0, 18, 6.5, 4));
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  const colour = (x: number, y: number, z: number): Rgb => {
    const [across, along] = [x * cos + y * sin, y * cos - x * sin];
    return z > 14 && Math.abs(across) < 1.7 && along < -7 && along > -20 ? ON : OFF;
  };
  return [{ body: melted(3, skirt, bar), skin: { colour, shine: 0.38 } }];
}

export const SWITCHES: Record<Small, (on: number) => Part[]> = { lever, rocker, slide, button, knob };
