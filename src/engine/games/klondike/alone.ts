import { clamp } from '@/kit/numbers/random';
import type { World } from '../../shared/cards/world';
import { FLIES, type Flock, newFlock } from './flock';
import type { Places } from './places';
import { HOMES } from './rules';

/** Nearer than so many card widths it is only laid down. */
const NEAR = 1.3;

/** Whoever goes home alone flies as well: so from the first ace on one sees what these cards can do. Nothing if nobody flies. */
export function flyAlone({ places, width, height, room, top, floor }: Places, world: World): Flock | undefined {
  'worklet';
  const out: { card: number; x: number; y: number }[] = [];
  for (const card of world.order) {
    const lying = world.cards[card];
    const { from, to, flight = 0 } = lying;
    const flies = flight > 0 && lying.pile >= 0 && lying.pile < HOMES.length && Math.hypot(to.x - from.x, to.y - from.y) > NEAR * width;
    if (flies && !lying.aloft) world.events.push({ what: 'scene', does: 'rise', n: 1 });
    lying.aloft = flies;
    if (flies) out.push({ card, x: lying.x + width / 2, y: lying.y + height / 2 });
  }
  if (!out.length) return;
  const flock = newFlock(out, places, width, { width: room, top, floor });
  for (const bird of flock.birds) {
    const { from, to, x, flight = 0 } = world.cards[bird.card];
    const [right, down] = [to.x - from.x, to.y - from.y];
    const way = Math.hypot(right, down);
    const part = clamp(Math.hypot(x - from.x, world.cards[bird.card].y - from.y) / way, 0, 1);
    const high = Math.sin(Math.PI * part);
    const side = right < 0 ? -1 : 1;
    bird.card %= 52;
    bird.state = FLIES;
    // In a bow to the side, its head where it flies; it brakes with its wings up.
    bird.x -= (0.6 * width * high * side * down) / way;
    bird.y += (0.6 * width * high * side * right) / way;
    bird.up = width * 1.5 * high;
    bird.heading = Math.atan2(right, -down) * high ** 0.7;
    bird.bank = 0.3 * high * side;
    bird.wing = 0.9 * Math.sin(flight * 34) * (1 - part) ** 0.5 + 0.8 * Math.sin(Math.PI * clamp((part - 0.6) / 0.4, 0, 1));
  }
  return flock;
}
