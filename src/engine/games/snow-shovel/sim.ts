import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { ballAt, stepBalls } from './balls';
import { pathAt, SILL, WIDE } from './place';
import { cut, heap, puff, slide } from './snow';
import { BEATEN, beat, crack, crusted, freeMore, laneOf, PASSES, passBy, sweep, walled } from './weather';
import { BLADE, BLOCK, CELL, FULL, HANDLE, IGLOO, written, type Yard } from './yard';

/** How far the blade's edge stands above the finger. */
const ABOVE = 66;
const STEP = 1 / 120;
/** A path is swept where less than this lies on it. */
const BARE = 4;
/** When somebody sets out on a sledge, after the door has opened. */
const RIDES = 2.6;
/** By when the last snow is off the path, after the door has opened. */
const SWEPT = 2.5;
/** Sliding snow is dear: it is seen to in one of so many steps. */
const SLIDES = 4;
/** Where the igloo grows: from the left, and above the gate. */
export const IGLOO_AT = { x: 338, up: 190 } as const;

function throwLoad(yard: Yard, vx: number, vy: number) {
  'worklet';
  const { shovel, flights, events } = yard;
  const block = shovel.block && yard.blocks < IGLOO;
  const far = clamp(Math.hypot(vx, vy) * 0.17, 84, 176);
  const long = Math.hypot(vx, vy) || 1;
  const time = 0.5;
  // a hard one flies to where the others stand
  const to = block ? IGLOO_AT.x : clamp(shovel.x + (vx / long) * far, 16, WIDE - 16);
  const down = block ? yard.gate - IGLOO_AT.up - shovel.y - 16 : (vy / long) * far * 0.6;
  flights.push({
    x: shovel.x,
    y: shovel.y + 16,
    high: 10,
    vx: (to - shovel.x) / time,
    vy: down / time,
    rise: 235,
    load: shovel.load,
    block,
    turn: shovel.angle,
    spin: 2.4 * Math.sign(vx || 1),
  });
  shovel.load = 0;
  shovel.block = false;
  shovel.twist.speed = 9 * Math.sign(vx || 1);
  shovel.lifted = 0.3;
  events.push({ what: 'thrown' });
}

function setDown(yard: Yard) {
  'worklet';
  const { shovel } = yard;
  if (shovel.load < 60) return;
  heap(yard, shovel.x + 14 * Math.sin(shovel.angle), shovel.y - 14 * Math.cos(shovel.angle), shovel.load, 40);
  shovel.load = 0;
  shovel.block = false;
}

