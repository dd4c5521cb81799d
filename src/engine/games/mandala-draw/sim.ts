import { clamp } from '@/kit/numbers/random';
import { growLine, lengthOf, startLine } from '../../shared/strokes/line';
import { TAP } from './bodies';
import {
  type Disc,
  EDGE,
  GLOW_SECONDS,
  type Hand,
  make,
  onDisc,
  PEN,
  pitchAt,
  REACH,
  SWELL_SECONDS,
  TRIES,
  TURN,
  turned,
  WAVE_SECONDS,
} from './disc';
import { rollHome, spin, turnDisc } from './turning';

/** Seconds between two times that a line is told of while it is drawn. */
const TOLD_EVERY = 0.4;
/** A line shorter than this still changes at its beginning. */
const YOUNG = 0.3;

/** Seconds that a finger rests on a bead until it comes along. On a disc that plays, it does so at once. */
const TAKES = 0.2;

/** Seconds after which a resting finger asks for the ring below it. */
const ASKS = 0.42;

/** Points from the edge of the disc within which a finger that goes along it pushes, and its way until that is clear. */
const RIM = 24;
const CLEAR = 6;

/** The bead under a finger, with the copy that it touches. */
function beadAt({ beads, radius }: Disc, x: number, y: number) {
  'worklet';
  for (let i = beads.length - 1; i >= 0; i--) {
    const bead = beads[i];
    const step = TURN / bead.copies;
    const copy = Math.round((Math.atan2(y, x) - Math.atan2(bead.y, bead.x)) / step);
    const at = turned(bead.x, bead.y, copy * step);
    if (Math.hypot(at.x - x, at.y - y) < bead.size + 4 / radius) return { bead, angle: copy * step };
  }
}

/** The hand lets go of what it was doing. */
function endHand(disc: Disc) {
  'worklet';
  const { hand } = disc;
  if (hand?.does === 'draw') for (const part of hand.parts) part.dispose();
  disc.hand = undefined;
}

function takeRim(disc: Disc, id: number, x: number, y: number) {
  'worklet';
  disc.hand = { id, x, y, does: 'turn', angle: Math.atan2(y - disc.y, x - disc.x), moved: 0 };
}

/** A finger that came down near the rim pushes the disc if it goes along the rim at once, and else draws. */
function heedRim(disc: Disc, hand: Hand & { does: 'draw' }, px: number, py: number) {
  'worklet';
  const { rim } = hand;
  if (!rim || Math.hypot(px - rim.x, py - rim.y) < CLEAR) return;
  hand.rim = undefined;
  const [dx, dy, rx, ry] = [px - rim.x, py - rim.y, rim.x - disc.x, rim.y - disc.y];
  if (hand.held > 0.3 || Math.abs(dx * ry - dy * rx) < 1.5 * Math.abs(dx * rx + dy * ry)) return;
  endHand(disc);
  takeRim(disc, hand.id, rim.x, rim.y);
}

function beginLine(disc: Disc, id: number, px: number, py: number) {
  'worklet';
  const { x, y } = onDisc(disc, px, py);
  const far = Math.hypot(x, y);
  const rim = far > 1 - RIM / disc.radius ? { x: px, y: py } : undefined;
  const line = startLine(x, y, PEN);
  disc.hand = { id, x: px, y: py, does: 'draw', line, trail: [], rim, held: 0, pitch: pitchAt(far), told: 0, parts: [], done: 0 };
}

