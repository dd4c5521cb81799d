import type { Sheet } from '../../shared/boards/sheets';
import type { Grid } from '../../shared/boards/table';

/** Three fields each way. They are wider than the squares by which the table measures, so that three fill it. */
export const FIELD = 1.5;
export const BOARD: Grid = { columns: 3 * FIELD, rows: 3 * FIELD, frame: 0.26, thick: 0.3, fills: 0.57 };

/** For each side: lying flat, then leaning a little and more, six ways round. */
export const WAYS = 6;
export const LEANS = [0.07, 0.2] as const;
export const POSES = 1 + WAYS * LEANS.length;
export const PIECES: Sheet = { width: 196, height: 178, columns: 7, count: 2 * POSES, detail: 146, x: 98, y: 98 };

/** The cup on its saucer, the cup alone and the saucer alone; its opening is 1 wide to each side. Below are openings with less and less tea. */
export const CUP = { width: 380, height: 324, detail: 100, x: 180, y: 184 };
export const OPENING = { x: 74, y: 10, width: 212, height: 204 };
/** So many sips empty it. */
export const SIPS = 5;
/** The cup from straight above, when it is empty. */
export const INSIDE = { width: 500, height: 400, detail: 186, x: 204, y: 204 };
