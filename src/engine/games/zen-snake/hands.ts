import { resting } from './sim';
import type { World } from './world';

/** So far a finger has to go before it says where to. */
const SLACK = 7;
/** The snake goes the way of the finger's last stretch. */
const STRETCH = 30;

/** A hand sends a waiting snake on, and ends a sleeper's night. */
function rouse(world: World) {
  'worklet';
  world.untouched = 0;
  world.turned = 0;
  if (world.phase === 'waiting') {
    world.phase = 'gliding';
    world.since = 0;
    world.events.push({ what: 'glide' });
  }
  if (world.phase !== 'asleep' || world.nightfall) return;
  // It sings to the end first; who can't wait hears the last note at once.
  if (world.sung) world.nightfall = true;
  else world.hummed = world.bands.length;
}

function down(world: World, id: number, atX: number, atY: number) {
  'worklet';
  const x = atX / world.garden.scale;
  const y = atY / world.garden.scale;
  rouse(world);
  world.led = false;
  if (world.phase === 'gliding') world.finger = { id, x, y, fromX: x, fromY: y, dragged: false };
}

function move(world: World, id: number, atX: number, atY: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  finger.x = atX / world.garden.scale;
  finger.y = atY / world.garden.scale;
  const dx = finger.x - finger.fromX;
  const dy = finger.y - finger.fromY;
  const far = Math.hypot(dx, dy);
  if (far < (finger.dragged ? SLACK : 1.4 * SLACK)) return;
  finger.dragged = true;
  world.want = Math.atan2(dy, dx);
  world.turned = 0;
  world.aim = undefined;
  if (far <= STRETCH) return;
  finger.fromX = finger.x - (dx / far) * STRETCH;
  finger.fromY = finger.y - (dy / far) * STRETCH;
}

/** A tap sends it to that place. */
function up(world: World, id: number) {
  'worklet';
  const { finger } = world;
  if (finger?.id !== id) return;
  if (!finger.dragged) {
    world.aim = { x: finger.x, y: finger.y };
    world.want = undefined;
  }
  world.finger = undefined;
}

export const HANDS = { down, move, up, resting };

/** For somebody who does not see the garden: it finds its own way to the nearest apple, and waits there. */
export function leadOn(world: World) {
  'worklet';
  rouse(world);
  world.finger = undefined;
  world.led = world.phase === 'gliding';
  world.aim = undefined;
  world.want = undefined;
}
