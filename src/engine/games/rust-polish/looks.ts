/** The room that bright metal shows. */
export const ROOM_SIDE = 256;
/** How rust grows, over the field of a find. */
export const GROWTH = { width: 330, height: 480 };
/** Steel wool, a cloth, and a key: rusty and bright. */
export const TOOLS = { side: 200, size: 96, count: 4 };
export const PLATE = { x: -208, y: -82, width: 416, height: 196, detail: 1.8 };
/** What has been found hangs on the wall, small. */
export const SMALL = { width: 48, height: 70, detail: 3 };
/** More than a handful hangs in two rows, smaller: where the first one is, how large all are, and how far it is to the next. */
export const wallOf = (count: number) => {
  'worklet';
  const rows = count > 5 ? 2 : 1;
  const size = rows > 1 ? 0.62 : 1;
  return { x: -140, y: -196, rows, row: 45, size, step: Math.min((SMALL.width + 4) * size, 236 / Math.ceil(count / rows)) };
};
