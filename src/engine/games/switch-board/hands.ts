import { pushSpring } from '../../shared/ratchet/spring';
import { CELL, type Kind, WINDOW } from './sheet';
import { BACK, type Board, clack, type Finger, flip, knock, resting, type Switch, yields } from './sim';

/** So far a finger pulls a switch until it jumps over, in units. A knob is turned, by so many radians. */
const PULL: Record<Kind, number> = { lever: 19, rocker: 19, slide: 17, button: 0, knob: 0.62, knife: 52 };
/** Half of a cell, as a share of it: so near a finger has to come that runs over the wall, nearer still to switch one back. */
const MEETS = 0.42;
const MEETS_AGAIN = 0.2;
/** From here on it has left a switch. */
const LEAVES = 0.56;

const within = ({ place }: Board, { kind, x, y }: Switch, toX: number, toY: number, share: number) => {
  'worklet';
  const more = kind === 'knife' ? 1 : 0; // it reaches one cell further to each side
  return Math.abs(toX - x) < (share + more) * place.across && Math.abs(toY - y) < (share + more) * place.down;
};

/** Over the big switch there is a window. */
function inWindow({ switches, place: { unit } }: Board, x: number, y: number) {
  'worklet';
  const big = switches.find(({ kind }) => kind === 'knife');
  return big !== undefined && Math.abs(x - big.x) < 1.5 * CELL * unit && Math.abs(y - big.y - WINDOW.y * unit) < (WINDOW.height / 2) * unit;
}

function find(board: Board, x: number, y: number, share: number) {
  'worklet';
  if (inWindow(board, x, y)) return -1;
  return board.switches.findIndex((one) => within(board, one, x, y, share));
}

export function touchBoard(board: Board, id: number, x: number, y: number) {
  'worklet';
  const finger: Finger = { id, x, y, pulled: 0, held: 0, over: false, met: [] };
  board.fingers.push(finger);
  if (inWindow(board, x, y)) knock(board);
  const on = find(board, x, y, 0.5);
  // Without power a switch still gives under a finger, and springs back.
  if (on < 0 || board.phase === 'sliding' || board.fingers.some((other) => other.on === on)) return;
  finger.on = on;
  const one = board.switches[on];
  one.given = 0.4;
  one.at += (one.end ? -1 : 1) * 0.12; // seen in the very next frame
  board.events.push({ what: 'give', kind: one.kind });
}

/** How far a finger has moved towards the other end of a switch, as a share of the way to its middle. */
function along({ kind, x, y, end }: Switch, { x: fromX, y: fromY }: Finger, toX: number, toY: number, unit: number) {
  'worklet';
  if (kind === 'button') return 0;
  const towards = end ? -1 : 1;
  if (kind === 'slide') return (towards * (toX - fromX)) / unit / PULL.slide;
  if (kind !== 'knob') return (towards * (fromY - toY)) / unit / PULL[kind];
  const [ax, ay, bx, by] = [fromX - x, fromY - y, toX - x, toY - y];
  // Near its axis a finger cannot say how far it turns.
  const reach = Math.max(ax * ax + ay * ay, (0.17 * CELL * unit) ** 2);
  return (towards * (ax * by - ay * bx)) / reach / PULL.knob;
}

/** Runs over the wall and switches all that it meets to one side. On its way back it switches them back. */
function sweep(board: Board, finger: Finger) {
  'worklet';
  const index = find(board, finger.x, finger.y, MEETS);
  if (index < 0 || index === finger.on) return;
  const one = board.switches[index];
  const again = finger.met.includes(index);
  if (again && !within(board, one, finger.x, finger.y, MEETS_AGAIN)) return;
  finger.on = index;
  finger.way ??= one.end ? 0 : 1;
  if (again && one.end === finger.way) {
    finger.way = one.end ? 0 : 1;
    finger.met = [];
  }
  if (one.end === finger.way) return;
  flip(board, index);
  finger.met.push(index);
}

function drag(board: Board, finger: Finger, toX: number, toY: number) {
  'worklet';
  const { on, way } = finger;
  if (on === undefined || way !== undefined) {
    finger.x = toX;
    finger.y = toY;
    return sweep(board, finger);
  }
  const one = board.switches[on];
  if (!within(board, one, toX, toY, LEAVES)) {
    if (!finger.over) flip(board, on);
    one.given = 0;
    finger.way = one.end;
    finger.met = [on];
    finger.x = toX;
    finger.y = toY;
    return;
  }
  finger.pulled += along(one, finger, toX, toY, board.place.unit);
  finger.x = toX;
  finger.y = toY;
  if (finger.pulled < BACK) finger.pulled = BACK; // it comes back as soon as the hand turns round
  if (!yields(board, one) || !pushSpring(one, finger.pulled)) return;
  clack(board, on);
  finger.over = true;
  finger.pulled = 0;
}

/** A quick finger is asked at each few points of its way, so that it leaves no switch out. */
export function moveBoard(board: Board, id: number, x: number, y: number) {
  'worklet';
  const finger = board.fingers.find((one) => one.id === id);
  if (!finger) return;
  const { x: fromX, y: fromY } = finger;
  const steps = Math.max(1, Math.ceil(Math.hypot(x - fromX, y - fromY) / (7 * board.place.unit)));
  for (let step = 1; step <= steps; step++) drag(board, finger, fromX + ((x - fromX) * step) / steps, fromY + ((y - fromY) * step) / steps);
}

/** Let go, a switch jumps over, unless the finger has taken it back. */
export function leaveBoard(board: Board, id: number) {
  'worklet';
  const finger = board.fingers.find((one) => one.id === id);
  if (!finger) return;
  board.fingers = board.fingers.filter((one) => one !== finger);
  const { on, over, way, pulled } = finger;
  if (on === undefined || way !== undefined) return;
  board.switches[on].given = 0;
  if (!over && pulled > BACK) flip(board, on);
}

export const HANDS = { down: touchBoard, move: moveBoard, up: leaveBoard, resting };
