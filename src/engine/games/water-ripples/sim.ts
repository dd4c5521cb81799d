import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Basin, HANGS, TILT, toScreen, within } from './basin';
import { DUCK, REMEMBERS } from './rounds';
import { heightAt, look, push, SPEED, wave } from './waves';
import { type Drop, type Duck, type Finger, GLEAMS, GLOWS, SET, type Spire, STANDS, type Water } from './world';

/** Steps of the water a second. */
const PACE = 60;
/** How long the water swings where a drop fell, in steps. */
const BEAT = 17;
const LASTS = 58;
/** Heights from which on the water leaps up. */
const LEAP = 0.09;
/** It falls back, in points a second, each second. */
const WEIGHT = 560;
/** Rings that only happen to meet under a bell leap so far up to it, as a share: it is never rung by luck. */
const SHY = 0.8;
/** Somebody has held it for a moment: a drop that rings a bell by itself. */
const HEAVY = 0.55;
/** From the last bell on, in seconds: the waves run on, slow down, and have set. */
const SLOWS = 0.5;
/** Cells a second, from which on a finger throws water over the rim. */
const THROWS = 55;
/** A finger is heard each so many cells. */
const LAPS = 9;
/** What is left of the duck's speed after a step. */
export const DRAG = 0.972;
/** So many seconds a bowl on the table is seen to ring. */
export const RINGS = 1.2;

/** How quickly time runs for the waves. */
function paceOf({ set }: Water) {
  'worklet';
  return set === undefined ? 1 : 1 - smoothstep(SLOWS, STANDS, set);
}

/** At a bell the water breaks into drops, which fall back all around and draw their own rings. */
function burst({ basin, drops }: Water, { x, y }: Spire, strength: number) {
  'worklet';
  const count = Math.round(5 + 6 * strength);
  for (let n = 0; n < count; n++) {
    const turn = 2.4 * n + 7 * strength;
    const far = 5 + ((5 * n) % 7) * 1.5;
    const to = within(basin, x + far * Math.cos(turn), y + far * Math.sin(turn));
    const rise = 210 + 26 * ((3 * n) % 5);
    // as long as it flies
    const time = (rise + Math.sqrt(rise * rise + 3000 * HANGS)) / 1500;
    const size = 0.13 + 0.035 * ((2 * n) % 5);
    drops.push({ x, y, size, high: HANGS, speed: -rise, right: (to.x - x) / time, down: (to.y - y) / time, hangs: 0 });
  }
}

function ring(water: Water, bell: number, strength: number) {
  'worklet';
  if (!water.rung.includes(bell)) water.rung = [...water.rung, bell];
  water.events.push({ what: 'bell', bell, strength, kept: { rung: water.rung } });
  if (water.set !== undefined || water.bells.some((one) => !water.rung.includes(one))) return;
  water.set = 0;
  water.events.push({ what: 'setting' });
}

function fly(spire: Spire, dt: number) {
  'worklet';
  spire.speed -= WEIGHT * dt;
  spire.high = Math.max(0, spire.high + spire.speed * dt);
  if (spire.high === 0) spire.speed = Math.max(0, spire.speed);
}

/** A place on the water as a share of the basin, for every window. */
function shareOf({ cols, rows, cell, wide, high }: Basin, x: number, y: number) {
  'worklet';
  return [((x - cols / 2) * cell) / wide, ((y - rows / 2) * cell * TILT) / high] as const;
}

/** Whether one of the last drops fell into this heart: what leaps in the other one then is no accident. */
function fellInto({ basin, fallen }: Water, { x, y }: Spire, least = 0) {
  'worklet';
  const [right, down] = shareOf(basin, x, y);
  return fallen.some(([left, top, size]) => {
    'worklet';
    return size >= least && Math.abs(left - right) + Math.abs(top - down) < 0.02;
  });
}

