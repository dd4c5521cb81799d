import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { BODY, HANDLE_TOP, HIGH, TRACK, WIDE } from './board';

/** The board is as large as there is room; below it lie the pen, the magnet and the words. */
export function placesIn({ width, height }: PlayArea, top: number, bottom: number) {
  const from = height * top + 4;
  const to = height * (1 - bottom) - 2;
  const below = clamp((to - from) * 0.13, 60, 92);
  const room = to - from - below - 14;
  const scale = Math.max(0.2, Math.min((width - 14) / BODY.width, room / (BODY.height + BODY.thick), 1.8));
  const left = room - (BODY.height + BODY.thick) * scale;
  const [x, y] = [(width - WIDE * scale) / 2, from + 0.55 * left - BODY.y * scale];
  const row = Math.min(width, 460);
  const middle = to - below / 2 - 0.12 * left;
  const start = (width - row) / 2;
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
    tools: { top: middle - below / 2, height: below, left: start + 0.455 * row, width: 0.545 * row },
    pen: { x: start + 0.158 * row, y: middle },
    magnet: { x: start + 0.383 * row, y: middle },
  };
}

export type Places = ReturnType<typeof placesIn>;

/** Half the width of the place in which each tool lies. */
export const TOOL_REACH = { pen: 53, magnet: 28 };
