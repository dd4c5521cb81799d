import { towards } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import {
  beatsOf,
  chorusAt,
  type Evening,
  type Fly,
  heart,
  type Kept,
  KINDS,
  lightOf,
  type Place,
  REST,
  RIM,
  roundOf,
  seatAt,
  type Tap,
  wayOf,
} from './evening';
import { JAR, LANTERN } from './looks';

/** A lantern that shines by itself draws them in, too: for those who only look on, in seconds. */
const LURES = { first: 16, next: 8 };
/** So many seconds without light make a shy one brave; and after so many without anybody all of them sleep. */
const BRAVE = 6;
const SLEEPY = 120;

/** From the second evening on the last one wants something else: a finger that carries it, the next time the dark, and then to be chased. */
export const tiredOn = (evening: number) => {
  'worklet';
  return evening % 3 === 1;
};
/** So often a playful one escapes, before it lets itself be caught. */
const CHASES = 3;

/** The evening as it goes on from what was kept. */
export function newEvening({ evening, friends, warm, caught, jar }: Kept, place: Place): Evening {
  const seed = 3 + 11 * evening;
  const kinds = kindsOf(evening, 3);
  const flies = kinds.map((kind, i): Fly => {
    const last = evening > 0 && i === kinds.length - 1;
    const number = seed + 1.7 * i;
    const one: Fly = {
      kind,
      x: 0,
      y: 0,
      vx: 0,
      vy: 0,
      near: jar === 'empty' ? 0.36 : lerp(0.74, 1.04, hash01(number + 4)),
      phase: jar === 'empty' ? 'tree' : jar === 'closed' || caught[i] ? 'jar' : last && tiredOn(evening) ? 'rest' : 'roam',
      since: 9,
      clock: roundOf(kind) * hash01(number),
      turn: hash01(number + 9),
      pace: lerp(0.42, 0.56, hash01(number + 2)),
      light: 0,
      number,
      seat: friends + i - (jar === 'empty' ? kinds.length : 0),
      shy: last && evening % 3 === 2,
      chases: last && evening % 3 === 0 ? CHASES : 0,
    };
    if (one.phase === 'rest') return { ...one, ...REST, near: 1.1 };
    const at = one.phase === 'roam' ? wayOf(one, 0) : one.phase === 'tree' ? seatAt(one.seat) : { x: JAR.x, y: JAR.y + 80 };
    return { ...one, ...at };
  });
  return {
    place,
    number: evening,
    left: 0,
    sleep: 0,
    echo: [],
    echoes: 0,
    chorus: [],
    sung: 0,
    finger: -1,
    hand: { ...REST, firm: false },
    warm,
    seconds: 0,
    seed,
    flies,
    taps: [],
    held: false,
    idle: 0,
    lures: LURES.first,
    tries: 0,
    flame: 0,
    lid: { phase: jar === 'closed' ? 'on' : jar === 'empty' ? 'off' : 'grass', since: 9, up: 0, fast: 0, from: 0, knocks: 0 },
    dusk: jar === 'empty' ? 1 : 0,
    dizzy: 0,
    together: jar === 'open' ? 0 : 1,
    friends: friends - (jar === 'empty' ? kinds.length : 0),
    events: [],
  };
}

export function pressLantern(evening: Evening) {
  'worklet';
  if (evening.held) return;
  evening.held = true;
  evening.idle = 0;
  evening.taps.push({ down: evening.seconds, up: 0 });
  evening.events.push({ what: 'tap', kind: -1, x: 0, kept: evening.warm ? undefined : { warm: true } });
  evening.warm = true;
}

export function freeLantern(evening: Evening) {
  'worklet';
  const last = evening.taps.at(-1);
  if (!evening.held || !last) return;
  evening.held = false;
  last.up = evening.seconds;
}

