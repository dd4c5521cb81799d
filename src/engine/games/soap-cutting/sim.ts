import { lerp } from '@/kit/numbers/random';
import { maybeShimmers } from '../../shared/rest/shimmer';
import { BACK, BAR, COLUMNS, columnAt, curlSize, fallOn, newHeights } from './bar';
import { aim, aimFor, beginCut, followHand, hurry, PAST, setFree, surfaceAt } from './knife';
import { leaveSlit, mayPress, part, pressDown } from './slits';
import { ARRIVE_SECONDS, BUBBLE_SECONDS, changed, type Finger, FREE_SECONDS, SHELVE_SECONDS, type Soap, THING, TUGS, WAIT } from './world';

function shelve(soap: Soap) {
  'worklet';
  soap.phase = 'shelving';
  soap.since = 0;
  changed(soap);
}

export function touchSoap(soap: Soap, id: number, windowX: number, windowY: number) {
  'worklet';
  const { place, phase } = soap;
  if (phase === 'free' && soap.since > 0.3) return shelve(soap);
  if (soap.finger) return; // another finger only rests there
  if (soap.cut) hurry(soap, soap.cut);
  if (soap.phase !== 'cutting') return;
  const x = (windowX - place.x) / place.scale;
  const y = (place.y - windowY) / place.scale;
  soap.finger = { id, x, y, from: x, speed: 0, far: x, above: mayPress(soap, x, y) ? y : undefined };
  aim(soap, soap.finger);
}

export function moveSoap(soap: Soap, id: number, windowX: number, windowY: number) {
  'worklet';
  const { finger, place } = soap;
  if (finger?.id !== id) return;
  const x = (windowX - place.x) / place.scale;
  finger.speed = lerp(finger.speed, x - finger.x, 0.5);
  finger.x = x;
  finger.y = (place.y - windowY) / place.scale;
  if (soap.cut) {
    const { cut } = soap;
    if ((x - finger.far) * cut.way > 0) finger.far = x;
    cut.to = finger.far;
    if ((finger.far - x) * cut.way < 34) return;
    hurry(soap, cut); // back again: the curl breaks off
  }
  if (soap.phase !== 'cutting') return;
  if (pressDown(soap, finger)) return;
  const { spent } = finger;
  const off = x - finger.from;
  if (spent && off * spent.way > 0) finger.from = x;
  else if (Math.abs(off) > (spent ? 14 : 6)) {
    beginCut(soap, finger.from, off < 0 ? -1 : 1, spent?.thick ?? aimFor(soap, finger));
    finger.above = undefined;
    finger.far = x;
    if (soap.cut) soap.cut.to = x;
  } else if (!spent) aim(soap, finger);
}

/** A tap on what is inside pulls it out, once it is loose. */
function tug(soap: Soap, { x, y }: Finger) {
  'worklet';
  const { heights, loose } = soap;
  const middle = BAR.long / 2 + 0.45 * BACK.x;
  const bare = heights[columnAt(middle)] < THING.top - 24;
  if (!bare || Math.abs(x - middle) > THING.reach + 8 || y < heights[columnAt(middle)] - 14 || y > THING.top + 40) return;
  soap.tugged = 0;
  soap.events.push({ what: loose ? 'pulled' : 'bump' });
  if (loose) setFree(soap);
}

export function leaveSoap(soap: Soap, id: number) {
  'worklet';
  const { finger, cut } = soap;
  if (finger?.id !== id) return;
  soap.finger = undefined;
  soap.aim = undefined;
  if (!cut && !soap.slit && !finger.spent) tug(soap, finger);
  leaveSlit(soap);
  if (!cut) return;
  // A flick carries the knife on; so near to the end it goes all the way.
  cut.loose = true;
  const end = cut.way < 0 ? -PAST : BAR.long + PAST;
  const to = cut.to + cut.way * Math.min(BAR.long, 14 * Math.max(0, finger.speed * cut.way));
  cut.to = (end - to) * cut.way < 36 ? end : to;
}

