import { towards } from '@/kit/numbers/motion';
import { clamp, lerp, rand } from '@/kit/numbers/random';
import { BOWL } from './looks';
import { type Fish, JOINTS, type Skin, type World } from './world';

/** How fast one turns round, in radians a second: quickly, since it is drawn from so many sides and not from all. */
const TURNS = 7;

/** The end of a skin where there is room for a fish, so that one sees it eat, and on which side of it that is. */
function biteOf({ x }: Skin) {
  'worklet';
  const last = JOINTS - 1;
  const out = x[0] < x[last] ? -1 : 1;
  return Math.abs(x[last] - 46 * out) < Math.abs(x[0] + 46 * out) ? { end: last, out: -out } : { end: 0, out };
}

/** The big one looks for skins first, then for the sponge, and for nothing in particular otherwise. */
export function swim(world: World, fish: Fish, dt: number) {
  'worklet';
  const { hand, skins, clear } = world;
  const { wants, kind, size } = fish;
  const sponge = hand && hand.tool === 'sponge' ? hand : undefined;
  const food =
    kind === 'gold'
      ? skins.find(({ held, age, left, x }) => !held && age > 0.7 && left > 0.08 && (!sponge || Math.abs(x[4] - fish.x) < 110))
      : undefined;
  const { end, out } = food ? biteOf(food) : { end: 0, out: 1 };
  const nose = fish.turn < 1.571 ? 44 : -44;
  let haste = 0.7;
  fish.bored -= dt;
  fish.nibble = Math.max(0, fish.nibble - dt);
  if (food) {
    haste = 2.1;
    wants.x = food.x[end] + 46 * out;
    wants.y = food.y[end] + 2;
    if (Math.hypot(fish.x + nose - food.x[end], fish.y + 40 * fish.dip - food.y[end]) < 30 && fish.nibble === 0) {
      fish.nibble = 0.42;
      food.left -= 0.2;
      fish.vx += Math.sign(nose) * 34;
      for (let n = 0; n < JOINTS; n++) food.vx[n] -= Math.sign(nose) * 40;
      world.events.push({ what: 'nibble' });
    }
  } else if (sponge && kind === 'young') {
    // afraid of sponges, until they keep still
    const slow = Math.hypot(sponge.vx, sponge.vy) < 40;
    haste = slow ? 0.9 : 3;
    wants.x = slow ? sponge.x + (fish.x < sponge.x ? -56 : 56) : sponge.x > 0 ? -86 : 86;
    wants.y = slow ? sponge.y : 60;
  } else if (sponge && kind === 'gold') {
    haste = 1.7;
    wants.x = sponge.x + (fish.x < sponge.x ? -74 : 74);
    wants.y = sponge.y + 14;
  } else if (clear > 0 && clear < 7) {
    // they come to the clear glass, and look out
    wants.x = kind === 'gold' ? -4 : kind === 'young' ? 74 : -84;
    wants.y = kind === 'gold' ? 12 : -14;
    if (clear > 3 && kind === 'gold' && world.bubbles.length < 12 && rand(world) < 3 * dt) {
      world.bubbles.push({ x: fish.x + 4 * (rand(world) - 0.5), y: fish.y - 2, size: 2 + 4 * rand(world) });
    }
  } else if (fish.bored < 0) {
    fish.bored = 2.5 + 4 * rand(world);
    wants.x = (rand(world) - 0.5) * 190;
    wants.y = -34 + 92 * rand(world);
  }
  const y = clamp(wants.y, -32, 84);
  // there must be room for its tail
  const room = Math.sqrt((BOWL - 8) ** 2 - fish.y * fish.y) - 68 * size;
  const x = clamp(wants.x, -room, room);
  const far = Math.hypot(x - fish.x, y - fish.y);
  const pull = haste * Math.min(1, far / 40);
  const drag = Math.exp(-1.5 * dt);
  fish.vx = (fish.vx + ((x - fish.x) / (far + 1)) * 120 * pull * dt) * drag;
  fish.vy = (fish.vy + ((y - fish.y) / (far + 1)) * 90 * pull * dt) * drag;
  fish.x = clamp(fish.x + fish.vx * dt, -room - 4, room + 4);
  fish.y = clamp(fish.y + fish.vy * dt, -40, 92);
  const dip = food && far < 40 ? clamp((food.y[end] - fish.y) / 46, -0.3, 0.75) : 0;
  fish.dip = lerp(fish.dip, dip, 1 - Math.exp(-3 * dt));
  fish.beat += (3 + 0.16 * Math.hypot(fish.vx, fish.vy)) * dt;
  // It turns to where it goes; with nothing to do it looks out at us.
  const right = food && far < 30 ? food.x[4] > fish.x : (sponge && !food ? sponge.x : x) > fish.x;
  const idle = far < 26 && !food && !sponge;
  fish.turn = towards(fish.turn, idle ? (kind === 'young' ? 1.05 : 1.571) : right ? 0.1 : 3.04, TURNS * dt);
}
