import { categoryArt } from '@/kit/look/art';
import { byId } from './byId';
import type { CategoryInfo } from './types';

const CATEGORY_TABLE: Omit<CategoryInfo, 'art'>[] = [
  { id: 'satisfying', title: 'Satisfying', tagline: 'Slice, wash, sort and smooth', icon: 'auto-fix', colors: ['#F5A3C7', '#B98CF0'] },
  { id: 'fidget', title: 'Fidget Toys', tagline: 'Pop, spin, squish, click', icon: 'gesture-tap-hold', colors: ['#FFB59E', '#F5A3C7'] },
  {
    id: 'arcade',
    title: 'Calm Arcade',
    tagline: 'Soft play, no pressure',
    icon: 'gamepad-variant-outline',
    colors: ['#9CF0D8', '#7FA8FF'],
  },
  { id: 'puzzle', title: 'Puzzles', tagline: 'Gentle logic, no rush', icon: 'puzzle-outline', colors: ['#8EC5FF', '#6E7BFF'] },
  { id: 'create', title: 'Create', tagline: 'Draw, colour and make art', icon: 'palette-outline', colors: ['#FFE3A3', '#FFB59E'] },
  { id: 'music', title: 'Music Toys', tagline: 'Instruments anyone can play', icon: 'music-note-outline', colors: ['#FFC6E5', '#C59BFF'] },
  { id: 'classic', title: 'Classics', tagline: 'Cards and board games', icon: 'cards-playing-outline', colors: ['#D9C2A0', '#9C8366'] },
  { id: 'breathe', title: 'Breathe', tagline: 'Slow your breath, calm your body', icon: 'weather-windy', colors: ['#7FD4C1', '#4E9FD9'] },
  { id: 'meditate', title: 'Meditate', tagline: 'Guided moments of stillness', icon: 'meditation', colors: ['#B8A9FF', '#7B6EE0'] },
  { id: 'sleep', title: 'Sleep', tagline: 'Wind down and drift off', icon: 'weather-night', colors: ['#6A72C9', '#2A2F6B'] },
  { id: 'mind', title: 'Mind Tools', tagline: 'Journal, reframe, reflect', icon: 'head-heart-outline', colors: ['#A8E6A3', '#5FB8A6'] },
];

export const CATEGORIES: readonly CategoryInfo[] = CATEGORY_TABLE.map((category) => ({ ...category, art: categoryArt[category.id] }));

export const CATEGORY_BY_ID = byId(CATEGORIES);
