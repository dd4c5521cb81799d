import { LOOK } from './places';
import { type Stone, type Table, ways } from './stones';

const pushedBy = (stones: readonly Stone[], n: number) => {
  'worklet';
  for (const link of stones[n].links) if (stones[link].by === n) return link;
  return -1;
};

/** Each notes which of the others it has crawled past, so that nobody has to walk the whole line at every frame. */
export function crawl({ stones, crawled }: Table) {
  'worklet';
  for (let n = 0; n < stones.length; n++) {
    const stone = stones[n];
    if (!stone.lies) continue;
    for (let at = stone.past < 0 ? n : stone.past; ; ) {
      const next = pushedBy(stones, at);
      if (next < 0) break;
      const { far } = ways(stones[at].x, stones[at].y, stones[next].x, stones[next].y);
      if (crawled - stone.gone < far) break;
      stone.gone += far;
      stone.past = next;
      at = next;
    }
  }
}

/** Where a stone is while the line crawls: each follows the one that it pushed, and the first of them the way out. */
export function crawlAt({ stones, crawled }: Table, n: number) {
  'worklet';
  const { past, gone } = stones[n];
  const at = stones[past < 0 ? n : past];
  const left = crawled - gone;
  const next = pushedBy(stones, past < 0 ? n : past);
  if (next >= 0) {
    const { dx, dy, far } = ways(at.x, at.y, stones[next].x, stones[next].y);
    const share = left / far;
    return { x: at.x + dx * share, y: at.y + dy * share * LOOK.down, yaw: Math.atan2(dy, dx) };
  }
  // out over the edge, winding as a snake does
  const yaw = at.yaw + (at.way < 0 ? Math.PI : 0);
  const aside = 25 * (1 - Math.cos(left / 34));
  const x = at.x + Math.cos(yaw) * left - Math.sin(yaw) * aside;
  const y = at.y + (Math.sin(yaw) * left + Math.cos(yaw) * aside) * LOOK.down;
  return { x, y, yaw: yaw + 0.75 * Math.sin(left / 34) };
}
