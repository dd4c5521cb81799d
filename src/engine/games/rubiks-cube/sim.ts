import { approach, type Swing, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Pose, spinPose, squarePose, toRoom, turnPose, turnTo, type Vec } from '../../shared/solids/turns';
import { type Bug, newBug, stepBug } from './bug';
import { type Ending, inOrder, MELT, newEnding, rollBall, stepEnding, stepHop } from './ending';
import { turnAround } from './hands';
import { type CubePlace, poseOf, REST_POSE, restNear, type View, viewOf } from './places';
import { type Sprout, stepSprout, wakeSprout } from './sprout';
import { newTiles, type Tile, type Turn, turnTiles, turnWay } from './tiles';

/** Layers around one axis that were turned together. */
export type Move = readonly Turn[];

/** A layer follows the finger, or swings to the next quarter. */
type Layer = Swing & { to: number; finger: number };
export type Finger = {
  id: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  /** Where on the cube it came down, and which way that side looks; nothing beside the cube. */
  on?: { point: Vec; axis: number; side: number };
  /** How far the layer turns for each point to the right, and down. */
  pull?: { x: number; y: number; layer: number; start: number };
  /** For how long it has not moved; below 0 while its layer can't go. */
  still: number;
};

export type CubeEvent =
  | { what: 'grips' | 'lifts' | 'thuds' | 'strains' | 'melts' | 'hops' | 'drops' | 'declines' | 'crosses' | 'stands' | 'sprout' | 'rolls' }
  | { what: 'creaks' | 'clicks'; hard: number }
  /** A hand has turned something, two resting fingers have, or the cube itself. */
  | { what: 'turned'; move: Move; by: 'hand' | 'home' | 'cube' }
  | { what: 'looks'; view: View };

export type CubeWorld = CubePlace & {
  count: number;
  tiles: Tile[];
  /** Grows with each change of the tiles. */
  version: number;
  /** Turns that lead from a whole cube to this one, without detours. */
  trail: Turn[];
  moves: Move[];
  /** What shall lie there: it turns until it does. */
  goal?: readonly Move[];
  /** The cube takes its turn: after a moment, so that one sees who did it. */
  reply?: { move: Move; waits: number; declines: boolean };
  /** The layer that a hint means stirs, */
  hinted?: Turn;
  /** and the small cube that it means glows: here is one of its tiles. */
  glows?: Vec;
  pose: Pose;
  spin: Vec;
  /** The side that was last said to be on top. */
  view: View;
  /** How high it is lifted, in halves of an edge. */
  lift: Swing;
  axis: number;
  layers: Layer[];
  fingers: Finger[];
  /** The tile under the finger, from 0 to 1. */
  warm: number;
  touched: Vec;
  bug?: Bug;
  /** Two resting fingers, and it finds its way home. */
  homing: boolean;
  /** Balls that lie in the row. */
  balls: number;
  sprout?: Sprout;
  /** A ball in the row that was touched. */
  nudged?: { slot: number; hop: Swing };
  /** It will be whole as soon as its layers are home, */
  whole?: boolean;
  /** and then it becomes a ball. */
  end?: Ending;
  seconds: number;
  events: CubeEvent[];
};

export type Begin = {
  count: number;
  turns: readonly Turn[];
  moves: readonly Move[];
  balls: number;
  view: View;
  lives: boolean;
  /** Whether it is whole already: then its ball stands there. */
  done: boolean;
  sprout?: Sprout;
};

const QUARTER = Math.PI / 2;
const YELLOW = 3;

const newLayers = (count: number): Layer[] => {
  'worklet';
  const layers: Layer[] = [];
  for (let n = 0; n < count; n++) layers.push({ at: 0, speed: 0, to: 0, finger: -1 });
  return layers;
};

