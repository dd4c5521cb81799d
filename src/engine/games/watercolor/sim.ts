import type { SkImage, SkSurface } from '@shopify/react-native-skia';
import { newPool } from '@/kit/canvas/pool';
import { approach, type Swing, swing, towards } from '@/kit/numbers/motion';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { beadOf, dabOf, type Hand, moveHand, newHand, type Tool } from './hands';
import type { Places } from './places';
import { COLS, type Dab, INKS, PACE, ROWS } from './sheet';
import { copyOf, freeMoment, type Moment, runOn } from './water';

export type SheetEvent =
  | { what: 'touched'; tool: Tool; colour: number; damp: boolean }
  | { what: 'stroked'; tool: Tool; far: number }
  /** The sheet goes up to the line, hangs there, or was taken down. */
  | { what: 'lifted' | 'hangs' | 'down' }
  | { what: 'leant' | 'dried' | 'wet' /** Two fingers took hold of the sheet: the first had not meant to paint. */ | 'mistook' }
  | {
      what: 'back';
      /** Whether the sheet was still here: else it is as it was kept. */
      here: boolean;
    }
  | { what: 'keep'; image: SkImage; wet: boolean };

/** Two fingers that came together take hold of the sheet. */
type Hold = {
  ids: [number, number];
  /** x and y of both. */
  from: number[];
  to: number[];
  moved: boolean;
};

export type Easel = {
  /** Of the sheet, in points. */
  x: number;
  y: number;
  cell: number;
  /** And where it hangs on the line. */
  line: Pick<Places, 'x' | 'y' | 'cell'>;
  tool: Tool;
  colour: number;
  size: number;
  pressure?: number;
  /** How the phone leans, how two fingers lean the sheet, and what of both the water feels: across and down. */
  phone: [number, number];
  held: [number, number];
  lean: [number, number];
  hands: Hand[];
  hold?: Hold;
  /** A finger that came down beside the sheet: it paints as soon as it is on it. */
  waits?: number;
  /** Seconds until all is dry at the latest; those since the sheet was kept, and since it began. */
  wet: number;
  kept: number;
  time: number;
  /** Seconds that the water has not run for yet, and whether it ran at the last frame. */
  due: number;
  ran: boolean;
  /** Parts of a step that are left over, and steps in all. */
  rest: number;
  steps: number;
  moved: number;
  pool?: SkSurface | null;
  fibres?: SkImage;
  now?: Moment;
  /** The pencil drawing to paint on. */
  sketch?: SkImage;
  past: { moment: Moment; wet: number }[];
  /** Whether it shall hang on the line, how far it has got there, and how the line gives way to it. */
  hung: boolean;
  up: number;
  sag: Swing;
  /** Other sheets that hang there. */
  beside: SkImage[];
  still: boolean;
  /** Goes on with each change of what lies below the brush: only then it is drawn anew. */
  seen: number;
  events: SheetEvent[];
};

export const newEasel = (
  places: Pick<Easel, 'x' | 'y' | 'cell' | 'line'>,
  held: Pick<Easel, 'tool' | 'colour' | 'size'>,
  still = false,
): Easel => ({
  x: places.x,
  y: places.y,
  cell: places.cell,
  line: places.line,
  tool: held.tool,
  colour: held.colour,
  size: held.size,
  phone: [0, 0],
  held: [0, 0],
  lean: [0, 0],
  hands: [],
  wet: 0,
  kept: 0,
  time: 0,
  due: 0,
  ran: false,
  rest: 0,
  steps: 0,
  moved: 0,
  past: [],
  hung: false,
  up: 0,
  sag: { at: 0, speed: 0 },
  beside: [],
  still,
  seen: 0,
  events: [],
});

