/*
 * Lists four arcade games as data and leaves duration and intensity to `withMeta`. Zen Snake is
 * named there as a calm arcade game, while the other three fall to the arcade default of lively.
 * They come out at '5m', Zen Snake too, since 'quick' shortens only fidget, mind and satisfying
 * entries.
 */
import type { ListedEntry } from '../types';
import { game } from './load';

/**
 * Renaming 'zen-snake' here alone would turn it lively, because the calm exception is found by id.
 */
export const apps: ListedEntry[] = [
  {
    id: 'zen-snake',
    title: 'Zen Snake',
    tagline: 'Grow long, take gentle turns',
    category: 'arcade',
    icon: 'snake',
    colors: ['#B2DE99', '#2F615C'],
    tags: ['endless', 'quick', 'focus'],
    keywords: ['snake', 'worm', 'grow', 'apples', 'retro', 'slither', 'maze runner'],
    load: game('zen-snake'),
  },
  {
    id: 'brick-breaker',
    title: 'Brick Breaker',
    tagline: 'Bounce a soft ball through pastel bricks',
    category: 'arcade',
    icon: 'wall',
    colors: ['#F3B09B', '#4F5A92'],
    tags: ['levels', 'tactile', 'sound'],
    keywords: ['bricks', 'paddle', 'ball', 'break', 'retro', 'bounce', 'blocks'],
    load: game('brick-breaker'),
  },
  {
    id: 'bubble-shooter',
    title: 'Bubble Burst',
    tagline: 'Aim, match three and watch them fall',
    category: 'arcade',
    icon: 'dots-hexagon',
    colors: ['#3F7FA6', '#B5E0E6'],
    tags: ['levels', 'focus', 'sound'],
    keywords: ['bubbles', 'match three', 'shoot', 'aim', 'pop', 'colours', 'colors'],
    load: game('bubble-shooter'),
  },
  {
    id: 'fruit-merge',
    title: 'Fruit Merge',
    tagline: 'Two plums make a peach, and so on',
    category: 'arcade',
    icon: 'fruit-cherries',
    colors: ['#F6BE7E', '#7A5688'],
    tags: ['endless', 'tactile', 'sound'],
    keywords: ['fruit', 'merge', 'combine', 'drop', 'watermelon', 'cherry', 'melon', 'physics'],
    load: game('fruit-merge'),
  },
];
