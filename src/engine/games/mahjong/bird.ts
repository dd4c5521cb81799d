import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import type { Places } from './places';

/** Robins hop over the bare table; where they were, the snow knows. All of it follows from the time since, and which of them it is. */
const HOPS = 11;
const HOP = 0.42;

/** Each comes from its own side, and stands a little apart from the others. */
const STANDS = [
  [0, 0],
  [-74, 34],
  [66, 58],
  [-26, 96],
  [92, -30],
] as const;

function landing({ area, y, unit }: Places, n: number, bird: number) {
  'worklet';
  const t = n / HOPS;
  const side = bird % 2 ? -1 : 1;
  const [dx, dy] = STANDS[bird];
  return {
    x: area.width * (0.5 + side * 0.56 * (1 - t)) + 5 * (hash01(n + 20 * bird) - 0.5) + dx * t,
    y: 0.26 * area.height + (y + 4 * unit + dy - 0.26 * area.height) * t ** 1.4 + (26 + 40 * bird) * Math.sin(2.6 * t * Math.PI) * (1 - t),
  };
}

/** Between two hops it stands and looks. */
function timeOf(since: number) {
  'worklet';
  const beat = Math.max(0, since - 1.4) / (HOP * 1.5);
  return { hop: Math.min(HOPS, Math.floor(beat)), part: Math.floor(beat) >= HOPS ? 0 : clamp((beat % 1) * 1.5, 0, 1) };
}

/** Whether the first of them has landed in this moment. */
export function hopsBetween(before: number, now: number) {
  'worklet';
  return timeOf(before).hop !== timeOf(now).hop;
}

const LATE = 0.23;

export function birdAt(places: Places, seconds: number, bird = 0) {
  'worklet';
  const since = seconds - LATE * bird;
  const { hop, part } = timeOf(since);
  const [from, to] = [landing(places, hop, bird), landing(places, Math.min(HOPS, hop + 1), bird)];
  const rests = since - 1.4 - HOPS * HOP * 1.5;
  const peck = rests > 1 && rests < 2.2 ? Math.max(0, Math.sin((rests - 1) * 10.4)) : 0;
  return {
    x: from.x + (to.x - from.x) * part,
    y: from.y + (to.y - from.y) * part,
    lift: 15 * Math.sin(Math.PI * part),
    lean: -0.2 * Math.cos(Math.PI * part) * Math.sin(Math.PI * part) - 0.5 * peck,
    /** Puffed up, once it has stayed a while. */
    puff: 1 + 0.1 * smoothstep(2.6, 3.4, rests),
  };
}

/** The landings so far. */
export function tracksOf(places: Places, seconds: number, bird = 0) {
  'worklet';
  const tracks = [];
  for (let n = 1; n <= timeOf(seconds - LATE * bird).hop; n++) tracks.push(landing(places, n, bird));
  return tracks;
}
