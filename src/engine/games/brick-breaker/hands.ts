import { clamp } from '@/kit/numbers/random';
import { BRICK, SIDES, WIDTH } from './place';
import { DRAWN, resting, sling } from './sim';
import type { Kind } from './walls';
import { type Brick, type Cord, hasBat, newFlips, type World } from './world';

const inUnits = ({ place }: World, x: number, y: number): [number, number] => {
  'worklet';
  return [(x - place.x) / place.scale, y / place.scale];
};

/** Below the wall a finger leads the bat, flips one up, or draws the ball down; on a cord it draws the curtain; a brick in its mortar only nods. */
function down(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { phase, bricks, bat, cords, kind, flips } = world;
  // Whoever is impatient helps with the house.
  if (phase === 'builds') world.since += 0.7;
  if (phase === 'builds' || phase === 'stands') return;
  const [ux, uy] = inUnits(world, x, y);
  for (const brick of bricks) {
    // Bricks on their way to the next wall fly past the finger.
    if (phase === 'rises') break;
    if (Math.abs(brick.x - ux) > BRICK.half + 6 || Math.abs(brick.y - uy) > BRICK.tall + 4) continue;
    const cord = cords[brick.cord];
    if (cord) {
      cord.finger = finger;
      cord.pull = cord.lean;
      world.events.push({ what: 'draws' });
    } else {
      brick.ring = 0.8;
      world.events.push({ what: 'firm' });
    }
    return;
  }
  world.guided = false;
  if (hasBat(kind)) {
    bat.finger = finger;
    bat.to = clamp(ux, SIDES.left + 52, SIDES.right - 52);
  } else if (kind === 'flips') {
    flips[ux < WIDTH / 2 ? 0 : 1].finger = finger;
    world.events.push({ what: 'flips' });
  } else if (phase === 'lies' && !world.sling) {
    world.sling = { finger, x: 0, y: 0, fromX: ux, fromY: uy };
  }
}

function move(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { place, bat, cords } = world;
  const [ux, uy] = inUnits(world, x, y);
  for (const cord of cords) {
    // The farther it is drawn, the less it comes along.
    if (cord.finger === finger) cord.pull = 0.62 * Math.tanh((ux - cord.x) / Math.max(60, uy - place.roof) / 0.62);
  }
  if (bat.finger === finger) bat.to = clamp(ux, SIDES.left + 52, SIDES.right - 52);
  const drawn = world.sling;
  if (drawn?.finger !== finger) return;
  const [dx, dy] = [ux - drawn.fromX, Math.max(0, uy - drawn.fromY)];
  const far = Math.sqrt(dx * dx + dy * dy) || 1;
  const share = (DRAWN * Math.tanh(far / DRAWN)) / far;
  drawn.x = dx * share;
  drawn.y = dy * share;
}

function up(world: World, finger: number) {
  'worklet';
  for (const cord of world.cords) if (cord.finger === finger) cord.finger = undefined;
  for (const flip of world.flips) if (flip.finger === finger) flip.finger = undefined;
  if (world.bat.finger === finger) world.bat.finger = undefined;
  const drawn = world.sling;
  if (drawn?.finger !== finger) return;
  // A ball that was hardly drawn lies down again.
  if (drawn.y < 10) world.sling = undefined;
  else sling(world, -drawn.x, -drawn.y);
}

export const HANDS = { down, move, up, resting };

/** Plays without a hand: the ball waits on the bat, or in the net, until it is told where to go. */
export function shoot(world: World, side: number) {
  'worklet';
  world.guided = true;
  if (world.phase === 'waits' || world.phase === 'lies') world.word = side;
}

/** The house gets up, and is the next wall. */
export function begin(world: World, kind: Kind, bricks: Brick[], cords: Cord[]) {
  'worklet';
  world.kind = kind;
  world.bricks = bricks;
  world.cords = cords;
  world.flips = kind === 'flips' ? newFlips() : [];
  world.stones = [];
  world.heap = world.heap.map(() => 0);
  world.gone = [];
  world.run = 0;
  world.guided = false;
  world.phase = 'rises';
  world.since = 0;
}