/** What is turned on after a turn of the same layer is one with it. */
function follow(trail: Turn[], { axis, layer, quarters }: Turn) {
  'worklet';
  let n = trail.length - 1;
  while (n >= 0 && trail[n].axis === axis && trail[n].layer !== layer) n--;
  if (n < 0 || trail[n].axis !== axis) {
    trail.push({ axis, layer, quarters });
    return;
  }
  const now = (((trail[n].quarters + quarters) % 4) + 4) % 4;
  if (now === 0) trail.splice(n, 1);
  else trail[n] = { axis, layer, quarters: now === 3 ? -1 : now };
}

/** How many cubes there have been: one that takes the place of another has tiles of its own. */
let made = 0;

export function newCube({ count, turns, moves, balls, view, lives, done, sprout }: Begin, place: CubePlace): CubeWorld {
  const tiles = newTiles(count);
  const trail: Turn[] = [];
  for (const turn of [...turns, ...moves.flat()]) {
    turnTiles(tiles, count, turn);
    follow(trail, turn);
  }
  return {
    ...place,
    count,
    tiles,
    version: 10_000 * ++made,
    trail,
    moves: [...moves],
    pose: done ? [...REST_POSE] : poseOf(view),
    spin: [0, 0, 0],
    view: [...view],
    lift: { at: 0, speed: 0 },
    axis: 2,
    layers: newLayers(count),
    fingers: [],
    warm: 0,
    touched: [0, 0, 0],
    bug: lives ? newBug(tiles, YELLOW) : undefined,
    homing: false,
    balls,
    sprout,
    end: done ? newEnding(true) : undefined,
    seconds: 0,
    events: [],
  };
}

const sameMove = (a: Move, b: Move) => {
  'worklet';
  return (
    a.length === b.length &&
    a.every(({ axis, layer, quarters }, n) => axis === b[n].axis && layer === b[n].layer && quarters === b[n].quarters)
  );
};

/** How many moves of both are the same from the beginning on. */
function shared(a: readonly Move[], b: readonly Move[]) {
  'worklet';
  let n = 0;
  while (n < a.length && n < b.length && (a[n] === b[n] || sameMove(a[n], b[n]))) n++;
  return n;
}

/** All layers are home: what has moved is written down. */
function settle(world: CubeWorld) {
  'worklet';
  const { layers, axis, tiles, events, goal, count, bug } = world;
  const move: Turn[] = [];
  for (let layer = 0; layer < layers.length; layer++) {
    const one = layers[layer];
    const quarters = (((Math.round(one.at / QUARTER) % 4) + 5) % 4) - 1;
    one.at = 0;
    one.to = 0;
    one.speed = 0;
    if (quarters !== 0) move.push({ axis, layer, quarters });
  }
  if (!move.length) return;
  for (const turn of move) {
    if (bug && tiles[bug.tile].at[axis] === 2 * turn.layer - count + 1) turnWay(bug.heading, axis, turn.quarters);
    turnTiles(tiles, count, turn);
    follow(world.trail, turn);
  }
  world.version++;
  if (goal) {
    const known = shared(world.moves, goal);
    if (known < world.moves.length) world.moves.pop();
    else world.moves.push(goal[known]);
    return;
  }
  world.moves.push(move);
  events.push({ what: 'turned', move, by: world.reply ? 'cube' : world.homing ? 'home' : 'hand' });
  world.reply = undefined;
}

/** Lets layers turn by themselves. */
function turnBy(world: CubeWorld, move: Move, sign: number) {
  'worklet';
  for (const { axis, layer, quarters } of move) {
    turnAround(world, axis);
    world.layers[layer].to = sign * QUARTER * quarters;
  }
}

/** The layer that is meant leans the way it has to go, again and again. */
function stir(world: CubeWorld, { axis, layer, quarters }: Turn) {
  'worklet';
  if (world.fingers.length || world.goal || world.reply) {
    if (world.axis === axis) world.layers[layer].to = 0;
    return;
  }
  turnAround(world, axis);
  const lean = 0.2 * Math.sign(quarters);
  const beat = world.seconds % 1.5;
  world.layers[layer].to = world.still || beat < 0.55 || (Math.abs(quarters) === 2 && beat > 0.75 && beat < 1.15) ? lean : 0;
}

