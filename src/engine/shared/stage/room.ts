import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';

/** Where a game may stand, in points of the window. Its ground goes everywhere; header and system bar lie over it. */
export type Room = PlayArea & {
  top: number;
  bottom: number;
  /** For people who want no motion. */
  still: boolean;
};

export const roomOf = ({ top, bottom, host }: Pick<OpenGame, 'top' | 'bottom' | 'host'>, { width, height }: PlayArea): Room => ({
  width,
  height,
  top: height * top,
  bottom: height * (1 - bottom),
  still: host.reduce_motion,
});

/** Where hands are at work, from top to bottom in points: no words lie there. */
export type Busy = { top: number; bottom: number };
