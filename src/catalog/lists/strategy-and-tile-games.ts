/*
 * Lists one puzzle and three classic games as data and leaves duration and intensity to
 * `withMeta`. Sea Battle is named there as long and gets '15m+'; the others get '5m', since
 * 'quick' does not shorten puzzles or classics. None is arcade or named as lively, so they come
 * out calm.
 */
import type { ListedEntry } from '../types';
import { game } from './load';

/**
 * Triple Tile serves the focus goal through its category, Gomoku and Code Breaker through their
 * 'focus' tag.
 */
export const apps: ListedEntry[] = [
  {
    id: 'triple-tile',
    title: 'Triple Tile',
    tagline: 'Any three alike leave the pile',
    category: 'puzzle',
    icon: 'numeric-3-box-multiple-outline',
    colors: ['#F3DFB4', '#5F9488'],
    tags: ['levels', 'quick', 'tactile'],
    keywords: ['match three', 'tiles', 'collect', 'three of a kind', 'clear', 'pile', 'tray'],
    load: game('triple-tile'),
  },
  {
    id: 'gomoku',
    title: 'Gomoku',
    tagline: 'Five stones in an unbroken line',
    category: 'classic',
    icon: 'numeric-5-circle-outline',
    colors: ['#454346', '#90CBC9'],
    tags: ['ai', 'focus', 'quick'],
    keywords: ['five in a row', 'gobang', 'renju', 'stones', 'board game', 'strategy', 'two player'],
    load: game('gomoku'),
  },
  {
    id: 'mastermind',
    title: 'Code Breaker',
    tagline: 'A hidden row of colours to deduce',
    category: 'classic',
    icon: 'lock-question',
    colors: ['#B6553F', '#C6D1BC'],
    tags: ['focus', 'daily', 'quick'],
    keywords: ['code', 'guess', 'bulls and cows', 'deduction', 'secret', 'logic', 'colours', 'colors'],
    load: game('mastermind'),
  },
  {
    id: 'battleship',
    title: 'Sea Battle',
    tagline: 'Hide your fleet, hunt theirs',
    category: 'classic',
    icon: 'ferry',
    colors: ['#5FB3C9', '#0D283D'],
    tags: ['ai', 'sound'],
    keywords: ['battleship', 'ships', 'navy', 'ocean', 'strategy', 'guessing'],
    load: game('battleship'),
  },
];