/** What the cube does by itself while nobody holds a layer: it comes to its goal, answers, finds its way home, or hints. */
function stepAlone(world: CubeWorld, dt: number) {
  'worklet';
  const { fingers, layers, trail, goal, reply, hinted, moves } = world;
  for (const finger of fingers) if (finger.still >= 0 && !finger.pull) finger.still += dt;
  if (!world.homing) world.homing = !goal && !reply && fingers.length >= 2 && fingers.every(({ still }) => still > 0.5);
  if (layers.some(({ at, to }) => at !== 0 || to !== 0)) {
    // a hint makes way for the hand
    if (hinted && layers[hinted.layer].finger < 0 && Math.abs(layers[hinted.layer].to) < 0.5) stir(world, hinted);
    return;
  }
  if (goal) {
    const known = shared(moves, goal);
    if (known < moves.length) turnBy(world, moves[moves.length - 1], -1);
    else if (known < goal.length) turnBy(world, goal[known], 1);
    else world.goal = undefined;
    return;
  }
  if (world.whole) {
    world.whole = false;
    world.fingers = [];
    world.homing = false;
    world.hinted = undefined;
    world.glows = undefined;
    world.end = newEnding(false);
    return;
  }
  if (reply) {
    if (reply.waits > 0) {
      reply.waits -= dt;
      if (reply.waits <= 0 && reply.declines) {
        world.events.push({ what: 'declines' });
        if (!world.still) world.spin[1] += 5;
      }
      return;
    }
    turnBy(world, reply.move, 1);
    return;
  }
  const last = trail[trail.length - 1];
  if (world.homing && last) {
    turnBy(world, [last], -1);
    return;
  }
  if (hinted) stir(world, hinted);
}

function stepLayers(world: CubeWorld, dt: number) {
  'worklet';
  const { layers, spin, pose, axis, events, goal, moves, homing } = world;
  let away = false;
  const many = goal ? Math.abs(goal.length - moves.length) : 0;
  const quick = many > 3 || homing ? 34 : 26;
  for (const layer of layers) {
    const held = layer.finger >= 0;
    const before = layer.at;
    const speed = layer.speed;
    const small = Math.abs(layer.to) > 0 && Math.abs(layer.to) < 0.5;
    const moving = swing(layer, layer.to, dt, held ? 46 : small ? 12 : quick, held ? 1 : small ? 0.8 : 0.62);
    if (!held && Math.abs(before - layer.to) > 0.02 && Math.abs(layer.at - layer.to) <= 0.02 && Math.abs(speed) > 0.4) {
      const hard = Math.min(1, Math.abs(speed) / 14);
      events.push({ what: 'clicks', hard });
      // what stops in it pushes the whole cube on
      const way = toRoom(pose, [axis === 0 ? 1 : 0, axis === 1 ? 1 : 0, axis === 2 ? 1 : 0]);
      if (!world.still) for (let i = 0; i < 3; i++) spin[i] += 0.11 * clamp(speed, -14, 14) * way[i];
    }
    if (held || moving || small) away = true;
  }
  if (!away && layers.some(({ at, to }) => at !== 0 || to !== 0)) settle(world);
}

