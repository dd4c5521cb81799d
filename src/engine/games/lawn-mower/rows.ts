import { turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { CUT, LAWN } from './looks';
import { DARK, edgeOf, type Kept, LIGHT, MOWN, NEST, newLawn, type Place, readable, STANDS, TUFTS, unpacked, type World } from './world';

/** How light the grass lies behind a roller that goes in this direction: light away from us, dark towards us. */
export function liesAt(angle: number) {
  'worklet';
  return clamp(0.5 - 0.5 * Math.sin(angle) + 0.24 * Math.cos(angle), 0, 1);
}

/** Lays the grass where the roller goes last. */
export function roll(world: World) {
  'worklet';
  const { mower, shades, mown, shape, rope } = world;
  // around a post its rows wind into each other, light and dark
  const lies = rope ? clamp(0.5 + 0.8 * Math.sin(rope.wound / 2), 0, 1) : liesAt(mower.angle);
  const reach = CUT + 1;
  const { cell, cols, rows } = LAWN;
  const [midX, midY] = [mower.x + LAWN.width / 2, mower.y + LAWN.height / 2];
  const right = Math.min(cols - 1, Math.floor((midX + reach) / cell));
  const bottom = Math.min(rows - 1, Math.floor((midY + reach) / cell));
  for (let row = Math.max(0, Math.floor((midY - reach) / cell)); row <= bottom; row++)
    for (let col = Math.max(0, Math.floor((midX - reach) / cell)); col <= right; col++) {
      const [dx, dy] = [(col + 0.5) * cell - midX, (row + 0.5) * cell - midY];
      const far = Math.sqrt(dx * dx + dy * dy);
      if (far > reach || edgeOf(shape, dx + mower.x, dy + mower.y) > 3) continue;
      const at = row * cols + col;
      const covers = clamp((reach - far) / 2, 0, 1);
      const k = lerp(0.95, 1.05, hash01(at));
      for (let i = 0; i < 3; i++) {
        const before = shades[4 * at + i];
        shades[4 * at + i] = Math.min(255, before + (lerp(DARK[i], LIGHT[i], lies) * k - before) * covers);
      }
      if (covers > 0.5) mown[at] = 1;
    }
  world.painted++;
}

/** Slivers between two rows take the shade of what lies beside them. */
export function closeGaps(world: World) {
  'worklet';
  const { shape, kind, shades, mown } = world;
  const { cell, cols, rows } = LAWN;
  for (let pass = 0; pass < 6; pass++)
    for (let n = 0; n < cols * rows; n++) {
      const at = pass % 2 ? cols * rows - 1 - n : n;
      if (mown[at]) continue;
      const [col, row] = [at % cols, Math.floor(at / cols)];
      const [x, y] = [(col + 0.5) * cell - LAWN.width / 2, (row + 0.5) * cell - LAWN.height / 2];
      if (edgeOf(shape, x, y) > 3 || (kind === 'hen' && Math.hypot(x - NEST.x, y - NEST.y) < NEST.radius)) continue;
      const beside = [at - 1, at + 1, at - cols, at + cols].find((one) => mown[one] === 1);
      if (beside === undefined) continue;
      for (let i = 0; i < 3; i++) shades[4 * at + i] = shades[4 * beside + i];
      mown[at] = 1;
    }
  world.painted++;
}

/** How a rope winds itself around the post. */
export function wind({ rope, mower }: World, fromX: number, fromY: number) {
  'worklet';
  if (rope) rope.wound += turnBetween(Math.atan2(fromY, fromX), Math.atan2(mower.y, mower.x));
}

/** A garden as it was left: the mower goes all its way once more. */
export function openLawn({ round: known, path, done, flown }: Kept, place: Place): World {
  const world = newLawn(Number.isInteger(known) && known > 0 ? known : 0, place);
  const { mower, chick, state, x, y, mown, guest } = world;
  world.path = readable(path);
  world.flown = flown;
  for (const one of world.path) {
    const [fromX, fromY] = [mower.x, mower.y];
    Object.assign(mower, unpacked(one));
    wind(world, fromX, fromY);
    roll(world);
  }
  if (done) closeGaps(world);
  for (let i = 0; i < TUFTS; i++) {
    const cell = Math.floor((y[i] + LAWN.height / 2) / LAWN.cell) * LAWN.cols + Math.floor((x[i] + LAWN.width / 2) / LAWN.cell);
    if (state[i] !== STANDS || !(done || mown[cell] || mown[cell - 1] || mown[cell + 1])) continue;
    state[i] = MOWN;
    world.left--;
  }
  if (done) {
    world.phase = 'done';
    guest.does = 'gone';
  }
  if (chick && world.path.length > 0) {
    chick.x = mower.x - 44 * Math.cos(mower.angle);
    chick.y = mower.y - 44 * Math.sin(mower.angle);
    chick.angle = mower.angle;
  }
  return world;
}
