/** How the pictures of the dig are cut: size in points, where 0, 0 lies, and pixels a point. */
export const BRUSH = { width: 76, height: 214, x: 38, y: 208, detail: 3 };
/** So much of the brush is hair. */
export const HAIRS = 52;
export const DISH = { width: 400, height: 170, x: 200, y: 70, detail: 2 };
/** All finds side by side, small, for the shelf. */
export const FIND = { width: 44, height: 52, detail: 3 };
