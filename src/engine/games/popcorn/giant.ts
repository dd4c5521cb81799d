import { clamp } from '@/kit/numbers/random';
import { GRAVITY } from './grains';
import { BOX, POT } from './place';
import { GIANT, type World } from './world';

/** Seconds over the flame until a side is golden. */
const TOASTS = 1.25;
/** Where on the box it comes to lie. */
const SITS = 34;
/** So long after it has landed its lid comes down. */
const LATE = 4.2;

/** Which side lies on the floor of the pot. */
function lowSide(turn: number) {
  'worklet';
  const { sides } = GIANT;
  return ((Math.round((-turn / (2 * Math.PI)) * sides) % sides) + sides) % sides;
}

const isGolden = (gold: readonly number[]) => {
  'worklet';
  return gold.every((side) => side >= 1);
};

/** It rolls after the pot that is pulled away below it, and turns its next side to the flame. */
function roll(world: World, dt: number) {
  'worklet';
  const { giant, pot, idle } = world;
  const room = POT.half - GIANT.radius - 3;
  giant.vx += (pot.vx - giant.vx) * Math.min(1, 1.4 * dt);
  giant.x += giant.vx * dt;
  const off = giant.x - pot.x;
  if (Math.abs(off) > room) {
    giant.x = pot.x + Math.sign(off) * room;
    if ((giant.vx - pot.vx) * off > 0) {
      const hard = Math.abs(giant.vx - pot.vx) / 900;
      giant.vx = pot.vx - 0.35 * (giant.vx - pot.vx);
      // Rolled gently it only turns half round. A knock on the right takes it further each time.
      if (off > 0) giant.spin += Math.min(7, 22 * hard);
      if (hard > 0.08) world.events.push({ what: 'knock', hard: clamp(hard, 0, 1) });
    }
  }
  giant.turn += ((giant.vx - pot.vx) / GIANT.radius + giant.spin) * dt;
  giant.spin *= Math.exp(-4 * dt);
  giant.y = pot.y - GIANT.radius;
  const low = lowSide(giant.turn);
  const before = giant.gold[low];
  const warm = idle < 4 && pot.y > -30;
  // In time the heat gets everywhere.
  if (warm) for (let side = 0; side < GIANT.sides; side++) giant.gold[side] = Math.min(1, giant.gold[side] + 0.035 * dt);
  // Nothing burns: what is golden stays so.
  if (warm) giant.gold[low] = Math.min(1, before + (dt / TOASTS) * clamp(1.4 - Math.abs(giant.x) / 90, 0.3, 1));
  if (before < 1 && giant.gold[low] === 1) world.events.push({ what: 'rolls', golden: giant.gold.filter((side) => side === 1).length });
  if (!isGolden(giant.gold)) return;
  giant.open = 0;
  giant.vy = -980;
  giant.vx = 0;
  giant.squashing = 9;
  world.lid.on = false;
  world.lifted = true;
  world.holds = 'nothing';
  world.events.push({ what: 'boom' });
}

/** It leaps over to the box, and fills it alone; much later its lid comes down. */
export function stepGiant(world: World, dt: number) {
  'worklet';
  const { giant, box } = world;
  giant.squashing += (-260 * giant.squash - 7 * giant.squashing) * dt;
  giant.squash += giant.squashing * dt;
  if (giant.open < 0) return roll(world, dt);
  giant.open += dt;
  const seat = box.y - BOX.high - SITS;
  if (!giant.landed) {
    giant.vy += GRAVITY * dt;
    giant.y += giant.vy * dt;
    giant.x += (box.x - giant.x) * Math.min(1, 2.6 * dt);
    giant.turn += (Math.round(giant.turn / (2 * Math.PI)) * 2 * Math.PI - giant.turn) * Math.min(1, 3 * dt);
    if (giant.vy < 0 || giant.y < seat) return;
    giant.landed = true;
    giant.y = seat;
    giant.x = box.x;
    giant.squashing = -8;
    world.crumpling += 4;
    world.events.push({ what: 'lands' });
    return;
  }
  giant.x = box.x;
  giant.y = seat;
  const before = giant.hat;
  if (giant.hat < 0) giant.hat = Math.min(0, giant.hat + dt / LATE);
  else giant.hat += dt;
  if (before >= 0 || giant.hat < 0) return;
  giant.hat = 0;
  giant.squashing = -5;
  world.startled = 1;
  world.events.push({ what: 'hat' });
}