/** How badly taps fit a kind; nothing if they do not. Who taps slowly or quickly throughout is right as well. */
export function missOf(taps: readonly Tap[], kind: number) {
  'worklet';
  const beats = beatsOf(kind);
  if (taps.length !== beats.length) return;
  const gap = (i: number) => taps[i].down - taps[i - 1].down;
  const wanted = (i: number) => beats[i].at - beats[i - 1].at;
  let [mine, its] = [0, 0];
  for (let i = 1; i < taps.length; i++) {
    mine += gap(i);
    its += wanted(i);
  }
  const pace = its > 0 ? clamp(mine / its, 0.72, 1.45) : 1;
  let miss = 0;
  for (let i = 1; i < taps.length; i++) miss = Math.max(miss, Math.abs(gap(i) / pace - wanted(i)));
  // Only the last one has nothing behind it that tells how long it is.
  const last = taps[taps.length - 1];
  const held = last.up - last.down;
  if (beats[beats.length - 1].lasts > 0.5 ? held < 0.36 : held > 0.56) return;
  if (miss > 0.24) return;
  // Of two that fit, the one whose long lights were held longer is meant.
  let unlike = 0;
  for (let i = 0; i < taps.length; i++) unlike += Math.abs((taps[i].up - taps[i].down) / pace - beats[i].lasts) / taps.length;
  return miss + unlike;
}

/** Somebody watches out of the bush, now and then: from 0 to 1. */
export function guestThere(seconds: number) {
  'worklet';
  const round = (seconds + 12) % 34;
  return smoothstep(19, 19.5, round) * smoothstep(33, 32.6, round);
}

/** After so many tries the last one comes, whatever it wants. */
export const TRIES = 4;
/** With each try that nobody knows the nearest one comes so much nearer. */
const NEAREST = 1.15;

/** Once the taps have ended, the nearest firefly of that kind has heard them. */
function listen(evening: Evening) {
  'worklet';
  const { taps, flies, seconds, held, events } = evening;
  const last = taps.at(-1);
  if (!last || held || seconds - last.up < 0.95) return;
  evening.taps = [];
  // whoever sits in the bush has an opinion, too
  if (guestThere(seconds) > 0.9 && taps.length < 8) {
    evening.echo = taps;
    evening.echoes = -0.7;
    events.push({ what: 'echo', kind: -1, x: -176 });
  }
  if (flies.every(({ phase }) => phase === 'jar' || phase === 'tree')) {
    // all of them know this lantern by now
    evening.chorus = taps;
    evening.sung = -0.2;
    events.push({ what: 'chorus', kind: -1, x: 0 });
    return;
  }
  const about = flies.filter(({ phase, shy, chases }) => phase === 'roam' && !shy && !chases);
  let best: Fly | undefined;
  let least = 9;
  for (const fly of about) {
    const miss = missOf(taps, fly.kind);
    if (miss === undefined || miss - 0.1 * fly.near >= least) continue;
    best = fly;
    least = miss - 0.1 * fly.near;
  }
  if (best) {
    Object.assign(best, { phase: 'listen', since: 0 });
    events.push({ what: 'heard', kind: best.kind, x: best.x });
    return;
  }
  if (taps.length > 5) {
    evening.dizzy = 4;
    events.push({ what: 'dizzy', kind: -1, x: LANTERN.x });
    return;
  }
  // Nobody knows it: the nearest one comes to the lantern, and shows its own, slowly.
  const [curious] = about.sort((a, b) => b.near - a.near);
  if (!curious) {
    // a tired one would like to, and a shy one shrinks from the light, until it knows it
    const knows = ++evening.tries >= TRIES;
    for (const one of flies) {
      if (knows && (one.phase === 'rest' || one.phase === 'roam')) {
        events.push({ what: 'takeoff', kind: one.kind, x: one.x });
        Object.assign(one, { phase: 'come', since: 0 });
        continue;
      }
      if (one.phase === 'rest') one.since = 0;
      else if (one.phase === 'roam') one.vy += 170;
      else continue;
      events.push({ what: one.shy ? 'hide' : one.chases ? 'teases' : 'unknown', kind: one.kind, x: one.x });
    }
    return;
  }
  if (curious.near >= NEAREST) {
    // who has tried so often is meant well
    Object.assign(curious, { phase: 'listen', since: 0 });
    events.push({ what: 'heard', kind: curious.kind, x: curious.x });
    return;
  }
  curious.clock = -0.6;
  curious.near = Math.min(NEAREST, curious.near + 0.12);
  events.push({ what: 'unknown', kind: curious.kind, x: curious.x });
}

