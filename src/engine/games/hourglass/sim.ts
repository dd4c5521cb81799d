import { approach, swing } from '@/kit/numbers/motion';
import { clamp, hash01, rand } from '@/kit/numbers/random';
import { kindOf } from './evenings';
import { downOf, type Hourglass, newShell, type Shell } from './glass';
import { CELLS, GLASS } from './looks';
import { above, depthAt, drop, packSand, sift, slump, sort, strew, surfaceAt, take } from './sand';

const STEP = 1 / 60;
/** The last ones come one by one, over so many seconds. */
const LAST = 10;
const LAST_SECONDS = 7;
/** So much can be strewn in one evening, and lie in the glass in all. */
const GUESTS = 200;
const MOST = 1700;
/** So many seconds after it got stuck, a shell says so again. */
const REMINDS = 14;

/** Seconds until the next grain: evenly, and the last ones slowly. */
export function pause({ all, left, minutes }: Pick<Hourglass, 'all' | 'left' | 'minutes'>) {
  'worklet';
  const time = 60 * minutes;
  const last = Math.min(LAST_SECONDS, 0.12 * time);
  return left > LAST ? (time - last) / (all - LAST) : (last / LAST) * (0.6 + 0.08 * (LAST - left));
}

/** Seconds until all has run. */
export function restOf({ all, left, minutes, guests }: Pick<Hourglass, 'all' | 'left' | 'minutes' | 'guests'>) {
  'worklet';
  let rest = 0;
  const own = left - guests;
  for (let n = Math.min(own, LAST); n > 0; n--) rest += pause({ all, left: n, minutes });
  return own > LAST ? rest + (own - LAST) * pause({ all, left: own, minutes }) : rest;
}

/** The column of sand that one sees so far from the middle. */
const columnAt = ({ over }: Pick<Hourglass, 'over'>, x: number) => {
  'worklet';
  return clamp(Math.floor(CELLS.columns / 2 + (over ? -x : x) / CELLS.wide), 0, CELLS.columns - 1);
};

/** Where a falling thing comes to lie, in points from the neck; `x` is as one sees it. */
export function groundAt(glass: Pick<Hourglass, 'sand' | 'over' | 'up' | 'head'>, x = 0) {
  'worklet';
  return Math.min(GLASS.high, depthAt(glass.sand, downOf(glass), columnAt(glass, x)) * CELLS.high);
}

/** Takes the next grain out of the neck. Those that were strewn come along, and cost no time. */
function next(glass: Hourglass) {
  'worklet';
  const grain = take(glass.sand, downOf(glass));
  if (!grain) {
    glass.left = above(glass.sand, downOf(glass));
    return 0;
  }
  if (grain > 4 && glass.guests > 0) glass.guests--;
  else glass.flow -= pause(glass);
  glass.left--;
  glass.ran = true;
  return grain;
}

/** How much time has gone without us, such as behind a locked screen: the sand lies as it should. */
export function catchUp(glass: Hourglass, seconds: number) {
  'worklet';
  glass.flow += seconds;
  if (glass.shell && glass.left > 0) glass.shell.hold = 0;
  const down = downOf(glass);
  const flat = down > 0 ? 0 : Math.PI;
  const half = CELLS.rows / 2;
  const from = down > 0 ? half : 0;
  while (glass.left > 0 && glass.flow >= pause(glass)) {
    const grain = next(glass);
    if (!grain) break;
    drop(glass.sand, down, grain);
    if (glass.left % 20 === 0) for (let n = 0; n < 3; n++) sift(glass.sand, flat, 2, from, from + half);
  }
}

/** Brings it in step with the clock: frames may be late, and behind a locked screen there are none. */
export function keepTime(glass: Hourglass, now: number) {
  'worklet';
  const { clock, seconds } = glass;
  const lag = clock ? (now - clock.now) / 1000 - (seconds - clock.seconds) : 0;
  glass.clock = { now, seconds };
  if (lag < 0.1 || !glass.stands || glass.left === 0) return;
  if (lag > 4) catchUp(glass, lag);
  else glass.flow += lag;
}

