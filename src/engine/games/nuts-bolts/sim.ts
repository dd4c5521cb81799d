import { clamp } from '@/kit/numbers/random';
import { machineStands, playWith, stepMachine, wind } from './engine';
import { NUT, ROW, TALL, TOYS } from './looks';
import {
  type Bolt,
  type Loose,
  type Lying,
  type Machine,
  type Nut,
  newBolts,
  newMachine,
  PARTS,
  type Running,
  restOf,
  type World,
} from './world';

/** Radians that a nut turns while it rises by 1. */
const THREAD = 26;
/** So fast a flick must be for the nut to whirl off. */
const FLICK = 2.2;
const FALLS = 13;

/** From a bolt's flange to its tip: it is as long as the nuts that it takes. */
export function longOf(room: number) {
  'worklet';
  return room * NUT.high + 0.34;
}

function topOf({ nuts }: Bolt): Nut | undefined {
  'worklet';
  return nuts[nuts.length - 1];
}

/** The bolt under a finger, or -1. */
function boltAt({ bolts }: World, x: number, y: number) {
  'worklet';
  let best = -1;
  let least = 0.75;
  for (let n = 0; n < bolts.length; n++) {
    const up = bolts[n].y - y;
    const far = Math.abs(bolts[n].x - x) + (up < -0.45 ? -0.45 - up : up > ROW ? up - ROW : 0);
    if (far < least) {
      best = n;
      least = far;
    }
  }
  return best;
}

function isFull({ room }: World, { nuts, tight }: Bolt) {
  'worklet';
  if (nuts.length < room || tight >= 1) return false;
  for (const { kind } of nuts) if (kind !== nuts[0].kind) return false;
  return true;
}

/** Only onto its own colour, or onto a bare bolt. */
function takes({ room }: World, bolt: Bolt, kind: number) {
  'worklet';
  const top = topOf(bolt);
  return bolt.tight === 0 && bolt.nuts.length < room && (!top || top.kind === kind);
}

/** Whoever is quicker than a nut that flies finds it on its bolt already. */
function land(world: World) {
  'worklet';
  const { loose, bolts, room } = world;
  if (!loose) return;
  const to = loose.to ?? loose.from;
  world.loose = undefined;
  bolts[to].nuts.push({ ...loose.nut, at: longOf(room) - 0.01, speed: -2 });
  world.events.push({ what: 'on', bolt: to });
}

/** Decides where the loose nut goes. */
function send(world: World, loose: Loose, to: number) {
  'worklet';
  loose.held = false;
  loose.to = to;
  if (to !== loose.from) world.events.push({ what: 'move', from: loose.from, to });
}

/** What a tap on a bolt does: its nut whirls up and waits; the next tap sends it on, or back. */
export function tapBolt(world: World, bolt: number) {
  'worklet';
  world.idle = 0;
  const { bolts, loose } = world;
  if (isFull(world, bolts[bolt])) {
    bolts[bolt].auto = true;
    return;
  }
  if (loose && loose.to === undefined) {
    if (bolt === loose.from || takes(world, bolts[bolt], loose.nut.kind)) return send(world, loose, bolt);
    // It does not fit there: it shakes itself.
    loose.vx += bolts[bolt].x > loose.x ? 7 : -7;
    world.events.push({ what: 'refuse' });
    return;
  }
  land(world);
  const nut = topOf(bolts[bolt]);
  if (nut && bolts[bolt].tight === 0) nut.speed = 7;
}

/** A bite, another marble, or the balloon: what there is to do with a machine that runs. */
export function play(world: World) {
  'worklet';
  const what = playWith(world.machine, world.still);
  if (!what) return false;
  world.idle = 0;
  world.events.push({ what });
  return true;
}

export function touch(world: World, finger: number, px: number, py: number) {
  'worklet';
  if (world.hand) return;
  world.idle = 0;
  const { place } = world;
  const toy = TOYS[world.machine.made];
  const { scale } = place.machine;
  const far = Math.max(Math.abs(px - place.machine.x - toy.x * scale), Math.abs(py - place.machine.y - toy.y * scale));
  if (far < (0.5 * toy.side + 5) * scale && play(world)) return;
  const x = (px - place.x) / place.unit;
  const y = (py - place.y) / place.unit;
  if (world.loose?.to !== undefined) land(world);
  const { loose, bolts } = world;
  const bolt = boltAt(world, x, y);
  world.hand = { finger, x, y, gone: 0, bolt, turns: bolt >= 0 && !loose && isFull(world, bolts[bolt]) };
  if (loose) {
    if (Math.hypot(loose.x - x, loose.y - y) > 0.8) return;
    loose.held = true;
    world.finger = { bolt: loose.from, y, from: 0, speed: 0 };
    return;
  }
  const nut = bolts[bolt] && topOf(bolts[bolt]);
  if (nut && !world.hand.turns && bolts[bolt].tight === 0) world.finger = { bolt, y, from: nut.at + y / TALL, speed: 0 };
}