/** They keep a wing's breadth between them. */
function makeRoom(one: Fly, flies: readonly Fly[], dt: number) {
  'worklet';
  for (const other of flies) {
    if (other === one || other.phase !== one.phase) continue;
    const [dx, dy] = [one.x - other.x, one.y - other.y];
    const far = Math.hypot(dx, dy) + 0.1;
    if (far > 46) continue;
    one.vx += (dx / far) * (46 - far) * 9 * dt;
    one.vy += (dy / far) * (46 - far) * 9 * dt;
  }
}

/** Left alone, the lantern begins to blink along with the nearest one: so one sees what it is for. */
function shown({ idle, flies }: Evening) {
  'worklet';
  if (idle < 5) return;
  let nearest: Fly | undefined;
  for (const one of flies) if (one.phase === 'roam' && !one.shy && !one.chases && one.near > (nearest?.near ?? 0)) nearest = one;
  return nearest;
}

/** Nobody has to do anything: one by one they come. */
function lure(evening: Evening) {
  'worklet';
  const { idle, flies, events } = evening;
  if (idle < 1) evening.lures = LURES.first;
  if (idle < evening.lures) return;
  const next = shown(evening) ?? flies.find(({ phase }) => phase === 'roam' || phase === 'rest');
  if (!next) return;
  evening.lures = idle + LURES.next;
  events.push({ what: next.phase === 'rest' ? 'takeoff' : 'heard', kind: next.kind, x: next.x });
  Object.assign(next, { phase: 'come', since: 0 });
}

/** A tired one in the grass tries to fly now and then, and sinks back. */
function rest({ place }: Evening, one: Fly) {
  'worklet';
  const far = Math.hypot(REST.x - one.x, REST.y - one.y);
  if (far > 60) return { x: REST.x + 0.3 * far * Math.sin(4 * one.since), y: REST.y, pull: 4, drag: 3.4 };
  const hop = one.since % 4;
  return { x: REST.x, y: REST.y + (hop < 0.8 && !place.still ? 34 * Math.sin((Math.PI * hop) / 0.8) : 0), pull: 70, drag: 13 };
}

/** It sits above the fingertip that carries it, falls off if that hurries, and flies the last bit into the jar. */
function ride({ hand, events }: Evening, one: Fly) {
  'worklet';
  const [dx, dy] = [hand.x - one.x, hand.y + 42 - one.y];
  const far = Math.hypot(dx, dy);
  if (Math.abs(one.x - RIM.x) < 70 && one.y > RIM.y - 10) {
    Object.assign(one, { phase: 'come', since: 0 });
    events.push({ what: 'takeoff', kind: one.kind, x: one.x });
  } else if (!hand.firm && one.since > 0.4 && far > 110) {
    Object.assign(one, { phase: 'rest', since: 0 });
    events.push({ what: 'slip', kind: one.kind, x: one.x });
  }
  const reach = Math.min(1, 90 / (far + 0.1));
  return { x: one.x + reach * dx, y: one.y + reach * dy, pull: 70, drag: 14 };
}