/** The knife waits above the end where the next cut may begin. */
function waitAbove(soap: Soap, dt: number) {
  'worklet';
  const { knife, heights } = soap;
  const x = knife.way < 0 ? BAR.long - WAIT.inside : WAIT.inside;
  const y = surfaceAt(heights, x);
  const part = 1 - Math.exp(-dt / 0.1);
  const far = Math.abs(x - knife.x) + Math.abs(y - knife.y) + Math.abs(WAIT.lift - knife.lift);
  if (far < 0.4) return;
  knife.x += (x - knife.x) * part;
  knife.y += (y - knife.y) * part;
  knife.lift += (WAIT.lift - knife.lift) * part;
  soap.busy = true;
}

function passTime(soap: Soap, dt: number) {
  'worklet';
  const { phase, heights } = soap;
  soap.since += dt;
  if (phase === 'arriving') {
    soap.busy = true;
    if (soap.since < ARRIVE_SECONDS) return;
    soap.phase = 'cutting';
    soap.events.push({ what: 'stands' });
  }
  if (phase === 'freeing') {
    soap.busy = true;
    for (let i = 0; i <= COLUMNS; i++) heights[i] *= Math.exp(-dt / 0.12);
    soap.stale.fill(true);
    if (soap.since < FREE_SECONDS) return;
    heights.fill(0);
    soap.phase = 'free';
    soap.since = 0;
    soap.bubbling = soap.still ? BUBBLE_SECONDS : 0;
    soap.events.push({ what: 'free' });
    changed(soap);
  }
  if (phase === 'free' && soap.since < 1) soap.busy = true;
  if (phase === 'shelving') {
    soap.busy = true;
    if (soap.since < SHELVE_SECONDS) return;
    soap.bar++;
    soap.heights = newHeights();
    soap.stale.fill(true);
    soap.curls = [];
    soap.loose = false;
    soap.slits = [];
    soap.crumbs = [];
    soap.cuts = 0;
    soap.phase = 'arriving';
    soap.since = 0;
    soap.knife = { x: BAR.long - WAIT.inside, y: BAR.high, lift: WAIT.lift, way: -1 };
    soap.events.push({ what: 'shelved' });
    changed(soap);
  }
}

export function stepSoap(soap: Soap, dt: number) {
  'worklet';
  soap.busy = soap.cut !== undefined || soap.finger !== undefined;
  soap.idle = soap.busy ? 0 : soap.idle + dt;
  if (soap.tugged < TUGS) soap.tugged += dt;
  if (soap.tugged < TUGS || (soap.phase === 'cutting' && soap.loose && maybeShimmers(soap.idle))) soap.busy = true;
  passTime(soap, dt);
  part(soap, dt);
  if (soap.bubbling < BUBBLE_SECONDS) {
    soap.bubbling += dt;
    soap.busy = true;
  }
  for (const crumb of soap.crumbs) {
    if (crumb.y <= crumb.restY) continue;
    soap.busy = true;
    crumb.vy -= 1500 * dt;
    crumb.x += crumb.vx * dt;
    crumb.y = Math.max(crumb.restY, crumb.y + crumb.vy * dt);
  }
  for (const curl of soap.finest ? [...soap.curls, soap.finest.curl] : [...soap.curls]) {
    if (!curl.fall) continue;
    soap.busy = true;
    const { over } = curl.fall;
    const now = fallOn(curl, dt);
    if (now === 'strikes') soap.events.push({ what: 'land', size: curlSize(curl) });
    if (now !== 'falls' && over) soap.curls = soap.curls.filter((one) => one !== over);
  }
  if (soap.cut) followHand(soap, soap.cut, dt);
  else if (!soap.finger) waitAbove(soap, dt);
}

export function resting({ busy }: Soap) {
  'worklet';
  return !busy;
}

/** For those who do not see the bar: a whole curl, or the next step after the last one. */
export function cutNext(soap: Soap, thick: number) {
  'worklet';
  if (soap.phase === 'free') return shelve(soap);
  if (soap.phase !== 'cutting') return;
  if (soap.cut) hurry(soap, soap.cut);
  soap.finger = undefined;
  if (soap.phase !== 'cutting') return;
  beginCut(soap, BAR.long, -1, thick);
  if (soap.cut) Object.assign(soap.cut, { to: -PAST, loose: true });
}
