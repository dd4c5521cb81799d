import { newRatchet, type Ratchet, run } from '../../shared/ratchet/ratchet';
import { jump, newSpring, type Spring, settleSpring } from '../../shared/ratchet/spring';
import { maybeShimmers, shimmerAfter } from '../../shared/rest/shimmer';
import { knockAt, type Machine, machineRests, newMachine, type Scene, stepMachine } from './machines';
import type { Kind } from './sheet';
import { dealWall, fallTimes, type Place, type Spot, SWITCHES } from './walls';

export type Switch = Spot &
  Spring & {
    /** In points. */
    x: number;
    y: number;
    /** How bright the lamp behind its plate is, from 0 to 1. It fades after the switch. */
    lamp: number;
    /** Whether it has still to strike its stop: a slow one is heard only there. */
    flying: boolean;
  };

export type Finger = {
  id: number;
  x: number;
  y: number;
  /** The switch that it holds. */
  on?: number;
  /** How far it has pulled that one towards its other end, as a share of the way to the middle. */
  pulled: number;
  /** How long it has rested on it. */
  held: number;
  /** Whether this finger has switched it over already. */
  over: boolean;
  /** Once it runs over the wall: to which side it switches what it meets, and what it has switched so far. */
  way?: 0 | 1;
  met: number[];
};

/** Something to be heard, felt or kept. */
export type BoardEvent =
  | { what: 'give'; kind: Kind }
  | {
      what: 'clack';
      kind: Kind;
      on: boolean;
      /** How many are on now. */
      lit: number;
      /** How far down the wall, from 0, its top, to 1. */
      low: number;
      /** By itself. */
      falling: boolean;
    }
  | { what: 'teeth'; pace: number }
  /** A sheet of paper leaves the window; somebody knocks there. */
  | { what: 'flies' }
  | { what: 'knock'; scene: Scene }
  /** The machine runs so strongly. */
  | { what: 'runs'; scene: Scene; power: number }
  | { what: 'full' | 'landed' | 'slides' }
  | { what: 'dropped'; scene: Scene; kept: KeptBoard }
  | { what: 'changed' | 'next'; kept: KeptBoard };

/** Where the board goes on the next time: its wall, and a 1 for each switch that is on. */
export type KeptBoard = { wall: number; on: string };
export const NEW_BOARD: KeptBoard = { wall: 0, on: '' };

export type Board = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  wall: number;
  switches: Switch[];
  machine: Machine;
  /** The wall that leaves, while the next one comes. */
  leaving?: { wall: number; switches: Switch[]; machine: Machine };
  phase: 'play' | 'full' | 'dropped' | 'falling' | 'sliding';
  /** Seconds in this phase. */
  for: number;
  /** How hot its wire is, from 0 to 1, and how far the fuse has fallen, in points. */
  fuse: { heat: number; y: number; speed: number; turn: number };
  /** The last one that was switched on. */
  last: number;
  falls: number[];
  fingers: Finger[];
  /** Seconds since a hand was there. */
  idle: number;
  knobs: Ratchet;
  changed: boolean;
  /** Whether anything moves. */
  busy: boolean;
  events: BoardEvent[];
};

/** All lamps are on for so long before the fuse has enough. */
const FULL_SECONDS = 1.7;
/** A silence between its fall and that of the switches. */
const HUSH_SECONDS = 1.5;
export const SLIDE_SECONDS = 0.9;
const REST_SECONDS = 0.7;
/** Half a turn of a knob runs over so many teeth. */
const TEETH = 16;

/** How quickly each kind jumps over. A knob has to run through its notches, and the big one is heavy. */
const QUICK: Record<Kind, number> = { lever: 75, rocker: 70, slide: 58, button: 80, knob: 30, knife: 34 };
const SLOW = 50;

function newWall(wall: number, place: Place, on = ''): Switch[] {
  'worklet';
  return dealWall(wall, place.columns, place.rows).map((spot, index) => {
    const end = on[index] === '1' ? 1 : 0;
    const [x, y] = [place.x + spot.column * place.across, place.y + spot.row * place.down];
    return { ...spot, ...newSpring(end), x, y, lamp: end, flying: false };
  });
}