function fly(evening: Evening, one: Fly, dt: number) {
  'worklet';
  const { seconds, flies, events, together } = evening;
  one.since += dt;
  one.clock += dt;
  const round = roundOf(one.kind);
  if (one.clock > round) one.clock -= round;
  let [x, y, pull, drag] = [one.x, one.y, 3, 2.4];
  let light = lightOf(one.kind, one.clock);
  if (one.phase === 'roam') {
    ({ x, y } = wayOf(one, evening.place.still ? 0.3 * seconds : seconds));
    if (one.shy && evening.idle > BRAVE) {
      Object.assign(one, { phase: 'come', since: 0 });
      events.push({ what: 'heard', kind: one.kind, x: one.x });
    }
    if (shown(evening) === one) {
      x = lerp(x, LANTERN.x - 20, 0.75);
      y = lerp(y, 330, 0.75);
    }
    // While one of them answers, the others hush.
    if (flies.some(({ phase }) => phase === 'listen' || phase === 'answer')) light *= 0.16;
    if (one.shy) light *= 0.5;
    if (evening.dizzy > 0 && !evening.place.still) {
      // Like moths.
      const t = 4.4 * seconds + 2.4 * one.number;
      x = LANTERN.x + 78 * Math.cos(t);
      y = LANTERN.y + 78 + 40 * Math.sin(1.31 * t);
      [pull, drag] = [17, 4.4];
      light = 0.5 + 0.5 * Math.sin(0.9 * t);
    }
  } else if (one.phase === 'rest') {
    ({ x, y, pull, drag } = rest(evening, one));
    light = 0.12 + 0.45 * light;
  } else if (one.phase === 'hand') {
    ({ x, y, pull, drag } = ride(evening, one));
    // a finger is warm
    light = lerp(0.3, 1.05, smoothstep(0, 1.6, one.since));
  } else if (one.phase === 'listen') {
    [pull, drag, light] = [0, 7, 0.12];
    if (one.since > 0.5) Object.assign(one, { phase: 'answer', since: 0, clock: -0.1 });
  } else if (one.phase === 'answer') {
    [pull, drag] = [0, 5];
    one.vy += 26 * Math.sin(8 * one.since) * dt;
    one.near += (1.35 - one.near) * Math.min(1, 2 * dt);
    light = 1.25 * lightOf(one.kind, one.clock);
    if (one.since > round - 1.2) Object.assign(one, { phase: 'come', since: 0 });
  } else if (one.phase === 'come') {
    // First over the jar, then down through its neck.
    const above = Math.abs(one.x - RIM.x) < 16 && one.y < RIM.y + 64;
    x = RIM.x;
    y = above ? JAR.y + 96 : RIM.y + 44;
    [pull, drag] = [above ? 5 : 4.2, 3.4];
    light = 0.55 + 0.3 * Math.sin(5 * one.since);
    one.near += (0.92 - one.near) * Math.min(1, 1.6 * dt);
    if (one.y < RIM.y - 30) {
      Object.assign(one, { phase: 'jar', since: 0 });
      const caught = flies.map(({ phase }) => phase === 'jar');
      events.push({ what: 'enter', kind: one.kind, x: one.x, kept: { caught } });
    }
  } else if (one.phase === 'jar') {
    const t = 0.5 * seconds + one.number * 3;
    x = JAR.x + 54 * Math.sin(t) * Math.cos(0.31 * t + one.number);
    y = JAR.y + 86 + 60 * Math.sin(0.77 * t + 2 * one.number);
    [pull, drag] = [2.2, 2.6];
    light = chorusAt(evening, one.y) ?? lerp(0.75 * light + 0.1, 0.12 + 1.1 * heart(one.turn), together);
  } else if (one.phase === 'rise') {
    const home = seatAt(one.seat);
    const out = one.y > RIM.y + 20;
    if (!out) {
      x = RIM.x;
      y = RIM.y + 90;
    } else {
      const t = one.since;
      const left = Math.hypot(home.x - one.x, home.y - one.y);
      x = home.x + 0.32 * left * Math.sin(2.1 * t + one.number);
      y = home.y + 0.12 * left * Math.cos(2.1 * t);
      if (left < 7) Object.assign(one, { phase: 'tree', since: 0 }) && events.push({ what: 'home', kind: one.kind, x: one.x });
    }
    [pull, drag] = [out ? 1.5 : 5, out ? 2.1 : 3];
    one.near += (0.36 - one.near) * Math.min(1, 0.55 * dt);
    light = 0.4 + 0.75 * heart(one.turn);
  } else {
    ({ x, y } = seatAt(one.seat));
    light = chorusAt(evening, one.y) ?? 0.15 + heart(one.turn);
  }
  if (one.phase === 'jar' || (one.phase === 'roam' && !evening.dizzy)) makeRoom(one, flies, dt);
  one.vx += (pull * (x - one.x) - drag * one.vx) * dt;
  one.vy += (pull * (y - one.y) - drag * one.vy) * dt;
  one.x += one.vx * dt;
  one.y += one.vy * dt;
  if (one.phase === 'jar') {
    // The glass is round: who touches it turns back.
    const [dx, dy] = [(one.x - JAR.x) / (JAR.radius - 16), (one.y - JAR.y - 84) / 72];
    const far = Math.hypot(dx, dy);
    if (far > 1) {
      one.x = JAR.x + (dx / far) * (JAR.radius - 16);
      one.y = JAR.y + 84 + (dy / far) * 72;
      one.vx *= 0.6;
      one.vy *= 0.6;
    }
  }
  const before = one.light;
  light *= 1 - 0.94 * evening.sleep;
  one.light += (light - one.light) * Math.min(1, 16 * dt);
  if (before < 0.5 && one.light >= 0.5) events.push({ what: 'blink', kind: one.kind, x: one.x });
}

