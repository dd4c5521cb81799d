/*
 * Lists four arcade games as data and leaves duration and intensity to `withMeta`. Arcade games
 * count as lively there unless their id is named as calm, which holds for three of these; Orbit
 * Hop stays lively. The 'quick' tag does not shorten an arcade game, so they come out at '5m'.
 */
import type { ListedEntry } from '../types';
import { game } from './load';

/**
 * Firefly Catch and Star Catcher carry the 'sleep' tag, so the sleep goal finds them although
 * their category is arcade.
 */
export const apps: ListedEntry[] = [
  {
    id: 'orbit-hop',
    title: 'Orbit Hop',
    tagline: 'Leap from one small moon to the next',
    category: 'arcade',
    icon: 'orbit',
    colors: ['#F0DC96', '#3C5F8C'],
    tags: ['endless', 'sound', 'quick', 'focus'],
    keywords: ['planets', 'jump', 'space', 'gravity', 'galaxy', 'one tap', 'timing'],
    load: game('orbit-hop'),
  },
  {
    id: 'firefly-catch',
    title: 'Firefly Catch',
    tagline: 'Little lights gather in your jar',
    category: 'arcade',
    icon: 'ladybug',
    colors: ['#F3E27A', '#375A47'],
    tags: ['levels', 'endless', 'sound', 'sleep'],
    keywords: ['fireflies', 'lightning bugs', 'glow worms', 'summer night', 'jar', 'lantern', 'forest'],
    load: game('firefly-catch'),
  },
  {
    id: 'leaf-drift',
    title: 'Leaf Drift',
    tagline: 'Down through the trees on a breeze',
    category: 'arcade',
    icon: 'leaf',
    colors: ['#A8662B', '#BFDCC4'],
    tags: ['levels', 'endless', 'sound', 'focus'],
    keywords: ['leaves', 'wind', 'float', 'autumn', 'fall', 'glide', 'breeze'],
    load: game('leaf-drift'),
  },
  {
    id: 'star-catcher',
    title: 'Star Catcher',
    tagline: 'Hold out a basket for falling stars',
    category: 'arcade',
    icon: 'star-shooting-outline',
    colors: ['#F7DE98', '#55529A'],
    tags: ['endless', 'sound', 'sleep', 'quick'],
    keywords: ['stars', 'collect', 'night sky', 'basket', 'shooting star', 'wish', 'meteor'],
    load: game('star-catcher'),
  },
];
