import { space } from '@/kit';
import type { PlayArea } from '@/kit/frame/area';
import { LABELS } from './labels';

const TILE = 60;
const COLUMNS = 3;
const ROWS = LABELS.length / COLUMNS;
export const HEAD = 112;

/** The share of the play area above the panel with which a sit begins. */
export const INTRO = 0.4;

const gridTop = (height: number) => height - space.lg - ROWS * TILE - (ROWS - 1) * space.sm;

/** Where the tile of a label stands. */
export function tilePlace(l: number, { width, height }: PlayArea) {
  const wide = (width - 2 * space.lg - (COLUMNS - 1) * space.sm) / COLUMNS;
  return {
    left: space.lg + (l % COLUMNS) * (wide + space.sm),
    top: gridTop(height) + Math.floor(l / COLUMNS) * (TILE + space.sm),
    width: wide,
    height: TILE,
  };
}

/** The orb stands in the middle of what is free: between the head and the tiles, or above the panel. */
export function orbPlace({ width, height }: PlayArea, live: boolean) {
  const [from, to] = live ? [HEAD, gridTop(height)] : [0, INTRO * height];
  return { cy: (from + to) / 2, R: Math.max(26, Math.min(0.15 * width, 0.2 * (to - from))) };
}
