import { clamp } from '@/kit/numbers/random';
import { WINGS } from './air';
import { dragFold, dropFold, foldNext } from './fold';
import { newPilot } from './pilot';
import { enter, goHome, resting } from './sim';
import { type Finger, FLAT, SILL, type World } from './world';

/** What a hand did last says how a plane is thrown. */
const FLICK_SECONDS = 0.09;
const TAP = 9;

function launch(world: World, pace: number, up: number) {
  'worklet';
  const { plane, wing, events } = world;
  const speed = pace * WINGS[wing].speed;
  plane.x = Math.max(plane.x, SILL.x);
  plane.y = Math.max(plane.y, SILL.y + 0.4);
  plane.vx = speed * Math.cos(up);
  plane.vy = speed * Math.sin(up);
  plane.pitch = up + 0.06;
  plane.spin = 0;
  world.steer = 0;
  world.kept = 0;
  world.finger = undefined;
  // The very first one finds its window: until a finger comes, a practised hand steers it.
  if (world.best === 0) world.pilot = newPilot();
  enter(world, 'flying');
  events.push({ what: 'throw', pace });
}

function flyOn(world: World) {
  'worklet';
  enter(world, 'flying');
  world.events.push({ what: 'on' });
}

function down(world: World, id: number, x: number, y: number) {
  'worklet';
  if (world.finger) return;
  const { phase } = world;
  if (phase === 'landed' && world.since > (world.window ? 1.1 : 0.6)) return enter(world, 'leaving');
  if (phase === 'held') flyOn(world);
  if (phase !== 'folding' && phase !== 'ready' && phase !== 'flying' && phase !== 'held') return;
  world.pilot = undefined;
  world.finger = { id, x, y, fromX: x, fromY: y, dragged: false };
  world.trail = [x, y, performance.now() / 1000];
  if (phase === 'ready') {
    world.since = 0;
    world.events.push({ what: 'grip' });
  }
  if (phase === 'folding') world.since = 0;
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  finger.x = x;
  finger.y = y;
  if (Math.hypot(x - finger.fromX, y - finger.fromY) > TAP) finger.dragged = true;
  if (world.phase === 'folding') dragFold(world, finger);
  if (world.phase !== 'ready') return;
  world.trail.push(x, y, performance.now() / 1000);
  if (world.trail.length > 60) world.trail.splice(0, 3);
}

/** Paper that is thrown steeply falls on its tail: a hand soon learns to throw it flat. */
const soft = (up: number) => {
  'worklet';
  return clamp(0.45 * up, -0.2, 0.26);
};

/** A flick throws it as the hand went; pulled back and let go, it flies the other way; a tap throws it gently. */
function throwIt(world: World, { x, y, fromX, fromY, dragged }: Finger) {
  'worklet';
  if (!dragged) return launch(world, 1.12, 0.1);
  const { trail, view } = world;
  const [dx, dy] = [(x - fromX) / view.width, (fromY - y) / view.width];
  if (dx < 0) return launch(world, clamp(0.85 + 1.6 * Math.hypot(dx, dy), 0.9, 1.5), soft(Math.atan2(-dy, -dx)));
  const now = performance.now() / 1000;
  let at = trail.length - 3;
  while (at > 0 && now - trail[at + 2] < FLICK_SECONDS) at -= 3;
  const seconds = Math.max(0.03, now - trail[at + 2]);
  const pace = Math.hypot(x - trail[at], y - trail[at + 1]) / seconds / view.width;
  launch(world, clamp(0.9 + 0.14 * pace, 0.95, 1.5), soft(Math.atan2(dy, dx + 0.02)));
}

function up(world: World, id: number, x: number, y: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  world.finger = undefined;
  if (world.phase === 'folding') dropFold(world, finger);
  if (world.phase === 'ready') throwIt(world, { ...finger, x, y });
}

export const HANDS = { down, move, up, resting };

/** For those who do not see the town: the next fold, a throw that a practised hand steers, or the next plane. */
export function goOn(world: World) {
  'worklet';
  const { phase } = world;
  if (phase === 'folding') return foldNext(world);
  if (phase === 'held') flyOn(world);
  if (phase === 'ready') launch(world, 1.12, 0.1);
  if (phase === 'landed') return enter(world, 'leaving');
  world.pilot = newPilot();
}

export function takeSheet(world: World) {
  'worklet';
  if (world.phase === 'landed') {
    goHome(world);
    world.veil = 1;
  }
  world.fold = { ...FLAT };
  enter(world, 'folding');
}
