import type { Room } from '../../shared/stage/room';
import type { Place } from './meadow';

/** Below the lawn lie the tools and the bouquet, in points of the window; and so deep hangs its rim, in its own. */
export const TOOLS = 58;
const RIM = 108;

/** The lawn lies where a thumb is, and leaves room for tall stems. */
export function placeGarden(room: Room): Place {
  const { width, height, top, bottom } = room;
  const scale = Math.max(0.1, Math.min(width / 412, (bottom - top - TOOLS) / 530, 1.7));
  return { ...room, x: width / 2, y: Math.min(0.8 * height, bottom - TOOLS - RIM * scale), scale };
}

/** Words lie in the air above the stems: the ground is where one draws. */
export const busyOn = ({ top, bottom }: Place) => ({ top: top + 78, bottom: bottom - TOOLS });
