import { clamp, hash01 } from '@/kit/numbers/random';
import { BAR, COLUMNS, type Curl, columnAt, curlSize, dropCurl, soapLeft, throwTo } from './bar';
import { comesOffFlat, slitAt } from './slits';
import { type Cut, changed, type Finger, HONOUR, isLoose, PIECES, type Soap, THING, thingTop } from './world';

const MOST_CRUMBS = 90;
/** Light shines through a curl that is thinner than this. */
const FINE = 2.4;
const THIN = 0.9;
const THICK = 10;
/** Soap that was cut across comes off in dice. */
const DICE = 27;
/** What does not roll up breaks after so many columns. */
const BREAKS = 14;
/** The most that comes off in one go, over a step that was left behind. */
const MOST = 13;
/** How fast a knife finds its depth, in points a column. */
const SLOPE = 1.6;
/** A cut that begins so near to an end begins at the end. */
const REACH = 100;
export const PAST = 7;
/** What is left then falls away by itself. */
const ENOUGH = 0.05;

/** The highest soap within a few columns of a place: worn corners do not count. */
export function surfaceAt(heights: number[], x: number) {
  'worklet';
  const column = columnAt(x);
  let highest = 0;
  for (let i = Math.max(0, column - 5); i <= Math.min(COLUMNS, column + 5); i++) highest = Math.max(highest, heights[i]);
  return highest;
}

/** Where a knife stands for a hand at `x`: near an end, at that end. */
function startFor(x: number, way: -1 | 1 | 0) {
  'worklet';
  if (way >= 0 && x < REACH) return -PAST;
  if (way <= 0 && x > BAR.long - REACH) return BAR.long + PAST;
  return x;
}

/** The lower the hand, the thicker the cut. */
export function aimFor(soap: Soap, { x, y }: Finger) {
  'worklet';
  const low = clamp((surfaceAt(soap.heights, x) + 26 - y) / 165, 0, 1);
  return THIN + ((soap.slits.length > 1 ? DICE : THICK) - THIN) * low ** 1.15;
}

/** The thinnest of all lies in front. The one before it joins the others, if it is of the same soap. */
function honour(soap: Soap, curl: Curl) {
  'worklet';
  const { finest, bar, curls } = soap;
  if (finest?.bar === bar) dropCurl(curls, finest.curl, ++soap.cuts);
  soap.finest = { bar, curl };
  throwTo(curl, HONOUR, ++soap.cuts);
}

/** The curl lets go and falls into the dish. */
function letGo(soap: Soap) {
  'worklet';
  const { curl, knife, cut } = soap;
  soap.curl = undefined;
  if (!curl) return;
  const columns = Math.abs(curl.last - curl.first);
  if (columns < 3) return; // a crumb
  curl.x = curl.flat ? ((curl.first + curl.last) / 2) * BAR.step : clamp(knife.x + 0.5 * curl.way * curlSize(curl), 0, BAR.long);
  curl.y = knife.y + knife.lift;
  const whole = cut?.whole && columns >= COLUMNS - 4;
  if (whole) soap.events.push({ what: 'whole', thick: curl.thick });
  if (whole && curl.thick < Math.min(FINE, soap.finest?.curl.thick ?? FINE)) return honour(soap, curl);
  dropCurl(soap.curls, curl, ++soap.cuts);
}

export function beginCut(soap: Soap, x: number, way: -1 | 1, thick: number) {
  'worklet';
  const { heights, knife } = soap;
  const start = startFor(x, way);
  const atEnd = start < 0 || start > BAR.long;
  const surface = surfaceAt(heights, start);
  const level = surface - thick;
  soap.cut = { way, to: x, level: level < 2.5 ? 0 : level, thick, whole: atEnd, strain: 0, crackled: 0, loose: false };
  soap.aim = undefined;
  knife.x = start;
  knife.way = way;
  knife.y = atEnd ? soap.cut.level : heights[columnAt(start)];
  soap.events.push({ what: 'bite' });
}

/** Takes off one column. */
function shave(soap: Soap, cut: Cut, column: number) {
  'worklet';
  const { heights, knife } = soap;
  const here = heights[column];
  const wanted = Math.max(cut.level, here - Math.max(MOST, cut.thick + 3));
  knife.y = clamp(wanted, knife.y - SLOPE, knife.y + 4 * SLOPE);
  const depth = here - knife.y;
  if (depth < 0.1) return letGo(soap); // over a hollow
  heights[column] = knife.y;
  const piece = Math.min(PIECES - 1, Math.floor((column * PIECES) / COLUMNS));
  soap.stale[piece] = true;
  if (column % (COLUMNS / PIECES) === 0 && piece > 0) soap.stale[piece - 1] = true;
  const long = soap.curl?.flat && Math.abs(column - soap.curl.first) >= BREAKS;
  if (soap.curl && (long || slitAt(soap, column, knife.y))) letGo(soap);
  if (!soap.curl)
    soap.curl = {
      thick: depth,
      way: cut.way,
      first: column,
      last: column,
      level: knife.y,
      x: 0,
      y: 0,
      turn: 0,
      flat: depth > MOST || comesOffFlat(soap, column, cut.way, knife.y),
    };
  const { curl } = soap;
  curl.last = column;
  if (column % 16 === 0) changed(soap, true);
  curl.thick += (depth - curl.thick) / (1 + Math.abs(column - curl.first));
  curl.level += (knife.y - curl.level) * 0.2;
}

