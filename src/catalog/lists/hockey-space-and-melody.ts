/*
 * Lists two arcade games and a music game as data with their duration and intensity written out.
 * The space game is marked calm although arcade games are lively by default, and the music game is
 * marked lively although its category alone would make it calm.
 */
import type { CatalogEntry } from '../types';
import { game } from './load';

/**
 * The play goal covers both categories; 'tactile' adds air hockey to stress, and 'focus' adds the
 * tiles to focus.
 */
export const apps: CatalogEntry[] = [
  {
    id: 'air-hockey',
    title: 'Air Hockey',
    tagline: 'Glide the puck past a friendly bot',
    category: 'arcade',
    icon: 'hockey-puck',
    colors: ['#C9574E', '#BCDCEE'],
    tags: ['ai', 'quick', 'tactile'],
    duration: '5m',
    intensity: 'lively',
    keywords: ['puck', 'mallet', 'table', 'goal', 'versus', 'opponent', 'fast'],
    load: game('air-hockey'),
  },
  {
    id: 'space-drift',
    title: 'Space Drift',
    tagline: 'Coast through quiet asteroid fields',
    category: 'arcade',
    icon: 'rocket-launch-outline',
    colors: ['#BECBF5', '#33355F'],
    tags: ['endless', 'sound', 'levels'],
    duration: '5m',
    intensity: 'calm',
    keywords: ['spaceship', 'rocket', 'meteor', 'galaxy', 'stars', 'fly', 'cosmos', 'planet'],
    load: game('space-drift'),
  },
  {
    id: 'piano-tiles',
    title: 'Melody Tiles',
    tagline: 'Tap along as the song flows past',
    category: 'music',
    icon: 'music-box-multiple-outline',
    colors: ['#F7DDEA', '#6F579A'],
    tags: ['sound', 'levels', 'focus'],
    duration: '5m',
    intensity: 'lively',
    keywords: ['piano', 'rhythm', 'tap', 'song', 'keys', 'notes', 'tempo'],
    load: game('piano-tiles'),
  },
];