/** It stands anew, or down is up: what lies above the neck now will run. */
function begin(glass: Hourglass, other: boolean) {
  'worklet';
  const down = downOf(glass);
  const { sand } = glass;
  glass.left = above(sand, down);
  glass.all = sand.cells.filter(Boolean).length;
  sort(sand, down);
  glass.flow = 0;
  glass.ran = false;
  glass.guests = 0;
  glass.done = glass.left === 0;
  glass.steps = false;
  if (other) glass.shell = kindOf(glass.evening) === 'shell' ? newShell() : undefined;
  const kept = { sand: packSand(sand), over: glass.over, up: glass.up };
  glass.events.push({ what: 'stands', over: other, rest: restOf(glass), kept });
}

/** Whether a turn over will also turn what is down. */
export const flips = ({ evening, up }: Pick<Hourglass, 'evening' | 'up'>) => {
  'worklet';
  return (kindOf(evening) === 'up') !== up;
};

function turnOver(glass: Hourglass, dt: number) {
  'worklet';
  glass.since += dt;
  if (glass.finger >= 0) {
    const before = glass.turn;
    glass.turn += (glass.aim - glass.turn) * (1 - Math.exp(-dt / 0.07));
    const spin = (glass.turn - before) / dt;
    // shaken: to and fro
    if (spin * glass.spin < 0 && Math.abs(spin - glass.spin) > 0.25) glass.shook++;
    if (Math.abs(spin) > 0.05) glass.spin = spin;
    return;
  }
  const spring = { at: glass.turn, speed: glass.spin };
  const moves = swing(spring, glass.aim, dt, 8.5, 0.72);
  glass.turn = spring.at;
  glass.spin = spring.speed;
  if (moves || glass.stands || glass.loose) return;
  glass.stands = true;
  const over = Math.cos(glass.turn) < 0;
  const whole = Math.abs(glass.turn - glass.from) > 4;
  const other = over !== glass.over || whole;
  glass.over = over;
  if (whole && flips(glass)) {
    glass.up = !glass.up;
    glass.loose = true;
    glass.events.push({ what: 'flips' });
  }
  glass.from = glass.turn;
  begin(glass, other);
}

/** The shell closes the neck when a third has run, until somebody shakes the glass, or the time is over. */
function stepShell(glass: Hourglass, shell: Shell, dt: number) {
  'worklet';
  if (shell.at === 'hidden' && glass.stands && glass.left > LAST && glass.left < 0.68 * glass.all) {
    shell.at = 'neck';
    shell.y = -9;
    glass.shook = 0;
    if (shell.hold > 0) glass.events.push({ what: 'stuck' });
  }
  if (shell.at === 'neck') {
    if (glass.shook > 0) {
      shell.hold -= 0.24 * glass.shook;
      glass.shook = 0;
      glass.events.push({ what: 'rattle' });
    }
    if (glass.flow > restOf(glass)) shell.hold = 0;
    shell.stuck += dt;
    if (shell.stuck > REMINDS && shell.hold > 0) {
      shell.stuck = 0;
      glass.events.push({ what: 'stuck' });
    }
    shell.turn = approach(shell.turn, 1.2 * (1 - shell.hold), dt, 0.06);
    shell.y = approach(shell.y, -9 + 6 * (1 - shell.hold), dt, 0.08);
    if (shell.hold > 0 || glass.finger >= 0) return;
    shell.at = 'falls';
    shell.speed = 0;
    glass.events.push({ what: 'freed' });
  }
  if (shell.at === 'hidden') return;
  const ground = groundAt(glass, 7) - 6;
  if (shell.at === 'lies') {
    shell.y = approach(shell.y, ground, dt, 0.4);
    return;
  }
  shell.speed += 900 * dt;
  shell.y += shell.speed * dt;
  shell.turn += 5 * dt;
  if (shell.y < ground) return;
  shell.y = ground;
  shell.speed *= -0.3;
  if (Math.abs(shell.speed) < 40) shell.at = 'lies';
}