/** Each beats at its own pace, and gives way a little to the others, until all beat as one. */
function keepTime({ flies, together, events }: Evening, dt: number) {
  'worklet';
  let [x, y] = [0, 0];
  for (const { turn } of flies) {
    x += Math.cos(2 * Math.PI * turn) / flies.length;
    y += Math.sin(2 * Math.PI * turn) / flies.length;
  }
  const [one, all] = [Math.atan2(y, x), Math.hypot(x, y)];
  const was = flies[0]?.turn ?? 0;
  for (const each of flies) {
    const pull = together * all * Math.sin(one - 2 * Math.PI * each.turn);
    each.turn = (each.turn + (lerp(each.pace, 0.48, together) + 0.42 * pull) * dt + 1) % 1;
  }
  if (together > 0.9 && (flies[0]?.turn ?? 0) < was) events.push({ what: 'beat', kind: -1, x: JAR.x });
}

const CLOSING = 1.4;
/** Those in the jar want home: left alone for so many seconds they push at the lid, and at last it is off. */
const PUSHES = [9, 12, 14.5];
const OUT = 16;
/** How fast a lid hops that was knocked at, in points a second. */
const HOP = 210;

/** The lid is lifted by its knob; let go too early, it falls back with a clink. */
export function liftLid(evening: Evening, y: number, begins = false) {
  'worklet';
  const { lid, events } = evening;
  if (begins && lid.phase === 'on') Object.assign(lid, { phase: 'held', from: y - lid.up });
  if (lid.phase !== 'held') return;
  lid.up = Math.max(0, y - lid.from);
  if (lid.up < 54) return;
  Object.assign(lid, { phase: 'off', since: 0 });
  events.push({ what: 'lift', kind: -1, x: JAR.x, kept: { jar: 'empty', friends: evening.friends + evening.flies.length } });
}

/** Off with it. */
export function letOut(evening: Evening) {
  'worklet';
  liftLid(evening, 0, true);
  liftLid(evening, 60);
}

