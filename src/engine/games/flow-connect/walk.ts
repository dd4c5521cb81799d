import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Flow, type Rope, shortOf } from './sim';

/** Seconds for which the tubes walk, and until they are in line. */
export const WALKS = 15;
export const LINED = 3.6;
/** From the last ball of one to the first of the next. */
const GAP = 0.74;
const PLACES = 360;

export type Track = { x: number[]; y: number[]; long: number };

/** What the line of tubes looks like from above. A larger board has room for one more. */
export const FIGURES = ['ring', 'drop', 'heart', 'clover', 'star'] as const;
export type Figure = (typeof FIGURES)[number];
/** Each size begins with its own, and then has those of the smaller ones too. */
export const figureOf = (size: number, n: number) => {
  const most = clamp(size - 5, 0, FIGURES.length - 1);
  return FIGURES[most - (n % (most + 1))];
};

/** A place on a figure, from -1 to 1, after a turn clockwise from its top. */
function onFigure(figure: Figure, size: number, turn: number) {
  'worklet';
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  if (figure === 'drop') return [1.18 * sin * Math.sin(turn / 2), -0.98 * cos];
  if (figure === 'heart') {
    const high = 13 * cos - 5 * Math.cos(2 * turn) - 2 * Math.cos(3 * turn) - Math.cos(4 * turn);
    return [0.97 * sin ** 3, -(high + 2.5) / 14.6];
  }
  let far = 0.9 - 0.4 * Math.cos(4 * turn);
  if (figure === 'star') far = 0.76 + 0.24 * Math.cos(5 * turn);
  // rounder than the board, and squarer than a circle, in waves
  if (figure === 'ring') far = (0.87 + 0.13 * Math.cos(size * (turn - Math.PI / 2))) / (cos ** 4 + sin ** 4) ** 0.2;
  return [far * sin, -far * cos];
}

/** Once round the bare board: places at equal distances. */
export function trackOf(size: number, figure: Figure): Track {
  'worklet';
  const fine = 4 * PLACES;
  const far = size / 2 - 0.75;
  const soft = figure === 'heart' ? 0.28 : 0.1;
  const at = (n: number) => {
    const turn = (2 * Math.PI * n) / fine;
    const [x, y] = onFigure(figure, size, turn);
    // a tube can't turn on the spot: tips and clefts are rounded off
    const [ax, ay] = onFigure(figure, size, (turn + soft) % (2 * Math.PI));
    const [bx, by] = onFigure(figure, size, (turn - soft + 2 * Math.PI) % (2 * Math.PI));
    return { x: size / 2 + (far * (x + ax + bx)) / 3, y: size / 2 + (far * (y + ay + by)) / 3 };
  };
  const along = [0];
  for (let n = 1; n <= fine; n++) along.push(along[n - 1] + Math.hypot(at(n).x - at(n - 1).x, at(n).y - at(n - 1).y));
  const track: Track = { x: [], y: [], long: along[fine] };
  let n = 0;
  for (let place = 0; place < PLACES; place++) {
    while (along[n + 1] < (place * track.long) / PLACES) n++;
    track.x.push(at(n).x);
    track.y.push(at(n).y);
  }
  return track;
}

const onTrack = (list: number[], share: number) => {
  'worklet';
  const at = PLACES * (share - Math.floor(share));
  const n = Math.floor(at) % PLACES;
  return list[n] + (list[(n + 1) % PLACES] - list[n]) * (at - Math.floor(at));
};

/** Whether all have been pulled off, and nobody holds the last one any more. */
const areOff = ({ tubes, ropes, balls }: Flow) => {
  'worklet';
  return !tubes.length && ropes.length === balls.length && ropes.every(({ free, x, held }) => free >= x.length && !held);
};

/** Lays a tube on its way behind the one before; gives how far it still was from there. */
function follow(rope: Rope, track: Track, ahead: number, short: number, pace: number, hump: number, walk: number) {
  'worklet';
  const last = rope.x.length - 1;
  const long = short * shortOf(rope.cells.length - 1);
  let most = 0;
  for (let n = 0; n <= last; n++) {
    const nth = rope.turned ? last - n : n;
    const share = (ahead - (nth * long) / last) / track.long;
    const [dx, dy] = [onTrack(track.x, share) - rope.x[n], onTrack(track.y, share) - rope.y[n]];
    rope.x[n] += dx * pace;
    rope.y[n] += dy * pace;
    rope.px[n] = rope.x[n];
    rope.py[n] = rope.y[n];
    rope.z[n] += (hump * Math.max(0, Math.sin(8 * walk - 1.1 * nth)) - rope.z[n]) * Math.min(1, 2 * pace);
    most = Math.max(most, Math.abs(dx) + Math.abs(dy) + rope.z[n]);
  }
  rope.turn++;
  return most;
}

/** When the last tube is off, they open their eyes, get into line as they were pulled off, and go for a walk over the bare board. */
export function stepWalk(world: Flow, dt: number) {
  'worklet';
  if (world.walk < 0) {
    if (!areOff(world)) return;
    world.walk = world.still ? WALKS : 0;
    world.events.push({ what: 'wake' });
  }
  if (world.inLine && !world.ropes.some(({ asleep }) => !asleep)) return;
  const was = world.walk;
  world.walk = Math.min(WALKS, was + dt);
  const { walk, ropes, still } = world;
  world.track ??= trackOf(world.size, world.figure);
  const { track } = world;
  const long = ropes.reduce((sum, { cells }) => sum + shortOf(cells.length - 1), 0);
  // a long line draws itself together
  const short = clamp((0.94 * track.long - GAP * ropes.length) / long, 0.3, 1);
  const going = smoothstep(0, 1, walk / WALKS);
  let ahead = track.long * (0.3 + 1.15 * going);
  let far = 0;
  ropes.forEach((rope, nth) => {
    const pace = still || walk >= WALKS + 1 ? 1 : 1 - Math.exp(-9 * dt * smoothstep(0.5 + 0.2 * nth, 2.4 + 0.2 * nth, walk));
    if (!rope.held) {
      const hump = 0.16 * smoothstep(1, 2.5, walk) * (1 - smoothstep(WALKS - 2, WALKS - 0.5, walk));
      far = Math.max(far, follow(rope, track, ahead, short, pace, hump, walk));
      rope.asleep = true;
    } else far = 9;
    ahead -= short * shortOf(rope.cells.length - 1) + GAP;
  });
  world.inLine = walk >= WALKS && far < 0.01;
  if (was < LINED && walk >= LINED) world.events.push({ what: 'lined' });
  // each steps on its own note, one after the other
  const [step, before] = [walk, was].map((seconds) => Math.floor(seconds / 0.42));
  if (step > before && walk > 2 && walk < WALKS - 1.5) world.events.push({ what: 'steps', colour: ropes[step % ropes.length].colour });
}

/** As it is found later: in line, and asleep. */
export function layWalk(world: Flow) {
  'worklet';
  if (!areOff(world)) return;
  const { still } = world;
  world.still = true;
  stepWalk(world, 0);
  stepWalk(world, 0);
  world.still = still;
  world.events = [];
}
