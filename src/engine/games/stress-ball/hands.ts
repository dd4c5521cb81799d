import { HELPERS, moodOf, startOf, type World } from './foam';
import { press } from './matter';
import { hicsOf, knotsOf, letGo, lull, undo } from './moods';

export function touchBall(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, fingers } = world;
  const finger = { id, x: (px - place.x) / place.scale, y: (py - place.y) / place.scale };
  fingers.push(finger);
  press(world, finger);
}

/** A finger that comes from beside the ball takes hold when it gets there. */
export function moveBall(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place } = world;
  const finger = world.fingers.find((one) => one.id === id);
  if (!finger) return;
  const x = (px - place.x) / place.scale;
  const y = (py - place.y) / place.scale;
  finger.x = x;
  finger.y = y;
  for (const dent of world.dents) {
    if (dent.id !== id) continue;
    const way = Math.sqrt((x - dent.toX) ** 2 + (y - dent.toY) ** 2);
    dent.rubbed += way;
    dent.toX = x;
    dent.toY = y;
    if (way > 3) world.events.push({ what: 'kneads', way });
    return;
  }
  press(world, finger);
}

export function leaveBall(world: World, id: number) {
  'worklet';
  world.fingers = world.fingers.filter((finger) => finger.id !== id);
  letGo(world, id);
}

/** A new morning, and something else is the matter with him. */
export function wakeBall(world: World) {
  'worklet';
  if (world.sleep < 1) return;
  world.round++;
  world.heat = startOf(world.round);
  world.knots = knotsOf(world.round, [], world.heat);
  world.hics = hicsOf(world.round, world.heat);
  world.hic = 4;
  world.stars = [];
  world.moth = -99;
  world.yawn = 0;
  world.idle = 0;
  world.events.push({ what: 'wakes', round: world.round });
}

/** Does what helps him now, for those who do not see where: squeezes him, rests a hand on him, or rubs a knot out. */
export function helpBall(world: World) {
  'worklet';
  if (world.helped > 0) return;
  if (world.sleep >= 1) {
    press(world, { id: HELPERS[0], x: 0, y: -60 });
    world.helped = 0.6;
    return;
  }
  const [knot] = world.knots;
  if (knot) {
    undo(world, knot);
    return;
  }
  if (moodOf(world.round) === 'awake') {
    world.sway.speed += world.still ? 0 : 1.6;
    world.idle = 0;
    lull(world, 3, 0);
    return;
  }
  const calms = world.hics > 0;
  for (const [n, id] of HELPERS.entries()) {
    if (calms && n > 0) continue;
    const side = calms ? 0 : 2 * n - 1;
    press(world, { id, x: 120 * side, y: calms ? -90 : 10 });
    for (const dent of world.dents) if (dent.id === id && !calms) dent.toX = 50 * side;
  }
  world.helped = calms ? 9 : 5;
}