/** The deepest place between two hills, as one sees it: there the sun comes up. */
function valleyOf(glass: Hourglass) {
  'worklet';
  let [best, at] = [9, 25];
  const ground: number[] = [];
  for (let x = -56; x <= 56; x += 4) ground.push(groundAt(glass, x));
  for (let n = 1; n < ground.length - 1; n++) {
    const deep = ground[n] - Math.max(Math.min(...ground.slice(0, n)), Math.min(...ground.slice(n + 1)));
    if (deep > best) [best, at] = [deep, 4 * n - 56];
  }
  return at;
}

/** What falls lands, and now and then a slope has grown too steep, and slides by itself. */
function land(glass: Hourglass, dt: number) {
  'worklet';
  const { falling, sand } = glass;
  const ground = groundAt(glass, CELLS.wide * glass.lean);
  let kept = 0;
  for (const one of falling) {
    one.speed += 820 * dt;
    one.y += one.speed * dt;
    if (one.y < ground) {
      falling[kept++] = one;
      continue;
    }
    drop(sand, downOf(glass), one.grain, glass.over ? -glass.lean : glass.lean);
    if (--glass.holds < 0 && one.left > LAST) {
      glass.holds = 40 + 90 * rand(sand);
      glass.slide = rand(sand) < 0.5 ? 1 : -1;
      glass.slides = 3;
      glass.slid = 0;
    }
    if (one.left < LAST) glass.events.push({ what: 'grain', left: one.left });
  }
  falling.length = kept;
}

/** Sand runs by the clock, a grain at a time. What was held up comes after it, more at a time. */
function run(glass: Hourglass, dt: number) {
  'worklet';
  const { falling, sand, shell } = glass;
  land(glass, dt);
  if (!glass.stands || glass.loose) return;
  if (glass.left === 0) {
    if (glass.done || falling.length) return;
    glass.done = true;
    glass.evening++;
    glass.calm = 14;
    glass.valley = valleyOf(glass);
    const kept = { sand: packSand(sand), over: glass.over, up: glass.up, evening: glass.evening, at: 0 };
    glass.events.push({ what: 'done', kept });
    return;
  }
  glass.flow += dt;
  if (shell?.at === 'neck') return;
  if (glass.left === LAST) glass.flow = Math.min(glass.flow, pause(glass));
  for (let n = 0; n < 5 && glass.left > 0 && glass.flow >= pause(glass); n++) {
    const grain = next(glass);
    if (grain) falling.push({ y: 0, speed: 60, grain, left: glass.left });
  }
  if (glass.seconds - glass.kept < 5) return;
  glass.kept = glass.seconds;
  glass.events.push({ what: 'runs', rest: restOf(glass), kept: { sand: packSand(sand) } });
}

function settle(glass: Hourglass) {
  'worklet';
  const { sand } = glass;
  const fall = glass.turn + (glass.up !== glass.head ? Math.PI : 0);
  glass.rounds++;
  if (!glass.stands || glass.loose) {
    glass.loose = sift(sand, fall, 4) > 3;
    return;
  }
  const down = downOf(glass);
  const flat = down > 0 ? 0 : Math.PI;
  const half = CELLS.rows / 2;
  if (glass.slides > 0) {
    glass.slides--;
    glass.slid += slump(sand, down, glass.slide);
    // and the other side follows where it has lost its hold
    sift(sand, flat, 1, down < 0 ? 0 : half, down < 0 ? half : CELLS.rows);
    if (glass.slides === 0) glass.calm = 14;
    if (glass.slides === 0 && glass.slid) glass.events.push({ what: 'slump', grains: glass.slid });
    return;
  }
  // what hangs over after it comes down
  if (glass.calm > 0) {
    glass.calm--;
    sift(sand, flat, 2, down < 0 ? 0 : half, down < 0 ? half : CELLS.rows);
  }
  // the hollow above the neck falls in on itself
  if (glass.left > 0 && glass.rounds % 3 === 0) sift(sand, flat, 1, down < 0 ? half : 0, down < 0 ? CELLS.rows : half);
}

