import { approach, swing } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { patient } from '../../shared/rest/patient';
import { nextGrip, type Pegs } from './grips';
import { PEG, RINGLET, SPACE, THICK, UPRIGHT } from './looks';
import { pegX } from './places';
import { setOut, stroll } from './walk';
import { clink, type Hanoi, type Hold, isPeg, LINGERS, mayLie, nearestPeg, RINGLET_LIES, type Ring, TIP, toBoard } from './world';

const STEP = 1 / 120;
const GRAVITY = 2300;
const NOD = 0.9;
/** So far a finger may slip, and it still was a tap. */
const TAP = 9;
/** How far a ring is raised that was chosen by a tap. */
const RAISED = 15;
/** Between the rings of a small tower that fall into their place. */
const DROP = 0.13;
/** A shelf has room for so many. */
export const SHELF = 6;

/** A new tower comes from above, ring after ring, and each is heard. */
export function arrive(world: Hanoi) {
  'worklet';
  for (const ring of world.rings) ring.high = PEG.high + 60 + 5 * ring.high;
}

function fly(ring: Ring, to: number, above = 0) {
  'worklet';
  ring.now = 'flies';
  ring.fromX = ring.x;
  ring.fromHigh = ring.high;
  ring.to = to;
  ring.flight = 0;
  ring.above = above;
  const up = Math.max(0, TIP + 12 - ring.high);
  ring.long = 0.24 + (Math.abs(pegX(to) - ring.x) + 0.7 * up) / 900;
}

/** A ring has found a peg; on a smaller one it cannot stay. */
function set(world: Hanoi, at: number, peg: number) {
  'worklet';
  const one = world.rings[at];
  one.to = peg;
  one.x = pegX(peg);
  if (world.pegs[peg].includes(at)) {
    one.now = 'on';
    one.home = peg;
    return;
  }
  if (!mayLie(world, at, peg)) {
    one.now = 'refused';
    one.flight = 0;
    return;
  }
  one.now = 'on';
  const from = one.home;
  world.pegs[from] = world.pegs[from].filter((other) => other !== at);
  world.pegs[peg].push(at);
  one.home = peg;
  world.events.push({ what: 'moved', from, to: peg, rings: 1 });
}

/** Lets the rings fly to where they lie after a step back. */
export function lay(world: Hanoi, pegs: Pegs) {
  'worklet';
  world.way = undefined;
  world.hold = undefined;
  if (world.picked) world.events.push({ what: 'picked' });
  world.picked = undefined;
  world.nod = -1;
  world.nods = [];
  world.pegs = pegs.map((on) => [...on]);
  for (let peg = 0; peg < 3; peg++) {
    let above = 0;
    for (const at of pegs[peg]) {
      const ring = world.rings[at];
      if (ring.now === 'on' && ring.to === peg) continue;
      fly(ring, peg, above); // a whole tower flies as one
      above += THICK;
    }
  }
  if (world.gap && pegs[1].length) world.gap.left = LINGERS;
}

/** A tower goes over by itself, if there are three pegs for it. */
function sendTower(world: Hanoi, rings: readonly number[], from: number, to: number) {
  'worklet';
  if (isPeg(world, 1)) return setOut(world, rings, from, to);
  if (world.gap) world.gap.glimmers = 1.6;
  for (const at of rings) world.rings[at].tilt.speed += at % 2 ? 3 : -3;
  world.events.push({ what: 'no-way' });
}

/** What was chosen by a tap goes over to another peg. */
function send(world: Hanoi, to: number) {
  'worklet';
  const { picked } = world;
  if (!picked) return;
  world.picked = undefined;
  world.events.push({ what: 'picked' });
  if (picked.rings.length > 1) return sendTower(world, picked.rings, picked.peg, to);
  const ring = world.rings[picked.rings[0]];
  ring.home = picked.peg;
  fly(ring, to);
  if (!isPeg(world, to) && world.gap) world.gap.glimmers = 1.6;
}

