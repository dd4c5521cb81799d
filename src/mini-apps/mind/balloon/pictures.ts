import type { SkyName } from './skies';

// How the painted pictures are laid out: for the program that paints them, and for the sky that is put together from them.

/** The screen that they are painted for, in points. */
export const SCREEN = { width: 412, height: 915 };

/** The lower end of the screen, opaque up to the hills. `ridge` is where the upper range of them stands, seen from its top. */
export const LAND = { top: 622, width: 412, height: 293, ridge: 110, detail: 2.4 };

/**
 * Every cloud has a cell of its own, in a cloud's units: its body is 120 wide and lies around (0, 0). One picture serves all skies,
 * which colour it.
 */
export const CLOUD = { left: -80, top: -64, width: 160, height: 92, detail: 1.25, columns: 4, rows: 6 };

/** Thin high clouds over the whole sky, in pixels, and beside them the haze of far stars. They lie to the right of the others. */
export const HAZE = { x: CLOUD.columns * CLOUD.width * CLOUD.detail, width: 206, height: 612 };

/** Balloons in all colours side by side, seen from the middle, in radii; `radius` is in pixels. */
export const BODY = { left: -0.82, top: -1.1, width: 1.64, height: 2.22, radius: 150 };

/** Where the sun or the moon stands, in parts of the screen, and how large it and its light are: in points, and in screen widths. */
export const SUNS: Record<SkyName, { x: number; y: number; radius: number; halo: number }> = {
  dawn: { x: 0.72, y: 0.7, radius: 21, halo: 0.95 },
  day: { x: 0.8, y: 0.13, radius: 19, halo: 0.85 },
  dusk: { x: 0.27, y: 0.735, radius: 23, halo: 1 },
  night: { x: 0.77, y: 0.16, radius: 18, halo: 0.7 },
};

/** The paper tag, in points, with its top edge at 0 and the hole for the string in its middle. */
export const TAG = { width: 158, height: 150, hole: 15, detail: 4.5 };
