/*
 * Lists a long, calm washing game and a shorter, lively stacking game as data, with both values
 * written out.
 */
import type { CatalogEntry } from '../types';
import { game } from './load';

/**
 * 'quick' on the tower is only a tag for matching and does not touch the stated '5m'.
 */
export const apps: CatalogEntry[] = [
  {
    id: 'power-wash',
    title: 'Power Wash',
    tagline: 'Years of grime gone in one clean line',
    category: 'satisfying',
    icon: 'spray',
    colors: ['#3F84B5', '#DDCDB9'],
    tags: ['tactile', 'sound', 'levels'],
    duration: '15m+',
    intensity: 'calm',
    keywords: ['pressure washer', 'jet', 'hose', 'patio', 'driveway', 'grime', 'dirt', '3d'],
    load: game('power-wash'),
  },
  {
    id: 'stack-tower',
    title: 'Stack Tower',
    tagline: 'Drop each slab when it lines up',
    category: 'arcade',
    icon: 'layers-triple',
    colors: ['#F6C2AE', '#5C86AE'],
    tags: ['endless', 'quick', 'sound', 'focus'],
    duration: '5m',
    intensity: 'lively',
    keywords: ['stack', 'tower', 'blocks', 'timing', 'one tap', 'tall', 'high score', '3d'],
    load: game('stack-tower'),
  },
];
