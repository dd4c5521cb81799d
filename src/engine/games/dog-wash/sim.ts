import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, rand, smoothstep } from '@/kit/numbers/random';
import { PART } from './fur';
import { headFrame, help, MOST_RUNS, onHim, work } from './hands';
import { DOGS, FOAM } from './looks';
import { enter, keepDog, often } from './notes';
import { quirkOf, stepQuirk } from './quirks';
import { HOOK, type Lump, type World } from './world';

/** With so much foam on him, the shower appears. */
export const ENOUGH = 42;
const SHAKE_SECONDS = 2.3;
/** He looks at you first. */
const SHAKE_AFTER = 0.8;
/** After so many seconds alone he has fallen asleep. */
const SLEEPS_AFTER = 9;
/** So many tufts may be left: those follow by themselves. */
const LEFT = 40;

/** What foam keeps away from: eyes, nose and mouth. */
const FREE = [
  [-43, -18, 27],
  [43, -18, 27],
  [0, 20, 27],
  [0, 46, 22],
] as const;

/** No hat is wider. */
const WIDE = 166;

/** Below 1 it lies on him. */
function outOf({ x, y }: Lump) {
  'worklet';
  const ear = Math.hypot((Math.abs(x) - 100) / 34, (y - 12) / 82);
  return Math.min(Math.hypot(x / 99, y / 104), Math.max(ear, 0.3));
}

/** Lumps keep their distance, leave his eyes, his nose and his mouth free, and hold on to each other. */
function settle(world: World, dt: number) {
  'worklet';
  const { lumps, events } = world;
  const turn = Math.floor(world.time * 60) % 3;
  const pace = 60 * dt;
  for (let i = lumps.length - 1; i >= 0; i--) {
    const a = lumps[i];
    if (a.falling) {
      a.vy += 900 * dt;
      a.x += a.vx * dt;
      a.y += a.vy * dt;
      if (a.y > FOAM + 18) {
        events.push({ what: 'splash', size: a.r });
        lumps.splice(i, 1);
      }
      continue;
    }
    a.y += a.vy * dt;
    a.vy *= Math.exp(-4 * dt);
    if (a.r < 2.5) {
      lumps.splice(i, 1);
      continue;
    }
    for (const [x, y, r] of FREE) {
      const dx = a.x - x;
      const dy = a.y - y;
      const far = Math.hypot(dx, dy) || 1;
      const gap = r + 1.15 * a.r - far;
      if (gap <= 0) continue;
      a.x += (dx / far) * gap * 0.3 * pace;
      a.y += (dy / far) * gap * 0.3 * pace;
    }
    if (i % 3 !== turn) continue;
    const mine = outOf(a);
    let held = mine < 1;
    for (const b of lumps) {
      if (b === a || b.falling) continue;
      const dx = a.x - b.x;
      const dy = a.y - b.y;
      const room = a.r + b.r;
      if (Math.abs(dx) > room || Math.abs(dy) > room) continue;
      const far = Math.hypot(dx, dy) || 1;
      if (!held && far < 0.95 * room && outOf(b) < mine) held = true;
      const gap = 0.52 * room - far;
      if (gap <= 0.05) continue;
      const push = (0.22 * gap * pace) / far;
      a.x += dx * push;
      a.y += dy * push;
      b.x -= dx * push;
      b.y -= dy * push;
    }
    // a hat may be high, and a beard long, but not for ever
    if (!held || mine > 2.25 || Math.abs(a.x) + a.r > WIDE) a.falling = true;
  }
}

function flow(world: World, dt: number) {
  'worklet';
  const { runs } = world;
  for (let i = runs.length - 1; i >= 0; i--) {
    const run = runs[i];
    run.left -= dt;
    if (!run.flies && !onHim(run.x, run.y)) run.flies = true;
    if (run.flies) run.vy += 900 * dt;
    else {
      // it finds its way between the tufts
      run.vx += 420 * (hash01(Math.floor(run.y / 14) + 17 * i) - 0.5) * dt + run.x * 0.9 * dt;
      run.vy = lerp(run.vy, 150, 2 * dt);
    }
    run.x += run.vx * dt;
    run.y += run.vy * dt;
    if (run.left <= 0 || run.y > FOAM + 16) runs.splice(i, 1);
  }
}

