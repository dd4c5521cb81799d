import { approach, towards, turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { findRing, hisTip, isOut, isYourTurn, stepBoat, stepFishes, stepTurns } from './company';
import { goHome, leadHand, sayGoodNight } from './hands';
import { POT } from './looks';
import { stepSparks, throwSparks } from './sparks';
import { APART, BURNS, kindOf, LATER, type Lake, type Lantern, overThere, REACH, tipOf, wickOf } from './world';

const MOST_PIECES = 1100;
const STEP = 1 / 120;
/** Seconds without a hand until the evening ends by itself. */
const ALONE = 25;

/** What the tip has passed stays in the air, piece by piece. */
function write(lake: Lake, x: number, y: number) {
  'worklet';
  const [dx, dy] = [x - lake.tipX, y - lake.tipY];
  const far = Math.hypot(dx, dy);
  const apart = APART * lake.place.scale;
  if (far < apart) return;
  const count = Math.min(40, Math.floor(far / apart));
  for (let n = 1; n <= count; n++) {
    const part = (n * apart) / far;
    lake.pieces.push({
      x: lake.tipX + dx * part,
      y: lake.tipY + dy * part,
      turn: Math.atan2(dy, dx),
      born: lake.seconds,
      kind: lake.written++ % 3,
    });
  }
  const part = (count * apart) / far;
  lake.tipX += dx * part;
  lake.tipY += dy * part;
  if (kindOf(lake.evening) === 'fish') findRing(lake);
}

/** So near to the candle a cold tip finds the flame by itself. */
const FINDS = 126;

/** Where the hand holds the wire. At the candle it stands off by just a sparkler's length, whichever way it came. */
function holdAt({ toX, toY, state, finger, place }: Lake) {
  'worklet';
  const wick = wickOf(place);
  const [dx, dy] = [toX - wick.x, toY - wick.y];
  const far = Math.hypot(dx, dy);
  if (state !== 'cold' || finger < 0 || far > FINDS * place.scale) return { x: toX, y: toY, lean: undefined };
  const reach = REACH * place.scale;
  // From right above it would hide what happens.
  const [x, y] = far > 24 ? [dx / far, dy / far] : [0.78, -0.62];
  return { x: wick.x + reach * x, y: wick.y + reach * y, lean: Math.atan2(-x, y) };
}

/** The wire follows the hand and lags behind it a little. */
function stepWire(lake: Lake, dt: number) {
  'worklet';
  const [beforeX, beforeY] = [lake.x, lake.y];
  const held = lake.finger >= 0;
  const to = holdAt(lake);
  const follow = 1 - Math.exp(-dt / (to.lean !== undefined ? 0.09 : held ? 0.022 : 0.16));
  lake.x += (to.x - lake.x) * follow;
  lake.y += (to.y - lake.y) * follow;
  lake.vx = (lake.x - beforeX) / dt;
  lake.vy = (lake.y - beforeY) / dt;
  const rest = held ? -0.5 : 0.2;
  const lean = to.lean ?? clamp(rest - 0.00022 * lake.vx, -1.1, 0.7);
  lake.lean += turnBetween(lake.lean, lean) * (1 - Math.exp(-dt / 0.09));
}

/** In the flame a tip gets red, then catches; taken away too soon, it only glimmers out. */
function kindle(lake: Lake, dt: number) {
  'worklet';
  if (lake.state !== 'cold') return;
  const tip = tipOf(lake);
  const wick = wickOf(lake.place);
  const far = Math.hypot(tip.x - wick.x, 0.6 * (tip.y - wick.y));
  const before = lake.heat;
  lake.heat = far < 19 * lake.place.scale ? Math.min(1, lake.heat + dt / 0.75) : Math.max(0, lake.heat - dt / 0.9);
  if (before < 0.25 && lake.heat >= 0.25) lake.events.push({ what: 'smoulder' });
  if (lake.heat > 0.55 && rand(lake) < 14 * dt) throwSparks(lake, 1, 0, -100);
  if (lake.heat < 1) return;
  lake.state = 'burning';
  throwSparks(lake, 16, 0, 0);
  lake.events.push({ what: 'catch' });
}

/** Burned down: its last spark jumps to the next one in the pot, unless the evening is over. */
function pass(lake: Lake, dt: number) {
  'worklet';
  if (lake.state === 'burning') {
    // Left alone, it burns down soon, and no next one is lit.
    lake.burn += (dt / BURNS) * (lake.idle > ALONE ? 3 : 1);
    if (lake.burn < 1 && !lake.ends) return;
    if (lake.idle > ALONE) sayGoodNight(lake);
    const tip = tipOf(lake);
    lake.state = 'spent';
    lake.burned++;
    lake.events.push({ what: 'burnt', kept: { burned: lake.burned } });
    lake.leap = lake.ends ? -1 : 0;
    lake.leapX = tip.x;
    lake.leapY = tip.y;
    return;
  }
  if (lake.state !== 'spent') return;
  lake.heat = approach(lake.heat, 0, dt, 0.7);
  if (lake.leap < 0) return;
  lake.leap += dt / 0.9;
  if (lake.leap < 1) return;
  lake.leap = -1;
  lake.burn = 0;
  lake.heat = 1;
  lake.state = 'burning';
  const [toX, toY] = [lake.toX, lake.toY];
  goHome(lake);
  lake.x = lake.toX;
  lake.y = lake.toY;
  if (lake.finger >= 0) {
    lake.toX = toX;
    lake.toY = toY;
  }
  lake.writes = false;
  throwSparks(lake, 14, 0, 0);
  lake.events.push({ what: 'leaps' });
}

/** Where the last spark is on its way. */
export function leapAt({ leap, leapX, leapY, place }: Lake) {
  'worklet';
  const [toX, toY] = [place.x + (POT.x + 24) * place.scale, place.y + (POT.y - 66) * place.scale];
  return { x: lerp(leapX, toX, leap), y: lerp(leapY, toY, leap) - 130 * leap * (1 - leap) };
}

/** His light is where yours was four seconds ago; before the first one there is none. */
function follow(lake: Lake, dt: number) {
  'worklet';
  const { pieces, seconds, place, stands, evening } = lake;
  while (pieces.length && (seconds - pieces[0].born > LATER + stands || pieces.length > MOST_PIECES)) pieces.shift();
  const kind = kindOf(evening);
  if (kind === 'guest' && (isOut(lake) || !lake.boat.lit)) {
    const at = hisTip(lake);
    lake.hisX = at.x;
    lake.hisY = at.y;
    lake.his = towards(lake.his, lake.boat.lit && !lake.ends ? 1 : 0, dt / 0.6);
    return;
  }
  let low = 0;
  let high = pieces.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (seconds - pieces[middle].born >= LATER) low = middle + 1;
    else high = middle;
  }
  // Where both draw the same picture, he copies nothing.
  const last = low > 0 && kind !== 'turns' ? pieces[low - 1] : undefined;
  const to = last ? overThere(place, last.x, last.y, seconds) : { x: place.himX + 11 * place.scale, y: place.shore - 24 * place.scale };
  const near = 1 - Math.exp(-dt / 0.06);
  lake.hisX = lake.hisX ? lerp(lake.hisX, to.x, near) : to.x;
  lake.hisY = lake.hisY ? lerp(lake.hisY, to.y, near) : to.y;
  // he lights his when he sees yours, and lets it burn a moment longer
  const burning = lake.state === 'burning' || lake.leap >= 0;
  const seen = kind !== 'turns' && pieces.length > 0 && seconds - pieces[pieces.length - 1].born < LATER + 1.2;
  lake.his = towards(lake.his, burning || seen ? 1 : 0, dt / 1.4);
}

