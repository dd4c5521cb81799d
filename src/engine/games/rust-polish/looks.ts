/** The room that bright metal shows. */
export const ROOM_SIDE = 256;
/** How rust grows, over the field of a find. */
export const GROWTH = { width: 330, height: 480 };
/** Steel wool, a cloth, and a key: rusty and bright. */
export const TOOLS = { side: 200, size: 96, count: 4 };
export const PLATE = { x: -208, y: -82, width: 416, height: 196, detail: 1.8 };
/** What has been found hangs on the wall, small. */
export const SMALL = { width: 48, height: 70, detail: 3 };