function stepLid(evening: Evening, dt: number) {
  'worklet';
  const { lid, flies, events } = evening;
  lid.since += dt;
  const all = flies.length > 0 && flies.every(({ phase, since }) => phase === 'jar' && since > 1.2);
  if (lid.phase === 'grass' && all) {
    Object.assign(lid, { phase: 'closing', since: 0 });
  } else if (lid.phase === 'closing' && lid.since > CLOSING) {
    Object.assign(lid, { phase: 'on', since: 0, up: 0, knocks: 0 });
    events.push({ what: 'lid', kind: -1, x: JAR.x, kept: { jar: 'closed' } });
  } else if (lid.phase === 'on') {
    const { idle } = evening;
    if (idle > OUT && lid.since > OUT) return letOut(evening);
    if (PUSHES.some((at) => idle >= at && idle - dt < at)) lid.fast = HOP;
    lid.fast -= 1500 * dt;
    lid.up += lid.fast * dt;
    if (lid.up <= 0) {
      if (lid.fast < -90) events.push({ what: 'clink', kind: -1, x: JAR.x });
      lid.up = 0;
      lid.fast = 0;
    }
  } else if (lid.phase === 'off') {
    // One by one, with room between them.
    for (const [i, one] of flies.entries()) {
      if (one.phase !== 'jar' || lid.since < 0.3 + 0.42 * i) continue;
      Object.assign(one, { phase: 'rise', since: 0 });
      events.push({ what: 'rise', kind: one.kind, x: one.x });
    }
  }
  const keeping = lid.phase !== 'grass' && lid.phase !== 'closing';
  evening.together = clamp(evening.together + (keeping ? 0.16 : -1) * dt, 0, 1);
}

/** Let go it falls back; a knock makes it hop, so one sees that it is loose, and with the next one it is off. */
export function leaveLid(evening: Evening) {
  'worklet';
  const { lid } = evening;
  if (lid.phase !== 'held') return;
  const knocked = lid.up < 6;
  Object.assign(lid, { phase: 'on', since: 0, fast: knocked ? HOP : 0 });
  if (knocked && ++lid.knocks > 1) letOut(evening);
}

function tick(evening: Evening, dt: number) {
  'worklet';
  evening.seconds += dt;
  evening.echoes += dt;
  evening.sung += dt;
  const last = evening.chorus.at(-1);
  if (last && evening.sung > last.up - evening.chorus[0].down + 1.6) evening.chorus = [];
  const sleeps = evening.idle > SLEEPY ? 1 : 0;
  if (sleeps && evening.sleep === 0) evening.events.push({ what: 'asleep', kind: -1, x: 0 });
  evening.sleep = towards(evening.sleep, sleeps, dt / (sleeps ? 6 : 0.6));
  evening.dizzy = Math.max(0, evening.dizzy - dt);
  evening.dusk = towards(evening.dusk, evening.lid.phase === 'off' ? 1 : 0, dt / 3.5);
  evening.idle += dt;
  const target = evening.held ? 1 : 0.6 * (shown(evening)?.light ?? 0);
  evening.flame += (target - evening.flame) * Math.min(1, (evening.held ? 15 : 7) * dt);
  listen(evening);
  lure(evening);
  keepTime(evening, dt);
  for (const one of evening.flies) fly(evening, one, dt);
  stepLid(evening, dt);
}

/** A step is always as long, so that they fly alike on every phone. */
const TICK = 1 / 60;

export function stepEvening(evening: Evening, dt: number) {
  'worklet';
  evening.left += dt;
  while (evening.left >= TICK) {
    evening.left -= TICK;
    tick(evening, TICK);
  }
}

export const resting = ({ sleep }: Evening) => {
  'worklet';
  return sleep === 1;
};

/** Two on the first evening, three on the second, nine on the fortieth. Each evening brings a new kind, until all are known. */
export function kindsOf(evening: number, seed: number) {
  'worklet';
  const known = Math.min(KINDS.length, 2 + evening);
  const count = Math.min(9, 2 + Math.floor(7 * Math.sqrt(evening / 39)));
  const from = evening + 2 > KINDS.length ? Math.floor(hash01(seed + evening) * known) : 0;
  return Array.from({ length: count }, (_, i) => (known - 1 - ((from + i) % known) + known) % known);
}
