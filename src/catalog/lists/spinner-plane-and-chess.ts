/*
 * Lists a fidget toy, an arcade game and a board game as data, with duration and intensity written
 * out because they differ widely: from '1m' and lively to '15m+' and calm. `withMeta` leaves these
 * values as they are.
 */
import type { CatalogEntry } from '../types';
import { game } from './load';

/**
 * `LISTS` spreads this array last, so chess closes the whole order; an entry added below it would
 * take that place.
 */
export const apps: CatalogEntry[] = [
  {
    id: 'fidget-spinner',
    title: 'Fidget Spinner',
    tagline: 'One flick, then a long soft whirr',
    category: 'fidget',
    icon: 'fan',
    colors: ['#3F8DB3', '#F6D0C4'],
    tags: ['tactile', 'sound', 'endless', 'quick'],
    duration: '1m',
    intensity: 'lively',
    keywords: ['spin', 'spinner', 'bearing', 'hand toy', 'whirl', 'restless', 'adhd', '3d'],
    load: game('fidget-spinner'),
  },
  {
    id: 'paper-plane',
    title: 'Paper Plane',
    tagline: 'A folded wing above the rooftops',
    category: 'arcade',
    icon: 'send',
    colors: ['#FAF6EC', '#6FAECB'],
    tags: ['levels', 'endless', 'sound', 'quick'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['aeroplane', 'airplane', 'origami', 'fly', 'glide', 'throw', 'wind', 'sky', '3d'],
    load: game('paper-plane'),
  },
  {
    id: 'chess',
    title: 'Chess',
    tagline: 'A marble set on your table',
    category: 'classic',
    icon: 'chess-knight',
    colors: ['#F1E2C6', '#6F97A8'],
    tags: ['ai', 'focus'],
    duration: '15m+',
    intensity: 'calm',
    keywords: ['board game', 'checkmate', 'king', 'queen', 'strategy', 'two player', 'marble', '3d'],
    load: game('chess'),
  },
];
