import type { ComponentType } from 'react';
import { canvasReady } from '@/platform/canvas';
import type { OpenGame } from '.';

type LoadGame = () => Promise<{ default: ComponentType<OpenGame> }>;

/** The games that stand, by their id in the catalog. Each has a folder of its own, and its code is fetched when it opens. */
const GAMES: Readonly<Record<string, LoadGame>> = {
  bloom: () => import('./bloom'),
  'bubble-wrap': () => import('./bubble-wrap'),
  'connect-four': () => import('./connect-four'),
  'daily-word': () => import('./daily-word'),
  freecell: () => import('./freecell'),
  'fruit-merge': () => import('./fruit-merge'),
  'game-2048': () => import('./game-2048'),
  'jelly-cubes': () => import('./jelly-cubes'),
  'laundry-folding': () => import('./laundry-folding'),
  'magna-doodle': () => import('./magna-doodle'),
  'mandala-draw': () => import('./mandala-draw'),
  kalimba: () => import('./kalimba'),
  'soap-cutting': () => import('./soap-cutting'),
  'switch-board': () => import('./switch-board'),
  'stack-tower': () => import('./stack-tower'),
  'pop-it': () => import('./pop-it'),
  'paper-plane': () => import('./paper-plane'),
  sudoku: () => import('./sudoku'),
  'tone-matrix': () => import('./tone-matrix'),
  'water-sort': () => import('./water-sort'),
  watercolor: () => import('./watercolor'),
  'window-cleaning': () => import('./window-cleaning'),
  'zen-garden': () => import('./zen-garden'),
  'zen-snake': () => import('./zen-snake'),
};

const pond: LoadGame = () => import('./pond');

/** The pond stands in for the games that are still to be made. */
export const loadGame = (id: string) => canvasReady().then(GAMES[id] ?? pond);
