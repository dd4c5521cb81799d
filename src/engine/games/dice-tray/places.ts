import type { Room } from '../../shared/stage/room';

/** How steeply we look down: sine and cosine. */
export const LOOK = { down: 0.883, flat: 0.469, angle: 1.082 };
/** Of the felt, and of the middle of its wooden rim; lengths are in halves of a die's edge. */
export const FELT = 5.9;
export const RIM = { middle: 6.55, thick: 0.62 };
export const FLAPS = 9;
export const FLAP = { wide: 1.42, high: 2.05, thick: 0.3 };

export type TrayPlace = Room & { x: number; y: number; size: number };

export function placeTray(room: Room): TrayPlace {
  const { width, top, bottom } = room;
  const size = Math.min((0.485 * width) / (RIM.middle + RIM.thick), (bottom - top) / 15.8);
  return { ...room, x: width / 2, y: top + 0.52 * (bottom - top) + 0.9 * size, size };
}

/** From the tops of the flaps to the lower edge of the rim. */
export const busyOn = ({ y, size }: TrayPlace) => ({ top: y - 7.9 * size, bottom: y + 6.5 * size });

/** Where a place is seen, in points of the window. */
export function seenAt({ x, y, size }: TrayPlace, px: number, py: number, pz: number) {
  'worklet';
  return [x + px * size, y + (pz * LOOK.down + py * LOOK.flat) * size];
}

/** Where a finger points to, so high above the felt. */
export function under({ x, y, size }: TrayPlace, px: number, py: number, high: number) {
  'worklet';
  return [(px - x) / size, ((py - y) / size + high * LOOK.flat) / LOOK.down];
}

/** Which way a flap stands, seen from the middle of the tray: they line the far side. */
export const flapTurn = (n: number) => {
  'worklet';
  return (-0.5 + (n - (FLAPS - 1) / 2) * 0.0735) * Math.PI;
};

/** The picture of the tray: from its middle to its edges, and pixels for each half of a die's edge. */
export const TRAY_PICTURE = { wide: 8.4, high: 7.6, detail: 56 };
