import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { type Beach, edgeAt, home, hourAt, keptOf, MOST_THINGS } from './beach';
import { KINDS } from './pictures';

export const REST_SECONDS = 24;
/** Nobody is interrupted between two letters. */
const PAUSE_SECONDS = 5;
/** The sea slows down as night comes. */
const COMES = [2.6, 4.4];
const GOES = [3.8, 7];
/** What is written lasts for so many waves: the first fills it, the second softens it, the third leaves smooth sand. */
export const LASTS = 3;
const WASH = [0.05, 0.11, 0.6];
const MOST_STARS = 46;

/** The next wave sets out now, or as soon as the sea is free: three calls are enough for smooth sand. */
export function callWave(beach: Beach) {
  'worklet';
  const { wave, height, hour } = beach;
  if (wave.phase !== 'rests') {
    beach.called = Math.min(LASTS - 1, beach.called + 1);
    return;
  }
  // each has its own reach; what is written is reached by all
  beach.wave = { phase: 'comes', since: 0, far: height * (0.5 + 0.07 * rand(beach) + 0.05 * Math.min(2, beach.waves)) };
  beach.events.push({ what: 'comes', hour });
}

/** What is written at night goes, and stays as stars where its line was. */
function keepStars(beach: Beach) {
  'worklet';
  const { traces, hour } = beach;
  if (hour < 0.86 || traces.length < 4) return;
  const every = Math.max(2, Math.ceil(traces.length / MOST_STARS));
  beach.stars = traces
    .filter((_, n) => n % every === 0)
    .map(({ x, y }) => ({ x: x + 7 * rand(beach) - 3.5, y: y + 7 * rand(beach) - 3.5 }));
  beach.events.push({ what: 'stars' });
}

/** A wave takes things along, leaves one of its own where it turned, and puts back what was thrown in. */
function bringThings(beach: Beach, reach: number, leaves: boolean) {
  'worklet';
  const { things, width, edge, height, bottom } = beach;
  for (const thing of things) {
    if (thing.finger !== undefined || thing.y > home(height) + 44) continue;
    thing.y = Math.min(bottom - 60, home(height) + (0.35 + 0.4 * rand(beach)) * (reach - home(height)));
    thing.x = clamp(thing.x + 80 * (rand(beach) - 0.5), 30, width - 30);
    thing.turn += 200 * rand(beach);
  }
  if (!leaves) return;
  if (things.length >= MOST_THINGS) things.shift();
  let [x, y] = [0, 0];
  // not on something else
  for (let n = 0; n < 8; n++) {
    x = width * (0.12 + 0.76 * rand(beach));
    y = Math.min(bottom - 40, edgeAt({ ...edge, line: reach }, x) - 26);
    if (things.every((thing) => Math.hypot(thing.x - x, thing.y - y) > 64)) break;
  }
  const kind = Math.floor((KINDS.length - 1) * rand(beach));
  const last = things[things.length - 1]?.kind ?? -1;
  things.push({ kind: kind >= last ? kind + 1 : kind, x, y, turn: 360 * rand(beach), finger: undefined });
  beach.events.push({ what: 'finds' });
}

function turnBack(beach: Beach) {
  'worklet';
  const { edge, written, waves, hour } = beach;
  beach.wave = { ...beach.wave, phase: 'goes', since: 0 };
  beach.events.push({ what: 'goes', hour });
  const taken = written && waves === LASTS - 1;
  if (taken) keepStars(beach);
  bringThings(beach, edge.line, taken);
}

function endWave(beach: Beach) {
  'worklet';
  beach.wave = { phase: 'rests', since: 0, far: 0 };
  beach.all++;
  beach.waves++;
  const taken = beach.written && beach.waves >= LASTS;
  if (taken) {
    beach.written = false;
    beach.waves = 0;
    beach.traces = [];
  }
  beach.events.push({ what: 'gone', taken, kept: keptOf(beach) });
}

export function roll(beach: Beach, dt: number) {
  'worklet';
  const { wave, edge, wet, height, width, ran, all, dark, still } = beach;
  const rest = home(height);
  wave.since += dt;
  const idle = beach.idle * (5 * Math.sin(0.9 * ran) + 3 * Math.sin(0.53 * ran + 1));
  const bow = 0.062 * width;
  edge.seed = 2.2 + 0.9 * Math.sin(0.11 * ran); // no two waves have the same edge
  const slow = still ? 1.8 : 1;
  if (wave.phase === 'rests') {
    edge.line = rest + idle;
    edge.bow = bow;
    wet.much = Math.max(0, wet.much - dt / 40);
    const before = Math.floor((0.9 * (ran - dt) - 0.4) / (2 * Math.PI));
    if (beach.idle > 0.5 && before !== Math.floor((0.9 * ran - 0.4) / (2 * Math.PI))) beach.events.push({ what: 'laps', hour: beach.hour });
    if (beach.called > 0) {
      beach.called--;
      callWave(beach);
    } else if (!beach.fingers.length && beach.quiet > PAUSE_SECONDS && wave.since > REST_SECONDS && beach.idle > 0.5) callWave(beach);
    return;
  }
  const comes = wave.phase === 'comes';
  const [early, late] = comes ? COMES : GOES;
  const t = Math.min(1, wave.since / (slow * lerp(early, late, beach.hour)));
  // with each wave the day goes on; in small steps, for all the sand has to be painted anew
  const share = comes ? 0.4 * t : 0.4 + 0.6 * t;
  beach.hour = Math.round(100 * lerp(hourAt(all, dark), hourAt(all + 1, dark), share)) / 100;
  if (comes) {
    // it runs up fast, and slower and slower
    edge.line = rest + idle * (1 - t) + wave.far * (1 - (1 - t) ** 2.2);
    edge.bow = bow * (1 + 0.8 * t);
    if (edge.line > wet.line || wet.much < 0.6) Object.assign(wet, { line: edge.line, bow: edge.bow, seed: edge.seed, much: 1 });
    if (t === 1) turnBack(beach);
  } else {
    edge.line = rest + idle * t + wave.far * (1 - smoothstep(-0.12, 1, t));
    edge.bow = bow * (1 + 0.8 * (1 - t));
    if (t === 1) endWave(beach);
  }
  beach.washed += dt;
  if (beach.washed < 0.4) return;
  beach.washed = 0;
  beach.prints = beach.prints.filter(({ x, y }) => y > edgeAt(edge, x));
  beach.wash = WASH[Math.min(LASTS - 1, beach.waves)];
}