const STEPS_BACK = 20;
/** So much quicker it dries on the line. */
const AIR = 6;
/** Seconds until it hangs there. */
const LIFTS = 1.1;
/** Seconds that a full cell needs to dry, with some to spare. */
const DRIES = 78;
/** Two fingers belong together if they come within this time. */
const TOGETHER = 0.16;
const KEEP_EVERY = 3;
/** Seconds between two pictures of the water, a little less than two frames: only the brushes need more. */
const RUNS_EVERY = 0.026;
/** Cells of a stroke between two of its sounds. */
const HEARD_EVERY = 45;
/** Seconds after a touch. */
const RUSHES = 2.5;

function onSheet({ x, y, cell }: Easel, px: number, py: number) {
  'worklet';
  return [(px - x) / cell, (py - y) / cell] as const;
}

function show(easel: Easel, next: Moment | undefined) {
  'worklet';
  const { now, past } = easel;
  easel.now = next;
  easel.seen++;
  if (now && !past.some(({ moment }) => moment === now)) freeMoment(now);
}

/** Hangs the sheet on the line, between others. */
export function hangUp(easel: Easel, beside: SkImage[]) {
  'worklet';
  for (const image of easel.beside) image.dispose();
  easel.beside = beside;
  if (easel.hung) return;
  easel.hung = true;
  easel.hands = [];
  easel.events.push({ what: 'lifted' });
}

export function takeDown(easel: Easel) {
  'worklet';
  if (!easel.hung) return;
  easel.hung = false;
  easel.events.push({ what: 'down' });
}

function letGo(easel: Easel) {
  'worklet';
  show(easel, undefined);
  for (const { moment } of easel.past) freeMoment(moment);
  easel.past = [];
  easel.hands = [];
}

/** Puts a sheet on the easel, as it was kept. */
export function layOn(easel: Easel, sheet: SkImage, fibres: SkImage, wet: boolean) {
  'worklet';
  letGo(easel);
  easel.fibres = fibres;
  easel.now = { sheet, seen: sheet };
  easel.seen++;
  easel.hung = false;
  easel.wet = wet ? DRIES : 0;
  easel.kept = 0;
  if (easel.pool || easel.cell <= 0) return;
  // Nobody sees these first steps: the phone makes ready what the first stroke would else wait for.
  easel.pool = newPool(3 * COLS, ROWS);
  if (easel.pool) freeMoment(runOn(easel.pool, easel.now, fibres, [undefined, undefined], easel.lean, 0));
}

export function pullUp(easel: Easel, sketch: SkImage | undefined) {
  'worklet';
  easel.sketch?.dispose();
  easel.sketch = sketch;
}

/** Frees all that the easel has. */
export function clearAway(easel: Easel) {
  'worklet';
  letGo(easel);
  for (const used of [easel.pool, easel.fibres, easel.sketch, ...easel.beside]) used?.dispose();
  easel.beside = [];
  easel.pool = undefined;
  easel.fibres = undefined;
  easel.sketch = undefined;
}

function run(easel: Easel, dabs: (Dab | undefined)[]) {
  'worklet';
  const { now, fibres, lean, steps } = easel;
  easel.pool ??= newPool(3 * COLS, ROWS);
  if (!now || !fibres || !easel.pool) return;
  show(easel, runOn(easel.pool, now, fibres, dabs, lean, (7.31 * steps) % 97, easel.hung ? AIR : 1));
  easel.steps += dabs.length;
  const poured = Math.max(...dabs.map((dab) => dab?.water ?? 0));
  if (easel.wet === 0 && poured > 0) easel.events.push({ what: 'wet' });
  easel.wet = Math.max(easel.wet, DRIES * poured);
}

function takeBack(easel: Easel) {
  'worklet';
  const before = easel.past.pop();
  easel.hands = [];
  if (!before) return false;
  if (easel.now !== before.moment) show(easel, before.moment);
  easel.wet = before.wet;
  return true;
}

function keep(easel: Easel) {
  'worklet';
  easel.kept = 0;
  const { now, wet, pool } = easel;
  const image = now && copyOf(now.sheet, pool);
  if (image) easel.events.push({ what: 'keep', image, wet: wet > 0 });
}