function pick(world: Hanoi, peg: number, rings: readonly number[]) {
  'worklet';
  world.picked = { peg, rings: [...rings] };
  world.events.push({ what: 'picked', from: peg, rings: rings.length });
}

/** As a tap does it, for whoever can't see it: the upper rings of a peg are chosen, or what was chosen goes there. */
export function choose(world: Hanoi, peg: number, rings: number) {
  'worklet';
  if (world.way || world.hold || world.rings.some(({ now }) => now !== 'on')) return;
  if (world.gap) world.gap.left = LINGERS;
  if (world.gap) world.gap.up = 1;
  if (world.picked && world.picked.peg !== peg) return send(world, peg);
  const again = world.picked?.rings.length === rings;
  world.picked = undefined;
  world.events.push({ what: 'picked' });
  const taken = world.pegs[peg].slice(-rings);
  if (!again && taken.length) pick(world, peg, taken);
}

/** The brass ring before the board has been taken. */
function takesRinglet({ ringlet }: Hanoi, finger: number, x: number, high: number) {
  'worklet';
  if (!ringlet || ringlet.finger >= 0 || Math.hypot(x - ringlet.x, high - ringlet.high) > 34) return false;
  ringlet.finger = finger;
  return true;
}

function down(world: Hanoi, finger: number, px: number, py: number) {
  'worklet';
  const { x, high } = toBoard(world.place, px, py);
  if (takesRinglet(world, finger, x, high)) return;
  const peg = nearestPeg(x);
  const stack = world.pegs[peg];
  const { gap, picked } = world;
  if (gap && peg === 1 && gap.finger < 0 && (gap.up < 0.4 || high > THICK * stack.length + 6) && !(picked && gap.up > 0.4)) {
    gap.finger = finger;
    gap.lean = x;
    world.events.push({ what: 'finger' });
    return;
  }
  if (world.hold || world.way || world.rings.some(({ now }) => now !== 'on')) return;
  if (picked && picked.peg !== peg) return send(world, peg);
  if (picked) {
    world.picked = undefined;
    world.events.push({ what: 'picked' });
  }
  if (!stack.length) {
    // An empty peg is flicked, and hums.
    world.bends[peg].speed += x > pegX(peg) ? -2.4 : 2.4;
    world.events.push({ what: 'hums', peg });
    return;
  }
  const floor = clamp(Math.floor((high + 4) / THICK), 0, stack.length - 1);
  // The smallest ones, all together: they may know the way.
  const knows = floor < stack.length - 1 && stack[floor] < world.knows && stack.length - floor === stack[floor] + 1;
  // A finger that lands one ring too low means the uppermost one.
  const rings = stack.slice(knows ? floor : floor === stack.length - 2 ? floor + 1 : floor);
  const ring = rings[0];
  const alone = rings.length === 1;
  world.hold = {
    finger,
    rings,
    peg,
    x,
    high,
    startX: x,
    startHigh: high,
    again: picked?.rings.length === (alone || knows ? rings.length : 1),
    offX: world.rings[ring].x - x,
    offHigh: world.rings[ring].high - high,
    vx: 0,
    vh: 0,
    free: false,
    knows,
    heavy: !alone && !knows,
    jammed: false,
  };
  const { size } = world.rings[ring];
  if (alone) {
    const top = world.rings[ring];
    top.now = 'held';
    top.home = peg;
    world.events.push({ what: 'lifted', size });
  } else if (knows) {
    world.nod = 0;
    world.nods = rings;
    world.events.push({ what: 'nods' });
  } else world.events.push({ what: 'heavy', size });
}

