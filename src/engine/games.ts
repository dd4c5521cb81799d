import type { ComponentType } from 'react';
import { canvasReady } from '@/platform/canvas';
import type { OpenGame } from './open';

type LoadGame = () => Promise<{ default: ComponentType<OpenGame> }>;

/** The games that stand, by their id in the catalog. Each has a folder of its own, and its code is fetched when it opens. */
const GAMES: Readonly<Record<string, LoadGame>> = {
  bloom: () => import('./games/bloom'),
  'bubble-wrap': () => import('./games/bubble-wrap'),
  'connect-four': () => import('./games/connect-four'),
  'daily-word': () => import('./games/daily-word'),
  freecell: () => import('./games/freecell'),
  'fruit-merge': () => import('./games/fruit-merge'),
  'game-2048': () => import('./games/game-2048'),
  'jelly-cubes': () => import('./games/jelly-cubes'),
  'laundry-folding': () => import('./games/laundry-folding'),
  'magna-doodle': () => import('./games/magna-doodle'),
  'mandala-draw': () => import('./games/mandala-draw'),
  kalimba: () => import('./games/kalimba'),
  'soap-cutting': () => import('./games/soap-cutting'),
  'switch-board': () => import('./games/switch-board'),
  'stack-tower': () => import('./games/stack-tower'),
  'pop-it': () => import('./games/pop-it'),
  'paper-plane': () => import('./games/paper-plane'),
  sudoku: () => import('./games/sudoku'),
  'tone-matrix': () => import('./games/tone-matrix'),
  'water-sort': () => import('./games/water-sort'),
  watercolor: () => import('./games/watercolor'),
  'window-cleaning': () => import('./games/window-cleaning'),
  'zen-garden': () => import('./games/zen-garden'),
  'zen-snake': () => import('./games/zen-snake'),
};

const pond: LoadGame = () => import('./games/pond');

/** The pond stands in for the games that are still to be made. */
export const loadGame = (id: string) => canvasReady().then(GAMES[id] ?? pond);