/** Where rings meet, the water leaps up, and under a bell it may reach it. */
function leap(water: Water, dt: number) {
  'worklet';
  const { basin, waves, duck, still, sources } = water;
  water.hearts.forEach((heart, n) => {
    'worklet';
    const { bell } = heart;
    // a drop right there does not do it: only rings that come back
    const own = sources.some(({ x, y }) => Math.abs(x - heart.x) < 6 && Math.abs(y - heart.y) < 6);
    const lift = own || water.set !== undefined ? 0 : heightAt(basin, waves, heart.x, heart.y) - LEAP;
    if (lift > 0 && !(bell && bell.quiet < 0.8)) heart.speed = Math.max(heart.speed, 1180 * lift);
    const other = water.hearts[1 - n];
    if (bell && heart.speed > 0 && !fellInto(water, other, water.light ? 0 : HEAVY))
      heart.speed = Math.min(heart.speed, Math.sqrt(2 * WEIGHT * Math.max(0, SHY * HANGS - heart.high)));
    const rising = heart.speed > 0;
    if (duck && heart.speed > 140 && duck.high === 0 && Math.hypot(duck.x - heart.x, duck.y - heart.y) < 5.5) {
      duck.speed = still ? 0 : Math.min(330, 1.25 * heart.speed);
      duck.high = still ? 0 : 1;
      ring(water, DUCK, clamp(heart.speed / 300, 0.4, 1));
    }
    fly(heart, dt);
    if (rising && heart.speed <= 0 && heart.high > 5) {
      water.events.push({ what: 'leap', heart: n, high: Math.min(1, heart.high / HANGS), meant: fellInto(water, other) });
    }
    if (!bell || heart.high < HANGS || heart.speed <= 0) return;
    const strength = clamp(heart.speed / 160, 0.25, 1);
    if (!still) bell.speed += (n % 2 ? -1 : 1) * (1.5 + 3 * strength);
    bell.glow = 1;
    bell.quiet = 0;
    bell.rung = true;
    heart.high = HANGS;
    heart.speed = -20;
    if (!still) burst(water, heart, strength);
    ring(water, n, strength);
  });
  for (const spire of water.spires) {
    const lift = heightAt(basin, waves, spire.x, spire.y) - LEAP;
    if (lift > 0) spire.speed = Math.max(spire.speed, Math.min(230, 520 * lift));
    fly(spire, dt);
  }
  water.spires = water.spires.filter(({ high, speed }) => high > 0 || speed >= 0);
}

function slop({ drops, events }: Water, { x, y }: Finger, right: number, down: number, pace: number) {
  'worklet';
  const force = Math.min(1, pace / 160);
  for (let n = 0; n < 5; n++) {
    const aside = 0.16 * (n - 2);
    const far = (16 + 5 * ((3 * n) % 5)) * (0.5 + force);
    const way = { right: (right - aside * down) * far, down: (down + aside * right) * far };
    drops.push({ x, y, size: 0.16 + 0.03 * ((2 * n) % 4), high: 6, speed: -190 - 30 * ((2 * n) % 3), ...way, hangs: 0 });
  }
  events.push({ what: 'slop', size: force });
}

/** A finger draws a furrow. One that leaves the basin in a hurry throws water over the rim. */
function stir(water: Water, finger: Finger, dt: number) {
  'worklet';
  const { basin, waves } = water;
  finger.held += dt;
  const [dx, dy] = [finger.toX - finger.x, finger.toY - finger.y];
  const way = Math.hypot(dx, dy);
  // the water gives way under a resting finger
  if (finger.held < 0.12) push(basin, waves, finger.x, finger.y, -0.05);
  if (way < 0.05) return;
  const parts = Math.min(4, Math.ceil(way / 1.6));
  for (let n = 1; n <= parts; n++) {
    const { x, y, far } = within(basin, finger.x + (dx * n) / parts, finger.y + (dy * n) / parts);
    if (far < 1) push(basin, waves, x, y, -0.05 * Math.min(2, way / parts));
  }
  const { far } = within(basin, finger.toX, finger.toY);
  finger.way += far < 1 ? way : 0;
  if (finger.way > LAPS) {
    finger.way = 0;
    water.events.push({ what: 'lap', size: Math.min(1, way / dt / 130) });
  }
  if (far > 1.05 && !finger.out && way / dt > THROWS && !water.still) slop(water, finger, dx / way, dy / way, way / dt);
  finger.out = far > 1.05;
  finger.x = finger.toX;
  finger.y = finger.toY;
  const { duck } = water;
  if (!duck || duck.high > 0) return;
  const [awayX, awayY] = [duck.x - finger.x, duck.y - finger.y];
  const near = Math.hypot(awayX, awayY);
  if (near > 6 || near < 0.01) return;
  duck.right += ((0.03 * awayX) / near) * Math.min(2, way);
  duck.down += ((0.03 * awayY) / near) * Math.min(2, way);
}

