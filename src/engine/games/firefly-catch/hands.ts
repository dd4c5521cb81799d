import type { Room } from '../../shared/stage/room';
import { type Evening, type Fly, type Place, RIM } from './evening';
import { GARDEN, JAR } from './looks';
import { freeLantern, leaveLid, letOut, liftLid, pressLantern, TRIES } from './sim';

/** The least height that is seen of the garden, in its points. */
const HIGH = 640;
/** So near a hand frightens, in points. */
const NEAR = 30;
/** Who wants to be chased is not hard to touch. */
const PLAYFUL = 48;

export function placeEvening(room: Room): Place {
  const { width, height } = room;
  return { ...room, x: width / 2, y: height, scale: Math.max(0.1, Math.min(width / GARDEN.width, height / HIGH)) };
}

/** Words lie above the trees while somebody plays. */
export const busyOn = ({ top, bottom }: Place) => ({ top: top + 78, bottom });

function climb(evening: Evening, fly: Fly, x: number, y: number, firm = false) {
  'worklet';
  evening.hand = { x, y, firm };
  Object.assign(fly, { phase: 'hand', since: 0 });
  evening.events.push({ what: 'climb', kind: fly.kind, x: fly.x });
}

/** So near a finger is to one in the grass that it can climb on. */
const BESIDE = 46;

/** The lantern is wherever a finger is, but for the lid, for a tired one that it carries, and for those who fly: they come to the light, not to the hand. */
export function touchEvening(evening: Evening, id: number, windowX: number, windowY: number) {
  'worklet';
  const { place, lid, flies, events } = evening;
  const [x, y] = [(windowX - place.x) / place.scale, (place.y - windowY) / place.scale];
  evening.idle = 0;
  if (evening.finger >= 0) return;
  evening.finger = id;
  if (lid.phase === 'on' && Math.abs(x - JAR.x) < 96 && y > JAR.y - 10 && y < RIM.y + 90) return liftLid(evening, y, true);
  for (const fly of flies) {
    const [dx, dy] = [fly.x - x, fly.y - y];
    const far = Math.hypot(dx, dy) || 1;
    if (fly.phase === 'rest' && far < BESIDE) return climb(evening, fly, x, y);
    if (fly.phase !== 'roam' || far > (fly.chases ? PLAYFUL : NEAR)) continue;
    if (fly.chases === 1) {
      Object.assign(fly, { phase: 'come', since: 0, chases: 0 });
      events.push({ what: 'heard', kind: fly.kind, x: fly.x });
      return;
    }
    if (fly.chases) fly.chases--;
    fly.vx += (260 * dx) / far;
    fly.vy += 190 + (120 * dy) / far;
    events.push({ what: 'dodge', kind: fly.kind, x: fly.x });
    return;
  }
  pressLantern(evening);
}

export function moveInEvening(evening: Evening, id: number, windowX: number, windowY: number) {
  'worklet';
  if (evening.finger !== id) return;
  const { place, hand } = evening;
  const y = (place.y - windowY) / place.scale;
  if (!hand.firm) Object.assign(hand, { x: (windowX - place.x) / place.scale, y });
  liftLid(evening, y);
}

export function leaveEvening(evening: Evening, id: number) {
  'worklet';
  if (evening.finger !== id) return;
  evening.finger = -1;
  freeLantern(evening);
  leaveLid(evening);
  for (const fly of evening.flies) {
    if (fly.phase !== 'hand' || evening.hand.firm) continue;
    // warm enough, it flies by itself
    const able = ++evening.tries >= TRIES;
    Object.assign(fly, { phase: able ? 'come' : 'rest', since: 0 });
    if (able) evening.events.push({ what: 'takeoff', kind: fly.kind, x: fly.x });
  }
}

/** Answers one without a finger. */
export function answerFly(evening: Evening, n: number) {
  'worklet';
  const fly = evening.flies[n];
  evening.idle = 0;
  if (fly?.phase === 'rest') return climb(evening, fly, RIM.x, RIM.y, true);
  if (fly?.phase !== 'roam') return;
  Object.assign(fly, { phase: fly.shy || fly.chases ? 'come' : 'listen', since: 0 });
  evening.events.push({ what: 'heard', kind: fly.kind, x: fly.x });
}

export function openJar(evening: Evening) {
  'worklet';
  evening.idle = 0;
  letOut(evening);
}

/** Blinks twice at those who are in the jar or in the trees, without a finger. */
export function greetAll(evening: Evening) {
  'worklet';
  evening.idle = 0;
  evening.chorus = [
    { down: 0, up: 0.26 },
    { down: 0.58, up: 0.84 },
  ];
  evening.sung = -0.2;
  evening.events.push({ what: 'chorus', kind: -1, x: 0 });
}

/** The next evening takes the place of this one. */
export function nextEvening(evening: Evening, next: Evening) {
  'worklet';
  Object.assign(evening, next, { seconds: evening.seconds, dusk: evening.dusk, events: evening.events });
}