/** It begins at the nose, and the body follows. Drops come at you from all of him, and stay on the glass. */
function shake(world: World, t: number, most: number, dt: number) {
  'worklet';
  const { head, drops, runs, view, calm } = world;
  if (t < 0) return;
  const fast = calm ? 4.2 : 34;
  const wild = smoothstep(0, 0.3, t) * smoothstep(1.5, 1.05, t);
  head.yaw = (calm ? 0.25 : 0.85) * wild * Math.sin(fast * t);
  head.roll = (calm ? 0.05 : 0.42) * wild * Math.sin(fast * t - 0.9);
  head.vyaw = (calm ? 0.2 : 0.85) * fast * wild * Math.cos(fast * t);
  head.x = (calm ? 1 : 10) * wild * Math.sin(fast * t - 0.5);
  for (let n = wild > 0.4 ? often(world, 120, dt) : 0; n > 0 && drops.length < most; n--) {
    const turn = 2 * Math.PI * rand(world);
    const far = 0.25 + 0.75 * Math.sqrt(rand(world));
    const x = lerp(view.left, view.right, 0.5 + 0.5 * far * Math.cos(turn));
    const y = lerp(view.top, view.bottom, 0.5 + 0.5 * far * Math.sin(turn));
    const r = 4 + 21 * rand(world) ** 3;
    drops.push({ x, y, r, vy: 0, wait: r > 13 ? 0.4 + 2 * rand(world) : 99 });
    for (let i = 0; i < 3 && runs.length < MOST_RUNS && !calm; i++) {
      const way = 2 * Math.PI * rand(world);
      runs.push({
        x: 90 * Math.cos(way),
        y: 90 * Math.sin(way),
        vx: 620 * Math.cos(way),
        vy: 520 * Math.sin(way) - 120,
        r: 2 + 3 * rand(world),
        mud: 0,
        left: 0.5,
        flies: true,
      });
    }
  }
}

function runDrops({ drops, view }: World, dt: number) {
  'worklet';
  for (let i = drops.length - 1; i >= 0; i--) {
    const drop = drops[i];
    if (drop.wait > 90) continue;
    drop.wait -= dt;
    if (drop.wait > 0) continue;
    // in small hurries, and a little less of it each time
    drop.vy = 130 * Math.max(0, Math.sin(0.09 * drop.y + drop.r)) + 8;
    drop.y += drop.vy * dt;
    drop.r -= 0.012 * drop.vy * dt;
    if (drop.r < 6) drop.wait = 99;
    if (drop.y > view.bottom + 20) drops.splice(i, 1);
  }
}

