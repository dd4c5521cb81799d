import { placeAt } from '../../shared/boards/hands';
import { type BoardEvent, type BoardWorld, isResting as isBoardResting, isBusy, stepBoard, type Way } from '../../shared/boards/play';
import { aimOf, bring, isInStock, isTooEarly, SETTING } from '../../shared/boards/setting';
import { patient } from '../../shared/rest/patient';
import type { Trap } from './game';
import { countOn, leaveBoard, type TowerEvent, type Towers, towersOf } from './towers';
import { type Face, newFace, press, stepFace, type TurnEvent } from './turnOver';

export type ReversiEvent = BoardEvent | TurnEvent | TowerEvent | { what: 'peek' | 'gilt'; n: number };
export type Reversi = BoardWorld & {
  /** How each disc shows its sides. */
  faces: Face[];
  /** Whose hand turns over what is trapped: yours, a paw's, or nobody's, when it goes by itself. */
  by: 'hand' | 'paw' | 'self';
  /** The finger that strokes, and where it was. */
  stroke: { id: number; x: number; z: number; moved: boolean };
  /** Seconds since anybody did something about the discs that wait. */
  idle: number;
  /** How many have been turned with this move. */
  n: number;
  /** Over how many it would turn, where the disc is held. */
  peeked: number;
  towers: Towers;
};

/** How each of them turns discs over: seconds from one to the next. The dog sweeps, the cat lets you watch, the owl is even. */
const PACE = [0.085, 0.17, 0.14] as const;
const OWN_PACE = 0.1;
/** So long your discs wait for a finger. */
const PATIENCE = 1.7;

export function newReversi(board: BoardWorld): Reversi {
  const faces = board.things.map(({ kind }, n) => newFace(kind, board.now.stands[n].firm ? 1 : 0));
  const towers = towersOf(board.things, board.now.over);
  const stroke = { id: -1, x: 0, z: 0, moved: false };
  return { ...board, faces, by: 'self', stroke, idle: 0, n: 0, peeked: 0, towers };
}

const isTrapped = ({ faces }: Reversi) => {
  'worklet';
  return faces.some(({ does }) => does === 'waits');
};

/** They are trapped: they stand a little on edge, each in its line from the new disc. */
function trap(world: Reversi) {
  'worklet';
  const { things, faces, now, by, still } = world;
  const [from] = now.last;
  /** Without motion they are turned at once, and only the last of them is heard. */
  let at = 0;
  const found: { face: Face; line: number; far: number }[] = [];
  for (let n = 0; n < things.length; n++) {
    const [thing, face] = [things[n], faces[n]];
    if (face.does !== 'lies' || face.side === thing.kind) continue;
    if (still || isInStock(thing) || thing.how !== 'stands' || !from) {
      face.side = thing.kind;
      face.turned = 0;
      if (still && by !== 'self' && !isInStock(thing)) at++;
      continue;
    }
    const [dx, dz] = [thing.home.x - from.x, thing.home.z - from.z];
    const line = (Math.round((4 * Math.atan2(dz, dx)) / Math.PI) + 8) % 8;
    found.push({ face, line, far: Math.max(Math.abs(dx), Math.abs(dz)) });
  }
  if (at) world.events.push({ what: 'click', n: at - 1, speed: 4 } as never);
  if (!found.length) return;
  found.sort((a, b) => a.line - b.line || a.far - b.far);
  const pace = by === 'paw' ? (PACE[now.guest] ?? OWN_PACE) : OWN_PACE;
  let due = by === 'paw' ? 0.25 : 0;
  for (let n = 0; n < found.length; n++) {
    const { face, line } = found[n];
    // From one line to the next a paw needs a moment.
    if (n && by === 'paw' && line !== found[n - 1].line) due += 1.4 * pace;
    due += pace;
    face.does = 'waits';
    face.way = line;
    face.rank = n;
    face.due = by === 'hand' ? -1 : due;
  }
  world.n = 0;
  world.idle = 0;
}

/** What still waits turns over by itself, one after the other. */
function turnRest({ faces }: Reversi) {
  'worklet';
  const first = Math.min(...faces.map((face) => (face.does === 'waits' && face.due < 0 ? face.rank : faces.length)));
  for (const face of faces) if (face.does === 'waits' && face.due < 0) face.due = OWN_PACE * (1 + face.rank - first);
}

/** What can't be turned any more gets a golden rim, one after the other: it is seen where a corner leads to. */
function gild(world: Reversi, dt: number) {
  'worklet';
  const { things, faces, now, still } = world;
  let n = 0;
  for (let one = 0; one < faces.length; one++) {
    const [face, thing] = [faces[one], things[one]];
    const firm = now.stands[one].firm === true && face.does === 'lies' && face.side === thing.kind && thing.how === 'stands';
    if (!firm) face.gilt = 0;
    else if (face.gilt < 1) {
      if (!face.gilt) world.events.push({ what: 'gilt', n: n++ } as never);
      face.gilt = still ? 1 : Math.min(1, face.gilt + 2.2 * dt);
    }
  }
}

