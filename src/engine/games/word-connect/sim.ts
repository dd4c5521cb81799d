import { approach, swing, turnBetween } from '@/kit/numbers/motion';
import { clamp, lerp } from '@/kit/numbers/random';
import { stepLoose, stepSpan } from '../../shared/cord/cord';
import { finish, held, spelt, stroll } from './hands';
import { type Spot, TABLE } from './places';
import { buttonAt, type Connect, type Flight, hasEnded, seen, showDogToo } from './world';

const FLIES = 0.78;
/** So many seconds the disc takes to leave, and so many cells a second the last word's ripple runs. */
const LEAVES = 2.6;
const RUNS = 9;
/** So long a tapped word waits for another letter, if it is one already, and if not. */
const WAITS = [1.3, 4.5];

/** Whether a cell lies on the floor, beyond the table. */
export function isFloor({ x, y }: Spot) {
  'worklet';
  return x < TABLE.left || y < TABLE.top || x >= TABLE.left + TABLE.width || y >= TABLE.top + TABLE.height;
}

/** Where a letter is on its way, and how high above the table. */
export function along(world: Connect, { from, x, y, t }: Flight) {
  'worklet';
  const to = seen(world, x, y);
  const s = clamp(t / FLIES, 0, 1);
  const way = s * s * (3 - 2 * s);
  const high = Math.sin(Math.PI * s);
  return { x: lerp(from.x, to.x, way) - 26 * high * (1 - s), y: lerp(from.y, to.y, way) - 46 * high, high, way };
}

function flying(world: Connect): Spot {
  'worklet';
  const { flights } = world;
  const last = flights[flights.length - 1];
  return last ? along(world, last) : { x: world.places.view.x, y: world.places.view.y };
}

function stepCord(world: Connect, dt: number) {
  'worklet';
  const { path, spans, buttons, places, finger, turn } = world;
  let moves = false;
  for (let n = 0; n < spans.length; n++) {
    const [a, b] = [buttonAt(world, path[n]), buttonAt(world, path[n + 1])];
    if (stepSpan(spans[n], Math.hypot(b.x - a.x, b.y - a.y), dt)) moves = true;
  }
  const way = held(world);
  for (let n = 0; n < buttons.length; n++) {
    const button = buttons[n];
    const at = path.indexOf(n);
    let [toX, toY] = [0, 0];
    // Each button gives a little to where the cord pulls it.
    for (const next of at < 0 ? [] : [way[at - 1], way[at + 1]]) {
      if (!next) continue;
      const far = Math.hypot(next.x - way[at].x, next.y - way[at].y);
      if (far < 1) continue;
      toX += (0.055 * places.button * (next.x - way[at].x)) / far;
      toY += (0.055 * places.button * (next.y - way[at].y)) / far;
    }
    if (swing(button.x, 2 * toX, dt, 42, 0.22)) moves = true;
    if (swing(button.y, 2 * toY, dt, 42, 0.22)) moves = true;
    const press = at >= 0 && at === path.length - 1 && finger ? 1 : at >= 0 ? 0.45 : 0;
    if (button.press !== press) moves = true;
    button.press = approach(button.press, press, dt, 0.07);
  }
  if (!finger && path.length && !world.patient) {
    moves = true;
    world.waits += dt;
    const word = spelt(world);
    if (world.waits > WAITS[world.words.some((laid) => laid.word === word) ? 0 : 1]) finish(world);
  }
  if (finger && path.length && way.length > 1) {
    const last = way[way.length - 2];
    const far = Math.hypot(finger.x - last.x, finger.y - last.y);
    world.paid = Math.max(far, approach(world.paid, far, dt, 0.16));
    if (world.paid > far + 0.1) moves = true;
  }
  if (finger?.does !== 'turns') {
    const step = (2 * Math.PI) / buttons.length;
    const to = step * Math.round((turn.at + 0.12 * turn.speed) / step);
    if (swing(turn, to, dt, 13, 0.5)) moves = true;
  }
  if (world.loose) {
    const by = world.held >= 0 ? buttonAt(world, world.held) : flying(world);
    if (!stepLoose(world.loose, by.x, by.y, dt)) world.loose = undefined;
    moves = true;
  }
  return moves;
}

function stepTiles(world: Connect, dt: number) {
  'worklet';
  const { flights, tiles, crumbs, events, places } = world;
  let moves = flights.length > 0 || crumbs.some(({ t }) => t < 1);
  for (let n = 0; n < flights.length; n++) {
    const flight = flights[n];
    flight.wait -= dt;
    if (flight.wait > 0) continue;
    flight.t += places.still ? 9 : dt;
    if (flight.t < FLIES) continue;
    flights.splice(n--, 1);
    const floor = isFloor(flight);
    const there = tiles.find(({ x, y }) => x === flight.x && y === flight.y);
    if (there) there.hop.speed += 7;
    else {
      // Over the table's edge it tips, and lands on the floor.
      const hop = floor ? { at: 3.2, speed: -4 } : { at: 0.5, speed: -6 };
      tiles.push({ letter: flight.letter, x: flight.x, y: flight.y, hop });
    }
    // What lies beside it feels it.
    for (const tile of tiles) if (Math.abs(tile.x - flight.x) + Math.abs(tile.y - flight.y) === 1) tile.hop.speed += 2.5;
    events.push({ what: 'landed', n: tiles.length, floor });
  }
  for (const tile of tiles) if (swing(tile.hop, 0, dt, 24, 0.3)) moves = true;
  for (const crumb of crumbs) crumb.t = Math.min(1, crumb.t + dt / 0.8);
  const { pulled, hint } = world;
  if (pulled) {
    pulled.t = Math.min(1, pulled.t + (places.still ? 9 : dt) / 0.7);
    if (pulled.t === 1) {
      world.pulled = undefined;
      if (!pulled.stays) {
        world.buttons[world.buttons.length - 1].press = 1;
        events.push({ what: 'pressed' });
        // And one sees what it has brought.
        world.aim = world.home;
      }
    }
    moves = true;
  }
  if (hint && hint.glow < 1) {
    hint.glow = Math.min(1, hint.glow + dt / 0.5);
    moves = true;
  }
  return moves;
}

