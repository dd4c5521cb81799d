/*
 * Divides standing pieces along lines and works out which of them can still stand. Outlines are
 * placed in the world, clipped by half planes and wrapped as new shards, so a divided piece is
 * replaced, not changed. `star` only returns the new list and its caller must store it, while
 * `dice`, `cutAlong` and `dropUnheld` set `world.standing` themselves and pass what falls to
 * `letGo`. Up is negative y, with the ground at 0.
 */
import { clamp, rand } from '@/kit/numbers/random';
import { letGo } from './fall';
import { areaOf, clip, crossing, holds, type Shape, touch } from './shapes';
import { MOST, newShard, placed, type Shard, type World } from './world';

/** Splits the piece that is hit into a star, and lets its rays run on through others. */
export function star(world: World, x: number, y: number, force: number, reach: number) {
  'worklet';
  const rays = 7 + Math.floor(3 * force + 3 * rand(world));
  const first = rand(world) * 6.28;
  const turns: number[] = [];
  // The jitter is at most 0.31 of a step either way, so the rays stay in order and neighbours
  // always bound a wedge.
  for (let i = 0; i < rays; i++) turns.push(first + ((i + 0.62 * (rand(world) - 0.5)) / rays) * 2 * Math.PI);
  const next: Shard[] = [];
  const fresh = (shape: Shape, ink: number) => {
    // Slivers of area 7 or less are dropped, so the parts may add up to less than the piece.
    if (shape.length && areaOf(shape) > 7) next.push(newShard(shape, ink, Math.floor(rand(world) * 1e9), true));
  };
  for (const shard of world.standing) {
    const shape = placed(shard);
    const { ink } = shard;
    if (holds(shape, x, y)) {
      for (let i = 0; i < rays; i++) {
        const a = turns[i];
        // The last wedge closes on the first ray, a full turn further on.
        const b = i + 1 < rays ? turns[i + 1] : turns[0] + 2 * Math.PI;
        // Two half planes make a wedge only while it is narrower than half a turn; seven rays or
        // more see to that.
        let wedge = clip(clip(shape, x, y, -Math.sin(a), Math.cos(a)), x, y, Math.sin(b), -Math.cos(b));
        const middle = (a + b) / 2;
        // rings across the rays, closer together near the blow
        let ring = (13 + 9 * rand(world)) * (1 + 0.5 * force);
        for (let k = 0; k < 4 && wedge.length && ring < reach * 1.25; k++) {
          const turn = middle + (rand(world) - 0.5) * 0.7;
          const [nx, ny] = [Math.cos(turn), Math.sin(turn)];
          const [px, py] = [x + ring * Math.cos(middle), y + ring * Math.sin(middle)];
          // The nearest ring is always cut, later ones by chance. The inner part becomes a shard
          // and the outer part goes on as the wedge, so the order of the two clips matters.
          if (k === 0 || rand(world) < 0.72) {
            fresh(clip(wedge, px, py, -nx, -ny), ink);
            wedge = clip(wedge, px, py, nx, ny);
          }
          ring *= 1.9 + 0.7 * rand(world);
        }
        fresh(wedge, ink);
      }
      continue;
    }
    let parts = [shape];
    for (const turn of turns) {
      const [dx, dy] = [Math.cos(turn), Math.sin(turn)];
      // The length comes from the ray's own angle, between 0.7 and 1.3 times the reach, so a ray
      // is equally long for every piece it meets.
      const far = reach * (0.7 + 0.6 * Math.abs(Math.sin(7 * turn)));
      const met = crossing(shape, x, y, dx, dy);
      // Skips rays that miss, start inside, arrive too late or only graze a corner, and stops
      // dividing once there are more than `MOST` pieces.
      if (!met || met.from < 0 || met.from > far || met.to - met.from < 9 || world.standing.length + next.length > MOST) continue;
      parts = parts.flatMap((part) => (areaOf(part) < 260 ? [part] : [clip(part, x, y, -dy, dx), clip(part, x, y, dy, -dx)]));
      parts = parts.filter((part) => part.length);
      // One ray at most divides a piece that wasn't hit itself.
      break;
    }
    // If a clip left only one part, the old shard stays as it was.
    if (parts.length > 1) for (const part of parts) fresh(part, ink);
    else next.push(shard);
  }
  return next;
}