/** Beside the basin: on the table, or into one of the bowls. */
function spill({ basin, table, bowls, spots, events }: Water, col: number, row: number, size: number) {
  'worklet';
  const { x, y } = toScreen(basin, col, row);
  const bowl = bowls.find(({ corner }) => Math.hypot(table.stands[corner].x - x, table.stands[corner].y - y) < table.stands[corner].wide);
  if (bowl) {
    bowl.ring = 0;
    events.push({ what: 'bowl', note: bowl.corner });
  } else {
    if (spots.length >= 24) spots.shift();
    spots.push({ x, y, size, wet: 1 });
  }
}

function land(water: Water, { x, y, size }: Drop) {
  'worklet';
  const { basin, waves, sources, spires, duck, events } = water;
  if (within(basin, x, y, 0).far > 1.02) return spill(water, x, y, size);
  if (paceOf(water) < 0.3) return events.push({ what: 'clink', size });
  if (duck && size > 0.3 && duck.high === 0 && Math.hypot(duck.x - x, duck.y - y) < 2.6) {
    duck.right += 0.08 * (duck.x - x);
    duck.down += 0.08 * (duck.y - y) + 0.02;
    events.push({ what: 'knock', size });
  }
  // what only sprinkles is not worth a wave
  if (size < 0.3) {
    push(basin, waves, x, y, -0.4 * size);
    events.push({ what: 'splash', size });
  } else {
    sources.push({ x, y, size, age: 0 });
    if (water.set === undefined) water.fallen = [...water.fallen, [...shareOf(basin, x, y), size] as const].slice(-REMEMBERS);
    events.push({ what: 'splash', size, kept: { drops: water.fallen } });
  }
  if (size > 0.55) spires.push({ x, y, high: 0, speed: 0 });
}

/** Rings push the duck on, and it comes to rest in a heart more easily than elsewhere. */
function swim(water: Water, duck: Duck, dt: number) {
  'worklet';
  const { basin, waves, hearts, sources } = water;
  if (duck.high > 0) {
    duck.speed -= 700 * dt;
    duck.high = Math.max(0, duck.high + duck.speed * dt);
    if (duck.high === 0) land(water, { x: duck.x, y: duck.y + 2.7, size: 0.4, high: 0, speed: 0, right: 0, down: 0, hangs: 0 });
    return;
  }
  const pace = paceOf(water);
  for (const source of sources) {
    const [dx, dy] = [duck.x - source.x, duck.y - source.y];
    const far = Math.hypot(dx, dy);
    const ripple = SPEED * source.age;
    if (far < 0.5 || far > ripple || far <= ripple - SPEED) continue;
    const force = (0.5 * source.size) / Math.sqrt(far + 4) / far;
    duck.right += force * dx;
    duck.down += force * dy;
  }
  for (const heart of hearts) {
    const [dx, dy] = [heart.x - duck.x, heart.y - duck.y];
    if (pace === 1 && Math.hypot(dx, dy) < 8) {
      duck.right += 0.0009 * dx;
      duck.down += 0.0009 * dy;
    }
  }
  // on the glaze it slides
  const drag = pace > 0.2 ? DRAG : 0.988;
  duck.right *= drag;
  duck.down *= drag;
  const to = within(basin, duck.x + duck.right, duck.y + duck.down, 34);
  if (to.far > 1) {
    if (Math.hypot(duck.right, duck.down) > 0.05)
      water.events.push({ what: 'knock', size: Math.min(1, 3 * Math.hypot(duck.right, duck.down)) });
    duck.right *= -0.5;
    duck.down *= -0.5;
  }
  duck.x = to.x;
  duck.y = to.y;
  if (Math.abs(duck.right) > 0.02) duck.left = duck.right < 0;
  const slope = water.still ? 0 : heightAt(basin, waves, duck.x + 1, duck.y) - heightAt(basin, waves, duck.x - 1, duck.y);
  duck.lean += (clamp(60 * slope, -16, 16) - duck.lean) * 0.2;
  const drifts = Math.hypot(duck.right, duck.down) > 0.004;
  if (duck.drifts && !drifts) {
    water.events.push({ what: 'drifted', kept: { duck: shareOf(basin, duck.x, duck.y) } });
  }
  duck.drifts = drifts;
}