/** Takes a touch back with all that ran from it. */
export function stepBack(easel: Easel) {
  'worklet';
  const here = takeBack(easel);
  easel.events.push({ what: 'back', here });
  if (here) keep(easel);
}

function beginTouch(easel: Easel, now: Moment) {
  'worklet';
  const { past, wet, tool, colour } = easel;
  past.push({ moment: now, wet });
  if (past.length > STEPS_BACK) freeMoment(past.splice(0, 1)[0].moment);
  easel.time = 0;
  easel.due = RUNS_EVERY; // a touch shows at once
  easel.moved = 0;
  easel.events.push({ what: 'touched', tool, colour, damp: wet > 0 });
}

/** A band of colour across the sheet, for whom it is easier to ask for one than to paint it. */
export function paintBand(easel: Easel, band: number) {
  'worklet';
  if (!easel.now) return;
  const y = 14 + ((band * 19) % (ROWS - 24));
  const [r, g, b] = INKS[easel.colour];
  easel.tool = 'colour';
  beginTouch(easel, easel.now);
  run(easel, [{ way: [14, y, COLS - 14, y + 2], radius: 10, water: 0.6, lifts: 0, salt: 0, ink: [0.8 * r, 0.8 * g, 0.8 * b] }]);
  keep(easel);
}

export function touchSheet(easel: Easel, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = onSheet(easel, px, py);
  const { now, hands, tool, colour, size } = easel;
  if (easel.hung) return takeDown(easel);
  if (!now || easel.hold || hands.length > 3) return;
  const beside = x < -3 || y < -3 || x > COLS + 3 || y > ROWS + 3;
  easel.waits = beside ? id : undefined;
  if (beside) return;
  const [other] = hands;
  if (hands.length === 1 && easel.time < TOGETHER && easel.moved < 2.5) {
    takeBack(easel);
    easel.events.push({ what: 'mistook' });
    easel.hold = { ids: [other.id, id], from: [other.x, other.y, x, y], to: [other.x, other.y, x, y], moved: false };
    return;
  }
  beginTouch(easel, now);
  hands.push(newHand(id, tool, colour, size, x, y));
}

function leanWith(easel: Easel, hold: Hold, id: number, x: number, y: number) {
  'worklet';
  const n = 2 * hold.ids.indexOf(id);
  const { from, to } = hold;
  to[n] = x;
  to[n + 1] = y;
  const [dx, dy] = [(to[0] + to[2] - from[0] - from[2]) / 2, (to[1] + to[3] - from[1] - from[3]) / 2];
  if (!hold.moved && Math.hypot(dx, dy) > 4) {
    hold.moved = true;
    easel.events.push({ what: 'leant' });
  }
  if (hold.moved) easel.held = [clamp(dx / 30, -1, 1), clamp(dy / 30, -1, 1)];
}

export function moveOnSheet(easel: Easel, id: number, px: number, py: number) {
  'worklet';
  const [x, y] = onSheet(easel, px, py);
  if (easel.hold?.ids.includes(id)) return leanWith(easel, easel.hold, id, x, y);
  if (id === easel.waits) return touchSheet(easel, id, px, py);
  const hand = easel.hands.find((one) => one.id === id);
  if (!hand) return;
  const { points } = hand.line;
  const far = Math.hypot(x - points[points.length - 3], y - points[points.length - 2]);
  const heard = Math.floor(easel.moved / HEARD_EVERY);
  easel.moved += far;
  if (Math.floor(easel.moved / HEARD_EVERY) > heard) easel.events.push({ what: 'stroked', tool: hand.tool, far });
  moveHand(hand, x, y, 1 / PACE, easel.pressure);
}