function move(world: Hanoi, finger: number, px: number, py: number) {
  'worklet';
  const { hold, ringlet, gap } = world;
  const { x, high } = toBoard(world.place, px, py);
  if (gap?.finger === finger) gap.lean = x;
  if (ringlet?.finger === finger && ringlet.falls === undefined) {
    ringlet.x = x;
    ringlet.high = high + 34; // above the finger, where it can be seen
  }
  if (hold?.finger !== finger) return;
  hold.x = x;
  hold.high = high;
}

function up(world: Hanoi, finger: number) {
  'worklet';
  const { hold, gap, ringlet } = world;
  if (gap?.finger === finger) gap.finger = -1;
  if (ringlet?.finger === finger) ringlet.finger = -1;
  if (hold?.finger !== finger) return;
  world.hold = undefined;
  const tapped = Math.hypot(hold.x - hold.startX, hold.high - hold.startHigh) < TAP;
  if (hold.heavy) {
    // A tap anywhere on a tower means its uppermost ring.
    const top = hold.rings.slice(-1);
    if (tapped && !hold.again) pick(world, hold.peg, top);
    return;
  }
  if (hold.knows) {
    const to = nearestPeg(hold.x);
    if (to !== hold.peg) sendTower(world, hold.rings, hold.peg, to);
    else if (tapped && !hold.again) pick(world, hold.peg, hold.rings);
    return;
  }
  const ring = world.rings[hold.rings[0]];
  if (tapped) {
    ring.now = 'on';
    ring.to = hold.peg;
    if (!hold.again) pick(world, hold.peg, hold.rings);
    return;
  }
  const over = nearestPeg(ring.x);
  if (hold.free) return fly(ring, nearestPeg(ring.x + 0.16 * hold.vx));
  const meant = nearestPeg(hold.x + hold.offX);
  // Pulled straight across, the peg is a bow, and shoots it over. A quick pull upwards throws it off, too.
  if (meant !== over) {
    world.events.push({ what: 'hums', peg: over });
    return fly(ring, meant);
  }
  if (hold.vh > 900 && ring.high > 0.4 * PEG.high) return fly(ring, meant);
  ring.speed = Math.min(0, hold.vh);
  set(world, hold.rings[0], over);
}

/** Whoever has sat there for long sees what could go next. In the first tower that is sooner. */
export function nudge(world: Hanoi, long: boolean) {
  'worklet';
  const { stood, hold, way, knows, pegs, gap } = world;
  if (stood || hold || way || world.picked || world.nods.length || (!long && knows > 1)) return;
  const next = nextGrip(pegs, knows);
  if (!next) return;
  const [from, to, rings] = next;
  if (gap && !isPeg(world, 1) && (from === 1 || to === 1 || rings > 1)) gap.glimmers = 1.6;
  world.nods = pegs[from].slice(-rings);
  world.nod = 0;
  world.bends[to].speed += to > from ? 2 : -2;
  world.events.push({ what: 'nods' }, { what: 'hums', peg: to });
}

