import { clamp } from '@/kit/numbers/random';
import { seenFrom } from './looks';
import type { Night } from './night';

/** Frogs on their leaves, from the lowest voice up, in steps of the place: right, away from us, and how large. */
export const FROGS = [
  [-1, 4.3, 1.15],
  [1.02, 4.7, 0.95],
  [0.08, 5.6, 0.8],
  [0.62, 3.55, 0.6],
] as const;

/** Their throats, in points. */
export const THROATS = FROGS.map(([right, away, size]) => {
  const seen = seenFrom(right, 0.03 + 0.2 * size, away - 0.17 * size);
  return { x: seen.x, y: seen.y, size: size * seen.size };
});

/** They sing a little song, and wait for somebody who lets them sing it again. */
export const SONGS = [
  [0, 2],
  [1, 0, 3],
  [0, 1, 2, 3],
] as const;
const [STARTS, BREAK, EACH] = [1.7, 3.6, 0.55];
/** After so many seconds without the right one, it shows itself. */
const IMPATIENT = 1.8;
/** A light that is quicker only passes. */
const PASSES = 300;
/** Seconds that they sing together at the end. */
const CHOIR = 9;

function sing(night: Night, n: number) {
  'worklet';
  night.glows[n] = 1;
  night.events.push({ what: 'croaks', nth: n });
}

const songOf = (gone: number): readonly number[] => {
  'worklet';
  return SONGS[Math.min(SONGS.length - 1, Math.round(gone * SONGS.length))];
};

/** Whose turn it is while somebody shines, and how much it wants that to be seen. */
export function dueIn({ gone, counted, blink }: Night) {
  'worklet';
  const much = clamp(blink - IMPATIENT, 0, 1);
  return gone < 1 && much > 0 ? { nth: songOf(gone)[counted], much } : undefined;
}

/** Who is shone on sings. Says when all have sung their last song in the right order. */
export function stepFrogs(night: Night, way: number, dt: number) {
  'worklet';
  const { torch, glows, quiet } = night;
  for (let n = 0; n < glows.length; n++) glows[n] = Math.max(0, glows[n] - 1.9 * dt);
  if (dt <= 0) return false;
  if (torch.id < 0) {
    night.touched = -1;
    const beat = Math.floor((quiet - STARTS) / EACH);
    if (beat === night.played || quiet < STARTS) return false;
    night.played = beat;
    if (night.gone === 1) {
      if (quiet < CHOIR) for (let n = 0; n < glows.length; n++) if ((beat + n) % 2 === 0) sing(night, n);
      return false;
    }
    // nobody knows any more what came first
    night.counted = 0;
    night.blink = 0;
    const song = songOf(night.gone);
    const nth = beat % (song.length + Math.round(BREAK / EACH));
    if (nth < song.length && quiet < 26) sing(night, song[nth]);
    return false;
  }
  night.blink += dt;
  if (way / dt > PASSES) return false;
  const n = THROATS.findIndex(({ x, y, size }) => Math.hypot(torch.x - x, torch.y - y) < 0.36 * size + 8);
  if (n === night.touched) return false;
  night.touched = n;
  if (n < 0) return false;
  sing(night, n);
  if (night.gone === 1) return false;
  const level = Math.round(night.gone * SONGS.length);
  const song = songOf(night.gone);
  const right = song[night.counted] === n;
  night.counted = right ? night.counted + 1 : song[0] === n ? 1 : 0;
  if (right) night.blink = 0;
  if (night.counted < song.length) return false;
  night.counted = 0;
  // they all say that it was right
  glows.fill(1);
  night.gone = level + 1 === SONGS.length ? 1 : (level + 1) / SONGS.length;
  night.comes = night.gone;
  night.unkept ||= 0.1;
  if (night.gone < 1) night.events.push({ what: 'repeats' });
  return night.gone === 1;
}

export const isSinging = ({ gone, quiet, glows }: Night) => {
  'worklet';
  return quiet < (gone === 1 ? CHOIR : 27) || glows.some((much) => much > 0);
};