/** Safety glass is all tension: hurt at its rim it turns into dice, from there on. */
export function dice(world: World, x: number, y: number) {
  'worklet';
  const { standing, high } = world;
  // Sized so that the whole pane makes about 130 dice: an area of 52000 gives sides of 20.
  const side = Math.sqrt(world.whole / 130);
  const corner = (column: number, row: number) => {
    // The seed depends on the grid place alone, so neighbouring dice agree on the corner they
    // share. Drawing from the world here would open gaps and overlaps.
    const chance = { seed: 7 + 131 * column + 17 * row };
    return [(column + 0.4 * (rand(chance) - 0.5)) * side, -(row + 0.4 * (rand(chance) - 0.5)) * side];
  };
  const columns = Math.ceil(150 / side);
  const rows = Math.ceil(high / side);
  for (const shard of standing) {
    const shape = placed(shard);
    for (let column = -columns; column < columns; column++) {
      for (let row = 0; row < rows; row++) {
        const corners = [corner(column, row + 1), corner(column + 1, row + 1), corner(column + 1, row), corner(column, row)];
        // Starts from the shard and trims it by the four sides of the cell, so dice at the border
        // take the shard's own edge.
        let die: Shape = shape;
        for (let i = 0; i < 4 && die.length; i++) {
          const [ax, ay] = corners[i];
          const [bx, by] = corners[(i + 1) % 4];
          die = clip(die, ax, ay, ay - by, bx - ax);
        }
        if (!die.length || areaOf(die) < 20) continue;
        const piece = newShard(die, shard.ink, Math.floor(rand(world) * 1e9), true);
        const far = Math.sqrt((piece.x - x) ** 2 + (piece.y - y) ** 2);
        // Pieces near the blow and near the top go first: with a height of 300, a die at the
        // ground waits 0.21 seconds longer than one at the top, equally far from the blow.
        letGo(world, piece, 0.3 + far / 1500 + 0.0007 * (high + piece.y) + 0.05 * rand(world), 26);
      }
    }
  }
  world.standing = [];
  world.stands++;
}

/** Parts all that stands along a line; what lies above it slides off, or the smaller side topples. */
export function cutAlong(world: World, x: number, y: number, dx: number, dy: number) {
  'worklet';
  const long = Math.sqrt(dx * dx + dy * dy) || 1;
  // its normal points up, or to the right where the line is upright
  let [nx, ny] = [dy / long, -dx / long];
  // A cut to the right gives (0, -1), which is up already; the same cut drawn to the left gives
  // (0, 1) and is flipped, so the direction of the swipe doesn't matter.
  if (ny > 0.02 || (Math.abs(ny) <= 0.02 && nx < 0)) [nx, ny] = [-nx, -ny];
  const above: Shard[] = [];
  const below: Shard[] = [];
  let [up, low] = [0, 0];
  let stands = false;
  for (const shard of world.standing) {
    const shape = placed(shard);
    for (const side of [1, -1]) {
      const part = clip(shape, x, y, side * nx, side * ny);
      if (!part.length || areaOf(part) < 30) continue;
      const piece = newShard(part, shard.ink, Math.floor(rand(world) * 1e9), true);
      piece.lean = 0.35 * side + 0.5 * shard.lean;
      (side > 0 ? above : below).push(piece);
      if (side < 0) low += piece.area;
      else {
        up += piece.area;
        // The upper side counts as standing if one of its corners is within 2 of the ground.
        for (let i = 1; i < part.length; i += 2) if (part[i] > -2) stands = true;
      }
    }
  }
  // Nothing in `world.standing` has changed yet, so a caller may try another line.
  if (!above.length || !below.length) return false;
  // An upper side without ground falls whatever its size; if it has ground, the smaller area
  // falls.
  const upFalls = !stands || up <= low;
  const [falls, rests] = upFalls ? [above, below] : [below, above];
  const way = upFalls ? 1 : -1;
  for (const shard of falls) {
    // Has to come first: it sets the flight time used below, and speeds that are then overwritten.
    letGo(world, shard, 0.1, 0);
    // it glides down the cut, or leans away from it
    const [left, right] = [(-130 - shard.x) / shard.flight, (130 - shard.x) / shard.flight];
    // The bounds keep the landing within 130 of the middle: from x = 30 with a flight of 0.5
    // seconds, between -320 and 200. Zero always stays allowed.
    shard.vx = clamp(way * nx * (stands ? 150 : 210), Math.min(0, left), Math.max(0, right));
    shard.vy = 0;
    shard.spin = way * nx * (stands ? 0.9 : 0.5);
    shard.roll = 0.5;
  }
  world.standing = rests;
  world.stands++;
  return true;
}