/** What he makes of it: he leans into the hand, looks after it, and has a favourite spot. */
function feel(world: World, shaking: boolean, dt: number) {
  'worklet';
  const { hand, head, own, ears, eye, tail, kick, phase, time, events } = world;
  const at = headFrame(world, hand.x, hand.y);
  const touched = hand.down && onHim(at.x, at.y) && phase !== 'wipe';
  const fast = Math.hypot(hand.vx, hand.vy);
  const [spotX, spotY] = DOGS[world.dog].spot;
  const near = touched ? smoothstep(62, 18, Math.hypot(at.x - spotX, at.y - spotY)) : 0;
  const pleased = touched && !own.busy ? near * smoothstep(20, 130, fast) : 0;
  const before = eye.joy;
  eye.drowsy = hand.down || phase === 'shake' ? 0 : approach(eye.drowsy, hand.away > SLEEPS_AFTER ? 1 : 0, dt, 0.7);
  const awake = 1 - eye.drowsy;
  eye.joy = approach(eye.joy, Math.max(pleased, phase === 'fluffy' ? 0.5 * awake : 0), dt, pleased > eye.joy ? 0.3 : 1.2);
  if (before < 0.6 && eye.joy >= 0.6) events.push({ what: 'spot' });

  if (!shaking) {
    const look = hand.down ? clamp(hand.x / 260, -0.6, 0.6) : 0.1 * Math.sin(0.7 * time) * awake;
    const toX = own.x + (touched ? clamp(0.12 * at.x, -14, 14) : 0);
    const toY = own.y + (touched ? clamp(0.05 * at.y, -5, 6) : 1.5 * Math.sin(1.9 * time) * awake + 7 * eye.drowsy);
    const roll = touched
      ? clamp(at.x * 0.0026 * (1 + 0.8 * eye.joy), -0.34, 0.34)
      : 0.03 * Math.sin(0.9 * time) * awake + 0.09 * eye.drowsy;
    const nods =
      phase === 'shake' ? 0.1 : hand.down ? clamp(-hand.y / 520, -0.2, 0.28) + 0.12 * eye.joy : 0.02 * Math.sin(1.3 * time) * awake;
    const pull = (from: number, speed: number, to: number, stiff: number) =>
      speed + ((to - from) * stiff - speed * 1.5 * Math.sqrt(stiff)) * dt;
    head.vx = pull(head.x, head.vx, toX, 90);
    head.vy = pull(head.y, head.vy, toY, 90);
    head.vroll = pull(head.roll, head.vroll, roll, 70);
    head.vyaw = pull(head.yaw, head.vyaw, look * (touched ? 0.55 : 1), 60);
    head.vpitch = pull(head.pitch, head.vpitch, nods + own.pitch + 0.12 * eye.drowsy, 60);
    head.x += head.vx * dt;
    head.y += head.vy * dt;
    head.roll += head.vroll * dt;
    head.yaw += head.vyaw * dt;
    head.pitch += head.vpitch * dt;
  }

  for (let i = 0; i < 2; i++) {
    const ear = ears[i];
    const side = i ? 1 : -1;
    // swung outwards they fly, inwards the head stops them
    const force = 0.9 * Math.abs(head.vyaw) * 9 - side * head.vroll * 12;
    ear.speed += (force - 95 * ear.turn - 7 * ear.speed) * dt;
    ear.turn = clamp(ear.turn + ear.speed * dt, -0.16, 1.9);
    ear.perk = approach(ear.perk, 0, dt, 0.45);
  }

  eye.blink -= dt;
  if (eye.blink < -0.13) eye.blink = 1.6 + 3 * rand(world);
  const sneezing = own.busy && own.pitch < -0.2;
  const shut = eye.joy > 0.5 || eye.drowsy > 0.5 || shaking || sneezing || eye.blink < 0;
  eye.open = approach(eye.open, shut ? 0 : 1, dt, 0.045);

  tail.glad = approach(tail.glad, touched ? 1 : (phase === 'fluffy' ? 1 : 0.25) * awake, dt, 0.8);
  tail.wag += (4 + 14 * tail.glad) * dt;
  kick.up = approach(kick.up, eye.joy > 0.55 && phase !== 'fluffy' ? 1 : 0, dt, 0.14);
  const beat = kick.beat;
  kick.beat += (kick.up > 0.3 ? 34 : 0) * dt;
  if (Math.floor(beat / 6.283) === Math.floor(kick.beat / 6.283)) return;
  events.push({ what: 'kick' });
  for (let i = 0; i < 3 && world.runs.length < MOST_RUNS; i++) {
    const side = rand(world) - 0.3;
    world.runs.push({
      x: 128,
      y: FOAM - 4,
      vx: 150 * side,
      vy: -170 - 150 * rand(world),
      r: 2 + 2.5 * rand(world),
      mud: 0,
      left: 0.7,
      flies: true,
    });
  }
}

/** What the hand holds comes to it quickly, and goes home by itself. */
function carry({ tool, hand, phase, lumps, own, head, time }: World, dt: number) {
  'worklet';
  const wanted = phase === 'rinse' || phase === 'towel' || (phase === 'suds' && lumps.length > ENOUGH) ? 1 : 0;
  tool.out = approach(tool.out, wanted, dt, 0.2);
  const bitten = phase === 'towel' && own.busy;
  const held = hand.down && phase !== 'suds' && wanted;
  let [x, y] = held ? [hand.x, hand.y - (phase === 'rinse' ? 118 : 0)] : [HOOK.x, HOOK.y];
  if (bitten) [x, y] = [head.x + 0.3 * (held ? hand.x : 0), head.y + 84 + 0.2 * (held ? hand.y - 60 : 0)];
  const near = held || bitten ? 0.06 : 0.2;
  // unused, it draws attention to itself: it swings on its hook
  const swings =
    phase === 'suds' && wanted && hand.away > 2.5 && hand.away < 8 ? 0.16 * Math.sin(5 * time) * smoothstep(8, 6, hand.away) : 0;
  tool.turn = approach(tool.turn, held ? clamp(hand.vx * 0.0009, -0.35, 0.35) : swings, dt, 0.11);
  tool.x = approach(tool.x, x, dt, near);
  tool.y = approach(tool.y, y, dt, near);
}

