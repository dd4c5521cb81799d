import { swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { MALLET, outside, PUCK } from './place';
import { TABLE } from './sheet';
import type { Player, World } from './world';

/** How far beyond the middle line one who strains can reach. */
const GIVES = 22;

/** Round the corners of the table. */
function keepInside(mallet: Player, long: number) {
  'worklet';
  const { x, y } = mallet;
  const out = outside(long, x, y) + MALLET;
  if (out <= 0) return;
  const e = 0.5;
  mallet.x -= out * (outside(long, x + e, y) - outside(long, x - e, y));
  mallet.y -= out * (outside(long, x, y + e) - outside(long, x, y - e));
}

/** A mallet stays within its half. One that is drawn farther strains against the middle line, which gives a little. */
export function moveMallet(world: World, mallet: Player, dt: number) {
  'worklet';
  const { place, line } = world;
  const middle = place.long / 2;
  const side = mallet.near ? 1 : -1;
  const least = MALLET + 4;
  const drawn = mallet === world.me && world.finger !== undefined;
  let y = side * (mallet.toY - middle);
  if (drawn) {
    const over = Math.max(0, least - y);
    if (over > 6 && line.bulge.at < 4) world.events.push({ what: 'strains' });
    if (over > 0) {
      y = least - GIVES * Math.tanh(over / 90);
      line.x = mallet.x;
      line.bulge.at = Math.max(line.bulge.at, least - side * (mallet.y - middle));
      line.bulge.speed = 0;
    }
  }
  const toY = middle + side * clamp(y, drawn ? least - GIVES : least, middle - MALLET);
  const toX = clamp(mallet.toX, -TABLE.half + MALLET, TABLE.half - MALLET);
  const [dx, dy] = [(toX - mallet.x) * 34 * dt, (toY - mallet.y) * 34 * dt];
  const share = Math.min(1, (mallet.pace * dt) / (Math.sqrt(dx * dx + dy * dy) || 1));
  const [fromX, fromY] = [mallet.x, mallet.y];
  mallet.x += dx * share;
  mallet.y += dy * share;
  keepInside(mallet, place.long);
  mallet.vx += ((mallet.x - fromX) / dt - mallet.vx) * 0.25;
  mallet.vy += ((mallet.y - fromY) / dt - mallet.vy) * 0.25;
  swing(mallet.leanX, clamp(mallet.vx / 5200, -0.16, 0.16), dt, 19, 0.36);
  swing(mallet.leanY, clamp(mallet.vy / 5200, -0.16, 0.16), dt, 19, 0.36);
}

/** Two mallets push each other aside; yours stays where your hand is. */
export function partMallets({ me, others, place }: World) {
  'worklet';
  for (let a = 0; a < others.length; a++) {
    for (let b = a; b <= others.length; b++) {
      const one = others[a];
      const other = b === others.length ? me : others[b];
      if (one === other) continue;
      const [dx, dy] = [one.x - other.x, one.y - other.y];
      const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
      const over = 2 * MALLET - far;
      if (over <= 0) continue;
      const share = other === me ? 1 : 0.5;
      one.x += (dx / far) * over * share;
      one.y += (dy / far) * over * share;
      other.x -= (dx / far) * over * (1 - share);
      other.y -= (dy / far) * over * (1 - share);
    }
    keepInside(others[a], place.long);
  }
}

/** Between mallet and rim there is always room for the puck. */
export function giveWay({ x, y }: World['puck'], mallet: Player) {
  'worklet';
  const [dx, dy] = [mallet.x - x, mallet.y - y];
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  const over = PUCK + MALLET - far;
  if (over <= 0) return;
  mallet.x += (dx / far) * over;
  mallet.y += (dy / far) * over;
}