/** What no longer reaches the ground through its neighbours comes down. */
export function dropUnheld(world: World) {
  'worklet';
  const { standing } = world;
  const shapes = standing.map(placed);
  const reached = standing.map(() => false);
  const waiting: number[] = [];
  // The furthest corner of each piece, for a cheap test before the outlines are compared.
  const sizes = standing.map(({ shape }) => {
    let most = 0;
    for (let i = 0; i < shape.length; i += 2) most = Math.max(most, shape[i] ** 2 + shape[i + 1] ** 2);
    return Math.sqrt(most);
  });
  let from = 1e9;
  let to = -1e9;
  shapes.forEach((shape, i) => {
    let [left, right] = [1e9, -1e9];
    for (let k = 0; k < shape.length; k += 2) {
      if (shape[k + 1] < -1) continue;
      left = Math.min(left, shape[k]);
      right = Math.max(right, shape[k]);
    }
    // A piece needs at least 8 of width on the ground to stand by itself; a mere corner doesn't
    // carry it.
    if (right - left < 8) return;
    from = Math.min(from, left);
    to = Math.max(to, right);
    reached[i] = true;
    waiting.push(i);
  });
  // Spreads from the grounded pieces to whatever touches them. A piece is marked as it is queued,
  // so it is queued once.
  for (let at = waiting.pop(); at !== undefined; at = waiting.pop()) {
    for (let i = 0; i < standing.length; i++) {
      if (reached[i]) continue;
      const near = sizes[i] + sizes[at] + 1;
      if (Math.abs(standing[i].x - standing[at].x) > near || Math.abs(standing[i].y - standing[at].y) > near) continue;
      if (!touch(shapes[i], shapes[at])) continue;
      reached[i] = true;
      waiting.push(i);
    }
  }
  // too much on one side: all of it topples
  let weight = 0;
  let middle = 0;
  standing.forEach(({ x, area }, i) => {
    if (!reached[i]) return;
    weight += area;
    middle += area * x;
  });
  // Compares the centre of weight with the footing, multiplied out so that no weight means no
  // division by zero. With footing up to 40 and a weight of 2000, a centre at 45 gives 90000
  // against 88000 and topples; one at 43 holds.
  const topples = middle < (from - 4) * weight || middle > (to + 4) * weight;
  const held = (i: number) => reached[i] && !topples;
  const before = standing.length;
  standing.forEach((shard, i) => {
    if (!held(i)) letGo(world, shard, 0.1 * rand(world) + (topples ? 0.0004 * Math.abs(shard.y) : 0), topples ? 150 : 50);
  });
  world.standing = standing.filter((_, i) => held(i));
  if (world.standing.length < before) world.stands++;
}
