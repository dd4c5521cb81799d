import { STAR_R } from './sim';

// How the painted pictures are laid out: for the program that paints them, and for the scene that is put together from them.
// Places are in jar units, so the same pictures fit every screen; `detail` is in pixels a unit.

export type Part = { left: number; top: number; width: number; height: number; detail: number };

/** The wall and the table, wider and higher than most screens. */
export const ROOM: Part = { left: -62, top: -116, width: 224, height: 346, detail: 4 };
/** What is seen of them through the jar. */
export const BACK: Part = { left: -2, top: 0, width: 104, height: 174, detail: 4 };
/** The glass in front of the stars, with its cord and tag. */
export const GLASS: Part = { left: -12, top: -10, width: 136, height: 194, detail: 7 };
/** The warm light in a full jar, and what the glass gathers of it on the table. */
export const WARMTH: Part = { left: 0, top: 0, width: 100, height: 170, detail: 1 };
export const POOL: Part = { left: -40, top: 173, width: 180, height: 40, detail: 1 };

/** The outer radius of a drawn star: a little more than the one that it collides with. */
export const DRAWN_R = STAR_R * 1.12;
/** A star looks the same after a fifth of a turn. Painted in this many turns of it, the light stays where it is. */
export const TURNS = 8;
export const FIFTH = (2 * Math.PI) / 5;
/** Half of a star's cell, in radii: room for its shadow. */
export const REACH = 1.42;
