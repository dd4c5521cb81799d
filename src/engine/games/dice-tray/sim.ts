import { swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Blow, meet, stepBody, upper } from '../../shared/solids/tumbling';
import { newBeetles, stepBeetle } from './beetles';
import { adds, anyFits, fits, type Kept, kindOf, picks, standing, tipHelps, worth } from './boxes';
import { keepOff, leadCup, stepCup, towerOf } from './cup';
import { wake } from './hands';
import { FELT, FLAPS, under } from './places';
import { diceOf, type Finger, GROUND, lyingOf, newCup, STEP, type Tray } from './tray';

const APART = 2.5;
/** How far a flap leans that may be laid. */
const LEANS = 0.19;
/** Seconds after the last flap in which the dots are still. */
const WAKES = 0.7;

/** Seconds until those that are out of reach come along, too; and how hard one is pulled at most. */
const COMES = 0.14;
const PULL = 3.2;

/** Dice in the hand are pulled to it, and rattle against each other. */
function hold(tray: Tray, finger: Finger, dt: number) {
  'worklet';
  const [hx, hz] = under(tray, finger.x, finger.y, 3);
  const far = Math.sqrt(hx * hx + hz * hz);
  const most = Math.min(1, (FELT - 1.2) / (far + 0.01));
  const [x, z] = [hx * most, hz * most];
  let n = 0;
  // nobody throws with one that was left lying
  const reach = 5.5 + 700 * Math.max(0, finger.since - COMES);
  for (const die of tray.dice) {
    if (!die.held) {
      const near = (die.at[0] - x) ** 2 + (die.at[2] - z) ** 2;
      if (near > reach || die.cupped) continue;
      die.held = true;
      wake(die);
    }
    const turn = 2.4 * n++;
    const out = n > 1 || tray.dice.length > 1 ? 0.9 : 0;
    const to = [x + out * Math.cos(turn), -3.1 - 0.25 * (n % 2), z + out * Math.sin(turn)];
    for (let i = 0; i < 3; i++) {
      die.speed[i] += (260 * clamp(to[i] - die.at[i], -PULL, PULL) - 17 * die.speed[i]) * dt;
      die.spin[i] *= 1 - 2.5 * dt;
    }
    // a hand that turns back throws them over
    die.spin[0] += (finger.vz - die.speed[2]) * 2.2 * dt;
    die.spin[2] -= (finger.vx - die.speed[0]) * 2.2 * dt;
    die.speed[1] -= GROUND.gravity * dt;
  }
}

/** Whether nothing can be done with this throw, and nothing be mended. */
function isStuck({ kept, cup, dice }: Tray, values: readonly number[], sum: number) {
  'worklet';
  const kind = kindOf(kept);
  // luck of one's own can always be thrown again, and a tower be knocked over
  if (kept.free.length || kind === 'own' || (cup && dice.some(({ cupped }) => cupped))) return false;
  if (picks(kept)) return !anyFits(kept.flat, values, kind === 'handful');
  return !adds(kept.flat, sum) && (kind !== 'tip' || kept.tipped || !tipHelps(kept.flat, values));
}

function count(tray: Tray) {
  'worklet';
  const { kept, dice, events, tips } = tray;
  tray.rolling = false;
  // one that leaned on its neighbour, and fell back, may be tipped again
  if (tips && upper(dice[tips.die]).face === tips.face) kept.tipped = false;
  tray.tips = undefined;
  const values = dice.map((die, n) => worth(kept, n, die.sides, upper(die).face));
  // of a tower only the top is seen
  const tower = towerOf(tray);
  const hidden = tower.slice(0, -1);
  const sum = values.reduce((all, value, n) => (hidden.includes(n) ? all : all + value), 0);
  const stuck = isStuck(tray, values, sum);
  kept.left = kept.free.length || picks(kept) || !adds(kept.flat, sum) ? 0 : sum;
  kept.thrown++;
  kept.picked = [];
  kept.spent = [];
  kept.shows = values;
  if (stuck) kept.over = standing(kept.flat);
  const { left, thrown, seed, over, tipped } = kept;
  const next: Partial<Kept> = {
    left,
    thrown,
    seed,
    over,
    tipped,
    picked: [],
    spent: [],
    shows: values,
    lying: tower.length ? [] : lyingOf(dice),
  };
  events.push({ what: 'thrown', values, sum, stuck, tower: tower.length, kept: next });
  if (stuck) events.push({ what: 'over', standing: over });
}

/** Whether a flap shows that it may be laid. */
function invites({ kept, flaps, rolling, fingers }: Tray, n: number) {
  'worklet';
  return !rolling && fingers.length === 0 && kept.over < 0 && kept.left > 0 && !flaps[n].flat && fits(kept.flat, kept.left, n);
}