function live(water: Water) {
  'worklet';
  const dt = 1 / PACE;
  const { basin, waves, fingers, hearts, duck } = water;
  for (const finger of fingers) stir(water, finger, dt);
  for (const drop of water.drops) {
    if (drop.hangs > 0) {
      drop.hangs -= dt;
      continue;
    }
    drop.speed += 1500 * dt;
    drop.high -= drop.speed * dt;
    drop.x += drop.right * dt;
    drop.y += drop.down * dt;
    if (drop.high <= 0) land(water, drop);
  }
  water.drops = water.drops.filter(({ high }) => high > 0);
  for (const source of water.sources) {
    source.age++;
    const swing = Math.sin((2 * Math.PI * source.age) / BEAT) * Math.exp(-source.age / 22);
    push(basin, waves, source.x, source.y, -0.36 * source.size * swing * paceOf(water));
  }
  water.sources = water.sources.filter(({ age }) => age < LASTS);
  const pace = paceOf(water);
  wave(basin, waves, pace);
  leap(water, dt);
  if (duck) swim(water, duck, dt);
  let moving = 0;
  for (const { bell, high } of hearts) {
    moving = Math.max(moving, high);
    if (!bell) continue;
    bell.speed += (-30 * bell.swing - 0.7 * bell.speed) * dt;
    bell.swing += bell.speed * dt;
    const glow = bell.rung ? GLOWS : 0;
    bell.glow += 0.015 * (glow - bell.glow);
    bell.quiet += dt;
    moving = Math.max(moving, Math.abs(bell.swing), Math.abs(bell.speed) / 5, Math.abs(bell.glow - glow) - 0.01);
  }
  for (const bowl of water.bowls) {
    bowl.flies = Math.min(1, bowl.flies + dt / 0.9);
    bowl.ring += dt;
    if (bowl.flies < 1 || bowl.ring < RINGS) moving = 1;
  }
  for (const gleam of water.gleams) gleam.age += dt;
  water.gleams = water.gleams.filter(({ age }) => age < GLEAMS);
  for (const spot of water.spots) spot.wet -= dt / 7;
  water.spots = water.spots.filter(({ wet }) => wet > 0);
  const held = fingers.some((finger) => finger.held < 3.5);
  const busy =
    held || water.drops.length || water.sources.length || water.spots.length || water.gleams.length || duck?.drifts || duck?.high;
  const still = !busy && moving < 0.004 && (pace === 0 || waves.top < 0.004);
  water.calm = still ? water.calm + dt : 0;
}

/** What was water is as smooth as ice. */
export function slip(duck: Duck, right: number, down: number, still: boolean) {
  'worklet';
  if (still) return;
  const far = Math.max(0.01, Math.hypot(right, down));
  duck.right = (0.3 * right) / far;
  duck.down = (0.3 * down) / far;
  duck.drifts = true;
}

export function resting({ calm, set }: Water) {
  'worklet';
  return calm > 0.3 && (set === undefined || set >= SET);
}

export function stepWater(water: Water, seconds: number) {
  'worklet';
  if (water.set !== undefined && water.set < SET) {
    const { set, duck } = water;
    water.set = Math.min(SET, set + seconds);
    if (set < STANDS && water.set >= STANDS && duck) slip(duck, duck.left ? -1 : 1, 0.4, water.still);
    if (water.set === SET) water.events.push({ what: 'set', kept: { set: true } });
  }
  water.due = Math.min(water.due + seconds * PACE, 3);
  if (water.due < 1) return;
  for (; water.due >= 1; water.due--) live(water);
  if (water.waves.pace > 0) look(water.basin, water.waves);
}