function stepShovel(yard: Yard, dt: number) {
  'worklet';
  const { shovel, finger, kind, events } = yard;
  swing(shovel.twist, 0, dt, 15, 0.45);
  if (!finger || finger.ball >= 0) {
    shovel.speed = 0;
    shovel.jam = approach(shovel.jam, 0, dt, 0.1);
    return;
  }
  const full = shovel.load / (shovel.block ? BLOCK : FULL);
  const [tx, ty] = [clamp(finger.x, 24, WIDE - 24), clamp(finger.y - ABOVE, SILL + 6, yard.tall - 40)];
  // A full shovel drags behind the hand; an overfull one stands.
  const heavy = shovel.lifted > 0 ? 0.2 : 0.035 + 0.13 * Math.min(1, full);
  const [c, s] = [Math.cos(shovel.angle), Math.sin(shovel.angle)];
  // After a throw the blade stays up until the hand goes forward again.
  const forward = finger.vy < -40 && -finger.vy > Math.abs(finger.vx);
  if (shovel.lifted > 0) shovel.lifted = forward ? Math.max(0, shovel.lifted - 4 * dt) : Math.max(0.12, shovel.lifted - dt);
  let [dx, dy] = [(tx - shovel.x) * (1 - Math.exp(-dt / heavy)), (ty - shovel.y) * (1 - Math.exp(-dt / heavy))];
  const pull = Math.hypot(tx - shovel.x, ty - shovel.y);
  let ahead = dx * s - dy * c;
  if (ahead > 0 && full > 1) {
    const holds = smoothstep(1, 1.16, full);
    dx -= s * ahead * holds;
    dy += c * ahead * holds;
    ahead *= 1 - holds;
    if (shovel.jam < 0.2 && holds > 0.6 && pull > 24) events.push({ what: 'heavy' });
    shovel.jam = approach(shovel.jam, holds * smoothstep(12, 60, pull), dt, 0.08);
  } else shovel.jam = approach(shovel.jam, 0, dt, 0.1);
  if (kind === 'crust' && ahead > 0 && crusted(yard, shovel.x + 8 * s, shovel.y - 8 * c)) {
    // it would only slide over it
    dx -= s * ahead;
    dy += c * ahead;
    ahead = 0;
    if (shovel.jam < 0.1 && pull > 30) events.push({ what: 'holds' });
    shovel.jam = approach(shovel.jam, smoothstep(12, 60, pull), dt, 0.06);
  }
  shovel.x += dx;
  shovel.y += dy;
  const way = Math.hypot(dx, dy);
  shovel.speed = ahead / dt;
  if (way / dt > 24 && shovel.lifted === 0 && ahead > -0.3 * way) {
    const wanted = clamp(Math.atan2(dx, -dy), -1.15, 1.15);
    shovel.angle += turnBetween(shovel.angle, wanted) * (1 - Math.exp(-way / 46));
  }
  if (kind === 'flat') return;
  if (ahead < -0.25 && shovel.load > 0 && kind !== 'wet') setDown(yard); // drawn back, it slips off
  if (ahead <= 0.01 || shovel.lifted > 0) return;
  shovel.along += ahead;
  // Who hurries rides over the snow, in waves, and it flies.
  const hurry = smoothstep(230, 620, shovel.speed);
  const over = hurry * (8 + 5 * Math.sin(shovel.along * 0.16));
  if (kind === 'wet') {
    const before = yard.balls.some((ball) => ball.on < 0 && Math.hypot(ball.x - shovel.x, ball.y - shovel.y) < BLADE + ball.r);
    if (before) return;
    const rolled = cut(yard, shovel.x, shovel.y, shovel.angle, 15, 12, 4);
    if (rolled > 20 && yard.balls.length < 3) {
      const [x, y] = [shovel.x + 10 * s, shovel.y - 10 * c];
      yard.balls.push({ x, y, vx: 0, vy: 0, r: 8, turn: [1, 0, 0, 0, 1, 0, 0, 0, 1], on: -1, hop: 0 });
    }
    return;
  }
  const taken = cut(yard, shovel.x, shovel.y, shovel.angle, BLADE, 16, over);
  const keeps = taken * (1 - 0.4 * hurry) * (1 - 0.5 * smoothstep(0.8, 1.1, full));
  if (keeps > 0 && kind === 'plough' && shovel.load < BLOCK && walled(yard, shovel.y)) shovel.block = true;
  shovel.load += keeps;
  const lost = taken - keeps;
  if (lost > 8) {
    for (const side of [-1, 1]) heap(yard, shovel.x + side * c * (BLADE + 13), shovel.y + side * s * (BLADE + 13), lost / 2, 15);
    if (hurry > 0.2 && hash01(shovel.along) > 0.4) {
      const side = hash01(shovel.along + 3) > 0.5 ? 1 : -1;
      puff(yard, shovel.x + side * 30 * c, shovel.y, side * 90 + 40 * s, -60, 120, 7 + 7 * hash01(shovel.along + 5));
    }
  }
}

/** How much of the path is free, row by row. */
function look(yard: Yard) {
  'worklet';
  const { cols, heights, gate, kind, plough } = yard;
  const bareAt = kind === 'flat' ? BEATEN + 2 : BARE;
  let [free, all] = [0, 0];
  for (let row = 3; SILL + row * CELL < gate - 30; row += 2) {
    const middle = Math.round(pathAt(SILL + row * CELL, yard) / CELL);
    let bare = 0;
    for (let col = middle - 4; col <= middle + 4; col++) if (heights[row * cols + col] < bareAt) bare++;
    free += Math.min(1, bare / 7);
    all++;
  }
  const share = free / all;
  if (Math.floor(share * 12) > Math.floor(yard.share * 12)) yard.events.push({ what: 'metres', share });
  yard.share = Math.max(yard.share, share);
  // a snowman opens the door as well; and nobody opens it before the plough has been there
  const man = kind === 'wet' && yard.balls.some(({ on, hop }) => hop === 1 && on >= 0 && yard.balls[on].on >= 0);
  if (!yard.ended && (man || (share > 0.94 && kind !== 'wet' && (kind !== 'plough' || plough > 3)))) {
    yard.ended = 0.001;
    yard.finger = undefined;
    yard.shovel.held = false;
    // the last load doesn't land on the path
    if (yard.shovel.load > 60) throwLoad(yard, yard.shovel.x < pathAt(yard.shovel.y, yard) ? -1100 : 1100, 0);
    const [base] = yard.balls;
    yard.events.push({ what: 'opens', lane: laneOf(yard, 24), man: man && base ? [Math.round(base.x), base.y / gate] : [] });
  }
}