/** What soap is left falls away. */
export function setFree(soap: Soap) {
  'worklet';
  soap.phase = 'freeing';
  soap.since = 0;
  soap.slits = [];
  soap.finger = undefined;
}

function finishCut(soap: Soap) {
  'worklet';
  const { cut, finger } = soap;
  letGo(soap);
  const before = soap.loose;
  soap.loose = isLoose(soap);
  if (soap.loose && !before) soap.events.push({ what: 'loose' });
  soap.cut = undefined;
  if (finger && cut) {
    finger.spent = cut;
    finger.from = finger.far;
  }
  if (soap.phase === 'cutting' && soapLeft(soap.heights) <= ENOUGH) setFree(soap);
  changed(soap);
}

/** Dry soap crumbles where it is cut. */
function crumble(soap: Soap, thick: number) {
  'worklet';
  const { crumbs, knife, cuts } = soap;
  const chance = cuts * 13 + Math.round(knife.x);
  if (hash01(chance) > 0.35 + 0.07 * thick) return;
  if (crumbs.length >= MOST_CRUMBS) crumbs.shift();
  const restY = -6 - 70 * hash01(chance + 0.3) ** 1.5;
  const vx = 50 * (hash01(chance + 0.7) - 0.5) - 20 * knife.way;
  crumbs.push({ x: clamp(knife.x, 4, BAR.long - 4), y: knife.y + 2, vx, vy: 50 * hash01(chance + 0.9), restY });
}

/** Brings the knife on towards the hand. */
export function followHand(soap: Soap, cut: Cut, dt: number) {
  'worklet';
  const { knife, heights } = soap;
  const end = cut.way < 0 ? -PAST : BAR.long + PAST;
  const ahead = (cut.to - knife.x) * cut.way;
  // Thick soap holds it back.
  const fastest = (1500 - 65 * Math.min(THICK, cut.thick)) * dt;
  const step = Math.min(fastest, Math.max(0, ahead) * (1 - Math.exp(-dt / 0.035)) + 40 * dt, Math.max(0, ahead));
  const x = cut.way < 0 ? Math.max(end, knife.x - step) : Math.min(end, knife.x + step);
  const speed = step / dt;
  const from = knife.x;
  knife.x = x;
  const [low, high] = [Math.min(from, x) / BAR.step, Math.max(from, x) / BAR.step];
  if (cut.way < 0) for (let i = Math.min(COLUMNS, Math.ceil(high) - 1); i >= Math.max(0, low); i--) shave(soap, cut, i);
  else for (let i = Math.max(0, Math.floor(low) + 1); i <= Math.min(COLUMNS, high); i++) shave(soap, cut, i);

  // A very thin curl tears when it is hurried.
  const most = 130 + 270 * cut.thick;
  cut.strain = clamp(cut.strain + ((speed - most) / most) * 9 * dt, 0, 1);
  if (cut.strain >= 1 && soap.curl && Math.abs(soap.curl.last - soap.curl.first) > 8) {
    cut.strain = 0;
    cut.whole = false;
    soap.events.push({ what: 'torn' });
    letGo(soap);
  }
  cut.crackled += step;
  if (cut.crackled > 9 + cut.thick && soap.curl) {
    cut.crackled = 0;
    crumble(soap, cut.thick);
    soap.events.push({ what: 'crackle', thick: soap.curl.thick, speed });
  }
  const over = heights[columnAt(knife.x)] < THING.top && Math.abs(knife.x - BAR.long / 2 - 11) < THING.reach;
  const lift = over ? thingTop(knife.x) - knife.y : 0;
  if (lift > 4 && knife.lift <= 4) soap.events.push({ what: 'bump' });
  knife.lift += (Math.max(0, lift) - knife.lift) * (1 - Math.exp(-dt / 0.03));
  if (Math.abs(x - end) < 0.5 || (cut.loose && Math.abs(cut.to - x) < 1)) finishCut(soap);
}

/** The hand takes up another cut before the last has arrived. */
export function hurry(soap: Soap, cut: Cut) {
  'worklet';
  for (let i = 0; i < 60 && soap.cut === cut; i++) followHand(soap, cut, 0.03);
  if (soap.cut === cut) finishCut(soap);
}

export function aim(soap: Soap, finger: Finger) {
  'worklet';
  const { knife, heights } = soap;
  soap.aim = aimFor(soap, finger);
  const x = startFor(finger.x, 0);
  const atEnd = x !== finger.x;
  if (atEnd) knife.way = x < 0 ? 1 : -1;
  knife.x = x;
  knife.y = atEnd ? Math.max(0, surfaceAt(heights, x) - soap.aim) : heights[columnAt(x)];
  knife.lift = 0;
}