/** In the hand: along a peg, or freely above the tips. */
function carry(world: Hanoi, hold: Hold, dt: number) {
  'worklet';
  const at = hold.rings[0];
  const ring = world.rings[at];
  const [oldX, oldHigh] = [ring.x, ring.high];
  const over = nearestPeg(ring.x);
  const home = pegX(over);
  const [wantedX, wantedHigh] = [hold.x + hold.offX, hold.high + hold.offHigh];
  const floor = THICK * world.pegs[over].filter((other) => other !== at).length;
  hold.free = ring.high >= TIP || Math.abs(ring.x - home) > 14;
  if (!hold.free) {
    const aside = wantedX - home;
    // Pulled aside, it jams on the wood, and the peg bends.
    const jams = smoothstep(22, 84, Math.abs(aside)) * smoothstep(0, 60, TIP - ring.high);
    const bend = world.bends[over];
    // Whoever stays there sees it climb over the tip, and come along.
    const climbs = lerp(wantedHigh, Math.max(wantedHigh, TIP + 8), smoothstep(20, 64, Math.abs(aside)));
    ring.high = approach(ring.high, lerp(Math.max(floor, climbs), ring.high, 0.85 * jams), dt, 0.03);
    ring.x = home + 3 * jams * Math.sign(aside);
    swing(ring.tilt, 0.2 * jams * Math.sign(aside), dt, 22, 0.5);
    if (jams > 0.6 && !hold.jammed) world.events.push({ what: 'jams', size: ring.size });
    hold.jammed = jams > (hold.jammed ? 0.3 : 0.6);
    swing(bend, 0.06 * jams * Math.sign(aside) * clamp(ring.high / PEG.high + 0.25, 0, 1), dt, 24, 0.5);
    if (ring.high >= TIP) world.events.push({ what: 'free', size: ring.size });
  } else {
    const next = nearestPeg(wantedX);
    // Near a tip the ring finds it by itself, and can be lowered; in passing it does not.
    const finds = Math.abs(wantedX - pegX(next)) < 28 && wantedHigh < TIP + 20 && Math.abs(hold.vx) < 190;
    const threads = finds && Math.abs(ring.x - pegX(next)) < 4;
    ring.x = approach(ring.x, finds ? pegX(next) : wantedX, dt, 0.04);
    ring.high = approach(ring.high, threads ? wantedHigh : Math.max(TIP + 3, wantedHigh), dt, 0.035);
    // It hangs from the finger by its rim, and swings behind.
    swing(ring.tilt, clamp(-0.00075 * hold.vx, -0.5, 0.5), dt, 11, 0.28);
  }
  hold.vx = approach(hold.vx, (ring.x - oldX) / dt, dt, 0.04);
  hold.vh = approach(hold.vh, (ring.high - oldHigh) / dt, dt, 0.04);
}

/** Falls along its peg, and comes to rest after a few ever softer knocks. */
function fall(world: Hanoi, at: number, dt: number) {
  'worklet';
  const ring = world.rings[at];
  const refused = ring.now === 'refused';
  const stack = world.pegs[ring.to];
  const floor = refused ? THICK * stack.length : THICK * Math.max(0, stack.indexOf(at));
  // Where the finger has gone, they lie askew.
  const askew = ring.to === 1 && !isPeg(world, 1) && !refused ? (at % 2 ? 1 : -1) : 0;
  ring.x = approach(ring.x, pegX(ring.to) + 5 * askew, dt, 0.03);
  swing(ring.tilt, 0.05 * askew, dt, refused ? 24 : 20, refused ? 0.12 : 0.34);
  if (world.picked?.rings.includes(at)) {
    ring.high = approach(ring.high, floor + RAISED, dt, 0.05);
    ring.speed = 0;
    return;
  }
  if (ring.high > floor || ring.speed > 0) {
    ring.speed -= GRAVITY * dt;
    // Air under a ring that fits well.
    if (ring.high < TIP) ring.speed *= Math.exp(-2.2 * dt);
    ring.high += ring.speed * dt;
    if (ring.high <= floor) {
      ring.high = floor;
      const speed = -ring.speed;
      if (speed > 40) clink(world, at, speed);
      ring.speed = speed > 110 ? 0.3 * speed : 0;
      ring.tilt.speed += (at % 2 ? 1 : -1) * Math.min(1.6, 0.0022 * speed);
      if (refused && !ring.flight) {
        // It shakes its head.
        ring.flight = 0.001;
        ring.speed = 0;
        ring.tilt.speed = 7;
        world.events.push({ what: 'refused', size: ring.size, bare: !isPeg(world, ring.to) });
        if (world.gap && !isPeg(world, ring.to)) world.gap.glimmers = 1.6;
      }
    }
  } else ring.speed = 0;
  if (refused && ring.flight) {
    ring.flight += dt;
    if (ring.flight > 0.62) fly(ring, ring.home);
  }
}