const newFuse = () => {
  'worklet';
  return { heat: 0, y: 0, speed: 0, turn: 0 };
};

export function litOf({ switches }: Pick<Board, 'switches'>) {
  'worklet';
  let lit = 0;
  for (const { end } of switches) lit += end;
  return lit;
}

export function newBoard({ wall, on }: KeptBoard, place: Place, still: boolean): Board {
  const switches = newWall(wall, place, on);
  return {
    place,
    still,
    wall,
    switches,
    machine: newMachine(wall, litOf({ switches })),
    phase: 'play',
    for: 0,
    fuse: newFuse(),
    last: 0,
    falls: [],
    fingers: [],
    idle: 0,
    knobs: newRatchet(),
    changed: false,
    busy: false,
    events: [],
  };
}

/** Once the fuse is out, what has fallen back stays so. */
export function yields({ phase }: Board, { end }: Spring) {
  'worklet';
  return phase === 'play' || phase === 'full' || (phase !== 'sliding' && end === 1);
}

function strike(board: Board, index: number) {
  'worklet';
  const one = board.switches[index];
  const { kind, end, row } = one;
  one.flying = false;
  const low = row / (board.place.rows - 1);
  board.events.push({ what: 'clack', kind, on: end === 1, lit: litOf(board), low, falling: board.phase === 'falling' });
}

/** A switch has gone over, by whatever moved it. */
export function clack(board: Board, index: number) {
  'worklet';
  const one = board.switches[index];
  if (one.end === 1) board.last = index;
  board.changed = true;
  if (QUICK[one.kind] < SLOW) one.flying = true;
  else strike(board, index);
}

export function flip(board: Board, index: number) {
  'worklet';
  if (!yields(board, board.switches[index])) return;
  jump(board.switches[index]);
  clack(board, index);
}

function keptBoard({ wall, switches }: Board): KeptBoard {
  'worklet';
  return { wall, on: switches.map(({ end }) => end).join('') };
}

function enter(board: Board, phase: Board['phase']) {
  'worklet';
  board.phase = phase;
  board.for = 0;
}

function drop(board: Board) {
  'worklet';
  enter(board, 'dropped');
  board.falls = fallTimes(board.wall, board.switches, board.switches[board.last]);
  board.events.push({ what: 'dropped', scene: board.machine.scene, kept: { wall: board.wall + 1, on: '' } });
}

function nextWall(board: Board) {
  'worklet';
  board.leaving = { wall: board.wall, switches: board.switches, machine: board.machine };
  board.wall++;
  board.switches = newWall(board.wall, board.place);
  board.machine = newMachine(board.wall, 0);
  board.fingers = [];
  enter(board, 'sliding');
  board.events.push({ what: 'slides' });
}

function fallFuse({ fuse, place, still, events }: Board, dt: number) {
  'worklet';
  const ground = place.floor + 60 * place.unit;
  if (fuse.y >= ground) return;
  fuse.speed += 2300 * dt;
  fuse.y += still ? ground : fuse.speed * dt;
  fuse.turn += 150 * dt;
  if (fuse.y >= ground) events.push({ what: 'landed' });
}

/** From the last switch to the next wall. */
function stepPhase(board: Board, dt: number) {
  'worklet';
  const { phase, switches, fuse } = board;
  board.for += dt;
  const all = litOf(board) === SWITCHES;
  if (phase === 'play' && all) {
    enter(board, 'full');
    board.events.push({ what: 'full' });
  }
  if (phase === 'full') {
    if (!all) return enter(board, 'play');
    fuse.heat = Math.min(1, board.for / FULL_SECONDS);
    if (fuse.heat === 1) drop(board);
  } else if (phase === 'play') fuse.heat = Math.max(0, fuse.heat - 2 * dt);
  if (phase === 'dropped' || phase === 'falling') fallFuse(board, dt);
  if (phase === 'dropped' && board.for > HUSH_SECONDS) enter(board, 'falling');
  if (phase === 'falling') {
    board.falls.forEach((moment, index) => {
      if (board.for >= moment && switches[index].end === 1) flip(board, index);
    });
    if (board.for > Math.max(...board.falls) + REST_SECONDS) nextWall(board);
  }
  if (phase === 'sliding' && board.for > SLIDE_SECONDS) {
    board.leaving = undefined;
    board.fuse = newFuse();
    enter(board, 'play');
    board.events.push({ what: 'next', kept: keptBoard(board) });
  }
}