function stepFlaps(tray: Tray, dt: number) {
  'worklet';
  const { flaps } = tray;
  for (let n = 0; n < FLAPS; n++) {
    const flap = flaps[n];
    flap.leans = invites(tray, n);
    swing(flap, flap.flat ? 1 : flap.leans ? LEANS : 0, dt, flap.flat ? 15 : 19, flap.flat ? 0.75 : 0.42);
    // wood on wood: it cannot go further than flat
    if (flap.at <= 1) continue;
    flap.at = 1;
    if (flap.speed > 1.5) tray.events.push({ what: 'clap', flap: n + 1 });
    flap.speed *= -0.3;
  }
}

/** The end: the dots climb down from the dice. They leave over flaps that all lie, or sit down on those that stand. */
function stepEnd(tray: Tray, dt: number) {
  'worklet';
  const { kept, flaps, events } = tray;
  const shut = flaps.every(({ flat, at }) => flat && at > 0.98);
  if (shut && kept.over < 0) {
    kept.over = 0;
    events.push({ what: 'shut', kept: { over: 0 } });
  }
  if (kept.over >= 0) {
    const before = tray.ended;
    tray.ended += dt;
    if (before < WAKES && tray.ended >= WAKES) {
      tray.beetles = newBeetles(tray.dice, kept);
      events.push({ what: 'leave' });
    }
  }
  for (const beetle of tray.beetles) stepBeetle(beetle, tray.beetles, dt);
  const [first] = tray.beetles;
  if (first?.stays === 'home' && tray.beetles.every(({ waits }) => waits > 5)) tray.beetles = [];
}

/** The dots of yesterday come in over the flaps. */
export function bringHome(tray: Tray, dots: Kept['dots']) {
  'worklet';
  if (tray.kept.over >= 0 || tray.rolling || tray.fingers.length) return;
  tray.kept.dots = dots;
  tray.beetles = newBeetles(tray.dice, tray.kept, true);
  tray.events.push({ what: 'home', kept: { dots } });
}

/** Other dice fall into the tray. */
export function bring(tray: Tray, next: Kept) {
  'worklet';
  tray.kept = { ...next };
  tray.dice = diceOf(next, tray.kept, 7);
  tray.beetles = [];
  tray.ended = 0;
  tray.rolling = false;
  tray.fingers = [];
  for (const flap of tray.flaps) flap.flat = false;
  tray.cup = !next.free.length && kindOf(next) === 'cup' ? newCup() : undefined;
}

export function stepTray(tray: Tray, dt: number) {
  'worklet';
  const { dice, fingers, blows, cup } = tray;
  const leads = cup && fingers.find((finger) => finger.cup);
  for (let left = Math.min(dt, 0.05); left > 1e-6; left -= STEP) {
    const step = Math.min(left, STEP);
    for (const finger of fingers) {
      finger.since += step;
      if (finger.scoops && !finger.cup) hold(tray, finger, step);
    }
    if (cup && leads?.scoops) leadCup(tray, cup, leads, step);
    for (const die of dice) {
      if (!die.asleep) stepBody(die, GROUND, step, blows);
      if (cup && cup.high < 1 && !die.cupped && !die.held) keepOff(cup, die);
    }
    for (let a = 0; a < dice.length; a++) {
      for (let b = a + 1; b < dice.length; b++) if (!dice[a].cupped && !dice[b].cupped) meet(dice[a], dice[b], APART, blows);
    }
  }
  if (cup) stepCup(cup, leads !== undefined, dt);
  for (const finger of fingers) {
    const [x, z] = under(tray, finger.x, finger.y, 3);
    const [fx, fz] = under(tray, finger.fromX, finger.fromY, 3);
    if (!finger.scoops) continue;
    const share = 1 - Math.exp(-dt / 0.05);
    finger.vx += ((x - fx) / dt - finger.vx) * share;
    finger.vz += ((z - fz) / dt - finger.vz) * share;
    finger.fromX = finger.x;
    finger.fromY = finger.y;
  }
  let loudest: Blow | undefined;
  for (const blow of blows) if (!loudest || blow.hard > loudest.hard) loudest = blow;
  if (loudest) tray.events.push({ what: 'knock', hard: loudest.hard, on: loudest.on });
  tray.blows = [];
  stepFlaps(tray, dt);
  stepEnd(tray, dt);
  // a cup that rises shows its tower first
  if (tray.rolling && (!cup?.rises || cup.high > 6) && dice.every(({ asleep, held }) => asleep && !held)) count(tray);
}

export function resting(tray: Tray) {
  'worklet';
  const { dice, flaps, fingers, beetles, ended, kept, cup } = tray;
  if (fingers.length || dice.some(({ asleep }) => !asleep) || (cup && (cup.rises || cup.high > 0))) return false;
  if (flaps.some(({ speed, at, flat, leans }) => speed !== 0 || at !== (flat ? 1 : leans ? LEANS : 0))) return false;
  for (let n = 0; n < FLAPS; n++) if (flaps[n].leans !== invites(tray, n)) return false;
  if (beetles.some(({ gone, next, way }) => !gone && next < way.length)) return false;
  return kept.over < 0 ? beetles.length === 0 : ended > 1;
}