function soar(world: Hanoi, at: number, dt: number) {
  'worklet';
  const ring = world.rings[at];
  ring.flight = Math.min(1, ring.flight + dt / ring.long);
  const t = ring.flight;
  const over = Math.max(ring.fromHigh, TIP + 6);
  // Up along the peg on which it is, then over, then down onto the tip.
  const rise = smoothstep(0, 0.45, t);
  const peak = over + 26 + ring.above + 0.1 * Math.abs(pegX(ring.to) - ring.fromX);
  ring.high = t < 0.5 ? lerp(ring.fromHigh, peak, rise) : lerp(peak, TIP + ring.above, smoothstep(0.5, 1, t) ** 1.4);
  ring.x = lerp(ring.fromX, pegX(ring.to), ring.fromHigh < TIP ? smoothstep(0.32, 0.86, t) : smoothstep(0, 0.86, t));
  swing(ring.tilt, 0.35 * Math.sin(Math.PI * t) * Math.sign(pegX(ring.to) - ring.fromX), dt, 14, 0.4);
  if (t < 1) return;
  ring.speed = -160;
  set(world, at, ring.to);
}

/** Too heavy: only those that know each other come up together, and so one sees where the tower parts. */
function strain(world: Hanoi, hold: Hold, dt: number) {
  'worklet';
  const pull = Math.min(90, Math.hypot(hold.x - hold.startX, Math.max(0, hold.high - hold.startHigh)));
  hold.rings.forEach((at, n) => {
    const ring = world.rings[at];
    const floor = THICK * world.pegs[hold.peg].indexOf(at);
    const together = world.knows > 1 && at < world.knows && world.pegs[hold.peg].includes(0);
    const lift = (1 - Math.exp(-pull / 40)) * (together ? 24 : 9 * (1 + 0.35 * n));
    ring.high = approach(ring.high, floor + Math.max(0, lift), dt, 0.05);
    ring.speed = 0;
    swing(ring.tilt, 0.09 * Math.sin(38 * world.seconds + 2 * n) * smoothstep(20, 80, pull), dt, 30, 0.5);
  });
}

/** A tower that is greeted, or that has arrived, bows from below to above; one that has arrived sings as it does. */
function bow(world: Hanoi, dt: number) {
  'worklet';
  const before = world.nod;
  const held = world.hold?.knows ? clamp((world.hold.x - pegX(world.hold.peg)) / SPACE, -1, 1) : 0;
  if (before >= 0) world.nod += dt;
  const slow = world.sings ? 0.13 : 0.05;
  world.nods.forEach((at, n) => {
    const ring = world.rings[at];
    if (ring.now !== 'on') return;
    if (world.sings && before <= slow * n && world.nod > slow * n) world.events.push({ what: 'sings', size: ring.size });
    const t = clamp((world.nod - slow * n) / 0.42, 0, 1);
    const floor = THICK * world.pegs[ring.to].indexOf(at);
    const high = world.nods.length > 1 ? 4 + 2.6 * n : 18; // one alone has to be seen, too
    const hop = world.place.still ? 0 : high * Math.sin(Math.PI * t);
    ring.high = floor + (before >= 0 ? hop : 0) + Math.min(6, 30 / world.nods.length) * (n + 1) * Math.abs(held);
    ring.speed = 0;
    // Held, it leans to where the finger shows.
    swing(ring.tilt, 0.09 * held * (n + 1) ** 0.5 + (before >= 0 ? 0.09 * Math.sin(2 * Math.PI * t) : 0), dt, 20, 0.5);
  });
  if (world.nod <= NOD + slow * world.nods.length || world.hold) return;
  if (world.sings) world.drops = 0;
  world.sings = false;
  world.nod = -1;
  world.nods = [];
}