const NOTCH = Math.PI / 10;
const SIXTH = Math.PI / 3;
/** Radians until a bolt is tight: two and a half rounds of a thumb. */
const TIGHT = 4 * Math.PI;
const THUMB = 0.56;

/** A thumb that circles on a full bolt. The tighter, the harder. */
function tighten(world: World, which: number, turn: number) {
  'worklet';
  const bolt = world.bolts[which];
  if (bolt.tight >= 1) return;
  const before = Math.floor((bolt.tight * TIGHT) / NOTCH);
  bolt.tight = Math.min(1, bolt.tight + turn / TIGHT);
  const goes = turn * (1 - 0.85 * bolt.tight);
  for (const nut of bolt.nuts) nut.turn += goes;
  if (Math.floor((bolt.tight * TIGHT) / NOTCH) > before) world.events.push({ what: 'click', tight: bolt.tight });
  if (bolt.tight < 1) return;
  bolt.done = 0;
  bolt.auto = false;
  world.machine.parts = Math.min(PARTS, world.machine.parts + 1);
  wind(world.machine, 7);
  world.events.push({ what: 'tight', bolt: which });
}

export function drag(world: World, finger: number, px: number, py: number) {
  'worklet';
  const { hand, place } = world;
  if (hand?.finger !== finger) return;
  const x = (px - place.x) / place.unit;
  const y = (py - place.y) / place.unit;
  const far = Math.hypot(x - hand.x, y - hand.y);
  hand.gone += far;
  hand.x = x;
  hand.y = y;
  if (hand.turns) tighten(world, hand.bolt, far / THUMB);
}

/** What a hand pulls comes along with the frames. */
function follow(world: World, dt: number) {
  'worklet';
  const { finger, loose, hand } = world;
  if (!finger || !hand) return;
  finger.speed += ((finger.y - hand.y) / dt - finger.speed) * 0.5;
  finger.y = hand.y;
  if (!loose?.held) return;
  const soon = 1 - Math.exp(-22 * dt);
  const wasX = loose.x;
  const wasY = loose.y;
  loose.x += (hand.x - loose.x) * soon;
  loose.y += (hand.y - loose.y) * soon;
  loose.vx += ((loose.x - wasX) / dt - loose.vx) * 0.4;
  loose.vy += ((loose.y - wasY) / dt - loose.vy) * 0.4;
}

const TAP = 0.16;

export function release(world: World, id: number) {
  'worklet';
  const { hand, finger, loose, bolts } = world;
  if (hand?.finger !== id) return;
  world.hand = undefined;
  world.finger = undefined;
  world.idle = 0;
  const { tight } = bolts[hand.bolt] ?? { tight: 0 };
  if (hand.turns && tight > 0 && tight < 1) world.events.push({ what: 'turned', bolt: hand.bolt, tight });
  if (hand.gone < TAP) {
    if (loose) loose.held = false;
    if (hand.bolt >= 0 && !hand.turns) tapBolt(world, hand.bolt);
    return;
  }
  if (!finger) return;
  if (!loose) {
    const nut = topOf(bolts[finger.bolt]);
    // A flick whirls it off; anything less, and it runs down again.
    if (nut && finger.speed > FLICK) nut.speed = Math.max(nut.speed, clamp(1.5 * finger.speed, 4.5, 9));
    return;
  }
  // It goes where it was thrown.
  const x = loose.x + 0.16 * loose.vx;
  const y = loose.y + 0.16 * loose.vy;
  let least = 1.1;
  let to = loose.from;
  for (let n = 0; n < bolts.length; n++) {
    const far = Math.abs(bolts[n].x - x) + 0.4 * Math.abs(bolts[n].y - 1.6 - y);
    if (far < least && (n === loose.from || takes(world, bolts[n], loose.nut.kind))) {
      to = n;
      least = far;
    }
  }
  // Flicked up it waits over its bolt; only a hand that brings it back down puts it on again.
  if (to === loose.from && loose.vy < 3) loose.held = false;
  else send(world, loose, to);
}

