import { clamp } from '@/kit/numbers/random';
import { type Finger, gripAt, isFull, prod, push, swap, type Toy, tip } from './sim';

/** A finger that comes down answers to a dome that it just misses; one that sweeps presses only what it runs over. */
const NEAR = 1.5;
const OVER = 1.05;
/** What a tap gives to the turn of a board: enough to tip it over, also where frames are slow. */
const FLIP = 5.6;
/** A tap so soon after the last dome was still meant for a dome: the board only swings, and shows that it can be turned. */
const NUDGE = 3.3;
const HASTY_SECONDS = 0.6;
const TAP = 8;
/** An edge can be taken from so far on either side of it. */
const EDGE = 26;

/** The dome under a finger, or -1. */
function domeAt({ board, places }: Toy, x: number, y: number, reach: number) {
  'worklet';
  let [found, nearest] = [-1, reach];
  board.domes.forEach((dome, n) => {
    const far = Math.hypot(places.x + dome.x - x, places.y + dome.y - y) / dome.radius;
    if (far >= nearest) return;
    nearest = far;
    found = n;
  });
  return found;
}

export function touchToy(toy: Toy, id: number, x: number, y: number) {
  'worklet';
  const { places, board, tune, turn } = toy;
  const finger: Finger = { id, x, y };
  toy.fingers = [...toy.fingers.filter((other) => other.id !== id), finger];
  const { row } = places;
  if (y > row.y - row.height / 2) {
    const apart = row.xs[1] - row.xs[0];
    finger.waiting = clamp(Math.round((x - row.xs[0]) / apart), 0, row.xs.length - 1);
    return;
  }
  if (turn >= 0.5 || toy.away) return;
  if (isFull(toy)) return gripAt(toy, finger);
  const dome = domeAt(toy, x, y, NEAR);
  if (dome < 0) {
    const beyond = Math.max(Math.abs(x - places.x) - board.width / 2, Math.abs(y - places.y) - board.height / 2);
    if (Math.abs(beyond) < EDGE && !tune) finger.rests = { x, y, seconds: 0 };
    return;
  }
  if (!toy.domes[dome].pushed) push(toy, dome);
  // Who does not want to wait for the end of a long tune touches what is still in.
  else if (tune) tune.hurry = true;
  else prod(toy, dome);
}

export function moveToy(toy: Toy, id: number, x: number, y: number) {
  'worklet';
  const { places } = toy;
  const finger = toy.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x: fromX, y: fromY, grip, waiting } = finger;
  finger.x = x;
  finger.y = y;
  if (waiting !== undefined) return;
  if (grip) {
    // Whoever pulls up or down turns it as well: the edge that they hold comes up.
    const [across, down] = [x - grip.x, y - grip.y];
    const side = Math.abs(across) > Math.abs(down) / 2 ? Math.sign(across) : Math.sign(places.x - grip.x);
    const along = grip.from + side * Math.hypot(across, down);
    if (along !== 0) toy.way = along > 0 ? 1 : -1;
    toy.turn = Math.acos(1 - Math.min(1, Math.abs(along) / grip.reach)) / Math.PI;
    toy.turning = 0;
    if (toy.turn >= 0.5) tip(toy);
    return;
  }
  if (toy.turn > 0 || toy.away || isFull(toy)) return;
  if (finger.rests && Math.hypot(x - finger.rests.x, y - finger.rests.y) > TAP) finger.rests = undefined;
  const steps = Math.max(1, Math.ceil(Math.hypot(x - fromX, y - fromY) / 7));
  for (let step = 1; step <= steps; step++) {
    const dome = domeAt(toy, fromX + ((x - fromX) * step) / steps, fromY + ((y - fromY) * step) / steps, OVER);
    if (dome >= 0) push(toy, dome);
  }
}

function swing(toy: Toy, speed: number) {
  'worklet';
  toy.turning = speed;
  toy.turn = Math.max(toy.turn, 0.01);
  toy.next = undefined; // who turns it again wants to keep it
  toy.events.push({ what: 'lift' });
}

/** Turns the board over as it is: its domes jump out, also those that were not pushed. */
export function turnOver(toy: Toy) {
  'worklet';
  if (toy.tune) toy.tune.hurry = true;
  else if (!toy.away && toy.turn < 0.5) swing(toy, FLIP);
}

export function leaveToy(toy: Toy, id: number, x: number, y: number) {
  'worklet';
  const finger = toy.fingers.find((one) => one.id === id);
  if (!finger) return;
  toy.fingers = toy.fingers.filter((one) => one !== finger);
  const { waiting, grip, rests } = finger;
  if (waiting !== undefined) {
    if (Math.hypot(x - toy.places.row.xs[waiting], y - toy.places.row.y) > toy.places.row.height) return;
    if (waiting !== toy.kept.at) swap(toy, waiting);
    else turnOver(toy);
    return;
  }
  const taken = grip ?? rests;
  if (!taken || Math.hypot(x - taken.x, y - taken.y) > TAP) return;
  if (toy.turn < 0.02) toy.way = x > toy.places.x ? -1 : 1;
  swing(toy, toy.quiet < HASTY_SECONDS || !isFull(toy) ? NUDGE : FLIP);
}