/** Lanterns wait on the water for a steady hand; once lit, they drift over to him. */
function drift(lake: Lake, dt: number) {
  'worklet';
  const { place, lanterns } = lake;
  const tip = tipOf(lake);
  for (const lantern of lanterns) {
    if (lantern.lit) {
      lantern.glow = approach(lantern.glow, 1, dt, 0.6);
      lantern.gone = approach(lantern.gone, 1, dt, 7);
      continue;
    }
    const near = lake.state === 'burning' && Math.hypot(tip.x - lantern.x, tip.y - lantern.y + 34 * place.scale) < 27 * place.scale;
    lantern.warm = clamp(lantern.warm + (near ? dt / 0.6 : -dt / 0.4), 0, 1);
    if (lantern.warm < 1) continue;
    lantern.lit = true;
    lake.events.push({ what: 'lantern', lit: lanterns.filter((one) => one.lit).length });
  }
}

/** Where a lantern floats, and how large it is there. */
export function lanternAt({ place, seconds }: Pick<Lake, 'place' | 'seconds'>, { x, y, gone }: Lantern) {
  'worklet';
  const far = smoothstep(0, 1, gone);
  const rock = place.still ? 0 : Math.sin(1.1 * seconds + 0.03 * x);
  return {
    x: lerp(x, place.himX + 0.24 * (x - place.width / 2), far),
    y: lerp(y, place.shore + 13 * place.scale, far) + 1.3 * rock * (1 - far),
    size: lerp(1, 0.24, far),
    rock,
  };
}

