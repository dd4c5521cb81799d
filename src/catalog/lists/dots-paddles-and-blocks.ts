/*
 * Lists two arcade games and a puzzle as data, with duration and intensity written out. `withMeta`
 * keeps such values and derives only absent ones. The screen is fetched when `load` is called, not
 * when the list is read.
 */
import type { CatalogEntry } from '../types';
import { game } from './load';

/**
 * The id given to `game` picks the screen, so it has to change together with the entry's own id.
 * Titles are free to differ, as with 'two-dots' and Dot Link.
 */
export const apps: CatalogEntry[] = [
  {
    id: 'pong-zen',
    title: 'Zen Pong',
    tagline: 'A slow rally against a kind rival',
    category: 'arcade',
    icon: 'table-tennis',
    colors: ['#F7F3E6', '#4F9C95'],
    tags: ['ai', 'sound', 'endless', 'quick'],
    duration: '5m',
    intensity: 'lively',
    keywords: ['paddle', 'table tennis', 'ball', 'retro', 'rally', 'bat', 'versus'],
    load: game('pong-zen'),
  },
  {
    id: 'zen-blocks',
    title: 'Zen Blocks',
    tagline: 'Falling shapes find their rows',
    category: 'arcade',
    icon: 'view-quilt-outline',
    colors: ['#D2B8EC', '#3F4F73'],
    tags: ['endless', 'levels', 'focus', 'sound'],
    duration: '5m',
    intensity: 'lively',
    keywords: ['falling blocks', 'shapes', 'lines', 'rows', 'stack', 'retro', 'block drop'],
    load: game('zen-blocks'),
  },
  {
    id: 'two-dots',
    title: 'Dot Link',
    tagline: 'Link dots, close loops, clear colours',
    category: 'puzzle',
    icon: 'vector-polyline',
    colors: ['#E39A7F', '#A9C8DC'],
    tags: ['levels', 'sound', 'tactile'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['two dots', 'dots', 'connect', 'link', 'match', 'squares', 'colours'],
    load: game('two-dots'),
  },
];