/** One evening the lid is off, and sand falls from a hand into the open glass. */
function stepLid(glass: Hourglass, dt: number) {
  'worklet';
  const { strewn, sand, place, events } = glass;
  const open = kindOf(glass.evening) === 'strew' && glass.stands && glass.left > LAST && glass.finger < 0 && glass.ran;
  if (open && glass.lid === 0) events.push({ what: 'lid' });
  glass.lid = approach(glass.lid, open ? 1 : 0, dt, open ? 0.35 : 0.06);
  if (!open) glass.strews = -1;
  const down = downOf(glass);
  if (glass.strews >= 0 && glass.guests + strewn.length < GUESTS) {
    const x = (glass.fingerX - place.x) / place.scale + 9 * (hash01(glass.rounds) - 0.5);
    // rose, green and violet, from left to right
    const grain = 5 + clamp(Math.floor((x + 60) / 40), 0, 2);
    strewn.push({ x: clamp(x, -56, 56), y: Math.min(-160, (glass.fingerY - place.y) / place.scale), speed: 20, grain });
  }
  let kept = 0;
  for (const one of strewn) {
    one.speed += 820 * dt;
    one.y += one.speed * dt;
    const column = columnAt(glass, one.x);
    const high = surfaceAt(sand, down, column);
    if (one.y < -CELLS.high * (high ?? CELLS.rows / 2)) {
      strewn[kept++] = one;
      continue;
    }
    if (strew(sand, down, column, one.grain, glass.all + glass.guests < MOST)) {
      glass.left++;
      glass.guests++;
    }
    events.push({ what: 'strewn', high: (one.x + 60) / 120 });
  }
  strewn.length = kept;
}

export function stepHourglass(glass: Hourglass, dt: number) {
  'worklet';
  glass.due = Math.min(glass.due + dt, 0.1);
  while (glass.due >= STEP) {
    glass.due -= STEP;
    glass.seconds += STEP;
    turnOver(glass, STEP);
    settle(glass);
    run(glass, STEP);
    if (glass.shell) stepShell(glass, glass.shell, STEP);
    stepLid(glass, STEP);
    glass.lean = approach(glass.lean, glass.leanAim, STEP, 0.25);
    if (glass.rubs < 0 && glass.leanAim !== 0) glass.leanAim = approach(glass.leanAim, 0, STEP, 5);
  }
  glass.dial = approach(glass.dial, glass.dialAim, dt, 0.06);
  const dawns = glass.done && glass.ran && glass.stands;
  glass.dawn = approach(glass.dawn, dawns ? 1 : 0, dt, dawns ? 1.8 : 0.2);
  glass.night = approach(glass.night, kindOf(glass.evening) === 'dark' && glass.ran && !glass.done ? 1 : 0, dt, 0.8);
}

export function resting(glass: Hourglass) {
  'worklet';
  const { stands, finger, dialFinger, left, falling, spin, turn, aim, loose, slides, dial, dialAim, dawn, done, shell, strewn, lean } =
    glass;
  if (!stands || loose || slides > 0 || glass.calm > 0 || falling.length || strewn.length || finger >= 0 || dialFinger >= 0 || lean !== 0)
    return false;
  if (left > 0) return false;
  return spin === 0 && turn === aim && dial === dialAim && (dawn === 0 || dawn === 1) && done && shell?.at !== 'falls' && glass.night === 0;
}

/** Somebody has walked up the hill. */
export function showSteps(glass: Hourglass) {
  'worklet';
  if (glass.done) glass.steps = true;
}

/** The phone itself stands on its head, or on its feet again. */
export function holdPhone(glass: Hourglass, head: boolean) {
  'worklet';
  if (glass.head === head) return;
  glass.head = head;
  glass.loose = true;
  glass.falling = [];
  begin(glass, true);
}