function fly(yard: Yard, dt: number) {
  'worklet';
  const { flights, puffs, events } = yard;
  for (const flight of flights) {
    flight.x += flight.vx * dt;
    flight.y += flight.vy * dt;
    flight.rise -= 980 * dt;
    flight.high += flight.rise * dt;
    flight.turn += flight.spin * dt;
    if (flight.high > 14 || flight.rise > 0) continue;
    if (flight.block) {
      yard.blocks++;
      events.push({ what: yard.blocks === IGLOO ? 'igloo' : 'block' });
    } else heap(yard, flight.x, flight.y, flight.load, 38);
    for (let n = 0; n < 18; n++) {
      const turn = 6.283 * hash01(n + flight.x);
      const speed = 30 + 110 * hash01(n * 3 + flight.x);
      const far = 0.2 + 0.5 * hash01(n * 7 + flight.y);
      const [c, s] = [Math.cos(turn), 0.6 * Math.sin(turn)];
      puff(yard, flight.x + 38 * far * c, flight.y + 38 * far * s, speed * c, speed * s, 20 + 90 * hash01(n * 5), 4 + 12 * hash01(n * 11));
    }
    flight.load = 0;
    events.push({ what: 'thump' });
  }
  if (flights.some(({ load }) => load === 0)) yard.flights = flights.filter(({ load }) => load > 0);
  for (const one of puffs) {
    one.age += dt;
    const slow = Math.exp(-dt / 0.35);
    one.vx *= slow;
    one.vy *= slow;
    one.rise = one.rise * slow - 150 * dt;
    one.x += one.vx * dt;
    one.y += one.vy * dt;
    one.high = Math.max(0, one.high + one.rise * dt);
  }
  if (puffs[0]?.age > 0.9) yard.puffs = puffs.filter(({ age }) => age <= 0.9);
}

function lying(yard: Yard) {
  'worklet';
  const { balls, gate, rows, blocks, old } = yard;
  const standing: number[] = [];
  if (!old) for (const { x, y, r, on } of balls) standing.push(Math.round(x), y / gate, r, on);
  return { snow: written(yard), rows, balls: standing, blocks };
}

/** Where snow lies now is where it goes on the next time. */
function note(yard: Yard) {
  'worklet';
  if (!yard.moved || yard.ended) return;
  yard.moved = false;
  yard.events.push({ what: 'lies', kept: lying(yard) });
}

export function stepYard(yard: Yard, dt: number) {
  'worklet';
  yard.seconds += dt;
  yard.rest += Math.min(dt, 0.1);
  for (; yard.rest >= STEP; yard.rest -= STEP) {
    stepShovel(yard, STEP);
    if (yard.balls.length && !yard.old) stepBalls(yard, STEP);
    fly(yard, STEP);
    if (yard.loose.seconds <= 0) continue;
    yard.loose.seconds -= STEP;
    if (++yard.slides % SLIDES === 0) slide(yard);
  }
  if (yard.finger && yard.shovel.speed > 20) yard.events.push({ what: 'scrape', speed: yard.shovel.speed });
  if (yard.kind === 'plough') passBy(yard, dt);
  if (yard.changed.right >= 0 || yard.unseen) {
    yard.unseen = false;
    look(yard);
    yard.moved = yard.played;
  }
  yard.lamp = approach(yard.lamp, yard.share, dt, 0.7);
  if (yard.ended) {
    const before = yard.ended;
    yard.ended += dt;
    if (yard.ended > 0.7 && yard.ended < SWEPT) sweep(yard, Math.min(1, (yard.ended - 0.7) / 1.3), 1 - Math.exp(-7 * dt));
    if (before < SWEPT && yard.ended >= SWEPT) yard.events.push({ what: 'lies', kept: lying(yard) });
    // it makes way for who comes out
    const { shovel } = yard;
    shovel.x = approach(shovel.x, 52, dt, 0.35);
    shovel.y = approach(shovel.y, yard.gate - HANDLE, dt, 0.35);
    shovel.angle = approach(shovel.angle, -0.16, dt, 0.3);
    const rides = yard.kind === 'flat';
    if (rides) yard.ride = smoothstep(RIDES, RIDES + 4.2, yard.ended);
    if (rides && before < RIDES && yard.ended >= RIDES) yard.events.push({ what: 'rides' });
    const stands = rides ? RIDES + 5 : 3.6;
    if (before < stands && yard.ended >= stands) yard.events.push({ what: 'stands' });
  }
  if (!yard.finger && yard.loose.seconds <= 0 && yard.flights.length === 0 && yard.changed.right < 0) note(yard);
  if (yard.ended) yard.moved = false;
  swing(yard.door, yard.ended > 0.7 ? 1 : 0, dt, 5, yard.ended ? 0.8 : 0.25);
}

