import { clamp } from '@/kit/numbers/random';
import { type Finger, hasTwins, isWide, openOf, PLAY, SPLIT, slide, slideHead, strapY, TAB, type Zips } from './sim';

/** So far off the middle, and so fast, a hand pulls the cloth between the teeth. */
const ASKEW = 78;
const HURRIED = 520;
const POPS = 34;

/** The slider that a finger means: the last one that was opened, or the next. */
function sliderAt(zips: Zips, x: number, y: number) {
  'worklet';
  const { layers, place, twist } = zips;
  const open = openOf(zips);
  let near = 46;
  let found: { on: number; upper: boolean } | undefined;
  for (const on of [open, open - 1]) {
    if (on < 0 || on >= layers.length) continue;
    // the next one is out of reach until this one is wide open
    if (on === open && open > 0 && !isWide(zips, open - 1)) continue;
    const { size } = place.zips[on];
    for (const upper of hasTwins(twist, on) ? [false, true] : [false]) {
      const middle = upper ? layers[on].head - 0.6 * size : layers[on].at + 0.6 * size;
      const far = Math.hypot(0.8 * (x - place.middle), Math.max(Math.abs(y - middle) - 0.8 * size, 0));
      if (far >= near) continue;
      near = far;
      found = { on, upper };
    }
  }
  return found;
}

/** A slider whose turn has not come shakes its head, and the one whose turn it is waves. */
function refuse(zips: Zips, x: number, y: number) {
  'worklet';
  const { layers, place, events } = zips;
  const open = openOf(zips);
  const last = Math.min(open, layers.length - 1);
  for (let on = last; on >= 0; on--) {
    const { size } = place.zips[on];
    if (on === open - 1 || Math.abs(x - place.middle) > 0.6 * size || Math.abs(y - layers[on].at - 0.6 * size) > 0.9 * size) continue;
    layers[on].tab.speed = 5;
    if (open > 0) layers[open - 1].tab.speed = -7;
    events.push({ what: 'refuses', on });
    return true;
  }
  return false;
}

/** Whoever holds one of two sliders begins anew when the other one is taken or left. */
function holdAnew({ fingers, layers }: Zips, on: number) {
  'worklet';
  for (const finger of fingers) {
    if (finger.what !== 'slider' || finger.on !== on) continue;
    finger.fromY = finger.y;
    finger.grip = finger.y - (finger.upper ? layers[on].head : layers[on].at);
  }
}

/** The piece of rust under a finger, if there is any. */
function rustAt({ rust, place: { zips } }: Zips, y: number) {
  'worklet';
  const [{ from, to }] = zips;
  const at = ((y - from) / (to - from)) * rust.length;
  for (const n of [Math.floor(at), Math.round(at) - (at % 1 < 0.5 ? 1 : 0)]) if (rust[n] > 0) return n;
  return -1;
}

export function downZips(zips: Zips, id: number, x: number, y: number) {
  'worklet';
  const { fingers, layers, place, strap, tug, events, split } = zips;
  if (zips.sleeps || zips.wakes) return;
  const open = openOf(zips);
  const finger: Finger = { id, x, y, fromX: x, fromY: y, what: 'cloth', on: 0, upper: false, grip: 0, pace: 0, was: y };
  fingers.push(finger);
  const slider = sliderAt(zips, x, y);
  if (
    strap &&
    open >= 1 &&
    Math.abs(y - strapY(zips)) < 30 &&
    Math.abs(x - place.middle) < 80 &&
    (strap.open ? x > place.middle + 20 && open < 2 : true)
  ) {
    finger.what = 'strap';
    if (!strap.open) return;
    strap.open = false;
    events.push({ what: 'snaps' });
    return;
  }
  if (!split.joined && Math.abs(y - place.hem) < 70 && Math.abs(Math.abs(x - place.middle) - SPLIT) < 46) {
    finger.what = 'half';
    return;
  }
  if (rustAt(zips, y) >= 0 && y > layers[0].at + (TAB - 0.1) * place.zips[0].size && Math.abs(x - place.middle) < 44) {
    finger.what = 'rub';
    return;
  }
  if (slider) {
    const { on, upper } = slider;
    finger.what = 'slider';
    finger.on = on;
    finger.upper = upper;
    layers[on].speed = 0;
    holdAnew(zips, on);
    events.push({ what: 'grips', on });
    return;
  }
  if (open === layers.length && Math.abs(x - place.middle) < 60 && Math.abs(y - place.bed.y) < 90 * place.bed.scale) {
    finger.what = 'sleeper';
    zips.blink = 0.5;
    events.push({ what: 'stirs', on: open });
    return;
  }
  // the cloth under the finger is that of the outermost zip whose edge lies further in
  let on = 0;
  while (on < open && Math.abs(x - place.middle) < layers[on].gaps[6].at) on++;
  finger.on = Math.min(on, layers.length - 1);
  tug.on = finger.on;
  tug.y = y;
  tug.side = x < place.middle ? -1 : 1;
  tug.at = 1.5 * tug.side;
  if (!refuse(zips, x, y)) events.push({ what: 'strains', on: finger.on });
}