/** Where the peg is missing, a finger is one, and leaves its light there for a while. */
function shine(world: Hanoi, gap: NonNullable<Hanoi['gap']>, dt: number) {
  'worklet';
  const lit = gap.finger >= 0 || world.stood || (gap.left > 0 && (world.way || world.hold || world.rings.some(({ now }) => now !== 'on')));
  const before = gap.left;
  gap.left = lit ? LINGERS : Math.max(0, gap.left - dt);
  gap.up = approach(gap.up, gap.left ? 1 : 0, dt, 0.1);
  gap.glimmers = Math.max(0, gap.glimmers - dt);
  if (before && !gap.left && world.pegs[1].length) world.events.push({ what: 'slips' });
  const sways = gap.finger >= 0 && !world.place.still;
  const lean = sways ? clamp(0.0022 * gap.lean, -0.09, 0.09) + 0.018 * Math.sin(2.3 * world.seconds) : 0;
  swing(world.bends[1], lean, dt, 12, 0.3);
}

/** The smallest ring has a brass one on it now. */
export function wear(world: Hanoi) {
  'worklet';
  if (!world.ringlet) return;
  world.worn++;
  world.ringlet = undefined;
  world.rings[0].tilt.speed += 2;
  world.events.push({ what: 'ringlet' });
}

/** The tower bends to the brass ring in the hand, until it has it on its tip. */
function crown(world: Hanoi, ringlet: NonNullable<Hanoi['ringlet']>, dt: number) {
  'worklet';
  const top = world.rings[0];
  const home = pegX(top.to);
  const bend = world.bends[top.to];
  const floor = top.high + THICK + world.worn * RINGLET.thick;
  if (ringlet.falls !== undefined) {
    ringlet.falls += GRAVITY * dt;
    ringlet.high -= ringlet.falls * dt;
    ringlet.x = home + bend.at * ringlet.high * UPRIGHT;
    if (ringlet.high <= floor) wear(world);
    return;
  }
  if (ringlet.finger < 0) {
    ringlet.x = approach(ringlet.x, RINGLET_LIES.x, dt, 0.09);
    ringlet.high = approach(ringlet.high, RINGLET_LIES.high, dt, 0.09);
    return;
  }
  if (top.now !== 'on' || world.way || !isPeg(world, top.to)) return;
  const high = clamp(ringlet.high, floor, PEG.high);
  const near = smoothstep(0, 90, 190 - Math.abs(ringlet.x - home)) * smoothstep(0, 60, ringlet.high);
  swing(bend, clamp((near * (ringlet.x - home)) / (high * UPRIGHT), -0.7, 0.7), dt, 15, 0.5);
  if (ringlet.high < floor || ringlet.high > PEG.high + 30 || Math.abs(home + bend.at * high * UPRIGHT - ringlet.x) > 9) return;
  ringlet.falls = 0;
  world.events.push({ what: 'hums', peg: top.to });
}

/** A small tower of the same rings falls into its place on the wall. */
function drop(world: Hanoi, dt: number) {
  'worklet';
  const { place, rings, shelf } = world;
  const before = world.drops;
  if (!before) {
    if (place.shelf) shelf.push(rings.length);
    if (shelf.length > SHELF) shelf.shift();
  }
  world.drops += place.shelf && !place.still ? dt : 9;
  if (place.shelf)
    for (let n = 0; n < rings.length; n++) {
      const lands = DROP * n + 0.3;
      if (before < lands && world.drops >= lands && world.drops < 9) world.events.push({ what: 'tinkle', ring: n });
    }
  if (world.drops < DROP * rings.length + 0.5) return;
  world.drops = -1;
  world.events.push({ what: 'over' });
}

/** How high above its place a ring of the newest small tower still is, from 1 to 0. */
export function droppedTo(seconds: number, n: number) {
  'worklet';
  return 1 - clamp((seconds - DROP * n) / 0.3, 0, 1) ** 2;
}

