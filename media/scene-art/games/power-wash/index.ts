import { BIRD } from '@/engine/games/power-wash/shipped';
import { drawBird } from './bird';
import { drawFish, drawSnail, MOSAIC } from './mosaic';

export const pictures = {
  'wash-bird': { width: BIRD.poses * BIRD.size * BIRD.detail, height: BIRD.size * BIRD.detail, quality: 78, draw: drawBird },
  'wash-mosaic': { width: MOSAIC, height: MOSAIC, quality: 60, draw: drawFish },
  'wash-mosaic-snail': { width: MOSAIC, height: MOSAIC, quality: 60, draw: drawSnail },
};
