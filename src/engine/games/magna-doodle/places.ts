import { clamp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { BODY, HANDLE_TOP, HIGH, TRACK, WIDE } from './board';

/** Half the height of a line of words, with the air around it. */
const WORDS = 33;

/** The board is as large as there is room; below it lie the pen, the magnet and the words. */
export function placesIn({ width, height, ...room }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>) {
  const from = room.top + 4;
  const to = room.bottom - 2;
  const below = clamp((to - from) * 0.13, 60, 92);
  const high = to - from - below - 14;
  const scale = Math.max(0.2, Math.min((width - 14) / BODY.width, high / (BODY.height + BODY.thick), 1.8));
  const left = high - (BODY.height + BODY.thick) * scale;
  const [x, y] = [(width - WIDE * scale) / 2, from + 0.55 * left - BODY.y * scale];
  const row = Math.min(width, 460);
  const middle = to - below / 2 - 0.12 * left;
  const start = (width - row) / 2;
  const tools = middle - below / 2;
  const edge = y + (BODY.y + BODY.height + BODY.thick) * scale;
  // Nobody draws between the board and the tools; if there is no room, words lie on its frame.
  const words = tools - edge > WORDS ? (tools + edge) / 2 : y + TRACK * scale;
  return {
    /** Of the drawing, in points, and its points for each unit. */
    x,
    y,
    wide: WIDE * scale,
    high: HIGH * scale,
    scale,
    track: y + TRACK * scale,
    /** Without room for it the handle would stand behind the title. */
    handle: y + HANDLE_TOP * scale > from - 12,
    tools: { top: tools, height: below, left: start + 0.455 * row, width: 0.545 * row },
    /** Where a line of words begins, as a share of the window's height from its lower edge. */
    words: 1 - (words + WORDS) / height,
    pen: { x: start + 0.158 * row, y: middle },
    magnet: { x: start + 0.383 * row, y: middle },
  };
}

export type Places = ReturnType<typeof placesIn>;

/** Half the width of the place in which each tool lies. */
export const TOOL_REACH = { pen: 53, magnet: 28 };