function stepPose(world: CubeWorld, dt: number) {
  'worklet';
  const { pose, spin, fingers } = world;
  const looked = fingers.some(({ on }) => !on);
  if (!looked) {
    const rest = restNear(pose);
    const turn = turnTo(pose, rest);
    // a layer that is blocked takes the whole cube along a little
    for (const { still, x, y, fromX, fromY } of fingers) {
      if (still >= 0) continue;
      turn[1] += 0.0022 * clamp(x - fromX, -60, 60);
      turn[0] -= 0.0022 * clamp(y - fromY, -60, 60);
    }
    let left = 0;
    for (let i = 0; i < 3; i++) {
      spin[i] += (95 * turn[i] - 11 * spin[i]) * dt;
      left += Math.abs(turn[i]) + 0.1 * Math.abs(spin[i]);
    }
    if (left < 0.0008) {
      const lay = spin[0] === 0 && spin[1] === 0 && spin[2] === 0;
      for (let i = 0; i < 9; i++) pose[i] = rest[i];
      for (let i = 0; i < 3; i++) spin[i] = 0;
      if (!lay) {
        const view = viewOf(rest);
        if (view.some((way, n) => way !== world.view[n])) {
          world.view = view;
          world.events.push({ what: 'looks', view: [...view] });
        }
      }
    } else spinPose(pose, spin[0] * dt, spin[1] * dt, spin[2] * dt);
  } else for (let i = 0; i < 3; i++) spin[i] *= Math.exp(-9 * dt);
  squarePose(pose);
  const { lift } = world;
  const before = lift.at;
  swing(lift, looked ? 0.3 : 0, dt, looked ? 13 : 17, looked ? 0.8 : 0.9);
  if (before > 0.02 && lift.at <= 0.02 && lift.speed < 0) world.events.push({ what: 'thuds' });
}

/** The next cube is set down. */
function drop(world: CubeWorld) {
  'worklet';
  world.pose = poseOf(world.view);
  if (world.still) return;
  world.lift = { at: 3.4, speed: 0 };
  turnPose(world.pose, 0, 1, 0, -0.5);
  world.events.push({ what: 'drops' });
}

/** The ball has come to the others. */
function land(world: CubeWorld) {
  'worklet';
  world.end = undefined;
  world.balls++;
  world.spin = [0, 0, 0];
  world.events.push({ what: 'clicks', hard: 0.25 });
  drop(world);
}

const STEP = 1 / 120;

export function stepCube(world: CubeWorld, dt: number) {
  'worklet';
  world.seconds += dt;
  const { sprout, events } = world;
  if (sprout) {
    stepSprout(sprout, dt, events);
    if (sprout.round === 1) world.sprout = undefined;
  }
  for (let left = Math.min(dt, 0.1); left > 1e-6; left -= STEP) {
    const step = Math.min(left, STEP);
    const { end, nudged } = world;
    if (nudged && stepHop(nudged, events, step)) world.nudged = undefined;
    if (end && end.seconds >= MELT.waits) {
      stepEnding(world, end, step);
      if (end.rolls >= MELT.rolls) land(world);
      continue;
    }
    if (end) {
      end.seconds += step;
      if (end.seconds >= MELT.waits) {
        inOrder(world);
        events.push({ what: 'melts' });
      }
    } else {
      stepAlone(world, step);
      stepLayers(world, step);
    }
    stepPose(world, step);
  }
  const { bug, layers, spin, tiles, count, axis } = world;
  if (bug && !world.end) {
    const below = layers[(tiles[bug.tile].at[axis] + count - 1) / 2];
    const away = layers.some(({ at }) => at !== 0);
    const crossed = stepBug(bug, tiles, count, away, Math.abs(below.speed) + Math.abs(spin[0]) + Math.abs(spin[1]) + Math.abs(spin[2]), dt);
    if (crossed) events.push({ what: 'crosses' });
  }
  const touching = world.fingers.some(({ on }) => on) ? 1 : 0;
  world.warm = approach(world.warm, touching, dt, touching ? 0.05 : 0.25);
}

