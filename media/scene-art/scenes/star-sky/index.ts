import { MAP, WOOD } from '@/mini-apps/sleep/star-gazing/pictures';
import { paintMilkyWay } from './milkyWay';
import { paintWood } from './wood';

export const pictures = {
  'milky-way': { width: MAP.width, height: MAP.height, quality: 90, draw: paintMilkyWay },
  'star-wood': { width: Math.ceil(WOOD.width * WOOD.detail), height: Math.ceil(WOOD.height * WOOD.detail), quality: 86, draw: paintWood },
};
