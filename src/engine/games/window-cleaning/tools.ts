import { shareOf } from '../../shared/wiping/coat';
import { FOAM } from './stuff';
import type { Place, Task, World } from './world';

const NEAR = 42;
/** The squeegee's handle, below its blade. */
const HANDLE = { half: 28, long: 165 };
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
export function taskAt({ task, places, sponge, cloth, blade, half, coat }: World, x: number, y: number): Task | 'none' | undefined {
  'worklet';
  if (y < places.pane.height) return;
  if (task !== 'soap' && isNear(sponge, x, y)) return task === 'wipe' ? 'soap' : stir(sponge);
  if (task !== 'polish' && isNear(cloth, x, y)) return stir(cloth);
  if (task === 'wipe') return;
  const [across, down] = [Math.abs(x - blade.x), y - blade.y];
  const onBlade = across < half && Math.abs(down) < 24;
  const onHandle = across < HANDLE.half && down > 0 && down < HANDLE.long;
  if (!onBlade && !onHandle) return;
  return task === 'soap' && shareOf(coat, FOAM) > SOME ? 'wipe' : stir(blade);
}