/** From the last word on, all letters hop, one after the other. */
function ripple({ words, found, tiles }: Connect, from: number, to: number) {
  'worklet';
  const { word, x, y, down } = words[found[found.length - 1]];
  const half = (word.length - 1) / 2;
  const [atX, atY] = [x + (down ? 0 : half), y + (down ? half : 0)];
  for (const tile of tiles) {
    const far = Math.hypot(tile.x - atX, tile.y - atY);
    if (far >= from && far < to) tile.hop.speed += 13;
  }
}

/** When a ring is used up the disc rolls away, and one sees all; with the next one it comes back. */
function stepAway(world: Connect, dt: number) {
  'worklet';
  const { flights, events, places } = world;
  const pace = places.still ? 9 : dt;
  if (!hasEnded(world)) {
    world.away = Math.max(0, world.away - pace / 1.4);
    return world.away > 0;
  }
  if (flights.length || world.away === 1) return flights.length > 0;
  if (world.away === 0) {
    showDogToo(world);
    events.push({ what: 'usedUp' });
  }
  const reached = world.away;
  world.away = Math.min(1, world.away + pace / LEAVES);
  ripple(world, reached * LEAVES * RUNS, world.away * LEAVES * RUNS);
  if (world.away === 1) events.push({ what: 'stands' });
  return true;
}

function stepLook(world: Connect, dt: number) {
  'worklet';
  const { look, finger, home, all, places, away } = world;
  const ended = hasEnded(world);
  if (finger?.does === 'strolls') {
    look.x.speed = approach(look.x.speed, (finger.lastX - finger.x) / look.cell.at / Math.max(dt, 0.001), dt, 0.05);
    look.y.speed = approach(look.y.speed, (finger.lastY - finger.y) / look.cell.at / Math.max(dt, 0.001), dt, 0.05);
    return false;
  }
  const go = (to: { x: number; y: number; cell: number }, quick: number) => {
    'worklet';
    if (places.still) {
      [look.x.at, look.y.at, look.cell.at] = [to.x, to.y, to.cell];
      return false;
    }
    const going = [swing(look.x, to.x, dt, quick, 1), swing(look.y, to.y, dt, quick, 1), swing(look.cell, to.cell, dt, quick, 1)];
    return going.includes(true);
  };
  if (world.aim) {
    if (!go(world.aim, 6)) world.aim = undefined;
    return true;
  }
  // Before the end one may look about: the view comes back when a hand draws.
  const free = ended ? away === 1 : away === 0 && finger?.does !== 'draws';
  if (!free) return go(ended ? all : home, ended ? 2.4 : away > 0 ? 4 : 8);
  if (!look.x.speed && !look.y.speed) return false;
  stroll(world, look.x.speed * dt, look.y.speed * dt);
  look.x.speed = approach(look.x.speed, 0, dt, 0.45);
  look.y.speed = approach(look.y.speed, 0, dt, 0.45);
  if (Math.hypot(look.x.speed, look.y.speed) < 0.05) look.x.speed = look.y.speed = 0;
  return true;
}

function stepDog({ dog }: Connect, dt: number) {
  'worklet';
  const [wasX, wasY, wasRuns] = [dog.x, dog.y, dog.runs];
  dog.x = approach(dog.x, dog.toX, dt, 0.35);
  dog.y = approach(dog.y, dog.toY, dt, 0.35);
  dog.runs = approach(dog.runs, 0, dt, 0.7);
  dog.fur = approach(dog.fur, 0, dt, 1.2);
  const a = swing(dog.ear, 0, dt, 15, 0.2);
  const b = swing(dog.tail, 0, dt, 11, 0.09);
  return a || b || dog.x !== wasX || dog.y !== wasY || dog.runs !== wasRuns;
}

export function stepConnect(world: Connect, dt: number) {
  'worklet';
  const { finger, places } = world;
  if (finger) {
    const way = Math.hypot(finger.x - finger.lastX, finger.y - finger.lastY) / places.disc.radius;
    finger.speed = approach(finger.speed, way / Math.max(dt, 0.001), dt, 0.05);
    if (finger.does === 'turns')
      world.turn.speed = approach(
        world.turn.speed,
        turnBetween(
          Math.atan2(finger.lastY - places.disc.y, finger.lastX - places.disc.x),
          Math.atan2(finger.y - places.disc.y, finger.x - places.disc.x),
        ) / Math.max(dt, 0.001),
        dt,
        0.06,
      );
  }
  const moves = [stepCord(world, dt), stepTiles(world, dt), stepAway(world, dt), stepLook(world, dt), stepDog(world, dt)];
  if (finger) [finger.lastX, finger.lastY] = [finger.x, finger.y];
  world.moves = moves.includes(true);
}

export function resting({ moves }: Connect) {
  'worklet';
  return !moves;
}
