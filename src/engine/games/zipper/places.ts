import { clamp, lerp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { CLOTHS } from './sheet';

/** One zip: its slider runs `from` … `to`; its cloth opens between `top` and `bottom`, to `wide` on each side. */
export type Zip = {
  top: number;
  bottom: number;
  from: number;
  to: number;
  wide: number /** Its slider's width. */;
  size: number;
  pitch: number /** So far down there are teeth. */;
  last: number /** So far out is its cloth seen. */;
  reach: number;
};
export type ZipPlace = Room & {
  middle: number;
  zips: Zip[] /** How the sleeper is scaled, and its middle. */;
  bed: { y: number; scale: number };
  /** Where a jacket that hangs in two halves has its pin and its box. */
  hem: number;
};

const LAST = CLOTHS.length - 1;

export function placeZips(room: Room): ZipPlace {
  const { width, top, bottom } = room;
  const middle = width / 2;
  const tall = bottom - top;
  const outer = Math.min(middle - 16, 200);
  const inner = 0.37 * outer;
  const step = clamp(0.033 * tall, 9, 25);
  const lower = clamp(0.042 * tall, 16, 34);
  const zips = CLOTHS.map((_, n): Zip => {
    const wide = lerp(outer, inner, n / LAST);
    const size = lerp(62, 27, (n / LAST) ** 0.75);
    const reach = n ? lerp(outer, inner, (n - 1) / LAST) + 26 : middle + 12;
    const common = { wide, size, reach, pitch: 0.235 * size };
    // the jacket is open at its collar, above the window
    if (!n)
      return { ...common, top: top - 0.42 * tall, bottom: bottom + 30, last: room.height + 20, from: top + 0.115 * tall, to: bottom - 4 };
    const [from, to] = [top + 0.045 * tall + (n - 1) * step, bottom - 0.15 * tall - (n - 1) * lower];
    return { ...common, top: from, bottom: to, last: to, from, to };
  });
  const { top: head, bottom: foot } = zips[LAST];
  return {
    ...room,
    middle,
    zips,
    hem: bottom - 58,
    bed: { y: (head + foot) / 2, scale: Math.min((1.92 * inner) / 124, (0.8 * (foot - head)) / 180) },
  };
}