/** Lets the nuts lie as they do in the puzzle: after a move without a hand, or one that was taken back. */
export function match(world: World, { stacks, hidden, tight }: Lying) {
  'worklet';
  const { bolts, loose, machine } = world;
  let from = -1;
  let to = -1;
  let others = 0;
  for (let n = 0; n < bolts.length; n++) {
    const { nuts } = bolts[n];
    const goal = stacks[n];
    const flies = loose && (loose.to ?? loose.from) === n ? 1 : 0;
    const count = nuts.length + flies;
    if (count === goal.length + 1) from = n;
    else if (count === goal.length - 1) to = n;
    else if (count !== goal.length) others++;
    if (tight[n] && bolts[n].tight < 1) bolts[n].auto = true;
    if (!tight[n] && bolts[n].tight >= 1) {
      bolts[n].tight = 0;
      machine.parts = Math.max(0, machine.parts - 1);
    }
  }
  if (from < 0 && to < 0 && !others) return;
  land(world);
  const nut = from >= 0 && to >= 0 && !others ? bolts[from].nuts.pop() : undefined;
  if (nut) {
    const { x, y } = bolts[from];
    world.loose = { nut: { ...nut, spin: 20 }, from, to, x, y: y - longOf(world.room) * TALL, vx: 0, vy: -4, held: false };
  } else {
    for (let n = 0; n < bolts.length; n++)
      bolts[n].nuts = stacks[n].map((kind, i) => ({ kind, at: restOf(i, 0), speed: 0, turn: i, spin: 0, rusty: i < hidden[n] }));
  }
  for (let n = 0; n < bolts.length; n++) for (let i = 0; i < bolts[n].nuts.length; i++) bolts[n].nuts[i].rusty = i < hidden[n];
}

/** Another board is pushed in from the side, and its nuts run down onto it. The machine stays, unless its toast is eaten. */
export function bringIn(world: World, bolts: Bolt[], room: number, machine: Machine | undefined) {
  'worklet';
  world.gone = { bolts: world.bolts, room: world.room };
  world.bolts = bolts;
  world.room = room;
  world.loose = undefined;
  world.finger = undefined;
  world.hand = undefined;
  world.lit = undefined;
  world.come = world.still ? 1 : 0;
  world.idle = 0;
  if (machine) world.machine = machine;
}

/** What `bringIn` needs, made where there is time for it. */
export const newBoard = (places: readonly { x: number; y: number }[], lying: Lying, running: Running, still: boolean) =>
  [newBolts(places, lying, !still), lying.room, newMachine(running)] as const;

export function light(world: World, lit: readonly [number, number] | undefined) {
  'worklet';
  world.lit = lit;
}

/** Seconds in which a full bolt shows what it wants. */
const INVITES = 9;

function stepBolt(world: World, bolt: Bolt, which: number, dt: number) {
  'worklet';
  const { finger, still, room } = world;
  const long = longOf(room);
  bolt.done += dt;
  if (bolt.auto) tighten(world, which, still ? TIGHT : 9 * dt);
  // A full one sways: it wants to be turned.
  const sways =
    isFull(world, bolt) && !still && bolt.tight === 0 && world.idle > 0.7
      ? 2.4 * Math.cos(5 * world.idle) * Math.max(0, 1 - world.idle / INVITES)
      : 0;
  for (let n = 0; n < bolt.nuts.length; n++) {
    const nut = bolt.nuts[n];
    const rest = restOf(n, bolt.tight);
    const pulled = finger?.bolt === which && n === bolt.nuts.length - 1 && !world.loose;
    if (pulled) {
      // The thread lets it come only as fast as it can turn.
      const to = clamp(finger.from - finger.y / TALL, rest, long + 0.3);
      nut.speed = clamp((to - nut.at) * 16, -5.5, 5.5);
    } else if (nut.at > rest || nut.speed > 0) {
      nut.speed -= FALLS * dt;
      nut.speed = Math.max(nut.speed, -4.6);
      if (still && nut.speed <= 0) nut.at = rest;
    }
    nut.at += nut.speed * dt;
    if (nut.at <= rest) {
      const hard = clamp(-nut.speed / 4.6, 0, 1);
      if (hard > 0.12) {
        world.events.push({ what: 'tock', hard, bolt: which });
        wind(world.machine, 2.4 * hard);
      }
      nut.at = rest;
      nut.speed = hard > 0.35 && !still ? 0.9 * hard : 0;
    }
    nut.spin = nut.speed * THREAD;
    nut.turn -= (nut.spin - sways) * dt;
    // The tighter, the more all their edges stand above one another.
    const off = (((bolt.nuts[0].turn - nut.turn) % SIXTH) + 1.5 * SIXTH) % SIXTH;
    nut.turn += (off - SIXTH / 2) * bolt.tight * (1 - Math.exp(-5 * dt));
  }
  const nut = topOf(bolt);
  if (!nut || nut.at < long + 0.02 || nut.speed <= 0 || world.loose || world.come < 1) return;
  bolt.nuts.pop();
  const held = finger?.bolt === which;
  world.loose = { nut, from: which, x: bolt.x, y: bolt.y - nut.at * TALL, vx: 0, vy: -nut.speed * TALL, held };
  world.events.push({ what: 'off', bolt: which });
  const next = topOf(bolt);
  if (!next?.rusty) return;
  next.rusty = false;
  world.events.push({ what: 'bare' });
}