export function resting({
  end,
  whole,
  layers,
  spin,
  lift,
  warm,
  fingers,
  bug,
  goal,
  reply,
  hinted,
  glows,
  still,
  sprout,
  nudged,
}: CubeWorld) {
  'worklet';
  if (sprout?.awake || nudged || goal || reply || whole || ((hinted || glows) && !still)) return false;
  if (end) return end.rests;
  if (fingers.length > 1 || (bug && !bug.rests)) return false;
  const lies = spin[0] === 0 && spin[1] === 0 && spin[2] === 0;
  return lies && lift.speed === 0 && (warm === 0 || warm === 1) && layers.every(({ at, to, speed }) => at === to && speed === 0);
}

/** Lets it come to what lies there, turn by turn: after a move that no hand has made on it, or one that was taken back. */
export function bring(world: CubeWorld, moves: readonly Move[]) {
  'worklet';
  world.reply = undefined;
  world.goal = moves;
  for (const layer of world.layers)
    if (layer.finger >= 0) {
      layer.finger = -1;
      layer.to = 0;
    }
  for (const finger of world.fingers) finger.pull = undefined;
}

/** The small cube among the balls is turned home. */
export function turnSprout({ sprout }: CubeWorld) {
  'worklet';
  wakeSprout(sprout);
}

/** The cube takes its turn, unless a hand has been quicker: `after` so many moves it was meant. */
export function answerWith(world: CubeWorld, after: number, move: Move, declines: boolean) {
  'worklet';
  if (world.moves.length !== after || world.goal || world.layers.some(({ finger }) => finger >= 0)) return;
  world.reply = { move, waits: declines ? 0.45 : 0.6, declines };
}

/** Turns the whole cube, as a hand beside it does: a quarter around a way of the room. */
export function lookRound(world: CubeWorld, axis: number, quarters: number) {
  'worklet';
  const at = 3 * axis;
  // the last third of a quarter it falls by itself
  const angle = QUARTER * (quarters - 0.38 * Math.sign(quarters));
  turnPose(world.pose, REST_POSE[at], REST_POSE[at + 1], REST_POSE[at + 2], angle);
  world.spin[0] += 0.001;
}

/** Which of some tiles can be seen: they lie where those of a whole cube do. */
function tileSeen({ view }: CubeWorld, tiles: readonly Tile[]) {
  'worklet';
  return tiles.find(({ looks }) => {
    const axis = looks[0] ? 0 : looks[1] ? 1 : 2;
    const way = looks[axis] * Math.sign(view[axis]);
    return Math.abs(view[axis]) === 2 ? way < 0 : way > 0;
  });
}

/** Shows what a hint means. What lies behind is turned to the front. */
export function hintAt(world: CubeWorld, turn: Turn | undefined, places: readonly number[] | undefined) {
  'worklet';
  const { hinted, count } = world;
  if (hinted && hinted.axis === world.axis && Math.abs(world.layers[hinted.layer].to) < 0.5) world.layers[hinted.layer].to = 0;
  world.hinted = turn;
  world.glows = undefined;
  if (!places?.length || world.end) return;
  const whole = newTiles(count);
  const tiles = places.map((place) => whole[place]);
  const tile = tileSeen(world, tiles);
  const shown = tile ?? tiles[0];
  world.glows = shown.at.map((at, n) => (at + shown.looks[n]) / count) as Vec;
  if (tile) return;
  const below = tiles.every(({ looks }) => Math.abs(world.view[looks[0] ? 0 : looks[1] ? 1 : 2]) === 2);
  lookRound(world, below ? 0 : 1, 2);
}

/** Once its last layer is home it becomes a ball. */
export function beWhole(world: CubeWorld) {
  'worklet';
  world.whole = true;
}

/** Another cube comes. If a ball stands there, it first rolls to the others. */
export function arrive(world: CubeWorld, ball: boolean) {
  'worklet';
  if (!ball || world.still) {
    drop(world);
    return;
  }
  world.balls--;
  world.end = newEnding(true);
  rollBall(world.end);
  world.pose = [...REST_POSE];
  world.events.push({ what: 'rolls' });
}
