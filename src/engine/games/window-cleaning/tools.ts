import { shareOf } from '../../shared/wiping/coat';
import { FOAM } from './stuff';
import type { Place, Task, World } from './world';

const NEAR = 42;
/** The squeegee lies on the sill, its handle to the right. */
const LYING = { left: 20, right: 118, half: 32 };
/** Without any foam there is nothing to wipe. */
const SOME = 0.04;

const isNear = (tool: Place, x: number, y: number) => {
  'worklet';
  return Math.hypot(tool.x - x, tool.y - y) < NEAR;
};

function stir(tool: Place) {
  'worklet';
  tool.y -= 12;
  return 'none' as const;
}

/**
 * The work that a hand asks for by taking a tool from its place. A tool whose time has not come only stirs: that is 'none'. On the glass
 * a hand goes on with what it has.
 */
export function taskAt({ task, places, sponge, cloth, blade, coat }: World, x: number, y: number): Task | 'none' | undefined {
  'worklet';
  if (y < places.pane.height) return;
  if (task !== 'soap' && isNear(sponge, x, y)) return task === 'wipe' ? 'soap' : stir(sponge);
  if (task !== 'polish' && isNear(cloth, x, y)) return stir(cloth);
  if (task === 'wipe') return;
  const size = places.pane.width / 330;
  const [along, down] = [(x - blade.x) / size, Math.abs(y - blade.y) / size];
  if (along < -LYING.left || along > LYING.right || down > LYING.half) return;
  return task === 'soap' && shareOf(coat, FOAM) > SOME ? 'wipe' : stir(blade);
}
