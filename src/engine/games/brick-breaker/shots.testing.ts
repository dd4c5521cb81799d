import { live } from '../../shared/stage/live.testing';
import { SPEED } from './ball';
import { placeOf } from './place';
import { stepWorld } from './sim';
import type { Wall } from './walls';
import { FIRST, newWorld } from './world';

export const TALL = { width: 412, height: 915, top: 60, bottom: 880, still: false };
export const LOW = { width: 360, height: 640, top: 56, bottom: 616, still: false };
export const SHOTS = 60;

/** How many bricks one shot takes before the ball is back at the bat. The shots go through all places and angles; out of the net only through the angles. */
export function bricksOfShot(wall: Wall, shot: number, room: typeof TALL) {
  const world = newWorld(FIRST, wall, placeOf(room));
  const { ball, bat, place } = world;
  const sling = wall.kind === 'sling';
  const angle = sling ? -0.7 + (1.4 * shot) / (SHOTS - 1) : -0.8 + 0.4 * Math.floor(shot / 12);
  world.phase = 'plays';
  ball.x = sling ? 206 : 66 + (280 * (shot % 12)) / 11;
  ball.y = place.bat - 26;
  ball.vx = SPEED * Math.sin(angle);
  ball.vy = -SPEED * Math.cos(angle);
  bat.x = -500;
  bat.to = -500;
  for (let n = 0; n < 80 && world.phase === 'plays' && ball.y < place.bat - 10; n++) live(world, stepWorld, 0.25, { rate: 30 });
  return world.gone.length;
}