/** Those that would be turned lift an edge while you hold your disc over a place. */
function peek(world: Reversi) {
  'worklet';
  const { held, show, now, faces } = world;
  const aim = held >= 0 && !show && !world.going.length ? aimOf(world) : undefined;
  const way = aim && now.ways.find(({ stops: [to] }) => to.x === aim.x && to.z === aim.z);
  const turns = way ? (way as Way & Pick<Trap, 'turns'>).turns : [];
  for (const face of faces) face.peeks = false;
  for (const one of turns) {
    const face = faces[one.thing];
    face.peeks = true;
    face.way = one.way;
  }
  if (turns.length !== world.peeked && turns.length) world.events.push({ what: 'peek', n: turns.length } as never);
  world.peeked = turns.length;
}

function down(world: Reversi, id: number, x: number, y: number) {
  'worklet';
  if (world.towers.age >= 0 && !world.towers.stand) {
    world.towers.hurry = true;
    return;
  }
  if (!isTrapped(world)) {
    SETTING.down(world, id, x, y);
    return;
  }
  world.stroke = { id, ...placeAt(world, x, y), moved: false };
  world.idle = 0;
}

function move(world: Reversi, id: number, x: number, y: number) {
  'worklet';
  const { stroke, faces, things, still } = world;
  if (stroke.id !== id) {
    SETTING.move(world, id, x, y);
    return;
  }
  const at = placeAt(world, x, y);
  if (Math.hypot(at.x - stroke.x, at.z - stroke.z) < 0.02) return;
  for (let n = 0; n < faces.length; n++) {
    if (faces[n].does === 'waits') press(faces[n], things[n], stroke, at, still);
  }
  world.stroke = { id, ...at, moved: true };
  world.idle = 0;
}

function up(world: Reversi, id: number, x: number, y: number) {
  'worklet';
  const { stroke } = world;
  if (stroke.id !== id) {
    SETTING.up(world, id, x, y);
    return;
  }
  stroke.id = -1;
  // A tap is enough for somebody in a hurry.
  if (!stroke.moved) turnRest(world);
}

function isTurning(world: Reversi) {
  'worklet';
  const { by, faces } = world;
  if (isTrapped(world) && by === 'hand') return false;
  return isBusy(world) || faces.some(({ does }) => does !== 'lies');
}

const { hands, step } = patient(isTurning, { down, move, up }, stepBoard as (world: Reversi, dt: number) => void);

function isResting(world: Reversi) {
  'worklet';
  return (
    isBoardResting(world) &&
    world.faces.every(({ does, turned, peeks, gilt }) => does === 'lies' && gilt % 1 === 0 && (turned < 0.001 || peeks))
  );
}

const { down: touch } = hands as Required<typeof hands>;

export const REVERSI_HANDS = {
  ...(hands as Required<typeof hands>),
  down(world: Reversi, id: number, x: number, y: number) {
    'worklet';
    if (isTrapped(world) || !isTooEarly(world, x, y)) touch(world, id, x, y);
  },
  resting: isResting,
};

export function stepReversi(world: Reversi, dt: number, area: { width: number; height: number }) {
  'worklet';
  const { things, faces, now, after, show, thread, towers } = world;
  if (after) world.by = show ? (show.paw ? 'paw' : 'self') : 'hand';
  else if (!isTrapped(world)) world.by = 'self';
  bring(world);
  world.points = undefined;
  for (let n = 0; n < faces.length; n++) {
    if (faces[n].due >= 0 && faces[n].does === 'waits' && world.by === 'paw') {
      world.points = { x: things[n].home.x, z: things[n].home.z };
      break;
    }
  }
  if (world.points) world.paw.does = 'reaches';
  else if (world.paw.does === 'reaches' && !show && world.bored < 0) world.paw.does = 'rests';
  step(world, dt, area);
  trap(world);
  peek(world);
  gild(world, dt);

  let moves = false;
  for (let n = 0; n < faces.length; n++) {
    const face = faces[n];
    if (stepFace(face, dt, world.still)) {
      world.events.push({ what: 'click', n: world.n++, speed: face.speed } as never);
      if (!world.still) things[n].vh = 1.1;
      face.speed = 0;
    }
    if (face.does !== 'lies') moves = true;
  }
  if (isTrapped(world) && world.by === 'hand' && world.stroke.id < 0) {
    world.idle += dt;
    if (world.idle > PATIENCE) turnRest(world);
  }

  // At the end all leave for their towers, once they can be seen to lie there.
  const ended = world.now.over && !world.after && !thread.grip;
  if (!ended || now !== world.now) leaveBoard(towers);
  else if (!moves) countOn(towers, things, faces, world.now.stands, dt, world.still, world.events as unknown as TowerEvent[]);
  world.holds = moves || (ended && !towers.stand);
}
