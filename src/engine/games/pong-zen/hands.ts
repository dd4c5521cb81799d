import type { Evening } from './evenings';
import { depthAt, type Place, seenX, seenY, sizeAt, WIDTH } from './place';
import { newPuddles } from './puddles';
import { ARM, RISES, resting } from './sim';
import { FAR, NEAR } from './strokes';
import { bearAt, type World } from './world';

const TAP = 0.4;
const NEAR_HIS = 34;

const inUnits = ({ left, scale }: Place, x: number, y: number): [number, number] => {
  'worklet';
  return [(x - left) / scale, y / scale];
};

/** The bat is seen above the finger. An arm is only so long: beyond that it stretches, and comes no farther, unless there is something to wipe. */
function lead(world: World, x: number, y: number) {
  'worklet';
  const { bat, place, puddles } = world;
  const [unitX, unitY] = inUnits(place, x, y - 46 * place.scale);
  const size = sizeAt(NEAR);
  const atX = (unitX - WIDTH / 2) / size;
  const atY = place.eye - (unitY - place.horizon) / size;
  const comes = world.phase === 'plays' && !world.mine;
  bat.wipes = !comes && atY > ARM - 14 && puddles.some(({ wet }) => wet > 0);
  if (bat.wipes) {
    bat.toZ = Math.min(124, Math.max(16, depthAt(place, unitY + 16)));
    bat.toX = Math.min(70, Math.max(-70, (unitX - WIDTH / 2) / sizeAt(bat.toZ)));
    bat.toY = ARM - 14;
    return;
  }
  if (atY > ARM + 30 && bat.toY < ARM + 4) world.events.push({ what: 'strains' });
  bat.toX = Math.min(74, Math.max(-74, atX));
  bat.toY = atY > ARM ? ARM + 12 * Math.tanh((atY - ARM) / 40) : Math.max(-6, atY);
}

/** A match begins when his bat is tapped, and is forgotten with another tap. */
export function ask(world: World) {
  'worklet';
  if (world.phase === 'rises' || world.phase === 'stands' || world.phase === 'folded') return;
  world.match = !world.match;
  world.points = [0, 0];
  world.bear.push.speed += 12;
  world.events.push({ what: 'match', on: world.match, kept: { match: world.match, points: [0, 0] } });
}

/** Your half of the table comes down. */
export function unfold(world: World) {
  'worklet';
  if (world.phase !== 'folded' || world.unfolds) return;
  world.unfolds = true;
  world.events.push({ what: 'unfolds' });
}

function down(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { phase, bat, bear, place, cub, back } = world;
  // While the moon comes back, a hand may already be there for the next ball.
  if ((phase === 'rises' && !back) || phase === 'stands') return;
  unfold(world);
  const [unitX, unitY] = inUnits(place, x, y);
  if (!cub && Math.hypot(unitX - seenX(bear.batX, FAR), unitY - seenY(place, bear.batY, FAR)) < NEAR_HIS) {
    world.tap = { finger, x, y, age: 0 };
    return;
  }
  if (bat.finger !== undefined) return;
  bat.finger = finger;
  world.guided = false;
  lead(world, x, y);
}

function move(world: World, finger: number, x: number, y: number) {
  'worklet';
  const { tap, bat } = world;
  if (tap?.finger === finger && Math.abs(x - tap.x) + Math.abs(y - tap.y) > 16) {
    world.tap = undefined;
    if (bat.finger === undefined) bat.finger = finger;
  }
  if (bat.finger === finger) lead(world, x, y);
}

function up(world: World, finger: number) {
  'worklet';
  if (world.tap?.finger === finger) {
    if (world.tap.age < TAP) ask(world);
    world.tap = undefined;
  }
  if (world.bat.finger !== finger) return;
  world.bat.finger = undefined;
  world.bat.wipes = false;
}

export const HANDS = { down, move, up, resting };

/** Plays without a hand: the ball waits on the bat until it is told where to go. */
export function say(world: World, word: 'back' | 'high') {
  'worklet';
  unfold(world);
  if (world.phase === 'plays') world.word = word;
  world.guided = true;
  for (const puddle of world.puddles) puddle.wet = Math.max(0, puddle.wet - 0.2);
}

/** Another evening: the moon comes down, and the table is made ready for it. */
export function begin(world: World, evening: Evening, strength: number) {
  'worklet';
  world.evening = evening;
  world.strength = strength;
  world.phase = 'rises';
  world.back = true;
  world.since = RISES;
  world.last = false;
  world.joined = 0;
  world.rally = 0;
  world.strokes = 0;
  world.match = false;
  world.points = [0, 0];
  world.guided = false;
  world.up = evening === 'tall' ? 0.2 : 1;
  world.puddles = evening === 'wet' ? newPuddles() : [];
  world.cub = evening === 'cub' ? bearAt(-230, -200) : undefined;
}
