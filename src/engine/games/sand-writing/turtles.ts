import { approach, turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, rand } from '@/kit/numbers/random';
import { type Beach, edgeAt, keptOf, leavePrint } from './beach';

/** A young turtle on its way to the sea. It takes any line in the sand for the way. */
export type Turtle = {
  x: number;
  y: number;
  /** To where it looks, in radians from up, clockwise. */
  turn: number;
  /** Where it goes as long as no line leads it. */
  way: number;
  ran: number;
  /** From 1, in the sand, to 0. */
  under: number;
  /** From 0 to 1: it swims away. */
  gone: number;
  /** Seconds for which it stays in its shell. */
  shy: number;
  /** Which trace it follows, if any, and which line it has followed to its end. */
  follows?: number;
  did: number;
};

/** They hatch from the second wave on, one after the other, until it is night. */
const HATCH = 0.2;
const MOST = 10;
const CRAWLS = 27;
const SWIMS = 90;
/** So near a line catches it. */
const CAUGHT = 22;
const TRACK = 8;

/** The second has it the wrong way round, and so has every third. */
const wayOf = (n: number) => {
  'worklet';
  return n % 3 === 1 ? (hash01(n) < 0.5 ? 2.3 : -2.3) : 0.7 * (hash01(n + 0.5) - 0.5);
};

function hatch(beach: Beach) {
  'worklet';
  const { width, height, bottom, hatched, wave, hour, turtles } = beach;
  const early = beach.dark ? 0.6 : HATCH;
  if (hour < early || turtles.length || hatched >= MOST || wave.phase !== 'rests' || wave.since < 4) return;
  const x = width * (0.25 + 0.5 * rand(beach));
  const y = Math.min(bottom - 70, 0.78 * height);
  const way = wayOf(hatched);
  turtles.push({ x, y, turn: way, way, ran: 0, under: 1, gone: 0, shy: 0, follows: undefined, did: 0 });
  beach.hatched++;
  beach.dents.push({ x, y, size: 0.9, turn: 5.6, deep: 0.5 });
  beach.events.push({ what: 'hatches' });
}

/** Whether a finger has frightened one. */
export function shyTurtle({ turtles, events }: Beach, x: number, y: number) {
  'worklet';
  const near = turtles.find((turtle) => turtle.gone === 0 && turtle.under < 0.5 && Math.hypot(turtle.x - x, turtle.y - y) < 20);
  if (!near) return false;
  near.shy = 1.6;
  events.push({ what: 'shy' });
  return true;
}

/** The way that a line shows it, if one is near. */
function lineAt({ traces }: Beach, turtle: Turtle) {
  'worklet';
  if (turtle.follows === undefined) {
    let least = CAUGHT;
    for (let k = 0; k < traces.length; k++) {
      if (traces[k].stroke <= turtle.did) continue;
      const far = Math.hypot(traces[k].x - turtle.x, traces[k].y - turtle.y);
      if (far < least) {
        least = far;
        turtle.follows = k;
      }
    }
  }
  while (turtle.follows !== undefined) {
    const [here, next] = [traces[turtle.follows], traces[turtle.follows + 1]];
    if (!here || next?.stroke !== here.stroke) {
      turtle.did = here?.stroke ?? turtle.did;
      turtle.follows = undefined;
    } else if (Math.hypot(next.x - turtle.x, next.y - turtle.y) < 9) turtle.follows++;
    else return Math.atan2(next.x - turtle.x, turtle.y - next.y);
  }
  return undefined;
}

function crawl(beach: Beach, turtle: Turtle, dt: number) {
  'worklet';
  const { width, bottom } = beach;
  // at the end of the world it turns round, and then knows better
  if (turtle.y > bottom - 30 || turtle.x < 22 || turtle.x > width - 22) turtle.way = 0;
  const way = lineAt(beach, turtle) ?? turtle.way + 0.22 * Math.sin(turtle.ran / 17);
  const off = turnBetween(turtle.turn, way);
  turtle.turn += clamp(off, -3.4 * dt, 3.4 * dt);
  const by = CRAWLS * dt * (0.35 + 0.65 * Math.max(0, Math.cos(off))) * (0.7 + 0.3 * Math.sin(turtle.ran / 2.4));
  const before = Math.floor(turtle.ran / TRACK);
  turtle.x = clamp(turtle.x + Math.sin(turtle.turn) * by, 14, width - 14);
  turtle.y = Math.min(bottom - 14, turtle.y - Math.cos(turtle.turn) * by);
  turtle.ran += by;
  if (Math.floor(turtle.ran / TRACK) === before) return;
  const side = before % 2 ? 9 : -9;
  leavePrint(beach, turtle.x + side * Math.cos(turtle.turn), turtle.y + side * Math.sin(turtle.turn), 1);
}

export function stepTurtles(beach: Beach, dt: number) {
  'worklet';
  hatch(beach);
  for (const turtle of beach.turtles) {
    turtle.under = approach(turtle.under, 0, dt, 0.9);
    turtle.shy = Math.max(0, turtle.shy - dt);
    if (turtle.gone > 0) {
      turtle.gone = Math.min(1, turtle.gone + dt / 3);
      turtle.turn = approach(turtle.turn, 0, dt, 0.5);
      turtle.y -= SWIMS * dt * Math.min(1, 4 * turtle.gone);
      turtle.ran += 2.4 * CRAWLS * dt;
    } else if (turtle.y < edgeAt(beach.edge, turtle.x) - 2) {
      turtle.gone = 0.01;
      beach.atSea++;
      beach.events.push({ what: 'swims', kept: keptOf(beach) });
    } else if (turtle.shy === 0 && turtle.under < 0.3) crawl(beach, turtle, dt);
  }
  if (beach.turtles.some(({ gone }) => gone === 1)) beach.turtles = beach.turtles.filter(({ gone }) => gone < 1);
}
