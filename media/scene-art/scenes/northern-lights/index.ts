import { FIRS, MOUNTAINS } from '@/mini-apps/sleep/northern-lights/pictures';
import { paintFirs } from './firs';
import { paintMountains } from './mountains';

const { above, across, detail } = MOUNTAINS;

export const pictures = {
  'aurora-mountains': { width: Math.ceil(across * detail), height: Math.ceil(above * detail), quality: 88, draw: paintMountains },
  'aurora-firs': { width: Math.ceil(FIRS.width * FIRS.detail), height: Math.ceil(FIRS.height * FIRS.detail), quality: 86, draw: paintFirs },
};
