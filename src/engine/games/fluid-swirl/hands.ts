import { keptStrokes } from './sim';
import { HOLDER, SPOONS, type Syrup } from './syrup';

/** Whoever stirs has it for themselves; of what nobody's fingers began, only what they did is kept. */
function takeOver(syrup: Syrup) {
  'worklet';
  const { step, strokes } = syrup;
  syrup.strokes = strokes.map((line) => line.filter((_, n) => line[n - (n % 3)] <= step)).filter((line) => line.length > 3);
  syrup.ghosts = [];
  syrup.fingers = syrup.fingers.filter((one) => one.id >= 0);
  syrup.shows = false;
}

export function touchSyrup(syrup: Syrup, id: number, x: number, y: number) {
  'worklet';
  if (!syrup.hurries && (syrup.ghosts.length || syrup.shows)) takeOver(syrup);
  syrup.fingers = syrup.fingers.filter((one) => one.id !== HOLDER);
  syrup.fingers.push({ id, x, y, toX: x, toY: y, still: 0, wayX: 0, wayY: 0, line: [] });
}

export function moveSyrup(syrup: Syrup, id: number, x: number, y: number) {
  'worklet';
  const finger = syrup.fingers.find((one) => one.id === id);
  if (!finger) return;
  finger.toX = x;
  finger.toY = y;
}

export function leaveSyrup(syrup: Syrup, id: number) {
  'worklet';
  const finger = syrup.fingers.find((one) => one.id === id);
  if (!finger) return;
  syrup.fingers = syrup.fingers.filter((one) => one !== finger);
  // what has set out to run back gets there, also when the finger is tired
  if (syrup.back !== undefined && !syrup.fingers.length) syrup.fingers.push({ ...finger, id: HOLDER, still: 1, line: [] });
  if (finger.line.length < 6) return;
  syrup.strokes = [...syrup.strokes, finger.line];
  syrup.strokes = syrup.strokes.slice(-24);
  syrup.events.push({ what: 'kept', kept: { strokes: keptStrokes(syrup) } });
}

/** For those who do not stir themselves: a spoon, one of three ways. */
export function stirIt(syrup: Syrup, way: number) {
  'worklet';
  if (syrup.shows) takeOver(syrup);
  const { step } = syrup;
  if (syrup.ghosts.length || syrup.back !== undefined) return;
  syrup.fingers = [];
  const lines = SPOONS[way].map((line) => line.map((value, n) => (n % 3 ? value : value + step)));
  syrup.ghosts = lines.map((line, n) => ({ id: -1 - n, line }));
  syrup.strokes = [...syrup.strokes, ...lines].slice(-24);
}

/** And a finger that stays until all has run back. */
export function holdIt(syrup: Syrup) {
  'worklet';
  if (syrup.shows) takeOver(syrup);
  const { x, y } = syrup.middle;
  if (syrup.ghosts.length || syrup.fingers.length || !syrup.folds.length) return;
  syrup.fingers.push({ id: HOLDER, x, y, toX: x, toY: y, still: 1, wayX: 0, wayY: 0, line: [] });
}
