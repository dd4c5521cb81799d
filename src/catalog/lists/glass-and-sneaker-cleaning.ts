/*
 * Lists three cleaning games as data, each with its duration and intensity written out. Those
 * values win over the tables in `withMeta`, which name the same ids as '5m', so a new length has
 * to be set here to take effect.
 */
import type { CatalogEntry } from '../types';
import { game } from './load';

/**
 * Ids such as 'shoe-cleaning' and 'fish-tank-clean' differ from the titles shown. Lookups and
 * `game` go by the id, so a title can be reworded alone.
 */
export const apps: CatalogEntry[] = [
  {
    id: 'window-cleaning',
    title: 'Window Cleaning',
    tagline: 'Foam on, squeegee down, sky in view',
    category: 'satisfying',
    icon: 'squeegee',
    colors: ['#4F8FBC', '#CFE3C4'],
    tags: ['tactile', 'sound', 'levels'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['glass', 'squeegee', 'wipe', 'soap', 'foam', 'streaks', 'housework', 'chores'],
    load: game('window-cleaning'),
  },
  {
    id: 'shoe-cleaning',
    title: 'Sneaker Cleaning',
    tagline: 'From muddy soles to box-fresh white',
    category: 'satisfying',
    icon: 'shoe-sneaker',
    colors: ['#F7F1E6', '#B97B8D'],
    tags: ['tactile', 'sound', 'levels'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['trainers', 'sneakers', 'shoes', 'scrub', 'brush', 'mud', 'white soles', 'laces'],
    load: game('shoe-cleaning'),
  },
  {
    id: 'fish-tank-clean',
    title: 'Aquarium Cleaning',
    tagline: 'Murky glass turns bright for the fish',
    category: 'satisfying',
    icon: 'fishbowl-outline',
    colors: ['#C8673A', '#A9D5D3'],
    tags: ['tactile', 'sound', 'levels'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['fish tank', 'algae', 'scrub', 'glass', 'goldfish', 'gravel', 'pet care'],
    load: game('fish-tank-clean'),
  },
];