export function stepLake(lake: Lake, dt: number) {
  'worklet';
  const kind = kindOf(lake.evening);
  lake.idle = lake.finger >= 0 ? 0 : lake.idle + dt;
  leadHand(lake, dt);
  lake.due = Math.min(lake.due + dt, 0.1);
  while (lake.due >= STEP) {
    lake.due -= STEP;
    lake.seconds += STEP;
    stepWire(lake, STEP);
    kindle(lake, STEP);
    stepSparks(lake, STEP);
    if (lake.state !== 'burning') continue;
    const tip = tipOf(lake);
    if (lake.finger >= 0 && !lake.writes && Math.hypot(lake.toX - lake.x, lake.toY - lake.y) < 14) {
      lake.writes = true;
      lake.tipX = tip.x;
      lake.tipY = tip.y;
    }
    if (lake.writes && kind === 'turns' && !isYourTurn(lake)) {
      lake.tipX = tip.x;
      lake.tipY = tip.y;
    } else if (lake.writes) write(lake, tip.x, tip.y);
    // a quick hand tears more iron off
    const fast = Math.hypot(lake.vx, lake.vy);
    lake.sparksDue += STEP * (125 + Math.min(60, 0.05 * fast));
    const count = Math.floor(lake.sparksDue);
    lake.sparksDue -= count;
    throwSparks(lake, count, lake.vx, lake.vy);
  }
  // The fizz is told of some eight times a second.
  if (lake.state === 'burning' && Math.floor(8 * lake.seconds) !== Math.floor(8 * (lake.seconds - dt)))
    lake.events.push({ what: 'burns', hard: clamp(Math.hypot(lake.vx, lake.vy) / 1500, 0, 1) });
  pass(lake, dt);
  follow(lake, dt);
  drift(lake, dt);
  if (kind === 'turns') stepTurns(lake, dt);
  else if (kind === 'fish') stepFishes(lake, dt);
  else if (kind === 'guest') stepBoat(lake, dt);
  if (!lake.ends) return;
  lake.dark += dt;
  const dark = lake.state !== 'burning' && lake.his === 0;
  lake.hut = approach(lake.hut, dark ? 1 : 0, dt, 1.4);
  if (dark && !lake.said) {
    lake.said = true;
    lake.events.push({ what: 'night', kept: { over: true } });
  }
}

/** Another evening. */
export function enterEvening(lake: Lake, next: Lake) {
  'worklet';
  // who has come stays for the night
  const { child } = lake;
  Object.assign(lake, next, { child });
}

/** Beside his light there is a smaller one. */
export function bringChild(lake: Lake) {
  'worklet';
  lake.child = true;
}

export function resting({ state, sparks, pieces, heat, his, leap, vx, vy, ends, hut, lanterns, boat, fishes, led }: Lake) {
  'worklet';
  if (led.length > 0 || fishes.length > 0 || (boat.way > 0 && boat.way < 1)) return false;
  if (state === 'burning' || sparks.length || pieces.length || leap >= 0) return false;
  if (lanterns.some(({ lit, gone, warm }) => (lit && gone < 1) || (!lit && warm > 0))) return false;
  return (heat === 0 || heat === 1) && (his === 0 || his === 1) && Math.hypot(vx, vy) < 1 && (!ends || hut === 1);
}
