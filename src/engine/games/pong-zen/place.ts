import type { Busy, Room } from '../../shared/stage/room';

/**
 * The table is measured in centimetres: `x` to the right, `y` up from its top, `z` away from us, from its near edge. The window is 412
 * units wide, and has its own places in them.
 */
export const WIDTH = 412;
export const TABLE = { half: 76, long: 274, thick: 6, high: 74 };
/** How far behind the near edge the eye is, and how large a centimetre is seen at arm's length from it. */
const EYE = 190;
const FOCUS = 465;

export type Place = Room & {
  scale: number;
  /** Where the units begin in the window, in points. */
  left: number;
  /** In units: where the lake ends, and how high above the table the eye is, in centimetres. */
  horizon: number;
  eye: number;
  /** All of the window, in units. */
  high: number;
};

export function placeOf(room: Room): Place {
  const scale = Math.min(room.width / WIDTH, room.height / 690);
  const [top, bottom] = [room.top / scale, room.bottom / scale];
  const horizon = top + 0.2 * (bottom - top);
  const near = bottom - 105;
  return {
    ...room,
    scale,
    left: (room.width - WIDTH * scale) / 2,
    horizon,
    eye: ((near - horizon) * EYE) / FOCUS,
    high: room.height / scale,
  };
}

/** Hands work on the table and below it: words are in the sky. */
export const busyOn = ({ horizon, scale, bottom }: Place): Busy => ({ top: horizon * scale, bottom });

/** How large a centimetre is there. */
export function sizeAt(z: number) {
  'worklet';
  return FOCUS / (Math.max(z, -150) + EYE);
}

export function seenX(x: number, z: number) {
  'worklet';
  return WIDTH / 2 + x * sizeAt(z);
}

export function seenY({ horizon, eye }: Place, y: number, z: number) {
  'worklet';
  return horizon + (eye - y) * sizeAt(z);
}

/** How far away on the table something is that is seen so low in the window, in units. */
export function depthAt({ horizon, eye }: Place, y: number) {
  'worklet';
  return (FOCUS * eye) / Math.max(1, y - horizon) - EYE;
}