export function touchDisc(disc: Disc, id: number, px: number, py: number) {
  'worklet';
  disc.fingers.push(id);
  const { hand } = disc;
  if (disc.fingers.length > 1) {
    // A second finger right after the first means a step back; later, or with a third, it is only a hand that rests.
    const young = hand?.does === 'draw' ? hand.held < 0.25 && lengthOf(hand.line.points) < 0.2 : hand?.does === 'carry' && hand.taken < 1;
    disc.two = disc.fingers.length === 2 && young;
    if (young) endHand(disc);
    return;
  }
  const { x, y } = onDisc(disc, px, py);
  if (Math.hypot(x, y) > EDGE) return takeRim(disc, id, px, py);
  const on = beadAt(disc, x, y);
  if (on) {
    const from = turned(x, y, -on.angle);
    disc.hand = {
      id,
      x: px,
      y: py,
      does: 'carry',
      bead: on.bead.id,
      copy: on.angle,
      from: { x: from.x - on.bead.x, y: from.y - on.bead.y },
      taken: disc.speed === 0 ? 0 : 1,
      moved: false,
    };
    disc.events.push({ what: 'touched', pitch: pitchAt(Math.hypot(on.bead.x, on.bead.y)) });
    return;
  }
  beginLine(disc, id, px, py);
}

export function moveDisc(disc: Disc, id: number, px: number, py: number) {
  'worklet';
  if (disc.hand?.id !== id) return;
  if (disc.hand.does === 'carry' && disc.hand.taken < 1) {
    if (Math.hypot(px - disc.hand.x, py - disc.hand.y) < CLEAR) return;
    disc.events.push({ what: 'slipped' });
    beginLine(disc, id, disc.hand.x, disc.hand.y);
  }
  if (disc.hand.does === 'draw') heedRim(disc, disc.hand, px, py);
  const { hand } = disc;
  const [fromX, fromY] = [hand.x, hand.y];
  hand.x = px;
  hand.y = py;
  if (hand.does === 'draw') hand.trail.push(px, py);
  if (hand.does === 'carry') {
    const bead = disc.beads.find((one) => one.id === hand.bead);
    const at = onDisc(disc, px, py);
    const { x, y } = turned(at.x, at.y, -hand.copy);
    hand.moved ||= Math.hypot(x - hand.from.x - (bead?.x ?? x), y - hand.from.y - (bead?.y ?? y)) > 0.02;
    if (!bead || !hand.moved) return;
    const far = Math.max(1, Math.hypot(x - hand.from.x, y - hand.from.y) / (EDGE - bead.size));
    bead.x = (x - hand.from.x) / far;
    bead.y = (y - hand.from.y) / far;
  }
  if (hand.does !== 'turn' || Math.hypot(px - fromX, py - fromY) === 0) return;
  const angle = Math.atan2(py - disc.y, px - disc.x);
  const step = ((((angle - hand.angle + Math.PI) % TURN) + TURN) % TURN) - Math.PI;
  hand.angle = angle;
  hand.moved += step;
}

/** Draws on to where the finger has been since the last frame. On a disc that turns, a finger that rests draws a ring. */
function follow(disc: Disc, hand: Hand & { does: 'draw' }, dt: number) {
  'worklet';
  const { line, trail } = hand;
  if (!trail.length && disc.speed !== 0) trail.push(hand.x, hand.y);
  for (let i = 0; i < trail.length; i += 2) {
    const { x, y } = onDisc(disc, trail[i], trail[i + 1]);
    const far = Math.max(1, Math.hypot(x, y) / REACH);
    growLine(line, x / far, y / far, (2 * dt) / trail.length, PEN, disc.pressure);
  }
  hand.trail = [];
}

function finish(disc: Disc, hand: Hand) {
  'worklet';
  if (hand.does === 'turn') {
    if (Math.abs(disc.speed) > 0.4) spin(disc, disc.speed);
    else if (disc.left === 0) rollHome(disc);
    return;
  }
  if (hand.does === 'carry') {
    const bead = disc.beads.find((one) => one.id === hand.bead);
    if (bead) disc.events.push(hand.moved ? { what: 'carried', id: bead.id, x: bead.x, y: bead.y } : { what: 'tapped', id: bead.id });
    return;
  }
  follow(disc, hand, 0.016);
  make(disc, hand.line.points);
}

/** The finger has got what it meant, and leaves nothing. */
export function dropTouch(disc: Disc) {
  'worklet';
  if (disc.hand?.does === 'draw') endHand(disc);
}

