import { BAR, COLUMNS, columnAt } from './bar';
import { changed, type Finger, isThrough, type Soap, thingTop } from './world';

/** Two slits lie at least so many columns apart; nearer, the knife finds the old one. */
const APART = 5;
/** A longer piece between two slits still rolls up. */
const LONGEST = 14;
const SHALLOWEST = 6;
const PART_SECONDS = 0.3;

/** A hand that comes down on top of the bar may press the knife in; on its front it only aims. */
export function mayPress({ heights }: Soap, x: number, y: number) {
  'worklet';
  return x > 14 && x < BAR.long - 8 && y > heights[columnAt(x)] - 4;
}

/** Presses the knife straight down after the hand. Returns whether the hand does that. */
export function pressDown(soap: Soap, { x, y, from, above }: Finger) {
  'worklet';
  if (above === undefined) return false;
  const { heights, knife, slits } = soap;
  const down = above - y;
  if (!soap.slit) {
    if (down < 10 || down < 1.6 * Math.abs(x - from)) return false;
    const column = columnAt(from);
    soap.slit = slits.find((slit) => Math.abs(slit.column - column) < APART);
    if (!soap.slit) {
      soap.slit = { column, level: heights[column], apart: 0 };
      slits.push(soap.slit);
    }
    soap.aim = undefined;
    soap.events.push({ what: 'bite' });
  }
  const { slit } = soap;
  const surface = heights[slit.column];
  // It goes in where the hand reaches the soap, and down to what the soap hides.
  const floor = thingTop(slit.column * BAR.step);
  const level = Math.max(floor, Math.min(surface, y + 12));
  const before = slit.level;
  slit.level = Math.min(before, level);
  Object.assign(knife, { x: slit.column * BAR.step, y: level, lift: 0, way: 1 });
  if (Math.floor(before / 9) > Math.floor(slit.level / 9)) {
    soap.events.push({ what: 'crackle', thick: 7, speed: 260 });
    changed(soap, true);
  }
  if (before > floor && slit.level <= floor) soap.events.push({ what: floor > 0 ? 'inside' : 'through' });
  return true;
}

export function leaveSlit(soap: Soap) {
  'worklet';
  const { slit, heights } = soap;
  if (!slit) return;
  soap.slit = undefined;
  if (heights[slit.column] - slit.level < SHALLOWEST) soap.slits = soap.slits.filter((one) => one !== slit);
  changed(soap);
}

/** What is cut through parts a little. */
export function part(soap: Soap, dt: number) {
  'worklet';
  for (const slit of soap.slits) {
    if (slit.apart === 1 || !isThrough(slit)) continue;
    slit.apart = soap.still ? 1 : Math.min(1, slit.apart + dt / PART_SECONDS);
    soap.busy = true;
  }
}

/** For those who do not see the bar: it is cut across from end to end. */
export function cutAcross(soap: Soap) {
  'worklet';
  if (soap.phase !== 'cutting') return;
  soap.slits = [];
  for (let column = 11; column < COLUMNS; column += 11) soap.slits.push({ column, level: thingTop(column * BAR.step), apart: 0 });
  soap.events.push({ what: 'through' });
  changed(soap);
}

/** Whether soap at this level is cut through here. */
export function slitAt({ slits }: Soap, column: number, level: number) {
  'worklet';
  return slits.some((slit) => slit.column === column && slit.level <= level);
}

/** Short pieces with a slit at one end, at least, do not roll up. */
export function comesOffFlat(soap: Soap, column: number, way: -1 | 1, level: number) {
  'worklet';
  if (!soap.slits.length) return false;
  for (let i = 1; i <= LONGEST; i++) {
    const at = column + i * way;
    if (at < 0 || at > COLUMNS) return slitAt(soap, column, level);
    if (slitAt(soap, at, level)) return true;
  }
  return false;
}