export function touchYard(yard: Yard, id: number, px: number, py: number) {
  'worklet';
  if (yard.finger) return;
  const [x, y] = [px / yard.scale, py / yard.scale];
  // Snow lies before the door: it gives a little, and falls back.
  if (y < SILL + 8) {
    if (!yard.ended && Math.abs(x - WIDE / 2) < 44) {
      yard.door.speed = 1.1;
      yard.events.push({ what: 'rattle' });
    }
    return;
  }
  if (yard.ended) return;
  yard.played = true;
  const { shovel, kind } = yard;
  const ball = kind === 'wet' ? ballAt(yard, x, y) : -1;
  yard.finger = { id, x, y, vx: 0, vy: 0, age: yard.seconds, ball };
  if (ball >= 0) return;
  shovel.held = true;
  shovel.lifted = 0;
  if (shovel.load < 1) {
    // An empty shovel comes at once, and is set into the snow there.
    shovel.x = clamp(x, 24, WIDE - 24);
    shovel.y = clamp(y - ABOVE, SILL + 6, yard.tall - 40);
    shovel.angle *= 0.4;
  }
  if (kind === 'crust' && shovel.load < 1 && crack(yard, shovel.x, shovel.y - 20)) shovel.lifted = 0.12;
  if (kind === 'flat') {
    beat(yard, shovel.x, shovel.y + 20);
    shovel.lifted = 0.2;
  }
}

/** A quarter of the work. */
export function help(yard: Yard) {
  'worklet';
  if (yard.ended) return;
  yard.played = true;
  if (yard.kind !== 'wet') {
    freeMore(yard);
    if (yard.plough > 3) yard.blocks = Math.min(IGLOO, yard.blocks + 3);
  } else {
    const n = yard.balls.length;
    if (n < 3)
      yard.balls.push({ x: 120, y: yard.gate - 180, vx: 0, vy: 0, r: 30 - 7 * n, turn: [1, 0, 0, 0, 1, 0, 0, 0, 1], on: n - 1, hop: 0 });
  }
  note(yard);
}

export function moveYard(yard: Yard, id: number, px: number, py: number) {
  'worklet';
  const { finger, shovel } = yard;
  if (finger?.id !== id) return;
  const [x, y] = [px / yard.scale, py / yard.scale];
  const time = Math.max(0.004, yard.seconds - finger.age);
  const share = Math.min(1, time / 0.03);
  finger.vx += ((x - finger.x) / time - finger.vx) * share;
  finger.vy += ((y - finger.y) / time - finger.vy) * share;
  Object.assign(finger, { x, y, age: yard.seconds });
  const aside = Math.abs(finger.vx);
  if (shovel.load > 160 && aside > 560 && aside > 1.5 * Math.abs(finger.vy)) throwLoad(yard, finger.vx, finger.vy);
}

export function leaveYard(yard: Yard, id: number) {
  'worklet';
  const { finger, shovel } = yard;
  if (finger?.id !== id) return;
  yard.finger = undefined;
  shovel.held = false;
  if (shovel.load > 160 && Math.hypot(finger.vx, finger.vy) > 420 && yard.seconds - finger.age < 0.08)
    throwLoad(yard, finger.vx, finger.vy);
  else setDown(yard);
  if (yard.kind === 'wet' && yard.balls.length > 1 && yard.balls.every(({ on }) => on < 0)) yard.events.push({ what: 'apart' });
  note(yard);
}

export function resting(yard: Yard) {
  'worklet';
  const { finger, flights, puffs, loose, ended, shovel, balls, door, lamp, share, plough, kind, moved } = yard;
  if (moved || (kind === 'plough' && plough >= 0 && plough < PASSES)) return false;
  if (finger || flights.length || puffs.length || loose.seconds > 0 || shovel.twist.speed !== 0 || door.speed !== 0) return false;
  if (balls.some(({ vx, vy, on, hop }) => vx !== 0 || vy !== 0 || (on >= 0 && hop < 1))) return false;
  return lamp === share && (!ended || ended > 14);
}
