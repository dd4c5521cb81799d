import { cellAt, middleOf } from '../../shared/cells/layout';
import { keyAt, SEND } from './places';
import { LETTERS } from './rules';
import { endOf, type World } from './world';

function strike(world: World, n: number) {
  'worklet';
  if (n >= 0) world.events.push({ what: 'key', n });
}

/** Keys go down with the finger and count when it is lifted, so that it may still slide to the right one. */
function down(world: World, id: number, x: number, y: number) {
  'worklet';
  const { fingers, places, view } = world;
  if (view.poem.length) {
    // Whoever taps wants to see all of it.
    if (world.leaf === 1) world.seconds = Math.max(world.seconds, endOf(view) - 0.01);
    return;
  }
  const { board } = places;
  const [right, below] = [x - places.x, y - places.y];
  if (right > 0 && right < board.width && Math.abs(below - middleOf(board, view.row)) < board.pitch / 2) {
    world.events.push({ what: 'cell', n: cellAt(board, right, LETTERS) });
    return;
  }
  const key = keyAt(places, x, y);
  // With two thumbs the next key is often down before the first is up.
  for (const finger of fingers) {
    if (finger.key < SEND) strike(world, finger.key);
    finger.key = -1;
  }
  fingers.push({ id, key, held: 0, repeats: false });
  if (fingers.length > 2)
    for (const finger of fingers) finger.key = -1; // a hand laid flat on the glass means nothing
  else if (key >= 0) world.events.push({ what: 'press' });
}

function move(world: World, id: number, x: number, y: number) {
  'worklet';
  for (const finger of world.fingers) {
    if (finger.id !== id || finger.key < 0) continue;
    const key = keyAt(world.places, x, y);
    if (key === finger.key) continue;
    finger.key = key;
    finger.held = 0;
    finger.repeats = false;
  }
}

function up(world: World, id: number) {
  'worklet';
  const { fingers } = world;
  for (let n = 0; n < fingers.length; n++) {
    const { key, repeats } = fingers[n];
    if (fingers[n].id !== id) continue;
    fingers.splice(n, 1);
    if (!repeats) strike(world, key);
    return;
  }
}

const resting = ({ busy }: World) => {
  'worklet';
  return !busy;
};

export const HANDS = { down, move, up, resting };