export function leaveSheet(easel: Easel, id: number) {
  'worklet';
  const { hold, hands } = easel;
  if (id === easel.waits) easel.waits = undefined;
  if (hold?.ids.includes(id)) {
    if (!hold.moved) stepBack(easel);
    easel.hold = undefined;
    easel.held = [0, 0];
    return;
  }
  const hand = hands.find((one) => one.id === id);
  if (!hand) return;
  const { points } = hand.line;
  const left = Math.hypot(points[points.length - 3] - hand.x, points[points.length - 2] - hand.y);
  if (hand.dabs === 0 || left > 0.4) run(easel, [dabOf(hand, 1 / PACE)]); // what the water has not heard of yet
  const bead = beadOf(hand);
  if (bead) run(easel, [bead]);
  easel.hands = hands.filter((one) => one !== hand);
  easel.kept = KEEP_EVERY - 0.15;
  if (easel.wet === 0) keep(easel); // salt and a dry brush leave nothing that runs on
}

function dry({ wet, hands, hold }: Easel) {
  'worklet';
  return wet === 0 && hands.length === 0 && !hold;
}

export function resting(easel: Easel) {
  'worklet';
  const { now, up, hung, sag } = easel;
  return !now || (dry(easel) && up === Number(hung) && sag.at === 0 && sag.speed === 0);
}

/** Where the sheet is seen. */
export function placeOfSheet({ x, y, cell, line, up, sag }: Easel) {
  'worklet';
  if (up === 0) return { x, y, cell };
  const share = smoothstep(0, 1, up);
  // On its way it comes nearer to the eye.
  const near = 1 + 0.06 * Math.sin(Math.PI * up);
  const size = near * lerp(cell, line.cell, share);
  const middle = lerp(x + (cell * COLS) / 2, line.x + (line.cell * COLS) / 2, share);
  return { x: middle - (size * COLS) / 2, y: lerp(y, line.y, share) + sag.at, cell: size };
}

function stepLine(easel: Easel, dt: number) {
  'worklet';
  const { up, hung, still, sag } = easel;
  const goal = Number(hung);
  if (up !== goal) {
    easel.up = still ? goal : towards(up, goal, dt / LIFTS);
    easel.seen++;
    if (easel.up === 1) {
      if (!still) sag.speed = 260; // its weight comes onto the line
      easel.events.push({ what: 'hangs' });
    }
  }
  if (sag.at !== 0 || sag.speed !== 0) {
    swing(sag, 0, dt, 13, 0.16);
    if (Math.abs(sag.at) < 0.2 && Math.abs(sag.speed) < 4) sag.at = sag.speed = 0;
    easel.seen++;
  }
}

function runFor(easel: Easel, dt: number) {
  'worklet';
  const { hands } = easel;
  // What was just touched runs quickest, if no hand or slow phone needs the time.
  const most = hands.length === 0 && dt < 0.04 ? 4 : 2;
  easel.rest = Math.min(most, easel.rest + dt * PACE * (easel.time < RUSHES ? 2 : 1));
  const steps = Math.max(hands.length, Math.floor(easel.rest));
  easel.rest = Math.max(0, easel.rest - steps);
  const dabs: (Dab | undefined)[] = [];
  for (let n = 0; n < steps; n++) dabs.push(n < hands.length ? dabOf(hands[n], dt) : undefined);
  if (steps > 0) run(easel, dabs);
  easel.wet = Math.max(0, easel.wet - dt * (easel.hung ? AIR : 1));
  easel.kept += dt;
  if (dry(easel)) {
    easel.events.push({ what: 'dried' });
    keep(easel);
  }
}

export function stepSheet(easel: Easel, dt: number) {
  'worklet';
  const { lean, phone, held } = easel;
  easel.time += dt;
  for (const axis of [0, 1]) lean[axis] = approach(lean[axis], clamp(phone[axis] + held[axis], -1, 1), dt, 0.12);
  stepLine(easel, dt);
  if (!easel.now || dry(easel)) return;
  easel.due += dt;
  easel.ran = !easel.ran && easel.due >= RUNS_EVERY;
  if (easel.ran) {
    runFor(easel, easel.due);
    easel.due = 0;
  } else if (easel.kept > KEEP_EVERY) keep(easel); // what has run by now is quickly read
}
