import type { ComponentType } from 'react';
import { canvasReady } from '@/platform/canvas';
import type { OpenGame } from './open';

type LoadGame = () => Promise<{ default: ComponentType<OpenGame> }>;

/** The games that stand, by their id in the catalog. Each has a folder of its own, and its code is fetched when it opens. */
const GAMES: Readonly<Record<string, LoadGame>> = {
  bloom: () => import('./games/bloom'),
  'bubble-wrap': () => import('./games/bubble-wrap'),
  'car-wash': () => import('./games/car-wash'),
  'carpet-cleaning': () => import('./games/carpet-cleaning'),
  'connect-four': () => import('./games/connect-four'),
  'daily-word': () => import('./games/daily-word'),
  'dish-washing': () => import('./games/dish-washing'),
  'dog-wash': () => import('./games/dog-wash'),
  'fidget-spinner': () => import('./games/fidget-spinner'),
  'firefly-catch': () => import('./games/firefly-catch'),
  'flow-field': () => import('./games/flow-field'),
  'flower-garden': () => import('./games/flower-garden'),
  'fluid-swirl': () => import('./games/fluid-swirl'),
  fireworks: () => import('./games/fireworks'),
  freecell: () => import('./games/freecell'),
  'fruit-merge': () => import('./games/fruit-merge'),
  'game-2048': () => import('./games/game-2048'),
  'glass-smash': () => import('./games/glass-smash'),
  'jelly-cubes': () => import('./games/jelly-cubes'),
  'laundry-folding': () => import('./games/laundry-folding'),
  'lava-lamp': () => import('./games/lava-lamp'),
  'light-painting': () => import('./games/light-painting'),
  'magna-doodle': () => import('./games/magna-doodle'),
  'mandala-draw': () => import('./games/mandala-draw'),
  kaleidoscope: () => import('./games/kaleidoscope'),
  kalimba: () => import('./games/kalimba'),
  'sand-art': () => import('./games/sand-art'),
  'sand-cutting': () => import('./games/sand-cutting'),
  'sand-writing': () => import('./games/sand-writing'),
  'shoe-cleaning': () => import('./games/shoe-cleaning'),
  slime: () => import('./games/slime'),
  'snow-globe': () => import('./games/snow-globe'),
  'soap-cutting': () => import('./games/soap-cutting'),
  'stress-ball': () => import('./games/stress-ball'),
  'switch-board': () => import('./games/switch-board'),
  'stack-tower': () => import('./games/stack-tower'),
  'pop-it': () => import('./games/pop-it'),
  'paper-plane': () => import('./games/paper-plane'),
  'paper-shredder': () => import('./games/paper-shredder'),
  'power-wash': () => import('./games/power-wash'),
  sudoku: () => import('./games/sudoku'),
  'tone-matrix': () => import('./games/tone-matrix'),
  'rain-window': () => import('./games/rain-window'),
  'water-ripples': () => import('./games/water-ripples'),
  'water-sort': () => import('./games/water-sort'),
  watercolor: () => import('./games/watercolor'),
  'window-cleaning': () => import('./games/window-cleaning'),
  'zen-garden': () => import('./games/zen-garden'),
  'zen-snake': () => import('./games/zen-snake'),
};

const pond: LoadGame = () => import('./games/pond');

/** The pond stands in for the games that are still to be made. */
export const loadGame = (id: string) => canvasReady().then(GAMES[id] ?? pond);