/** Takes back the line that is being drawn, or else the last step. */
export function stepBack(disc: Disc) {
  'worklet';
  const drawing = disc.hand?.does === 'draw';
  if (drawing) endHand(disc);
  disc.events.push({ what: drawing ? 'dropped' : 'back' });
}

export function leaveDisc(disc: Disc, id: number) {
  'worklet';
  disc.fingers = disc.fingers.filter((one) => one !== id);
  const { hand } = disc;
  if (hand?.id === id) {
    endHand(disc);
    finish(disc, hand);
  }
  if (disc.fingers.length || !disc.two) return;
  disc.two = false;
  disc.events.push({ what: 'back' });
}

/** What a hand pressed into a bead before it moved on goes into the line, which has no knob at its beginning. */
function thinOut(points: number[]) {
  'worklet';
  const most = Math.min(PEN.slow, points[points.length - 1]);
  for (let i = 2; i < points.length; i += 3) points[i] = Math.min(points[i], most);
}

function draw(disc: Disc, hand: Hand & { does: 'draw' }, dt: number) {
  'worklet';
  const { points } = hand.line;
  follow(disc, hand, dt);
  if (hand.held < ASKS && hand.held + dt >= ASKS && disc.speed === 0 && lengthOf(points) < TAP)
    disc.events.push({ what: 'rests', x: points[0], y: points[1] });
  hand.held += dt;
  const length = points.length > 30 ? 1 : lengthOf(points);
  if (length < TAP && hand.held > 0.15)
    points[2] = points[points.length - 1] = Math.min(0.075, points[2] + 0.05 * dt); // a bead that is held grows
  else if (length < YOUNG) thinOut(points);
  const pitch = pitchAt(Math.hypot(points[points.length - 3], points[points.length - 2]));
  if (pitch !== hand.pitch) disc.events.push({ what: 'run', pitch });
  hand.pitch = pitch;
  if (length < TAP || hand.held - hand.told < TOLD_EVERY) return;
  hand.told = hand.held;
  disc.events.push({ what: 'half', points: [...points] });
}

export function stepDisc(disc: Disc, dt: number) {
  'worklet';
  if (!disc.stands && disc.seconds > 0 && !disc.bare) {
    disc.stands = true;
    disc.events.push({ what: 'stands' });
  }
  disc.seconds += dt;
  const { hand } = disc;
  if (hand?.does === 'draw') draw(disc, hand, dt);
  if (hand?.does === 'carry' && hand.taken < 1) {
    hand.taken = Math.min(1, hand.taken + dt / TAKES);
    const bead = disc.beads.find(({ id }) => id === hand.bead);
    if (hand.taken === 1 && bead) disc.events.push({ what: 'touched', pitch: pitchAt(Math.hypot(bead.x, bead.y)) });
  }
  turnDisc(disc, dt);
  const playing = (disc.left > 0 && !disc.homeward) || hand?.does === 'turn';
  disc.needle = clamp(disc.needle + (playing ? dt : -dt) / 0.35, 0, 1);
  for (const bead of disc.beads) bead.age += dt;
  for (const fresh of disc.fresh) {
    const swelling = fresh.age < SWELL_SECONDS;
    fresh.age += dt;
    if (swelling && fresh.age >= SWELL_SECONDS) disc.events.push({ what: 'set', id: fresh.id });
  }
  if (disc.wave !== undefined) {
    disc.wave += dt;
    if (disc.wave > WAVE_SECONDS) disc.wave = undefined;
  }
  for (const glow of disc.glows) glow.age += dt;
  if (disc.glows.length) disc.glows = disc.glows.filter(({ age }) => age < GLOW_SECONDS);
}

export function resting({ hand, left, needle, fresh, bare, beads, glows, seconds, wave }: Disc) {
  'worklet';
  return (
    !hand &&
    wave === undefined &&
    !bare &&
    seconds > TRIES[1] &&
    left === 0 &&
    needle === 0 &&
    !glows.length &&
    fresh.every(({ age }) => age > SWELL_SECONDS) &&
    beads.every(({ age }) => age > SWELL_SECONDS)
  );
}