function stepLoose(world: World, loose: Loose, dt: number) {
  'worklet';
  const { nut, to, held } = loose;
  nut.spin *= Math.exp(-dt * (held ? 2.4 : 1.2));
  nut.turn -= nut.spin * dt;
  if (held) return;
  if (world.still && to !== undefined) return land(world);
  const bolt = world.bolts[to ?? loose.from];
  const over = bolt.y - (longOf(world.room) + 0.02 + (to === undefined ? 0.36 : 0.06)) * TALL;
  const far = Math.abs(bolt.x - loose.x);
  // It flies in a bow, and comes down upon the tip.
  const aim = over - Math.min(0.9, 0.5 * far);
  loose.vx += ((bolt.x - loose.x) * 90 - loose.vx * 15) * dt;
  loose.vy += ((aim - loose.y) * 110 - loose.vy * 15) * dt;
  loose.x += loose.vx * dt;
  loose.y += loose.vy * dt;
  if (to === undefined || far > 0.035 || Math.abs(loose.y - over) > 0.12) return;
  world.loose = undefined;
  bolt.nuts.push({ ...nut, at: longOf(world.room) - 0.01, speed: -0.6 });
  world.events.push({ what: 'on', bolt: to });
}

/** All phones take the same small steps. */
const STEP = 1 / 120;

export function stepNuts(world: World, dt: number) {
  'worklet';
  follow(world, dt);
  world.idle += dt;
  const steps = Math.max(1, Math.round(dt / STEP));
  let spin = 0;
  for (let part = 0; part < steps; part++) {
    const step = dt / steps;
    world.seconds += step;
    world.come = Math.min(1, world.come + 1.5 * step);
    for (let n = 0; n < world.bolts.length; n++) stepBolt(world, world.bolts[n], n, step);
    if (world.loose) stepLoose(world, world.loose, step);
    stepMachine(world, step);
  }
  for (const { nuts } of world.bolts) for (const nut of nuts) spin = Math.max(spin, Math.abs(nut.spin));
  if (spin > 6) world.events.push({ what: 'whirl', spin });
}

/** How far the bolts still are from their place, as a share of the window's width. */
export function aside({ come }: World) {
  'worklet';
  return (1 - come) ** 2 * (1 + 2 * come);
}

export function resting(world: World) {
  'worklet';
  const { hand, loose, machine, bolts, come, idle, still } = world;
  if (hand || come < 1 || machine.pace > 0 || machine.wound > 0 || !machineStands(machine)) return false;
  if (loose && (loose.to !== undefined || Math.abs(loose.vx) + Math.abs(loose.vy) > 0.02 || (Math.abs(loose.nut.spin) > 0.3 && !still)))
    return false;
  for (let n = 0; n < bolts.length; n++) {
    const bolt = bolts[n];
    if (bolt.auto || bolt.done < 1.1 || (!still && idle < INVITES && isFull(world, bolt))) return false;
    for (let i = 0; i < bolt.nuts.length; i++) if (bolt.nuts[i].speed || bolt.nuts[i].at !== restOf(i, bolt.tight)) return false;
  }
  return true;
}
