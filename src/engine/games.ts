import type { ComponentType } from 'react';
import { canvasReady } from '@/platform/canvas';
import type { OpenGame } from '.';

type LoadGame = () => Promise<{ default: ComponentType<OpenGame> }>;

/** The games that stand, by their id in the catalog. Each has a folder of its own, and its code is fetched when it opens. */
const GAMES: Readonly<Record<string, LoadGame>> = {
  'bubble-wrap': () => import('./bubble-wrap'),
  sudoku: () => import('./sudoku'),
};

const pond: LoadGame = () => import('./pond');

/** The pond stands in for the games that are still to be made. */
export const loadGame = (id: string) => canvasReady().then(GAMES[id] ?? pond);