/** What is left of a job: when it is little, it follows by itself. */
function finish(world: World, dt: number) {
  'worklet';
  const { phase, tufts, lumps, drops, events, hand } = world;
  // nobody has to look for the last of it
  const waits = hand.down ? 0 : Math.min(140, 90 * hand.away);
  if (phase === 'rinse') {
    let left = 0;
    for (const { part, mud, wet } of tufts) if (part < PART.chest && (mud > 0.3 || wet < 0.3)) left++;
    if (left > LEFT + waits || lumps.length > 6 + 0.4 * waits) return;
    for (const lump of lumps) lump.falling = true;
    for (const tuft of tufts) {
      tuft.mud = Math.max(0, tuft.mud - 2 * dt);
      tuft.wet = Math.min(1, tuft.wet + 3 * dt);
    }
    world.rinsed += dt;
    if (world.rinsed < 0.7) return;
    for (const tuft of tufts) Object.assign(tuft, { mud: 0, wet: 1 });
    world.rinsed = 0;
    enter(world, 'shake');
  }
  if (phase === 'wipe' && hand.away > 3) for (const drop of drops) drop.r -= (drops.length < 20 ? 5 : 1.6) * dt;
  if (phase === 'wipe' && (drops.length < 9 || !drops.some(({ r }) => r > 3))) {
    drops.length = 0;
    events.push({ what: 'towel' });
    enter(world, 'towel');
  }
  if (phase === 'towel') {
    let left = 0;
    for (const { part, fluff } of tufts) if (part < PART.chest && fluff < 0.75) left++;
    if (left > LEFT + waits || world.own.busy) return;
    for (const tuft of tufts) {
      tuft.fluff = Math.min(1, tuft.fluff + 2.4 * dt);
      tuft.wet = Math.max(0, tuft.wet - 3 * dt);
    }
    world.rinsed += dt;
    if (world.rinsed < 0.4) return;
    for (const tuft of tufts) Object.assign(tuft, { fluff: Math.max(tuft.fluff, 0.9), wet: 0 });
    enter(world, 'fluffy');
    events.push({ what: 'fluffy' });
  }
}

function tick(world: World, dt: number) {
  'worklet';
  world.time += dt;
  world.since += dt;
  world.noted += dt;
  const { hand, own, tufts, phase, since } = world;
  if (!hand.down) hand.away += dt;
  help(world, dt);
  work(world, dt);
  const resist = Math.exp(-9 * dt);
  hand.vx *= resist;
  hand.vy *= resist;
  stepQuirk(world, dt);
  const hurried = own.busy && quirkOf(world) === 'hurries' && phase === 'suds';
  const shaking = hurried || (phase === 'shake' && since > SHAKE_AFTER - 0.1);
  feel(world, shaking, dt);
  if (hurried) shake(world, own.since - 0.1, 26, dt);
  if (phase === 'shake') {
    if (since - dt < SHAKE_AFTER && since >= SHAKE_AFTER) world.events.push({ what: 'shakes' });
    shake(world, since - SHAKE_AFTER, 80, dt);
    if (since > SHAKE_SECONDS) {
      world.events.push({ what: 'wet' });
      enter(world, 'wipe');
    }
  }
  carry(world, dt);
  settle(world, dt);
  flow(world, dt);
  runDrops(world, dt);
  if (phase !== 'rinse') world.murk = Math.max(0, world.murk - 0.12 * dt);
  for (const tuft of tufts) {
    if (tuft.bentX === 0 && tuft.bentY === 0) continue;
    // what is fluffy springs back sooner
    const back = Math.exp(-(0.7 + 1.6 * tuft.fluff) * dt);
    tuft.bentX = Math.abs(tuft.bentX) < 0.01 ? 0 : tuft.bentX * back;
    tuft.bentY = Math.abs(tuft.bentY) < 0.01 ? 0 : tuft.bentY * back;
  }
  finish(world, dt);
  if (hand.down && world.noted > 1.5) keepDog(world);
}

export function stepDog(world: World, dt: number) {
  'worklet';
  const parts = Math.ceil(55 * dt);
  for (let n = 0; n < parts; n++) tick(world, dt / parts);
}

/** He sleeps, and nothing runs, flies or falls. */
export function resting({ hand, phase, eye, head, lumps, runs, drops, murk, bubble, own, tool, tail }: World) {
  'worklet';
  return (
    !hand.down &&
    eye.drowsy === 1 &&
    phase !== 'shake' &&
    !own.busy &&
    !bubble &&
    runs.length === 0 &&
    murk === 0 &&
    tail.glad < 0.01 &&
    (tool.out === 0 || tool.out === 1) &&
    Math.abs(head.vx) + Math.abs(head.vy) < 0.4 &&
    !lumps.some(({ falling }) => falling) &&
    !drops.some(({ wait }) => wait < 90)
  );
}