/** A finger that rests on a switch presses it on towards the middle, and there holds it. */
const PRESSED = 0.4;
const HALFWAY = 0.95;
/** Pulled so far against its way, a switch is back at rest, and stays so. A thumb that slips a little has not said that. */
export const BACK = -0.75;

function press({ switches }: Board, finger: Finger, dt: number) {
  'worklet';
  if (finger.on === undefined || finger.over || finger.way !== undefined) return;
  finger.held += dt;
  const weight = Math.min(HALFWAY, PRESSED + 0.9 * finger.held);
  switches[finger.on].given = finger.pulled < 0 ? weight * (1 - finger.pulled / BACK) : Math.max(weight, finger.pulled);
}

/** From so many switches on the rest of them glimmers for an idle hand. */
const FEW_LEFT = 8;
const GLIMMER = 0.34;
/** The sound of the machine follows it so often, in seconds. */
const TELLS = 0.15;

function runMachine(board: Board, on: boolean, dt: number) {
  'worklet';
  const { machine, idle, still, events } = board;
  const { flown } = machine;
  stepMachine(machine, litOf(board), on, idle, still, dt);
  if (!machineRests(machine)) board.busy = true;
  if (machine.scene === 'fan' && machine.flown > flown) events.push({ what: 'flies' });
  if (machine.power > 0 && Math.floor(board.for / TELLS) !== Math.floor((board.for - dt) / TELLS)) {
    events.push({ what: 'runs', scene: machine.scene, power: machine.power });
  }
}

/** A finger pokes at what stands in the window. */
export function knock(board: Board) {
  'worklet';
  knockAt(board.machine);
  board.events.push({ what: 'knock', scene: board.machine.scene });
}

export function stepBoard(board: Board, dt: number) {
  'worklet';
  stepPhase(board, dt);
  board.busy = board.phase !== 'play' || board.fuse.heat > 0 || board.fingers.length > 0;
  for (const finger of board.fingers) press(board, finger, dt);
  const power = board.phase === 'play' || board.phase === 'full';
  board.idle = board.fingers.length > 0 ? 0 : board.idle + dt;
  runMachine(board, power, dt);
  const few = board.phase === 'play' && litOf(board) >= SWITCHES - FEW_LEFT;
  const glimmer = few ? GLIMMER * shimmerAfter(board.idle, board.still) : 0;
  if (few && maybeShimmers(board.idle)) board.busy = true;
  let teeth = 0;
  for (const [index, one] of board.switches.entries()) {
    const before = one.at;
    if (settleSpring(one, dt, QUICK[one.kind])) board.busy = true;
    if (one.flying && Math.abs(one.at - one.end) < 0.04) strike(board, index);
    if (one.kind === 'knob') teeth += Math.abs(one.at - before) * TEETH;
    // Halfway it only glimmers. It never flashes, however quick the hand.
    const lit = power ? Math.max(glimmer, (one.at - 0.2) / 0.8, 0) : 0;
    const slow = lit > one.lamp ? 0.11 : power ? 0.26 : 0.5;
    one.lamp += (lit - one.lamp) * (1 - Math.exp(-dt / slow));
    if (Math.abs(lit - one.lamp) > 0.004) board.busy = true;
    else one.lamp = lit;
  }
  if (run(board.knobs, teeth, dt) > 0) board.events.push({ what: 'teeth', pace: board.knobs.pace });
  if (!board.changed) return;
  board.changed = false;
  if (power) board.events.push({ what: 'changed', kept: keptBoard(board) });
}

export function resting({ busy }: Board) {
  'worklet';
  return !busy;
}