function stand(world: Hanoi) {
  'worklet';
  // Now this tower knows the way.
  const { rings, pegs, bends } = world;
  world.stood = true;
  world.knows = rings.length;
  world.nod = 0;
  world.nods = [...pegs[2]];
  world.sings = true;
  // It bows to the others, and they bow back.
  if (!world.place.still) for (let peg = 0; peg < 3; peg++) bends[peg].speed += peg === 2 ? -7 : 4;
  world.events.push({ what: 'stands', rings: rings.length });
}

const isStill = ({ now, speed, high, tilt }: Ring) => {
  'worklet';
  return now === 'on' && !speed && high % THICK === 0 && Math.abs(tilt.at) < 0.02;
};

function live(world: Hanoi, dt: number) {
  'worklet';
  world.seconds += dt;
  const { rings, hold, way, bends, gap, ringlet, nods } = world;
  const bent = ringlet && ringlet.finger >= 0 && ringlet.falls === undefined ? rings[0].to : -1;
  for (let peg = 0; peg < 3; peg++) {
    const pulled = hold?.peg === peg && !hold.free && !hold.heavy && !hold.knows;
    if (!pulled && peg !== bent && (peg !== 1 || !gap)) swing(bends[peg], 0, dt, 34, 0.07);
  }
  if (gap) shine(world, gap, dt);
  if (ringlet) crown(world, ringlet, dt);
  // Somebody can't wait.
  if (way) stroll(world, way, world.waiting ? 3 * dt : dt);
  if (hold?.heavy) strain(world, hold, dt);
  else if (hold && !hold.knows) carry(world, hold, dt);
  for (let at = 0; at < rings.length; at++) {
    const { now } = rings[at];
    if (now === 'flies') soar(world, at, dt);
    else if ((now === 'on' || now === 'refused') && !(hold?.heavy && hold.rings.includes(at)) && !nods.includes(at)) fall(world, at, dt);
  }
  if (world.nods.length) bow(world, dt);
  if (world.drops >= 0) drop(world, dt);
  if (hold || world.nods.length || world.picked) return;
  if (!world.stood && world.pegs[2].length === rings.length && rings.every(isStill)) stand(world);
  if (world.greets && rings.every(isStill)) {
    world.greets = false;
    const peg = rings[0].to;
    world.nods = world.pegs[peg].filter((ring) => ring < world.knows);
    world.nod = 0;
    world.events.push({ what: 'nods' });
  }
}

function stepOn(world: Hanoi, dt: number) {
  'worklet';
  // A rounding error shall not leave a step for the next frame.
  world.left = Math.min(0.1, world.left + dt);
  for (; world.left > STEP - 1e-6; world.left -= STEP) live(world, STEP);
}

export function resting(world: Hanoi) {
  'worklet';
  const { rings, hold, way, nods, bends, pegs, stood, gap, ringlet, picked, greets, drops } = world;
  if (way || nods.length || hold || greets || drops >= 0) return false;
  if (!stood && pegs[2].length === rings.length) return false;
  if (gap && (gap.finger >= 0 || gap.glimmers || gap.up !== (stood ? 1 : 0))) return false;
  if (ringlet && (ringlet.falls !== undefined || ringlet.finger >= 0 || ringlet.high !== RINGLET_LIES.high || ringlet.x !== RINGLET_LIES.x))
    return false;
  return (
    bends.every(({ speed }) => !speed) &&
    rings.every(
      ({ now, speed, tilt, high, to }, at) =>
        now === 'on' && !speed && !tilt.speed && high === THICK * pegs[to].indexOf(at) + (picked?.rings.includes(at) ? RAISED : 0),
    )
  );
}

/** While rings are on their way, the next hand waits. A finger that is a peg does not. */
function busy({ way, hold, gap, rings }: Hanoi) {
  'worklet';
  return !gap && !hold && (way !== undefined || rings.some(({ now }) => now !== 'on'));
}

const patiently = patient(busy, { down, move, up }, stepOn, 'way');
export const stepHanoi = patiently.step;
export const hands = { ...patiently.hands, resting };
