/*
 * Lists four sleep mini-apps as plain data, leaving out duration and intensity so that `withMeta`
 * can derive them. Wind Down and Yoga Nidra are named among the long ones there, while the other
 * two reach the same '15m+' through their category. None is lively by those rules, so they come
 * out as calm.
 */
import type { ListedEntry } from '../types';
import { coming } from './load';

/**
 * Tags widen which goals an entry serves: 'tactile' brings the pond and the window under stress,
 * 'guided' brings the other two under anxiety.
 */
export const apps: ListedEntry[] = [
  {
    id: 'koi-pond',
    title: 'Koi Pond',
    tagline: 'Guide and feed a pond of gentle koi',
    category: 'sleep',
    icon: 'fish',
    colors: ['#BFE8DD', '#F7C9B6'],
    tags: ['sleep', 'endless', 'tactile', 'sound'],
    keywords: ['carp', 'fish', 'water garden', 'lily pads', 'feed fish', 'ripples', 'japanese garden'],
    load: coming,
  },
  {
    id: 'cozy-window',
    title: 'Cozy Window',
    tagline: 'Rain, a warm lamp and a sleeping cat',
    category: 'sleep',
    icon: 'weather-pouring',
    colors: ['#FFD3A0', '#B9C4E6'],
    tags: ['sleep', 'sound', 'endless', 'tactile'],
    keywords: ['cozy', 'cosy', 'rainy night', 'reading nook', 'thunderstorm', 'snug', 'purring', 'blanket'],
    load: coming,
  },
  {
    id: 'wind-down',
    title: 'Wind Down',
    tagline: 'A bedtime routine that dims with you',
    category: 'sleep',
    icon: 'bed-clock',
    colors: ['#E8B470', '#BFC9DB'],
    tags: ['sleep', 'guided', 'sound'],
    keywords: ['evening ritual', 'night routine', 'prepare for bed', 'sleep hygiene', "can't sleep", 'switch off', 'tired'],
    load: coming,
  },
  {
    id: 'yoga-nidra',
    title: 'Yoga Nidra',
    tagline: 'Guided yogic sleep, 20 or 10 minutes',
    category: 'sleep',
    icon: 'meditation',
    colors: ['#D9A866', '#D8CDBB'],
    tags: ['sleep', 'guided', 'focus'],
    keywords: ['nsdr', 'non-sleep deep rest', 'deep rest', 'nap', 'exhausted', 'savasana', 'lie down'],
    load: coming,
  },
];
