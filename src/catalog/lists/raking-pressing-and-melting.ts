/*
 * Lists four satisfying mini-apps as data and leaves duration and intensity to `withMeta`. Pin Art
 * comes out at '1m', because it is tagged 'quick' in a category that is often short; the others
 * come out at '5m'. With no lively id and no arcade category among them, they are calm.
 */
import type { ListedEntry } from '../types';
import { game } from './load';

/**
 * Adding or removing 'quick' here can change the derived duration, though not for leaf raking and
 * ice melt, whose ids are named as medium.
 */
export const apps: ListedEntry[] = [
  {
    id: 'leaf-raking',
    title: 'Leaf Raking',
    tagline: 'Gather autumn into a golden heap',
    category: 'satisfying',
    icon: 'leaf-maple',
    colors: ['#9A4A1E', '#AFC297'],
    tags: ['tactile', 'sound', 'endless'],
    keywords: ['leaves', 'autumn', 'fall', 'rake', 'yard work', 'garden', 'pile', 'chores'],
    load: game('leaf-raking'),
  },
  {
    id: 'zen-garden',
    title: 'Zen Garden',
    tagline: 'Draw a rake through quiet sand',
    category: 'satisfying',
    icon: 'rake',
    colors: ['#7C7466', '#C3D9C8'],
    tags: ['creative', 'focus', 'sound', 'endless'],
    keywords: ['rake', 'sand', 'japanese garden', 'karesansui', 'rocks', 'patterns', 'calm', 'stressed'],
    load: game('zen-garden'),
  },
  {
    id: 'pin-art',
    title: 'Pin Art',
    tagline: 'Your touch, cast in a bed of pins',
    category: 'satisfying',
    icon: 'dots-grid',
    colors: ['#6C7796', '#E6CBDD'],
    tags: ['tactile', 'creative', 'endless', 'quick'],
    keywords: ['pins', 'impression', 'handprint', 'metal', 'relief', 'pinscreen', '3d'],
    load: game('pin-art'),
  },
  {
    id: 'ice-melt',
    title: 'Ice Melt',
    tagline: 'Warm hands free what the frost holds',
    category: 'satisfying',
    icon: 'snowflake-melt',
    colors: ['#A5DAEC', '#4E7390'],
    tags: ['tactile', 'sound', 'levels'],
    keywords: ['ice', 'thaw', 'defrost', 'frozen', 'warm up', 'winter', 'heat'],
    load: game('ice-melt'),
  },
];