/** Rubbed for so many points, a piece is bright again. */
const RUBS = 130;

function rubRust(zips: Zips, finger: Finger, y: number) {
  'worklet';
  const { rust, layers, events } = zips;
  const way = Math.abs(y - finger.y);
  const n = rustAt(zips, y);
  if (n < 0) return;
  for (const near of [n - 1, n, n + 1]) if (rust[near] > 0) rust[near] = Math.max(0, rust[near] - (way / RUBS) * (near === n ? 1 : 0.4));
  layers[0].version++;
  events.push({ what: 'rubs', left: rust[n] });
}

/** The pin follows the hand to its box, and is in it. */
function leadPin({ split, place, layers, events }: Zips, finger: Finger, x: number) {
  'worklet';
  if (split.joined) return;
  const led = (finger.fromX < place.middle ? 1 : -1) * (x - finger.fromX);
  split.at = clamp(1 - led / (2 * SPLIT), 0, 1.15);
  split.speed = 0;
  layers[0].version++;
  if (split.at > 0.12) return;
  split.joined = true;
  events.push({ what: 'joins' });
}

function pullStrap(zips: Zips, finger: Finger, x: number) {
  'worklet';
  const { strap, events } = zips;
  if (!strap || strap.open) return;
  const pulled = x - finger.fromX;
  strap.strain = clamp(pulled / POPS, -0.3, 1);
  if (pulled < POPS) return;
  strap.open = true;
  strap.strain = 0;
  strap.speed = 6;
  events.push({ what: 'unsnaps' });
}

/** Without a hand on the other one, two sliders part but slowly: the cloth comes along. */
const ALONE = 0.3;
/** After so many points it is said why. */
const TELLS = 50;

function pullSlider(zips: Zips, finger: Finger, x: number, y: number) {
  'worklet';
  const { layers, place, twist, fingers } = zips;
  const { on, upper } = finger;
  const layer = layers[on];
  const now = upper ? layer.head : layer.at;
  let wants = y - finger.grip;
  if (hasTwins(twist, on) && !fingers.some((other) => other.what === 'slider' && other.on === on && other.upper !== upper)) {
    wants = finger.fromY - finger.grip + ALONE * (y - finger.fromY);
    if (Math.abs(y - finger.fromY) > TELLS && Math.abs(finger.y - finger.fromY) <= TELLS) zips.events.push({ what: 'stops', on });
  }
  const way = wants > now + PLAY ? wants - PLAY : wants < now - PLAY ? wants + PLAY : now;
  if (upper) return slideHead(zips, on, way);
  if (!zips.caught && Math.abs(x - place.middle) > ASKEW && Math.abs(finger.pace) > HURRIED && Math.abs(way - layer.at) > 2) {
    zips.caught = { on, at: layer.at, side: Math.sign(way - layer.at), strain: 0 };
    zips.events.push({ what: 'caught', on });
  }
  slide(zips, on, way);
}

export function moveZips(zips: Zips, id: number, x: number, y: number) {
  'worklet';
  const { fingers, layers, place, tug } = zips;
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  const { on } = finger;
  if (finger.what === 'strap') pullStrap(zips, finger, x);
  if (finger.what === 'half') leadPin(zips, finger, x);
  if (finger.what === 'rub') rubRust(zips, finger, y);
  if (finger.what === 'cloth') {
    const pulled = x - finger.fromX;
    // shut teeth hold; open cloth lets itself be drawn aside
    const gives = layers[on].at > place.zips[on].from + 40 ? 46 : 13;
    tug.at = gives * Math.tanh(pulled / 70) || 0.01;
    tug.y = y;
  }
  if (finger.what === 'slider') pullSlider(zips, finger, x, y);
  finger.x = x;
  finger.y = y;
}

/** Of a zip's way: so near to its end a slider that is on its way down needs no hand any more, nor a finger at the rim of the phone. */
const NEARLY = 0.24;

function runHome({ layers, place, twist, caught }: Zips, { on, y, fromY, upper }: Finger) {
  'worklet';
  const { from, to } = place.zips[on];
  const left = to - layers[on].at;
  if (caught || upper || hasTwins(twist, on) || y <= fromY || left <= 0 || left > NEARLY * (to - from)) return;
  // its teeth brake it: see `stepLayer`
  layers[on].speed = Math.max(layers[on].speed, 120 + left / 0.14);
}

export function upZips(zips: Zips, id: number) {
  'worklet';
  const { fingers, layers } = zips;
  const finger = fingers.find((one) => one.id === id);
  if (!finger) return;
  fingers.splice(fingers.indexOf(finger), 1);
  if (finger.what === 'slider') holdAnew(zips, finger.on);
  // a slow hand sets the slider down, a quick one lets it run
  if (finger.what === 'slider' && (zips.caught || Math.abs(finger.pace) < 240)) layers[finger.on].speed = 0;
  if (finger.what === 'slider') runHome(zips, finger);
}
